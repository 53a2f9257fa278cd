#pragma once
#include "core/behavior/behavior_player.h"

// Plays a scene's guides, and whatever else goes through screens step by step. They share one blackboard, on
// which the rest of the client leaves them data and events.
class NoviceBehaviorPlayer final : public BehaviorPlayer {
public:
    static NoviceBehaviorPlayer* Focused();   // of the scene that the player sees; null: it has none

    // None, with a line in the log: there is no such tree. Sub-guides can be stopped by themselves, by their
    // tag.
    Ref<BehaviorTreeRole> StartBehavior(const std::string& path, bool isSub = false);
    static int GetTreeTag(SceneType type, bool isSub) { return int(type) + (isSub ? 11000 : 10000); }

    void SetEvent(BehaviorEventDef type, const std::string& value) { eventMgr_->WriteData(type, value); }
    void SetData(BehaviorDataDicDef type, int value) { dataDic_->SetData(type, value); }
    int GetData(BehaviorDataDicDef type) const { return dataDic_->GetData(type); }   // -1: nobody has set it

protected:
    void OnInit() override;

private:
    const Ref<BlackBoard> blackBoard_ = make<BlackBoard>();
    const Ref<BehaviorEventMgr> eventMgr_ = make<BehaviorEventMgr>();
    const Ref<BehaviorDataDic> dataDic_ = make<BehaviorDataDic>();
};
