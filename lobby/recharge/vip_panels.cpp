/*
 * Runs two panels about VIP levels: one lists what levels cost, the other has a page for each
 * level with its gifts, texts and goods to buy. The second groups the privileges by level once, in
 * OnInit, but queries the stores whenever it is shown, and picks its page when the VIP store has
 * answered. readyToShowVipLevel_ is the level in view, which the gifts' buttons use as well. A
 * claim goes to the lobby and returns through OnReward, which marks the level as claimed and
 * refreshes the pages.
 */
#include "lobby/recharge/vip_panels.h"
#include "core/app/user_info_manager.h"
#include "core/panels/ui_universe.h"
#include "core/panels/windows/window.h"
#include "core/ui/ui_tools.h"
#include "lobby/common/lobby_panel_manager.h"
#include "lobby/heroes/summoner_user_heroes.h"
#include "lobby/items/prop_item_data.h"
#include "lobby/items/reward_items.h"
#include "lobby/recharge/events.h"
#include "lobby/recharge/recharge_tables.h"
#include "lobby/shop/events.h"
#include "lobby/shop/recharge_ui_data.h"
#include "lobby/shop/tabs/look.h"
#include "lobby/windows/rule_data.h"
#include "net/ask_lobby.h"
#include "protocol/messages/goods.h"
#include "protocol/messages/store.h"

using namespace GameUI;

// ---- The cost of levels

void LobbyRechargeVIPGrowPanel::OnShow() {
    Raise(LobbyEvent::SHOW_FIRST_VipTitle, true);
    infoPageList->SetCount(VipItemDataMgr::Instance().GetVipItemCount());
    if (const RuleData* const rule = RuleDataManager::Instance().GetRuleData(ERuleType::RechargeGrowHelp))
        ruleContentText->SetText(rule->Content());
}

void LobbyRechargeVIPGrowPanel::OnHide() { RechargeUIDataMgr::Instance().ClearReadyToShowInfo(); }

// Rows count from 0 and levels from 1, so row 0 shows level 1. Without data for the level, the
// texts stay as they were.
void LobbyRechargeVIPGrowPanel::GrowUpListItemBusiness::OnRefresh() {
    const VipItemData* const level = VipItemDataMgr::Instance().GetVipItemData(Index() + 1);
    if (!level) return;
    levelText->SetText(std::to_string(level->vipLevel));
    eMoneyText->SetText(LocalText("Recharge.RMBPerLevel", level->vipExp));
}

// ---- What levels grant

void LobbyRechargeVIPPrivilegePanel::OnInit(UIPanel&) {
    VipPrivilegeItemDataMgr& table = VipPrivilegeItemDataMgr::Instance();
    // Within a level, privileges keep the order of itemIds. The panel holds pointers to the
    // table's rows, not copies, so the rows must stay in place as long as the panel uses them.
    for (const int id : table.GetPrivilegeIDData().itemIds)
        if (const auto* const privilege = table.GetVipPrivilegeItemData(id))
            curInfoData_[privilege->vipLevel].push_back(privilege);
    pageMask->SetInteractable(false);
    for (const auto& button : jumpToButton) button->onClick.Add(bind<&This::OnJump>(this));
    // Hidden until OnStoreAnswer, which knows the page to show.
    bottomButtons->SetActive(false);
    pageMask->SetActive(false);
}

void LobbyRechargeVIPPrivilegePanel::OnShow() {
    Listen<&This::OnReward>(LobbyEvent::LOBBY_VIP_SHOW_VIPVIPREWARD);
    Listen<&This::Refresh>(LobbyEvent::SHOP_BUY_VIP_ITEM_REFRESH);
    Listen<&This::OnStoreAnswer>(LobbyEvent::SHOP_QUERY_FINISHED_CALLBACK);
    Listen<&This::OnHeroInfo>(LobbyEvent::LOBBY_VIP_SHOW_HEROINFO);
    Raise(LobbyEvent::SHOW_FIRST_VipTitle, true);
    // A new VIP level can make gifts claimable and goods available, so the pages are refreshed.
    UserInfoManager::Instance().vipLevel.AddListener(whileShown.bind<&This::Refresh>(this));
    for (const GoodsType store : {GoodsType::Hero, GoodsType::Skin, GoodsType::Pet, GoodsType::VIP})
        ShopItemManager::Instance().QueryShopStoreItemsData(store);
}

void LobbyRechargeVIPPrivilegePanel::OnStoreAnswer(GoodsType store) {
    // Four stores are queried, but the goods on the pages come from this one. Reacting to the
    // others would choose the page again and could move the player away from it.
    if (store != GoodsType::VIP) return;
    // Taking the wanted level also resets it to 0, so it counts for one showing only.
    const int wantedLevel = std::exchange(RechargeUIDataMgr::Instance().forceSelectedVipIndex, 0);
    // Without a wanted level, this is the level before the next one: if GetNextVip() is 5, page 4
    // is shown. If it is 1, the result 0 is raised to 1.
    readyToShowVipLevel_ =
        std::clamp(wantedLevel ? wantedLevel : RechargeUIDataMgr::GetNextVip() - 1, 1, levelCount);
    bottomButtons->SetActive(true);
    pageMask->SetActive(true);
    Refresh();
}

// Leaves readyToShowVipLevel_ alone, so the player stays on the same page after a purchase, a
// claim or a new level.
void LobbyRechargeVIPPrivilegePanel::Refresh() {
    contentList->SetCount(levelCount);
    Show(readyToShowVipLevel_);
}

// Pages count from 0, so level 1 is page 0. Callers must pass a level from 1 to levelCount; the
// arrows disappear at either end.
void LobbyRechargeVIPPrivilegePanel::Show(int level) {
    readyToShowVipLevel_ = level;
    pageMask->SetToPageNum(level - 1);
    leftButton->SetActive(level > 1);
    rightButton->SetActive(level < levelCount);
}

// Ignored during a scroll, so quick presses can't skip pages, and also at the first and last
// level.
void LobbyRechargeVIPPrivilegePanel::Turn(int step) {
    const int level = readyToShowVipLevel_ + step;
    if (!pageMask->isScrolling() && level >= 1 && level <= levelCount) Show(level);
}

// The buttons run from low to high levels while the list runs from high to low, so the index is
// mirrored. With three buttons and levels 8, 5, 2, the first button leads to 2 and the last to 8.
// If there are fewer levels than buttons, the first buttons do nothing.
void LobbyRechargeVIPPrivilegePanel::OnJump(UIButton& button) {
    const auto levels = RechargeItemDataMgr::GetAllLevelHasVIPRewardIndexes();   // highest first
    for (std::size_t i = 0; i < jumpToButton.size(); ++i)
        if (const std::size_t index = jumpToButton.size() - 1 - i;
            jumpToButton[i].get() == &button && index < levels.size())
            Show(std::min(levels[index], levelCount));
}

// ---- A page

void LobbyRechargeVIPPrivilegePanel::InfoPageListItemBusiness::OnRefresh() {
    const int level = Index() + 1;
    vipSubTitleText->SetText(LocalText("Vip.X.Privity", level));
    bottomTipText->SetText(LocalText("Recharge.UptoVxGet", level));
    // The same page object is refreshed repeatedly, so the lists are emptied before they are
    // filled again.
    giftsItem.clear();
    infosItem.clear();
    for (const VipPrivilegeItemData* const privilege : panel.curInfoData_[level]) {
        if (privilege->titleType == VipPrivilegeItemData::GiftList) giftsItem.push_back(privilege);
        if (privilege->titleType == VipPrivilegeItemData::TextList) infosItem.push_back(privilege);
    }
    infoList->Show(infosItem);
    giftList->Show(giftsItem);
    ShowGoods(level);
}

void LobbyRechargeVIPPrivilegePanel::InfoPageListItemBusiness::ShowGoods(int level) {
    const std::vector<ShopItem> shopItems = ShopItemManager::Instance().GetVipShopItemExceptSkin();
    goods.reset();
    // Goods are matched to levels by position: the first belongs to level 1. A level beyond the
    // end of the list has none.
    if (std::size_t(level) <= shopItems.size()) goods = shopItems[level - 1];
    const PropItemData* const item = goods ? PropItemDataMgr::Instance().GetPropItemById(goods->id) : nullptr;
    // OnBuy checks goods, so clearing it here also rules out buying something that has no item
    // data and isn't shown.
    if (!item) goods.reset();
    for (UIComponent* const part :
         std::initializer_list<UIComponent*>{buyButton.get(), oldPriceText.get(), nowPriceText.get(),
                                             shopItemImage.get(), rewardTip.get(), coin.get()})
        part->SetActive(item != nullptr);
    if (!item) return;
    oldPriceText->SetText(LocalText("Shop.OrigionPriceFormat", goods->orgEMoney));
    nowPriceText->SetText(std::to_string(goods->nowEmoney));
    shopItemImage->SetSprite(item->iconPath);
    rewardTip->SetText(item->Name(), item->Description());
    const bool allowed = UserInfoManager::Instance().vipLevel.Value() >= level;
    // A count of 0 means that there is no limit, so such goods are never shown as bought. With a
    // count of 1, one purchase is enough.
    const bool isBought =
        allowed && goods->count > 0 &&
        RechargeUIDataMgr::Instance().BoughtCount(GoodsType::VIP, goods->id) == goods->count;
    UITools::SetButtonGray(buyButton.get(), !allowed);
    buyButton->SetInteractable(allowed && !isBought);
    buyButtonText->SetText(LocalText(!allowed ? "Shop.VipNotEnough" : isBought ? "Shop.HasBuy" : "Shop.Buy"));
}

void LobbyRechargeVIPPrivilegePanel::InfoPageListItemBusiness::OnBuy() {
    if (!goods) return;
    RechargeUIDataMgr::Instance().RecordVIPItemBuy = {{GetItemDataGoodsType::Prop, goods->id, 1, {}, {}}};
    // The last argument is the number that may be bought, or 0 for goods without a type of limit.
    LobbyPanelManager::BuyShopVIPItem(*goods, goods->id,
                                      goods->limitType != ShopBuyLimitType{} ? goods->count : 0);
}

// ---- A gift: a hero or skin to claim at that level, or something that comes with it anyway

void LobbyRechargeVIPPrivilegePanel::SingleGiftOneListItemBusiness::OnRefresh() {
    using Type = VipPrivilegeType;
    const VipPrivilegeItemData& gift = Gift();
    nameText->SetText(gift.PrivilegeTitle());
    iconTip->SetText(gift.PrivilegeTitle(), gift.PrivilegeDesc());
    icon->SetSpriteAsync(gift.imagePath);
    constexpr struct {
        int type, size;   // see GetSizeData
        float part;
    } sizes[] = {{Type::Gift, 12, 1},
                 {Type::OtherGift, 11, 1},
                 {Type::Pet, 95, 1},
                 {Type::Hero, 92, 0.75f},
                 {Type::Skin, 93, 0.75f}};
    // Types that aren't listed, or have no size data, keep scale 1. A hero whose size data says
    // 1.2 gets 1.2 * 0.75 = 0.9.
    float scale = 1;
    for (const auto& [type, size, part] : sizes)
        if (const auto* const found =
                type == gift.privilegeType ? GetSizeDataMgr::Instance().GetScaleByTypeId(size) : nullptr)
            scale = found->scale * part;
    icon->UiRect().SetScale({scale, scale, scale});

    const int receivedFlags = UserInfoManager::Instance().vipLevRewardFlag.Value();
    const bool claimable =
        gift.param != 0 && (gift.privilegeType == Type::Hero || gift.privilegeType == Type::Skin);
    // Level 1 is bit 0, so a gift of level 5 is looked up in bit 4.
    const bool isUnclaimed = claimable && !(receivedFlags >> (gift.vipLevel - 1) & 1);
    const bool canClaim = isUnclaimed && UserInfoManager::Instance().vipLevel.Value() >= gift.vipLevel;
    getButton->SetActive(canClaim);
    // An unclaimed hero or skin offers the claim once the player's level suffices, and before that
    // a look at it, unless isShowSelectHeroPanel is set.
    heroButton->SetActive(isUnclaimed && !canClaim && !RechargeUIDataMgr::Instance().isShowSelectHeroPanel);
    // The name shows only when neither button does, so this has to follow both SetActive calls.
    nameText->SetActive(!getButton->Active() && !heroButton->Active());
}

// A reward is claimed by level, not by gift. The answer arrives in OnReward.
void LobbyRechargeVIPPrivilegePanel::SingleGiftOneListItemBusiness::OnGet() {
    AskLobbyInTurn<&GameMsg::UserGetVipRewardRequest::VipLev>(page.panel.readyToShowVipLevel_);
}

void LobbyRechargeVIPPrivilegePanel::SingleGiftOneListItemBusiness::OnHero() {
    // When the panel is shown again after the look, OnStoreAnswer returns to this level instead of
    // the usual one.
    RechargeUIDataMgr::Instance().forceSelectedVipIndex = page.panel.readyToShowVipLevel_;
    if (Gift().privilegeType == 0 || Gift().param == 0) return;
    // Has to be set before the event is raised, because OnHeroInfo reads it.
    page.panel.curGiftItemData_ = &Gift();
    Raise(LobbyEvent::LOBBY_VIP_SHOW_HEROINFO);
}

void LobbyRechargeVIPPrivilegePanel::OnHeroInfo() {
    // OnRefresh offers heroButton for heroes and skins only, so anything but a hero is a skin
    // here.
    if (curGiftItemData_)
        Look::Open(curGiftItemData_->privilegeType == VipPrivilegeType::Hero ? ShopItemType::Hero
                                                                             : ShopItemType::Skin,
                   curGiftItemData_->param);
}

void LobbyRechargeVIPPrivilegePanel::OnReward(const GameMsg::UserGetVipRewardResponse& answer) {
    if (!answer.HasItem) return;
    int skin = 0;
    for (const auto& item : answer.Item)
        if (ShopItemType(item.Type) == ShopItemType::Skin) skin = item.Data;
    const auto items = ItemHelper::CreateItems(answer.Item);
    if (!items.empty())
        Window::GetItemHint(
            {.title = LocalText("WindowGetItem.Title.SussesGet"), .itemData = items, .okCallBack = [skin] {
                 if (skin) Window::GetHeroSkinHint(skin);
             }});
    auto& flags = UserInfoManager::Instance().vipLevRewardFlag;
    // The level comes from the request that was answered, as the player may have turned the page
    // meanwhile; 0 means that there is none. Claiming level 3 with flags 0010 gives 0110.
    if (const int level = AnsweredRequest<&GameMsg::UserGetVipRewardRequest::VipLev>(0); level > 0)
        flags.SetValue(flags.Value() | 1 << (level - 1));
    // Comes after the flag is set, so that the claim button disappears.
    Refresh();
}
