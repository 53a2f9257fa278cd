#pragma once
#include "lobby/chat/chat_data.h"
#include "lobby/profile/heads.h"
#include "lobby/profile/society.h"

// A message as the lobby pushes it to a channel, a legion or a friend. Who has written it is known from then
// on.
template <class Push> ChatData MessageOf(const Push& push) {
    ChatData message;
    message.uid = *push.Uid;
    message.name = *push.Name;
    message.content = *push.Content;
    message.time = push.Time;
    message.lookFace = HeadId(push);
    message.headBox = push.HeadFrame;
    message.level = push.Level;
    message.vipLev = push.VipLev;
    message.headgear = push.Headgear;
    if (ChatType(push.Flag) != ChatType::SYSTEM) {
        const Ref<SocietyInfo> known = SocietyHelp::CreateSociety(message.uid);
        known->Nameplate.Sex = push.Sex;
        known->Type = SocietyType(push.Auth);
    }
    return message;
}
