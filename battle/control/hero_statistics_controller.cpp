/*
 * Translates the type of a kill into the actor's ambient state, which then stays until another
 * kill changes it.
 */
#include "battle/control/hero_statistics_controller.h"
#include "battle/panels/events.h"
#include "lobby/actors/character_define.h"

void HeroStatisticsController::OnEnable() {
    Listen<&HeroStatisticsController::OnActorKill>(LevelEventDefine::ELE_ACTOR_HAS_KILLED);
}

void HeroStatisticsController::OnActorKill(const ActorKillInfoArgs& args) {
    const auto become = [&](Hero_AmbientState mood) { Actor().AmbientState.SetValue(mood); };
    switch (args.killType) {
    // These kills leave the current mood as it is.
    case KT_ShutDown:
    case KT_Killing_SmallBoss:
    case KT_Killing_Building:
    case KT_Unknown: return;
    case KT_ACE: return become(Hero_AmbientState::Ace);
    case KT_Holy_Shit: return become(Hero_AmbientState::Passion);
    case KT_Killing_BigBoss: return become(Hero_AmbientState::BigBoss);
    // Any type not named above, including ones added later, counts as Fury.
    default: return become(Hero_AmbientState::Fury);
    }
}
