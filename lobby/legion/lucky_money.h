#pragma once
#include "lobby/legion/legion_tables.h"
#include "lobby/profile/heads.h"
#include <vector>

// The state of an envelope: it has shares left, has none, is too old, or the player has had his.
enum class LuckyMoneyGetType : int { NoGet, DrawOver, OutOfData, HasGotten };

// A red envelope: what a member gives others of his legion, who each take a share while there are any. The
// lobby divides it.
struct LegionLuckyMoneyPlayerName {
    std::string Name;
    int Sex = 0, Auth = 0, VipLev = 0, LookFace = 0, HeadFrame = 0, Headgear = 0;
    template <class Entry> void Take(const Entry& told) {
        Name = *told.Name;
        Sex = told.Sex;
        Auth = told.Auth;
        VipLev = told.VipLev;
        LookFace = HeadId(told);
        HeadFrame = told.HeadFrame;
        Headgear = told.Headgear;
    }
};
struct LegionLuckyMoneyGottenPlayer {
    std::string UID, Reply;
    int Num = 0;            // his share
    bool BestGet = false;   // of all the best
    LegionLuckyMoneyPlayerName Name;
};
struct LegionLuckyMoneyInfoData : Object {
    std::string RedId, SenderUID, Blessings;
    LuckyMoneyType LuckyMoneyTypeValue = LuckyMoneyType::EMoney;
    LuckyMoneyGetType GetType{};
    int SumNum = 0, PieceNum = 0, GottenPieceNum = 0;   // what is in it, its shares, those that were taken
    bool IsSelfGet = false;                             // the player has one
    LegionLuckyMoneyPlayerName Name;                    // of who sent it
    int Level = 0, WeeklyActivity = 0, RankLevel = 0;   // that who wants a share needs
    int SpendTime = 0;                                  // seconds until all were taken
    std::vector<LegionLuckyMoneyGottenPlayer> GottenPlayers;

    // Takes it from its announcement, a list or what the lobby tells of it alone.
    template <class Entry> void Take(const Entry& told) {
        RedId = *told.RedId;
        SenderUID = *told.RoleId;
        LuckyMoneyTypeValue = LuckyMoneyType(told.RedType);
        PieceNum = told.RedNum;
        Name.Take(told);
        if (told.HasReqLevel) Level = told.ReqLevel;
        if (told.HasReqLadderLevel) RankLevel = told.ReqLadderLevel;
        if constexpr (requires { told.RedMoney; }) SumNum = told.RedMoney;
        if constexpr (requires { told.SnatchRoleIds; }) {
            WeeklyActivity = told.ReqWeekActiveness;
            SpendTime = told.SnatchUseTime;
            GetType = LuckyMoneyGetType(told.RedState);
            GottenPlayers.clear();
            for (const auto& taker : told.SnatchRoleIds) {
                LegionLuckyMoneyGottenPlayer& player = GottenPlayers.emplace_back();
                player.UID = *taker.RoleId;
                player.Reply = *taker.Reply;
                player.Num = taker.Money;
                player.BestGet = taker.Flag == 1;
                player.Name.Take(taker);
            }
            GottenPieceNum = int(GottenPlayers.size());
            if (Blessings.empty()) Blessings = *told.Content;
        } else {
            Blessings = *told.Content;
        }
        if constexpr (requires { told.SnatchedNum; }) {
            GetType = LuckyMoneyGetType(told.RedState);
            GottenPieceNum = told.SnatchedNum;
            IsSelfGet = told.SelfSnatched == 1;
            GottenPlayers.clear();
        }
    }
    static Ref<LegionLuckyMoneyInfoData> CreateDefault(LuckyMoneyType type);   // with which the player begins

    // What the player may put into it: each brings the value within its limits, and says where it is then.
    enum class Range : int { Lowest = -1, Within, Highest, NoChoice };
    Range CheckLadderLv();
    Range CheckActive();
    Range CheckLevel();
    Range CheckCount();
    Range CheckSumNum();
    int CheckSendState() const;   // how many more of them he may send today

    bool CheckGetLimit() const;   // false: he may not have a share, and reads why
};
