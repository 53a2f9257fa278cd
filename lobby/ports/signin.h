#pragma once
#include "base/notifier.h"
#include "core/app/port.h"
#include <string>

// Ports to the sign-in, the windows that open after it, and advertisements: see core/app/port.h.
namespace Ports {
// A window that the lobby opens by itself. True if it has something to show; then it has raised
// LOBBY_POP_SHOWWIND.
PORT(LobbyActivityPopUnit, OnPop, bool(const std::string& panelName));
PORT(LobbyPerWeekPopUnit, OnPop, bool(const std::string& panelName));

namespace TaskBindActiveDataMgr {
enum ActiveState { Close = 1, Open, OutOfDate };
}
PORT(TaskBindActiveDataMgr, EasterEggActiveState, TSimpleNotifier<int>*());
PORT(TaskBindActiveDataMgr, EasterEggRedPoint, TSimpleNotifier<bool>*());
PORT(TaskBindActiveDataMgr, BestWizardActiveState, TSimpleNotifier<int>*());
PORT(TaskBindActiveDataMgr, BestWizardRedPoint, TSimpleNotifier<bool>*());
PORT(TaskBindActiveDataMgr, TickState, void());
PORT(LobbyAdRewardDataMgr, ActivityBtn, TSimpleNotifier<bool>*());
PORT(LobbyAdRewardDataMgr, isRedPoint, TSimpleNotifier<bool>*());
}   // namespace Ports
