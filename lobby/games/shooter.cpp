/*
 * Runs a prize draw on a ring of places, open between two dates, and keeps its state in one model
 * shared through LobbyPowerfulShooterDataMgr. Panel actions arrive as events in OnAction, which
 * sends requests to the lobby; the answers fill the model. A draw's results come all at once but
 * are shown one by one: OnStartDraw stores the places, FINISH leads to OnLanded, which reveals a
 * prize and starts a timer, and OnTime moves on or ends the draw in OnFinishDraw.
 */
#include "lobby/games/shooter.h"
#include "core/app/user_info_manager.h"
#include "core/events/ui_event_manager.h"
#include "core/panels/windows/window.h"
#include "core/sound/wwise_controller.h"
#include "engine/text/localization.h"
#include "lobby/activities/activity_dates.h"
#include "lobby/friends/cross_server_data.h"
#include "lobby/games/events.h"
#include "lobby/main/client_day.h"
#include "lobby/rooms/events.h"
#include "lobby/windows/rule_data.h"
#include "net/ask_lobby.h"
#include "protocol/messages/events.h"

using namespace GameUI;
using namespace GameMsg;
using Action = PowerfulShooterAction;
namespace Event = LobbyEvent;

static constexpr const char* panel = "LobbyPowerfulShooterPanel";
static PowerfulShooterModel& LobbyShooterModel() { return *LobbyPowerfulShooterDataMgr::Instance().model; }
static void Sound(const char* name) { WwiseHelper::PostUISoundEvent(name); }

// Both limits must hold, and an exact match is enough: a button for 10 draws is refused with 9
// left, however much EMoney there is.
bool PowerfulShooterModel::CanDraw(const PowerfulShooterBtnData& button) const {
    return remainderDrawNum() >= button.Num && UserInfoManager::Instance().EMoney.Value() >= button.Emoney;
}

void PowerfulShooterModel::OnRefresh() {
    // The rank comes from OnRankList, so it is kept aside and put back after TakeOwnData.
    const int place = PlayerRankData.rank;
    PlayerRankData.TakeOwnData();
    PlayerRankData.rank = place;
    int unseenGoals = 0;
    // The lobby's total already includes the whole draw, so goals of prizes not yet revealed are
    // held back. With GoalsNum 50, places worth 5, 10 and 3 and one prize revealed, 13 are held
    // back and 37 are shown.
    for (std::size_t i = RewardList.size(); i < rewardGrids.size(); ++i)
        if (const auto place = std::size_t(rewardGrids[i]); place < TigerMachineList.size())
            unseenGoals += TigerMachineList[place].GoalsNum;
    PlayerRankData.GoalsNum = std::max(GoalsNum - unseenGoals, 0);   // a new month may have begun meanwhile
    // Flipping makes the new value differ from the old one each time; whether it is true or false
    // means nothing.
    Refresh.SetValue(!Refresh.Value());
}

void PowerfulShooterModel::Clear() {
    for (auto* const flag : {&ActivityBtn, &Shooting, &Refresh}) flag->SetValue(false);
    shootNum.SetValue(idleIndex);
    TigerMachineList.clear();
    BtnList.clear();
    RankList.clear();
    RankReward.clear();
    PlayerRankData = {};
    RewardList.clear();
    rewardGrids.clear();
    // A StartTime of 0 stands for unknown dates, which makes OnDay ask the lobby again.
    StartTime = EndTime = MaxSkillNum = SkillNum = GoalsNum = MaxDrawNum = DayDrawNum = 0;
}

void PowerFulShooterHelper::Notification(Action action, const std::string& player) {
    PowerfulShooterArgs args{action, player};
    Raise(BattleEvent::BATTLE_TIGER_MACHINE_ACTION, args);
}

// ---- Dates and prizes

void PowerfulShooterBusiness::OnStart() {
    Listen<&This::OnAction>(BattleEvent::BATTLE_TIGER_MACHINE_ACTION);
    Listen<&This::OnInfo>(Event::LOBBY_POWERFULSHOOTER_INFO);
    Listen<&This::OnRankList>(Event::LOBBY_POWERFULSHOOTER_RANKLIST);
    Listen<&This::OnStartDraw>(Event::LOBBY_POWERFULSHOOTER_STARTDRAW);
    UserInfoManager::Instance().UserState.AddListener(whileRunning.bind<&This::QueryActivityInfo>(this));
    ClientDayMgr::Instance().clientDay.AddListener(whileRunning.bind<&This::OnDay>(this));
}

void PowerfulShooterBusiness::QueryActivityInfo() {
    if (!UserInfoManager::Instance().IsInLobby()) return;
    // The exchange sets the flag and returns its old value, so only the first call sends. The
    // lobby check has to come before it, or a call made elsewhere would use up that one request.
    if (!std::exchange(LobbyPowerfulShooterDataMgr::Instance().queried, true))
        TellLobby(QueryForteShotInfoRequest());
}

static void ShowOpen() {
    const int today = ActivityHelper::Today();
    // Both ends count: an activity whose StartTime and EndTime equal today is open.
    LobbyShooterModel().ActivityBtn.SetValue(LobbyShooterModel().StartTime <= today &&
                                             today <= LobbyShooterModel().EndTime);
}

void PowerfulShooterBusiness::OnDay(int day, int last) {
    if (day == 0 || last == 0 || !UserInfoManager::Instance().IsInLobby()) return;
    // Known dates are enough to decide without the lobby. The day's draw count isn't touched here;
    // it arrives in PushForteShotReset.
    if (LobbyShooterModel().StartTime > 0) return ShowOpen();
    TellLobby(QueryForteShotInfoRequest());   // it may begin today
}

static std::vector<RewardItem> Rewards(const auto& list) {
    std::vector<RewardItem> rewards;
    for (const auto& reward : list) rewards.push_back({ShopItemType(reward.Type), reward.Data, reward.Num});
    return rewards;
}

void PowerfulShooterBusiness::OnInfo(const EventArg& argument) {
    PowerfulShooterModel& model = LobbyShooterModel();
    // The event carries one of two messages. A reset changes only the day's draw count and leaves
    // dates, prizes and ranking alone.
    if (const auto* const reset = argument.As<PushForteShotReset>()) {
        model.DayDrawNum = reset->DayDrawNum;
        return model.OnRefresh();
    }
    const auto* const answer = argument.As<QueryForteShotInfoResponse>();
    if (!answer) return;
    // Without a result only the button is hidden; the rest of the model stays as it was.
    if (!answer->HasRes) return model.ActivityBtn.SetValue(false);
    const auto& info = answer->Res;
    model.StartTime = info.StartTime;
    model.EndTime = info.EndTime;
    model.MaxSkillNum = info.MaxSkillNum;
    model.SkillNum = info.SkillNum;
    model.GoalsNum = info.GoalsNum;
    model.MaxDrawNum = info.MaxDrawNum;
    model.DayDrawNum = info.DayDrawNum;
    model.BtnList.clear();
    for (const auto& draw : info.Draw) model.BtnList.push_back({draw.Num, draw.Emoney, draw.Discount});
    model.RankReward.clear();
    for (const auto& place : info.RankReward) model.RankReward.push_back({place.Rank, Rewards(place.Reward)});
    model.TigerMachineList.clear();
    // A place whose Id is in HadRewards starts out marked as already won.
    for (const auto& place : info.Grids)
        model.TigerMachineList.push_back(
            {place.Id, place.GoalsNum, place.BigReward == 1, place.RepeatReward != 0,
             std::ranges::count(info.HadRewards, place.Id) > 0, Rewards(place.Reward)});
    ShowOpen();
    // Comes last because it reads the new GoalsNum and TigerMachineList.
    model.OnRefresh();
}

void PowerfulShooterBusiness::OnRankList(const QueryForteShotRankListResponse& answer) {
    PowerfulShooterModel& model = LobbyShooterModel();
    model.RankList.clear();
    // Stays 0 if the player isn't in the list.
    model.PlayerRankData.rank = 0;
    for (const auto& entry : answer.Res) {
        PowerfulShooterRankData& row = model.RankList.emplace_back();
        row.TakePlayer(entry);
        row.GoalsNum = entry.GoalsNum;
        // Rank is the position in the answer, counted from 1, so the entries must arrive in
        // ranking order.
        row.rank = int(model.RankList.size());
        if (row.IsMe()) model.PlayerRankData.rank = row.rank;
    }
    model.OnRefresh();
}

// ---- A draw

void PowerfulShooterBusiness::OnAction(const PowerfulShooterArgs& args) {
    const auto rules = [&](ERuleType type) { Core().UI().Show("LobbyRuleDesPanel", {ruleType = type}); };
    switch (args.action) {
    case Action::BTN_NUM_ONE:
    case Action::BTN_NUM_FIVE:
    case Action::BTN_NUM_TEN:
        // The action's own number is sent as the number of draws, so the BTN_NUM values must equal
        // the counts they stand for.
        if (!LobbyShooterModel().Shooting.Value())
            AskLobbyInTurn<&StartDrawForteShotRequest::Num>(int(args.action));
        return;
    case Action::FINISH: return OnLanded();
    case Action::HIDE_LobbyPowerfulShooterPanel:
        // Ends the draw before hiding, so that the prizes are still announced and OnFinishDraw,
        // finding the panel shown, asks for the new ranking.
        if (LobbyShooterModel().Shooting.Value()) OnFinishDraw();
        return Core().UI().Hide(panel);
    case Action::SHOW_LobbyPowerfulShooterPanel:
        TellLobby(QueryForteShotRankListRequest());
        LobbyShooterModel().OnRefresh();
        Core().UI().Show(panel);
        return Sound("ui_shoot");
    case Action::SHOW_RULE: return rules(ERuleType::PowerFulShooter_Rule);
    case Action::SHOW_RANK_RULE: return rules(ERuleType::PowerFulShooter_RankRule);
    case Action::INFO_Observer: return Observe(args.player);
    default: return;
    }
}

void PowerfulShooterBusiness::Observe(const std::string& player) {
    // Choosing oneself does nothing, without a hint.
    if (player == UserInfoManager::Instance().UID.Value()) return;
    if (!CrossServerDataMgr::Instance().IsServerVersionEqual(player))
        return Window::Hint("CrossServerData.VersionDiffForbitMsg");
    Raise(SocialityEventDefine::ObserverNpInfoRequest, player);
}

// Takes an index into the ring from 0, while the log counts from 1. Only the first reward of a
// place is used; callers skip an empty result.
static std::optional<GetItemData> PrizeOf(int place) {
    const auto& ring = LobbyShooterModel().TigerMachineList;
    if (place < 0 || place >= int(ring.size()) || ring[place].Reward.empty()) {
        GameLogging::Error("The shooter has no prize at place {0}", place + 1);
        return {};
    }
    const RewardItem& reward = ring[place].Reward[0];
    return ItemHelper::CreateItemData(reward.Type, reward.Data, reward.Num);
}

void PowerfulShooterBusiness::OnStartDraw(const StartDrawForteShotResponse& answer) {
    PowerfulShooterModel& model = LobbyShooterModel();
    // Must precede the clearing below, which would otherwise drop the earlier draw's prizes before
    // they are announced.
    if (model.Shooting.Value()) OnFinishDraw();   // the player has requested two draws at once
    model.RewardList.clear();
    model.rewardGrids.clear();
    for (const auto& grid : answer.RewardGrids) {
        const auto place = std::ranges::find(model.TigerMachineList, grid.Id, &TigerMachineData::Id);
        if (place == model.TigerMachineList.end()) continue;   // not on this ring
        // Stores the index in the ring, not the Id, since the other methods look places up by
        // position.
        model.rewardGrids.push_back(int(place - model.TigerMachineList.begin()));
        // A place with RepeatReward can be won again, so it is never marked.
        place->IsHad = !place->RepeatReward;
    }
    model.GoalsNum = answer.GoalsNum;   // values that weren't sent are 0
    model.SkillNum = answer.SkillNum;
    model.DayDrawNum = answer.DayDrawNum;
    model.OnRefresh();
    if (model.rewardGrids.empty()) return;
    // Set before Shooting, so whoever reacts to Shooting already finds the first prize's index.
    model.shootNum.SetValue(0);
    model.Shooting.SetValue(true);
    Sound("ui_shoot_choujiang");
}

void PowerfulShooterBusiness::OnLanded() {
    constexpr int pause = 800;   // milliseconds until the next prize
    PowerfulShooterModel& model = LobbyShooterModel();
    const std::size_t index = model.shootNum.Value();
    // A set next_ means this landing has been handled, so a second FINISH during the pause is
    // ignored. As size_t a negative index becomes huge and fails the same range check.
    if (next_ || index >= model.rewardGrids.size()) return;
    const int place = model.rewardGrids[index];
    // Started before the prize is looked up, so a place without one can't stall the draw.
    next_ = Core().Timer().AddTimer(pause, bind<&This::OnTime>(this));
    const auto prize = PrizeOf(place);
    if (!prize) return;
    model.RewardList.push_back(*prize);
    Sound(model.TigerMachineList[place].BigReward ? "ui_shoot_bighuode" : "ui_shoot_smallhuode");
    model.OnRefresh();
}

void PowerfulShooterBusiness::OnTime() {
    PowerfulShooterModel& model = LobbyShooterModel();
    // The timer has fired, so its handle is dropped first; otherwise OnLanded would ignore the
    // next landing.
    next_ = nullptr;
    // With three places, index 2 is the last: 2 + 1 >= 3 ends the draw. A hidden panel ends it at
    // once, whatever is left.
    if (!Core().UI().IsShow(panel) || model.shootNum.Value() + 1 >= int(model.rewardGrids.size()))
        return OnFinishDraw();
    model.shootNum.SetValue(model.shootNum.Value() + 1);
    Sound("ui_shoot_choujiang_2");
}

void PowerfulShooterBusiness::OnFinishDraw() {
    PowerfulShooterModel& model = LobbyShooterModel();
    // A timer left running would call OnTime after the draw is over.
    if (next_) Core().Timer().RemoveTimer(std::exchange(next_, nullptr));
    std::vector<GetItemData> prizes;
    // Goes through all places drawn rather than RewardList, so a draw cut short still announces
    // the prizes not yet revealed. Emptying rewardGrids also means OnRefresh holds back no more
    // goals.
    for (const int place : std::exchange(model.rewardGrids, {}))
        if (auto prize = PrizeOf(place)) prizes.push_back(std::move(*prize));
    model.shootNum.SetValue(PowerfulShooterModel::idleIndex);
    model.Shooting.SetValue(false);
    if (prizes.empty()) return;
    Window::GetItemHint({.title = LocalText("WindowGetItem.Title.CongratulationGet"), .itemData = prizes});
    // The answer leads to OnRankList, which also refreshes the player's goals.
    if (Core().UI().IsShow(panel)) TellLobby(QueryForteShotRankListRequest());
}
