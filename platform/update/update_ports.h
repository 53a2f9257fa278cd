#pragma once
#include "core/app/port.h"
#include <functional>
#include <optional>
#include <string>

// What the updates ask of the device and of others, so that a test can stand in for them; see
// core/app/port.h. What the frame of the client asks, too, stands in core/app/ports.h.
struct UpdatePorts {
    static inline Port<void()> Quit{"GameApp.Quit"};   // ends the program

    static inline Port<void()> RestartApp{"Device.RestartApp"};
    static inline Port<std::string()> GetPackagePath{"Device.GetPackagePath"};   // of the installed package
    static inline Port<void(std::string package)> InstallPackage{"Device.InstallPackage"};
    // Of a package file; taking it leaves the file without one. Both by a worker.
    static inline Port<std::string(const std::string& package)> TakePackageChannel{
        "Device.GetPackageChannel"};
    static inline Port<bool(const std::string& package, const std::string& channel)> PutPackageChannel{
        "Device.PutPackageChannel"};
    static inline Port<bool(std::string package)> JumpToAppMarket{"Device.JumpToAppMarket"};
    static inline Port<void(bool online)> SetOnlineVersion{"Device.SetOnlineVersion"};
    static inline Port<bool()> OnMobileNetwork{"Device.OnMobileNetwork"};

    // The platform's own way to ask for a page, where it has one.
    using Answered = std::function<void(int code, const std::string& body)>;
    static inline Port<void(std::string url, Answered answered)> HttpGet{"AnySDK.HttpGet"};

    // The address and port of "APK" or "Assets".
    static inline Port<std::optional<std::pair<std::string, int>>(std::string name)> GetUpdateServer{
        "ServerInfoManager.GetUpdateServer"};
    // Whether game servers may come with the answer of an update server.
    static inline Port<bool()> CanReceiveGameServer{"ServerInfoManager.CanReceiveGameServer"};
};

// A numbered step of the start, for the platform's statistics.
void ReportStep(int code);

// Windows with a text, by key or as it stands. An alert may close by itself.
void Alert(const std::string& text, const std::string& title, std::function<void()> closed, int seconds = 0);
void Confirm(const std::string& text, const std::string& ok, std::function<void(bool agreed)> closed);
