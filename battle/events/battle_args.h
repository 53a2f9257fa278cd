#pragma once
#include "base/vector.h"
#include <cstdint>
#include <string>
#include <vector>

enum class MinimapHudElemType : int;   // see battle/hud/hud_kinds.ids

// Arguments of events about the whole battle: kills, deaths, votes, chat, marks on the map. Each struct names
// its events. They are valid only during the call.

enum KillType {
    KT_Normal_Kill,
    KT_First_Blood,
    KT_ShutDown,
    KT_ACE,
    KT_Double_Kill,
    KT_Triple_Kill,
    KT_Ultra_Kill,
    KT_Rampage,
    KT_Killing_Spree,
    KT_Dominating,
    KT_Unstoppable = 11,
    KT_God_Like = 14,
    KT_Holy_Shit,
    KT_Killing_SmallBoss,
    KT_Killing_BigBoss,
    KT_Killing_Building,
    KT_Unknown = 99
};

struct ActorKillInfoArgs {   // ELE_ACTOR_KILLEVENT
    KillType killType = KT_Unknown;
    int killerId = 0, beKillerId = 0;
    std::vector<int> ListAssistUser;
};

// What killed the player's hero.
struct DamageInfo {
    enum DamageSourceType { None, Skill, Item };
    int skillId = 0;   // or the item's id
    DamageSourceType skillType = None;
    int damageValue = 0, damagePercent = 0, damageType = 0;
};

struct AttackerInfo {
    int AttackerId = 0;
    std::vector<int> bagsId;   // items in the attacker's bag
    std::vector<DamageInfo> damageInfo;
};

struct DeathDetailData {
    int phyDamage = 0, magicDamage = 0, realDamage = 0;
    std::vector<AttackerInfo> attackerList;
    int deathTime = 0;
};

struct DeathDetailArgs {   // RESPONSE_HERO_DEATH_DATA
    DeathDetailData data;
};

struct SurrenderArgs {   // ELE_SURRENDER; times in milliseconds
    enum ActionType {
        ACTION_APPLY,
        ACTION_FAILED_COOLDOWN,
        ACTION_START,
        ACTION_VOTE,
        ACTION_VOTE_INFO,
        ACTION_RESULT,
        ACTION_RECONNECT_VOTE,
        ACTION_BROADCAST_PASS
    } Action = ACTION_APPLY;
    int UserId = 0, AgreeNum = 0, OpposeNum = 0, TotalNum = 0;
    int Cooldown = 0, VoteRemainTime = 0, VoteTotalTime = 0, CapitulateRemainCd = 0, capitulate_camp = 0;
    bool IsAlreadyVote = false, Agree = false, Result = false;
};

struct GuideCursorArgs {   // GuideCursor_Event
    int step = 0;
};

struct TalkInfoArgs {   // BATTLE_TALK: a quick phrase, or the text of a signal on the map
    enum class IcoType { None, Attack, Defence, Warn, MassTeam };
    int IdSpeaker = 0;
    std::uint32_t time = 0;   // seconds since 1970
    std::string StrContent, strVoice;
    Color textColor;
    int IdTarget = 0;   // the actor that a signal refers to; 0: none
    IcoType icoType = IcoType::None;
};

struct DontChatInfoArgs {   // BATTLE_DONT_CHAT
    int actionType = 0, maskuserid = 0;
    std::vector<int> maskuserlist;   // players that the player has muted
};

struct MapMarkItem {
    int idGroup = 0;
    bool bMark = false;
    Vector3 vPos;
    MinimapHudElemType ico{};
};

struct MapMarkArgs {   // MSG_MAP_MARK
    std::vector<MapMarkItem> m_mapMarks;
};

struct MapMarkBornTimeArgs {         // MSG_MAPMARK_BORN_TIME
    int idGroup = 0, bornTime = 0;   // milliseconds on the battle's clock
};
