#include "battle/lessons/lessons_module.h"
#include "battle/actors/creators.h"
#include "battle/lessons/battle_training.h"
#include "battle/lessons/victory_requirement.h"
#include "battle/lessons/wood_hero_controllers.h"
#include "core/app/universe_classes.h"

void RegisterLessons() {
    RegisterLessonConditions();
    RegisterLessonTasks();
    RegisterLessonCameraTasks();
    RegisterTrainingPanels();
    UniverseClasses::AddData<BattleTrainingDataMgr>("BattleTrainingDataMgr");
    UniverseClasses::AddData<BattleVictoryRequirementDataMgr>("BattleVictoryRequirementDataMgr");
    UniverseClasses::AddBusiness<BattleTrainingBusiness>("BattleTrainingBusiness");
    UniverseClasses::AddBusiness<BattleTrainingPauseBusniess>("BattleTrainingPauseBusniess");
    UniverseClasses::AddBusiness<BattleVictoryRequirementBusiness>("BattleVictoryRequirementBusiness");
    ActorCreators::Add<HeroBeHitAnimatorController>("HeroBeHitAnimatorController");
    ActorCreators::Add<HeroHurtStatisticsController>("HeroHurtStatisticsController");
}
