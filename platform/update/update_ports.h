#pragma once
#include "core/app/port.h"
#include "core/events/analytics_log_define.h"
#include <functional>
#include <string>

// What the updates do to the program and the device, as ports, so that tests can replace it; see
// core/app/port.h.
namespace Ports {
PORT(GameApp, Quit, void());   // ends the program
PORT(Device, RestartApp, void());
PORT(Device, GetPackagePath, std::string());   // path of the installed package
PORT(Device, InstallPackage, void(std::string package));
PORT(Device, InstallsPackages, bool());   // if false, new packages must be obtained elsewhere
PORT(Device, GetVersionCode, int());
}   // namespace Ports

// Reports a numbered step of the start to the platform's statistics.
void ReportStep(AnalyticsLogDefine::Key step);

// Windows with a text, given by key or literally. An alert may close by itself.
void Alert(const std::string& text, const std::string& title, std::function<void()> closed, int seconds = 0);
void Confirm(const std::string& text, const std::string& ok, std::function<void(bool agreed)> closed);
