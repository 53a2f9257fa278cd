#pragma once
#include "battle/actors/character_director.h"
#include "battle/panels/team/battle_notices.h"
#include "core/app/universe_parts.h"
#include "core/app/user_info_manager.h"

// Hears of every kill first: counts how many each hero has in a row, and tells all others.
class SceneKillEventBusiness final : public BaseSceneBusiness {
    void OnStart() override;
    void OnKillEvent(const ActorKillInfoArgs& kill);
    void CountStreak(const ActorKillInfoArgs& kill, DynamicCharacter& killer, DynamicCharacter* victim) const;
    DynamicCharacterDirector* director_ = nullptr;
};

// Makes notices of what happens in the battle, and has them shown one by one.
class BattleNoticeBusiness final : public BaseSceneBusiness, public IUpdate {
    void OnStart() override;
    void OnUpdate(float elapse) override;
    void OnFinish() { BattleNoticeDataMgr::Instance().curNoticeInfo.SetValue(nullptr); }
    void RemoveNoticeData(UIEnum::UserState state, UIEnum::UserState);

    void OnKillEvent(const ActorKillInfoArgs& kill);
    void onSoldierDispatch();
    void OnSurrender(const SurrenderArgs& args);
    void OnTime(int);   // the base of who has given up falls

    void OnServerBusinessTime(int cur, int old);
    void AddNotice(const BattleNoticeByTimeData& row);
    void AddFlash(int playID, const Vector3& position) { flashes_.push_back({playID, position}); }

    struct MinimapEffectData {
        int playID;
        Vector3 position;
        int playNum = 3;   // once a second
    };
    DynamicCharacterDirector* director_ = nullptr;
    bool isSurrender_ = false, bResult_ = false;   // one side has given up; it was the player's own
    std::vector<MinimapEffectData> flashes_;
};

// Counts the seconds of a battle where announcements have their time.
class BattleServerTimeBusiness final : public BaseSceneBusiness {
    void OnStart() override;
    void UpdateBattleTime(int);
};
