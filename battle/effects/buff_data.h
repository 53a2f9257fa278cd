#pragma once
#include "base/fields.h"
#include "base/singleton.h"
#include <optional>
#include <unordered_map>

// What is told of a state that lasts for some time: a file for each that has a picture.
struct BuffData {
    enum BuffDataShowType { CD, AlwaysVisible, ITEM };   // ITEM: of an item, shown with that only
    int m_ID = 0;
    std::string m_IconPath, m_Name, m_Desc;   // keys of texts; the next two give the texts
    bool m_isReversed = false;                // the shade over the picture grows
    int showType = CD;
    bool m_UnShowLevel = false;
    HAS_FIELDS;
    std::string Name() const;
    // Terms in brackets are worked out: "[Level*10]" is 30 at level 3.
    std::string Desc(int level) const;
};
struct BuffDataObject {
    BuffData staticBuffData;
    HAS_FIELDS;
};
class BuffDataMgr : public TDataSingleton<BuffDataMgr> {
public:
    const BuffData* GetStateItemData(int stateID);   // null: nothing is told of it

protected:
    void OnUnload() override { states_.clear(); }

private:
    std::unordered_map<int, std::optional<BuffData>> states_;
};
