#pragma once
#include "base/clear.h"
#include "base/singleton.h"
#include "core/app/universe_parts.h"
#include "core/assets/table_mgr.h"
#include <map>
#include <string>
#include <vector>

// A reward for signing in.
struct WeeklyLoginData {
    enum { Weekly = 1, Month, Last };   // its type: a day of the week, days in a month, days in a row

    int type = 0;
    int id = 0;          // in their order; of a month's rewards: for so many days
    std::string state;   // a key: what the day is called
    int propsID = 0, rewardNumber = 0;
    std::string icon;
    int vipMultiNum = 0;   // so many times more for VIP players
    HAS_FIELDS;
    std::string State() const;   // in the player's language
};
struct WeeklyLoginDataObject {
    std::vector<WeeklyLoginData> weeklyLoginData;
    HAS_FIELDS;
};
class WeeklyLoginDataObjectMgr
    : public TableMgr<WeeklyLoginDataObjectMgr, &WeeklyLoginDataObject::weeklyLoginData,
                      &WeeklyLoginData::id> {
public:
    static constexpr const char *path = "Assets/EditorResources/configs/Item/WeeklyLogin/WeeklyLogin.asset",
                                *missing = "There is no table of rewards for signing in: {0}";
    std::vector<WeeklyLoginData> GetWeeklyLoginData() const { return Of(WeeklyLoginData::Weekly); }
    std::vector<WeeklyLoginData> GetMonthLoginData() const { return Of(WeeklyLoginData::Month); }

private:
    std::vector<WeeklyLoginData> Of(int type) const;   // by their ids
};

struct PropItemData;
struct RewardWeeklyArgs {                     // what he got for a day of the week
    const PropItemData* PropItem = nullptr;   // null: the tables don't have it
    int WeekGetNum = 0;
};

// How far the player is with signing in: each day of the week, on so many days of the month, on days in a
// row.
class WeeklyLoginMgr : public TDataSingleton<WeeklyLoginMgr>, public IClear {
public:
    enum SignInType { NotSignIn, SignIn };
    int PerWeekSignIn = NotSignIn;   // today
    int WeekLoginNum = 0;            // this week
    int WeekLoginFlag = 0;           // a bit for each day whose reward was taken; of servers that count so
    int RequestGetIndex = 0;         // the day that such a server was asked for
    bool IsNewDay = false;           // the screen opens by itself once he is free for it

    std::pair<int, int>
    NextReward() const;   // of the next day that he signs in: an item and how many; 0: none

    int MonthLoginNum() const { return monthLoginNum_; }
    void InitMonthLoginData(int days, std::string flags);
    bool IsMonthKnown(int id) const { return id <= int(monthLoginFlag_.size()); }
    bool IsMonthReceived(int id) const;
    std::vector<int> MonthNeedGetIndex() const;   // rewards that can be taken, by their places in the table

    int LastLoginNum() const { return lastLoginNum_; }
    template <class M> void InitLastLoginData(const M& told) {
        lastLoginNum_ = told.LastTimes;
        lastLoginFlag_.clear();
        for (const auto& day : told.RewardFlag)
            if (day.LoginDay <= lastLoginNum_) lastLoginFlag_[day.LoginDay] = day.Flag;
    }
    bool NeedGetLastLoginReward() const { return HasLast(CanGet); }
    bool HasLastLoginReward() const { return HasLast(Got); }
    bool NothingToGet() const;

    void GetLastLoginReward() const;   // the first that waits
    static void SendMonthLoginDay(int id);
    static void SendPerWeekSignIn();

    static bool IsVip();                                     // who gets more
    static int RewardCount(const WeeklyLoginData& reward);   // for this player
    void Clear() override;

protected:
    void OnUnload() override { Clear(); }

private:
    enum { CanGet = 1, Got };
    bool HasLast(int flag) const;
    int monthLoginNum_ = 0, lastLoginNum_ = 0;
    std::string monthLoginFlag_;         // a character for each number of days; "1": its reward was taken
    std::map<int, int> lastLoginFlag_;   // by days
};

// Opens the screen for signing in when something waits there, or the player wants it.
class WeeklyLoginBusiness final : public BaseSceneBusiness, public IUpdate {
    void OnStart() override;
    void OnUpdate(float) override;
    void CheckWeekReward() { WeeklyLoginMgr::Instance().IsNewDay = true; }
    void ShowPerWeekOnPanel();
    void ShowGetWidows();
    void Show();
};
