/*
 * Sizes a reward's picture by its kind, and places a list of rewards in the center or at the left.
 */
#include "lobby/windows/goods_row.h"
#include "lobby/items/reward_items.h"

using namespace GameUI;

void GoodsRow::ShowIcon(const std::string& path, int sizeKey) {
    iconImage->SetSpriteAsync(path, true, {});
    // A key without size data leaves the scale as it is.
    if (const GetSizeData* const size = GetSizeDataMgr::Instance().GetScaleByTypeId(sizeKey))
        iconImage->UiRect().SetScale({size->scale, size->scale, size->scale});
}

void GoodsRow::Arrange(UIList& list, int count, int maxCentered) {
    // With maxCentered at 4, four rewards give 0.5, the center, and five give 0, the left edge.
    const Vector2 anchor(count <= maxCentered ? 0.5f : 0, 1);
    UIRect rect = list.UiRect();
    rect.SetAnchorMin(anchor);
    rect.SetAnchorMax(anchor);
    rect.SetPivot(anchor);
    rect.SetPositionUi({});
    list.SetCount(count);
}
