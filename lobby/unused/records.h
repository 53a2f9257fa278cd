#pragma once
#include "base/fields.h"
#include "base/vector.h"
#include "lobby/common/red_points.h"
#include <cstdint>
#include <string>
#include <vector>

struct RedPointConfigHelper {
    // The number of a point, or that of the first one if it is invalid.
    static int GetIndex(int type) {
        return type >= 1 && type <= int(RedPointConfigDefine::Natepate) ? type : 0;
    }
};

// One of the answers that a quiz question offers.
struct ActiveTestOptionData {
    int m_select = 0;   // its number
    std::string m_strContent;
    bool Selected = false;
    auto operator<=>(const ActiveTestOptionData& other) const { return m_select <=> other.m_select; }
};

// Where the strip stands on a screen, and how many statuses it holds.
struct StatusItemData {
    std::string panelName;
    Vector3 startPos;
    int maxNum = 0;
};

struct BattleRecordSetdata {
    std::uint8_t instanceType = 0;
    int kill = 0, assists = 0, dead = 0;
    std::uint8_t maxSerialKill = 0, maxMultiKill = 0;
    int outputDamage = 0, bearDamage = 0, earnMoney = 0;
    std::uint8_t destroyBuild = 0;
    int killSoldier = 0;
    std::string time;
    int exp = 0, money = 0, battleTime = 0, score = 0;
    std::uint8_t result = 0;
    std::vector<int> items, honor;
    int heroId = 0;
};

// Tables with all rules, or with all texts, as rows: for tools that write such files.
struct RuleItemData {
    int id = 0;
    std::string title, des;
    HAS_FIELDS;
};

struct RuleItemDataObject {
    std::vector<RuleItemData> ruleItemData;
    HAS_FIELDS;
};

struct LanguageData {
    std::string key, textValue;
    HAS_FIELDS;
};
