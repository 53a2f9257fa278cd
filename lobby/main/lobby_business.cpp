/*
 * Prepares the lobby whenever its scene starts. Rooms of a local server are marked invalid first
 * and then removed, so the later step that returns the player to a room sees a cleaned list. That
 * list, held by RoomMgr, is the state these steps share. A share link isn't opened during the
 * start itself but when the reconnect event arrives.
 */
#include "lobby/main/lobby_business.h"
#include "core/app/core_util.h"
#include "core/app/events.h"
#include "core/app/user_info_manager.h"
#include "core/events/ui_event_manager.h"
#include "core/start/game_app.h"
#include "core/ui/ui_root.h"
#include "lobby/guide/novice_guide_manager.h"
#include "lobby/ports/offline.h"
#include "lobby/records/battle_statistics.h"
#include "lobby/records/personal_records.h"
#include "lobby/rooms/room_mgr.h"
#include "lobby/training/training_state.h"
#include "net/recovery/events.h"
#include "platform/device/device.h"

static MobaRoom::RoomMgr& Rooms() { return MobaRoom::RoomMgr::Instance(); }

void LobbyBusiness::OnStart() {
    TryCloseLocalServer();
    ClearInvalidRoom();
    if (const Canvas& ui = UIRoot::Instance().GetCanvas(); ui.camera) ui.camera->clearColor = true;
    SetSceneDefaultView();
    CheckRoomTargetView();
    BattleStatisticsManager::Instance().Clear();
    LobbyPersonalRecordsMgr::Instance().Clear();
    Listen<&LobbyBusiness::TryOpenShareLink>(LobbyEvent::LOBBY_LOGIN_Reconnect);
}

void LobbyBusiness::TryCloseLocalServer() {
    namespace Server = Ports::LocalServerMgr;
    const bool running = Server::Running();   // a lesson's server may have stopped already
    // Rooms are only marked while the list is being walked. ClearInvalidRoom removes them, so it
    // has to run after this method.
    for (const auto& room : Rooms().AllRoom())
        if (room->IsLocalBSRoom() || (running && room->RoomInfo->LocalBs == 1))
            room->RoomInfo->States = MobaRoom::RoomStates::Invalid;
    Server::StopServer();   // the next lesson starts it again
}

void LobbyBusiness::ClearInvalidRoom() {
    Rooms().ClearRoomInfo();
    Rooms().RemoveRoom(MobaRoom::RoomStates::Invalid);
    Rooms().SetLastIndexToCurRoom();
}

// After a lesson, the player goes on with the next one.
void LobbyBusiness::SetSceneDefaultView() {
    // Read before the next line overwrites it with Root.
    const SceneType last = GameApp::Instance().LastBattleType();
    GameApp::Instance().SetLastBattleType(SceneType::Root);   // the next battle may end before it has begun
    // The first battle counts as training only once the guide is finished; until then the main
    // screen opens after it.
    const bool continuesTraining =
        TrainingStateHelper::IsTrainingScene(last) &&
        (!SceneHelper::IsFirstBattle(last) || NoviceGuideManager::IsGuideFinished());
    Core().UI().Show(continuesTraining ? "LobbyTrainingPanel" : "LobbyMainNewPanel");
    Core().UI().Show("AutoHideableRaycastPanel");
}

void LobbyBusiness::CheckRoomTargetView() {
    if (!Rooms().HaveFromBattleRoom()) return;
    if (const auto room = Rooms().CurRoom()) {
        const MobaRoom::RoomStates state = room->RoomInfo->States;
        room->SetRoomStates(MobaRoom::RoomStates::Idle);   // the new state may have gone unnoticed
        // Going from Idle back to, say, Teaming makes this a change even though the room already
        // had that state.
        room->SetRoomStates(state);
    } else
        GameLogging::Error("Can't return the player to their room after a battle: there is no current room");
}

void LobbyBusiness::TryOpenShareLink() {
    if (!NoviceGuideManager::IsGuideFinished()) return;
    auto& run = UserInfoManager::Instance().RunAppInfo;
    const bool inside = run.IsRun();
    const std::string link = inside ? run.uri : Device::Instance().GetUri();
    if (link.empty()) return;
    Raise(RoomEventDefine::ROOM_ENTER_ROOM_BY_OUT_LINK, link);
    // Both sources are emptied, or the next reconnect would open the same link again. While the
    // guide is unfinished the method returns earlier, so the link is kept.
    run.uri.clear();
    Device::Instance().ClearUri();
}
