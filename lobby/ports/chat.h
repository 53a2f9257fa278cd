#pragma once
#include "core/app/port.h"
#include <string>

// Ports to the voice chat in rooms, see core/app/port.h.
namespace Ports {
PORT(QJChatManager, IsVoipOpened, bool());   // the player hears the room's voices
PORT(QJChatManager, IsMicrophoneOpened, bool());
PORT(QJChatManager, IsMuteUser, bool(const std::string& uid));               // the player has muted that user
PORT(QJChatManager, SetUserMute, void(const std::string& uid, bool mute));   // takes effect once they join

// The login data for the voice service, in QJCHAT_LOGIN_INIT. appId and appKey are encrypted.
struct GVoiceInfoArgs {
    std::string appId, appKey, url;
};

// Mutes or unmutes a user for the player, in QJCHAT_VOIP_MUTE_USER.
struct OperateMuteArgs {
    std::string gUid;   // the user's
    bool isMute = false;
};
}   // namespace Ports
