/*
 * Starts guide trees on one blackboard per player. OnInit puts the event and data stores on it, so
 * that trees can find there what SetEvent and SetData write.
 */
#include "core/behavior/novice_behavior_player.h"
#include "core/app/scene_universe_mgr.h"

NoviceBehaviorPlayer* NoviceBehaviorPlayer::Focused() {
    const SceneUniverse* const scene = SceneUniverseMgr::Instance().FocusScene();
    return scene ? scene->FindTool<NoviceBehaviorPlayer>() : nullptr;
}

void NoviceBehaviorPlayer::OnInit() {
    blackBoard_->Write(eventMgr_);
    blackBoard_->Write(data_);
}

Ref<BehaviorTreeRole> NoviceBehaviorPlayer::StartBehavior(const std::string& path, bool isSub) {
    const Ref<BehaviorTreeRole> role =
        BehaviorPlayer::StartBehavior(path, GetTreeTag(Core().SceneType(), isSub), nullptr, blackBoard_);
    // Logging doesn't replace the caller's check: null is still returned.
    if (!role) GameLogging::Error("The guide can't continue: {0} doesn't start", path);
    return role;
}
