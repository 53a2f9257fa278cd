#include "net/battle/combat_msg_sender_filter.h"
#include "protocol/messages/battle_login.h"
#include "protocol/messages/battle_msg_proto.h"

using namespace GameMsg;

bool CombatMsgSenderFilter::FilterMsg(const Outgoing& message, std::uint32_t) {
    if (message.id == EGameMsgProto::_MSG_LOGIN_GS) {
        MsgLoginGS step;
        step.Deserialize(message.body);
        authed_ |= step.Action == MsgLoginGS::ACTION_DONE;   // the last step of the login
        return false;
    }
    if (message.id == EGameMsgProto::_MSG_USERTOKEN) {   // the first step of the login
        authed_ = false;
        return false;
    }
    return !authed_;
}
