#pragma once
#include "core/app/port.h"
#include <string>

struct ChatData;

// TODO(chat): asked of the public and private ones and of voice, see core/app/port.h.
namespace Ports {
PORT(PublicChatDataMgr, CurChannelId, int());   // below 1: none
PORT(PublicChatDataMgr, GetPublicUnreadNum, int());
PORT(PublicChatDataMgr, GetPubChatDataByIndex, ChatData*(int index));   // null: there is none

PORT(PrivateChatDataMgr, GetChatData, Ref<Object>(const std::string& uid));   // none: nothing was said
PORT(PrivateChatDataMgr, GetDataByIndex, Ref<Object>(const std::string& uid, int index));
PORT(PrivateChatDataMgr, GetCurrentFriendUnreadNum, int(const std::string& uid));
PORT(PrivateChatDataMgr, GetLastTime, std::int64_t(const std::string& uid));   // of the last message
PORT(PrivateChatDataMgr, GetFriendMessageSum, int());
PORT(PrivateChatDataMgr, GetFriendChatRedPointState, bool(const std::string& uid));
PORT(QJChatManager, IsVoipOpened, bool());   // the room's voices are heard
PORT(QJChatManager, IsMicrophoneOpened, bool());

// How to log in to the voice service, in QJCAHT_LOGIN_INIT; the first two are enciphered.
struct GVoiceInfoArgs {
    std::string appId, appKey, url;
};

// Whose voice the player doesn't want to hear, or does again; in QJCHAT_VOIP_MUTE_USER.
struct OperateMuteArgs {
    std::string gUid;   // his uid
    bool isMute = false;
};
}   // namespace Ports
