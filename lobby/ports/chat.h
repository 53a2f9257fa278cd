#pragma once
#include "core/app/port.h"
#include <string>

// Asked of the voices in rooms, see core/app/port.h.
namespace Ports {
PORT(QJChatManager, IsVoipOpened, bool());   // the room's voices are heard
PORT(QJChatManager, IsMicrophoneOpened, bool());
PORT(QJChatManager, IsMuteUser, bool(const std::string& uid));   // the player doesn't hear him there
PORT(QJChatManager, SetUserMute, void(const std::string& uid, bool mute));   // once he joins

// How to log in to the voice service, in QJCHAT_LOGIN_INIT; the first two are enciphered.
struct GVoiceInfoArgs {
    std::string appId, appKey, url;
};

// Whose voice the player doesn't want to hear, or does again; in QJCHAT_VOIP_MUTE_USER.
struct OperateMuteArgs {
    std::string gUid;   // his uid
    bool isMute = false;
};
}   // namespace Ports
