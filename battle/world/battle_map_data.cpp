/*
 * Lists, by exact member name and with odd spellings kept, the fields of each struct in the map's
 * files; nested structs such as BaseMapData have their own list.
 */
#include "battle/world/battle_map_data.h"

FIELDS(MapDefaultMarksData, FIELD(m_Id), FIELD(m_pos), FIELD(m_desc))
FIELDS(PreCacheGOData, FIELD(Path), FIELD(Count))
FIELDS(MapDataObject::BaseMapData, FIELD(SpecificMapMarks), FIELD(lstGameObjcet))
FIELDS(MapDataObject, FIELD(staticData))
FIELDS(PreCacheActorData, FIELD(Id), FIELD(Priority), FIELD(Important))
FIELDS(PreCacheActorDataObj, FIELD(Acotors), FIELD(AiActors), FIELD(FxActors), FIELD(UiFxs))
FIELDS(StatisticsDataObj, FIELD(statiActors), FIELD(statiFXActors), FIELD(statiAiActors), FIELD(statiUIFxs))
