#pragma once
#include "core/app/universe_parts.h"
#include "engine/routine.h"
#include "lobby/rooms/room.h"

namespace GameMsg {
struct LocalBSInfoRecv;
}   // namespace GameMsg

class WebTask;

namespace MobaRoom {
// Counts down while the players of the current room choose their heroes, then goes from the lobby to the
// battle. Also handles the screens' requests that belong to no single room, such as links into rooms.
class RoomBusiness final : public BaseSceneBusiness, public IUpdate {
public:
    void OnUpdate(float elapse) override;

private:
    void OnStart() override;

    void OnEnterBsReady();
    void ReopenChoice(const Room& room);
    void EnterBS(Room& room, int elapsed);
    void EnterObserve(const Room& room);

    void OnBackPagePanel(const std::string& name);
    void OnExitBackView();
    void OnBackArenaInfo();
    void OnOperationRoomByLink(const std::string& link);
    void OnRefloatTeammatesReconnect();
    void OnRequestCancelMatch();
    void OnRequestExitTeamingRoom();
    void ExitTeamingRoom();
    void OnCSRoomCreate();
    void OnReentry();
    void OnResponseCall(WebTask& task);

    // Starts a battle on this device with what the lobby has sent about the players. If the lobby couldn't,
    // the request is repeated.
    void OnLocalBattleInfo(const GameMsg::LocalBSInfoRecv& answer);
    static Routine TryRequestAgain(int code, int tryCount);

    std::int64_t startTime_ = 0;   // of the current stage, by the lobby's clock
    bool isCountingDown_ = false;
    bool isEnterBS_ = false;   // the countdown has ended: the battle starts as soon as its server is known
    std::string roomURL_;
    int tryCount_ = 0;
};
}   // namespace MobaRoom
