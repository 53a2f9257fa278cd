#pragma once
#include "base/clear.h"
#include "base/singleton.h"
#include "core/app/universe_parts.h"
#include "core/assets/table_mgr.h"
#include "protocol/messages/task_states.h"
#include <map>
#include <string>
#include <vector>

// A reward for signing in.
struct WeeklyLoginData {
    enum { Weekly = 1, Month, Last };   // its type: a day of the week, days in the month, consecutive days

    int type = 0;
    int id = 0;          // their order; for monthly rewards, the number of days
    std::string state;   // a key: the day's name
    int propsID = 0, rewardNumber = 0;
    std::string icon;
    int vipMultiNum = 0;   // how many times VIP players get the reward in addition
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
    static constexpr const char* path = "Assets/EditorResources/configs/Item/WeeklyLogin/WeeklyLogin.asset";
    std::vector<WeeklyLoginData> GetWeeklyLoginData() const { return RewardsOf(WeeklyLoginData::Weekly); }
    std::vector<WeeklyLoginData> GetMonthLoginData() const { return RewardsOf(WeeklyLoginData::Month); }

private:
    std::vector<WeeklyLoginData> RewardsOf(int type) const;   // sorted by id
};

struct PropItemData;

struct RewardWeeklyArgs {                     // the reward for a day of the week
    const PropItemData* PropItem = nullptr;   // null if the tables don't have it
    int WeekGetNum = 0;
};

// The player's progress in signing in: days of this week, days in the month, and consecutive days.
class WeeklyLoginMgr : public TDataSingleton<WeeklyLoginMgr>, public IClear {
public:
    enum SignInType { NotSignIn, SignIn };
    int PerWeekSignIn = NotSignIn;   // for today
    int WeekLoginNum = 0;            // days this week
    int WeekLoginFlag = 0;           // a bit for each collected day, on servers that use bits
    int RequestGetIndex = 0;         // the day requested from such a server
    bool IsNewDay = false;           // the screen opens by itself once the player is free

    std::pair<int, int> NextReward() const;   // an item and its number, for the next sign-in; 0: none

    int MonthLoginNum() const { return monthLoginNum_; }
    void InitMonthLoginData(int days, std::string flags);
    bool IsMonthKnown(int id) const { return id <= int(monthLoginFlag_.size()); }
    bool IsMonthReceived(int id) const;
    std::vector<int> MonthNeedGetIndex() const;   // indexes in the table of rewards that can be collected

    int LastLoginNum() const { return lastLoginNum_; }

    template <class M> void InitLastLoginData(const M& message) {
        lastLoginNum_ = message.LastTimes;
        lastLoginFlag_.clear();
        for (const auto& day : message.RewardFlag)
            if (day.LoginDay <= lastLoginNum_) lastLoginFlag_[day.LoginDay] = day.Flag;
    }

    bool NeedGetLastLoginReward() const { return HasLastLogin(RewardFlagType::CanReward); }
    bool HasLastLoginReward() const { return HasLastLogin(RewardFlagType::Rewarded); }
    bool NothingToGet() const;

    void GetLastLoginReward() const;   // claims the first reward waiting
    static void SendMonthLoginDay(int id);
    static void SendPerWeekSignIn();

    static bool IsVip();                                     // VIP players get more
    static int RewardCount(const WeeklyLoginData& reward);   // for this player
    void Clear() override;

protected:
    void OnUnload() override { Clear(); }

private:
    bool HasLastLogin(RewardFlagType flag) const;
    int monthLoginNum_ = 0, lastLoginNum_ = 0;
    std::string monthLoginFlag_;                    // a character for each number of days; "1": collected
    std::map<int, RewardFlagType> lastLoginFlag_;   // by number of days
};

// Opens the sign-in screen when a reward is waiting, or when the player asks for it.
class WeeklyLoginBusiness final : public BaseSceneBusiness, public IUpdate {
    void OnStart() override;
    void OnUpdate(float) override;
    void OnNewDay() { WeeklyLoginMgr::Instance().IsNewDay = true; }
    void ShowPerWeekOnPanel();
    void ShowGetWidows();
    void Show();
};
