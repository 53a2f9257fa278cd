#pragma once
#include "core/app/universe_parts.h"
#include "protocol/messages/team_types.h"

// Tells the player about changes in their battle team, wherever they are in the lobby.
class BattleTeamBusiness final : public BaseSceneBusiness {
    using This = BattleTeamBusiness;

public:
    // Whether the player has enough heroes and a high enough level for it; if not, a hint says what is
    // missing.
    static bool MayHaveTeam();

    static bool IsCanShowPop();   // whether news can be shown now

private:
    void OnStart() override;
    void OnLeaveTeam(TeamLeaveType type);
    void OnJoinTeam();
    void OnOtherTeam();
    void OnBeMemberSpecialOperation();   // closes the screens for managing the team
    void OnBeginQuery();
    void OnContinueQuery();
    void OnTableRequest(int tournament);
    void OnScheduleRequest(int tournament);
    void OnTable(int tournament);
    void OnSchedule(int tournament);
};

void RegisterTeamTasks();   // conditions for guides
