#pragma once
#include "core/app/universe_parts.h"

// Tells the player what becomes of his battle team, wherever he is in the lobby.
class BattleTeamBusiness final : public BaseSceneBusiness {
public:
    static bool MayHaveTeam();   // the player has heroes and level for it; else he is told what he lacks

    static bool IsCanShowPop();   // the player has time for news

private:
    void OnStart() override;
    void OnLeaveBattleTeamEventListener(int type);
    void OnBattleTeamJointEventListener();
    void OnOtherTeamEventListener();
    void OnBeMemberSpecialOperation();   // what only captains may do is closed
    void OnBeginQuery();
    void OnContinueQuery();
    void PromotedRequestEventListener(int tournament);
    void ScheduleRequestEventListener(int tournament);
    void PromotedResponseEventListener(int tournament);
    void ScheduleResponseEventListener(int tournament);
};

void RegisterTeamTasks();   // conditions of guides
