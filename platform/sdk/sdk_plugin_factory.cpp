/*
 * Reads the plug-in list and answers questions about it. Loading turns each plug-in's attributes
 * into an SDKConfig, filed under its numeric type. InitPlugin then finds the config by type, takes
 * the class name from it and passes the config on to the new object.
 */
#include "platform/sdk/sdk_plugin_factory.h"
#include "base/ascii.h"
#include "base/numbers.h"
#include "core/assets/pugi_xml_parser.h"
#include "core/assets/resources_mgr.h"

bool SDKConfig::contains(std::string_view key) const { return configs_.contains(ToLower(key)); }

void SDKConfig::put(std::string_view key, std::string value) {
    // An existing key keeps its value, so TYPE="8" type="9" reads as 8.
    configs_.try_emplace(ToLower(key), std::move(value));
}

std::string SDKConfig::getString(std::string_view key) const {
    const auto found = configs_.find(ToLower(key));
    return found == configs_.end() ? "" : found->second;
}

int SDKConfig::getInt(std::string_view key) const { return ParseNumber<int>(getString(key)).value_or(0); }
bool SDKConfig::getBoolean(std::string_view key) const { return ParseBool(getString(key)).value_or(false); }

void SDKPluginFactory::ReInit() {
    // Loading keeps the earlier entry of a type, so without clearing, the old settings would stay
    // and the new ones would be logged as duplicates.
    pluginsConfig_.clear();
    LoadAllPlugins();
}

void SDKPluginFactory::LoadAllPlugins() {
    const char* const path = "XML/SDKConfigs.xml";
    const MaybeText text = ResourcesMgr::Instance().GetBytesFromExternal(path);
    if (!text) return GameLogging::Error("{0} is missing; there are no platform services", path);
    PugiXmlParser xml;
    if (!xml.Load(*text)) return;
    // The root's own name isn't checked, and only its first android element counts.
    NodeElement android = xml.FirstNode().FirstNode();
    while (android.IsValid() && android.GetName() != "android") android = android.NextSibling();
    if (!android.FirstNode().IsValid())
        return GameLogging::Error("{0} lists no services for this platform", path);

    for (NodeElement list = android.FirstNode(); list.IsValid(); list = list.NextSibling()) {
        if (list.GetName() != "plugins") continue;
        for (NodeElement plugin = list.FirstNode(); plugin.IsValid(); plugin = plugin.NextSibling()) {
            SDKConfig config;
            for (auto a = plugin.FirstAttribute(); a.IsValid(); a = a.NextAttribute())
                config.put(a.GetName(), a.GetValue());
            // Has to be read before the config is moved away. An entry without a type is filed
            // under 0.
            const int type = config.getInt("type");
            if (!pluginsConfig_.try_emplace(type, std::move(config)).second)
                GameLogging::Error("{0} has two plug-ins of type {1}; using the first", path, type);
        }
    }
}

std::string SDKPluginFactory::GetPluginName(int type) const {
    const SDKConfig* const config = GetPluginConfig(type);
    return config ? config->getString("name") : "";
}

const SDKConfig* SDKPluginFactory::GetPluginConfig(int type) const {
    const auto found = pluginsConfig_.find(type);
    // The pointer leads into the map, so it's valid only until ReInit clears it.
    return found == pluginsConfig_.end() ? nullptr : &found->second;
}
