#pragma once
#include "core/app/port.h"
#include <cstdint>
#include <functional>
#include <optional>
#include <string>

// What the device and its platform say of themselves; as it stands, a desktop's answers.
struct DeviceInfo {
    int channel = 0;             // by which the package was sold
    int versionCode = 1000;      // of the client
    int appVersionCode = 1000;   // of the installed package
    std::string uniqueName, packageMd5, deviceId, imei, osVersion;
    std::string packagePath;   // the installed package's file
};
struct UpdateServer {
    std::string domain;
    int port = 0;
};

// What the updates ask of other modules. Those that aren't there yet take no part.
struct UpdatePorts {
    template <class Signature> using Of = Port<Signature>;

    // TODO(core/app): call the frame of the client itself.
    static inline Of<void(int sceneType)> RunWithScene{"SceneUniverseMgr.RunWithScene"};
    static inline Of<void()> Quit{"GameApp.Quit"};
    static inline Of<void()> ReLoadGameData{"GameApp.ReLoadGameData"};
    static inline Of<bool()> SplashOK{"GameApp.SplashOK"};

    // TODO(core/windows): a window with a text and a title, by key or as they are. Without `ok`, the key of
    // that button's text, it has only one button. `closed` hears whether the player agreed.
    struct Question {
        std::string text, title, ok;
        float seconds = 0;   // until it closes by itself
    };
    using Closed = std::function<void(bool agreed)>;
    static inline Of<void(Question question, Closed closed)> Ask{"StartSourcesWindow"};

    // TODO(core/ui): event 500250, on which the screens show the new advert pictures.
    static inline Of<void()> ResetAdviceImage{"UILogicEvent_Reset_AdviceImage"};

    // TODO(core/sound)
    static inline Of<void()> ReloadSounds{"WwiseController.Reload"};

    // TODO(platform/sdk)
    static inline Of<DeviceInfo()> Device{"Device"};
    static inline Of<void()> GameStart{"Device.GameStart"};
    static inline Of<bool()> IsNewVersion{"Device.IsNewVersion"};
    static inline Of<void()> RestartApp{"Device.RestartApp"};
    static inline Of<void(std::string package)> InstallPackage{"Device.InstallPackage"};
    static inline Of<bool(std::string package)> JumpToAppMarket{"Device.JumpToAppMarket"};
    static inline Of<void(std::string url)> OpenURL{"OpenURL"};
    // Of a package file; taking it leaves the file without one. Both by a worker.
    static inline Of<std::string(const std::string& package)> TakePackageChannel{"Device.GetPackageChannel"};
    static inline Of<bool(const std::string& package, const std::string& channel)> PutPackageChannel{
        "Device.PutPackageChannel"};
    static inline Of<bool()> OnMobileNetwork{"OnMobileNetwork"};
    static inline Of<void(bool online)> SetOnlineVersion{"Device.SetOnlineVersion"};
    static inline Of<void(std::string category, std::string key)> SetValue{"AnySDK.SetValue"};
    using Answered = std::function<void(int code, std::string body)>;
    static inline Of<void(std::string url, Answered answered)> HttpGet{"AnySDK.HttpGet"};

    // TODO(net/servers): "APK" or "Assets".
    static inline Of<std::optional<UpdateServer>(std::string name)> GetUpdateServer{
        "ServerInfoManager.GetUpdateServer"};
    static inline Of<void(std::string xml)> LoadGameServers{"ServerInfoManager.LoadGameServers"};
    // TODO(core/settings)
    static inline Of<bool()> DisableApproval{"DefineConfigMgr.DisableApproval"};
};

// A numbered step of the start, for the platform's statistics.
inline void ReportStep(int code) { UpdatePorts::SetValue("1", std::to_string(code)); }

// Without windows the log tells what would be asked, and nobody agrees.
void Alert(std::string text, std::string title, std::function<void()> closed, float seconds = 0);
void Confirm(std::string text, std::string ok, std::function<void(bool agreed)> closed);
