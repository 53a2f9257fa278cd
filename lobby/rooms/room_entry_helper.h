#pragma once

class CoreUtil;

namespace MobaRoom {
// What the buttons that start a game on the lobby's main screen do: each creates a room of its kind, or opens
// the screen with further choices.
struct RoomEntryHelper {
    static void CreateMatchSingleRoom();
    static void Create5V5MatchRoom();
    static void CreateMatchRankRoom(CoreUtil& core);
    static void CreateMoreRoom(CoreUtil& core);
    static void CreateCustomRoom();
    static void CreateAiRoom();
    static void CreateMatch1V1Room();
    static void CreateMatch1V1CreateAndMatch();   // and looks for an opponent immediately
};
}   // namespace MobaRoom
