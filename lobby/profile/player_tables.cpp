/*
 * Names the fields by which the tables of levels, unlocks and punishments are read, spelled as in
 * their files. Texts are looked up in the player's language at each call, so the rows keep what
 * the tables hold.
 */
#include "lobby/profile/player_tables.h"
#include "engine/text/localization.h"

FIELDS(PlayerExpData, FIELD(level), FIELD(exp))
FIELDS(PlayerExpObject, FIELD(lsPlayerExpData))
FIELDS(SummonUpgradeData, FIELD(id), FIELD(runeSlotId), FIELD(talent), FIELD(talentImage), FIELD(talentName),
       FIELD(talentDes))
FIELDS(SummonUpgradeDataObject, FIELD(staticData))
FIELDS(StatusBehaviorData, FIELD(id), FIELD(des))
FIELDS(StatusBehaviorObj, FIELD(staticData))

std::string SummonUpgradeData::TalentName() const { return LocalTextOr(talentName); }
std::string SummonUpgradeData::TalentDes() const { return LocalTextOr(talentDes); }
std::string StatusBehaviorData::Des() const { return LocalTextOr(des); }
