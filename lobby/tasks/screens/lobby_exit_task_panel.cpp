/*
 * Fills the screen shown before leaving the game from the weekly login, the activity boxes and the
 * daily tasks, then closes it when a countdown runs out. Everything is read once, in OnShow; after
 * that only the countdown text and the box's tip change. ShowBox picks the box that OnPointerDown
 * later describes, and ShowTask decides which panels are visible.
 */
#include "lobby/tasks/screens/lobby_exit_task_panel.h"
#include "engine/engine.h"
#include "lobby/items/item_ids.h"
#include "lobby/items/prop_item_data.h"
#include "lobby/signin/weekly_login.h"
#include "lobby/tasks/daily_tasks.h"
#include "platform/sdk/any_sdk.h"

namespace GameUI {
static TaskDataMgr& Tasks() { return TaskDataMgr::Instance(); }
static RewardBoxItemDataMgr& Boxes() { return RewardBoxItemDataMgr::Instance(); }

void LobbyExitTaskPanel::OnInit(UIPanel&) {
    boxGesture->onTouchDown.Add(bind<&This::OnPointerDown>(this));
    boxGesture->onTouchUp.Add(bind<&This::OnPointerUp>(this));
}

void LobbyExitTaskPanel::OnShow() {
    constexpr float shownSeconds = 16;
    secondsLeft_ = shownSeconds;
    tipPanel->SetActive(false);
    GetPerWeekData();
    ShowBox();
    ShowTask();
}

void LobbyExitTaskPanel::OnUpdate() {
    // Once the time is used up nothing more happens here, so CloseUI is called only once per
    // countdown. The text drops the fraction: with 15.9 seconds left it shows 15, and a long frame
    // that overshoots still shows 0.
    if (secondsLeft_ <= 0) return;
    secondsLeft_ -= Engine::Get().DeltaTime();
    countDownText->SetText(Format("{0} ({1})", LocalText("Message.Cancel"), std::max(int(secondsLeft_), 0)));
    if (secondsLeft_ <= 0) CloseUI();
}

void LobbyExitTaskPanel::OnExitClick() { AnySDK::Instance().ConfirmExitGame(); }

void LobbyExitTaskPanel::OnPointerDown() {
    const RewardBoxItemData* const box = Boxes().GetRewardBoxData(boxIndex_);
    if (!box) return;
    tipPanel->SetActive(true);
    tipText->SetText(box->Name());
    tipDescText->SetText(box->Describe());
}

void LobbyExitTaskPanel::GetPerWeekData() {
    const auto [prop, number] = WeeklyLoginMgr::Instance().NextReward();
    const PropItemData* const item = prop ? PropItemDataMgr::Instance().GetPropItemById(prop) : nullptr;
    // Without a next reward, or with an item that isn't in the table, the controls keep what they
    // showed before.
    if (!item) return;
    const std::string name = number == 1 ? item->Name() : Format("{0}*{1}", item->Name(), number);
    // Both sets of controls get the same reward, because it is ShowTask that later chooses between
    // the side panels and the centre one.
    for (UIText* const text : {perWeekNameText.get(), centrePerWeekRewardNameText.get()}) text->SetText(name);
    for (UIImage* const icon : {perWeekIconImage.get(), centrePerWeekImage.get()})
        icon->SetSpriteAsync(item->iconPath);
}

// Shows the first box that can be collected, or else the next one within reach.
void LobbyExitTaskPanel::ShowBox() {
    constexpr int maxActivity = 195;   // of all daily tasks
    const int activity = Tasks().activityExp;
    const auto& boxes = Boxes().GetRewardBoxItemData();
    // The flags are indexed by the box's position, so boxes beyond boxCount are left out.
    const std::size_t count = std::min(boxes.size(), TaskDataMgr::boxCount);
    std::size_t receivedCount = 0, open = count;
    // Stops at the first box out of reach, which relies on the boxes being sorted by rising
    // activity. With boxes at 30, 60 and 90 and an activity of 70, the first two are looked at. If
    // only the first was received, open becomes 1 and that box is shown; if both were, open stays
    // at count and receivedCount, 2, gives the next box.
    for (std::size_t i = 0; i < count && activity >= boxes[i].activity; ++i)
        if (Tasks().lsActivityFlag[i])
            ++receivedCount;
        else
            open = std::min(open, i);
    boxIndex_ = int(open < count ? open : std::min(receivedCount, count ? count - 1 : 0));
    boxImage->SetActive(receivedCount < TaskDataMgr::boxCount);
    if (const RewardBoxItemData* const box = Boxes().GetRewardBoxData(boxIndex_))
        boxImage->SetSprite(box->iconPath);
    slider->SetMinValue(0);
    slider->SetMaxValue(float(maxActivity));
    slider->SetValue(float(activity));
    activePanelText->SetText(Format("{0}{1}/{2}", LocalText("LobbyEixtActive"), activity, maxActivity));
}

// Shows the task that is nearest to completion, or else one that hasn't been started.
void LobbyExitTaskPanel::ShowTask() {
    const TaskItemData *nearest = nullptr, *untouched = nullptr;
    float share = 0;
    std::size_t doneCount = 0;
    for (const int id : Tasks().TaskItemId) {
        const TaskItemData* const task = TaskItemDataMgr::Instance().GetTaskItemData(id);
        if (!task) continue;
        const TaskData* const progress = Tasks().Find(id);
        if (progress && progress->flag != TaskState::NotComplete) {
            ++doneCount;
            continue;
        }
        if (!progress && !untouched) untouched = task;
        if (!progress) continue;
        // A task done 3 times out of 4 (0.75) beats one done 5 times out of 10 (0.5). On a tie the
        // lower id wins, whatever the order of the ids. A task with a progress entry of 0 still
        // goes before one without an entry. The max keeps a condition of 0 from dividing by zero.
        const float ratio = float(progress->num) / float(std::max(task->condition, 1));
        if (!nearest || ratio > share || (ratio == share && id < nearest->id)) {
            nearest = task;
            share = ratio;
        }
    }
    // The first test keeps an empty task table from counting as everything done.
    const bool all = doneCount > 0 && doneCount == ItemIDDataMgr::Instance().TaskData().size();
    leftPanel->SetActive(!all);
    rightPanel->SetActive(!all);
    centrePanel->SetActive(all);
    const TaskItemData* const task = nearest ? nearest : untouched;
    if (!task) return;
    taskNameText->SetText(task->Name());
    taskDescText->SetText(task->Description());
    expText->SetText(LocalText("LobbyEixtExp") + std::to_string(task->expAward));
    activeText->SetText(LocalText("LobbyEixtActive") + std::to_string(task->activeAward));
}
}   // namespace GameUI
