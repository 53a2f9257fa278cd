#pragma once
#include "core/behavior/behavior_player.h"

// Plays a scene's guides, and other trees that go through screens step by step. They share one blackboard,
// through which the rest of the client passes data and events to them.
class NoviceBehaviorPlayer final : public BehaviorPlayer {
public:
    static NoviceBehaviorPlayer* Focused();   // the focused scene's player; null if it has none

    // Returns null if there is no such tree, which is logged. Sub-guides have their own tag, by which they
    // can be stopped separately.
    Ref<BehaviorTreeRole> StartBehavior(const std::string& path, bool isSub = false);
    static int GetTreeTag(SceneType type, bool isSub) { return int(type) + (isSub ? 11000 : 10000); }

    void SetEvent(BehaviorEventDef type, const std::string& value) { eventMgr_->WriteData(type, value); }
    void SetData(BehaviorDataDicDef type, int value) { data_->SetData(type, value); }
    int GetData(BehaviorDataDicDef type) const { return data_->GetData(type); }   // -1 if not set

protected:
    void OnInit() override;

private:
    const Ref<BlackBoard> blackBoard_ = make<BlackBoard>();
    const Ref<BehaviorEventMgr> eventMgr_ = make<BehaviorEventMgr>();
    const Ref<BehaviorDataDic> data_ = make<BehaviorDataDic>();
};
