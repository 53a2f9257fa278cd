#include "core/behavior/control_node.h"
#include "base/game_logging.h"
#include "core/panels/ui_universe.h"
#include "core/panels/ui_universe_manager.h"

FIELDS(ControlNode, FIELD(rootPanel), FIELD(findSteps))

GameUI::UIComponent* ControlNode::Panel() const {
    UIUniverse* const universe = UIUniverseManager::Instance().FindUI(rootPanel);
    if (universe && universe->View()) return universe->View();
    GameLogging::Error("获取RootPanel ={0} 失败", rootPanel);
    return nullptr;
}
void ControlNode::TellMissing() const { GameLogging::Error("获取RootPanel ={0} 下子控件 失败", rootPanel); }
