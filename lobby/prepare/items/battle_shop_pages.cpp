/*
 * Finds items on the pages of the battle shop and draws the lines between an item and those
 * related to it. A page is a set of columns, each a list of item ids, so an item's position is its
 * page type, column and row. For the lines, Add walks from the chosen item to its parts on one
 * side and to what is built from it on the other, collecting the masks of visible rows as nodes;
 * the drawer starts once both walks are done.
 */
#include "lobby/prepare/items/battle_shop_pages.h"
#include "core/ui/lists/ui_list.h"
#include "lobby/prepare/items/ui_shop_line_drawer.h"

using namespace GameUI;

FIELDS(BattleMapItemData, FIELD(type), FIELD(page))
FIELDS(BattleMapItemDataObject, FIELD(staticData))

// ---- Positions

const PageItem* BattleShopPanelHelper::GetPageItemByItemType(BattleItemType type) {
    const BattleMapItemData* const row = BattleMapItemDataMgr::Instance().Get(type);
    return row ? &row->page : nullptr;
}

int BattleShopPanelHelper::GetItemTypeIdByPosition(const PageItem* page, int column, int row) {
    // A column outside the page's range stands for the consumables, which are in the first column
    // of their own page; column -1 with row 2 gives their third item. A missing page, column or
    // row gives 0.
    if (column < 0 || column >= columns) {
        page = GetPageItemByItemType(BattleItemType::Consume);
        column = 0;
    }
    if (!page || column >= int(page->columns.size())) return 0;
    const std::vector<int>& items = page->columns[column];
    return row >= 0 && row < int(items.size()) ? items[row] : 0;
}

const BattleItemData* BattleShopPanelHelper::GetItemDataByPosition(const PageItem* page, int column,
                                                                   int row) {
    return BattleItemDataMgr::Instance().Get(GetItemTypeIdByPosition(page, column, row));
}

std::optional<BattleShopPanelHelper::Position> BattleShopPanelHelper::FindPositionByTypeId(int itemId) {
    using enum BattleItemType;
    // The first match in this order wins, so an item listed on several pages is found on the
    // earliest. A type without a page is skipped.
    for (const BattleItemType type : {Attack, Magic, Defense, Move, Assist, Consume}) {
        const PageItem* const page = GetPageItemByItemType(type);
        for (int column = 0; page && column < int(page->columns.size()); ++column) {
            const std::vector<int>& items = page->columns[column];
            if (const auto found = std::ranges::find(items, itemId); found != items.end())
                return Position{type, column, int(found - items.begin())};
        }
    }
    return std::nullopt;
}

// ---- Lines

static RectObject* MaskOf(UIList& list, int row) {   // null if the row isn't visible
    UIListItem* const item = list.GetListItemAtIndex(row);
    return item ? dynamic_cast<RectObject*>(item->Owner().Find("imgMask")) : nullptr;
}

// Adds the row, and then, in the next column of that direction, its parts or what is built from it.
static void Add(UIShopLineDrawer& drawer, int column, int row, BattleShopLineDrawerHelper::Lists lists,
                const PageItem* page, int direction) {
    UIShopLineDrawer::Column& nodes = drawer.TransNodes()[column];
    // A row that isn't visible has no mask to draw to, so this branch of the walk ends there.
    RectObject* const mask = MaskOf(*lists[column], row);
    if (!mask)
        return GameLogging::Error("Can't draw a line in the shop: nothing at column {0}, row {1}", column,
                                  row);
    // The chosen item is reached in both directions, and a shared part through several items; each
    // mask is still added once.
    if (std::ranges::find(nodes, mask, &Weak<RectObject>::get) == nodes.end()) nodes.push_back(mask);
    const BattleItemData* const item = BattleShopPanelHelper::GetItemDataByPosition(page, column, row);
    const int next = column + direction;
    // The next column must exist in the page, the lists and the drawer alike. As each step moves
    // one column the same way, the recursion ends at the edge.
    if (!item || next < 0 ||
        next >= int(std::min({page->columns.size(), lists.size(), drawer.TransNodes().size()})))
        return;
    // From column 1, direction -1 looks for the item's children in column 0, and direction 1 for
    // its parents in column 2. Related items in other columns aren't reached directly.
    const std::vector<int>& related = direction < 0 ? item->children : item->parents;
    const std::vector<int>& nextColumn = page->columns[next];
    for (int other = 0; other < int(nextColumn.size()); ++other)
        if (std::ranges::find(related, nextColumn[other]) != related.end())
            Add(drawer, next, other, lists, page, direction);
}

void BattleShopLineDrawerHelper::DrawLineStart(UIShopLineDrawer& drawer, int column, int row, Lists lists,
                                               const PageItem* page) {
    // Clearing comes first, so a position that can't be drawn leaves no old line behind.
    ClearLine(drawer);
    if (column < 0 || column >= BattleShopPanelHelper::columns || !page || !MaskOf(*lists[column], row))
        return;
    for (const int direction : {-1, 1}) Add(drawer, column, row, lists, page, direction);
    drawer.SetAllowDraw(true);
    drawer.StartDraw();
}

void BattleShopLineDrawerHelper::ClearLine(UIShopLineDrawer& drawer) {
    // Drawing is turned off before the nodes go, and stays off until DrawLineStart has collected
    // new ones.
    drawer.SetAllowDraw(false);
    drawer.ClearNodes();
}
