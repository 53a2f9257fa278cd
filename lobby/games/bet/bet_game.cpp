/*
 * Keeps what the lobby has sent about the bets and derives from it what is open at the moment.
 * States are computed from the lobby's clock on request; only ActiveState is stored, and a timer
 * compares it with the clock to announce changes that no message reports.
 */
#include "lobby/games/bet/bet_game.h"
#include "core/app/core_util.h"
#include "core/events/ui_event_manager.h"
#include "core/settings/time_helper.h"
#include "lobby/common/red_point_mgr.h"
#include "lobby/games/bet/events.h"
#include "protocol/messages/bet_types.h"
#include <cmath>

// The opening moment counts as open, the closing moment already as closed.
BetGameTeamGroup::State BetGameTeamGroup::GetState() const {
    const DateTime now = TimeHelper::LobbyNow();
    return now < OpenDateTime ? State::NotOpen : now < CloseDateTime ? State::Open : State::Close;
}

BetGameTeamMsg* BetGameTeamGroup::GetTeam(int teamId) {
    const auto found = std::ranges::find(teams, teamId, &BetGameTeamMsg::TeamId);
    return found == teams.end() ? nullptr : &*found;
}

// Draws don't use up a number: in the teams [7, draw, 9], side 1 is 9. Null if there are too few
// teams.
const BetGameTeamMsg* BetGameTeamGroup::Side(int side) const {
    for (const BetGameTeamMsg& team : teams)
        if (team.TeamId != BetOutcome::Draw && side-- == 0) return &team;
    return nullptr;
}

// Taking off half a cent before rounding up sends halves down: 1.125 gives 112 and so 1.12, while
// 1.126 gives 112.1, then 113 and 1.13.
float BetGameDataMgr::FixedLines(float odds) { return float(std::ceil(double(odds) * 100 - 0.5) / 100); }

void BetGameDataMgr::OnLoad() {
    using enum RedPointType;
    for (const RedPointType type :
         {BetGame, BetGameShop, BetGameTask, BetGameRecord, BetGameDailyRecord, BetGameChampionRecord})
        RedPointMgr::Instance().SetInitSourceRedData(type, RedPointInitStateSource::BusinessServer);
}

void BetGameDataMgr::ForgetBets() {
    RecordCache = {};
    situations_.clear();
}

void BetGameDataMgr::Clear() {
    ActiveOpenDateTime = ActiveCloseDateTime = {};
    ActiveState = NotOpen;
    HaveMoney = 0;
    DailyBet = {};
    ChampionBet = {};
    ForgetBets();
    TaskDataCache = {};
    ExchangeShop = {};
}

BetGameDataMgr::BetGameActiveState BetGameDataMgr::StateNow() const {
    const DateTime now = TimeHelper::LobbyNow();
    return now < ActiveOpenDateTime ? NotOpen : now < ActiveCloseDateTime ? InProgress : Close;
}

// The pointer is good only until the offers are replaced or cleared.
BetGameTeamGroup* BetGameDataMgr::GetGroup(int playingId) {
    if (playingId == ChampionBet.PlayingId) return &ChampionBet;
    const auto found = std::ranges::find(DailyBet.groups, playingId, &BetGameTeamGroup::PlayingId);
    return found == DailyBet.groups.end() ? nullptr : &*found;
}

std::vector<BetGameTeamGroup*> BetGameDataMgr::GetTeamGroupInTime() {
    std::vector<BetGameTeamGroup*> open, all;
    for (BetGameTeamGroup& group : DailyBet.groups) {
        all.push_back(&group);
        if (group.GetState() == BetGameTeamGroup::State::Open) open.push_back(&group);
    }
    std::vector<BetGameTeamGroup*>& shown = open.empty() ? all : open;
    std::ranges::sort(shown, {}, [](const BetGameTeamGroup* group) {
        // The minus puts the higher id first among matches with equal times: 9 before 4.
        return std::tuple(group->OpenDateTime, group->CloseDateTime, -group->PlayingId);
    });
    return shown;
}

void BetGameBusiness::OnStart() {
    constexpr int checkIntervalMs = 2000;
    timer_ = Core().Timer().AddTimer(checkIntervalMs, bind<&BetGameBusiness::BetGameActiveTimeListener>(this),
                                     true);
}

void BetGameBusiness::OnEnd() {
    // The timer repeats and calls into this object, so it must not outlive it.
    if (timer_) Core().Timer().RemoveTimer(timer_);
    timer_ = nullptr;
}

void BetGameDataMgr::TickState() {
    const auto now = StateNow();
    // Stores the new state before raising, so listeners already read it.
    if (std::exchange(ActiveState, now) != now) Raise(LobbyEvent::LOBBY_BETGAME_STATE_CHANGE);
}
