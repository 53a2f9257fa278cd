#pragma once
#include "base/subscriptions.h"
#include "core/app/universe_parts.h"
#include "engine/routine.h"
#include "lobby/rooms/room.h"

class WebTask;

namespace MobaRoom {
// Counts down while the current room chooses its heroes, and then goes from the lobby to the battle. It also
// answers the screens' requests that belong to no single room, such as links into rooms.
class RoomBusiness final : public BaseSceneBusiness, public IUpdate {
public:
    void OnUpdate(float elapse) override;

private:
    void OnStart() override;

    void OnEnterBsReady();
    void EnterBS(Room& room, int elapsed);
    void EnterObserve(const Room& room);

    void OnBackPagePanel(const EventArg& panel);
    void OnExitBackView();
    void OnBackArenaInfo();
    void OnOperationRoomByLink(const EventArg& text);
    void OnRefloatTeammatesReconnect();
    void OnRequestCancelMatch();
    void OnRequestExitTeamingRoom();
    void ExitTeamingRoom();
    void OnCSRoomCreate();
    void OnReentry();
    void OnResponseCall(WebTask& task);

    // The battle is to run on this device. The lobby tells what that takes of the players; when it can't, it
    // is asked again.
    void OpenLocalBsServer(const EventArg& answer);
    static Routine TryRequestAgain(int code, int tryCount);

    std::int64_t startTime_ = 0;   // of the present stage, by the lobby's clock
    bool isSelectHero_ = false;    // counting
    bool isEnterBS_ = false;       // the countdown has ended: to the battle as soon as its server is known
    std::string CSRoomURL_;
    int tryCount_ = 0;
};
}   // namespace MobaRoom
