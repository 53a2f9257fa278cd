/*
 * Adds the data managers and businesses to one registry and the two screens to another; screens
 * are opened by their class name, so this has to run before either is shown.
 */
#include "core/app/universe_classes.h"
#include "core/panels/panel_classes.h"
#include "lobby/lobby_module.h"
#include "lobby/prepare/buttons/button_layouts.h"
#include "lobby/prepare/buttons/layout_businesses.h"
#include "lobby/prepare/buttons/lobby_pre_war_skill_postion_panel.h"
#include "lobby/prepare/buttons/lobby_skill_position_select_hero_panel.h"

void RegisterButtonLayouts() {
    UniverseClasses::Add<SkillButtonDiyManager, SkillPositionDataMgr, DiySkillBusiness,
                         SkillPositionBusiness>();
    PanelClasses::Add<GameUI::LobbyPreWarSkillPostionPanel, GameUI::LobbySkillPositionSelectHeroPanel>();
}
