#pragma once
#include "base/fields.h"

// The fields that all item tables share: those of the lobby, of battles and of runes.
struct BaseItemData {
    int id = 0;
    std::string name;   // a text key, like the description
    std::string iconPath;
    float icoScale = 1;   // scale of the icon wherever it is shown
    std::string description;
    int price = 0;   // what selling it gives; in battles, what it costs
    int skill = 0;   // the skill that it grants in battles
    int state = 0;
    int buyMoney = 0, buyGold = 0;
    int maxUseNum = 0, maxSellNum = 0;   // limits for using or selling several at once
    int number = 0;
    HAS_FIELDS;

    std::string Name() const;   // in the player's language, like the descriptions
    std::string Description() const;
    std::string MainDescription() const;   // without <value>…</value>
    bool operator==(const BaseItemData&) const = default;
};
