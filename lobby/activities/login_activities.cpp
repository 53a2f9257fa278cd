/*
 * Keeps the state of the activities that reward logging in. Two of them count days through
 * LoginDaysActivity, which compares LoginNum with a string of flags; the lunch and dinner activity
 * goes by periods of the day instead, and the weekly one asks WeeklyLoginMgr. Detail data sets the
 * dates and rewards, later pushes change the progress, and after either the red point is worked
 * out again. Pushes also raise an event, once the new state is in place.
 */
#include "lobby/activities/login_activities.h"
#include "base/game_time.h"
#include "base/numbers.h"
#include "base/text.h"
#include "core/events/ui_event_manager.h"
#include "lobby/activities/activity_dates.h"
#include "lobby/activities/events.h"
#include "lobby/common/red_point_mgr.h"
#include "lobby/signin/events.h"
#include "lobby/signin/weekly_login.h"
#include "protocol/messages/activities.h"
#include "protocol/messages/activity_pushes.h"

using namespace GameMsg;
using Answer = QueryAllActivityResponse;
static constexpr char received = '1';
static const std::vector<ActRewardData> noPackages;

// ---- Days

bool LoginDaysActivity::IsReceived(int day) const {
    // Day 1 is the character at index 0. With "101" days 1 and 3 were taken; day 4 lies past the
    // end and counts as not taken.
    return day >= 1 && day <= int(ReceivedFlag.size()) && ReceivedFlag[day - 1] == received;
}

void LoginDaysActivity::RefreshRedPointState() {
    bool canReceiveAny = false;
    for (int day = 1; day <= int(Packages().size()); ++day) canReceiveAny |= CanReceive(day);
    SetIsShowRedPoint(canReceiveAny);
}

template <class M> void LoginDaysActivity::CopyFrom(const M& message) {
    // Decided at compile time by the message's type. Where the type has these fields, a value not
    // marked as sent keeps its old state.
    if constexpr (requires { message.HasLoginNum; }) {
        if (message.HasLoginNum) LoginNum = message.LoginNum;
        // Marked as sent but without a string, it becomes empty, and then IsReceived is false for
        // every day.
        if (message.HasLoginFlag) ReceivedFlag = message.LoginFlag.value_or("");
    }
    RefreshRedPointState();
}

LimitedLoginActivity::LimitedLoginActivity(ActivityRecord data) : LoginDaysActivity(std::move(data)) {
    IsLimitedTime = true;
    LoginNum = 1;
}

const std::vector<ActRewardData>& LimitedLoginActivity::Packages() const {
    const auto* const data = Data<LimitedLoginData>();
    return data ? data->rewardDataList : noPackages;
}

void LimitedLoginActivity::OnDetailData(const EventArg& detail) {
    const auto* const answer = detail.As<Answer::_LimitedLogin>();
    if (!answer) return;
    StartTime = answer->StartTime;
    EndTime = answer->EndTime;
    CopyFrom(*answer);
}

void LimitedLoginActivity::OnPushLimitedLoginUpdate(const PushLimitedLoginUpdate& push) {
    CopyFrom(push);
    Raise(LobbyEvent::LIMITED_LOGIN_REFRESH);
}

const std::vector<ActRewardData>& NewBirdSignInActivity::Packages() const {
    const auto* const data = Data<NewBirdSignInData>();
    return data ? data->rewardDataList : noPackages;
}

void NewBirdSignInActivity::OnDetailData(const EventArg& detail) {
    const auto* const answer = detail.As<Answer::_NewBirdSignIn>();
    if (!answer) return;
    days_ = answer->Day;
    StartTime = answer->StartTime;
    const DateTime first = ActivityHelper::ConvertToDateTime(StartTime);
    // The first day counts, so seven days from the 1st end on the 7th. The maximum keeps the end
    // from falling before the start when there are no days.
    EndTime = ActivityHelper::Number(first + std::chrono::days(std::max(0, days_ - 1)));
    CopyFrom(*answer);
    // Must follow the assignments above, since IsOpen reads the dates, days_, LoginNum and the
    // flags.
    SetNewBirdSignInBtnState();
}

void NewBirdSignInActivity::OnPushNewBirdSignInUpdate(const PushNewBirdSignInUpdate& push) {
    CopyFrom(push);
    SetNewBirdSignInBtnState();
    Raise(LobbyEvent::NEWBIRD_SIGNIN_REFRESH);
}

bool NewBirdSignInActivity::IsOpen() const {
    const int today = ActivityHelper::Today();
    if (today < StartTime) return false;
    // Before the last day, days still to come count as well; from then on only those already
    // logged in. With days_ 7, LoginNum 3 and "111", day 4 keeps it open until the last day, when
    // it closes.
    const int days = today < EndTime ? days_ : LoginNum;
    for (int day = 1; day <= days; ++day)
        if (!IsReceived(day)) return true;
    return false;
}

int NewBirdSignInActivity::GetReceiveEnableIndex() const {
    // Returns an index, not a day: with LoginNum 3 and "100" the result is 1, which is day 2.
    for (int i = 0; i < std::min(LoginNum, int(ReceivedFlag.size())); ++i)
        if (!IsReceived(i + 1)) return i;
    return -1;
}

int NewBirdSignInActivity::GetEnableIndex() const {
    const int first = GetReceiveEnableIndex();
    // With nothing to take, LoginNum used as an index is the day after the latest login: 3 gives
    // day 4. The cap stops at the last day, so 7 logins of 7 give index 6.
    return first >= 0 ? first : std::min(LoginNum, days_ - 1);
}

void NewBirdSignInActivity::SetNewBirdSignInBtnState() const {
    using State = ActivityManager::NewBirdSignInState;
    RedPointMgr::Instance().SetInitSourceRedData(RedPointType::NewBirdSignInRed,
                                                 RedPointInitStateSource::BusinessServer);
    // Closed is tested first and so outranks a package that could be taken.
    const State state = !IsOpen()                       ? State::Close
                        : GetReceiveEnableIndex() != -1 ? State::RedPoint
                                                        : State::Open;
    // Stored before the event is raised, so that listeners who read the manager find the new
    // state.
    ActivityManager::Instance().newBirdSingState = state;
    Raise(LobbyEvent::SHOW_NEWBIRD_SIGNIN_BTN, int(state));
}

void PerWeekSignInActivity::OnDetailData(const EventArg&) {
    Listen<&PerWeekSignInActivity::RefreshRedPointState>(LobbyEvent::WEEK_REWARD_STATE,
                                                         LobbyEvent::REWARD_PER_WEEK_SIGNIN);
    // The events only report later changes, so the present state is set here.
    RefreshRedPointState();
}

void PerWeekSignInActivity::RefreshRedPointState() {
    SetIsShowRedPoint(!WeeklyLoginMgr::Instance().NothingToGet());
}

// ---- Periods of the day

void LimitedDateLoginActivity::ParseDateParam(const std::string& days) {
    const std::vector<std::string> parts = SplitNonEmpty(days, ";");
    if (parts.size() < 2) return;
    const auto first = ParseNumber<int>(parts[0]), last = ParseNumber<int>(parts[1]);
    // Both numbers must be valid before either is assigned; bad or missing text leaves the old
    // range whole.
    if (!first || !last) return;
    StartTime = *first;
    EndTime = *last;
}

void LimitedDateLoginActivity::OnDetailData(const EventArg& detail) {
    const auto* const answer = detail.As<Answer::_LimitedDateLogin>();
    if (!answer) return;
    limitType_ = EModuleLimitType(answer->LimitType);
    ParseDateParam(answer->LimitTime.value_or(""));
    DayParts.clear();
    for (const auto& part : answer->DayPart) DayParts.push_back({part.Begin, part.End, part.Des});
    Rewards.clear();
    for (const auto& package : answer->Rewards)
        Rewards.push_back({.rewardItemList = RewardItems(package.Reward)});
    RewardFlag = answer->Flag;
    RefreshRedPointState();
}

void LimitedDateLoginActivity::OnPushLimitedDateLoginUpdate(const PushLimitedDateLoginUpdate& push) {
    if (push.HasLimitedDateLogin) RewardFlag = push.LimitedDateLogin;
    RefreshRedPointState();
    Raise(LobbyEvent::LIMITEDDATE_LOGIN_REFRESH);
}

bool LimitedDateLoginActivity::IsOpen() const {
    // Close and Open decide regardless of the dates; other types depend on them.
    return limitType_ != EModuleLimitType::Close && (limitType_ == EModuleLimitType::Open || IsToday());
}

const DayPartTime* LimitedDateLoginActivity::GetCurrentDayPartTime(int* index) const {
    if (DayParts.empty()) return nullptr;
    const int now = ActivityHelper::TimeOfDay();
    // Expects the periods in order of time. With 11:00–13:00 and 17:00–19:00, 14:00 finds the
    // second; 20:00 finds none and steps back to the last, which the check for an empty list makes
    // possible.
    auto part = std::ranges::find_if(DayParts, [now](const DayPartTime& p) { return p.end >= now; });
    if (part == DayParts.end()) --part;
    if (index) *index = int(part - DayParts.begin());
    return &*part;
}

bool LimitedDateLoginActivity::IsInDayPartTime(const DayPartTime& part) {
    const int now = ActivityHelper::TimeOfDay();
    return part.begin <= now && now <= part.end;
}

bool LimitedDateLoginActivity::IsRewardReceived(ERewardType type) const {
    return type != ERewardType::None && (RewardFlag == int(type) || RewardFlag == Finish);
}

void LimitedDateLoginActivity::RefreshRedPointState() {
    passedTime_ = 0;
    // Cleared first, so that the early return below leaves no check scheduled.
    nextCheckAt_ = 0;
    const DayPartTime* const part = GetCurrentDayPartTime();
    if (!part || limitType_ == EModuleLimitType::Close || RewardFlag == Finish)
        return SetIsShowRedPoint(false);
    constexpr int day = 24 * 60 * 60;
    const bool inside = IsInDayPartTime(*part);
    const int now = ActivityHelper::SecondsOfDay(ActivityHelper::TimeOfDay()),
              changeSecond = ActivityHelper::SecondsOfDay(inside ? part->end : part->begin);
    // Inside a period the next change is its end, otherwise its beginning. If that has passed, the
    // check waits for midnight: at 20:00, 86400 - 72000 gives 14400 seconds. At the very second a
    // period ends the difference is 0, and the minimum of 1 puts the check after it.
    nextCheckAt_ =
        Clocks::Lobby().NowSeconds() + std::max(1, (now > changeSecond ? day : changeSecond) - now);
    // Having taken lunch still leaves dinner; if nothing was taken, either period will do.
    SetIsShowRedPoint(inside &&
                      (limitType_ == EModuleLimitType::Open || limitType_ == EModuleLimitType::Date) &&
                      (RewardFlag == None || (RewardFlag == Lunch && part->flag == Dinner)));
}

void LimitedDateLoginActivity::OnUpdate(float elapse) {
    passedTime_ += elapse;
    // Limits the clock check to about once a second. RefreshRedPointState then schedules the next
    // one.
    if (passedTime_ <= 1) return;
    passedTime_ = 0;
    if (nextCheckAt_ == 0 || Clocks::Lobby().NowSeconds() < nextCheckAt_) return;
    RefreshRedPointState();
    Raise(LobbyEvent::LIMITEDDATE_LOGIN_REFRESH);
}
