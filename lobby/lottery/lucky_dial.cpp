/*
 * Runs the lucky dial: it decides whether the event's button shows, counts down to its end and
 * carries out turns. Panels send actions through Notification, and the results reach them through
 * the observable values of the shared model. The answer to a turn is parked in tmp_ and only
 * randomIndex is published; once the panel reports TURN_FINISH and a delay has passed, OnTime
 * moves the parked values into the model. This order keeps the outcome from showing before the
 * wheel has stopped.
 */
#include "lobby/lottery/lucky_dial.h"
#include "base/game_time.h"
#include "core/app/user_info_manager.h"
#include "core/events/ui_event_manager.h"
#include "core/panels/windows/window.h"
#include "engine/text/localization.h"
#include "lobby/items/optional_reward.h"
#include "lobby/lottery/events.h"
#include "lobby/main/client_day.h"
#include "lobby/windows/rule_data.h"
#include "net/ask_lobby.h"

using namespace GameMsg;
using GameUI::Window;
namespace Event = LobbyEvent;

static LuckyDialModel& LobbyDialModel() { return *LobbyLuckyDialDataMgr::Instance().model; }

void LuckyDialModel::Clear() {
    ActivityBtn.SetValue(false);
    remainTimeText.SetValue(0);
    RemainNum.SetValue(0);
    // -1 stands for no turn under way, since 0 is a valid result.
    randomIndex.SetValue(-1);
    emoney.SetValue(0);
    maxReward.SetValue(0);
    WheelItemList.Clear();
    RewardDetails.Clear();
}

void LobbyLuckyDialHelper::Notification(LuckyDialAction action, const Ref<WheelItem>& param, int time) {
    LuckyDialArgs args{action, param, time};
    Raise(Event::LOBBY_LUCKYDIAL_ACTION, args);
}

// The last second counts as open: with an expireTime of 100 the event is open at 100 and closed at
// 101.
bool LobbyLuckyDialHelper::IsOpen(int expireTime) { return expireTime >= Clocks::Lobby().NowSeconds(); }
void LobbyLuckyDialHelper::QueryActivityInfo() { TellLobby(QueryNewBirdLuckyWheelInfoRequest()); }
void LobbyLuckyDialHelper::StartTurn() { AskLobbyInTurn(QueryStartTurnNewBirdLuckyWheelRequest()); }

// ---- Whether the event is open

void LobbyLuckyDialBusiness::OnStart() {
    Listen<&This::OnAction>(Event::LOBBY_LUCKYDIAL_ACTION);
    ClientDayMgr::Instance().clientDay.AddListener(whileRunning.bind<&This::OnDay>(this));
    UserInfoManager::Instance().UserState.AddListener(whileRunning.bind<&This::OnUserState>(this));
    Listen<&This::OnInfo>(Event::LOBBY_LUCKYWHEEL_INFO);   // other events share this id
    Listen<&This::OnStartTurnResponse>(Event::LOBBY_LUCKYWHEEL_START_TURN);
}

void LobbyLuckyDialBusiness::QueryActivityInfo() {
    if (!UserInfoManager::Instance().IsInLobby()) return;
    // The flag is set only after the lobby check, so a call made outside the lobby doesn't use up
    // the one request.
    if (!std::exchange(LobbyLuckyDialDataMgr::Instance().queried, true))
        LobbyLuckyDialHelper::QueryActivityInfo();
}

void LobbyLuckyDialBusiness::OnDay(int day, int last) {
    // A 0 on either side is no change of day: 0 to 5 is ignored, 5 to 6 is acted on.
    if (day == 0 || last == 0 || !UserInfoManager::Instance().IsInLobby()) return;
    if (LobbyDialModel().expireTime < 1)
        QueryActivityInfo();
    else
        OnActivityBtn();
}

// The button's state doesn't follow its conditions by itself, so this must be called after the end
// time or the number of turns changes. OnTime leaves it out on purpose of order: OnGetItemBack
// calls it once the prize window is confirmed.
void LobbyLuckyDialBusiness::OnActivityBtn() {
    LuckyDialModel& model = LobbyDialModel();
    model.ActivityBtn.SetValue(model.expireTime > 0 && LobbyLuckyDialHelper::IsOpen(model.expireTime) &&
                               model.RemainNum.Value() > 0);
}

void LobbyLuckyDialBusiness::UpdateRemainTime() {
    LuckyDialModel& model = LobbyDialModel();
    const std::int64_t now = Clocks::Lobby().NowSeconds();
    // Works at most once a second, however often it is called. While the button is off, lasttime_
    // isn't touched either.
    if (!model.ActivityBtn.Value() || std::exchange(lasttime_, now) == now) return;
    model.remainTimeText.SetValue(std::max<std::int64_t>(0, model.expireTime - now));
    // At exactly expireTime the text reads 0 but IsOpen still holds; the button goes off one
    // second later, and after that the test above ends the updates.
    if (now >= model.expireTime) OnActivityBtn();
}

// ---- Messages from the lobby

template <class T> static Ref<WheelItem> Item(const T& prize) {
    const auto item = make<WheelItem>();
    item->Item = {ShopItemType(prize.Type), prize.Data, prize.Num};
    const GoodsTypeData goods = GoodsTypeHelp::GetGoodsTypeData(item->Item.Type, prize.Data);
    item->Item.scale = GoodsTypeHelp::SetItemSize(goods.typeId, item->Item.Type);
    // Records of past wins carry a Time, prizes on the wheel a BigReward flag. The choice is made
    // at compile time, because neither message type needs to have the other's field.
    if constexpr (requires { prize.Time; }) {
        item->Time = prize.Time;
        item->layout = GameUI::TransformersEnum::LayoutB;
    } else
        item->BigReward = prize.BigReward == 1;
    return item;
}

static WheelItems Items(const auto& list) {
    WheelItems items;
    for (const auto& prize : list) items.push_back(Item(prize));
    return items;
}

static WheelInfo Wheel(const auto& wheel) { return {Items(wheel.Reward), wheel.Level, wheel.Emoney}; }

void LobbyLuckyDialBusiness::OnInfo(const QueryNewBirdLuckyWheelInfoResponse& answer) {
    LuckyDialModel& model = LobbyDialModel();
    model.expireTime = answer.ExpireTime;
    model.nextLevel = answer.Level;
    model.RewardDetails.Clear();
    tmp_.RewardDetails.clear();   // after a lost connection, the response contains them
    AddRecords(Items(answer.Records));
    model.RemainNum.SetValue(answer.RemainNum);
    // Needs the new expireTime and RemainNum, so it comes after both.
    OnActivityBtn();
    // An answer without a wheel shows an empty one, which removes the old prizes and sets the top
    // reward to 0.
    ShowWheel(answer.HasWheelInfo ? Wheel(answer.WheelInfo) : WheelInfo());
}

void LobbyLuckyDialBusiness::AddRecords(const WheelItems& prizes) {
    auto& records = LobbyDialModel().RewardDetails.BusinessData();
    records.AddRange(prizes);
    // Newest first. The whole list is sorted again, so new records may arrive in any order.
    records.Sort([](const WheelItem& a, const WheelItem& b) { return b.Time - a.Time; });
}

void LobbyLuckyDialBusiness::ShowWheel(const WheelInfo& wheel) {
    LuckyDialModel& model = LobbyDialModel();
    model.curLevel = wheel.curLevel;
    model.emoney.SetValue(wheel.emoney);
    // Only prizes marked as big count: big ones of 100 and 500 beside a plain one of 800 give 500,
    // and none at all gives 0.
    int maxAmount = 0;
    for (const auto& prize : wheel.WheelItemList)
        if (prize->BigReward) maxAmount = std::max(maxAmount, prize->Item.Num);
    model.maxReward.SetValue(maxAmount);
    model.WheelItemList.Clear();
    model.WheelItemList.BusinessData().AddRange(wheel.WheelItemList);
}

// ---- A turn

void LobbyLuckyDialBusiness::OnAction(const LuckyDialArgs& args) {
    constexpr const char* panel = "LobbyLuckyDialPanel";
    constexpr std::int64_t pause = 4;   // seconds between two turns
    switch (args.action) {
    case LuckyDialAction::CLOSE_PANEL:
        LobbyDialModel().randomIndex.SetValue(-1);
        // Lifts the pause, so the first turn after reopening isn't held up. A parked result in
        // tmp_ is left alone.
        startTurnTime_ = 0;
        return Core().UI().Hide(panel);
    case LuckyDialAction::SHOW_PANEL: Core().UI().Show(panel); return;
    case LuckyDialAction::START_TURN:
        // Whole seconds are compared: after a turn at 10, requests are refused up to 14 and
        // accepted from 15. The absolute value matters if the clock is set back: from 100 to 50
        // the difference is 50 and a turn is allowed, where -50 would block turns until 105.
        if (std::abs(Clocks::Lobby().NowSeconds() - startTurnTime_) <= pause) return;
        startTurnTime_ = Clocks::Lobby().NowSeconds();
        return LobbyLuckyDialHelper::StartTurn();
    case LuckyDialAction::WHEEL_DES:
        Core().UI().Show("LobbyRuleDesPanel", {ruleType = ERuleType::LuckWheel_Rule});
        return;
    case LuckyDialAction::TURN_FINISH:
        LobbyDialModel().randomIndex.SetValue(-1);
        // The lambda captures nothing, because the temporary is gone before the wait ends.
        // Parameters are kept in the coroutine, and the Ref keeps this object alive until OnTime
        // has run.
        Core().Coroutine().Start([](Ref<This> business, Ref<WheelItem> reward, float seconds) -> Routine {
            co_await Seconds{seconds};
            business->OnTime(reward);
        }(this, args.param, float(args.time) / 1000));
        return;
    default: return;
    }
}

void LobbyLuckyDialBusiness::OnStartTurnResponse(const QueryStartTurnNewBirdLuckyWheelResponse& answer) {
    tmp_ = {answer.Level, answer.RemainNum, {}, Items(answer.Records)};
    if (answer.HasWheelInfo) tmp_.wheelInfo = Wheel(answer.WheelInfo);
    // Comes last, so that tmp_ is complete when listeners learn of the result.
    LobbyDialModel().randomIndex.SetValue(answer.RandomIndex);
}

// Publishes the parked result. Records and wheel are moved out of tmp_, so a second call can't add
// them twice. Without a reward no window opens, but the model is still brought up to date.
void LobbyLuckyDialBusiness::OnTime(const Ref<WheelItem>& reward) {
    LuckyDialModel& model = LobbyDialModel();
    model.nextLevel = tmp_.nextLevel;
    model.RemainNum.SetValue(tmp_.RemainNum);
    AddRecords(std::exchange(tmp_.RewardDetails, {}));
    if (reward)
        if (const auto item =
                ItemHelper::CreateItemData(reward->Item.Type, reward->Item.Data, reward->Item.Num))
            Window::GetItemHint({.title = LocalText("WindowGetItem.Title.SussesGet"),
                                 .itemData = {*item},
                                 .okCallBack = bind<&This::OnGetItemBack>(this)});
    // A turn that brought no new wheel leaves the current one in place.
    if (const auto wheel = std::exchange(tmp_.wheelInfo, {})) ShowWheel(*wheel);
}

// Runs when the prize window is confirmed. Only after the last turn does it announce the end and
// let the button disappear.
void LobbyLuckyDialBusiness::OnGetItemBack() {
    if (LobbyDialModel().RemainNum.Value() > 0) return;
    Window::Alert("Lobby_LuckDial_Finish");
    OnActivityBtn();
}
