#pragma once
#include "core/app/universe_parts.h"
#include "core/assets/table_mgr.h"

// The texts of guides by short keys, which are used by the guides' trees and screens; these may also contain
// plain text. "[player]" is replaced by the player's name. If there is a text for the player's device,
// it is used instead. Its key ends with ".Keys" for keyboard and mouse, or with ".Gamepad".
struct NewbieTextData {
    std::string m_key, m_value;   // m_value: a key of the language's texts, or plain text
    HAS_FIELDS;
};

struct NewbieTextDataObj {
    std::vector<NewbieTextData> m_datas;
    HAS_FIELDS;
};

struct NewbieTextDataMgr : TableMgr<NewbieTextDataMgr, &NewbieTextDataObj::m_datas, &NewbieTextData::m_key>,
                           IReLoad {
    static bool UsesKeyboard();
    static constexpr const char* path = "Assets/EditorResources/configs/NewbieData/NewbieText.asset";
    bool NeedLoad() const override { return true; }
    std::string GetText(const std::string& key) const;   // in the player's language; empty if there is none
    std::string TextFor(const std::string& keyOrText) const;   // with the player's name filled in
};
