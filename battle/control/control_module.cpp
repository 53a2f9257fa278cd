#include "battle/control/control_module.h"
#include "battle/actors/creators.h"
#include "battle/control/charactor_data_controller.h"
#include "battle/control/charactor_fsm_controller.h"
#include "battle/control/charactor_motion_controller.h"
#include "battle/control/fly_pet_height_controller.h"
#include "battle/control/hero_skill_behaviour_controller.h"
#include "battle/control/hero_statistics_controller.h"
#include "battle/control/joystick_move_controller.h"
#include "battle/control/ride_controllers.h"
#include "battle/control/rts_move_controller.h"
#include "core/app/universe_classes.h"

void RegisterBattleControl() {
    ActorCreators::Add<CharactorDataController>("CharactorDataController");
    ActorCreators::Add<CharactorFSMController>("CharactorFSMController");
    ActorCreators::Add<CharactorMotionController>("CharactorMotionController");
    ActorCreators::Add<FlyPetHeightController>("FlyPetHeightController");
    ActorCreators::Add<HeroDataController>("HeroDataController");
    ActorCreators::Add<HeroMountController>("HeroMountController");
    ActorCreators::Add<HeroRTSMoveController>("HeroRTSMoveController");
    ActorCreators::Add<HeroSkillBehaviourController>("HeroSkillBehaviourController");
    ActorCreators::Add<HeroStatisticsController>("HeroStatisticsController");
    ActorCreators::Add<JoystickMoveController>("JoystickMoveController");
    ActorCreators::Add<PetDataController>("PetDataController");
    ActorCreators::Add<RiderUnMountController>("RiderUnMountController");
    ActorCreators::Add<RTSMoveController>("RTSMoveController");
    ActorCreators::Add<SoldierDataController>("SoldierDataController");
    UniverseClasses::AddData<MoveJoystick>("MoveJoystick");
}
