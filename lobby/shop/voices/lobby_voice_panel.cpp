/*
 * Lists the announcer packs, shows the chosen one, and sells or activates packs. LobbyVoicePanel
 * keeps a sorted list of ids and an index into it; rows and buttons look their pack up again
 * through PackAt instead of holding pointers. A tap on a row stores its index, plays a sample and,
 * in the shop, leads to OnClickBuyButton. That leaves the id in the packs manager, where
 * LobbyShopBuyVoicePanel picks it up, so the id must be set before that panel opens. The purchase
 * itself is raised as an event, and the buying panel closes when the sorted packs show the pack as
 * owned.
 */
#include "lobby/shop/voices/lobby_voice_panel.h"
#include "core/app/user_info_manager.h"
#include "core/panels/ui_universe.h"
#include "core/panels/windows/window.h"
#include "core/settings/lobby_timer_format.h"
#include "core/sound/wwise_controller.h"
#include "core/ui/ui_tools.h"
#include "lobby/common/lobby_panel_manager.h"
#include "lobby/common/red_point_config_mgr.h"
#include "lobby/shop/events.h"
#include "lobby/shop/price_views.h"
#include "lobby/shop/shop_business.h"
#include "lobby/shop/tabs/prop_goods.h"
#include "net/ask_lobby.h"
#include "platform/sdk/any_sdk.h"
#include "protocol/messages/looks.h"

using namespace GameUI;

static LobbyVoicePackagesManager& Packs() { return LobbyVoicePackagesManager::Instance(); }

// One panel serves two places, told apart by the name of the panel around it. In the shop tab the
// right side is hidden and the rows carry the prices; with no surrounding panel or another name it
// takes the other layout.
void LobbyVoicePanel::OnShow() {
    const SceneObject* const place = Proxy()->Owner().Parent();
    const UIPanel* const around = place ? place->GetAbove<UIPanel>() : nullptr;
    isVoiceShop_ = around && around->Context() && around->Context()->Name() == "LobbyShopVoiceTabPanel";
    rightPanel->SetActive(!isVoiceShop_);
    transformers->OnTransformation(isVoiceShop_ ? TransformersEnum::LayoutB : TransformersEnum::LayoutA);

    Listen<&This::Fill>(LobbyEvent::Lobby_UI_Sort_VoiceView);
    Listen<&This::Fill>(LobbyEvent::Lobby_UI_Refresh_VoiceView);
    // Shows the player's own until the goods arrive.
    if (ShopItemManager::Instance().QueryShopStoreItemsData(GoodsType::VoicePackage)) Fill();
    UserInfoManager::Instance().voicePackage.AddListener(whileShown.bind<&This::ShowSelected>(this));
}

// Keeps the same pack chosen when the order changes. The chosen pack must be read before the list
// is replaced, because the index only has meaning in the old list. If ids 3, 5, 8 become 8, 3, 5
// while 8 is chosen, the index goes from 2 to 0. If the id is no longer found, the index stays as
// it was.
void LobbyVoicePanel::Fill() {
    const VoiceData* const chosen = PackAt(selectedIndex_);
    allVoiceItem_ = Packs().GetAllVoiceItemSortedList();
    // Owned packs come first, so a new purchase moves up.
    if (const auto place = std::ranges::find(allVoiceItem_, chosen ? chosen->ID : 0);
        place != allVoiceItem_.end())
        selectedIndex_ = int(place - allVoiceItem_.begin());
    listContent->Show(allVoiceItem_);
    listContent->UnSelect();
    // The shop starts with no row selected, as its right side is hidden. An empty list has no
    // index to select.
    if (!isVoiceShop_ && !allVoiceItem_.empty()) listContent->SelectAtIndex(selectedIndex_);
}

// Gives null for an index outside the list, which covers an empty list and an index left from a
// longer one. Callers must test the result, as the manager is asked again each time.
VoiceData* LobbyVoicePanel::PackAt(int index) const {
    return index >= 0 && index < int(allVoiceItem_.size()) ? Packs().GetVoicePackageById(allVoiceItem_[index])
                                                           : nullptr;
}

// ---- The selected pack

void LobbyVoicePanel::ShowSelected() {
    // With nothing to show, the controls keep their contents. This also runs when the player's
    // voice package changes, which is how the use button follows a successful change.
    const VoiceData* const pack = PackAt(selectedIndex_);
    const VoiceItemData* const data = pack ? pack->StaticVoiceItemData() : nullptr;
    if (!data) return;
    nameText->SetText(data->Name());
    descText->SetText(data->Description());
    // An expireTime of 1 or more counts as a trial. A pack with isOwn false and expireTime 0 is
    // for sale; with expireTime 500 it isn't, and it gets the use button unless it is already in
    // use.
    const bool isTrial = pack->expireTime >= 1, isForSale = !pack->isOwn && !isTrial;
    const auto& goods = pack->VoiceShopItem;
    buyButton->SetActive(isForSale);
    useButton->SetActive(!pack->isUsing && (pack->isOwn || isTrial));
    price1->SetActive(isForSale);
    originalPriceView->SetActive(isForSale && goods && goods->discount > 0);
    if (!goods) return;
    priceText->SetText(std::to_string(goods->nowEmoney));
    originalPriceText->SetText(LocalText("Shop.OrigionPriceFormat", goods->orgEMoney));
}

void LobbyVoicePanel::OnClickBuyButton() {
    const VoiceData* const pack = PackAt(selectedIndex_);
    if (!pack)
        return GameLogging::Error("There is no announcer at index {0} of {1}", selectedIndex_,
                                  allVoiceItem_.size());
    if (!pack->VoiceShopItem) return GameLogging::Error("Announcer {0} isn't for sale", pack->ID);
    // LobbyShopBuyVoicePanel::OnShow reads this id, so it has to be written before the panel is
    // shown.
    Packs().curSetVoicePackage = pack->ID;
    UIHelper::ShowPanel("LobbyShopBuyVoicePanel");
}

void LobbyVoicePanel::OnClickUseButton() {
    const VoiceData* const pack = PackAt(selectedIndex_);
    const VoiceItemData* const data = pack ? pack->StaticVoiceItemData() : nullptr;
    if (!data) return GameLogging::Error("Can't use an announcer: none selected");
    // The pack already in use only gets a hint, which saves a request that would change nothing.
    if (UserInfoManager::Instance().voicePackage.Value() == pack->ID)
        return Window::Hint(LocalText("Prepare.VoiceUsed", data->Name()));
    // Nothing on the panel is changed here; ShowSelected runs again once the player's voice
    // package has a new value.
    AskLobbyInTurn<&GameMsg::ChangeVoicePackageRequest::Id>(pack->ID);
}

// ---- Rows

void LobbyVoicePanel::VoiceListItemBusiness::OnRefresh() {
    const VoiceData* const pack = panel.PackAt(Index());
    const VoiceItemData* const data = pack ? pack->StaticVoiceItemData() : nullptr;
    if (!data) return;
    voiceNameText->SetText(data->Name());
    cardImage->SetSpriteAsync(data->bigPath);
    const bool isAvailable = pack->isUsing || pack->isOwn;
    // The first match wins, so an owned pack in use reads as in use. A pack that is neither in use
    // nor owned offers a purchase in the shop and elsewhere says that the player lacks it.
    const std::string state = LocalText(pack->isUsing        ? "KillVoice.Using"
                                        : pack->isOwn        ? "KillVoice.Own"
                                        : panel.isVoiceShop_ ? "Shop.Buy"
                                                             : "Shop.NotHas");
    stateText->SetText(state);
    buyTitleText->SetText(state);
    UITools::SetButtonGray(buyButton.get(), isAvailable);
    // A pack in use without being owned, as in a trial, keeps the price background instead of this
    // mark.
    activeImage->SetActive(pack->isOwn && pack->isUsing);
    priceBg->SetActive(!activeImage->Active());
    panelGiveAndBuyButton->SetActive(panel.isVoiceShop_ && pack->VoiceShopItem &&
                                     pack->VoiceShopItem->giveEmoney > 0);
    ShowSign(*pack);
    ShowPrice(*pack);
    const bool isTrial = pack->VoiceState() == VoicePackageState::Experience;
    expireText->SetActive(isTrial);
    if (isTrial) expireText->SetText(LobbyTimerFormat::GetCutDownTime(pack->expireTime));
}

void LobbyVoicePanel::VoiceListItemBusiness::ShowSign(const VoiceData& pack) {
    const VoicePackageState state = pack.VoiceState();
    const bool reduced = state == VoicePackageState::Discount;
    const bool showsSign = state != VoicePackageState::Owner && state != VoicePackageState::None;
    signImage->SetActive(showsSign);
    signText->SetActive(reduced);
    // Relies on VoiceState reporting Discount only for a pack that has its goods, since they are
    // read here without a test.
    if (reduced) signText->SetText(DiscountLabel("item.discount", pack.VoiceShopItem->discount));
    // The state is turned into a picture index by integer division by Experience, so Experience
    // itself gives 1. The order of the pictures in spriteSet must follow the enum's values.
    if (const auto* const pictures = panel.spriteSet->Owner().Get<UISpriteSet>(); showsSign && pictures)
        signImage->SetUISpriteSetIndex(*pictures, int(state) / int(VoicePackageState::Experience));
}

void LobbyVoicePanel::VoiceListItemBusiness::ShowPrice(const VoiceData& pack) {
    const auto& goods = pack.VoiceShopItem;
    const bool isForSale = panel.isVoiceShop_ && goods && !pack.isUsing && !pack.isOwn;
    priceArea->SetActive(isForSale);
    // isForSale already includes the test for goods, so the discount is read only when they exist.
    // A discount of 0 hides the original price.
    originalPriceView->SetActive(isForSale && goods->discount > 0);
    if (!goods) return;
    priceText->SetText(std::to_string(goods->nowEmoney));
    originalPriceText->SetText(LocalText("Shop.OrigionPriceFormat", goods->orgEMoney));
}

void LobbyVoicePanel::VoiceListItemBusiness::OnSelected(bool selected) {
    selectImage->SetActive(selected);
    // Losing the selection leaves the index alone, so the panel still has a chosen pack while the
    // selection moves between rows.
    if (selected) panel.selectedIndex_ = Index();
    panel.ShowSelected();
}

void LobbyVoicePanel::VoiceListItemBusiness::OnClickBuyBtn() {
    const VoiceData* const pack = panel.PackAt(Index());
    if (!pack) return;
    // OnClickBuyButton works on the panel's index, not on the row, so the index must be set first.
    panel.selectedIndex_ = Index();
    // The pack's bank is loaded before the event is posted, because the line to play belongs to
    // that pack. For pack 7 the event is voc_select_first_blood_7.
    WwiseController::Instance().LoadVoicePackageSoundBank(pack->ID);
    WwiseHelper::PostUISoundEvent(Format("voc_select_first_blood_{0}", pack->ID));   // plays one of its lines
    // Outside the shop a tap ends with the sample; inside, an owned pack gets a hint and any other
    // goes on to the purchase.
    if (!panel.isVoiceShop_) return;
    if (pack->isOwn)
        Window::Hint("Msg_GotoPrepareSetVolumPackage");
    else
        panel.OnClickBuyButton();
}

void LobbyVoicePanel::VoiceListItemBusiness::OnGiveClick() {
    if (const VoiceData* const pack = panel.PackAt(Index()))
        PropGoods::Give(GoodsType::VoicePackage, pack->ID);
}

void LobbyVoiceTabPanel::OnTab(UIRadio& tab) {
    if (tab.Key == "Voice")
        RedPointConfigMgr::Instance().RestRedPointConfig(RedPointConfigType::LobbyShop,
                                                         RedPointConfigDefine::ShopBattleVoice);
}

// ---- Buying one

void LobbyShopBuyVoicePanel::OnShow() {
    // Cleared first, so that after an early return OnBuy refuses and OnPacks does nothing, instead
    // of acting on the pack from the previous showing.
    pack_.reset();
    const int id = Packs().curSetVoicePackage;
    VoiceData* const pack = id ? Packs().GetVoicePackageById(id) : nullptr;
    const VoiceItemData* const data = pack ? pack->StaticVoiceItemData() : nullptr;
    if (!data) return GameLogging::Error("Can't show a new announcer: there is none");
    // Goods that are missing are looked up and stored in the manager's own pack. This has to come
    // before the copy below, which OnBuy uses.
    if (!pack->VoiceShopItem)
        if (const ShopItem* const goods =
                ShopItemManager::Instance().GetTypeShopItemById(GoodsType::VoicePackage, id))
            pack->VoiceShopItem = *goods;
    // A copy, so the purchase keeps the goods shown here even if the manager's pack changes
    // meanwhile.
    pack_ = *pack;
    const int price = pack->VoiceShopItem ? pack->VoiceShopItem->nowEmoney : 0;
    nameText->SetText(data->Name());
    descText->SetText(data->Description());
    priceText->SetText(pack->VoiceShopItem ? std::to_string(price) : "");
    itemImage->SetSpriteAsync(data->bigPath);
    // With a price of 300, a balance of 299 grays the picture and 300 doesn't. Without goods the
    // price counts as 0 and its text is empty.
    UITools::SetGray(*buyButtonImage, UserInfoManager::Instance().EMoney.Value() < price);
    Listen<&LobbyShopBuyVoicePanel::OnPacks>(LobbyEvent::Lobby_UI_Sort_VoiceView);
}

// Once the player owns the pack, there is nothing to buy, even if the response was lost with the connection.
void LobbyShopBuyVoicePanel::OnPacks() {
    // Asks the manager again, because isOwn in the copy dates from when the panel was shown.
    const VoiceData* const pack = pack_ ? Packs().GetVoicePackageById(pack_->ID) : nullptr;
    if (pack && pack->isOwn) CloseUI();
}

void LobbyShopBuyVoicePanel::OnBuy() {
    if (!pack_) return GameLogging::Error("Can't buy an announcer: none selected");
    if (!pack_->VoiceShopItem) return GameLogging::Error("Announcer {0} isn't for sale", pack_->ID);
    // The action holds its own copy of the goods, so it can run after this panel and pack_ are
    // gone.
    Purchase purchase{.id = pack_->VoiceShopItem->id,
                      .buyType = BuyServerType::Diamond,
                      .action = [goods = *pack_->VoiceShopItem] {
                          LobbyPanelManager::ShowGetItemHint(
                              {{GetItemDataGoodsType::VoicePackage, goods.id, 1}});
                          AnySDK::Instance().OnShopItemBuy(goods, 1, BuyServerType::Diamond);
                      }};
    // The panel stays open after this; OnPacks closes it when the pack turns out to be owned.
    Raise(LobbyEvent::SHOP_BUY_VOICEPACKAGE, purchase);
}
