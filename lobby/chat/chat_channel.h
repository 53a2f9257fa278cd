#pragma once
#include "base/timer.h"
#include "core/events/event_with.h"
#include "lobby/chat/chat_data.h"
#include <deque>

// Kinds of chats. Rooms have no chat of the kinds from BP_Rank on: they use one of the others.
enum class eChatChannelType : int {
    None,
    CustomRoom,
    Match5V5Room,
    MatchAI5V5Room,
    RankRoom,
    CustomSingle,
    MatchSingle,
    Legion,
    BattleTeam,
    BattleWorld,
    BP_Rank,
    BP_Custom,
    Match1V1,
    Custom1V1,
    Competition,
    CompetitionBp,
    CpCustom,
    CpCustomBp,
    FireMatch5V5
};

// A line of a battle's chat, carried by BATTLE_CHAT_RECEIVE, BATTLE_CHAT_LOG and BATTLE_CHAT_REFRESH.
struct BattleChatData {
    eChatChannelType type = eChatChannelType::BattleTeam;   // or BattleWorld
    int fromUserid = 0;                                     // the speaker's hero
    std::string fromName, content;
};

// What the player wants to say in a battle's chat, carried by BATTLE_CHAT_SEND.
struct BattleChatArgs {
    eChatChannelType type = eChatChannelType::None;
    std::string content;
    mutable bool refused = false;   // wasn't sent
};

// One chat: its latest messages, and how soon the player may write again.
class ChatChannel : public Object {
public:
    struct Kind {
        eChatChannelType type;
        int interval;                   // seconds between two messages from the player
        EventWith<int> cooldownEvent;   // carries the seconds left
        std::size_t maxMessages = 30;
        bool (*send)(const std::string& content);   // false: nobody to send it to
        bool unfiltered = false;                    // forbidden words stay visible
    };

    ChatChannel(const Kind& kind, std::int64_t id) : kind_(kind), id_(id) {}
    ~ChatChannel() override { StopChatCD(); }

    eChatChannelType GetChannelType() const { return kind_.type; }
    std::int64_t GetId() const { return id_; }
    bool SendMessage(const std::string& content);   // false if it wasn't sent
    // The player's last message; shown once the lobby has accepted it.
    const std::string& GetLastSelfContent() const { return lastSelfContent_; }

    ChatData& AddMessage(ChatData message);   // filters forbidden words
    void Clear() { messages_.clear(); }
    int GetMessageCount() const { return int(messages_.size()); }
    ChatData* GetMessageByIndex(int index);   // 0 is the oldest; null if there is none
    int UnreadNum() const;
    void SetRead();   // all messages

    bool IsChatCD() const { return cdTime_ > 0; }
    int GetChatCD() const { return cdTime_; }
    void StopChatCD();

private:
    void StartChatCD();
    void OnSecond();
    void SetCD(int seconds);

    const Kind& kind_;
    const std::int64_t id_;
    std::deque<ChatData> messages_;
    std::string lastSelfContent_;
    int cdTime_ = 0;
    Ref<ITimer> cdTimer_;
};
