/*
 * Enters the classes behind the skill buttons in the registries for components, actor controllers,
 * universe classes and panels, so a new class of these kinds has to be added here as well.
 */
#include "battle/actors/creators.h"
#include "battle/battle_module.h"
#include "battle/buttons/auxiliary_skill_button_business.h"
#include "battle/buttons/battle_move_camera_panel.h"
#include "battle/buttons/battle_skill_button_business.h"
#include "battle/buttons/battle_skill_position.h"
#include "battle/buttons/hero_recommend_skill_controller.h"
#include "battle/buttons/skill_button_manager.h"
#include "core/app/universe.h"
#include "core/app/universe_classes.h"
#include "core/panels/panel_classes.h"
#include "engine/template.h"

using namespace GameUI;

void RegisterBattleButtons() {
    RegisterComponents<SkillButtonModelBehavior>();
    // These controllers belong to an actor, so they are registered apart from the data and
    // business classes of the universe below.
    ActorCreators::Add<HeroRecommendSkillController, HeroSkillButtonController>();
    UniverseClasses::Add<BattleSkillButtonDataMgr, SkillButtonModelDataMgr, SkillButtonManager,
                         AuxiliarySkillButtonBusiness, BattleSkillButtonBusiness, BattleSkillPositionBusiness,
                         SkillButtonActorBusiness>();
    PanelClasses::Add<BattleMoveCameraPanel, BattleSkillButtonPanel>();
}
