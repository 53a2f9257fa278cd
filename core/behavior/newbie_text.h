#pragma once
#include "core/app/universe_parts.h"
#include "core/assets/table_mgr.h"

// What guides say, by short keys: their trees and screens name these, or say a text as it stands. "[player]"
// in one stands for the player's name. Who plays with keys and a mouse reads the text of the key with
// ".Keys", where there is one.
struct NewbieTextData {
    std::string m_key, m_value;   // a key of the texts, or a text
    HAS_FIELDS;
};
struct NewbieTextDataObj {
    std::vector<NewbieTextData> m_datas;
    HAS_FIELDS;
};
struct NewbieTextDataMgr : TableMgr<NewbieTextDataMgr, &NewbieTextDataObj::m_datas, &NewbieTextData::m_key>,
                           IReLoad {
    static bool ByKeys();   // he does
    static constexpr const char *path = "Assets/EditorResources/configs/NewbieData/NewbieText.asset",
                                *missing = "There are no texts for beginners: {0}";
    bool NeedLoad() const override { return true; }
    std::string GetText(const std::string& key) const;     // in the player's language; empty: there is none
    std::string Say(const std::string& keyOrText) const;   // to the player, by his name
};
