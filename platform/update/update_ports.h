#pragma once
#include "core/app/port.h"
#include "core/events/analytics_log_define.h"
#include <functional>
#include <optional>
#include <string>

// What the updates need from the device and from others, as ports, so that tests can replace them; see
// core/app/port.h. Ports that the core needs as well are in core/app/ports.h.
namespace Ports {
PORT(GameApp, Quit, void());   // ends the program

PORT(Device, RestartApp, void());
PORT(Device, GetPackagePath, std::string());   // path of the installed package
PORT(Device, InstallPackage, void(std::string package));
PORT(Device, InstallsPackages, bool());   // if false, new packages must be obtained elsewhere
// The sales channel in a package file; TakePackageChannel also removes it. Both are called by a worker.
PORT(Device, TakePackageChannel, std::string(const std::string& package));
PORT(Device, PutPackageChannel, bool(const std::string& package, const std::string& channel));
PORT(Device, JumpToAppMarket, bool(std::string package));
PORT(Device, SetOnlineVersion, void(bool online));
PORT(Device, OnMobileNetwork, bool());

// The platform's own way to request a page, if it has one.
using HttpAnswered = std::function<void(int code, const std::string& body)>;
PORT_IF_ANY(AnySDK, HttpGet, void(std::string url, HttpAnswered answered));

// Address and port of "APK" or "Assets".
PORT(ServerInfoManager, GetUpdateServer, std::optional<std::pair<std::string, int>>(std::string name));
// Whether an update server's response may contain game servers.
PORT(ServerInfoManager, CanReceiveGameServer, bool());
}   // namespace Ports

// Reports a numbered step of the start to the platform's statistics.
void ReportStep(AnalyticsLogDefine::Key step);

// Windows with a text, given by key or literally. An alert may close by itself.
void Alert(const std::string& text, const std::string& title, std::function<void()> closed, int seconds = 0);
void Confirm(const std::string& text, const std::string& ok, std::function<void(bool agreed)> closed);
