#pragma once
#include "base/timer.h"
#include "lobby/chat/chat_data.h"
#include <deque>

// How a room's or a legion's chat is told apart. Those from BP_Rank on are chosen by the room alone, and are
// one of the others then.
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

// A line that is said in a battle, with BATTLE_CHAT_RECEIVE, BATTLE_CHAT_LOG and BATTLE_CHAT_REFRESH.
struct BattleChatData {
    eChatChannelType type = eChatChannelType::BattleTeam;   // or BattleWorld
    int fromUserid = 0;                                     // the speaker's hero
    std::string fromName, content;
};
// What the player wants to say in a battle's chat: BATTLE_CHAT_SEND brings it.
struct BattleChatArgs {
    eChatChannelType type = eChatChannelType::None;
    std::string content;
    mutable bool refused = false;   // it didn't go out
};

// The latest messages of those who talk with one another, and how soon the player may say more.
class ChatChannel : public Object {
public:
    struct Kind {
        eChatChannelType type;
        int interval;                               // seconds between two messages of the player
        int cooldownEvent;                          // tells how many are left
        std::size_t most = 30;                      // messages that are kept
        bool (*send)(const std::string& content);   // false: there is nobody to say it to
        bool asSaid = false;                        // what comes is kept with what nobody may say
    };
    ChatChannel(const Kind& kind, std::int64_t id) : kind_(kind), id_(id) {}
    ~ChatChannel() override { StopChatCD(); }

    eChatChannelType GetChannelType() const { return kind_.type; }
    std::int64_t GetId() const { return id_; }
    bool SendMessage(const std::string& content);   // false: it didn't go out
    // What the player wrote last; shown once the lobby has it.
    const std::string& GetLastSelfContent() const { return lastSelfContent_; }

    ChatData& AddMessage(ChatData message);   // without what nobody may say
    void Clear() { messages_.clear(); }
    int GetMessageCount() const { return int(messages_.size()); }
    ChatData* GetMessageByIndex(int index);   // the oldest is 0; null: there is none
    int UnreadNum() const;
    void SetRead();   // all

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
