/*
 * Turns actor events into calls to the BehaviorPlayer found at the start: a reactable event starts
 * or stops an actor's tree, and an exit stops it.
 */
#include "battle/behavior/behavior_scene_business.h"
#include "battle/actors/events.h"
#include "battle/control/events.h"
#include "core/app/universe.h"

void BehaviorSceneBusiness::OnStart() {
    player_ = Context()->FindTool<BehaviorPlayer>();
    Listen<&BehaviorSceneBusiness::OnReactable>(LevelEventDefine::ELE_ACTOR_REACTABLE);
    Listen<&BehaviorSceneBusiness::OnExit>(LevelEventDefine::ELE_ACTOR_EXIT);
}

void BehaviorSceneBusiness::OnReactable(const ActorReactableArgs& args) {
    // Stopping needs no path; for other actions an empty path means there is nothing to play.
    if (args.action == ActorReactableArgs::StopReactable)
        player_->StopBehavior(args.ActorID);
    else if (!args.path.empty())
        player_->StartBehavior(args.path, args.ActorID, args.data, args.blackBoard);
}

void BehaviorSceneBusiness::OnExit(const ActorRemoveArgs& args) { player_->StopBehavior(args.ID); }
