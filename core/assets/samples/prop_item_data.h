// make_table has made this of a spreadsheet.
// clang-format off
#pragma once
#include "core/assets/data_file_mgr.h"
#include "core/assets/prop_types.h"

namespace GameData {
// Holds one row of the item table and names the manager that serves such rows. The data members
// are filled by way of the field list that belongs to HAS_FIELDS, and the rest of the program
// reads them through const getters. The manager ties the row type to its key, m_id, and to the
// file it comes from.
struct PropItemData {
    int m_id{};
    std::string m_name;
    std::string m_typename;
    ::PropTypeID m_typeid{};
    std::string m_description;
    std::string m_iconpath;
    // Numbers and enums have `{}` so that a row whose column was not filled holds zero instead of
    // an indeterminate value; strings start empty by themselves.
    float m_icoscale{};
    int m_price{};
    int m_usetype{};
    int m_addtype{};
    ::PropItemType m_itemtype{};
    int m_intparam{};
    std::string m_subtypestring;
    int m_heroandskinid{};
    int m_buynumber{};
    int m_maxusenum{};
    int m_maxsellnum{};
    std::string m_exclusiveicon;
    ::SpecialShowType m_specialshow{};
    ::SailMoneyType m_sailmoneytype{};
    ::SailMoneyType m_expendcointype{};
    int m_expendcoinnum{};

    // Text getters return references into the row, so a result must not outlive it. Enum types are
    // written with a leading `::` because a getter such as SailMoneyType() hides the type of that
    // name inside the struct.
    int ID() const { return m_id; }
    const std::string& Name() const { return m_name; }
    const std::string& TypeName() const { return m_typename; }
    ::PropTypeID TypeID() const { return m_typeid; }
    const std::string& Description() const { return m_description; }
    const std::string& IconPath() const { return m_iconpath; }
    float icoScale() const { return m_icoscale; }
    int Price() const { return m_price; }
    int UseType() const { return m_usetype; }
    int AddType() const { return m_addtype; }
    ::PropItemType ItemType() const { return m_itemtype; }
    int IntParam() const { return m_intparam; }
    const std::string& SubTypeString() const { return m_subtypestring; }
    int HeroAndSkinId() const { return m_heroandskinid; }
    int BuyNumber() const { return m_buynumber; }
    int MaxUseNum() const { return m_maxusenum; }
    int MaxSellNum() const { return m_maxsellnum; }
    const std::string& exclusiveIcon() const { return m_exclusiveicon; }
    ::SpecialShowType SpecialShow() const { return m_specialshow; }
    ::SailMoneyType SailMoneyType() const { return m_sailmoneytype; }
    ::SailMoneyType ExpendCoinType() const { return m_expendcointype; }
    int ExpendCoinNum() const { return m_expendcoinnum; }
    HAS_FIELDS;
};
// The base gets the manager itself and a pointer to the key member, so m_id must remain a member
// of the row.
struct PropItemDataManager : DataFileMgr<PropItemDataManager, &PropItemData::m_id> {
    static constexpr const char* path = "configs/Data/PropItemData.data";
};
}   // namespace GameData
