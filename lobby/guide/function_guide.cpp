/*
 * Decides whether a feature's guide is due and plays it. When a scene starts, the stored flags are
 * requested, and each answer fills the finished_ map. A check raised through the helper then
 * reaches the listener, which marks the guide as finished and starts its behavior tree.
 */
#include "lobby/guide/function_guide.h"
#include "core/app/universe.h"
#include "core/app/universe_classes.h"
#include "core/app/user_info_manager.h"
#include "core/behavior/novice_behavior_player.h"
#include "core/events/ui_event_manager.h"
#include "lobby/guide/events.h"
#include "lobby/role/user_save_mgr.h"

FIELDS(FunctionGuideData, FIELD(key), FIELD(behavior), FIELD(needLevel))
FIELDS(FunctionGuideDataObj, FIELD(datas))

static FunctionGuideDataMgr& Guides() { return FunctionGuideDataMgr::Instance(); }

// Needs both a row in the table and a reported state: a key missing from finished_ counts as
// unknown, not as unplayed.
bool FunctionGuideDataMgr::IsNeedGuide(int key) {
    const FunctionGuideData* const guide = Get(key);
    const auto found = finished_.find(key);
    return guide && found != finished_.end() && !found->second &&
           UserInfoManager::Instance().Level.Value() >= guide->needLevel;
}

void FunctionGuideDataMgr::SetFinished(int key, bool finished) {
    // Replaces an earlier state. The event goes out even if the value stays the same.
    finished_[key] = finished;
    Raise(LobbyEvent::FUNCTION_GUIDE_STATUSCHANGE, key);
}

void FunctionGuideHelper::Check(int key) { Raise(NoviceEvent::FunctionGuide_Check, key); }

class FunctionGuideBusiness final : public BaseSceneBusiness {
    using This = FunctionGuideBusiness;

    void OnStart() override {
        // One stored answer is enough to end the dirty state, so scenes that start later don't ask
        // again.
        if (Guides().IsDirty())
            for (const FunctionGuideData& guide : Guides().All())
                UserSaveMgr::Instance().GetDataAsync(guide.key,
                                                     whileRunning.bind<&This::OnReceiveData>(this));
        Listen<&This::OnCheckFunctionGuide>(NoviceEvent::FunctionGuide_Check);
    }

    void OnReceiveData(int key, const std::string& value) {
        // Any other text is stored as false, and that entry is what allows IsNeedGuide to return
        // true.
        Guides().SetFinished(key, value == FunctionGuideHelper::finishFlag);
    }

    // Counts as finished once it begins, so a player who leaves it won't see it again.
    void OnCheckFunctionGuide(int key) {
        // This also guards the Get below: a key that passes has a row in the table.
        if (!Guides().IsNeedGuide(key)) return;
        UserSaveMgr::Instance().SetDataAsync(key, FunctionGuideHelper::finishFlag);
        Guides().SetFinished(key, true);
        if (auto* const player = Context()->FindTool<NoviceBehaviorPlayer>())
            player->StartBehavior(Format("Assets/EditorResources/configs/FunctionGuides/Behaviour/{0}.asset",
                                         Guides().Get(key)->behavior));
    }
};

void RegisterFunctionGuides() { UniverseClasses::Add<FunctionGuideDataMgr, FunctionGuideBusiness>(); }
