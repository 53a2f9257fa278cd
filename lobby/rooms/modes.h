#pragma once
#include "core/app/scene_type.h"
#include "lobby/actors/lobby_skills.h"
#include "lobby/chat/chat_channel.h"
#include "net/messages/room_types.h"

enum class ERuleType : int;

namespace MobaRoom {
// What rooms can do: see room_creators.cpp.
enum class RoomKind { None, Custom, Match, FireMatch, Tournament, CustomTournament, OnDevice };

// What a mode of the game is; texts by their keys.
struct Mode {
    RoomType type = RoomType::NONE;
    RoomKind kind = RoomKind::None;
    SceneType scene = SceneType::Root;   // where it fights
    int map = 0;                         // 0: five against five, or what the room's creator wants
    const char* panel = "";              // of the room; ranked teams have others, by their size
    const char *name = "", *teaming = "", *matching = "",
               *invitation = "Lobby.Message.InviteGame.Custom",   // {0}: who invites
                   *share = "Room.ShareRoomInfo";                 // what the public chat's line begins with
    SelectTalentType talents = SelectTalentType::All;
    eChatChannelType chat = eChatChannelType::CustomRoom;
    ERuleType rule{};     // 0: nothing needs to be explained
    bool lanes = false;   // its players choose theirs
};

std::span<const Mode> Modes();
const Mode& ModeOf(RoomType type);             // one without anything, if there is none
bool IsRoomScreen(const std::string& panel);   // it is that of a mode
}   // namespace MobaRoom
