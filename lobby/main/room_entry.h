#pragma once

// What the buttons that lead into battle have in common.
struct RoomEntry {
    // Whether the player may go into a room now. Else he has been asked what becomes of the one that he is
    // in, or told that a match is being looked for.
    static bool IsCanCreateRoom();
    static void CreateFireMatch();   // if that is open
};
