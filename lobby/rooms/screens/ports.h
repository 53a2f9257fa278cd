#pragma once
#include "core/app/port.h"
#include "core/app/scene_types.h"
#include <optional>
#include <string>

// What the screens of rooms ask of features that aren't built yet; see core/app/port.h. Each is named as the
// feature names it. Whoever builds the feature calls it in place of the port, which then goes.
namespace RoomSources {
#define PORT(module, operation, ...)                                                                         \
    static inline Port<__VA_ARGS__> operation { #module "." #operation }

// TODO(battle/scene)
struct MapData {
    std::string MapName, MapDesc;   // in the player's language
    std::string LobbyMapPath;       // its picture
};
struct MapDataMgr {
    PORT(MapDataMgr, GetTerrainData, std::optional<MapData>(SceneType));   // the first map of that scene
};

// TODO(friends/catching)
struct CaughtMate {
    std::string Name;
    int LookFace = 0;
};
struct RefloatTeammatesMgr {
    PORT(RefloatTeammatesMgr, CurInviteeUid, std::string());   // who was invited last; empty: nobody
    PORT(RefloatTeammatesMgr, TryGetCaughtMate, std::optional<CaughtMate>(const std::string& uid));
};

// TODO(lobby/teams)
struct TournamentSettingMsgMgr {
    PORT(TournamentSettingMsgMgr, TournamentId, int());   // of the one that runs; 0: none does
};
struct BattleTeamDataMgr {
    PORT(BattleTeamDataMgr, SpecialName, std::optional<std::string>(int cpStep));   // of that session
    PORT(BattleTeamDataMgr, GetMedal, std::optional<std::string>(int id));          // its picture
};
struct BattleTeamMsgMgr {   // LOBBYBATTLETEAM_MATCHLISTRESPONSE answers, with the tournament's id
    PORT(BattleTeamMsgMgr, QueryCustomMatchListMsg, void(int tournamentId));
};
struct BattleTeamMatchSessionMgr {
    PORT(BattleTeamMatchSessionMgr, HaveSteps, bool(int tournamentId));   // it has sessions to play in
};
#undef PORT
}   // namespace RoomSources
