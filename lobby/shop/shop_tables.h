#pragma once
#include "core/assets/table_mgr.h"

// How to get goods that aren't simply sold.
struct ShopGetWayItemData {
    int id = 0;
    std::string getWayDes;   // a key; see GetWayDes
    int uiSkip = 0;          // where it leads: a row in the table of jumps; 0: nowhere
    std::string uiSkipDes;   // a note for editors of the table
    HAS_FIELDS;
    std::string GetWayDes() const;   // in the player's language
};

struct ShopGetWayItemDataObject {
    std::vector<ShopGetWayItemData> getWayItemData;
    HAS_FIELDS;
};

struct ShopGetWayItemDataMgr
    : TableMgr<ShopGetWayItemDataMgr, &ShopGetWayItemDataObject::getWayItemData, &ShopGetWayItemData::id> {
    static constexpr const char* path = "Assets/EditorResources/configs/Item/GetWay/GetWay.asset";
    std::string GetWayDes(int id) const;   // empty if there is none
};

// A picture on the shop's first page, with a link.
struct AdvertiseItemData {
    int AdvertisementID = 0;   // starting at 1
    std::string ImgRes;
    std::string Uri;   // a number is a row in the table of jumps, anything else a web page
};

class ShopAdvertiseItemManager : public TSingleton<ShopAdvertiseItemManager> {
public:
    std::vector<AdvertiseItemData> lsAdvertiseItem;
};
