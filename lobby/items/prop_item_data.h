#pragma once
#include "core/assets/prop_types.h"
#include "core/assets/table_mgr.h"
#include "lobby/items/base_item_data.h"
#include <map>

// An item of the lobby: a currency, a card, a gift, a ticket, and whatever else lies in the bag.
struct PropItemData : BaseItemData {
    // What using it does. Above 1000 it is the screen to go to, a row of the table of jumps.
    enum {
        UseInBag = 1,
        Rename = 2,
        Expired = 9,
        Useless = 10,
        ConsumableGift = 11,
        OptionalReward = 12,
        Broadcast = 2500
    };

    std::string typeName;   // a key: what kind of thing it is
    PropTypeID typeId = PropTypeID::None;
    int useType = 0;
    int addType = 0;   // by which the bag is sorted
    PropItemType itemType{};
    int intParam = 0;                 // by its kind: a hero, a skin, a head, a head box
    std::string heroAndSkinId;        // of gifts: the ids of what is in it, with commas between them
    std::string buyNumber;            // how many of each
    std::string subTypeString;        // the ShopItemType of each
    std::string exclusiveIcon;        // a larger picture for the shop; empty or 0: it has none
    SpecialShowType specialShow{};    // marked among rewards
    SailMoneyType sailMoneyType{};    // for which it sells
    SailMoneyType expendCoinType{};   // what opening the gift costs
    int expendCoinNum = 0;
    HAS_FIELDS;

    std::string TypeName() const;
    bool operator==(const PropItemData& other) const;   // what one of the two doesn't tell counts as equal
};
struct PropItemDataObject {
    std::vector<PropItemData> datas;
    HAS_FIELDS;
};

class PropItemDataMgr : public TableMgr<PropItemDataMgr, &PropItemDataObject::datas, &PropItemData::id> {
public:
    static constexpr const char *path = "Assets/EditorResources/configs/Item/Prop/propitems.asset",
                                *pathPropType = "Assets/EditorResources/configs/Item/Prop/proptypeset.asset",
                                *missing = "There is no table of items: {0}";
    static constexpr bool lastCounts = true;

    const PropItemData* GetPropItemById(int itemID) const;   // null, with a line in the log: there is none
    // Which kinds of items each tab of the bag shows, by its name.
    const std::map<std::string, std::vector<PropTypeID>>& PropTypeSet() const { return propTypeSet_; }

protected:
    void OnLoad() override;
    void OnUnload() override;

private:
    std::map<std::string, std::vector<PropTypeID>> propTypeSet_;
};

// Web pages of the players' community.
struct CommunityItemData {
    std::string url;
    HAS_FIELDS;
};
struct CommunityItemDataObject {
    std::vector<CommunityItemData> itemDatas;
    HAS_FIELDS;
};
class CommunityItemDataMgr : public TDataSingleton<CommunityItemDataMgr> {
public:
    const CommunityItemData* GetData(int index) const;   // null: there is none

protected:
    void OnLoad() override;
    void OnUnload() override { itemDatas_.clear(); }

private:
    std::vector<CommunityItemData> itemDatas_;
};

// An answer that a question of a quiz offers.
struct ActiveTestOptionData {
    int m_select = 0;   // its number
    std::string m_strContent;
    bool Selected = false;
    auto operator<=>(const ActiveTestOptionData& other) const { return m_select <=> other.m_select; }
};
