/*
 * Names the fields read from the decoration and nameplate page configurations.
 */
#include "lobby/profile/profile_records.h"

FIELDS(DecorateConfigData, FIELD(id), FIELD(index))
FIELDS(NPBillboardManifest, FIELD(IDList), FIELD(PathList))
