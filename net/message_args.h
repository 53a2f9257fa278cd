#pragma once
#include "protocol/messages/battle_attributes.h"
#include <string>
#include <vector>

// Arguments of events raised for received messages, where the message itself would carry too much. The
// comment behind each names its event.

struct ResultCodeArgs {   // RESULT_CODE: a response with an error code
    int protoId = 0, resultCode = -1;
};

struct PropStatusArgs {   // PROP_STATUS_UPSERT_ITEM
    int type = 0, timeBar = 0, effect1 = 0;
};

struct RewardItemArgs {   // TRAINING_REWARD
    struct RewardPropItem {
        int Type = 0, Data = 0, Num = 0;   // the kind, its id, and how many
    };

    std::vector<RewardPropItem> rewards;
};

struct TrainingUpdateArgs {   // TRAINING_UPDATE
    int step = 0, flag = 0;
};

// Not used yet: LEGION_UPDATE_VIEW carries nothing.
struct LegionUpdateArgs {   // -1: unchanged
    int EMoney = -1, Level = -1;
    std::int64_t ThisWeekActiveness = -1, TotalActiveness = -1;
};

// Arguments of events during the hero selection.
struct RoomChatArgs {   // LOBBY_PUSH_ROOM_CHAT
    std::string summerId, chatString;
};

struct RoomHeroTalkArgs {   // LOBBY_SELECT_HERO_SEND_HERO_TALK
    std::string summerId;
    int heroId = 0, talkId = 0, winRate = 0, battleTimes = 0;
    bool isSelf = false;
};

// Arguments of events during and after battles.
struct MoneyEventArgs {   // ELE_ACTOR_MONEY
    GameMsg::MsgMoneyEvent::ACTION action{};
    int userID = 0, money = 0, targetID = 0;
    GameMsg::MsgMoneyEvent::AWARDMONEYTYPE type{};
};

struct MsgActionRecordDataArgs {   // Battle_RecordData
    int Key = 0, Value = 0;
};

struct BattleInsEndArgs {   // BATTLE_INS_END
    int WinCamp = 0, Reason = 0;
};

struct BattleEndHonorArgss {   // UILogicEvent_LobbyEndHonor: how often each was achieved
    int tripleKill = 0, quadraKill = 0, pentaKill = 0, legendary = 0, mvp = 0;
};

struct BattleEndMasteryArgs {   // UILogicEvent_LobbyEnd_Mastery
    int heroID = 0, MasteryTotal = 0, MasteryCur = 0;
};

struct BattleEndRewardArgs {   // UILogicEvent_LobbyEnd: one reward of the battle, by source
    int daily = 0, first = 0, multi = 0, limited = 0, vip = 0;
    enum RewardType { EXP, MONEY, LADDERSCORE } rewardType = EXP;
    int Total() const { return daily + first + multi + limited + vip; }
};

struct BattleEndExchangeItemArgs {   // UILogicEvent_LobbyEnd_ExchangeItem
    int itemId = 0, num = 0;
};

struct CompetitionEndArgs {   // UILogicEvent_CompetitionEnd: the state of a tournament after a match
    int CpType = 0, CpId = 0, CpStep = 0, RiseCamp = 0, WinCamp = 0;
    int NextTime = 0;    // milliseconds until the next match
    int SelfCamp = -1;   // -1: the player wasn't in the battle
    enum CpEndType { Unknown, Battle, Lobby } Type = Unknown;

    struct CompetitionEndTeamData {
        int Camp = 0;
        std::string TeamId, Name, NameAbbr;
        int Medal = 0, Score = 0;
    };

    std::vector<CompetitionEndTeamData> TeamInfos;
};

// Arguments of events in trainings.
struct TraininSelectInfoArgs {   // TRAININGSEL_QUERY_HEROSELECT: the player's last choices for a hero
    int heroId = 0, skinId = 0, runeId = 0, talentId = 0, petId = 0;
};
