#pragma once
#include "base/game_time.h"
#include "core/app/universe_parts.h"
#include "core/events/game_event_manager.h"
#include "engine/text/told_text.h"
#include "lobby/tournaments/events.h"
#include "net/message_args.h"
#include <optional>

// The result of a battle between two teams in a tournament: the player's own, or one announced in the lobby.
struct CompetitionEndData : CompetitionEndArgs {
    std::int64_t next = 0;   // when the next battle starts, by the lobby's clock
    int LeftTime() const { return int(std::max(next - Clocks::Lobby().Now(), std::int64_t(0)) / 1000); }
    const CompetitionEndTeamData* GetBlueTeam() const { return TeamOf(1); }   // null if not known
    const CompetitionEndTeamData* GetRedTeam() const { return TeamOf(0); }

private:
    const CompetitionEndTeamData* TeamOf(int camp) const;
};

class CompetitionEndDataMgr : public TDataSingleton<CompetitionEndDataMgr> {
public:
    std::optional<CompetitionEndData> CpEndData;   // until the player has seen it
    bool IsBattleCpGame() const { return CpEndData && CpEndData->Type == CompetitionEndArgs::Battle; }

protected:
    void OnLoad() override { CpEndData.reset(); }
    void OnUnload() override { CpEndData.reset(); }
};

// Goes on from a finished battle: to the tournament's result, or to the player's results. False if the lobby
// hasn't sent them yet.
bool ShowBattleResults();

class CompetitionEndBusiness final : public BaseAppBusiness {
    void OnStart() override;
    void OnCompetitionEnd(const CompetitionEndArgs& args);
    void OnDestroyCpEndData() { CompetitionEndDataMgr::Instance().CpEndData.reset(); }
};

// Raises the event for the end of a tournament's battle, with a message's data about the round.
template <class Round>
void RaiseCompetitionEnd(const Round& round, CompetitionEndArgs::CpEndType type, int winCamp, int selfCamp) {
    CompetitionEndArgs args{.CpType = round.CpType,
                            .CpId = round.CpId,
                            .CpStep = round.CpStep,
                            .RiseCamp = round.RiseCamp,
                            .WinCamp = winCamp,
                            .NextTime = round.NextTime,
                            .SelfCamp = selfCamp,
                            .Type = type};
    for (const auto& team : round.CpTeamsInfo)
        args.TeamInfos.push_back(
            {team.Camp, *team.TeamId, ToldText(*team.Name), *team.NameAbbr, team.Medal, team.Score});
    Raise(UILogicEventDefine::UILogicEvent_CompetitionEnd, args);
}
