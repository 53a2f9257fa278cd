/*
 * Shows the presale and the frame with its tabs. The panel keeps no data of its own: it reads the
 * model from HeroBookingDataMgr whenever an event tells of a change. Whether its two main buttons
 * are visible depends on the panel state, while their texts and greying come from the model and
 * the answers. The frame drives the clock: its OnUpdate ticks the states, and the booking panel
 * hears of changes through its listener.
 */
#include "lobby/heropages/lobby_hero_booking_panels.h"
#include "core/panels/windows/window.h"
#include "core/settings/time_helper.h"
#include "core/ui/lists/ui_grid_layout.h"
#include "core/ui/ui_tools.h"
#include "lobby/heropages/events.h"
#include "lobby/share/share_data.h"
#include "lobby/tasks/world_task.h"
#include "lobby/windows/rule_data.h"
#include "net/ask_lobby.h"

using namespace GameUI;
namespace Event = LobbyEvent;
using State = HeroBookingDataMgr::State;
using namespace GameMsg;

static HeroBookingDataMgr& Booking() { return HeroBookingDataMgr::Instance(); }

void LobbyHeroBookingPanel::OnShow() {
    Listen<&This::OnRefreshListView>(Event::LOBBY_REFRESH_HERO_BOOKING_VIEW);
    Listen<&This::SetViewData>(Event::LOBBY_REFRESH_MAIN_ACTIVITY_ACTIVE);   // new data from the lobby
    Listen<&This::ShowBooked>(Event::LOBBY_REFRESH_BUY_BTN_TXT);
    Listen<&This::ShowTaken>(Event::LOBBY_REFRESH_BUY_BTN_GET_TXT);
    Listen<&This::OnRefreshTxtNumberView>(Event::LOBBY_REFRESH_HERO_BOOKING_CURRNUM_VIEW);
    // Other players book too, so the count is asked for at each showing. The view starts with the
    // last known one and corrects it when the answer comes.
    AskLobbyInTurn(GetPresaleGoodsBoughtNumRequest());
    SetViewData();
    Booking().PanelState.AddListener(whileShown.bind<&This::OnShowBtnActiveState>(this));
}

void LobbyHeroBookingPanel::OnRefreshListView() { goodsList->RefreshAll(); }

void LobbyHeroBookingPanel::SetViewData() {
    const HeroBookingModel* const data = Booking().GetHeroBookingData();
    if (!data) return;
    // This also runs for new data while the panel is shown, so greying from before is undone
    // first. The cases at the end grey again what still applies.
    for (UIButton* const button : {buyButton.get(), getButton.get()}) UITools::SetButtonGray(button, false);
    OnRefreshTxtNumberView();
    totalSendOrgPriceText->SetText(LocalText("HeroBookingOrgPriceHint", data->discountPrice));
    priceText->SetText(LocalText("HeroBookingPriceHint", data->price));
    // Up to three goods are centred; from four on they start at the left.
    if (auto* const grid = dynamic_cast<UIGridLayout*>(goodsList->layout()))
        grid->SetChildAlignment(data->lsGoods.size() < 4 ? TextAnchor::UpperCenter : TextAnchor::UpperLeft);
    goodsList->Show(data->lsGoods);

    const std::string pattern = LocalText("BetGameRecordDateFormat");
    const auto period = [&](DateTime from, DateTime to) {
        return LocalText("BetGameDailyBetDateTimeFormat", from.ToString(pattern), to.ToString(pattern));
    };
    const DateTime now = TimeHelper::LobbyNow();
    // Both ends count as open. Outside this period a fixed hint takes the place of the dates.
    const bool open = now >= data->openTime && now <= data->closeTime;
    timesText->SetText(
        LocalText("LobbyHeroBookingGetTimesHint",
                  open ? period(data->startTime, data->closeTime) : LocalText("HeroBookingOpenHint")));
    buyTimesText->SetText(LocalText("LobbyHeroBookingBuyTimesHint", period(data->startTime, data->endTime)));
    shareButton->SetActive(data->isShare);

    // The first case that applies counts. Being booked is checked before the remaining number, so
    // a player who got the last place still sees the booking and not that it's too late. Booked
    // with nothing left to collect means that all was taken, which sets Rewardok again after
    // SetHeroBookingData has reset it.
    if (data->isGetBuys && data->HasReward())
        ShowBooked();
    else if (data->isGetBuys) {
        ShowTaken();
        Booking().PanelState.SetValue(State::Rewardok);
    } else if (data->leftLimited < 1)
        ShowTooLate();
}

void LobbyHeroBookingPanel::OnRefreshTxtNumberView() {
    const HeroBookingModel* const data = Booking().GetHeroBookingData();
    if (!data) return;
    constexpr int few = 5;   // a fifth or less is left
    // Multiplying avoids the rounding of a division. With 100 in all, 21 left give 105 and the
    // first text; 20 give 100, which isn't more, and the second text.
    numberText->SetText(
        LocalText(data->leftLimited * few > data->rightLimited ? "HeroBookingDes1" : "HeroBookingDes2",
                  data->leftLimited, data->rightLimited));
}

// Only greys the button; hiding it is left to OnShowBtnActiveState.
void LobbyHeroBookingPanel::ShowBooked() {
    priceText->SetText(LocalText("Shop.HasBuy"));
    UITools::SetButtonGray(buyButton.get(), true);
}

void LobbyHeroBookingPanel::ShowTaken() {
    getButtonText->SetText(LocalText("Activity.LastLoginHasReward"));
    UITools::SetButtonGray(getButton.get(), true);
}

void LobbyHeroBookingPanel::ShowTooLate() {
    priceText->SetText(LocalText("LobbyLegionItemNoBuyHint"));
    UITools::SetButtonGray(buyButton.get(), true);
}

// After the booking period the buy button stays visible but grey. The other button also remains
// once everything is collected, when ShowTaken has greyed it.
void LobbyHeroBookingPanel::OnShowBtnActiveState(State state) {
    const HeroBookingModel* const data = Booking().GetHeroBookingData();
    buyButton->SetActive(state == State::Open || state == State::BuyOutTimes);
    if (state == State::BuyOutTimes) ShowTooLate();
    getButton->SetActive(state == State::Rewardok ||
                         (state == State::GetReward && data && data->HasReward()));
}

void LobbyHeroBookingPanel::OnShare() {
    Core()->UI().Show("LobbySharePanel", {sharedKind = ShareType::HeroBooking});
}

void LobbyHeroBookingPanel::OnHelp() {
    Core()->UI().Show("LobbyRuleDesPanel", {ruleType = ERuleType::HeroBooking});
}

void LobbyHeroBookingPanel::OnBook() {
    const HeroBookingModel* const data = Booking().GetHeroBookingData();
    if (!data) return;
    // Nothing is sent before the player agrees to the price; a refusal just closes the matter.
    Window::Confirm(LocalText("HeroBookingAsk", data->price),
                    {.okCallback = [book = Answer<>(bind<&This::BuyPresaleGoodsServer>(this))](bool ok) {
                        if (ok) book();
                    }});
}

// The result doesn't come back here: a success passes through HeroBookingBusiness::OnBought, whose
// event calls ShowBooked.
void LobbyHeroBookingPanel::BuyPresaleGoodsServer() { AskLobbyInTurn(BuyPresaleGoodsRequest()); }
void LobbyHeroBookingPanel::BuyRewardPresaleGoodsServer() { AskLobbyInTurn(RewardPresaleGoodsRequest()); }

void LobbyHeroBookingPanel::GridUIListItemBusiness::OnRefresh() {
    const HeroBookingModel* const booking = Booking().GetHeroBookingData();
    const auto shown = booking ? Entry(booking->lsGoods) : nullptr;
    if (!shown) return;
    const auto& [goods, special] = *shown;
    iconImage->SetSpriteAsync(goods.iconPath, true, {});
    const float scale = GoodsTypeHelp::SetItemSize(goods.typeId, goods.shopItemType);
    iconImage->UiRect().SetScale({scale, scale, scale});
    nameText->SetText(goods.name);
    levelText->SetText(goods.number > 1 ? std::to_string(goods.number) : "");
    // A flag of its own decides first: goods count as had only once it says RewardOk. Goods
    // without one follow IsGetBuy. With a single flag, GetReward for goods 7, a booking marks
    // goods 8 but not goods 7.
    const auto flag = booking->lsFlags.find(goods.id);
    hasOwn->SetActive(flag == booking->lsFlags.end() ? booking->IsGetBuy
                                                     : flag->second == RewardState::RewardOk);
    // Stands between neighbours, so the last one has none: of three goods, those at index 0 and 1
    // show it.
    addImage->SetActive(Index() + 1 < int(booking->lsGoods.size()));
    effect->SetActive(special);
    tip->SetText(goods.name, goods.des);
}

// ---- The frame

void LobbyHeroBookingTabPanel::OnShow() {
    // Without a wanted tab the current selection stays.
    if (const auto tab = GetIntentValue(bookingTab); !tab.empty()) leftTab->SelectRadio(tab);
    ShowTabs();
}

void LobbyHeroBookingTabPanel::OnUpdate() {
    // Time alone can change the states, without any message, so they are ticked here before the
    // tabs are drawn from them.
    Booking().TickState();
    FullScaleTaskMgr::Instance().TickState();
    ShowTabs();
}

void LobbyHeroBookingTabPanel::ShowTabs() {
    const State booking = Booking().PanelState.Value(),
                task = FullScaleTaskMgr::Instance().PanelState.Value();
    radioHeroTimeLimit->SetActive(booking != State::Close);
    radioFullScale->SetActive(task != State::Close);
    heroTimeLimitRedImage->SetActive(booking == State::GetReward);
    fullScaleRedImage->SetActive(task == State::GetReward || FullScaleTaskMgr::Instance().GetRewardState());
    const UIRadio* const chosen = leftTab->SelectedRadio();
    // Leaves the presale's tab when only the other one is available. Checking the key avoids
    // selecting it again at each update; if both are closed, the selection stays.
    if (booking == State::Close && task != State::Close && (!chosen || chosen->Key != "FullScale"))
        leftTab->SelectRadio("FullScale");
}

// The key decides which page is shown, so exactly the one belonging to the tab is visible; an
// unknown key would hide both.
void LobbyHeroBookingTabPanel::OnleftTabSelected(UIRadio& tab) {
    heroTimeLimitImage->SetActive(tab.Key == "HeroTimeLimit");
    fullScaleImage->SetActive(tab.Key == "FullScale");
}
