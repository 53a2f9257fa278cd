/*
 * Shows the task shared by all players and sends the player's claims to the lobby. Each method and
 * row fetches the current task from FullScaleTaskMgr afresh and leaves its controls alone if there
 * is none. A refresh runs downwards: SetViewData draws the fixed parts and calls ShowProgress,
 * which draws the bar and marks and ends with the claim button. The lobby's events enter this
 * chain at the step they affect, and claims only send a request, so the display changes through
 * later events.
 */
#include "lobby/tasks/screens/lobby_full_scale_task_panel.h"
#include "core/ui/lists/ui_grid_layout.h"
#include "core/ui/ui_tools.h"
#include "lobby/chat/chat_data.h"
#include "lobby/heropages/events.h"
#include "lobby/runes/events.h"
#include "lobby/share/share_data.h"
#include "lobby/tasks/events.h"
#include "lobby/windows/rule_data.h"
#include "net/ask_lobby.h"
#include "protocol/messages/events.h"

namespace GameUI {
namespace Event = LobbyEvent;
static FullScaleTaskMgr& WorldTasks() { return FullScaleTaskMgr::Instance(); }

void LobbyFullScaleTaskPanel::OnShow() {
    Listen<&This::SetViewData>(Event::LOBBY_REFRESH_MAIN_ACTIVITY_ACTIVE);   // the next month's task
    Listen<&This::ShowProgress>(Event::LOBBY_REFRESH_WORLDTASKS);
    Listen<&This::ShowProgress>(Event::LOBBY_REFRESH_PROGRESS);
    Listen<&This::OnRefreshBtnGetActive>(Event::LOBBY_REFRESH_BTNGETACTIVE);
    // Updates of the marks and of the player's part.
    Listen<&This::ShowProgress>(Event::LOBBY_PUSH_WORLDTASKUPDATE);
    // The listeners are in place before progress is requested, so the answer finds them. Until it
    // comes, SetViewData shows what is already held.
    AskLobbyInTurn(GameMsg::GetWorldTaskProcessRequest());
    SetViewData();
}

void LobbyFullScaleTaskPanel::SetViewData() {
    const FullScaleTaskData* const task = WorldTasks().GetFullScaleTask();
    if (!task) return;
    conditionsText->SetText(task->des);
    const int rewards = int(task->lsFullScaleTaskRewardData.size());
    constexpr int itemsPerLine = 5;
    // Fewer than five rewards don't fill a line and are centred; from five on they start at the
    // left. A layout that isn't a grid keeps its own alignment.
    if (auto* const grid = dynamic_cast<UIGridLayout*>(rewardList->layout()))
        grid->SetChildAlignment(rewards < itemsPerLine ? TextAnchor::UpperCenter : TextAnchor::UpperLeft);
    rewardList->Show(task->lsFullScaleTaskRewardData);
    const std::string pattern = LocalText("BetGameRecordDateFormat");
    timesText->SetText(LocalText("Activity.NewBirdLoginInDesc",
                                 LocalText("BetGameDailyBetDateTimeFormat", task->openTime.ToString(pattern),
                                           task->endTime.ToString(pattern))));
    shareButton->SetActive(task->isShare);
    ShowProgress();
}

void LobbyFullScaleTaskPanel::ShowProgress() {
    const FullScaleTaskData* const task = WorldTasks().GetFullScaleTask();
    if (!task) return;
    // The bar is filled by the share of the target: 300 out of 1200 gives 0.25. The max avoids a
    // division by zero when the target is 0.
    activeSlider->SetFillAmount(float(task->currNum) / float(std::max(task->targetNum, 1)));
    progressList->Show(task->lsProgress);
    OnRefreshBtnGetActive();
}

// Also called on its own when only the claim button's state has changed. The hint is chosen in
// order: reward already collected, then common target reached while the player's own part is still
// open, then the general text.
void LobbyFullScaleTaskPanel::OnRefreshBtnGetActive() {
    UITools::SetButtonGray(getButton.get(), !WorldTasks().GetRewardState());
    const FullScaleTaskData* const task = WorldTasks().GetFullScaleTask();
    const bool lacksOwnPart =
        task && task->currNum >= task->targetNum && task->userTask.flag == UserTaskState::NotComplete;
    hintText->SetText(LocalText(WorldTasks().UserTkState.Value() == UserTaskState::CompleteAndGet
                                    ? "Nameplate.PointHasGet"
                                : lacksOwnPart ? "FullScaleTaskOwnHint"
                                               : "FullScaleTaskTxtHint"));
}

void LobbyFullScaleTaskPanel::RewardUserWorIdTask() { AskLobbyInTurn(GameMsg::RewardUserWorIdTaskRequest()); }

void LobbyFullScaleTaskPanel::OnBtnShareClick() {
    Core()->UI().Show("LobbySharePanel", {sharedKind = ShareType::FullScaleTask});
}

void LobbyFullScaleTaskPanel::OnBtnChatShareClick() {
    // The prepared message is the visible hint followed by a block that marks it as a share of
    // this task and carries its name.
    Raise(Event::LOBBY_SetTypeAhead,
          Format("{0}<Custom><FullScaleTaskShare>1*</FullScaleTaskShare><FullScaleTaskShareName>{1}"
                 "</FullScaleTaskShareName></Custom>",
                 LocalText("FullScaleTaskShareDesHint"), LocalText("FullScaleTaskShareNameHint")));
    ChatTools::Open(*Core(), EChatTabType::Public, eChatOpenFromType::MatchRoom);
}

void LobbyFullScaleTaskPanel::OnBtnHelpClick() {
    Core()->UI().Show("LobbyRuleDesPanel", {ruleType = ERuleType::FullScaleTask});
}

// ---- The reward for the player's part

void LobbyFullScaleTaskPanel::GridUIListItemBusiness::OnRefresh() {
    const FullScaleTaskData* const task = WorldTasks().GetFullScaleTask();
    const auto reward = task ? Entry(task->lsFullScaleTaskRewardData) : nullptr;
    if (!reward) return;
    const auto& [goods, special] = *reward;
    iconImage->SetSpriteAsync(goods.iconPath, true, {});
    const float scale = GoodsTypeHelp::SetItemSize(goods.typeId, goods.shopItemType);
    iconImage->UiRect().SetScale({scale, scale, scale});
    // Every reward but the last shows this image: with three rewards, rows 0 and 1 have it and row
    // 2 doesn't.
    addHintImage->SetActive(Index() + 1 < int(task->lsFullScaleTaskRewardData.size()));
    effect->SetActive(special);
    // A single item shows no number.
    levelText->SetText(goods.number > 1 ? std::to_string(goods.number) : "");
    signImage->SetActive(goods.typeId == PropTypeID::HeroEpCard || goods.typeId == PropTypeID::SkinEpCard);
    tip->SetText(goods.name, goods.des);
}

// ---- The marks

void LobbyFullScaleTaskPanel::RewardRow::OnRefresh() {
    constexpr int shineEffectId = 1026, thousand = 1000,
                  tenThousand = 10'000;   // units in which languages count
    const FullScaleTaskData* const task = WorldTasks().GetFullScaleTask();
    const auto mark = task ? Entry(task->lsProgress) : nullptr;
    if (!mark) return;
    const bool reached = task->currNum >= mark->progress;
    if (const auto* const icons = iconImage->Owner().Get<UISpriteSet>())
        iconImage->SetUISpriteSetIndex(*icons, Index());
    UITools::SetGray(*iconImage, mark->isReceived);
    // The text gets the mark in both units, so each translation can use the one it needs: 250000
    // is passed as 250 and as 25. Remainders are dropped.
    nameText->SetText(
        LocalText("FullScaleTaskMark", mark->progress / thousand, mark->progress / tenThousand));
    levelText->SetText(!reached ? ""
                                : LocalText(mark->isReceived ? "LobbyFriendInviteRewardCompleteHint"
                                                             : "LobbyFriendInviteRewardGetCompleteHint"));
    // Only a mark that is reached and not yet collected shines. Rows are refreshed with each
    // progress update, so an effect that is already playing is left to run instead of being
    // started again.
    if (!reached || mark->isReceived) {
        uiEffect->Stop();
    } else if (!uiEffect->IsPlaying()) {
        uiEffect->Play(shineEffectId);
        uiEffect->SetNativeSize();
    }
    // The exact opposite of the shining state: while the reward can be claimed the tip gives way,
    // so that a tap claims it.
    tip->SetInteractable(!reached || mark->isReceived);
    if (!mark->lsProgressReward.empty()) {
        const GoodsTypeData& goods = mark->lsProgressReward[0];
        tip->SetText(goods.number > 1 ? LocalText("Activity.NewBirdLoginInItemInfo", goods.name, goods.number)
                                      : goods.name,
                     goods.des);
    }
    // The mark is placed where the bar will end when it is reached, to the nearest tenth.
    constexpr float positions[] = {0, 50, 100, 155, 215, 280, 340, 400, 460, 515}, height = -70;
    // A mark at 300 of 1000 has a share of 0.3, so tenth is 3 and the row goes to positions[2],
    // which is 100. A mark at 20 of 1000 rounds to 0 and is raised to 1, which keeps the index
    // from going below the array; marks beyond the target are held at the last position.
    const float share = float(mark->progress) / float(std::max(task->targetNum, 1));
    const int tenth = std::clamp(int(std::lround(std::min(share, 1.f) * 10)), 1, 10);
    Item()->UiRect().SetPositionUi({positions[tenth - 1], height});
}

void LobbyFullScaleTaskPanel::RewardRow::OnBtnGetClick() {
    const FullScaleTaskData* const task = WorldTasks().GetFullScaleTask();
    const auto mark = task ? Entry(task->lsProgress) : nullptr;
    // A mark that has been collected isn't asked for again. Otherwise the request names the mark
    // by its id, not by its row.
    if (!mark || mark->isReceived) return;
    AskLobbyInTurn<&GameMsg::RewardWorIdTaskRequest::NodeId>(mark->id);
}
}   // namespace GameUI
