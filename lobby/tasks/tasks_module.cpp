/*
 * Connects the lobby's task messages to the managers and screens, and registers the classes that
 * take part. RegisterTasks installs the receivers table, and from then on each message either runs
 * a small function here or goes out as an event. The functions store new data before they raise
 * events, because the listeners read the managers instead of the message. World task answers are
 * the exception: they travel with the event.
 */
#include "core/app/universe_classes.h"
#include "core/events/ui_event_manager.h"
#include "core/panels/panel_classes.h"
#include "core/panels/windows/window.h"
#include "engine/text/localization.h"
#include "lobby/activities/gift_activities.h"
#include "lobby/common/events.h"
#include "lobby/lobby_module.h"
#include "lobby/tasks/daily_tasks.h"
#include "lobby/tasks/events.h"
#include "lobby/tasks/main_tasks.h"
#include "lobby/tasks/newbie_tasks.h"
#include "lobby/tasks/screens/lobby_exit_task_panel.h"
#include "lobby/tasks/screens/lobby_full_scale_task_panel.h"
#include "lobby/tasks/screens/lobby_main_task_panel.h"
#include "lobby/tasks/screens/lobby_task_panels.h"
#include "lobby/tasks/world_task.h"
#include "net/receivers.h"
#include "protocol/messages/events.h"
#include "protocol/messages/tasks.h"

namespace {
using namespace GameMsg;
namespace Event = LobbyEvent;
MainTaskItemDataMgr& MainTasks() { return MainTaskItemDataMgr::Instance(); }
NewBirdTaskDataMgr& NewbieTasks() { return NewBirdTaskDataMgr::Instance(); }

// Shared by main and newbie rewards. World task rewards have their own version with another title
// in world_task.cpp.
void ShowReceived(const std::vector<GameUI::GetItemData>& items) {
    GameUI::Window::GetItemHint({.title = LocalText("WindowGetItem.Title.SussesGet"), .itemData = items});
}

void OnDailyTasks(const TaskQueryAllDailyTasksResponse& answer) {
    TaskDataMgr::Instance().ConvertDailyTaskData(answer);
}

void OnDailyTask(const PushDailyTaskUpsert& push) { TaskDataMgr::Instance().UpsertDailyTaskData(push); }
void OnNewDay(const PushDailyTaskReset& push) { TaskDataMgr::Instance().ResetDailyTaskData(push); }
void OnActivity(const PushDailyActivityUpdate& push) { TaskDataMgr::Instance().UpdateDailyActivity(push); }

// Takes the full list of main tasks. Here only the red marks are told about it, while OnMainTask
// below also refreshes the open screen.
void OnMainTasks(const TaskQueryAllMainTasksResponse& answer) {
    MainTasks().initTaskNetWorkData(answer);
    Raise(Event::LOBBY_RED_STATE);
}

void OnMainTask(const PushMainTaskUpsert& push) {
    MainTasks().initTaskNetWorkData(push);
    // An open LobbyMainTaskPanel raises this event too when it handles REFRESH_MAIN_TASK. Raising
    // it here keeps the marks right while that panel isn't listening.
    Raise(Event::LOBBY_RED_STATE);
    Raise(Event::REFRESH_MAIN_TASK);
}

// The content of the response isn't used. The items shown come from the manager's own record,
// which is read after TaskFinish and after the screen has been refreshed.
void OnMainReward(const TaskRewardMainTaskResponse&) {
    MainTasks().TaskFinish();
    Raise(Event::REFRESH_MAIN_TASK);
    ShowReceived(MainTasks().recordLstGetItemData);
}

void OnNewbieTasks(const TaskQueryAllNewBirdTasksResponse& answer) { NewbieTasks().OnQueryResponse(answer); }

void OnNewbieTask(const PushNewBirdTaskUpsert& push) {
    NewbieTasks().OnTaskUpsert(push);
    // The novice gift depends on these tasks, so it is updated after the task is stored. The
    // activity may be absent, and then only the task changes.
    auto* const gifts =
        ActivityManager::Instance().GetActivity<NoviceGiftActivity>(int(EActivityType::NoviceGift));
    if (gifts) gifts->OnNoviceGiftUpdate();
}

void OnNewbieReward(const TaskRewardNewBirdTaskResponse&) {
    NewbieTasks().TaskFinish();
    ShowReceived(NewbieTasks().RewardItemData);
}

// Looks at the code itself. An error closes the world task's panel state, and a good answer goes
// on to FullScaleTaskBusiness::OnTask.
void OnWorldTask(GetWorldTaskInfoResponse& answer) {
    // Listeners get a pointer to an answer that belongs to the caller, so whatever they want to
    // keep has to be copied.
    if (answer.Code == 0) return Raise(Event::LOBBY_QUERY_FULLSCALE_DATA, &answer);
    FullScaleTaskMgr::Instance().PanelState.SetValue(PanelActiveState::Close);
}

void OnWorldProgress(GetWorldTaskProcessResponse& answer) {
    // A failed answer is dropped, and the last known progress stays on screen.
    if (answer.Code == 0) Raise(Event::LOBBY_REFRESH_PROGRESS, &answer);
}

void OnShared(const TaskCompleteActionResponse&) {}   // nothing waits for this response

// One entry for each message type. Call runs a function from above, RaiseMessage hands the message
// itself to the listeners of an event, and Raise only announces that something happened. To handle
// a new message, add a line here; a function alone is not connected to anything.
constexpr Receiver receivers[] = {
    Receive<TaskQueryAllDailyTasksResponse>().Tip().Call<OnDailyTasks>(),
    Receive<TaskRewardDailyActivityResponse>().Tip().RaiseMessage(Event::GET_BOXITEM_REWARD),
    Receive<TaskRewardDailyTaskResponse>().Tip().Raise(Event::SHOW_DAILY_REWARD),
    Receive<PushDailyTaskUpsert>().Call<OnDailyTask>(),
    Receive<PushDailyTaskReset>().Call<OnNewDay>(),
    Receive<PushDailyActivityUpdate>().Call<OnActivity>(),
    Receive<TaskQueryAllMainTasksResponse>().Tip().Call<OnMainTasks>(),
    Receive<PushMainTaskUpsert>().Call<OnMainTask>(),
    Receive<TaskRewardMainTaskResponse>().Tip().Call<OnMainReward>(),
    Receive<TaskQueryAllNewBirdTasksResponse>().Tip().Call<OnNewbieTasks>(),
    Receive<PushNewBirdTaskUpsert>().Call<OnNewbieTask>(),
    Receive<TaskRewardNewBirdTaskResponse>().Tip().Call<OnNewbieReward>(),
    Receive<TaskCompleteActionResponse>().Call<OnShared>(),
    Receive<GetWorldTaskInfoResponse>().Call<OnWorldTask>(),
    Receive<GetWorldTaskProcessResponse>().Call<OnWorldProgress>(),
    Receive<RewardWorIdTaskResponse>().Tip().RaiseMessage(Event::LOBBY_BUY_FULLSCALE_TASK_CALLBACK),
    Receive<RewardUserWorIdTaskResponse>().Tip().RaiseMessage(Event::LOBBY_BUY_FULLSCALE_CALLBACK),
    Receive<PushWorIdTaskUpsert>().RaiseMessage(Event::LOBBY_PUSH_WORLDTASKUPDATE),
};
}   // namespace

void RegisterTasks() {
    Receivers::Add(receivers);
    using Classes = UniverseClasses;
    // FullScaleTaskBusiness has to be among these classes: its OnStart subscribes to the world
    // task events raised by the receivers, and its handlers are what fill FullScaleTaskMgr.
    Classes::Add<UnlockFunctionDataMgr, LevelRewardDataMgr, TaskRewardDataMgr, MainTaskItemDataMgr,
                 TaskItemDataMgr, RewardBoxItemDataMgr, TaskDataMgr, FullScaleTaskMgr, MainTaskBusiness,
                 TaskDayBusiness, FullScaleTaskBusiness>();
    using namespace GameUI;
    // Panels are opened by name, as the tab keys of LobbyTaskPanel do with LobbyTaskDayPanel and
    // LobbyMainTaskPanel.
    PanelClasses::Add<LobbyTaskPanel, LobbyTaskDayPanel, LobbyMainTaskPanel, LobbyExitTaskPanel,
                      LobbyFullScaleTaskPanel>();
}
