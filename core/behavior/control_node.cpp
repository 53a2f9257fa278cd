/*
 * Looks up the screen that a control task works on and logs what is missing, so that tasks need
 * only test for null.
 */
#include "core/behavior/control_node.h"
#include "base/game_logging.h"
#include "core/panels/ui_universe.h"
#include "core/panels/ui_universe_manager.h"

FIELDS(ControlNode, FIELD(rootPanel), FIELD(findSteps))

GameUI::UIComponent* ControlNode::Panel() const {
    UIUniverse* const universe = UIUniverseManager::Instance().FindUI(rootPanel);
    // A screen that is found but has no view yet counts as not open.
    if (universe && universe->View()) return universe->View();
    GameLogging::Error("The guide can't use screen {0}: it isn't open", rootPanel);
    return nullptr;
}

void ControlNode::LogMissingControl() const {
    GameLogging::Error("The guide can't find its control on screen {0}", rootPanel);
}
