#pragma once
#include "lobby/actors/lobby_skills.h"
#include "lobby/chat/chat_channel.h"
#include "protocol/messages/room_types.h"

enum class ERuleType : int;

namespace MobaRoom {
// What rooms can do: see room_creators.cpp.
enum class RoomKind { None, Custom, Match, FireMatch, Tournament, CustomTournament, OnDevice };

// What players see of a mode, and what its rooms can do; how it is played is in protocol/mode_rules.h. Texts
// are given by their keys.
struct Mode {
    RoomType type = RoomType::NONE;
    RoomKind kind = RoomKind::None;
    const char* panel = "";   // the room's screen; ranked teams have one for each size
    const char* acceptPanel = "LobbyMatchSurePanel";   // where players accept a match
    // `invitation`: {0} is the inviting player.
    const char* name = "";
    const char* teaming = "";
    const char* matching = "";
    const char* invitation = "Lobby.Message.InviteGame.Custom";
    const char* share = "Room.ShareRoomInfo";   // start of the line in the public chat
    SelectTalentType talents = SelectTalentType::All;
    eChatChannelType chat = eChatChannelType::CustomRoom;
    ERuleType rule{};   // 0: no rules to explain
    bool hasLaneChoice = false;
};

std::span<const Mode> Modes();
const Mode& ModeOf(RoomType type);             // an empty one if the type has no mode
bool IsRoomScreen(const std::string& panel);   // whether a mode has this room screen
}   // namespace MobaRoom
