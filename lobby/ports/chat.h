#pragma once
#include "base/notifier.h"
#include "core/app/port.h"
#include <string>
#include <vector>

// TODO(chat): asked of it, see core/app/port.h.
namespace Ports {
enum class EChatTabType { None, Public, WorldChannel, Friend, Legion, Room };
// A line of the chat, in LOBBY_CHAT_REFRESH and the events beside it.
struct ChatData {
    EChatTabType tabType{};
    bool qjTalk = false;              // a voice message
    std::string name, content, uid;   // the name and uid of who wrote it
};
PORT(ChatManager, SetBroadNumber, void(int));   // how often the player may speak to everybody
PORT(ChatManager, GetRoomUnreadNum, int());
PORT(ChatManager, GetLegionUnreadNum, int());
PORT(ChatManager, ClearTypeAhead, void());
PORT(ChatManager, customFlagString, std::string());   // of a link in the line that the player writes; empty: none
PORT(QJChatManager, IsVoipOpened, bool());            // the room's voices are heard
PORT(QJChatManager, IsMicrophoneOpened, bool());
PORT(PublicChatDataMgr, CurChannelId, int());   // below 1: none
PORT(PublicChatDataMgr, GetPublicUnreadNum, int());

PORT(PrivateChatDataMgr, GetChatData, Ref<Object>(const std::string& uid));   // none: nothing was said
PORT(PrivateChatDataMgr, GetDataByIndex, Ref<Object>(const std::string& uid, int index));
PORT(PrivateChatDataMgr, GetCurrentFriendUnreadNum, int(const std::string& uid));
PORT(PrivateChatDataMgr, GetLastTime, std::int64_t(const std::string& uid));   // of the last message
PORT(PrivateChatDataMgr, GetFriendMessageSum, int());
PORT(PrivateChatDataMgr, GetFriendChatRedPointState, bool(const std::string& uid));
PORT(ChatModel, RefreshAllFriendUnReadNum, void());
PORT(ChatModel, AllFriendUnreadNum, TSimpleNotifier<int>*());

PORT(ChatTools, CheckChatString, std::string(const std::string& text));   // without what nobody may say
PORT(ChatTools, CheckChatStringDes, std::vector<std::string>(const std::string& text));   // the refused words
PORT(SensitiveWord, GetContainsFilterChar, std::vector<std::string>(const std::string& text));

// How to log in to the voice service, in QJCAHT_LOGIN_INIT; the first two are enciphered.
struct GVoiceInfoArgs {
    std::string appId, appKey, url;
};
}   // namespace Ports
