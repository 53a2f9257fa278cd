/*
 * Carries out the exchange of a hero's items. The category chosen by radio button decides which
 * shop page fills the columns, and the rows look up their items from category, column and index. A
 * selected row reports to ColumnRowSelected, which keeps the item for a later replacement and
 * updates description and lines. A slot's button then writes that item into the hero's list and
 * tells the owner. A click on a slot goes the other way: JumpToEquipId finds its item in the shop
 * and selects it there.
 */
#include "lobby/prepare/ui_select_equip_view.h"
#include "base/fatal_define.h"
#include "core/panels/windows/window.h"
#include "core/ui/lists/ui_grid_layout.h"
#include "core/ui/lists/ui_scroll.h"
#include "lobby/heroes/hero_tables.h"

namespace GameUI {
using Pages = BattleShopPanelHelper;
using Lines = BattleShopLineDrawerHelper;

namespace {
// Read in both directions: from a radio's key to the category when the player chooses one, and
// from a category to the key when the view jumps to an item.
constexpr std::pair<const char*, BattleItemType> types_[] = {
    {"Attack", BattleItemType::Attack},   {"Magic", BattleItemType::Magic},
    {"Defense", BattleItemType::Defense}, {"Assist", BattleItemType::Assist},
    {"Move", BattleItemType::Move},       {"Other", BattleItemType::Other},
    {"Consume", BattleItemType::Consume}};
}   // namespace

Ref<UISelectEquipView> UISelectEquipView::Create() {
    // The cast gives null if the template's component isn't of this class.
    return dynamic_cast<This*>(CreateUIComponent("UISelectEquipView").get());
}

void UISelectEquipView::OnInit() {
    UIContainer::OnInit();
    // Must come before the loop, which already uses the bound lists.
    BindControls(*this);
    // Climbs from each list to the nearest scroll area around it and stops there. The lines
    // between items are drawn separately from the rows, so they have to be refreshed whenever a
    // column scrolls.
    for (UIList* const list : ShopLists())
        for (SceneObject* above = list->Owner().Parent(); above; above = above->Parent())
            if (auto* const scroll = above->Get<UIScroll>()) {
                scroll->OnValueChanged.Add(bind<&UIShopLineDrawer::OnRefreshLine>(linkDrawer.get()));
                break;
            }
}

void UISelectEquipView::SetViewInfo(int heroId, std::vector<int> equips) {
    heroId_ = heroId;
    // Stored before the rows are shown, because these read their items from the view. The category
    // and the item selected in the shop survive a change of hero.
    equips_ = std::move(equips);
    RefreshDescContent();
    RefreshShopContent();
    heroEquipList->Show(equips_);
    if (const HeroItemData* const hero = HeroItemDataMgr::Instance().GetHeroItemData(heroId))
        heroHead->SetSprite(hero->squareHeadPath);
}

// ---- The shop

const PageItem* UISelectEquipView::Page() const {
    const PageItem* const page = Pages::GetPageItemByItemType(type_);
    if (!page) GameLogging::Warn("The battle shop has no page of this type");
    return page;
}

void UISelectEquipView::OnEquipTypeRadioSelected(UIRadio& radio) {
    // A key that isn't in the table leaves the category as it was.
    for (const auto& [key, type] : types_)
        if (radio.Key == key) type_ = type;
    // The selection and its lines belong to the previous page, so they are cleared before the
    // columns get other items.
    UnSelectedShopList();
    RefreshShopContent();
}

void UISelectEquipView::RefreshShopContent() {
    const PageItem* const page = Page();
    if (!page) return;
    const Columns lists = ShopLists();
    // A page may have fewer columns than the view. With columns of 4 and 3 items, the lists get 4,
    // 3 and 0 rows, so nothing of the previous page stays in the last one.
    for (std::size_t i = 0; i < lists.size(); ++i)
        lists[i]->SetCount(i < page->columns.size() ? int(page->columns[i].size()) : 0);
}

void UISelectEquipView::RefreshDescContent() {
    // Ids below 1 mean that nothing is selected. The description is then hidden, as it is for an
    // item that the table doesn't have.
    const BattleItemData* const item = selected_ < 1 ? nullptr : BattleItemDataMgr::Instance().Get(selected_);
    descView->SetActive(item);
    if (!item) return;
    itemNameText->SetText(item->Name());
    itemDescText->SetText(item->Description());
    itemPriceText->SetText(std::to_string(item->price));
}

void UISelectEquipView::UnSelectedShopList() {
    // Reset before the description is refreshed, which hides itself because of this value.
    selected_ = -1;
    for (UIList* const list : ShopLists()) list->UnSelect();
    Lines::ClearLine(*linkDrawer);
    RefreshDescContent();
}

// Keeps a single selection across separate lists: each list knows only its own rows, so the other
// columns have to be cleared by hand. This can't come back here, because a row that loses its
// selection reports nothing.
void UISelectEquipView::ColumnRowSelected(int column, int row, int itemId) {
    selected_ = itemId;
    const Columns lists = ShopLists();
    for (int i = 0; i < int(lists.size()); ++i)
        if (i != column) lists[i]->UnSelect();
    Lines::DrawLineStart(*linkDrawer, column, row, lists, Page());
    RefreshDescContent();
}

int UISelectEquipView::ShopListItemBusiness::Column() const {
    const Columns lists = view.ShopLists();
    // Finds the row's list by comparing pointers; the position in ShopLists is the column number.
    return int(std::ranges::find(lists, Item()->Context()) - lists.begin());
}

void UISelectEquipView::ShopListItemBusiness::OnRefresh() {
    constexpr int faultCode = FatalDefine::UISelectEquipViewNullException;
    // The id is worked out anew at each refresh, so the same row shows the right item after the
    // category has changed.
    const int itemId =
        Pages::GetItemTypeIdByPosition(Pages::GetPageItemByItemType(view.type_), Column(), Index());
    const BattleItemData* const item = BattleItemDataMgr::Instance().Get(itemId);
    if (!item)
        return GameLogging::Fatal(faultCode,
                                  "Item {2}, at index {1} of {0}, is missing from the battle item table",
                                  Item()->Context()->Name(), Index(), itemId);
    icon->SetSpriteAsync(item->iconPath);
    nameText->SetText(item->Name());
    moneyText->SetText(std::to_string(item->price));
}

void UISelectEquipView::ShopListItemBusiness::OnSelected(bool on) {
    selected->SetActive(on);
    // Losing the selection only hides the mark. Reporting it too would make the clearing of other
    // columns replace the new selection.
    if (on)
        view.ColumnRowSelected(
            Column(), Index(),
            Pages::GetItemTypeIdByPosition(Pages::GetPageItemByItemType(view.type_), Column(), Index()));
}

// ---- The hero's items

void UISelectEquipView::PreWarHeroUIListItemBusiness::OnRefresh() {
    const BattleItemData* const item = BattleItemDataMgr::Instance().Get(*Entry(view.equips_));
    if (item) icon->SetSpriteAsync(item->iconPath);
}

// Puts the shop's selected item into this slot. Nothing happens if the slot already holds it, so
// neither the effect nor the owner's callback runs for a change that isn't one.
void UISelectEquipView::PreWarHeroUIListItemBusiness::OnReplace() {
    constexpr int replacedEffectId = 1123;
    const auto equip = Entry(view.equips_);
    if (!equip) return;
    if (view.selected_ < 1) return Window::Hint("Prepare.ChooseItem");
    if (*equip == view.selected_) return;
    *equip = view.selected_;
    // The slot is redrawn from the view's list, so the new id must have been written before. The
    // callback comes last and finds the list complete.
    OnRefresh();
    if (!view.OnEquipChanged) return;
    effect->Play(replacedEffectId);
    view.OnEquipChanged(Index());
}

void UISelectEquipView::JumpToEquipId(int equipId) {
    // The item is already selected, so the category and the scroll position can stay.
    if (equipId == selected_) return;
    const auto place = Pages::FindPositionByTypeId(equipId);
    if (!place) return GameLogging::Warn("Equipped item {0} isn't sold in the battle shop", equipId);
    // The category comes first: choosing one clears the selection and refills the columns, which
    // would undo a row selected earlier.
    for (const auto& [key, type] : types_)
        if (type == place->type && type != type_) types->SelectRadio(key);
    if (place->column >= Pages::columns) return;
    UIList& list = *ShopLists()[place->column];
    list.SelectAtIndex(place->row);

    // Scrolls the item to the middle.
    constexpr int topRowCount = 4;
    UIScroll& scroll = *scrolls[place->column];
    const auto* const grid = dynamic_cast<UIGridLayout*>(list.layout());
    // The height of a row includes the gap below it. Without a grid it counts as 0, and the column
    // then scrolls to the top.
    const float view = scroll.rectTransform().Size().y, all = list.rectTransform().Size().y,
                row = grid ? grid->cellSize().y + grid->spacing().y : 0;
    // The first four rows need no scrolling. A list that fits into its view is treated alike,
    // which also keeps the division below from having a divisor of 0.
    const bool isAtTop = place->row < topRowCount || all <= view;
    // The value runs from 0 at the top to 1 at the bottom. With rows of 100, a view of 400 and a
    // list of 1000, row 6 gives (600 - 200) / (1000 - 400), about 0.67. Near the end the clamp
    // stops at 1.
    scroll.ScrollToValue(
        {0, isAtTop ? 0 : std::clamp((row * float(place->row) - view / 2) / (all - view), 0.f, 1.f)});
}
}   // namespace GameUI
