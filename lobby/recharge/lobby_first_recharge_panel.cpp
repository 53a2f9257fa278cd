/*
 * Shows the two packs of the first recharge and lets the player buy one or claim it. OnShow
 * subscribes to events, lays out the pages, fills the reward cells from the table, and then
 * applies payRewardState, which decides the visible buttons and whether the pages still turn.
 * While the panel is open, OnUpdate watches its size and the current page, and the page's main
 * reward becomes the 3D figure. A press on a pack's button ends in BuyOrTake, which either asks
 * the lobby for the rewards or raises an order event that RechargeBusiness handles. After a claim,
 * OnTaken shows the items and closes the panel.
 */
#include "lobby/recharge/lobby_first_recharge_panel.h"
#include "base/game_time.h"
#include "core/app/user_info_manager.h"
#include "core/panels/windows/window.h"
#include "core/settings/define_config_mgr.h"
#include "core/ui/ui_root.h"
#include "engine/engine.h"
#include "engine/render/camera.h"
#include "lobby/heroes/summoner_user_heroes.h"
#include "lobby/items/events.h"
#include "lobby/items/goods_look.h"
#include "lobby/items/reward_items.h"
#include "lobby/recharge/events.h"
#include "lobby/recharge/lobby_recharge_panel.h"
#include "lobby/recharge/recharge_business.h"
#include "lobby/shop/recharge_ui_data.h"
#include "lobby/shop/tabs/look.h"
#include "net/ask_lobby.h"
#include "protocol/messages/items.h"

using namespace GameUI;

// LobbyRechargePanel writes this shared flag whenever it is shown, so the answer depends on how
// that panel was last opened.
static bool IsFromHeroChoice() { return RechargeUIDataMgr::Instance().isShowSelectHeroPanel; }

void LobbyFirstRechargePanel::OnInit(UIPanel&) { videoButton->SetActive(DefineConfigMgr::IsShowVideoBtn); }

void LobbyFirstRechargePanel::OnShow() {
    Listen<&This::ShowState>(LobbyEvent::SHOW_FIRST_RECHARGE_BTN);
    Listen<&This::OnTaken>(LobbyEvent::SHOW_FIRST_RECHARGE_RESULT);
    // The refreshed total may belong to a finished payment, so OnPaid asks RechargeBusiness to
    // show the diamonds that are still waiting for their window.
    Listen<&This::OnPaid>(LobbyEvent::LOBBY_PAY_PAIDFEE_CALLBACK_REFRESH);
    tapScrollView->TouchDownEventDelegate.Add(whileShown.bind<&This::StopTurning>(this));
    pageTimer_ = Core()->Timer().AddTimer(4000, bind<&This::TurnPage>(this), true);
    // Has to come before ShowState, which may select a page and needs the page count that is set
    // here.
    PlacePages();
    ShowRewards();
    ShowState();
    heroButton->SetActive(!IsFromHeroChoice());
    for (const GoodsType store : {GoodsType::Hero, GoodsType::Skin, GoodsType::Pet})
        ShopItemManager::Instance().QueryShopStoreItemsData(store);
}

void LobbyFirstRechargePanel::StopTurning() {
    // Touches, OnHide and ShowState can each call this, in no fixed order, so a timer that is
    // already gone must be accepted.
    if (pageTimer_) pageTimer_->Stop();
    pageTimer_ = nullptr;
}

void LobbyFirstRechargePanel::TurnPage() {
    // While the pointer is over a buy button, this turn is skipped. The timer keeps running, so
    // the next tick tries again.
    for (const auto* const price : {&get1Button, &get2Button})   // the player is about to press it
        if (ScreenPointInRect((*price)->rectTransform(), Engine::Get().Input().PointerPosition(),
                              UIRoot::Instance().Camera()))
            return;
    // Only automatic turns are recorded. BuyOrTake compares with this time, and a page swiped by
    // hand doesn't delay a press.
    lastTurnAt_ = Clocks::Lobby().Now();
    // With two pages the scroll value runs from 0 to 1: at 1 the panel goes back to page 0, at 0
    // it goes on to page 1.
    tapScrollView->SetCurrentPage(tapScrollView->ScrollValue().x > 0.5f ? 0 : 1);
}

void LobbyFirstRechargePanel::OnUpdate() {
    if (Proxy()->rectTransform().Size() != laidOutSize_) PlacePages();   // the window has been resized
    // The page is polled, so a swipe, the timer and ShowState need no separate calls to change the
    // figure.
    if (tapScrollView->GetPageNum() != page_) ShowPage();
}

void LobbyFirstRechargePanel::PlacePages() {
    // Remembering the size here is what keeps OnUpdate from laying out the pages again on each
    // update.
    const Vector2 size = laidOutSize_ = Proxy()->rectTransform().Size();
    // For a panel 1000 wide, the content becomes 2000 wide, and the pages start at 0 and 1000.
    tapScrollViewContent->UiRect().SetSize({size.x * float(subRect.size()), size.y});
    tapScrollView->SetPageCount(int(subRect.size()));   // needed before a page can be selected
    for (std::size_t i = 0; i < subRect.size(); ++i) {
        subRect[i]->UiRect().SetPositionUi({size.x * float(i), 0});
        subRect[i]->UiRect().SetSize(size);
    }
}

// ---- Rewards

void LobbyFirstRechargePanel::ShowRewards() {
    RechargeFirstDataMgr& table = RechargeFirstDataMgr::Instance();
    for (const int id : table.GetRechargeFirstItemIdData()) {
        const RechargeFirstData* const reward = table.GetRechargeFirstData(id);
        if (!reward) continue;
        // Sort orders count from 1 and cell names from 0: the third reward of tier 2 goes to
        // Gift_2_Icon_2.
        const auto name = Format("Gift_{0}_Icon_{1}", reward->Tier(), reward->rewardSortOrder - 1);
        // A component that isn't a list item gives null here, and its reward is then skipped.
        if (auto* const cell = dynamic_cast<UIListItem*>(Proxy()->DicComponent()[name])) {
            // The cell keeps references to the panel and to the table row, so both must outlive
            // it.
            cell->SetBusiness(make<RewardCell>(*this, *reward));
            cell->Refresh(reward->rewardSortOrder - 1);
        }
    }
    // OnUpdate only reacts to a changed page, so the figure of the page that is already open has
    // to be set here.
    ShowPage();
}

void LobbyFirstRechargePanel::ShowPage() {
    page_ = tapScrollView->GetPageNum();
    RechargeFirstDataMgr& table = RechargeFirstDataMgr::Instance();
    for (const int id : table.GetRechargeFirstItemIdData())
        if (const RechargeFirstData* const reward = table.GetRechargeFirstData(id);
            reward && reward->rewardSortOrder == 1 && reward->Tier() == page_ + 1) {
            // Page 0 shows the reward with sort order 1 of tier 1, page 1 that of tier 2. If there
            // is no such row, the earlier selection and figure stay.
            selected_ = reward;
            const bool isHero = reward->propType == ShopItemType::Hero;
            // The figure is chosen by skin, so a hero's id is first turned into that of its
            // default skin.
            heroPicture3D->SetActorId(isHero ? DefaultSkin(reward->propId) : reward->propId);
        }
}

void LobbyFirstRechargePanel::RewardCell::OnRefresh() {
    const auto look = LookOf(reward.propType, reward.propId);
    if (!look) return;
    // Rewards without a face leave actor at 0, which makes OnIcon ignore taps on them.
    if (look->IsFace()) {
        const bool isHero = look->kind == GetItemDataGoodsType::Hero;
        actor = isHero ? DefaultSkin(look->id) : look->id;
    }
    const auto* const hero = SummonerUserHeroManager::Instance().GetSummonerUserHeroBySkinID(actor);
    // Only a reward that is itself a skin can count as owned. A hero reward keeps its name even if
    // the player has its default skin.
    const bool hasSkin = reward.propType == ShopItemType::Skin && hero && hero->IsOwnThisSkin(actor);
    // The table may have an item with another picture.
    const auto item = LookOf(ShopItemType::Prop, reward.propItemId);
    // Only the icon and its scale come from the item; the name and rune level below still come
    // from the reward itself.
    const GoodsLook& picture = item ? *item : *look;
    image->SetSpriteAsync(picture.icon, true, {});
    image->SetActive(true);
    image->UiRect().SetScale({picture.scale, picture.scale, picture.scale});
    levelText->SetActive(look->runeLevel != 0);
    levelText->SetText(look->Level());
    countText->SetText(reward.propNum > 1 ? std::to_string(reward.propNum) : "");
    nameText->SetText(hasSkin ? LocalText("FirstRecharge.HasGet") : look->name);
    nameText->SetActive(true);
}

void LobbyFirstRechargePanel::RewardCell::OnIcon() {
    if (!actor) return;
    // The tap also changes what OnHero opens, until ShowPage selects the main reward of a page
    // again.
    panel.selected_ = &reward;
    panel.heroPicture3D->SetActorId(actor);
}

void LobbyFirstRechargePanel::OnHero() {
    // Nothing is selected until a matching row has been found, and None then makes the button do
    // nothing.
    const auto kind = selected_ ? selected_->propType : ShopItemType::None;
    if (kind == ShopItemType::Hero || kind == ShopItemType::Skin) Look::Open(kind, selected_->propId);
}

// ---- Buying and claiming. payRewardState is 0 at first, then the number of the bought pack, and higher once
// it is claimed.

void LobbyFirstRechargePanel::ShowState() {
    const int state = UserInfoManager::Instance().payRewardState.Value();
    get1ButtonRedImage->SetActive(state == 1);
    get2ButtonRedImage->SetActive(state == 2);
    // In state 0 both packs are on offer. In state 1 only the first button remains, in state 2
    // only the second, and in higher states neither.
    get1Button->SetActive(state == 0 || state == 1);
    get2Button->SetActive(state == 0 || state == 2);
    if (state != 1 && state != 2) return;
    // A bought pack waits to be claimed, so its page must stay in view: state 2 selects page index
    // 1.
    StopTurning();
    tapScrollView->SetCurrentPage(state - 1);
    (state == 1 ? get1ButtonText : get2ButtonText)->SetText(LocalText("FirstRecharge.GetBtn.GetNow"));
    bgLeft->SetActive(state == 2);
    bgRight->SetActive(state == 1);
}

void LobbyFirstRechargePanel::BuyOrTake(int tier) {
    constexpr int ignoredPressMs = 800;   // an earlier press was meant for the previous page
    if (Clocks::Lobby().Now() - lastTurnAt_ < ignoredPressMs) return;
    const int state = UserInfoManager::Instance().payRewardState.Value();
    // Three cases: the pack is bought and gets claimed, no pack is bought and an order starts, or
    // the state belongs to the other pack or a claimed one and the press does nothing.
    if (state == tier) {
        if (AskLobby<&GameMsg::ItemGetPayRewardRequest::ItemId>(tier))
            Raise(LobbyEvent::SHOW_FIRST_RECHARGE_CALC_GET, tier);
    } else if (state == 0) {
        using Product = RechargeListData;
        const Product* const product = RechargeListDataMgr::Instance().GetRechargeListData(
            tier == 1 ? Product::FirstRecharge : Product::SecondFirstRecharge);
        if (!product) return;
        // The channel's own parameters are not set here; RechargeBusiness::OnOrderRequest adds
        // them before it asks the lobby.
        CreateOrderParams order{.RecordRMB = tier == 1 ? 6 : 68,
                                .PayFlag = CreateOrderParams::Recharge,
                                .productName = product->ProductName(),
                                .productCode = std::to_string(product->productCode)};
        Raise(LobbyEvent::LOBBY_PAY_SEND_CREATE_ORDER, order);
    }
}

void LobbyFirstRechargePanel::OnTaken(const GameMsg::ItemGetPayRewardResponse& answer) {
    const auto items = ItemHelper::CreateItems(answer.Payreward);
    // Closing this window starts the chain in RechargeBusiness that presents a new hero and then a
    // new skin.
    if (!items.empty())
        Window::GetItemHint({.title = LocalText("WindowGetItem.Title.SussesGet"),
                             .itemData = items,
                             .okCallBack = [] { Raise(LobbyEvent::SHOW_FIRST_RECHARGE_RESULT_GETHERO); }});
    // Calls the base version on purpose: this class's BackUI would open the recharge panel again
    // when the player came from choosing a hero.
    UIPanelBusinessBase::BackUI();
}

void LobbyFirstRechargePanel::BackUI() {
    if (!IsFromHeroChoice()) return UIPanelBusinessBase::BackUI();
    // The value has to be handed on, because LobbyRechargePanel::OnShow overwrites the shared flag
    // with what it receives.
    UIHelper::ShowPanel("LobbyRechargePanel", {isChoosingHero = true});
    CloseUI();
}

void LobbyFirstRechargePanel::OnVideo() {
    constexpr int videoSkipId = 3001;
    UIHelper::UISkip(videoSkipId);
}
