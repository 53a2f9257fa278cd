/*
 * Binds the lobby's item tables to their fields and fills the managers that serve them. Loading
 * the items also reads the sets of kinds for the bag's tabs, so both come and go together. The
 * community links are a separate list, read by position. GetData points into that list, so its
 * result mustn't be kept past an unload.
 */
#include "lobby/items/prop_item_data.h"
#include "engine/text/localization.h"

struct PropTypeSetItem {
    std::string Key;
    std::vector<PropTypeID> TypeSet;
    HAS_FIELDS;
};

struct PropTypeSetObject {
    std::vector<PropTypeSetItem> AllTypeSets;
    HAS_FIELDS;
};

FIELDS_ON(PropItemData, BaseItemData, FIELD(typeName), FIELD(typeId), FIELD(useType), FIELD(addType),
          FIELD(itemType), FIELD(intParam), FIELD(heroAndSkinId), FIELD(buyNumber), FIELD(exclusiveIcon),
          FIELD(specialShow), FIELD(sailMoneyType), FIELD(subTypeString), FIELD(expendCoinType),
          FIELD(expendCoinNum))
FIELDS(PropItemDataObject, FIELD(datas))
FIELDS(PropTypeSetItem, FIELD(Key), FIELD(TypeSet))
FIELDS(PropTypeSetObject, FIELD(AllTypeSets))
FIELDS(CommunityItemData, FIELD(url))
FIELDS(CommunityItemDataObject, FIELD(itemDatas))

std::string PropItemData::TypeName() const { return LocalTextOr(typeName); }

// An empty value matches anything, so equality isn't transitive: a row with an empty buyNumber can
// equal both one with "1" and one with "5", though those two differ.
bool PropItemData::operator==(const PropItemData& other) const {
    return BaseItemData::operator==(other) && std::ranges::all_of(fields.fields, [&](const Field& field) {
               const std::string ownValue = PrintField(*field.shape, At(this, field)),
                                 otherValue = PrintField(*field.shape, At(&other, field));
               return ownValue == otherValue || ownValue.empty() || otherValue.empty();
           });
}

void PropItemDataMgr::OnLoad() {
    if (const auto sets = ResourcesMgr::Instance().GetRes<PropTypeSetObject>(pathPropType)) {
        for (const PropTypeSetItem& set : sets->AllTypeSets) {
            std::vector<PropTypeID>& kinds = propTypeSet_[set.Key];
            // Appending joins rows that share a key: sets of two kinds and one kind give a list of
            // three.
            kinds.insert(kinds.end(), set.TypeSet.begin(), set.TypeSet.end());
        }
    } else {
        GameLogging::Error("The item type table is missing");
    }
    TableMgr::OnLoad();
}

void PropItemDataMgr::OnUnload() {
    TableMgr::OnUnload();
    // OnLoad appends, so sets left here would be listed twice after the next load.
    propTypeSet_.clear();
}

void CommunityItemDataMgr::OnLoad() {
    if (auto table = ResourcesMgr::Instance().GetRes<CommunityItemDataObject>(
            "Assets/EditorResources/configs/Item/Community/CommunityData.asset"))
        itemDatas_ = std::move(table->itemDatas);
}

const CommunityItemData* CommunityItemDataMgr::GetData(int index) const {
    // The cast keeps the comparison signed. Unsigned, -1 would become a huge index and be logged;
    // as it is, negative indexes give null silently.
    if (index >= int(itemDatas_.size()))
        GameLogging::Error("There is no community link at index {1} of {0}", itemDatas_.size(), index);
    else if (index >= 0)
        return &itemDatas_[index];
    return nullptr;
}
