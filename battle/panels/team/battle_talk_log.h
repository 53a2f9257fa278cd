#pragma once
#include "battle/actors/character_director.h"
#include "battle/events/battle_args.h"
#include "core/app/universe_parts.h"
#include "lobby/chat/chat_channel.h"
#include <set>

// A line in the log of a battle's chat and events.
struct BattleTalkLogData {
    // DISCONNECTION: muted.
    enum LogType { CHAT, KILL, SURRENDER, DISCONNECTION, BattleTalk } logType = CHAT;
    std::string Time;

    // The sender, the player who acted, or the muted player.
    std::string chatFromName, chatHeroName, Uid;
    std::uint32_t Maskuserid = 0;   // the player's hero, which identifies muted players
    bool IsRival = false, IsMute = false;

    std::string content;   // message text
    eChatChannelType chatChannelType = eChatChannelType::None;

    KillType killType = KT_Unknown;
    std::string beKillerName, beKillerHeroName;   // the defeated player or building
    std::string Road;                             // a destroyed building, named after its position
};

// The log, oldest lines first, and the players that the player has muted. Players are identified by their
// heroes.
class BattleTalkLogDataMgr : public TDataSingleton<BattleTalkLogDataMgr>, public IClear {
public:
    std::vector<BattleTalkLogData> BattleTalkLogList;
    int BattleTalkLogCount() const { return int(BattleTalkLogList.size()); }

    const BattleTalkLogData* GetBattleTalkData(int index) const {   // null if there is none
        return index >= 0 && index < BattleTalkLogCount() ? &BattleTalkLogList[index] : nullptr;
    }

    std::set<std::uint32_t> DontChatIdHs;
    bool IsDontChat(std::uint32_t id) const { return DontChatIdHs.contains(id); }
    void UpdateBattleLogData();   // updates a player's lines after muting or unmuting

    static std::string GetHeroNameByPlayerID(int id);   // empty if not found
    static bool IsRivalByID(int id);                    // true for players of the enemy team

    void Clear() override;

protected:
    void OnUnload() override { Clear(); }
};

// Adds lines to the log.
class BattleTalkBusiness final : public BaseSceneBusiness {
    void OnStart() override;
    void OnBattleChatLog(const EventArg& item);
    void OnTalk(const TalkInfoArgs& phrase) { OnBattleChatLog(EventArg::Record(phrase)); }
    void OnDontChat(const DontChatInfoArgs& mute);

    // These return false if the event doesn't belong in the log.
    static bool Write(BattleTalkLogData& line, const BattleChatData& message);
    bool Write(BattleTalkLogData& line, const ActorKillInfoArgs& kill) const;
    static bool Write(BattleTalkLogData& line, const SurrenderArgs& vote);
    static bool Write(BattleTalkLogData& line, const TalkInfoArgs& phrase);
    DynamicCharacterDirector* director_ = nullptr;
};
