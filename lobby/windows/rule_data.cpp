#include "lobby/windows/rule_data.h"
#include "engine/text/localization.h"

FIELDS(RuleData, FIELD(type), FIELD(title), FIELD(content))
FIELDS(RuleDataObject, FIELD(rule))
FIELDS(RuleItemData, FIELD(id), FIELD(title), FIELD(des))
FIELDS(RuleItemDataObject, FIELD(ruleItemData))
FIELDS(LanguageData, FIELD(key), FIELD(textValue))

std::string RuleData::Title() const { return LocalTextOr(title); }
std::string RuleData::Content() const { return LocalTextOr(content); }
