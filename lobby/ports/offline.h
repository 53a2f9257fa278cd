#pragma once
#include "base/event_arg.h"
#include "core/app/port.h"
#include "core/app/scene_type.h"
#include "protocol/messages/device_rooms.h"
#include <string>

struct TrainingPlayerInfo;

// Ports to battles on this device (battle/offline/), see core/app/port.h.
namespace Ports {
PORT(LocalServerMgr, Running, bool());   // the battle server on this device is running
PORT(LocalServerMgr, StopServer, void());
// For the real lobby, once it is connected.
PORT(LocalServerMgr, AddLSCommand, void(int message, const Ref<GameMsg::Message>& content));
PORT(LocalServerMgr, EnterTrainingRoom, void(SceneType scene));   // starts that training
PORT(LocalServerMgr, EnterHeroPractice, void(const TrainingPlayerInfo& own, const TrainingPlayerInfo& enemy));
PORT(LocalServerMgr, EnterMatch, void(const TrainingPlayerInfo& own));   // against computer players
PORT(LocalServerMgr, IsNeedSkipGuide, bool());   // the guide's battles have failed on this device
PORT(LocalServerMgr, RecordSkipNewbieGuide, void(int step));
PORT(LocalServerMgr, ResetData, void());   // forgets earlier failures
PORT(LocalServerMgr, CreateBSClientMatchRoom, void(const Ref<GameMsg::MatchRoomEnterRequset>& room));
PORT(SimulateLobbyMapDataMgr, HasMapData, bool(std::int64_t roomId));

// The lobby on this device. `key` is the client's connection to it.
PORT(SimulateLobbyEventManager, RaiseEvent,
     void(int event, const std::string& key, const EventArg& argument));

struct SimulateLobbyEventDefine {
    static constexpr int SIMULATE_LOBBY_TRAINING_ROOM = 50001,   // SimulateLobbyRoomArgs
        SIMULATE_LOBBY_FIRSTMATCH_ROOM = 50007;                  // the MatchRoomEnterRequset
    // Messages of the battle server, passed on as they are.
    static constexpr int SIMULATE_LOBBY_INS_RET = 50002, SIMULATE_LOBBY_USER_TOKEN_RET = 50003,
                         SIMULATE_LOBBY_GS_LOAD = 50004, SIMULATE_LOBBY_INS_END = 50005,
                         SIMULATE_LOBBY_BATTLE_RESULT = 50006, SIMULATE_LOBBY_INS_TYPE = 50008;
};

struct SimulateLobbyRoomArgs {
    enum ActionType { NoAction, Create } Action = NoAction;
    int InstanceID = 0;
    std::string Password;
    enum RoomType { None, Custom_5V5, TeamMatch_PVP_5V5, TeamMatch_PVE, Teaching_5V5, Training } Type = None;
    bool IsGuide = false;
};
}   // namespace Ports
