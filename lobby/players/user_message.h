#pragma once
#include "base/object.h"
#include "engine/text/localization.h"
#include <functional>
#include <string>

// Somebody asks the player for an answer.
class IUserMessageData : public Object {
public:
    enum MessageType { DefaultType, MakeFriend, InviteGame, InviteCommunity, All };
    virtual MessageType MsgType() const = 0;
    virtual const std::string& MsgID() const = 0;   // of who asks, as are the next
    virtual const std::string& MsgName() const = 0;
    virtual std::string MsgContent() const { return ""; }   // in his own words
    virtual std::string GetMessageTitle() const = 0;
    virtual std::string GetMessageContext() const = 0;
    virtual void ConfirmMessage() const = 0;   // the player says yes
    virtual void UnConfirmMessage() const {}   // or no
};

// An invitation into a legion or a battle team.
struct CommunityInvitation final : IUserMessageData {
    std::string id;   // of who asks, and whereto
    std::string name, text;
    std::function<void(bool comes)> answer;

    MessageType MsgType() const override { return InviteCommunity; }
    const std::string& MsgID() const override { return id; }
    const std::string& MsgName() const override { return name; }
    std::string GetMessageTitle() const override { return LocalText("Lobby.Message.Invite"); }
    std::string GetMessageContext() const override { return text; }
    void ConfirmMessage() const override { answer(true); }
    void UnConfirmMessage() const override { answer(false); }
};
