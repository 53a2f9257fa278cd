/*
 * Lists the fields that a rule is read with, and looks up its keys on each call.
 */
#include "lobby/windows/rule_data.h"
#include "engine/text/localization.h"

FIELDS(RuleData, FIELD(type), FIELD(title), FIELD(content))
FIELDS(RuleDataObject, FIELD(rule))

std::string RuleData::Title() const { return LocalTextOr(title); }
std::string RuleData::Content() const { return LocalTextOr(content); }
