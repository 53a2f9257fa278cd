#pragma once
#include "core/app/port.h"
#include "core/events/analytics_log_define.h"
#include <functional>
#include <optional>
#include <string>

// What the updates ask of the device and of others, so that a test can stand in for them; see
// core/app/port.h. What the frame of the client asks, too, stands in core/app/ports.h.
namespace Ports {
PORT(GameApp, Quit, void());   // ends the program

PORT(Device, RestartApp, void());
PORT(Device, GetPackagePath, std::string());   // of the installed package
PORT(Device, InstallPackage, void(std::string package));
PORT(Device, InstallsPackages, bool());   // else a new one is to be had elsewhere
// The channel that a package file names; taking it leaves the file without one. A worker calls both.
PORT(Device, TakePackageChannel, std::string(const std::string& package));
PORT(Device, PutPackageChannel, bool(const std::string& package, const std::string& channel));
PORT(Device, JumpToAppMarket, bool(std::string package));
PORT(Device, SetOnlineVersion, void(bool online));
PORT(Device, OnMobileNetwork, bool());

// The platform's own way to ask for a page, where it has one.
using HttpAnswered = std::function<void(int code, const std::string& body)>;
PORT_IF_ANY(AnySDK, HttpGet, void(std::string url, HttpAnswered answered));

// The address and port of "APK" or "Assets".
PORT(ServerInfoManager, GetUpdateServer, std::optional<std::pair<std::string, int>>(std::string name));
// Whether game servers may come with the answer of an update server.
PORT(ServerInfoManager, CanReceiveGameServer, bool());
}   // namespace Ports

// A numbered step of the start, for the platform's statistics.
void ReportStep(AnalyticsLogDefine::Key step);

// Windows with a text, by key or as it stands. An alert may close by itself.
void Alert(const std::string& text, const std::string& title, std::function<void()> closed, int seconds = 0);
void Confirm(const std::string& text, const std::string& ok, std::function<void(bool agreed)> closed);
