#pragma once
#include "battle/actors/character_director.h"
#include "battle/events/battle_args.h"
#include "core/app/universe_parts.h"
#include "lobby/chat/chat_channel.h"
#include <set>

// A line of what was said and done in this battle.
struct BattleTalkLogData {
    enum LogType {
        CHAT,
        KILL,
        SURRENDER,
        DISCONNECTION,
        BattleTalk
    } logType = CHAT;   // DISCONNECTION: muted
    std::string Time;

    // Who says it or does it, or isn't heard any more.
    std::string chatFromName, chatHeroName, Uid;
    std::uint32_t Maskuserid = 0;   // his hero, by which he is muted
    bool IsRival = false, IsMute = false;

    std::string content;   // what he says
    eChatChannelType chatChannelType = eChatChannelType::None;

    KillType killType = KT_Unknown;
    std::string beKillerName, beKillerHeroName;   // whom he has beaten
    std::string Road;                             // or where the building stood
};

// The lines, the oldest first, and whom the player doesn't want to hear. Players are told apart by their
// heroes.
class BattleTalkLogDataMgr : public TDataSingleton<BattleTalkLogDataMgr>, public IClear {
public:
    std::vector<BattleTalkLogData> BattleTalkLogList;
    int BattleTalkLogCount() const { return int(BattleTalkLogList.size()); }
    const BattleTalkLogData* GetBattleTalkData(int index) const {   // null: there is none
        return index >= 0 && index < BattleTalkLogCount() ? &BattleTalkLogList[std::size_t(index)] : nullptr;
    }

    std::set<std::uint32_t> DontChatIdHs;
    bool IsDontChat(std::uint32_t id) const { return DontChatIdHs.contains(id); }
    void UpdateBattleLogData();   // his lines, after he was muted, or isn't any more

    static std::string GetHeroNameByPlayerID(int id);   // empty: nobody has it
    static bool IsRivalByID(int id);                    // he plays on the other side

    void Clear() override;

protected:
    void OnUnload() override { Clear(); }
};

// Writes them.
class BattleTalkBusiness final : public BaseSceneBusiness {
    void OnStart() override;
    void OnBattleChatLog(const EventArg& item);
    void OnDontChat(const DontChatInfoArgs& mute);

    // False: it isn't for the log.
    static bool Write(BattleTalkLogData& line, const BattleChatData& said);
    bool Write(BattleTalkLogData& line, const ActorKillInfoArgs& kill) const;
    static bool Write(BattleTalkLogData& line, const SurrenderArgs& vote);
    static bool Write(BattleTalkLogData& line, const TalkInfoArgs& phrase);
    DynamicCharacterDirector* director_ = nullptr;
};
