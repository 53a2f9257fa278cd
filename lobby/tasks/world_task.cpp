/*
 * Keeps the client's picture of the task that all players work on together. A query answer
 * replaces the whole task, a progress answer changes only the shared count, and a push changes the
 * player's own part and the flags of the marks. Each of these ends in TickState, which works out
 * UserTkState and PanelState anew from the task and the lobby's clock. Code that changes the task
 * in place has to call TickState as well, or the screens keep the old state.
 */
#include "lobby/tasks/world_task.h"
#include "core/events/ui_event_manager.h"
#include "core/panels/windows/window.h"
#include "core/settings/time_helper.h"
#include "engine/text/localization.h"
#include "engine/text/told_text.h"
#include "lobby/activities/activity_dates.h"
#include "lobby/heropages/events.h"
#include "lobby/tasks/events.h"
#include "net/ask_lobby.h"
#include "protocol/messages/events.h"

using namespace GameMsg;
namespace Event = LobbyEvent;
using State = PanelActiveState;
static FullScaleTaskMgr& WorldTasks() { return FullScaleTaskMgr::Instance(); }

// Gives null for an unknown id. The pointer leads into lsProgress, so it holds only until that
// list is changed or the task is replaced.
ProgressData* FullScaleTaskData::GetProgress(int id) {
    const auto found = std::ranges::find(lsProgress, id, &ProgressData::id);
    return found == lsProgress.end() ? nullptr : &*found;
}

void FullScaleTaskMgr::Clear() {
    task_.reset();
    // Both states are set by hand, because TickState returns at once when there is no task.
    PanelState.SetValue(State::Close);
    UserTkState.SetValue(UserTaskState::NotComplete);
}

void FullScaleTaskMgr::SetFullScaleTask(FullScaleTaskData task) {
    task_ = std::move(task);
    TickState();
}

// The clock is read only when this runs, so passing openTime or endTime shows up at the next call
// and not at that very moment.
void FullScaleTaskMgr::TickState() {
    if (!task_) return;
    const bool reached = task_->currNum >= task_->targetNum;
    switch (const UserTaskState state = task_->userTask.flag) {
    case UserTaskState::CompleteNotGet:
        // The player's own part may be done while the shared goal isn't: with 80 of 100 reached,
        // CompleteNotGet is still shown as NotComplete.
        UserTkState.SetValue(reached ? state : UserTaskState::NotComplete);
        break;
    case UserTaskState::NotComplete:
    case UserTaskState::CompleteAndGet: UserTkState.SetValue(state); break;
    }

    const DateTime now = TimeHelper::LobbyNow();
    // A mark waits when the shared count has reached it and it hasn't been collected. At a count
    // of 500, an uncollected mark at 300 waits and one at 800 doesn't.
    const auto isWaiting = [&](const ProgressData& mark) {
        return !mark.isReceived && mark.progress <= task_->currNum;
    };
    // The first match wins, so the dates come before the rewards: from endTime on the state is
    // OutOfDate, even if a mark is still waiting. Rewardok needs at least one collected mark and
    // none waiting.
    PanelState.SetValue(now < task_->openTime                                               ? State::Close
                        : now >= task_->endTime                                             ? State::OutOfDate
                        : std::ranges::any_of(task_->lsProgress, isWaiting)                 ? State::GetReward
                        : std::ranges::any_of(task_->lsProgress, &ProgressData::isReceived) ? State::Rewardok
                                                                                            : State::Open);
}

void FullScaleTaskBusiness::OnStart() {
    Listen<&This::OnTask>(Event::LOBBY_QUERY_FULLSCALE_DATA);
    Listen<&This::OnBuyFullScaleCallBack>(Event::LOBBY_BUY_FULLSCALE_CALLBACK);
    Listen<&This::OnRefreshProgress>(Event::LOBBY_REFRESH_PROGRESS);
    Listen<&This::OnBuyFullScaleTaskCallBack>(Event::LOBBY_BUY_FULLSCALE_TASK_CALLBACK);
    Listen<&This::OnTaskUpdate>(Event::LOBBY_PUSH_WORLDTASKUPDATE);
    // Updates sent during a battle were missed.
    if (WorldTasks().GetFullScaleTask()) TellLobby(GetWorldTaskInfoRequest());
}

// Works for any reward with Type, Data and Num. The id, kind and number are written after the
// lookup, so they come from the reward whatever the lookup returned.
static GoodsTypeData GoodsOf(const auto& reward) {
    const auto kind = ShopItemType(reward.Type);
    GoodsTypeData goods = GoodsTypeHelp::GetGoodsTypeData(kind, reward.Data);
    goods.id = reward.Data;
    goods.shopItemType = kind;
    goods.number = reward.Num;
    return goods;
}

void FullScaleTaskBusiness::OnTask(const GetWorldTaskInfoResponse& answer) {
    const auto& info = answer.Res;
    // The new task is built separately and moved in whole, so no marks or rewards of the previous
    // one remain.
    FullScaleTaskData task{.currNum = info.CurrNum,
                           .targetNum = info.TargetNum,
                           .des = ToldText(*info.Desc),
                           .userTask = {info.UserTask.Id, info.UserTask.Num, info.UserTask.Flag},
                           .openTime = ActivityHelper::ParseTime(*info.OpenTime),
                           .endTime = ActivityHelper::ParseTime(*info.EndTime),
                           .isShare = info.Share == 1};
    for (const auto& reward : info.Reward)
        task.lsFullScaleTaskRewardData.push_back({GoodsOf(reward), reward.SpecialReward != 0});
    for (const auto& mark : info.WorldTasks) {
        // The reference holds only until the next mark is added, so this mark's rewards are filled
        // in first.
        ProgressData& progress =
            task.lsProgress.emplace_back(ProgressData{mark.Id, mark.Target, mark.Flag != 0, {}});
        for (const auto& reward : mark.Reward) progress.lsProgressReward.push_back(GoodsOf(reward));
    }
    // Stored before the event goes out, so that listeners already find the new task.
    WorldTasks().SetFullScaleTask(std::move(task));
    Raise(Event::LOBBY_REFRESH_MAIN_ACTIVITY_ACTIVE);
}

void FullScaleTaskBusiness::OnRefreshProgress(const GetWorldTaskProcessResponse& answer) {
    // Without a task the count is dropped, and TickState then has nothing to do.
    if (FullScaleTaskData* const task = WorldTasks().GetFullScaleTask()) task->currNum = answer.CurrNum;
    WorldTasks().TickState();
}

void FullScaleTaskBusiness::OnTaskUpdate(const PushWorIdTaskUpsert& push) {
    FullScaleTaskData* const task = WorldTasks().GetFullScaleTask();
    if (!task) return;
    const auto& userTask = push.UserTask;
    // The player's part changes only if the push is about the task held here. Marks are matched by
    // id too, and unknown ones are skipped.
    if (userTask.Id == task->userTask.id) task->userTask = {userTask.Id, userTask.Num, userTask.Flag};
    for (const auto& mark : push.WorldTasks)
        if (ProgressData* const progress = task->GetProgress(mark.Id)) progress->isReceived = mark.Flag != 0;
    WorldTasks().TickState();
}

static void ShowReceived(const auto& rewards) {
    GameUI::Window::GetItemHint({.title = LocalText("WindowGetItem.Title.CongratulationGet"),
                                 .itemData = ItemHelper::CreateItems(rewards)});
}

// Only shows the reward and refreshes the button. The task's flags don't change here; they come
// with PushWorIdTaskUpsert.
void FullScaleTaskBusiness::OnBuyFullScaleCallBack(const RewardUserWorIdTaskResponse& answer) {
    ShowReceived(answer.Reward);
    Raise(Event::LOBBY_REFRESH_BTNGETACTIVE);
}

// The same for the marks of the shared count: isReceived is left to OnTaskUpdate.
void FullScaleTaskBusiness::OnBuyFullScaleTaskCallBack(const RewardWorIdTaskResponse& answer) {
    ShowReceived(answer.Reward);
    Raise(Event::LOBBY_REFRESH_WORLDTASKS);
}
