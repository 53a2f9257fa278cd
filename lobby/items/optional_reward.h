#pragma once
#include "base/clear.h"
#include "base/singleton.h"
#include "core/assets/prop_types.h"
#include "lobby/items/reward_items.h"
#include <vector>

// A reward or goods, as it is shown.
struct GoodsTypeData {
    int id = 0;   // 0: the tables don't have it
    PropTypeID typeId{};
    std::string iconPath, name, des;
    int number = 0;
    ShopItemType shopItemType{};
    int UseType = 0;
    bool isSelect = false;
};
struct GoodsTypeHelp {
    static GoodsTypeData GetGoodsTypeData(ShopItemType type, int id);
    static float SetItemSize(PropTypeID typeId, ShopItemType type);   // the scale of its icon in the shop
    static GameUI::GetItemDataGoodsType GetGetItemDataGoodsType(ShopItemType type);
};

// What an item offers of which the player takes one: WindowOptionalRewardPanel shows it.
class PropOptionalRewardMgr : public TDataSingleton<PropOptionalRewardMgr>, public IClear {
public:
    int itemServerId = 0;               // the bag id of the item
    std::vector<GoodsTypeData> offer;   // each id once
    void Clear() override { offer.clear(); }

protected:
    void OnUnload() override { Clear(); }
};
struct PropOptionalRewardHelp {
    static void SetPropServerId(int id) { PropOptionalRewardMgr::Instance().itemServerId = id; }
    static int GetPropServerId() { return PropOptionalRewardMgr::Instance().itemServerId; }

    // Numbers with commas between them, as the table of items has them.
    static std::vector<int> SplitStringToInt(const std::string& text);   // without what is none
    static void AddPropOptionalItems(const std::string& types, const std::string& ids,
                                     const std::string& counts);
    static int GetPropOptionalItemsCount() { return int(PropOptionalRewardMgr::Instance().offer.size()); }
    static GoodsTypeData* GetGoodsTypeDatas(int index);   // null: there is none
    static void RestGoodsTypeDataSelectState();
    static bool CheckIsSelectState();   // one of them is selected
};
