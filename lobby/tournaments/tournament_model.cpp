/*
 * Keeps the known tournaments and works out from their dates and the lobby's clock which phase
 * each is in. Message handlers store the data; while screens are open, a timer recomputes the
 * phases, raises an event if one has changed and then refreshes the red point. The red point
 * depends on these phases and on what the player has seen, so it must be refreshed after either
 * changes.
 */
#include "lobby/tournaments/tournament_model.h"
#include "base/game_time.h"
#include "base/put_by_key.h"
#include "core/events/ui_event_manager.h"
#include "core/settings/lobby_timer_format.h"
#include "core/start/game_app.h"
#include "lobby/teams/events.h"
#include "lobby/tournaments/events.h"
#include <algorithm>

namespace Event = BattleTeamEvent;
using enum SettingMsgState;

// An end at 20:00 on the 5th becomes 00:00 on the 6th, so the tournament counts as running for the
// rest of that day. An end exactly at midnight stays. ShowEndDateTime keeps the real end.
void TournamentDateGroup::UpdateDateTimeSpecial(DateTime start, DateTime end) {
    const DateTime midnight = end.Date();
    UpdateDateTime(start, end == midnight ? end : midnight + std::chrono::days(1));
    ShowEndDateTime = end;
}

BattleTeamPromotedTableMsg::BattleTeamPromotedTableMsg(int topStep) {
    // A top step of 8 gives 1, 2, 4, 8. The 64-bit counter can double past the largest int without
    // overflowing.
    for (std::int64_t step = 1; step <= topStep; step *= 2) steps_.push_back(int(step));
}

// An unknown stage or an index out of range gives a node with state None, so callers needn't check
// first.
TeamPromotedTreeNode BattleTeamPromotedTableMsg::Node(int step, int index) const {
    const auto nodes = nodes_.find(step);
    return nodes != nodes_.end() && index >= 0 && index < int(nodes->second.size()) ? nodes->second[index]
                                                                                    : TeamPromotedTreeNode();
}

// ---- One tournament

bool TournamentSettingMsg::SetCurrentState() {
    // The first limit still ahead decides, so a start belongs to its phase and an end doesn't: if
    // signing up ends at 12:00, DuringWaitingBegin begins at 12:00 sharp.
    const DateTime now = TournamentSettingMsgMgr::Now();
    const SettingMsgState state = now < ApplyDateGroup.StartDateTime    ? BeforeApply
                                  : now < ApplyDateGroup.EndDateTime    ? DuringApply
                                  : now < GamingDateGroup.StartDateTime ? DuringWaitingBegin
                                  : now < GamingDateGroup.EndDateTime   ? DuringGaming
                                                                        : GameEnd;
    return std::exchange(state_, state) != state;
}

void TournamentSettingMsg::AddDate(const TournamentSessionDefineData& stage) {
    PutByKey(ScheduleMsg, stage, &TournamentSessionDefineData::SessionType);
}

// ---- All tournaments

DateTime TournamentSettingMsgMgr::Now() {
    return LobbyTimerFormat::StampToDateTime(Clocks::Lobby().NowSeconds());
}

void TournamentSettingMsgMgr::AddSettingMsg(const TournamentSettingMsg& tournament) {
    PutByKey(all_, tournament, &TournamentSettingMsg::TournamentId);
}

// Both groups keep their order: the ids 9 and 7 turn 5, 7, 9 into 7, 9, 5.
void TournamentSettingMsgMgr::MoveToFront(const std::vector<int>& ids) {
    std::ranges::stable_partition(all_, [&](const TournamentSettingMsg& tournament) {
        return std::ranges::count(ids, tournament.TournamentId) > 0;
    });
}

// Points into the list, so don't keep it across AddSettingMsg, MoveToFront or Clear.
TournamentSettingMsg* TournamentSettingMsgMgr::TryGetSettingMsg(int id) {
    const auto found = std::ranges::find(all_, id, &TournamentSettingMsg::TournamentId);
    return found == all_.end() ? nullptr : &*found;
}

TournamentSettingMsg TournamentSettingMsgMgr::GetOneTournamentSettingMsg(int id) {
    const TournamentSettingMsg* const setting = TryGetSettingMsg(id);
    return setting ? *setting : TournamentSettingMsg();
}

const TournamentSettingMsg& TournamentSettingMsgMgr::CurrentActiveMsg() const {
    // Shared by all calls, so the returned reference is valid even without tournaments.
    static const TournamentSettingMsg none{};
    return all_.empty() ? none : all_.front();
}

bool TournamentSettingMsgMgr::IsHaveActiveMsg() const {
    return std::ranges::any_of(all_, [](const TournamentSettingMsg& tournament) {
        return tournament.CurrentSettingState() != GameEnd && tournament.CurrentSettingState() != None;
    });
}

bool TournamentSettingMsgMgr::CanShowMainNewRedPoint() const {
    return !mainNewBeSaw_ && std::ranges::any_of(all_, [](const TournamentSettingMsg& tournament) {
        const SettingMsgState state = tournament.CurrentSettingState();
        return (state == BeforeApply || state == DuringApply) && !tournament.IsHaveApplyTeam;
    });
}

// Only the first tournament that is open for signing up counts.
bool TournamentSettingMsgMgr::TournamentMsgCanShowRedPoint() const {
    // A full tournament doesn't count: with 64 of 64 teams there is no red point.
    const auto open = std::ranges::find(all_, DuringApply, &TournamentSettingMsg::CurrentSettingState);
    return open != all_.end() && !open->IsHaveApplyTeam && open->HaveApplyNum < open->UpperLimit && !beSaw_;
}

void TournamentSettingMsgMgr::RefreshRedPointState() {
    const bool shown = TournamentMsgCanShowRedPoint();
    // Raised only on a change, so the timer can call this at each tick.
    if (std::exchange(canShowRedPoint_, shown) != shown) Raise(Event::LOBBYBATTLETEAM_REFRESHREDPOINT);
}

// Holds for later tournaments too, until Clear.
void TournamentSettingMsgMgr::MarkSeen() {
    beSaw_ = true;
    RefreshRedPointState();
}

void TournamentSettingMsgMgr::Clear() {
    all_.clear();
    mainNewBeSaw_ = beSaw_ = canShowRedPoint_ = false;
}

void TournamentSettingMsgMgr::StartRedPointTimeMachine() {
    constexpr int expire = 1000;
    // Ends a running timer first, so that a second start doesn't leave two.
    EndRedPointTimeMachine();
    ticker_ = GameApp::AddTimer(expire, bind<&TournamentSettingMsgMgr::DoingTicker>(this), true);
}

void TournamentSettingMsgMgr::EndRedPointTimeMachine() {
    if (ticker_) TimerManager::Instance().RemoveTimer(std::exchange(ticker_, nullptr));
}

void TournamentSettingMsgMgr::DoingTicker() {
    bool changed = false;
    // With |= each tournament is updated; || would stop updating after the first change.
    for (TournamentSettingMsg& tournament : all_) changed |= tournament.SetCurrentState();
    if (changed) Raise(Event::LOBBYBATTLETEAM_NSGSTATECHANGE);
    RefreshRedPointState();
}
