/*
 * Runs the frame of the task window and its page of daily tasks. The frame opens the requested tab
 * and lights the red marks, while the daily page draws tasks, activity points and reward boxes
 * from TaskDataMgr. Taps that collect something only send a request. What the page shows changes
 * later, when an event tells it to read the manager again.
 */
#include "lobby/tasks/screens/lobby_task_panels.h"
#include "base/fatal_define.h"
#include "core/panels/windows/window.h"
#include "lobby/common/events.h"
#include "lobby/common/red_point_mgr.h"
#include "lobby/common/top_bar.h"
#include "lobby/login/events.h"
#include "lobby/tasks/events.h"
#include "net/ask_lobby.h"
#include "protocol/messages/tasks.h"

namespace GameUI {
namespace Event = LobbyEvent;
static TaskDataMgr& Tasks() { return TaskDataMgr::Instance(); }
static RewardBoxItemDataMgr& Boxes() { return RewardBoxItemDataMgr::Instance(); }

// ---- The frame

void LobbyTaskPanel::OnInit(UIPanel& panel) { UINavigation::AddTo(panel, "Title.Task"); }

void LobbyTaskPanel::OnShow() {
    Listen<&LobbyTaskPanel::ShowMenuRedImage>(Event::LOBBY_RED_STATE);
    ShowMenuRedImage();
    // Tabs count from 0 in the order of their keys, so 2 opens the main tasks. A value of 0
    // selects nothing here and leaves the tabs as they are.
    if (const int page = GetIntentValue(taskPageIndex)) pages->SelectRadio(page);
}

void LobbyTaskPanel::ShowMenuRedImage() {
    const auto lit = [](RedPointType type) { return RedPointMgr::Instance().GetRedTypeState(type); };
    // This mark belongs to the achievements, whatever its name suggests; the main tasks have their
    // own on the next line.
    menuRedImage->SetActive(lit(RedPointType::AchievementsRedPoint));
    mainTaskRedImage->SetActive(lit(RedPointType::MainTasksRedPoint));
    taskDayRedImage->SetActive(lit(RedPointType::TaskDayPoint));
}

// ---- Daily tasks

void LobbyTaskDayPanel::OnInit(UIPanel&) {
    for (std::size_t i = 0; i < buttons.size(); ++i) {
        buttons[i]->onClick.Add(bind<&This::OnClickAwardBox>(this));
        // Names and thresholds come from a table, so they are set once here, while ShowActivity
        // handles what changes. A slot without a table entry keeps its texts.
        const RewardBoxItemData* const box = Boxes().GetRewardBoxData(int(i));
        if (!box) continue;
        tips[i]->SetText(box->Name(), box->Describe());
        thresholds[i]->SetText(std::to_string(box->activity));
    }
}

void LobbyTaskDayPanel::OnShow() {
    Listen<&This::Refresh>(Event::REFRESH_DAILY_TASK);
    Listen<&This::ShowActivity>(Event::REFRESH_DAILY_ACTIVITY);
    Listen<&This::Refresh>(Event::LOBBY_CREATE_TASKDAY_SERVER);
    Listen<&This::CreateDayTask>(Event::Lobby_AllMsg_Done);
    // The page is drawn below without waiting for the response, so it may start with an empty
    // list.
    if (Tasks().dicDailyTasks.empty()) {
        GameLogging::Info("The lobby sent no daily tasks; requesting them again");
        TellLobby(GameMsg::TaskQueryAllDailyTasksRequest());
    }
    Refresh();
}

void LobbyTaskDayPanel::Refresh() {
    ShowActivity();
    CreateDayTask();
}

// The list is given ids only; each Row looks up its task and its progress by id.
void LobbyTaskDayPanel::CreateDayTask() { taskList->Show(Tasks().TaskItemId); }

void LobbyTaskDayPanel::ShowActivity() {
    constexpr int shineEffectId = 1026, full = 150;   // activity points for a full bar
    const int activity = Tasks().activityExp;
    activeText->SetText(std::to_string(activity));
    // 75 points fill half of the bar.
    activeSlider->SetFillAmount(float(activity) / float(full));
    for (std::size_t i = 0; i < buttons.size(); ++i) {
        const RewardBoxItemData* const box = Boxes().GetRewardBoxData(int(i));
        // A box is out of reach, waiting or received. With a threshold of 30, 20 points leave it
        // closed, and 35 points make it wait until its flag is set. Without a table entry reached
        // is false, and the flag isn't read at all.
        const bool reached = box && activity >= box->activity,
                   isReceived = reached && Tasks().lsActivityFlag[i], isWaiting = reached && !isReceived;
        closed[i]->SetActive(!isReceived);
        opened[i]->SetActive(isReceived);
        taken[i]->SetActive(isReceived);
        waiting[i]->SetActive(isWaiting);
        tips[i]->SetActive(!isWaiting);   // a tap collects it instead
        if (!isWaiting) {
            // The effect starts only if it isn't running yet, because this method runs on each
            // change of activity and would otherwise restart it.
            glow[i]->Stop();
        } else if (!glow[i]->IsPlaying()) {
            glow[i]->Play(shineEffectId);
            glow[i]->SetNativeSize();
        }
    }
}

void LobbyTaskDayPanel::OnClickAwardBox(UIButton& button) {
    // All boxes share this handler, so the position of the tapped button among the controls gives
    // the index of the box.
    const auto found = std::ranges::find(buttons, &button, [](const auto& other) { return other.get(); });
    const int index = int(found - buttons.begin()), count = int(Boxes().GetRewardBoxItemData().size());
    const RewardBoxItemData* const box = Boxes().GetRewardBoxData(index);
    if (!box)
        return GameLogging::Fatal(FatalDefine::ArrayArgumentException, "There is no box at index {1} of {0}",
                                  count, index);
    // A box that is still closed or already collected sends nothing to the lobby.
    if (Tasks().activityExp < box->activity || Tasks().lsActivityFlag[index]) return;
    // The lobby counts boxes from 1, so index 0 asks for level 1.
    AskLobbyInTurn<&GameMsg::TaskRewardDailyActivityRequest::Level>(index + 1);
}

void LobbyTaskDayPanel::Row::OnRefresh() {
    const auto id = Entry(Tasks().TaskItemId);
    // An id missing from the table leaves task_ null. The row then keeps its old look, and both
    // click handlers do nothing.
    task_ = id ? TaskItemDataMgr::Instance().GetTaskItemData(*id) : nullptr;
    if (!task_) return;
    // A task without stored progress counts as not complete, and its title shows 0, as in "(0/3)".
    const TaskData* const progress = Tasks().Find(task_->id);
    const TaskState state = progress ? progress->flag : TaskState::NotComplete;
    // The start button needs somewhere to go, so a task whose function is 0 never shows it.
    startButton->SetActive(state == TaskState::NotComplete && task_->function != 0);
    getButton->SetActive(state == TaskState::CompleteNotGet);
    overImage->SetActive(state == TaskState::CompleteAndGet);
    text1->SetText(Format("{0} ({1}/{2})", task_->Name(), progress ? progress->num : 0, task_->condition));
    text2->SetText(task_->Description());
    text3->SetText(LocalText("Msg_ExperienceValueUp", task_->expAward));
    text4->SetText(LocalText("Msg_ActiveValueUp", task_->activeAward));
    iconImage->SetSpriteAsync(task_->iconPath);
}

void LobbyTaskDayPanel::Row::OnClickStartBtn() {
    if (task_ && task_->function) UIHelper::UISkip(task_->function);
}

void LobbyTaskDayPanel::Row::OnClickGetBtn() {
    if (!task_) return;
    // Nothing changes in the row here; it is drawn anew when the list is next refreshed.
    AskLobbyInTurn<&GameMsg::TaskRewardDailyTaskRequest::TaskId>(task_->id);
}
}   // namespace GameUI
