/*
 * Turns the text keys of an item's row into the player's language at each call, leaving the row
 * itself unchanged.
 */
#include "lobby/items/base_item_data.h"
#include "base/regex.h"
#include "engine/text/localization.h"

FIELDS(BaseItemData, FIELD(id), FIELD(name), FIELD(iconPath), FIELD(icoScale), FIELD(description),
       FIELD(price), FIELD(skill), FIELD(state), FIELD(buyMoney), FIELD(buyGold), FIELD(maxUseNum),
       FIELD(maxSellNum), FIELD(number))

std::string BaseItemData::Name() const { return LocalTextOr(name); }
std::string BaseItemData::Description() const { return LocalTextOr(description); }

std::string BaseItemData::MainDescription() const {
    // The match is greedy: with two value blocks on a line, the text between them goes too.
    return Regex("<value>.*</value>").Replace(Description(), "");
}
