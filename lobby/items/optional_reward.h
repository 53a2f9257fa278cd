#pragma once
#include "base/clear.h"
#include "base/singleton.h"
#include "core/assets/prop_types.h"
#include "lobby/items/reward_items.h"
#include <vector>

// A reward or shop item, ready to be shown.
struct GoodsTypeData {
    int id = 0;   // 0 if the tables don't have it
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

// The choices that an item offers, of which the player takes one in WindowOptionalRewardPanel.
class PropOptionalRewardMgr : public TDataSingleton<PropOptionalRewardMgr>, public IClear {
public:
    int itemServerId = 0;               // the bag id of the item
    std::vector<GoodsTypeData> offer;   // no id twice
    void Clear() override { offer.clear(); }

protected:
    void OnUnload() override { Clear(); }
};

struct PropOptionalRewardHelp {
    static void SetPropServerId(int id) { PropOptionalRewardMgr::Instance().itemServerId = id; }
    static int GetPropServerId() { return PropOptionalRewardMgr::Instance().itemServerId; }

    // The arguments are numbers separated by commas, as in the table of items.
    static std::vector<int> SplitStringToInt(const std::string& text);   // skips anything that isn't a number
    static void AddPropOptionalItems(const std::string& types, const std::string& ids,
                                     const std::string& counts);
    static int GetPropOptionalItemsCount() { return int(PropOptionalRewardMgr::Instance().offer.size()); }
    static GoodsTypeData* GetGoodsTypeDatas(int index);   // null if out of range
    static void RestGoodsTypeDataSelectState();
    static bool CheckIsSelectState();   // whether a choice is selected
};
