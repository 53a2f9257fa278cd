/*
 * Builds the rows that reward windows show from an item's type, id and count, and finds the icon
 * scale for a kind of item. Rows take their kind, id and name from LookOf. Scales come from a
 * table that is loaded on first use and then kept.
 */
#include "lobby/items/reward_items.h"
#include "core/assets/resources_mgr.h"
#include "engine/text/localization.h"
#include "lobby/items/goods_look.h"

using namespace GameUI;

struct GetSizeDataObject {
    std::vector<GetSizeData> lstGetSizeData;
    HAS_FIELDS;
};
FIELDS(GetSizeData, FIELD(id), FIELD(des), FIELD(scale))
FIELDS(GetSizeDataObject, FIELD(lstGetSizeData))

std::optional<GetItemData> ItemHelper::CreateItemData(ShopItemType type, int data, int num, int had,
                                                      const MaybeText& skinCardIcon) {
    const auto look = LookOf(type, data);
    if (!look) return {};
    GetItemData item{look->kind, look->id, num};
    if (look->IsFace() && had == 1) {
        item.number = 1;
        item.newName = LocalText("Lobby.TasteCard", look->name, num);
        if (look->kind == GetItemDataGoodsType::Skin) item.fixIconPath = skinCardIcon;
    } else if (look->kind == GetItemDataGoodsType::Pet && (had == 2 || had == 3)) {
        item.newName = LocalText("Bag.HeroTaste", look->name, num);
    }
    return item;
}

const GetSizeData* GetSizeDataMgr::GetScaleByTypeId(int tId) {
    // The map is created before the table is requested, so a table that can't be loaded leaves it
    // empty and isn't requested again.
    if (!sizes_) {
        sizes_.emplace();
        if (const auto table = ResourcesMgr::Instance().GetRes<GetSizeDataObject>(
                "Assets/EditorResources/configs/GetSize/GetSizeData.asset"))
            for (const GetSizeData& row : table->lstGetSizeData) sizes_->emplace(row.id, row);
    }
    const auto found = sizes_->find(tId);
    return found == sizes_->end() ? nullptr : &found->second;
}
