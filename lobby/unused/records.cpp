/*
 * Names the fields of the rule and text tables' rows.
 */
#include "lobby/unused/records.h"

FIELDS(RuleItemData, FIELD(id), FIELD(title), FIELD(des))
FIELDS(RuleItemDataObject, FIELD(ruleItemData))
FIELDS(LanguageData, FIELD(key), FIELD(textValue))
