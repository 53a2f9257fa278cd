#pragma once

class CoreUtil;

namespace MobaRoom {
// What the buttons of the lobby's main screen do that start a game: each makes a room of its kind, or opens
// the screen on which the player chooses further.
struct RoomEntryHelper {
    static void CreateMatchSingleRoom();
    static void Create5V5MatchRoom();
    static void CreateMatchRankRoom(CoreUtil& core);
    static void CreateMoreRoom(CoreUtil& core);
    static void CreateCustomRoom();
    static void CreateAiRoom();
    static void CreateMatch1V1Room();
    static void CreateMatch1V1CreateAndMatch();   // and look for an opponent at once
};
}   // namespace MobaRoom
