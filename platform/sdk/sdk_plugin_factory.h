#pragma once
#include "base/game_logging.h"
#include "base/singleton.h"
#include <map>
#include <memory>

// The attributes of one line in the plug-in list. Keys ignore case; the first value counts.
class SDKConfig {
public:
    bool contains(std::string_view key) const;
    void put(std::string_view key, std::string value);
    std::string getString(std::string_view key) const;   // missing or invalid values read as "", 0 or false
    int getInt(std::string_view key) const;
    bool getBoolean(std::string_view key) const;

private:
    std::map<std::string, std::string> configs_;
};

// The plug-in list, "XML/SDKConfigs.xml": names the class that provides a feature, and that class's settings.
//
//     <sdks><android><plugins> <plugin type="8" name="GameUtil.SDK.StandaloneCrashLogSDK" level="3"/> ...
class SDKPluginFactory : public TSingleton<SDKPluginFactory> {
public:
    // Registers a class that the list may name, by its full name.
    template <class Feature, class T> static void Add(std::string name) {
        made<Feature>[std::move(name)] = [](const SDKConfig& config) -> std::unique_ptr<Feature> {
            return std::make_unique<T>(config);
        };
    }

    void Init() override { LoadAllPlugins(); }
    void ReInit();   // reads the list again
    void LoadAllPlugins();

    bool IsSupportPlugin(int type) const { return GetPluginConfig(type); }
    std::string GetPluginName(int type) const;
    const SDKConfig* GetPluginConfig(int type) const;

    // Creates an object of the class that the list names. Null if the list has no such type; also null, and
    // logged, if the feature has no such class.
    template <class Feature> std::unique_ptr<Feature> InitPlugin(int type) const {
        const SDKConfig* const config = GetPluginConfig(type);
        if (!config) return nullptr;
        const std::string name = GetPluginName(type);
        const auto found = made<Feature>.find(name);
        if (found == made<Feature>.end()) {
            GameLogging::Error("Unknown service {1} of type {0}", type, name);
            return nullptr;
        }
        try {
            return found->second(*config);
        } catch (const std::exception& error) {
            GameLogging::Error("Can't start a platform service: {0}", error.what());
            return nullptr;
        }
    }

private:
    template <class Feature>
    static inline std::map<std::string, std::unique_ptr<Feature> (*)(const SDKConfig&)> made;
    std::map<int, SDKConfig> pluginsConfig_;
};
