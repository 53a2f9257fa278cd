#pragma once
#include "lobby/players/user_message.h"
#include "protocol/messages/room_types.h"
#include "protocol/messages/teammate_catching.h"

// Arguments of events raised by messages of rooms, where the message itself would contain too much. The
// comment behind each struct names its events.

struct VoicedChatArgs {   // QJCHAT_ENTER_VOIP_CONFERENCE, QJCHAT_EXIT_..., QJCHAT_RECONNECT_...
    std::string Conferenceid;
    std::int64_t Roomid = 0;
};

struct LobbyBPReqSwapArgs {   // PUSH_BPReqSwapHero
    std::string reqID, targetID;
    int time = 0;     // seconds to answer
    int data1 = -1;   // how often the sender wins with the other player's hero, in percent; -1: unknown
};

struct InviteGameData final : IUserMessageData {   // ROOM_INVITEGAME, RefloatInviteGame
    std::int64_t roomId = 0;
    std::string uid, name;   // the inviting player
    std::string password, roomsid;
    MobaRoom::RoomType type{};   // of the room
    int MaxPlayerNum = 0;
    enum InviteType { Normal, RefloatTeammates } inviteType = Normal;

    MessageType MsgType() const override { return InviteGame; }
    const std::string& MsgID() const override { return uid; }
    const std::string& MsgName() const override { return name; }
    std::string GetMessageTitle() const override;
    std::string GetMessageContext() const override;
    void ConfirmMessage() const override;   // the player accepts
    void RefuseMessage() const override;    // notifies the inviting player
};

struct RefloatTeammatesArgs {   // CatchTeammatesSuccess
    enum RefloatType { None, AI, RealRole } Type = None;
    std::vector<int> AIMates;   // their numbers, as in RefloatTeammatesData::NpId
    GameMsg::Records<GameMsg::_MateInfo> RoleMates;
};
