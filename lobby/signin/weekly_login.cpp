/*
 * Tracks three kinds of sign-in reward (by day of the week, by days in the month, by consecutive
 * days) and opens the sign-in screen when one may be waiting. WeeklyLoginMgr holds the player's
 * counts and flags, while the reward rows come from WeeklyLoginDataObjectMgr. A new-day event only
 * sets IsNewDay; WeeklyLoginBusiness::OnUpdate acts on it once the player is free. The claim
 * methods just send requests and leave the stored progress as it is.
 */
#include "lobby/signin/weekly_login.h"
#include "core/app/core_util.h"
#include "core/app/user_info_manager.h"
#include "core/events/ui_event_manager.h"
#include "core/panels/windows/window.h"
#include "core/settings/time_helper.h"
#include "engine/text/localization.h"
#include "lobby/activities/activity_dates.h"
#include "lobby/activities/events.h"
#include "lobby/guide/novice_guide_manager.h"
#include "lobby/recharge/vip_tables.h"
#include "lobby/rooms/room_mgr.h"
#include "lobby/signin/events.h"
#include "lobby/windows/pop_wind_business.h"
#include "net/ask_lobby.h"
#include "protocol/messages/activity_rewards.h"

FIELDS(WeeklyLoginData, FIELD(type), FIELD(id), FIELD(state), FIELD(propsID), FIELD(rewardNumber),
       FIELD(icon), FIELD(vipMultiNum))
FIELDS(WeeklyLoginDataObject, FIELD(weeklyLoginData))

std::string WeeklyLoginData::State() const { return LocalTextOr(state); }

std::vector<WeeklyLoginData> WeeklyLoginDataObjectMgr::RewardsOf(int type) const {
    std::vector<WeeklyLoginData> rewards;
    std::ranges::copy_if(All(), std::back_inserter(rewards),
                         [type](const WeeklyLoginData& reward) { return reward.type == type; });
    // NextReward uses the position in this list as the day's number, so the rows must be in id
    // order whatever their order in the asset.
    std::ranges::stable_sort(rewards, {}, &WeeklyLoginData::id);
    return rewards;
}

// ---- The player's progress

void WeeklyLoginMgr::InitMonthLoginData(int days, std::string flags) {
    monthLoginNum_ = days;
    monthLoginFlag_ = std::move(flags);
}

bool WeeklyLoginMgr::IsMonthReceived(int id) const {
    // Ids count from 1 and the flags from 0: with "101", id 3 reads the last character and is
    // collected, id 2 is not. IsMonthKnown checks only the upper end, hence the test for 1.
    return id >= 1 && IsMonthKnown(id) && monthLoginFlag_[id - 1] == '1';
}

std::vector<int> WeeklyLoginMgr::MonthNeedGetIndex() const {
    const std::vector<WeeklyLoginData> rewards = WeeklyLoginDataObjectMgr::Instance().GetMonthLoginData();
    std::vector<int> waiting;
    // The result holds positions in the sorted monthly rewards, not ids. With 5 days, flags
    // "10000" and rewards for 1, 3 and 7 days, only position 1 is returned: the first is collected
    // and the last not reached.
    for (int i = 0; i < int(rewards.size()); ++i)
        if (const int id = rewards[i].id; monthLoginNum_ >= id && IsMonthKnown(id) && !IsMonthReceived(id))
            waiting.push_back(i);
    return waiting;
}

bool WeeklyLoginMgr::HasLastLogin(RewardFlagType flag) const {
    return std::ranges::any_of(lastLoginFlag_, [flag](const auto& day) { return day.second == flag; });
}

bool WeeklyLoginMgr::NothingToGet() const {
    // Not having signed in today counts as something to get, even with no other reward waiting.
    return PerWeekSignIn != NotSignIn && MonthNeedGetIndex().empty() && !NeedGetLastLoginReward();
}

std::pair<int, int> WeeklyLoginMgr::NextReward() const {
    const auto week = WeeklyLoginDataObjectMgr::Instance().GetWeeklyLoginData();
    if (WeekLoginNum < 0 || week.empty()) return {};
    constexpr int sunday = 7;   // the next day begins a new week
    // The count of days already signed is also the index of the next reward: after 3 days, on a
    // Thursday, it is week[3], the fourth row. After the last row, or on a Sunday, it starts again
    // at the first.
    const bool startsNewWeek =
        WeekLoginNum >= int(week.size()) || ActivityHelper::WeekDay(TimeHelper::LobbyNow()) == sunday;
    const WeeklyLoginData& next = week[startsNewWeek ? 0 : std::size_t(WeekLoginNum)];
    return {next.propsID, next.rewardNumber};
}

bool WeeklyLoginMgr::IsVip() {
    const int level = UserInfoManager::Instance().vipLevel.Value();
    // Any privilege row at or below the player's level is enough; with no such rows nobody counts
    // as VIP.
    return std::ranges::any_of(
        VipPrivilegeItemDataMgr::Instance().GetVipLevelHasLoginAwardData(),
        [level](const VipPrivilegeItemData& privilege) { return level >= privilege.vipLevel; });
}

int WeeklyLoginMgr::RewardCount(const WeeklyLoginData& reward) {
    // The multiplier comes on top of the normal reward: 50 with vipMultiNum 1 gives 100 to a VIP
    // player and 50 to others.
    return reward.rewardNumber * (IsVip() ? reward.vipMultiNum + 1 : 1);
}

void WeeklyLoginMgr::Clear() {
    // This sets PerWeekSignIn back to NotSignIn, so NothingToGet is false until new data arrives.
    // Resetting IsNewDay below keeps OnUpdate from opening the screen on that empty state.
    PerWeekSignIn = WeekLoginNum = WeekLoginFlag = RequestGetIndex = 0;
    InitMonthLoginData(0, "");
    lastLoginNum_ = 0;
    lastLoginFlag_.clear();
    IsNewDay = false;
}

// ---- Requests

void WeeklyLoginMgr::GetLastLoginReward() const {
    // The map is ordered by day, so the lowest waiting day is claimed, one for each call.
    const auto day = std::ranges::find(lastLoginFlag_, RewardFlagType::CanReward,
                                       &std::pair<const int, RewardFlagType>::second);
    if (day == lastLoginFlag_.end()) return;
    AskLobbyInTurn<&GameMsg::RewardLastLoginRequest::LoginDay>(day->first);
}

void WeeklyLoginMgr::SendMonthLoginDay(int id) { AskLobbyInTurn<&GameMsg::RewardMonthLoginRequest::Day>(id); }
void WeeklyLoginMgr::SendPerWeekSignIn() { AskLobbyInTurn(GameMsg::RewardPerWeekSignInRequest()); }

// ---- Opening the screen

void WeeklyLoginBusiness::OnStart() {
    Listen<&WeeklyLoginBusiness::OnNewDay>(LobbyEvent::CHEEK_WEEK_REWARD);
    Listen<&WeeklyLoginBusiness::ShowGetWidows>(LobbyEvent::WEEK_GET_WIDOWS_PANEL);
    Listen<&WeeklyLoginBusiness::ShowPerWeekOnPanel>(LobbyEvent::SHOW_PER_WEEK_SIGNIN);
}

// The day may have changed while the player was in a battle, in a room or on another page.
void WeeklyLoginBusiness::OnUpdate(float) {
    WeeklyLoginMgr& days = WeeklyLoginMgr::Instance();
    if (!days.IsNewDay) return;
    const bool free = !MobaRoom::RoomMgr::Instance().CurRoom() && PopWindShowBusiness::IsMainScreenFree();
    if (!free && !Core().UI().IsShow("LobbyPerWeekOnPanel")) return;   // an open screen shows the new day
    // The flag is used up here even if nothing is waiting or the guide isn't finished, so the
    // screen is tried once for each new day.
    days.IsNewDay = false;
    if (!days.NothingToGet()) ShowPerWeekOnPanel();
}

void WeeklyLoginBusiness::ShowPerWeekOnPanel() {
    if (NoviceGuideManager::IsGuideFinished()) Show();
}

void WeeklyLoginBusiness::Show() {
    if (Core().UI().IsShow("LobbyPerWeekOnPanel")) return;
    Core().UI().Show("LobbyPerWeekOnPanel");
    // Raised after Show, so that a panel listening for them can already be there.
    Raise(LobbyEvent::LAST_LOGIN_NUM);
    Raise(LobbyEvent::MONTH_LOGIN_NUM);
}

void WeeklyLoginBusiness::ShowGetWidows() {
    GameUI::Window::Hint("Tip.GetSuccess", 2, [] { Raise(LobbyEvent::CLOSE_PER_WEEK_SIGNIN); });
}
