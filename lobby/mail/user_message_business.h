#pragma once
#include "base/singleton.h"
#include "core/app/universe_parts.h"
#include "lobby/records/battle_end.h"

// What waits until the player is free for it.
class UserMessageDataMgr : public TDataSingleton<UserMessageDataMgr> {
public:
    bool ShowRankLevelUpgarde = false;   // a higher rank, of the battle that has just ended

protected:
    void OnLoad() override { ShowRankLevelUpgarde = false; }
};

// Sees to it that news don't fall over one another: a higher level or rank, and after a battle its result,
// the honours, the rank, and then the scoreboard or the room from which the player has come.
class UserMessageBusiness final : public BaseSceneBusiness {
    void OnStart() override;
    void OnUpgrade();
    void OnCheckShowPanel();
    void OnRankLevelUpgarde(int rankLevel);

    void OnPraised(const std::string& text);

    void OnBattleEnd();
    void OnNextTask(const EventArg& done);
    bool OnTask(const EventArg& done);
    bool ShowRank(int event);
};
