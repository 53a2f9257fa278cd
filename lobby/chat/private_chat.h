#pragma once
#include "core/app/universe_parts.h"
#include "lobby/chat/chat_data.h"
#include <deque>
#include <map>
#include <set>

// What the player and somebody else have said to each other: the latest messages.
class FriendChatData {
public:
    static constexpr std::size_t most = 30;

    int Count() const { return int(chatData_.size()); }
    bool HasChatData() const { return !chatData_.empty(); }
    ChatData* GetDataByIndex(int index);   // the oldest is 0; null: there is none
    std::int64_t GetLastTime() const { return HasChatData() ? chatData_.back().time : 0; }
    int ReadSum() const;   // how many the player hasn't read
    void ResetReadSum();
    bool Has(const ChatData& message) const;   // it came before
    ChatData& AddChatData(ChatData message);

private:
    std::deque<ChatData> chatData_;
};

// All that was said in private, by the other one's uid.
class PrivateChatDataMgr : public TDataSingleton<PrivateChatDataMgr>, public IClear {
public:
    FriendChatData* GetChatData(const std::string& uid);   // null: nothing was said
    int GetCurrentFriendUnreadNum(const std::string& uid);
    bool GetFriendChatRedPointState(const std::string& uid) { return GetCurrentFriendUnreadNum(uid) > 0; }
    std::int64_t GetLastTime(const std::string& uid);   // of the last message; 0: there is none
    int GetFriendMessageSum() const;                    // that the player hasn't read, of all his friends

    ChatData& AddChatData(const std::string& uid, ChatData message);
    // A spoken one that has just come from there. Null, with a line in the log: nobody knows him.
    ChatData* AddVoice(const std::string& uid, const std::string& audioPath, int seconds, std::int64_t time);
    bool ClearReadSum(const std::string& uid);   // false: nothing was said
    void RemoveFriendChatData(const std::string& uid) { friendChatList_.erase(uid); }
    void Clear() override {}                    // who logs in again finds what he has talked about
    void BelongTo(const std::string& player);   // another one finds nothing

protected:
    void OnUnload() override { friendChatList_.clear(); }

private:
    std::string owner_;
    std::map<std::string, FriendChatData> friendChatList_;
};

// Sends what the player writes to his friends, shows it once the lobby has taken it, and takes in what they
// write. Friends are told what he has read.
class PrivateChatBusiness final : public BaseSceneBusiness, public IUpdate {
public:
    void OnUpdate(float elapse) override;

private:
    void OnStart() override;
    void OnPlayer(const std::string& uid, const std::string&);
    void OnPrivateChatSend(const SendChatDataArgs& message);
    void OnPrivateChatReceive(const EventArg& message);
    void OnUnreadPrivateChatReceive(const std::vector<ChatData>& messages);
    void ClearCurrentFriendUnreadNum(const std::string& uid);
    void OnSelectedFriend(const std::string& uid, const std::string& last);
    void OnSetReadContent(const std::string& uid);
    void OnSetReadUID(const std::string& uid) { setReadUid_.insert(uid); }
    void OnDelFriendRefresh(const std::string& uid);
    void OnFriendAdded();
    void Take(ChatData message);

    std::set<std::string> setReadUid_;      // whose messages were read since the last frame
    std::string curMessage_, curSendUid_;   // what the player said last, and to whom
};
