/*
 * Passes a click on the button on as QuickTouchEvent, without arguments.
 */
#include "core/panels/windows/quick_touch_panel.h"
#include "core/events/ui_event_manager.h"
#include "core/panels/events.h"

using namespace GameUI;

void QuickTouchPanel::OnTouch() { Raise(LobbyEvent::QuickTouchEvent); }
