#pragma once
#include "base/event_arg.h"
#include "base/notifier.h"
#include "core/app/port.h"
#include <string>

// What friends ask of features that aren't built yet; see core/app/port.h. Each is named as the feature names
// it. Whoever builds the feature calls it in place of the port, which then goes.
namespace FriendPorts {
#define PORT(module, operation, ...)                                                                         \
    static inline Port<__VA_ARGS__> operation { #module "." #operation }

// TODO(chat)
struct ChatData {
    PORT(ChatData, uid, std::string(const EventArg& message));   // who wrote it; empty: it is no message
};
struct PrivateChatDataMgr {
    PORT(PrivateChatDataMgr, GetChatData, Ref<Object>(const std::string& uid));   // none: nothing was said
    PORT(PrivateChatDataMgr, GetDataByIndex, Ref<Object>(const std::string& uid, int index));
    PORT(PrivateChatDataMgr, GetCurrentFriendUnreadNum, int(const std::string& uid));
    PORT(PrivateChatDataMgr, GetLastTime, std::int64_t(const std::string& uid));   // of the last message
};
struct ChatModel {
    PORT(ChatModel, RefreshAllFriendUnReadNum, void());
    PORT(ChatModel, AllFriendUnreadNum, TSimpleNotifier<int>*());
};

struct ChatTools {
    PORT(ChatTools, CheckChatString, std::string(const std::string& text));   // without bad words
};

// TODO(items)
struct PropStatusManager {
    PORT(PropStatusManager, IsBanned, bool());   // the player may not chat
};

// TODO(runes)
struct RuneShareMgr {
    PORT(RuneShareMgr, ClearOpenPanel, void());   // IsRuneShareOpenPanel: a rune page isn't shared any more
};

// TODO(friends/catching)
struct RefloatTeammatesMgr {
    // Whether a caught mate was praised and asked to be a friend in one go; not any more after this.
    PORT(RefloatTeammatesMgr, TakeAppaiseAndFriend, bool());
    PORT(RefloatTeammatesMgr, TakeIsAppaiseAndFocusVa, bool());   // praised, and followed as a voice actor
};
#undef PORT
}   // namespace FriendPorts
