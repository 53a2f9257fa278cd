#include "lobby/runeshop/lobby_rune_shop_panel.h"
#include "core/panels/ui_universe.h"
#include "core/panels/windows/window.h"
#include "lobby/guide/function_guide.h"
#include "lobby/home/lobby_panel_manager.h"
#include "lobby/runes/rune_helper.h"
#include "lobby/runes/rune_master.h"
#include "lobby/runeshop/events.h"
#include "lobby/shop/dialogs/message_buy_item_panel.h"
#include "lobby/shop/events.h"
#include "platform/sdk/any_sdk.h"

using namespace GameUI;

static ShopItemManager& Shop() { return ShopItemManager::Instance(); }
static RuneShopMgr& Filter() { return RuneShopMgr::Instance(); }

std::vector<RuneShopMgr::Goods> RuneShopMgr::GetShopRunes(RuneType type) const {
    std::vector<Goods> goods;
    const bool any = type != RuneType::All || !curRuneAttribute || curRuneAttribute->id < 0;
    const auto wanted = any ? RuneAttributeType::All : RuneAttributeType(curRuneAttribute->id);
    for (const int id : Shop().SetShopRunes(type)) {
        const ShopItem* const item = Shop().GetTypeShopItemById(GoodsType::Rune, id);
        const RuneItemData* const rune = RuneItemDataMgr::Instance().GetRuneItemData(id);
        if (item && rune && rune->level == curRuneLevel &&
            (wanted == RuneAttributeType::All || wanted == rune->runeMainAttribute.attributeType))
            goods.push_back({rune, *item});
    }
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
    if (GetIntentValue<bool>("isNeedOpenRunePanel")) OnMaster();
    if (known_) RuneMgr::Instance().InlayRuneType.AddListener(whileShown.bind<&This::OnWantedType>(this));
    Shop().QueryShopStoreItemsData(GoodsType::Rune);
    Refresh();
    FunctionGuideHelper::Check(FunctionGuideHelper::RuneShopGuide);
}
void LobbyRuneShopPanel::OnGoods(GoodsType store) {
    if (store != GoodsType::Rune) return;
    if (!std::exchange(known_, true)) {
        if (Filter().curRuneLevel == RuneShopMgr::NoLevel) GropPanel->SelectRadio("One");
        OnWantedType(RuneMgr::Instance().InlayRuneType.Value());
    }
    Refresh();
}
void LobbyRuneShopPanel::OnWantedType(RuneType type) {
    if (type != RuneType::None) RuneGrounp->SelectRadio(PrintField(shapeOf<RuneType>, &type));
}
void LobbyRuneShopPanel::OnType(UIRadio& radio) {
    ParseField(shapeOf<RuneType>, radio.Key, &type_);
    AttributePanel->SetActive(type_ == RuneType::All);
    Refresh();
}
void LobbyRuneShopPanel::OnLevel(UIRadio& radio) {
    constexpr std::string_view levels[] = {"One", "Two", "Three", "Four", "Five"};
    Filter().curRuneLevel = 1 + int(std::ranges::find(levels, radio.Key) - levels);
    Refresh();
}
void LobbyRuneShopPanel::Refresh() {
    if (Filter().curRuneAttribute) TxtAttribute->SetText(LocalTextOr(Filter().curRuneAttribute->des));
    goods_ = Filter().GetShopRunes(type_);
    lstShopRune->Show(goods_);
    GoodsView->ScrollToTop();
    if (auto* const action = GoodsView->Owner().Get<UAComponent>()) action->Play();
}
void LobbyRuneShopPanel::OnAttribute() { Core()->UI().Show("LobbyRuneAttributeSelectPanel"); }
void LobbyRuneShopPanel::OnMaster() { Core()->UI().Show("LobbyRuneMasterPanel"); }
void LobbyRuneShopPanel::OnSell() { Core()->UI().Show("LobbyRuneSellPanel"); }

void LobbyRuneShopPanel::LobbyShopRuneItemIndex::OnRefresh() {
    const auto shown = Entry(panel.goods_);
    if (!shown) return;
    const auto& [rune, item] = *shown;
    const bool great = rune->runeType == RuneType::Essence;
    Price2->SetActive(item.nowCmoney != 0);
    Price3->SetActive(item.nowEmoney != 0);
    if (const auto* const chips = ImgPrice->Owner().Get<UISpriteSet>())
        ImgPrice->SetUISpriteSetIndex(*chips, great ? 0 : 1);
    RuneChipTxt->SetText(std::to_string(item.nowChip));
    EMoneyText->SetText(std::to_string(item.nowCmoney));
    MoneyTxt->SetText(std::to_string(item.nowEmoney));
    ItemImage->SetSpriteAsync(rune->iconPath);
    LevelText->SetText(std::to_string(rune->level));
    NameText->SetText(RuneHelper::GetRuneDesName(*rune));
    AttriText->SetText(rune->Description());
    const int owned = RuneMgr::Instance().GetRuneHaveNumber(rune->id);
    Bg->SetActive(owned < 1);
    HaveText->SetText(owned ? LocalText("Common.HasCount", owned) : LocalText("Rune.NotOwn"));
    HaveText->SetColor(owned ? Color{0.4f, 0.9f, 0.5f, 1} : Color{0.62f, 0.67f, 0.73f, 1});
}
void LobbyRuneShopPanel::LobbyShopRuneItemIndex::OnBuy() {
    const auto shown = Entry(panel.goods_);
    if (!shown) return;
    const auto& [rune, item] = *shown;
    if (item.id == Shop().selectShopId) return;   // being bought
    constexpr int onlyChips = 4;                  // from this level on, unless it is sold for pebbles
    const int currencies = item.nowCmoney            ? BuyType::Diamond | BuyType::Pebble | BuyType::RuneChip
                           : rune->level < onlyChips ? BuyType::Diamond | BuyType::RuneChip
                                                     : int(BuyType::RuneChip);
    const auto buy = [item = item](int buyType, int count) {
        const BuyServerType currency = ToServer(buyType);
        Purchase purchase{
            .id = item.id, .num = count, .buyType = currency, .action = [item, count, currency] {
                LobbyPanelManager::ShowGetItemHint({{GetItemDataGoodsType::Rune, item.id, count, {}, {}}});
                AnySDK::Instance().OnShopItemBuy(item, count, currency);
            }};
        Raise(LobbyEvent::SHOP_BUY_RUNE_STORE_RUNE, purchase);
        if (Shop().buying) Shop().selectShopId = item.id;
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
    Grid->Show(rows_);
    const auto chosen = std::ranges::find(rows_, Filter().curRuneAttribute);
    Grid->SelectAtIndex(chosen == rows_.end() ? 0 : int(chosen - rows_.begin()));   // the first row means all
}
void LobbyRuneAttributeSelectPanel::OnOk() {
    const auto place = std::size_t(Grid->SelectedIndex());
    if (place < rows_.size()) Filter().curRuneAttribute = rows_[place];
    Raise(LobbyEvent::LOBBY_REFRESH_RUNESHOP_ATTRIBUTE);
    CloseUI();
}

// ---- Pictures, from the list's sprite set

int FunctionGuideRunePanel::Pages() const {
    const auto* const pictures = PageContent->Owner().Get<UISpriteSet>();
    return pictures ? pictures->Count() : 0;
}
void FunctionGuideRunePanel::Picture::OnRefresh() {
    if (const auto* const pictures = panel.PageContent->Owner().Get<UISpriteSet>())
        Img->SetUISpriteSetIndex(*pictures, Index());
}
void FunctionGuideRunePanel::OnInit(UIPanel&) { BillBoard->SetInteractable(false); }
void FunctionGuideRunePanel::OnShow() {
    PageContent->SetCount(Pages());
    ShowPage(page_);
}
void FunctionGuideRunePanel::ShowPage(int page) {
    const int last = Pages() - 1;
    if (page < 0 || page > last) return;
    page_ = page;
    BillBoard->SetToPageNum(page);
    LastBtn->SetActive(page > 0);
    LastBtn1->SetActive(page > 0);
    NextBtn->SetActive(page < last);
    NextBtn1->SetActive(page > 0 && page < last);
    NextBtn2->SetActive(page == 0);
    OkBtn->SetActive(page == last);
    for (int i = 0; i <= last; ++i)
        if (UIComponent* const marker = Proxy()->DicComponent()[Format("Handle{0}", i + 1)])
            marker->SetActive(i == page);
}
