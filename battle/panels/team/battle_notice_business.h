#pragma once
#include "battle/actors/character_director.h"
#include "battle/panels/team/battle_notices.h"
#include "core/app/universe_parts.h"
#include "core/app/user_info_manager.h"

// Receives every kill first: counts kill streaks, and then notifies all others.
class SceneKillEventBusiness final : public BaseSceneBusiness {
    void OnStart() override;
    void OnKillEvent(const ActorKillInfoArgs& kill);
    void CountStreak(const ActorKillInfoArgs& kill, DynamicCharacter& killer, DynamicCharacter* victim) const;
    DynamicCharacterDirector* director_ = nullptr;
};

// Creates notices about events of the battle, and shows them one at a time.
class BattleNoticeBusiness final : public BaseSceneBusiness, public IUpdate {
    void OnStart() override;
    void OnUpdate(float elapse) override;
    void OnFinish() { BattleNoticeDataMgr::Instance().curNoticeInfo.SetValue(nullptr); }
    void RemoveNoticeData(UIEnum::UserState state);

    void OnKillEvent(const ActorKillInfoArgs& kill);
    void OnSoldierDispatch();
    void OnSurrender(const SurrenderArgs& args);
    void OnTime();   // destroys the base of the team that has surrendered

    void OnServerBusinessTime(int now, int old);
    void AddNotice(const BattleNoticeByTimeData& row);
    void AddFlash(int playID, const Vector3& position) { flashes_.push_back({playID, position}); }

    struct MinimapEffectData {
        int playID;
        Vector3 position;
        int playNum = 3;   // remaining flashes, one per second
    };

    DynamicCharacterDirector* director_ = nullptr;
    bool hasSurrendered_ = false, isOwnTeam_ = false;   // one of the teams; isOwnTeam_: the player's own
    std::vector<MinimapEffectData> flashes_;
};

// Counts the seconds of a battle that has timed announcements.
class BattleServerTimeBusiness final : public BaseSceneBusiness {
    void OnStart() override;
    void UpdateBattleTime();
};
