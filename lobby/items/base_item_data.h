#pragma once
#include "base/fields.h"

// What every table of items says of one: those of the lobby, those of battles, runes.
struct BaseItemData {
    int id = 0;
    std::string name;   // a key, like the description
    std::string iconPath;
    float icoScale = 1;   // of its picture, wherever it is shown
    std::string description;
    int price = 0;   // what the player gets for it; in a battle: what it costs
    int skill = 0;   // that it brings into a battle
    int state = 0;
    int buyMoney = 0, buyGold = 0;
    int maxUseNum = 0, maxSellNum = 0;   // at once
    int number = 0;
    HAS_FIELDS;

    std::string Name() const;   // in the player's language, like the next
    std::string Description() const;
    std::string MainDescription() const;   // without <value>…</value>
    bool operator==(const BaseItemData&) const = default;
};
