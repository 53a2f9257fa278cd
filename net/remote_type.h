#pragma once
#include <cstdint>

// The kinds of connections. The client has at most one of each, except SEVER_STATUS.
enum class RemoteType : std::int32_t {
    UNKNOWN,
    COMBAT,                  // to the battle server
    LOBBY,                   // to the lobby server
    LOGIN,                   // to the login server of the chosen game server
    WATCH,                   // a battle watched from downloaded frames
    AUX_PING,                // a second way to the battle server, to measure it
    NETTEST,                 // the network test of the settings
    SIMULATE_LOBBY,          // to the lobby on this device, for battles without a network
    SIMULATE_LOBBY_BATTLE,   // from the lobby on this device to the local battle server
    SIMULATE_LOBBY_CLIENT,   // from the lobby on this device to the client
    PLAY_LOBBY,              // PLAY_…: connections of a record that is being played
    PLAY_COMBAT,
    PLAY_LOGIN,
    SEVER_STATUS,   // asks a game server how busy it is
};
