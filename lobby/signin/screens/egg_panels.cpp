/*
 * Runs two activities in which the player finishes tasks and breaks something open for a reward:
 * eggs in a loop and wizard cards in a list. BoundActivePanel holds the common sequence: Claim
 * asks the lobby, OnReward stores the items and starts the animation through BreakOpen, and
 * ShowReward shows them when its time is up. While opening_ is set, further claims and updates are
 * held back. The derived panels supply BreakOpen and Refresh and must call the base OnShow, which
 * registers the answers' listeners. Both draw from the shared activity data, where a subject's id
 * and taskID lead to its table rows.
 */
#include "lobby/signin/screens/egg_panels.h"
#include "base/game_logging.h"
#include "core/panels/windows/window.h"
#include "core/sound/wwise_controller.h"
#include "core/ui/ui_tools.h"
#include "lobby/activities/activity_dates.h"
#include "lobby/common/lobby_panel_manager.h"
#include "lobby/items/goods_look.h"
#include "lobby/items/reward_items.h"
#include "lobby/share/share_data.h"
#include "lobby/signin/events.h"
#include "lobby/windows/rule_data.h"
#include "net/ask_lobby.h"
#include "net/events.h"
#include "protocol/messages/events.h"

namespace GameUI {
using State = EActiveSubjectState;
namespace Event = LobbyEvent;
namespace {
TaskBindActiveDataMgr& TaskActivityData() { return TaskBindActiveDataMgr::Instance(); }
}   // namespace

// ---- Possible rewards

void BoundRewardRow::OnRefresh() {
    const auto reward = Entry(Rewards());
    if (!reward) return;
    // Anything that isn't a rune is looked up as a prop.
    const bool isRune = reward->rewardType == BoundRewardData::Rune;
    const auto look = LookOf(isRune ? ShopItemType::Rune : ShopItemType::Prop, reward->reward);
    // Written before the test for a missing look, so a row without one doesn't keep the level of
    // an earlier reward.
    levelText->SetText(look ? look->Level() : "");
    experienceTag->SetActive(reward->experience == 1);
    if (!look) return;
    icon->SetSprite(look->icon);
    icon->UiRect().SetScale({reward->scale, reward->scale, 1});
    tip->SetText(look->name, LocalTextOr(reward->des));
}

// ---- Opening one

void BoundActivePanel::OnShow() {
    // The three ways a claim can go on: new subject data, an answer with the reward or a refusal,
    // and no answer at all.
    Listen<&BoundActivePanel::OnUpdated>(Event::LOBBY_EASTEREGGUPDATE);
    Listen<&BoundActivePanel::OnReward>(Event::LOBBY_EASTEREGGREWARD);
    Listen<&BoundActivePanel::OnNoAnswer>(Event::LOBBY_MESSAGE_RECV_TIMEOUT);
}

void BoundActivePanel::OnHide() {
    // This timer isn't tied to whileShown, so it has to be removed by hand, or ShowReward would
    // run on a hidden panel.
    Core()->Timer().RemoveTimer(std::exchange(timer_, nullptr));
    opening_ = false;
    // Closing the panel during the animation mustn't swallow the reward, so items already received
    // are shown at once.
    if (!rewards_.empty()) LobbyPanelManager::ShowGetItemHint(std::exchange(rewards_, {}));
}

void BoundActivePanel::Claim(int subject) {
    if (opening_) return;
    // Takes the result of AskLobby: if that is false, the panel isn't locked and the player can
    // tap again.
    opening_ = AskLobby<&GameMsg::RewardEasterEggTaskRequest::EggId>(subject);
}

void BoundActivePanel::OnUpdated(int isAll) {
    // An update during opening would draw the subject as broken before its animation. It is
    // dropped, as ShowReward refreshes everything afterwards.
    if (!opening_) Refresh(isAll != 0);
}

void BoundActivePanel::OnReward(const EventArg& argument) {
    const auto* const answer = argument.As<GameMsg::RewardEasterEggTaskResponse>();
    if (!answer) return OnNoAnswer();   // the lobby has refused
    for (GetItemData& item : ItemHelper::CreateItems(answer->Reward)) rewards_.push_back(std::move(item));
    // BreakOpen starts the animation and returns its length in seconds: 1.5 becomes 1500 ms. A
    // length of 0 becomes 1 ms, so the reward still comes through ShowReward.
    timer_ = Core()->Timer().AddTimer(std::max(1, int(BreakOpen() * 1000)),
                                      bind<&BoundActivePanel::ShowReward>(this));
}

void BoundActivePanel::OnNoAnswer() {
    // Without a claim under way there is nothing to undo. A running timer means the reward has
    // arrived, and unlocking now would allow a second claim during the animation.
    if (!opening_ || timer_) return;   // it is already breaking
    opening_ = false;
    Refresh(false);
}

void BoundActivePanel::ShowReward() {
    // The timer has fired, so its handle is dropped; OnHide must not remove it, and OnNoAnswer
    // must not take it for a running one.
    timer_ = nullptr;
    opening_ = false;
    // The exchange empties the list as it is shown, so OnHide can't show the same items again.
    if (!rewards_.empty()) LobbyPanelManager::ShowGetItemHint(std::exchange(rewards_, {}));
    Refresh(true);
}

// ---- Eggs

const std::vector<BoundRewardData>& LobbyEasterEggActivePanel::RewardShowItemBusiness::Rewards() const {
    return TaskActivityData().Eggs().rewardDatas;
}

void LobbyEasterEggActivePanel::EasterEggItemBusiness::OnRefresh(Object*) {
    const auto& eggs = TaskActivityData().Subjects();
    // An item past the end of the current subjects is left as it is.
    if (Item()->Index() >= int(eggs.size())) return;
    const TaskActiveSubject& egg = eggs[Item()->Index()];
    const EasterEggData* const data = FindRow(TaskActivityData().Eggs().eggDatas, egg.id);
    if (!data) return GameLogging::Error("Egg {0} is missing from the egg table", egg.id);
    const bool isBroken = egg.state == State::HadGot;
    eggImage->SetSpriteAsync(data->normalStateIcon);
    brokenImage->SetSpriteAsync(data->openStateIcon);
    eggImage->SetActive(!isBroken);
    brokenImage->SetActive(isBroken);
    tagImage->SetActive(!isBroken && !data->tagImgIcon.empty());
    if (!data->tagImgIcon.empty()) tagImage->SetSpriteAsync(data->tagImgIcon);
    gotStateImage->SetActive(egg.state == State::CanGot);
    // Only the egg in the middle has the box, so the whole view must be refreshed whenever the
    // middle changes; OnUpdate does that.
    boxImage->SetActive(!isBroken && Item()->IsCenter());
}

// Eggs get darker with their distance from the middle.
void LobbyEasterEggActivePanel::EasterEggItemBusiness::LateUpdate() {
    constexpr float dimPerWidth = 0.25f;   // per egg width
    const auto rect = Item()->UiRect();
    // The distance is counted in egg widths: one width from the middle gives a light of 0.75, two
    // give 0.5, and four or more give 0. The width is taken as at least 1, so a rect without a
    // size yet doesn't divide by zero.
    const float distance = std::abs(rect.PositionUi().x) / std::max(rect.Size().x, 1.f),
                light = std::max(1 - dimPerWidth * distance, 0.f);
    for (const auto* const image : {&eggImage, &brokenImage, &tagImage})
        (*image)->SetColor({light, light, light});
}

void LobbyEasterEggActivePanel::OnInit(UIPanel&) {
    eggLoopView->CreateUI3DBusinessHandler = [] { return make<EasterEggItemBusiness>(); };
}

void LobbyEasterEggActivePanel::OnShow() {
    BoundActivePanel::OnShow();
    dateText->SetText(LocalText("EasterEggActiveDateFormat",
                                ActivityHelper::FormatActivityTime(TaskActivityData().startDate),
                                ActivityHelper::FormatActivityTime(TaskActivityData().endDate)));
    if (const RuleData* const rule = RuleDataManager::Instance().GetRuleData(ERuleType::EasterEggActive)) {
        ruleNameText->SetText(rule->Title());
        ruleContentText->SetText(rule->Content());
    }
    rewardShowList->Show(TaskActivityData().Eggs().rewardDatas);
    // The items are built anew at each showing, because the number of subjects may differ from the
    // last time.
    eggLoopView->Clear();
    eggLoopView->CreateScrollView(int(TaskActivityData().Subjects().size()));
    Refresh(true);
}

void LobbyEasterEggActivePanel::Refresh(bool all) {
    // A negative NextSubject means there is none to move to. Then, as in a partial refresh, the
    // player's current egg stays in the middle.
    if (const int next = TaskActivityData().NextSubject(); all && next >= 0) eggLoopView->SetCenterItem(next);
    eggLoopView->Refresh();
    ShowTask();
}

void LobbyEasterEggActivePanel::OnUpdate() {   // the player swipes through them
    // shown_ is the index ShowTask last drew, so frames without a change of egg cost only this
    // comparison.
    if (eggLoopView->CenterIndex() == shown_) return;
    eggLoopView->Refresh();
    ShowTask();
}

// The egg in the middle, or null if the view's index has no subject, as with an empty activity.
const TaskActiveSubject* LobbyEasterEggActivePanel::Front() const {
    const int index = eggLoopView->CenterIndex();
    return index >= 0 && index < int(TaskActivityData().Subjects().size())
               ? &TaskActivityData().Subjects()[index]
               : nullptr;
}

void LobbyEasterEggActivePanel::ShowTask() {
    // Stored before the early return below; otherwise an egg without data would make OnUpdate
    // refresh the view on every frame.
    shown_ = eggLoopView->CenterIndex();
    const TaskActiveSubject* const egg = Front();
    const EasterEggData* const data = egg ? FindRow(TaskActivityData().Eggs().eggDatas, egg->id) : nullptr;
    const BoundTaskData* const task =
        egg ? FindRow(TaskActivityData().Eggs().taskDatas, egg->taskID) : nullptr;
    operationButton->SetActive(data && task && egg->state != State::HadGot);
    received->SetActive(egg && egg->state == State::HadGot);
    if (!data || !task) return;
    eggNameText->SetText(LocalTextOr(data->name));
    taskDescText->SetText(LocalText("EasterEggTaskTitle", LocalTextOr(task->des), egg->num, egg->target));
    opTitleText->SetText(
        LocalText(egg->state == State::CanGot ? "Activity.Receive" : "EasterEggTaskGotoTitle"));
    // A closed egg looks disabled but must still take the tap, so interactivity is set after the
    // graying and not before.
    UITools::SetButtonGray(operationButton.get(), egg->state == State::Close);
    operationButton->SetInteractable(true);   // a tap says why not
}

void LobbyEasterEggActivePanel::Turn(int step) {
    const int count = eggLoopView->Count();
    // Wraps around at both ends. With 5 eggs, a step of -1 from 0 gives (0 - 1 + 5) % 5 = 4, and a
    // step of 1 from 4 gives 0. Adding the count keeps the sum from going negative for steps down
    // to -count.
    if (count > 0) eggLoopView->SetCenterItem((eggLoopView->CenterIndex() + step + count) % count);
}

// Two times matter here: brokenTime is when OnBroken runs, and openEffectContinueTime is how long
// the base class waits before it shows the reward. An egg without table data returns 0, so its
// reward follows almost at once.
float LobbyEasterEggActivePanel::BreakOpen() {
    WwiseHelper::PostUISoundEvent("ui_smash_eggs");
    const TaskActiveSubject* const egg = Front();
    const EasterEggData* const data = egg ? FindRow(TaskActivityData().Eggs().eggDatas, egg->id) : nullptr;
    if (!data) return 0;
    openEffect->Play(data->openEffect);
    Core()->Timer().AddTimer(std::max(1, int(data->brokenTime * 1000)),
                             whileShown.bind<&This::OnBroken>(this));
    return data->openEffectContinueTime;
}

void LobbyEasterEggActivePanel::OnShare() { ShareManage::Open(ShareType::EasterEggActive); }

// The state decides what a tap does: a broken egg ignores it, a closed one explains itself, a
// finished one is claimed, and any other leads to the screen where its task is done.
void LobbyEasterEggActivePanel::OnOperation() {
    const TaskActiveSubject* const egg = Front();
    if (!egg || egg->state == State::HadGot) return;
    if (egg->state == State::Close) return Window::Hint("EasterEggTaskCantBeginAlert");
    if (egg->state == State::CanGot) return Claim(egg->id);
    const BoundTaskData* const task = FindRow(TaskActivityData().Eggs().taskDatas, egg->taskID);
    // Tested before the panel closes, so an egg without a task leaves the player where he is.
    if (!task) return GameLogging::Error("Egg {0} has no task", egg->id);
    CloseUI();
    UIHelper::UISkip(task->skip);
}

// ---- Wizards

const std::vector<BoundRewardData>&
LobbyBestWizardActivePanel::LobbyRewardShowItemListItemBusiness::Rewards() const {
    return TaskActivityData().Wizards().bestWizardBindRewards;
}

void LobbyBestWizardActivePanel::Card::OnRefresh() {
    const auto card = Entry(TaskActivityData().Subjects());
    if (!card) return;
    // Turns off the effect started by Tear, which would otherwise stay on after the refresh that
    // follows the reward.
    brokenEffect->SetActive(false);
    indexLabel->SetText(std::to_string(Index() + 1));
    const BestWizardActiveData* const data =
        FindRow(TaskActivityData().Wizards().bestWizardActives, card->id);
    if (!data) return GameLogging::Error("Wizard {0} is missing from the wizard table", card->id);
    const bool isTorn = card->state == State::HadGot;
    // An effect number of 0 means the card has none, so Play is reached only with a real number.
    fullEffect->SetActive(data->gotAlertEffect != 0 && card->state == State::CanGot);
    if (fullEffect->Active()) fullEffect->Play(data->gotAlertEffect, true);
    infoComponent->UiRect().SetRotation({0, 0, data->rotation});
    brokenIcon->SetActive(isTorn);
    icon->SetActive(!isTorn);
    messageImage->SetActive(!isTorn);
    titleLabel->SetText(LocalTextOr(data->activeName));
    // A torn card needs just its broken picture; the other two are hidden by now and aren't
    // loaded.
    if (isTorn) return brokenIcon->SetSpriteAsync(data->brokenIcon);
    icon->SetSpriteAsync(data->icon);
    messageImage->SetSpriteAsync(data->msgIcon);
}

void LobbyBestWizardActivePanel::Card::OnSelected(bool selected) {
    selectEffect->SetActive(selected);
    if (selected) panel.ShowTask();
}

// Hands the duration back unchanged, so that BreakOpen can start the effect and return its length
// in one expression.
float LobbyBestWizardActivePanel::Card::Tear(int effect, float seconds) {
    brokenEffect->SetActive(true);
    brokenEffect->Play(effect);
    return seconds;
}

void LobbyBestWizardActivePanel::OnShow() {
    BoundActivePanel::OnShow();
    // Without a start date the text keeps its contents.
    if (TaskActivityData().startDate)
        dateText->SetText(
            ActivityHelper::FormatDays(TaskActivityData().startDate, TaskActivityData().endDate));
    rewardsList->Show(TaskActivityData().Wizards().bestWizardBindRewards);
    broadcastList->UnSelect();
    broadcastList->Show(TaskActivityData().Subjects());
    // Draws the task area at once, so it doesn't show old contents until the delayed selection.
    ShowTask();
    constexpr int layoutDelayMs = 100;
    // The selection waits 100 ms, giving the list time to lay out its cards before SelectNext
    // scrolls to one.
    Core()->Timer().AddTimer(layoutDelayMs, whileShown.bind<&This::SelectNext>(this));
}

void LobbyBestWizardActivePanel::Refresh(bool all) {
    broadcastList->RefreshAll();
    if (all)
        SelectNext();
    else
        ShowTask();
}

void LobbyBestWizardActivePanel::SelectNext() {
    // When no subject is next, the -1 or other negative index becomes 0 and the first card is
    // selected.
    const int next = std::max(0, TaskActivityData().NextSubject()), count = broadcastList->Count();
    if (count == 0) return;
    // The scroll value is the share of cards before the next one: index 3 of 6 gives 0.5. The list
    // must not be empty here, which the return above ensures.
    const float position = float(next) / float(count);
    broadcastScroll->ScrollToValue(broadcastScroll->HorizontalScroll ? Vector2{position, 0}
                                                                     : Vector2{0, position});
    broadcastList->SelectAtIndex(next);
    // Called directly as well, so the task is redrawn even if the card was already selected and
    // its selection doesn't change.
    ShowTask();
}

// Null while no card is selected or the list's index lies past the subjects; callers must test it.
const TaskActiveSubject* LobbyBestWizardActivePanel::Selected() const {
    const int index = broadcastList->SelectedIndex();
    return index >= 0 && index < int(TaskActivityData().Subjects().size())
               ? &TaskActivityData().Subjects()[index]
               : nullptr;
}

void LobbyBestWizardActivePanel::ShowTask() {
    const TaskActiveSubject* const card = Selected();
    const BoundTaskData* const task =
        card ? FindRow(TaskActivityData().Wizards().bestWizardBindTasks, card->taskID) : nullptr;
    // For a task at 2 of 5 the text ends in "(2/5)". No card or no task row clears it.
    taskDescText->SetText(task ? Format("{0}{1} ({2}/{3})", LocalText("BestWizarTaskDes"),
                                        LocalTextOr(task->des), card->num, card->target)
                               : "");
    // Close and Active share the go button, CanGot has the get button and HadGot the text, so at
    // most one of the three is visible. Without a card all are hidden.
    goButton->SetActive(card && (card->state == State::Close || card->state == State::Active));
    getButton->SetActive(card && card->state == State::CanGot);
    doneStateText->SetActive(card && card->state == State::HadGot);
    UITools::SetButtonGray(goButton.get(), card && card->state == State::Close);
    goButton->SetInteractable(true);   // a tap says why not
}

float LobbyBestWizardActivePanel::BreakOpen() {
    const TaskActiveSubject* const card = Selected();
    const BestWizardActiveData* const data =
        card ? FindRow(TaskActivityData().Wizards().bestWizardActives, card->id) : nullptr;
    UIListItem* const row = broadcastList->GetListItemAtIndex(broadcastList->SelectedIndex());
    WwiseHelper::PostUISoundEvent("ui_tear_paper");
    // The cast relies on the list's rows being Cards. Without table data or a row for the selected
    // index nothing is torn, and 0 lets the reward follow almost at once.
    return data && row
               ? static_cast<Card*>(row->Business())->Tear(data->gotAnimateEffect, data->animateDeltaTime)
               : 0;
}

void LobbyBestWizardActivePanel::OnShare() { ShareManage::Open(ShareType::BestWizardActive); }

void LobbyBestWizardActivePanel::OnHelp() {
    Core()->UI().Show("LobbyRuleDesPanel", {ruleType = ERuleType::BestWizardRule});
}

// Close and CanGot are dealt with first, so only a card whose task is still to be done closes the
// panel.
void LobbyBestWizardActivePanel::OnOperation() {
    const TaskActiveSubject* const card = Selected();
    if (!card || card->state == State::HadGot) return;
    if (card->state == State::Close) return Window::Hint("BestWizardTaskCantBeginAlert");
    if (card->state == State::CanGot) return Claim(card->id);
    const BoundTaskData* const task = FindRow(TaskActivityData().Wizards().bestWizardBindTasks, card->taskID);
    CloseUI();
    // A card without a task row only closes the panel, as there is no screen to go to.
    if (task) UIHelper::UISkip(task->skip);
}
}   // namespace GameUI
