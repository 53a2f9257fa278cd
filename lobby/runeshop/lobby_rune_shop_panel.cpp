/*
 * Lists the runes on sale by type, level and attribute, and sells them; two more panels choose the
 * attribute and page through guide pictures. Level and attribute are kept in RuneShopMgr, shared
 * with the attribute panel, while the type belongs to the shop panel. The radio handlers change
 * one filter each and call Refresh, which rebuilds goods_ and the rows that index into it. The
 * attribute panel stores its choice and raises an event that leads to the same Refresh.
 */
#include "lobby/runeshop/lobby_rune_shop_panel.h"
#include "core/panels/ui_universe.h"
#include "core/panels/windows/window.h"
#include "lobby/common/lobby_panel_manager.h"
#include "lobby/guide/function_guide.h"
#include "lobby/runes/rune_helper.h"
#include "lobby/runes/rune_master.h"
#include "lobby/runeshop/events.h"
#include "lobby/shop/dialogs/message_buy_item_panel.h"
#include "lobby/shop/events.h"
#include "lobby/shop/shop_business.h"
#include "platform/sdk/any_sdk.h"
#include "protocol/messages/store.h"

using namespace GameUI;

static ShopItemManager& Shop() { return ShopItemManager::Instance(); }
static RuneShopMgr& Filter() { return RuneShopMgr::Instance(); }

std::vector<RuneShopMgr::Goods> RuneShopMgr::GetShopRunes(RuneType type) const {
    std::vector<Goods> goods;
    // The attribute counts only while all types are shown, which is also when OnType leaves its
    // control visible. No choice or a negative id lets every attribute through.
    const bool isAnyAttribute = type != RuneType::All || !curRuneAttribute || curRuneAttribute->id < 0;
    const auto attribute = isAnyAttribute ? RuneAttributeType::All : RuneAttributeType(curRuneAttribute->id);
    for (const int id : Shop().SetShopRunes(type)) {
        const ShopItem* const item = Shop().GetTypeShopItemById(GoodsType::Rune, id);
        const RuneItemData* const rune = RuneItemDataMgr::Instance().GetRuneItemData(id);
        // An id needs both a shop entry and rune data to be listed.
        if (item && rune && rune->level == curRuneLevel &&
            (attribute == RuneAttributeType::All || attribute == rune->runeMainAttribute.attributeType))
            goods.push_back({rune, *item});
    }
    // Sorted by rune id; entries with the same id keep the shop's order.
    std::ranges::stable_sort(goods, {}, [](const Goods& one) { return one.rune->id; });
    return goods;
}

// ---- The shop

void LobbyRuneShopPanel::OnStart() { RuneMgr::Instance().InlayRuneType.SetValue(RuneType::All); }

void LobbyRuneShopPanel::OnShow() {
    Listen<&This::OnRuneChange>(LobbyEvent::VIEW_RUNE_Change);
    Listen<&This::OnGoods>(LobbyEvent::SHOP_QUERY_FINISHED_CALLBACK);
    Listen<&This::Refresh>(LobbyEvent::LOBBY_REFRESH_RUNESHOP_ATTRIBUTE);
    RuneMasterUIDataMgr::Instance().CheckRedImage();
    if (GetIntentValue(opensRuneMaster)) OnMaster();
    if (hasGoods_) RuneMgr::Instance().InlayRuneType.AddListener(whileShown.bind<&This::OnWantedType>(this));
    // Asks for the goods at each showing. The Refresh below draws what is already held, and
    // OnGoods draws again when the answer is in.
    Shop().QueryShopStoreItemsData(GoodsType::Rune);
    Refresh();
    FunctionGuideHelper::Check(FunctionGuideHelper::RuneShopGuide);
}

void LobbyRuneShopPanel::OnGoods(GoodsType store) {
    // The event serves other stores too.
    if (store != GoodsType::Rune) return;
    // Only the first answer sets up the radio buttons; later ones just redraw and leave the
    // player's choice alone. A level already kept in RuneShopMgr is not replaced by level 1.
    if (!std::exchange(hasGoods_, true)) {
        if (Filter().curRuneLevel == RuneShopMgr::NoLevel) levelGroup->SelectRadio("One");
        OnWantedType(RuneMgr::Instance().InlayRuneType.Value());
    }
    Refresh();
}

void LobbyRuneShopPanel::OnWantedType(RuneType type) {
    // The radio keys are the names of the RuneType values, which OnType turns back into the type.
    // None leaves the selection as it is.
    if (type != RuneType::None) typeGroup->SelectRadio(PrintField(shapeOf<RuneType>, &type));
}

void LobbyRuneShopPanel::OnType(UIRadio& radio) {
    ParseField(shapeOf<RuneType>, radio.Key, &type_);
    attributePanel->SetActive(type_ == RuneType::All);
    Refresh();
}

void LobbyRuneShopPanel::OnLevel(UIRadio& radio) {
    constexpr std::string_view levels[] = {"One", "Two", "Three", "Four", "Five"};
    // The position in the table gives the level: "Four" is at 3, so the level is 4.
    Filter().curRuneLevel = 1 + int(std::ranges::find(levels, radio.Key) - levels);
    Refresh();
}

void LobbyRuneShopPanel::Refresh() {
    if (Filter().curRuneAttribute) attributeText->SetText(LocalTextOr(Filter().curRuneAttribute->des));
    // The rows find their goods by index in this vector, so it has to be replaced before the list
    // is shown again.
    goods_ = Filter().GetShopRunes(type_);
    shopRuneList->Show(goods_);
    goodsView->ScrollToTop();
    if (auto* const action = goodsView->Owner().Get<UAComponent>()) action->Play();
}

void LobbyRuneShopPanel::OnAttribute() { Core()->UI().Show("LobbyRuneAttributeSelectPanel"); }
void LobbyRuneShopPanel::OnMaster() { Core()->UI().Show("LobbyRuneMasterPanel"); }
void LobbyRuneShopPanel::OnSell() { Core()->UI().Show("LobbyRuneSellPanel"); }

void LobbyRuneShopPanel::LobbyShopRuneItemIndex::OnRefresh() {
    const auto shown = Entry(panel.goods_);
    if (!shown) return;
    const auto& [rune, item] = *shown;
    const bool isGreat = rune->runeType == RuneType::Essence;
    // A price of 0 means that the rune is not sold for that currency, so its block is hidden.
    price2->SetActive(item.nowCmoney != 0);
    price3->SetActive(item.nowEmoney != 0);
    // Essence runes are paid for with another kind of chip, which has the first picture of the
    // set.
    if (const auto* const chips = priceImage->Owner().Get<UISpriteSet>())
        priceImage->SetUISpriteSetIndex(*chips, isGreat ? 0 : 1);
    runeChipText->SetText(std::to_string(item.nowChip));
    eMoneyText->SetText(std::to_string(item.nowCmoney));
    moneyText->SetText(std::to_string(item.nowEmoney));
    itemImage->SetSpriteAsync(rune->iconPath);
    levelText->SetText(std::to_string(rune->level));
    nameText->SetText(RuneHelper::GetRuneDesName(*rune));
    attriText->SetText(rune->Description());
    const int owned = RuneMgr::Instance().GetRuneHaveNumber(rune->id);
    bg->SetActive(owned < 1);
    haveText->SetText(owned ? LocalText("Common.HasCount", owned) : LocalText("Rune.NotOwn"));
    haveText->SetColor(owned ? Color{0.4f, 0.9f, 0.5f, 1} : Color{0.62f, 0.67f, 0.73f, 1});
}

void LobbyRuneShopPanel::LobbyShopRuneItemIndex::OnBuy() {
    const auto shown = Entry(panel.goods_);
    if (!shown) return;
    const auto& [rune, item] = *shown;
    if (item.id == Shop().selectShopId) return;   // being bought
    constexpr int minChipOnlyLevel = 4;           // unless it is sold for pebbles
    // The ways to pay are flags. A pebble price allows all three; without one, levels 1 to 3 take
    // diamonds or chips, and levels 4 and 5 chips alone.
    const int currencies = item.nowCmoney ? BuyType::Diamond | BuyType::Pebble | BuyType::RuneChip
                           : rune->level < minChipOnlyLevel ? BuyType::Diamond | BuyType::RuneChip
                                                            : int(BuyType::RuneChip);
    // Copies the item, because the box calls this later, when the local entry is gone and goods_
    // may have been rebuilt.
    const auto buy = [item = item](int buyType, int count) {
        const BuyServerType currency = ToServer(buyType);
        // The reward window and the report to the SDK are handed over as the purchase's action and
        // do not run here.
        Purchase purchase{
            .id = item.id, .num = count, .buyType = currency, .action = [item, count, currency] {
                LobbyPanelManager::ShowGetItemHint({{GetItemDataGoodsType::Rune, item.id, count, {}, {}}});
                AnySDK::Instance().OnShopItemBuy(item, count, currency);
            }};
        // The item is marked as being bought only if Buy returns true; otherwise the player can
        // tap it again at once.
        if (ShopBusiness::Buy(GameMsg::ELobbyMsgProto::StoreBuyRuneStoreRune, purchase))
            Shop().selectShopId = item.id;
    };
    MessageBox::MessageBuyBox(*rune, &item,
                              {.buyTypeFlg = currencies,
                               .panelStyle = BuyItemParameter::Panel::StyleNormal,
                               .type = PreferentialType::Rune,
                               .runeChipType = ChipsFor(rune->runeType),
                               .haveNum = RuneMgr::Instance().GetRuneHaveNumber(rune->id)},
                              buy);
}

void LobbyRuneAttributeSelectPanel::OnShow() {
    rows_ = RuneShopAttributeItemDataMgr::Instance().All();
    gridList->Show(rows_);
    // The rows have to be in the list before one can be selected.
    const auto chosen = std::ranges::find(rows_, Filter().curRuneAttribute);
    gridList->SelectAtIndex(chosen == rows_.end() ? 0
                                                  : int(chosen - rows_.begin()));   // the first row means all
}

void LobbyRuneAttributeSelectPanel::OnOk() {
    // Without a selection, -1 becomes a huge number, fails the check and leaves the filter
    // unchanged. The shop is told to redraw either way.
    const auto index = std::size_t(gridList->SelectedIndex());
    if (index < rows_.size()) Filter().curRuneAttribute = rows_[index];
    Raise(LobbyEvent::LOBBY_REFRESH_RUNESHOP_ATTRIBUTE);
    CloseUI();
}

// ---- Pictures, from the list's sprite set

int FunctionGuideRunePanel::PageCount() const {
    // Without a sprite set there are no pages: the last page is then -1, and ShowPage returns at
    // once for any number.
    const auto* const pictures = pageList->Owner().Get<UISpriteSet>();
    return pictures ? pictures->Count() : 0;
}

void FunctionGuideRunePanel::Picture::OnRefresh() {
    if (const auto* const pictures = panel.pageList->Owner().Get<UISpriteSet>())
        image->SetUISpriteSetIndex(*pictures, Index());
}

// The billboard takes no input itself, so pages change through ShowPage, which keeps the buttons
// and markers in step.
void FunctionGuideRunePanel::OnInit(UIPanel&) { billBoard->SetInteractable(false); }

void FunctionGuideRunePanel::OnShow() {
    pageList->SetCount(PageCount());
    // Opens again at the page shown last, since page_ is not reset here.
    ShowPage(page_);
}

void FunctionGuideRunePanel::ShowPage(int page) {
    const int last = PageCount() - 1;
    // A page outside the range changes nothing, so a caller may ask for the one before or after
    // without checking.
    if (page < 0 || page > last) return;
    page_ = page;
    billBoard->SetToPageNum(page);
    lastButton->SetActive(page > 0);
    lastButton1->SetActive(page > 0);
    nextButton->SetActive(page < last);
    // The variants of the next button depend on the page. With four pages, page 0 shows nextButton
    // and nextButton2, pages 1 and 2 show nextButton and nextButton1, and page 3 has the OK button
    // instead.
    nextButton1->SetActive(page > 0 && page < last);
    nextButton2->SetActive(page == 0);
    okButton->SetActive(page == last);
    // Markers are numbered from 1, so page 0 lights Handle1. One that does not exist is passed
    // over.
    for (int i = 0; i <= last; ++i)
        if (UIComponent* const marker = Proxy()->DicComponent()[Format("Handle{0}", i + 1)])
            marker->SetActive(i == page);
}
