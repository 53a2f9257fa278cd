#pragma once
#include "lobby/rooms/room.h"

namespace MobaRoom {
// Hides what a room shows on all pages: its bars, and the question whether to accept a match.
void HideRoomWindows();

// Shows the screen for the current room's state, and closes the previous one.
class RoomFSMViewController final : public RoomViewController {
public:
    void OnEnable() override;

private:
    void OnFSMStateViewIdle(const RoomFSMArgs& args);
    void OnFSMStateViewTeaming(const RoomFSMArgs& args);
    void OnFSMStateViewMatching(const RoomFSMArgs& args);
    void OnFSMStateViewConfirmMatch(const RoomFSMArgs& args);
    void OnFSMStateViewSelectHero(const RoomFSMArgs& args);
    void OnFSMStateViewEnterBS();
    void SetFSMViewPanel();
    bool HasOneSeat() const;

    std::string teamingPanelName_;   // the room's own screen
};
}   // namespace MobaRoom
