#include "core/panels/windows/quick_touch_panel.h"
#include "core/events/lobby.h"
#include "core/events/ui_event_manager.h"

void QuickTouchPanel::OnTouch() { Raise(LobbyEvent::QuickTouchEvent); }
