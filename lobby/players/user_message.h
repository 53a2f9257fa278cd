#pragma once
#include "base/object.h"
#include "engine/text/localization.h"
#include <functional>
#include <string>

// A request from another player that needs an answer.
class IUserMessageData : public Object {
public:
    enum MessageType { DefaultType, MakeFriend, InviteGame, InviteCommunity, All };
    virtual MessageType MsgType() const = 0;
    virtual const std::string& MsgID() const = 0;   // the sender's, like the name
    virtual const std::string& MsgName() const = 0;
    virtual std::string MsgContent() const { return ""; }   // the sender's own words
    virtual std::string GetMessageTitle() const = 0;
    virtual std::string GetMessageContext() const = 0;
    virtual void ConfirmMessage() const = 0;   // the player accepts
    virtual void RefuseMessage() const {}      // the player refuses
};

// An invitation into a legion or a battle team.
struct CommunityInvitation final : IUserMessageData {
    std::string id;   // the sender, and the legion or team
    std::string name, text;
    std::function<void(bool accepts)> answer;

    MessageType MsgType() const override { return InviteCommunity; }
    const std::string& MsgID() const override { return id; }
    const std::string& MsgName() const override { return name; }
    std::string GetMessageTitle() const override { return LocalText("Lobby.Message.Invite"); }
    std::string GetMessageContext() const override { return text; }
    void ConfirmMessage() const override { answer(true); }
    void RefuseMessage() const override { answer(false); }
};
