#pragma once
#include "lobby/players/player_look.h"

// A player in a ranking.
struct RankedPlayer : PlayerLook {
    std::string uid;
    int rank = 0;   // starting at 1; below that: none
    int level = 0;
    bool isNull = false;   // there is no data to show

    bool IsMe() const;

    // Reads a message's entry. Friends' entries only have an id, and the local player's not even that: the
    // client fills in what it knows.
    template <class Entry> void TakePlayer(const Entry& entry) {
        if constexpr (requires { entry.LookFace; }) {
            uid = *entry.RoleId;
            SetLook(Of(entry));
        } else if constexpr (requires { entry.RoleId; }) {
            TakeKnownPlayer(*entry.RoleId);
        } else {
            TakeOwnData();
        }
        if constexpr (requires { entry.Level; }) level = entry.Level;
    }

    void TakeKnownPlayer(const std::string& player);   // unknown players have no name
    void TakeOwnData();
};
