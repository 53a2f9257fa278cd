#pragma once
#include "core/assets/prop_types.h"
#include "core/assets/table_mgr.h"
#include "lobby/items/base_item_data.h"
#include <map>

// An item of the lobby: a currency, a card, a gift, a ticket, or anything else in the bag.
struct PropItemData : BaseItemData {
    // What using it does. Values above 1000 open a screen: a row of the table of jumps.
    enum {
        UseInBag = 1,
        Rename = 2,
        Expired = 9,
        Useless = 10,
        ConsumableGift = 11,
        OptionalReward = 12,
        Broadcast = 2500
    };

    std::string typeName;   // text key of its kind
    PropTypeID typeId = PropTypeID::None;
    int useType = 0;
    int addType = 0;   // a sort key that the bag doesn't use
    PropItemType itemType{};
    int intParam = 0;                 // depends on the kind: a hero, skin, portrait or frame
    std::string heroAndSkinId;        // for gifts: ids of the contents, separated by commas
    std::string buyNumber;            // how many of each
    std::string subTypeString;        // the ShopItemType of each
    std::string exclusiveIcon;        // a larger picture for the shop; empty or "0" if there is none
    SpecialShowType specialShow{};    // highlights it among rewards
    SailMoneyType sailMoneyType{};    // the currency it sells for
    SailMoneyType expendCoinType{};   // the currency that opening the gift costs
    int expendCoinNum = 0;
    HAS_FIELDS;

    std::string TypeName() const;
    bool operator==(const PropItemData& other) const;   // fields that are empty in either count as equal
};

struct PropItemDataObject {
    std::vector<PropItemData> datas;
    HAS_FIELDS;
};

class PropItemDataMgr : public TableMgr<PropItemDataMgr, &PropItemDataObject::datas, &PropItemData::id> {
public:
    static constexpr const char* path = "Assets/EditorResources/configs/Item/Prop/propitems.asset";
    static constexpr const char* pathPropType = "Assets/EditorResources/configs/Item/Prop/proptypeset.asset";
    static constexpr bool lastRowWins = true;

    const PropItemData* GetPropItemById(int itemID) const { return Need(itemID); }
    // The kinds of items that each tab of the bag shows, by the tab's key.
    const std::map<std::string, std::vector<PropTypeID>>& PropTypeSet() const { return propTypeSet_; }

protected:
    void OnLoad() override;
    void OnUnload() override;

private:
    std::map<std::string, std::vector<PropTypeID>> propTypeSet_;
};

// A web page of the players' community.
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
    const CommunityItemData* GetData(int index) const;   // null if out of range

protected:
    void OnLoad() override;
    void OnUnload() override { itemDatas_.clear(); }

private:
    std::vector<CommunityItemData> itemDatas_;
};
