/*
 * Lists the fields of the table of ways to get goods and looks up a way's text, empty for an
 * unknown id.
 */
#include "lobby/shop/shop_tables.h"
#include "engine/text/localization.h"

FIELDS(ShopGetWayItemData, FIELD(id), FIELD(getWayDes), FIELD(uiSkip), FIELD(uiSkipDes))
FIELDS(ShopGetWayItemDataObject, FIELD(getWayItemData))

std::string ShopGetWayItemData::GetWayDes() const { return LocalTextOr(getWayDes); }

std::string ShopGetWayItemDataMgr::GetWayDes(int id) const {
    const ShopGetWayItemData* const way = Get(id);
    return way ? way->GetWayDes() : "";
}
