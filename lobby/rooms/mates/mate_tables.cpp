/*
 * Lists the members of the table records for computer players and the ball's pictures, and looks
 * up a computer player's name and signature through LocalTextOr at each call, without storing the
 * result.
 */
#include "lobby/rooms/mates/mate_tables.h"
#include "engine/text/localization.h"

FIELDS(RefloatAIConfigData, FIELD(id), FIELD(name), FIELD(lookFace), FIELD(headFrame), FIELD(sex),
       FIELD(npFrame), FIELD(auth), FIELD(career), FIELD(signature), FIELD(decorates), FIELD(interests),
       FIELD(lastUseHeros), FIELD(level), FIELD(vipLevel))
FIELDS(RefloatAIConfigDataObject, FIELD(staticData))
FIELDS(RefloatNpCatchBallData, FIELD(name), FIELD(path))
FIELDS(RefloatNpCatchBallObject, FIELD(staticData))

std::string RefloatAIConfigData::Name() const { return LocalTextOr(name); }
std::string RefloatAIConfigData::Signature() const { return LocalTextOr(signature); }
