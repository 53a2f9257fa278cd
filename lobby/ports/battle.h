#pragma once
#include "core/app/port.h"
#include "core/app/scene_types.h"
#include <cstdint>
#include <optional>
#include <string>

// What the lobby asks of battles, see core/app/port.h.
namespace Ports {
struct MapData {
    std::string MapName, MapDesc;   // in the player's language
    std::string LobbyMapPath;       // its picture
};
PORT(MapDataMgr, GetTerrainData, std::optional<MapData>(SceneType));   // the first map of that scene
PORT(RecordFileTools, LessenCompressSize, void());   // records may take half the room from now on
PORT(BattleNoticeDataMgr, IsShown, bool());          // a battle tells everybody something
PORT(BattleTrainingHelper, ExitTraining, void());    // the player leaves a lesson

// Watching.
struct PlayBattleData {   // WITNESS_BATTLE_PLAY
    std::int64_t roomId = 0;
    std::string lookPlayerUid;   // whom to follow
};
PORT(RefereeManager, currRefereeSummonerId, std::string());
}   // namespace Ports
