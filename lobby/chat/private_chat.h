#pragma once
#include "core/app/universe_parts.h"
#include "lobby/chat/chat_data.h"
#include <deque>
#include <map>
#include <set>

// The latest messages between the player and one other player.
class FriendChatData {
public:
    int Count() const { return int(chatData_.size()); }
    bool HasChatData() const { return !chatData_.empty(); }
    ChatData* GetDataByIndex(int index);   // 0 is the oldest; null if there is none
    std::int64_t GetLastTime() const { return HasChatData() ? chatData_.back().time : 0; }
    int ReadSum() const;   // number of unread messages
    void ResetReadSum();
    bool Has(const ChatData& message) const;   // already received
    ChatData& AddChatData(ChatData message);

private:
    std::deque<ChatData> chatData_;
};

// All private chats, by the other player's uid.
class PrivateChatDataMgr : public TDataSingleton<PrivateChatDataMgr>, public IClear {
public:
    FriendChatData* GetChatData(const std::string& uid);   // null if there is none
    int GetCurrentFriendUnreadNum(const std::string& uid);
    bool GetFriendChatRedPointState(const std::string& uid) { return GetCurrentFriendUnreadNum(uid) > 0; }
    std::int64_t GetLastTime(const std::string& uid);   // of the last message; 0 if there is none
    int GetFriendMessageSum() const;                    // unread messages from all friends

    ChatData& AddChatData(const std::string& uid, ChatData message);
    // Adds a voice message that has just arrived. Null and logged if its sender is unknown.
    ChatData* AddVoice(const std::string& uid, const std::string& audioPath, int seconds, std::int64_t time);
    bool ClearReadSum(const std::string& uid);   // false if there is no chat
    void RemoveFriendChatData(const std::string& uid) { friendChatList_.erase(uid); }
    void Clear() override {}                     // kept for the next login
    void SetPlayer(const std::string& player);   // clears the chats if it is another player

protected:
    void OnUnload() override { friendChatList_.clear(); }

private:
    std::string owner_;
    std::map<std::string, FriendChatData> friendChatList_;
};

// Sends the player's messages to friends, shows them once the lobby has accepted them, and receives those of
// friends. Tells friends which of their messages were read.
class PrivateChatBusiness final : public BaseSceneBusiness, public IUpdate {
public:
    void OnUpdate(float elapse) override;

private:
    void OnStart() override;
    void OnPlayer(const std::string& uid);
    void OnPrivateChatSend(const SendChatDataArgs& message);
    void OnPrivateChatReceive(const EventArg& argument);
    void OnUnreadPrivateChatReceive(const std::vector<ChatData>& messages);
    void OnChatRead(const std::string& uid);
    void OnSelectedFriend(const std::string& uid);
    void OnSetReadContent(const std::string& uid);
    void OnSetReadUID(const std::string& uid) { setReadUid_.insert(uid); }
    void OnDelFriendRefresh(const std::string& uid);
    void OnFriendAdded();
    void AddMessage(ChatData message);

    std::set<std::string> setReadUid_;      // senders whose messages were read since the last frame
    std::string curMessage_, curSendUid_;   // the player's last message, and its recipient
};
