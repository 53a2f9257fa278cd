/*
 * Plugs the lesson features into the engine: tree conditions and tasks, training panels, data
 * managers, businesses and two controllers for actors.
 */
#include "battle/lessons/lessons_module.h"
#include "battle/actors/creators.h"
#include "battle/battle_module.h"
#include "battle/lessons/battle_training.h"
#include "battle/lessons/victory_requirement.h"
#include "battle/lessons/wood_hero_controllers.h"
#include "core/app/universe_classes.h"
#include "lobby/ports/battle.h"

void RegisterLessons() {
    RegisterLessonConditions();
    RegisterLessonTasks();
    RegisterLessonCameraTasks();
    RegisterTrainingPanels();
    UniverseClasses::Add<BattleTrainingDataMgr, BattleVictoryRequirementDataMgr, BattleTrainingBusiness,
                         BattleTrainingPauseBusiness, BattleVictoryRequirementBusiness>();
    // Fills in a function pointer on the lobby's side, so code there can leave training without
    // including battle headers.
    Ports::BattleTrainingHelper::ExitTraining = &::BattleTrainingHelper::ExitTraining;
    ActorCreators::Add<HeroBeHitAnimatorController, HeroHurtStatisticsController>();
}
