/*
 * Makes the battle's control classes known to two registries. Thirteen controller types go to
 * ActorCreators and the joystick goes to UniverseClasses.
 */
#include "battle/actors/creators.h"
#include "battle/battle_module.h"
#include "battle/control/character_data_controller.h"
#include "battle/control/character_fsm_controller.h"
#include "battle/control/character_motion_controller.h"
#include "battle/control/hero_skill_behaviour_controller.h"
#include "battle/control/hero_statistics_controller.h"
#include "battle/control/joystick_move_controller.h"
#include "battle/control/ride_controllers.h"
#include "battle/control/rts_move_controller.h"
#include "core/app/universe_classes.h"

void RegisterBattleControl() {
    ActorCreators::Add<CharacterDataController, CharacterFSMController, CharacterMotionController,
                       HeroDataController, HeroMountController, HeroRTSMoveController,
                       HeroSkillBehaviourController, HeroStatisticsController, JoystickMoveController,
                       PetDataController, RiderUnMountController, RTSMoveController, SoldierDataController>();
    // Registered apart from the controllers because it isn't bound to an actor: controllers reach
    // it through Instance(), and its angles remain when a mounting hero becomes another actor.
    UniverseClasses::Add<MoveJoystick>();
}
