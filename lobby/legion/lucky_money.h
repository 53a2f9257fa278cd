#pragma once
#include "lobby/legion/legion_tables.h"
#include "lobby/players/player_look.h"
#include <vector>

using LegionLuckyMoneyPlayerName = PlayerLook;

struct LegionLuckyMoneyGottenPlayer {
    std::string UID, Reply;
    int Num = 0;            // amount of the share
    bool BestGet = false;   // the largest share
    LegionLuckyMoneyPlayerName Name;
};

// A red envelope: a gift from a member, of which each member can take one share while there are any. The
// lobby decides how much is in each share.
struct LegionLuckyMoneyInfoData : Object {
    std::string RedId, SenderUID, Blessings;
    LuckyMoneyType LuckyMoneyTypeValue = LuckyMoneyType::EMoney;
    LuckyMoneyGetType GetType{};
    int SumNum = 0, PieceNum = 0, GottenPieceNum = 0;   // total amount, number of shares, shares taken
    bool IsSelfGet = false;                             // the player has taken a share
    LegionLuckyMoneyPlayerName Name;                    // the sender's
    int Level = 0, WeeklyActivity = 0, RankLevel = 0;   // needed to take a share
    int SpendTime = 0;                                  // seconds until the last share was taken
    std::vector<LegionLuckyMoneyGottenPlayer> GottenPlayers;

    // Reads the envelope from its announcement, from a list, or from its details.
    template <class Entry> void Take(const Entry& entry) {
        RedId = *entry.RedId;
        SenderUID = *entry.RoleId;
        LuckyMoneyTypeValue = entry.RedType;
        PieceNum = entry.RedNum;
        Name = PlayerLook::Of(entry);
        if (entry.HasReqLevel) Level = entry.ReqLevel;
        if (entry.HasReqLadderLevel) RankLevel = entry.ReqLadderLevel;
        if constexpr (requires { entry.RedMoney; }) SumNum = entry.RedMoney;
        if constexpr (requires { entry.SnatchRoleIds; }) {
            WeeklyActivity = entry.ReqWeekActiveness;
            SpendTime = entry.SnatchUseTime;
            GetType = entry.RedState;
            GottenPlayers.clear();
            for (const auto& taker : entry.SnatchRoleIds) {
                LegionLuckyMoneyGottenPlayer& player = GottenPlayers.emplace_back();
                player.UID = *taker.RoleId;
                player.Reply = *taker.Reply;
                player.Num = taker.Money;
                player.BestGet = taker.Flag == 1;
                player.Name = PlayerLook::Of(taker);
            }
            GottenPieceNum = int(GottenPlayers.size());
            if (Blessings.empty()) Blessings = *entry.Content;
        } else {
            Blessings = *entry.Content;
        }
        if constexpr (requires { entry.SnatchedNum; }) {
            GetType = entry.RedState;
            GottenPieceNum = entry.SnatchedNum;
            IsSelfGet = entry.SelfSnatched == 1;
            GottenPlayers.clear();
        }
    }

    static Ref<LegionLuckyMoneyInfoData> CreateDefault(LuckyMoneyType type);   // the form's initial values

    // What the player can choose: each call moves the value within its limits, and returns where it is then.
    enum class Range : int { Lowest = -1, Within, Highest, NoChoice };
    Range CheckLadderLv();
    Range CheckActive();
    Range CheckLevel();
    Range CheckCount();
    Range CheckSumNum();
    int CheckSendState() const;   // how many more the player may send today

    bool CheckGetLimit() const;   // false, with a hint, if the player's level or rank is too low
};
