#pragma once
#include "core/assets/table_mgr.h"

// How goods are got that the shop doesn't simply sell.
struct ShopGetWayItemData {
    int id = 0;
    std::string getWayDes;   // a key; see below
    int uiSkip = 0;          // leads there, a row of the table of jumps; 0: nothing does
    std::string uiSkipDes;   // for those who edit the table
    HAS_FIELDS;
    std::string GetWayDes() const;   // in the player's language
};
struct ShopGetWayItemDataObject {
    std::vector<ShopGetWayItemData> getWayItemData;
    HAS_FIELDS;
};
struct ShopGetWayItemDataMgr
    : TableMgr<ShopGetWayItemDataMgr, &ShopGetWayItemDataObject::getWayItemData, &ShopGetWayItemData::id> {
    static constexpr const char *path = "Assets/EditorResources/configs/Item/GetWay/GetWay.asset",
                                *missing = "There is no table for the shop: {0}";
    std::string GetWayDes(int id) const;   // empty: there is no such way
};

// A picture of the shop's first page that leads somewhere.
struct AdvertiseItemData {
    int AdvertisementID = 0;   // from 1 on
    std::string ImgRes;
    std::string Uri;   // a number is a row of the table of jumps, everything else a web page
};
class ShopAdvertiseItemManager : public TSingleton<ShopAdvertiseItemManager> {
public:
    std::vector<AdvertiseItemData> lsAdvertiseItem;
};
