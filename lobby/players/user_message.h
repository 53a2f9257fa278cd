#pragma once
#include "base/object.h"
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
