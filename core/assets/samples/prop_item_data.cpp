// make_table has made this of a spreadsheet.
// clang-format off
#include "core/assets/samples/prop_item_data.h"

namespace GameData {
// Pairs the column names of the item table with the PropItemData members that hold their values.
// The strings are data names, not copies of the member names, and they keep the table's own
// spelling: "icoScale" and "exclusiveIcon" start in lower case, unlike the others. A new column
// needs an entry here as well as a member and a getter in the struct.
FIELDS(PropItemData,
       FIELD_AS("ID", m_id),
       FIELD_AS("Name", m_name),
       FIELD_AS("TypeName", m_typename),
       FIELD_AS("TypeID", m_typeid),
       FIELD_AS("Description", m_description),
       FIELD_AS("IconPath", m_iconpath),
       FIELD_AS("icoScale", m_icoscale),
       FIELD_AS("Price", m_price),
       FIELD_AS("UseType", m_usetype),
       FIELD_AS("AddType", m_addtype),
       FIELD_AS("ItemType", m_itemtype),
       FIELD_AS("IntParam", m_intparam),
       FIELD_AS("SubTypeString", m_subtypestring),
       FIELD_AS("HeroAndSkinId", m_heroandskinid),
       FIELD_AS("BuyNumber", m_buynumber),
       FIELD_AS("MaxUseNum", m_maxusenum),
       FIELD_AS("MaxSellNum", m_maxsellnum),
       FIELD_AS("exclusiveIcon", m_exclusiveicon),
       FIELD_AS("SpecialShow", m_specialshow),
       FIELD_AS("SailMoneyType", m_sailmoneytype),
       FIELD_AS("ExpendCoinType", m_expendcointype),
       FIELD_AS("ExpendCoinNum", m_expendcoinnum))
}   // namespace GameData
