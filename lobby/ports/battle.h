#pragma once
#include "core/app/port.h"
#include "core/app/scene_types.h"
#include <cstdint>
#include <optional>
#include <string>

// The lobby's ports to battles, see core/app/port.h.
namespace Ports {
struct MapData {
    std::string MapName, MapDesc;   // in the player's language
    std::string LobbyMapPath;       // its picture
};

PORT(MapDataMgr, GetTerrainData, std::optional<MapData>(int map));   // of a MapId
PORT(RecordFileTools, LessenCompressSize, void());   // packs records in smaller parts from now on
PORT(BattleNoticeDataMgr, IsShown, bool());          // a notice to all players of the battle is visible
PORT(BattleTrainingHelper, ExitTraining, void());    // the player leaves a lesson

// Watching.
struct PlayBattleData {   // WITNESS_BATTLE_PLAY
    std::int64_t roomId = 0;
    std::string lookPlayerUid;   // the player to follow
};
}   // namespace Ports
