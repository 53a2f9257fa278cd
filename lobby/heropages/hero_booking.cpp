/*
 * Keeps the data of the hero presale and turns messages of the lobby into changes of it. The
 * receivers at the end turn messages into events, HeroBookingBusiness handles these by updating
 * the model in HeroBookingDataMgr, and then raises further events on which the panels redraw. The
 * panel state has two sources: TickState derives it from the clock and the flags, while some
 * answers set it directly. TickState therefore has to respect states that it can't derive itself.
 */
#include "lobby/heropages/hero_booking.h"
#include "core/events/ui_event_manager.h"
#include "core/panels/windows/window.h"
#include "core/settings/time_helper.h"
#include "engine/text/localization.h"
#include "lobby/activities/activity_dates.h"
#include "lobby/heropages/events.h"
#include "lobby/shop/shop_business.h"
#include "lobby/signin/events.h"
#include "net/ask_lobby.h"
#include "net/receivers.h"

using namespace GameMsg;
using GameUI::Window;
namespace Event = LobbyEvent;
using State = HeroBookingDataMgr::State;

static HeroBookingDataMgr& Booking() { return HeroBookingDataMgr::Instance(); }

bool HeroBookingModel::HasReward() const {
    return std::ranges::any_of(lsFlags,
                               [](const auto& flag) { return flag.second == RewardState::GetReward; });
}

void HeroBookingDataMgr::Clear() {
    booking_.reset();
    PanelState.SetValue(State::Close);
}

// Clear comes first because TickState leaves OutOfDate and Rewardok alone: a state left over from
// the former data would otherwise stick to the new presale.
void HeroBookingDataMgr::SetHeroBookingData(HeroBookingModel booking) {
    Clear();
    booking_ = std::move(booking);
    TickState();
}

void HeroBookingDataMgr::TickState() {
    // OutOfDate is final for a presale; only Clear, and so new data, leads out of it.
    if (!booking_ || PanelState.Value() == State::OutOfDate) return;
    const DateTime now = TimeHelper::LobbyNow();
    // The start belongs to the presale and the close doesn't: at exactly closeTime the state is
    // already OutOfDate.
    if (now < booking_->startTime) return PanelState.SetValue(State::Close);
    if (now >= booking_->closeTime) return PanelState.SetValue(State::OutOfDate);
    // That everything was collected is known from an answer, not from the clock, so this state is
    // kept. The checks above still end it at closeTime.
    if (PanelState.Value() == State::Rewardok) return;
    // With an end on day 5 and an opening on day 8, day 6 gives BuyOutTimes to a player without
    // flags but Open to one with a flag. On day 9 a flag with GetReward gives GetReward.
    PanelState.SetValue(now > booking_->openTime && booking_->HasReward()      ? State::GetReward
                        : now > booking_->endTime && booking_->lsFlags.empty() ? State::BuyOutTimes
                                                                               : State::Open);
}

void HeroBookingBusiness::OnStart() {
    Listen<&This::OnBooking>(Event::LOBBY_QUERYHERO_BOOKING_DATA);
    Listen<&This::OnBought>(Event::LOBBY_BUY_PRESALEGOODS_CALLBACK);
    Listen<&This::OnRewarded>(Event::LOBBY_REWARD_PRESALEGOODS_CALLBACK);
    Listen<&This::OnBookingUpdate>(Event::LOBBY_PUSH_BUY_PRESALEGOODS_CALLBACK);
    Listen<&This::OnBoughtCount>(Event::LOBBY_REFRESH_HERO_BOOKING_CURRNUM);
}

// Returns whether the panel was offered: not without a presale, after the player has booked, or
// once booking has ended.
bool HeroBookingBusiness::OnPop(const std::string& panel) {
    const HeroBookingModel* const booking = Booking().GetHeroBookingData();
    if (!booking || booking->isGetBuys || TimeHelper::LobbyNow() > booking->endTime) return false;
    Raise(Event::LOBBY_POP_SHOWWIND, panel);
    return true;
}

static RewardState StateOf(const auto& flag) {
    return flag.Flag ? RewardState::RewardOk : RewardState::GetReward;
}

void HeroBookingBusiness::OnBooking(const GetPresaleGoodsActivityResponse& answer) {
    const auto& info = answer.Res;
    // CurrNum counts the bookings made: 1 of a TotalNum of 100 leaves 99. Both booked marks start
    // equal; only a later push can make them differ.
    HeroBookingModel booking{.id = info.Id,
                             .startTime = ActivityHelper::ParseTime(*info.StartTime),
                             .endTime = ActivityHelper::ParseTime(*info.EndTime),
                             .openTime = ActivityHelper::ParseTime(*info.OpenTime),
                             .closeTime = ActivityHelper::ParseTime(*info.CloseTime),
                             .leftLimited = info.TotalNum - info.CurrNum,
                             .rightLimited = info.TotalNum,
                             .price = info.RealPrice,
                             .discountPrice = info.Price,
                             .isGetBuys = info.Times > 0,
                             .IsGetBuy = info.Times > 0,
                             .isShare = info.Share == 1};
    for (const auto& goods : info.Goods) {
        const auto kind = ShopItemType(goods.Type);
        HeroBookingData& one = booking.lsGoods.emplace_back(
            HeroBookingData{GoodsTypeHelp::GetGoodsTypeData(kind, goods.Data), goods.SpecialReward != 0});
        // These come from the answer and not from the goods' general data: the rows of the panel
        // show the number and look up their flag by this id.
        one.goods.id = goods.Data;
        one.goods.number = goods.Num;
        one.goods.shopItemType = kind;
    }
    for (const auto& flag : info.Flags) booking.lsFlags[flag.Id] = StateOf(flag);
    // Stored before the event is raised, since the panel reads the data from the manager when it
    // hears of it.
    Booking().SetHeroBookingData(std::move(booking));
    Raise(Event::LOBBY_REFRESH_MAIN_ACTIVITY_ACTIVE);
}

static void ShowReceived(const auto& rewards) {
    if (rewards.empty()) return;   // booked goods can only be collected later
    Window::GetItemHint({.title = LocalText("WindowGetItem.Title.CongratulationGet"),
                         .itemData = ItemHelper::CreateItems(rewards)});
}

// Doesn't mark the presale as booked in the model: that is up to the push handled in
// OnBookingUpdate.
void HeroBookingBusiness::OnBought(const BuyPresaleGoodsResponse& answer) {
    ShowReceived(answer.Res);
    Raise(Event::LOBBY_REFRESH_BUY_BTN_TXT);
    AskLobbyInTurn(GetPresaleGoodsBoughtNumRequest());   // there is one less now
}

void HeroBookingBusiness::OnRewarded(const RewardPresaleGoodsResponse& answer) {
    ShowReceived(answer.Res);
    // Set here without waiting for new flags; TickState then leaves it alone.
    Booking().PanelState.SetValue(State::Rewardok);
    Raise(Event::LOBBY_REFRESH_BUY_BTN_GET_TXT);
}

// Merges the push into the model: flags that it doesn't mention stay as they were. Without Times,
// isGetBuys stays too, but IsGetBuy becomes true; with Times at 0 both become false. The panel
// state isn't touched here and follows at the next TickState.
void HeroBookingBusiness::OnBookingUpdate(const PushPresaleGoodsUserActivityUpsert& push) {
    if (HeroBookingModel* const booking = Booking().GetHeroBookingData()) {
        if (push.HasTimes) booking->isGetBuys = push.Times > 0;
        booking->IsGetBuy = !push.HasTimes || push.Times > 0;
        for (const auto& flag : push.Flags) booking->lsFlags[flag.Id] = StateOf(flag);
    }
    Raise(Event::LOBBY_REFRESH_HERO_BOOKING_VIEW);
}

void HeroBookingBusiness::OnBoughtCount(const GetPresaleGoodsBoughtNumResponse& answer) {
    HeroBookingModel* const booking = Booking().GetHeroBookingData();
    if (!booking) return;
    // The total is the one from the activity's answer, so only the number of bookings has to be
    // sent: 100 - 1 = 99.
    booking->leftLimited = booking->rightLimited - answer.CurrNum;
    Raise(Event::LOBBY_REFRESH_HERO_BOOKING_CURRNUM_VIEW);
}

// ---- Messages

namespace {
// A refusal closes the panel state instead of passing data on; LOBBY_POP_ACTIVE is raised in both
// cases.
void OnActivity(GetPresaleGoodsActivityResponse& answer) {
    if (answer.Code == 0)
        Raise(Event::LOBBY_QUERYHERO_BOOKING_DATA, &answer);
    else
        Booking().PanelState.SetValue(State::Close);
    Raise(Event::LOBBY_POP_ACTIVE);
}

// Only a success is passed on, so HeroBookingBusiness::OnBought needn't look at the code.
void OnBought(BuyPresaleGoodsResponse& answer) {
    if (answer.Code)
        ShopBusiness::ExplainRefusal(answer.Code);
    else
        Raise(Event::LOBBY_BUY_PRESALEGOODS_CALLBACK, &answer);
}

// After a refusal the last known count simply stays.
void OnSoldCount(GetPresaleGoodsBoughtNumResponse& answer) {
    if (answer.Code == 0) Raise(Event::LOBBY_REFRESH_HERO_BOOKING_CURRNUM, &answer);
}

constexpr Receiver receivers[] = {
    Receive<GetPresaleGoodsActivityResponse>().Call<OnActivity>(),
    Receive<BuyPresaleGoodsResponse>().Call<OnBought>(),
    Receive<RewardPresaleGoodsResponse>().Tip().RaiseMessage(Event::LOBBY_REWARD_PRESALEGOODS_CALLBACK),
    Receive<GetPresaleGoodsBoughtNumResponse>().Call<OnSoldCount>(),
    Receive<PushPresaleGoodsUserActivityUpsert>().RaiseMessage(Event::LOBBY_PUSH_BUY_PRESALEGOODS_CALLBACK),
};
}   // namespace
// The array has static storage, so the span stays valid for the whole run.
std::span<const Receiver> HeroBookingReceivers() { return receivers; }
