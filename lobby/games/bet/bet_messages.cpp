/*
 * Takes the lobby's messages about the bets, stores their content in BetGameDataMgr and then
 * raises events for the screens, which read it from there. Answers to queries mostly replace a
 * whole part of the data, while pushes change just the fields that they carry, marked by Has
 * flags. Storing comes before raising, except for the odds of a single team, where the screen
 * needs the old value first. Matches, teams and goods that the client doesn't know are reported in
 * most places and skipped.
 */
#include "base/fatal_define.h"
#include "core/events/ui_event_manager.h"
#include "core/panels/windows/window.h"
#include "lobby/activities/activity_dates.h"
#include "lobby/games/bet/bet_game.h"
#include "lobby/games/bet/bet_module.h"
#include "lobby/games/bet/events.h"
#include "lobby/games/events.h"
#include "net/receivers.h"
#include "protocol/messages/bet_game.h"
#include "protocol/messages/bet_types.h"

namespace {
using namespace GameMsg;
namespace Event = LobbyEvent;
BetGameDataMgr& Bets() { return BetGameDataMgr::Instance(); }

// ---- The player's bets

DateTime RecordDate(std::int64_t seconds) { return DateTime::FromStamp(seconds); }

// Serves both kinds of entries: one with a Teams field is about a match, one without is about the
// champion.
template <class T> void AddRecord(const T& entry) {
    constexpr bool isDaily = requires { entry.Teams; };
    constexpr BetRecordType moneyWonType = isDaily ? BetRecordType::WonMatch : BetRecordType::WonChampion;
    BetRecord record{.isIncome = entry.Type == moneyWonType,
                     .BetType = BetTypeEnum::Champion,
                     .RecordDate = RecordDate(entry.CreateAt),
                     .teams = {entry.Guessing},
                     .Lines = BetGameDataMgr::FixedLines(entry.Odds)};
    // The amount is what was won or what was staked, depending on isIncome.
    record.amount = record.isIncome ? entry.Rewards : entry.Jeton;
    if constexpr (isDaily) {
        record.BetType = entry.Guessing == BetOutcome::Draw ? BetTypeEnum::Equal : BetTypeEnum::OneWin;
        // A lost or pending bet on one team names only that team. Winnings and bets on a draw
        // concern the match as a whole, so they list both teams.
        if (record.isIncome || entry.Guessing == BetOutcome::Draw) record.teams = entry.Teams;
        record.scores = entry.Goal;
    }
    Bets().RecordCache.AddRecord(std::move(record));
}

// Works for the full answer and for the push, as both have the same lists. Records are appended,
// so whoever passes the full history has to forget the old one first.
template <class M> void AddRecords(const M& message) {
    for (const auto& record : message.DailyRecord) AddRecord(record);
    for (const auto& record : message.WinnerRecord) AddRecord(record);
    for (const auto* const groups : {&message.DailyStatistic, &message.WinnerStatistic})
        for (const auto& group : *groups)
            for (const auto& stake : group.Statistic) {
                // The numbers are totals and replace the old ones, each only if sent: with 50
                // tokens in 2 bets stored, a message with just 80 tokens gives 80 in 2 bets.
                BetSituation& situation = Bets().Situation(group.PlayingId, stake.TeamId);
                if (stake.HasJeton) situation.BetNum = stake.Jeton;
                if (stake.HasTimes) situation.BetTimes = stake.Times;
            }
}

void RaiseMoneyChanged() {
    for (const auto event : {Event::LOBBY_BETGAME_BALLREFRESH, Event::LOBBY_BETGAME_REFRESHSHOP_SPECIAL,
                             Event::LOBBY_BETGAME_REFRESHSHOP_NORMAL})
        Raise(event);
}

void OnActivity(const QueryBetGameActivityResponse& answer) {
    HintIfRefused(answer.Code);
    BetGameDataMgr& bets = Bets();
    // Without a result both dates stay in the past, so StateNow() gives Close instead of following
    // dates from an earlier answer.
    bets.ActiveOpenDateTime = bets.ActiveCloseDateTime = DateTime(1970, 1, 1);
    if (answer.HasRes) {
        // The result has the full history, and AddRecords appends; without this, each further
        // answer would list the bets twice.
        bets.ForgetBets();
        AddRecords(answer.Res);
        // Only a different number of tokens marks the shop as changed, since it can alter what the
        // player can afford.
        if (std::exchange(bets.HaveMoney, answer.Res.Jeton) != answer.Res.Jeton)
            bets.ExchangeShop.hasUnseenChanges = true;
        bets.ActiveOpenDateTime = ActivityHelper::ParseTime(*answer.Res.StartTime);
        bets.ActiveCloseDateTime = ActivityHelper::ParseTime(*answer.Res.EndTime);
    }
    // Announces a change of the state at once, without waiting for the timer; the dates have to be
    // set by then.
    bets.TickState();
    Raise(Event::LOBBY_BETGAME_REDPOINT_REFRESH);
    RaiseMoneyChanged();   // the pages may still be open after a lost connection
}

void OnActivityChanged(const PushBetGameActivityUpsert& push) {
    AddRecords(push);
    // Or-ing keeps a mark that hasn't been seen yet when a later push brings no records of that
    // kind.
    Bets().RecordCache.DailyNew |= !push.DailyRecord.empty();
    Bets().RecordCache.ChampionNew |= !push.WinnerRecord.empty();
    if (!push.DailyStatistic.empty() || !push.WinnerStatistic.empty())
        Raise(Event::LOBBY_BETGAME_REFRESHLIST);
    if (push.HasJeton) {
        Bets().HaveMoney = push.Jeton;
        Bets().ExchangeShop.hasUnseenChanges = true;
    }
    Raise(Event::LOBBY_BETGAME_REDPOINT_REFRESH);
    if (push.HasJeton) RaiseMoneyChanged();
}

// ---- Matches and odds

// Odds should only arrive for matches that were offered. Null and reported if there is no such match.
BetGameTeamGroup* GroupOf(int playingId) {
    BetGameTeamGroup* const group = Bets().GetGroup(playingId);
    if (!group)
        GameLogging::Fatal(FatalDefine::BetGameTeamSessionNullException, "There is no match {0} to bet on",
                           playingId);
    return group;
}

// Finds an outcome of the group, or adds it if it is the draw of a match. The championship has no
// draw, so there it is reported like an unknown team, with null as the result. Adding may move the
// other teams in memory, so pointers to them from before mustn't be used afterwards.
BetGameTeamMsg* OutcomeOf(BetGameTeamGroup& group, int teamId) {
    if (BetGameTeamMsg* const team = group.GetTeam(teamId)) return team;
    const bool isChampion = &group == &Bets().ChampionBet;
    if (teamId == BetOutcome::Draw && !isChampion)
        return &group.teams.emplace_back(BetGameTeamMsg{.TeamId = BetOutcome::Draw});
    GameLogging::Fatal(isChampion ? FatalDefine::BetGameChampionBetNullException
                                  : FatalDefine::BetGameTeamSessionNullException,
                       "Can't bet on team {1} in match {0}", group.PlayingId, teamId);
    return nullptr;
}

template <class T> void SetLines(BetGameTeamGroup& group, const T& entry) {
    for (const auto& outcome : entry.Guessings) {
        BetGameTeamMsg* const team = OutcomeOf(group, outcome.TeamId);
        if (!team) continue;
        team->Lines = BetGameDataMgr::FixedLines(outcome.Odds);
        // Only entries that list eliminated teams touch isOut, and they set it both ways, so a
        // team missing from the list counts as in again.
        if constexpr (requires { entry.OutTeam; })
            team->isOut = std::ranges::count(entry.OutTeam, outcome.TeamId) > 0;
    }
}

// Adds all outcomes in the order of the message before any odds are set. Side() relies on that
// order, and SetLines then finds each of them and reports nothing.
template <class T> void Offer(BetGameTeamGroup& group, const T& entry) {
    for (const auto& outcome : entry.Guessings)
        if (!group.GetTeam(outcome.TeamId)) group.teams.push_back({.TeamId = outcome.TeamId});
    SetLines(group, entry);
}

// A time that was left out keeps the one stored before, so an update of the odds needn't repeat
// the window.
template <class T> void SetWindow(auto& window, const T& entry) {
    if (!entry.StartTime->empty()) window.OpenDateTime = ActivityHelper::ParseTime(*entry.StartTime);
    if (!entry.EndTime->empty()) window.CloseDateTime = ActivityHelper::ParseTime(*entry.EndTime);
}

void OnOffer(const QueryBetGameGuessingResponse& answer) {
    const auto& daily = answer.Res.DailyGuessing;
    const auto& champion = answer.Res.WinnerGuessing;
    // Starts from nothing, so matches that are no longer offered disappear. Pointers that GetGroup
    // gave out earlier end here.
    Bets().DailyBet = {};
    SetWindow(Bets().DailyBet, daily);
    for (const auto& entry : daily.Guessing) {
        // The reference holds for this round only, because adding the next match may move the
        // earlier ones.
        BetGameTeamGroup& match = Bets().DailyBet.groups.emplace_back();
        match.PlayingId = entry.PlayingId;
        match.SessionType = entry.Type;
        match.GameStartDateTime = ActivityHelper::ParseTime(*entry.PlayingStart);
        match.GameCloseDateTime = ActivityHelper::ParseTime(*entry.PlayingEnd);
        SetWindow(match, entry);
        Offer(match, entry);
    }
    Bets().ChampionBet = {};
    Bets().ChampionBet.PlayingId = champion.PlayingId;
    SetWindow(Bets().ChampionBet, champion);
    Offer(Bets().ChampionBet, champion);
    Raise(Event::LOBBY_BETGAME_GUESSINGDATA_FULL);
}

void OnNewLines(const QueryBetGameGuessingByPlayingIdResponse& answer) {
    // Each event is raised once at most, however many matches the answer has, and only for the
    // kind that was really updated.
    bool hasDailyBet = false, hasChampionBet = false;
    for (const auto& entry : answer.Res) {
        BetGameTeamGroup* const group = GroupOf(entry.PlayingId);
        if (!group) continue;
        SetWindow(*group, entry);
        SetLines(*group, entry);
        if (group == &Bets().ChampionBet)
            hasChampionBet = true;
        else
            hasDailyBet = true;
    }
    if (hasDailyBet) Raise(Event::LOBBY_DAILY_LINEUPDATE);
    if (hasChampionBet) Raise(Event::LOBBY_CHAMPION_LINEUPDATE);
}

// The screen compares the odds with those it shows before they are stored.
void OnOneTeam(QueryOneTeamLinesResponse& answer) {
    Raise(Event::LOBBYBETGAME_NewLineResponse, &answer);
    // By now the screen has been told of a refusal too; only the storing is skipped.
    if (HintIfRefused(answer.Code)) return;
    BetGameTeamGroup* const group = GroupOf(answer.PlayingId);
    BetGameTeamMsg* const team = group ? OutcomeOf(*group, answer.TeamId) : nullptr;
    if (team) team->Lines = BetGameDataMgr::FixedLines(answer.Odds);
}

void OnBet(const BetOperationResponse&) {
    GameUI::Window::Hint("BetGameBetSuccess");
    Raise(Event::LOBBYBETGAME_BETSUCCESS);
}

// ---- Tasks and goods

void OnTasks(const QueryBetGameTaskResponse& answer) {
    auto& tasks = Bets().TaskDataCache.tasks;
    // An answer without a task list leaves the known tasks alone, while an empty list that was
    // sent clears them.
    if (answer.HasTasks) tasks.clear();
    for (const auto& entry : answer.Tasks) {
        tasks[entry.Id].CurrentNum = entry.Num;
        tasks[entry.Id].SetFlag(entry.Flag);
    }
    Raise(Event::LOBBY_BETGAME_REDPOINT_REFRESH);
}

void OnTaskChanged(const PushBetGameTaskUpsert& push) {
    for (const auto& entry : push.WorldCupTasks) {
        // Creates the task if it is new; fields that weren't sent then keep their defaults, and
        // those of a known task their values.
        auto& task = Bets().TaskDataCache.tasks[entry.Id];
        if (entry.HasNum) task.CurrentNum = entry.Num;
        if (entry.HasFlag) task.SetFlag(entry.Flag);
    }
    Raise(Event::LOBBY_BETGAME_TASKUPDATE);
    Raise(Event::LOBBY_BETGAME_REDPOINT_REFRESH);
}

void RaiseShopChanged() {
    Raise(Event::LOBBY_BETGAME_REFRESHSHOP_SPECIAL);
    Raise(Event::LOBBY_BETGAME_REFRESHSHOP_NORMAL);
}

void OnShop(const QueryBetGameExchangeShopResponse& answer) {
    BetGameExchangeShop& shop = Bets().ExchangeShop;
    // The goods are cleared and filled again below, so a copy is needed to tell whether anything
    // is different.
    const auto before = shop.goods;
    if (answer.HasExchange) shop.goods.clear();
    // Goods that the client's table doesn't have are reported and left out, so one unknown item
    // doesn't spoil the rest of the shop.
    for (const auto& entry : answer.Exchange)
        if (BetGameTableDataCache::Instance().GetShopData(entry.ItemId))
            shop.goods[entry.ItemId] = {entry.Times, entry.Flag == 1};
        else
            GameLogging::Fatal(FatalDefine::BetGameExchangeShopNullException,
                               "Item {0} is missing from the bet shop table", entry.ItemId);
    // An answer with the same goods doesn't take back a change that the player hasn't seen yet.
    shop.hasUnseenChanges |= shop.goods != before;
    Raise(Event::LOBBY_BETGAME_REDPOINT_REFRESH);
    RaiseShopChanged();
}

void OnShopChanged(const PushBetGameExchangeShopUpsert& push) {
    for (const auto& entry : push.Items) {
        // Merges into the goods already known; only the flag value 1 turns the alert on.
        auto& goods = Bets().ExchangeShop.goods[entry.ItemId];
        if (entry.HasTimes) goods.ExchangeTimes = entry.Times;
        if (entry.HasFlag) goods.ShowAlertSwitch = entry.Flag == 1;
    }
    RaiseShopChanged();
}

void OnAlert(const SetExchangeShopItemStateResponse& answer) {
    Bets().ExchangeShop.goods[answer.ItemId].ShowAlertSwitch = answer.Flag == 1;
    // Changing an alert also counts as having seen the shop, so the mark goes before the red
    // points are refreshed.
    Bets().ExchangeShop.hasUnseenChanges = false;
    Raise(Event::LOBBY_BETGAME_REDPOINT_REFRESH);
}

// OnActivity and OnOneTeam call HintIfRefused themselves, as they have work to do even after a
// refusal, so their entries have no Hint().
constexpr Receiver receivers[] = {
    Receive<QueryBetGameActivityResponse>().Call<OnActivity>(),
    Receive<PushBetGameActivityUpsert>().Call<OnActivityChanged>(),
    Receive<QueryBetGameGuessingResponse>().Hint().Call<OnOffer>(),
    Receive<QueryBetGameGuessingByPlayingIdResponse>().Hint().Call<OnNewLines>(),
    Receive<QueryOneTeamLinesResponse>().Call<OnOneTeam>(),
    Receive<BetOperationResponse>().Hint().Call<OnBet>(),
    Receive<QueryBetGameTaskResponse>().Hint().Call<OnTasks>(),
    Receive<PushBetGameTaskUpsert>().Call<OnTaskChanged>(),
    Receive<RewardBetGameTaskResponse>().Hint().RaiseMessage(Event::LOBBY_BETGAME_TASKREWARD),
    Receive<QueryBetGameExchangeShopResponse>().Hint().Call<OnShop>(),
    Receive<PushBetGameExchangeShopUpsert>().Call<OnShopChanged>(),
    Receive<RewardExchangeShopGoodsResponse>().Hint().RaiseMessage(Event::LOBBY_BETGAME_REWARDSHOPGOODS),
    Receive<SetExchangeShopItemStateResponse>().Hint().Call<OnAlert>(),
};
}   // namespace
// The array is static, so the span stays valid as long as the program runs.
std::span<const Receiver> BetReceivers() { return receivers; }
