/*
 * Fills the gift activities from server messages and works out when they are open. Limited income
 * and compensation take their state from answers and pushes. The novice gifts read theirs from the
 * beginner tasks: a gift's key is both the task's number and the level it needs. UpdateData caches
 * the result in received_ and isOpen_, which the queries read, so it has to run again after a task
 * changes.
 */
#include "lobby/activities/gift_activities.h"
#include "core/app/user_info_manager.h"
#include "core/events/ui_event_manager.h"
#include "core/settings/time_helper.h"
#include "lobby/activities/activity_dates.h"
#include "lobby/activities/events.h"
#include "lobby/tasks/newbie_tasks.h"
#include "net/ask_lobby.h"
#include "protocol/messages/activities.h"
#include "protocol/messages/activity_pushes.h"
#include "protocol/messages/tasks.h"

bool LimitedIncomeActivity::IsOpen() const {
    // Being within the dates isn't enough: the weekday must be listed too, so an empty Week keeps
    // the activity closed.
    return IsToday() &&
           std::ranges::find(Week, ActivityHelper::WeekDay(TimeHelper::LobbyNow())) != Week.end();
}

void LimitedIncomeActivity::OnDetailData(const EventArg& detail) {
    const auto* const answer = detail.As<GameMsg::QueryAllActivityResponse::_LimitedIncome>();
    if (!answer) return;
    StartTime = answer->StartTime;
    EndTime = answer->EndTime;
    Week.assign(answer->Week.begin(), answer->Week.end());
    DayParts.clear();
    for (const auto& part : answer->DayPart) DayParts.push_back({part.Begin, part.End});
}

void CompensationRewardActivity::OnPushCompensationUpdate(const GameMsg::PushCompensationUpdate& push) {
    // A push without a flag keeps the old value but still sets the red point again.
    SetFlag(push.HasFlag ? push.Flag : flag_);
    Raise(LobbyEvent::COMPENSATION_REWARD_REFRESH);
}

// ---- Gifts for levels

const std::vector<ActRewardData>& NoviceGiftActivity::Gifts() const {
    static const std::vector<ActRewardData> none;
    const auto* const data = Data<NoviceGiftData>();
    return data ? data->rewardDataList : none;
}

void NoviceGiftActivity::UpdateData() {
    // Sized before the loop so that indexes match Gifts(); a gift without a task stays false.
    received_.assign(Gifts().size(), false);
    isOpen_ = false;
    for (std::size_t i = 0; i < Gifts().size(); ++i)
        if (const auto* const task = NewBirdTaskDataMgr::Instance().GetTaskItemByNum(Gifts()[i].key)) {
            received_[i] = task->flag == ENewBirdTaskFlag::CompleteAndGet;
            isOpen_ |= !received_[i];
        }
    // Comes after the loop because HasGiftFor reads received_.
    SetIsShowRedPoint(HasGiftFor(UserInfoManager::Instance().Level.Value()));
}

void NoviceGiftActivity::OnNoviceGiftUpdate() {
    UpdateData();
    Raise(LobbyEvent::NOVICE_GIFT_REFRESH);
}

bool NoviceGiftActivity::IsReceived(int index) const {
    return index >= 0 && index < int(received_.size()) && received_[index];
}

bool NoviceGiftActivity::HasGiftFor(int level) const {
    for (int i = 0; i < int(Gifts().size()); ++i)
        if (level >= Gifts()[i].key && !IsReceived(i)) return true;
    return false;
}

bool NoviceGiftActivity::IsOffered(int level) {
    const auto* const gifts =
        ActivityManager::Instance().GetActivity<NoviceGiftActivity>(int(EActivityType::NoviceGift));
    return gifts && gifts->IsOpen() && gifts->HasGiftFor(level);
}

void NoviceGiftActivity::SendRewardNoviceGift(int key) const {
    auto& tasks = NewBirdTaskDataMgr::Instance();
    const NewBirdTaskItem* const task = tasks.GetTaskItemByNum(key);
    const auto gift = std::ranges::find(Gifts(), key, &ActRewardData::key);
    // The request is the last test, so it is sent only if both task and gift exist.
    if (!task || gift == Gifts().end() || !AskLobby<&GameMsg::TaskRewardNewBirdTaskRequest::TaskId>(key))
        return;
    tasks.RewardTaskID = task->id;
    tasks.RewardItemData = ShownItems(gift->rewardItemList);
}
