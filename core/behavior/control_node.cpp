#include "core/behavior/control_node.h"
#include "base/game_logging.h"
#include "core/panels/ui_universe.h"
#include "core/panels/ui_universe_manager.h"

FIELDS(ControlNode, FIELD(rootPanel), FIELD(findSteps))

GameUI::UIComponent* ControlNode::Panel() const {
    UIUniverse* const universe = UIUniverseManager::Instance().FindUI(rootPanel);
    if (universe && universe->View()) return universe->View();
    GameLogging::Error("The screen {0} isn't open, and the guide can't use it", rootPanel);
    return nullptr;
}
void ControlNode::TellMissing() const {
    GameLogging::Error("The screen {0} lacks the control that the guide wants", rootPanel);
}
