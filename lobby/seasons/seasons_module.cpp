#include "lobby/seasons/seasons_module.h"
#include "core/app/universe_classes.h"
#include "lobby/seasons/ladder_seasons.h"

void RegisterSeasons() { UniverseClasses::AddData<LadderSeasonDataMgr>("LadderSeasonDataMgr"); }
