#pragma once

// Shared by the buttons that lead into battle.
struct RoomEntry {
    // Whether the player can enter a room now. If not, the player has been asked what to do with the current
    // one, or told that a match is being looked for.
    static bool IsCanCreateRoom();
    static void CreateFireMatch();   // if it is open
};
