#pragma once
#include "base/fields.h"
#include "base/singleton.h"
#include <optional>
#include <unordered_map>

// Description of a temporary state; each state with an icon has a file.
struct BuffData {
    // ITEM: belongs to an item, and is only shown with it.
    enum BuffDataShowType { CD, AlwaysVisible, ITEM };
    int m_ID = 0;
    // m_Name and m_Desc are text keys; Name() and Desc() return the texts.
    std::string m_IconPath, m_Name, m_Desc;
    bool m_isReversed = false;   // the shade over the icon grows instead of shrinking
    int showType = CD;
    bool m_UnShowLevel = false;
    HAS_FIELDS;
    std::string Name() const;
    // Evaluates terms in brackets: "[Level*10]" becomes 30 at level 3.
    std::string Desc(int level) const;
};

struct BuffDataObject {
    BuffData staticBuffData;
    HAS_FIELDS;
};

class BuffDataMgr : public TDataSingleton<BuffDataMgr> {
public:
    const BuffData* GetStateItemData(int stateID);   // null if the state has no description

protected:
    void OnUnload() override { states_.clear(); }

private:
    std::unordered_map<int, std::optional<BuffData>> states_;
};
