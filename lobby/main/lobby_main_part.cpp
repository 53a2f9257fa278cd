/*
 * Opens a panel by name if a class for it exists; otherwise the player gets a hint instead.
 */
#include "lobby/main/lobby_main_part.h"
#include "core/panels/panel_classes.h"
#include "core/panels/text_keys.h"
#include "core/panels/windows/window.h"

void LobbyMainPart::Open(CoreUtil& core, const std::string& panel, const Intent& intent) {
    PanelClasses::Has(panel) ? core.UI().Show(panel, intent) : NotThere();
}
void LobbyMainPart::NotThere() { GameUI::Window::Hint(UITextDefine::Tip_WaitDo); }
