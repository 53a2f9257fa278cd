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

namespace {
using namespace GameMsg;
namespace E = LobbyEvent;
constexpr int draw = BetGameTeamGroup::draw;
BetGameDataMgr& Bets() { return BetGameDataMgr::Instance(); }

// ---- The player's bets

DateTime RecordDate(std::int64_t seconds) { return DateTime::FromStamp(seconds); }

template <class Told> void AddRecord(const Told& told) {
    constexpr bool isDaily = requires { told.Teams; };
    constexpr int moneyWonType = isDaily ? 3 : 4;
    BetRecord record{.isIncome = told.Type == moneyWonType,
                     .BetType = BetTypeEnum::Champion,
                     .RecordDate = RecordDate(told.CreateAt),
                     .teams = {told.Guessing},
                     .Lines = BetGameDataMgr::FixedLines(told.Odds)};
    record.amount = record.isIncome ? told.Rewards : told.Jeton;
    if constexpr (isDaily) {
        record.BetType = told.Guessing == draw ? BetTypeEnum::Equal : BetTypeEnum::OneWin;
        if (record.isIncome || told.Guessing == draw) record.teams = told.Teams;
        record.scores = told.Goal;
    }
    Bets().RecordCache.AddRecord(std::move(record));
}

template <class M> void AddRecords(const M& told) {
    for (const auto& record : told.DailyRecord) AddRecord(record);
    for (const auto& record : told.WinnerRecord) AddRecord(record);
    for (const auto* const groups : {&told.DailyStatistic, &told.WinnerStatistic})
        for (const auto& group : *groups)
            for (const auto& staked : group.Statistic) {
                BetSituation& situation = Bets().Situation(group.PlayingId, staked.TeamId);
                if (staked.HasJeton) situation.BetNum = staked.Jeton;
                if (staked.HasTimes) situation.BetTimes = staked.Times;
            }
}

void RaiseMoneyChanged() {
    for (const auto event : {E::LOBBY_BETGAME_BALLREFRESH, E::LOBBY_BETGAME_REFRESHSHOP_SPECIAL,
                             E::LOBBY_BETGAME_REFRESHSHOP_NORMAL})
        Raise(event);
}

void OnActivity(const QueryBetGameActivityResponse& answer) {
    Refused(answer.Code);
    BetGameDataMgr& bets = Bets();
    bets.ActiveOpenDateTime = bets.ActiveCloseDateTime = DateTime(1970, 1, 1);
    if (answer.HasRes) {
        bets.ForgetBets();
        AddRecords(answer.Res);
        if (std::exchange(bets.HaveMoney, answer.Res.Jeton) != answer.Res.Jeton)
            bets.ExchangeShop.hasUnseenChanges = true;
        bets.ActiveOpenDateTime = ActivityHelper::ParseTime(*answer.Res.StartTime);
        bets.ActiveCloseDateTime = ActivityHelper::ParseTime(*answer.Res.EndTime);
    }
    bets.TickState();
    Raise(E::LOBBY_BETGAME_REDPOINT_REFRESH);
    RaiseMoneyChanged();   // the pages may still be open after a lost connection
}

void OnActivityChanged(const PushBetGameActivityUpsert& push) {
    AddRecords(push);
    Bets().RecordCache.DailyNew |= !push.DailyRecord.empty();
    Bets().RecordCache.ChampionNew |= !push.WinnerRecord.empty();
    if (!push.DailyStatistic.empty() || !push.WinnerStatistic.empty()) Raise(E::LOBBY_BETGAME_REFRESHLIST);
    if (push.HasJeton) {
        Bets().HaveMoney = push.Jeton;
        Bets().ExchangeShop.hasUnseenChanges = true;
    }
    Raise(E::LOBBY_BETGAME_REDPOINT_REFRESH);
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

BetGameTeamMsg* OutcomeOf(BetGameTeamGroup& group, int teamId) {
    if (BetGameTeamMsg* const known = group.GetTeam(teamId)) return known;
    const bool isChampion = &group == &Bets().ChampionBet;
    if (teamId == draw && !isChampion) return &group.teams.emplace_back(BetGameTeamMsg{.TeamId = draw});
    GameLogging::Fatal(isChampion ? FatalDefine::BetGameChampionBetNullException
                                  : FatalDefine::BetGameTeamSessionNullException,
                       "Can't bet on team {1} in match {0}", group.PlayingId, teamId);
    return nullptr;
}

template <class Told> void SetLines(BetGameTeamGroup& group, const Told& told) {
    for (const auto& outcome : told.Guessings) {
        BetGameTeamMsg* const team = OutcomeOf(group, outcome.TeamId);
        if (!team) continue;
        team->Lines = BetGameDataMgr::FixedLines(outcome.Odds);
        if constexpr (requires { told.OutTeam; })
            team->isOut = std::ranges::count(told.OutTeam, outcome.TeamId) > 0;
    }
}

template <class Told> void Offer(BetGameTeamGroup& group, const Told& told) {
    for (const auto& outcome : told.Guessings)
        if (!group.GetTeam(outcome.TeamId)) group.teams.push_back({.TeamId = outcome.TeamId});
    SetLines(group, told);
}

template <class Told> void SetWindow(auto& window, const Told& told) {
    if (!told.StartTime->empty()) window.OpenDateTime = ActivityHelper::ParseTime(*told.StartTime);
    if (!told.EndTime->empty()) window.CloseDateTime = ActivityHelper::ParseTime(*told.EndTime);
}

void OnOffer(const QueryBetGameGuessingResponse& answer) {
    if (Refused(answer.Code)) return;
    const auto& daily = answer.Res.DailyGuessing;
    const auto& champion = answer.Res.WinnerGuessing;
    Bets().DailyBet = {};
    SetWindow(Bets().DailyBet, daily);
    for (const auto& told : daily.Guessing) {
        BetGameTeamGroup& match = Bets().DailyBet.groups.emplace_back();
        match.PlayingId = told.PlayingId;
        match.SessionType = told.Type;
        match.GameStartDateTime = ActivityHelper::ParseTime(*told.PlayingStart);
        match.GameCloseDateTime = ActivityHelper::ParseTime(*told.PlayingEnd);
        SetWindow(match, told);
        Offer(match, told);
    }
    Bets().ChampionBet = {};
    Bets().ChampionBet.PlayingId = champion.PlayingId;
    SetWindow(Bets().ChampionBet, champion);
    Offer(Bets().ChampionBet, champion);
    Raise(E::LOBBY_BETGAME_GUESSINGDATA_FULL);
}

void OnNewLines(const QueryBetGameGuessingByPlayingIdResponse& answer) {
    if (Refused(answer.Code)) return;
    bool hasDailyBet = false, hasChampionBet = false;
    for (const auto& told : answer.Res) {
        BetGameTeamGroup* const group = GroupOf(told.PlayingId);
        if (!group) continue;
        SetWindow(*group, told);
        SetLines(*group, told);
        (group == &Bets().ChampionBet ? hasChampionBet : hasDailyBet) = true;
    }
    if (hasDailyBet) Raise(E::LOBBY_DAILY_LINEUPDATE);
    if (hasChampionBet) Raise(E::LOBBY_CHAMPION_LINEUPDATE);
}

// The screen compares the odds with those it shows before they are stored.
void OnOneTeam(QueryOneTeamLinesResponse& answer) {
    Raise(E::LOBBYBETGAME_NewLineResponse, &answer);
    if (Refused(answer.Code)) return;
    BetGameTeamGroup* const group = GroupOf(answer.PlayingId);
    BetGameTeamMsg* const team = group ? OutcomeOf(*group, answer.TeamId) : nullptr;
    if (team) team->Lines = BetGameDataMgr::FixedLines(answer.Odds);
}

void OnBet(const BetOperationResponse& answer) {
    if (Refused(answer.Code)) return;
    GameUI::Window::Hint("BetGameBetSuccess");
    Raise(E::LOBBYBETGAME_BETSUCCESS);
}

// ---- Tasks and goods

void OnTasks(const QueryBetGameTaskResponse& answer) {
    if (Refused(answer.Code)) return;
    auto& tasks = Bets().TaskDataCache.tasks;
    if (answer.HasTasks) tasks.clear();
    for (const auto& told : answer.Tasks) {
        tasks[told.Id].CurrentNum = told.Num;
        tasks[told.Id].SetFlag(told.Flag);
    }
    Raise(E::LOBBY_BETGAME_REDPOINT_REFRESH);
}

void OnTaskChanged(const PushBetGameTaskUpsert& push) {
    for (const auto& told : push.WorldCupTasks) {
        auto& task = Bets().TaskDataCache.tasks[told.Id];
        if (told.HasNum) task.CurrentNum = told.Num;
        if (told.HasFlag) task.SetFlag(told.Flag);
    }
    Raise(E::LOBBY_BETGAME_TASKUPDATE);
    Raise(E::LOBBY_BETGAME_REDPOINT_REFRESH);
}

void OnTaskReward(RewardBetGameTaskResponse& answer) {
    if (!Refused(answer.Code)) Raise(E::LOBBY_BETGAME_TASKREWARD, &answer);
}

void RaiseShopChanged() {
    Raise(E::LOBBY_BETGAME_REFRESHSHOP_SPECIAL);
    Raise(E::LOBBY_BETGAME_REFRESHSHOP_NORMAL);
}

void OnShop(const QueryBetGameExchangeShopResponse& answer) {
    if (Refused(answer.Code)) return;
    BetGameExchangeShop& shop = Bets().ExchangeShop;
    const auto before = shop.goods;
    if (answer.HasExchange) shop.goods.clear();
    for (const auto& told : answer.Exchange)
        if (BetGameTableDataCache::Instance().GetShopData(told.ItemId))
            shop.goods[told.ItemId] = {told.Times, told.Flag == 1};
        else
            GameLogging::Fatal(FatalDefine::BetGameExchangeShopNullException,
                               "Item {0} is missing from the bet shop table", told.ItemId);
    shop.hasUnseenChanges |= shop.goods != before;
    Raise(E::LOBBY_BETGAME_REDPOINT_REFRESH);
    RaiseShopChanged();
}

void OnShopChanged(const PushBetGameExchangeShopUpsert& push) {
    for (const auto& told : push.Items) {
        auto& goods = Bets().ExchangeShop.goods[told.ItemId];
        if (told.HasTimes) goods.ExchangeTimes = told.Times;
        if (told.HasFlag) goods.ShowAlertSwitch = told.Flag == 1;
    }
    RaiseShopChanged();
}

void OnExchanged(RewardExchangeShopGoodsResponse& answer) {
    if (!Refused(answer.Code)) Raise(E::LOBBY_BETGAME_REWARDSHOPGOODS, &answer);
}

void OnAlert(const SetExchangeShopItemStateResponse& answer) {
    if (Refused(answer.Code)) return;
    Bets().ExchangeShop.goods[answer.ItemId].ShowAlertSwitch = answer.Flag == 1;
    Bets().ExchangeShop.hasUnseenChanges = false;
    Raise(E::LOBBY_BETGAME_REDPOINT_REFRESH);
}

constexpr Receiver receivers[] = {
    Receive<QueryBetGameActivityResponse>().Call<OnActivity>(),
    Receive<PushBetGameActivityUpsert>().Call<OnActivityChanged>(),
    Receive<QueryBetGameGuessingResponse>().Call<OnOffer>(),
    Receive<QueryBetGameGuessingByPlayingIdResponse>().Call<OnNewLines>(),
    Receive<QueryOneTeamLinesResponse>().Call<OnOneTeam>(),
    Receive<BetOperationResponse>().Call<OnBet>(),
    Receive<QueryBetGameTaskResponse>().Call<OnTasks>(),
    Receive<PushBetGameTaskUpsert>().Call<OnTaskChanged>(),
    Receive<RewardBetGameTaskResponse>().Call<OnTaskReward>(),
    Receive<QueryBetGameExchangeShopResponse>().Call<OnShop>(),
    Receive<PushBetGameExchangeShopUpsert>().Call<OnShopChanged>(),
    Receive<RewardExchangeShopGoodsResponse>().Call<OnExchanged>(),
    Receive<SetExchangeShopItemStateResponse>().Call<OnAlert>(),
};
}   // namespace
std::span<const Receiver> BetReceivers() { return receivers; }
