/*
 * Adds the classes for steering and aiming to the registries for businesses, panels and actor
 * controllers, so that the battle can look them up by type.
 */
#include "battle/actors/creators.h"
#include "battle/battle_module.h"
#include "battle/input/battle_input_business.h"
#include "battle/input/cancel_skill_panel.h"
#include "battle/input/gesture_marks.h"
#include "battle/input/move_joystick_panel.h"
#include "battle/input/novice_skill_panels.h"
#include "battle/input/skill_gesture_tips.h"
#include "battle/input/trigger_skill_business.h"
#include "core/app/universe_classes.h"
#include "core/panels/panel_classes.h"

using namespace GameUI;

void RegisterBattleInput() {
    UniverseClasses::Add<BattleInputBusiness, SkillGestureExTips, BattleTriggerSkillBusiness>();
    PanelClasses::Add<BattleMoveJoystickPanel, BattleCancelSkillPanelMultiple, NoviceSkillGestureDescPanel,
                      NoviceSkillJoyStickDescPanel, NoviceSkillJoyStickCancelPanel,
                      NoviceViewSkillDescPanel>();
    UniverseClasses::Add<HeroGestureIndicatorMgr>();
    // Belongs to the HeroGestureIndicatorMgr registered above: the controllers take their marks
    // from it and return them there.
    ActorCreators::Add<HeroGestureIndicatorDistributionController>();
}
