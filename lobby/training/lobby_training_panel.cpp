/*
 * Lists the training battles, lets the player start one or collect its reward, and points a guide
 * at a waiting reward. Rows read their state from TrainingItemDataMgr, which derives it from the
 * user's TrainingId and TrainingFlag, so a change in either value or a Lobby_Training_Update event
 * redraws the list. A click passes the order and team checks, then goes to the hero practice
 * panels or through a confirmation to the local server. The mask goes up before the room is
 * requested and comes down if the lobby refuses it.
 */
#include "lobby/training/lobby_training_panel.h"
#include "core/app/user_info_manager.h"
#include "core/behavior/novice_behavior_player.h"
#include "core/panels/windows/window.h"
#include "core/start/events.h"
#include "core/ui/graphics/ui_raw_image.h"
#include "core/ui/ui_tools.h"
#include "lobby/common/top_bar.h"
#include "lobby/guide/novice_guide_manager.h"
#include "lobby/items/events.h"
#include "lobby/main/room_entry.h"
#include "lobby/ports/offline.h"
#include "lobby/training/events.h"
#include "net/ask_lobby.h"
#include "protocol/messages/tasks.h"
#include "protocol/messages/training_rooms.h"

namespace ELobbyMsgProto = GameMsg::ELobbyMsgProto;

namespace GameUI {

const TrainingItemData& LobbyTrainingPanel::TrainingItemView::Data() const {
    return *Entry(TrainingItemDataMgr::Instance().All());
}

void LobbyTrainingPanel::TrainingItemView::OnRefresh() {
    const TrainingItemData& item = Data();
    // With step 3 done, the battle of step 4 is current and stays open, while that of step 5 is
    // unfinished and locked, unless its DoneFlag bit is set.
    const bool isUnfinished = item.Opend && !item.Passed(), isLocked = isUnfinished && !item.IsCurrent();
    backImage->SetTexture(Format("Assets/EditorResources/StaticImage/TrainingItem/training{0}.png", item.ID));
    UITools::SetGray(*backImage, !item.Opend || isLocked);
    nameText->SetText(item.Name());
    rewardText->SetText(item.RewardText());
    notOpen->SetActive(!item.Opend);
    locked->SetActive(isLocked);
    redPointImage->SetActive(item.IsCurrent());
    // Hero practice can be repeated, so it isn't marked as passed.
    passed->SetActive(item.Opend && item.Passed() && item.ID != TrainingItemData::heroPractice);
    getButton->SetActive(item.Opend && item.HasReward());
    // Shows the reward until it is collected: first as a promise while the battle is unfinished,
    // then beside the button that collects it.
    reward->SetActive(item.Opend && item.RewardFlag >= 0 && (isUnfinished || item.HasReward()));
}

void LobbyTrainingPanel::TrainingItemView::OnEnter() { panel.OnClickEnterBtn(Data()); }

void LobbyTrainingPanel::TrainingItemView::OnGet() {
    AskLobbyInTurn<&GameMsg::RewardTrainingRequset::TrainingId>(Data().ID);
}

void LobbyTrainingPanel::OnInit(UIPanel& panel) { UINavigation::AddTo(panel, "Title.Training"); }

void LobbyTrainingPanel::OnShow() {
    maskView->SetActive(false);
    trainingList->Show(TrainingItemDataMgr::Instance().All());
    UserInfoManager& user = UserInfoManager::Instance();
    user.UserState.SetValue(UIEnum::UserState::Lobby_Training);
    // TrainingId and TrainingFlag are separate values, and either can change what a row shows.
    for (auto* const progress : {&user.TrainingId, &user.TrainingFlag})   // a new login may update it
        progress->AddListener(whileShown.bind<&This::RefreshTrainingItems>(this));
    Raise(NormalEvent::Check_Unload_Scene);
    Listen<&This::RefreshTrainingItems>(LobbyEvent::Lobby_Training_Update);
    Listen<&This::CheckRewardGuideSoon>(LobbyEvent::LobbyTraining_GuideDone);
    // If the novice guide is still running, the check waits for LobbyTraining_GuideDone instead.
    if (!GetIntentValue(skipsGuide) && NoviceGuideManager::IsGuideFinished()) CheckRewardGuideSoon();
    Listen<&This::OnResultCode>(LobbyEvent::RESULT_CODE);
}

void LobbyTrainingPanel::OnHide() {
    UserInfoManager::Instance().LeaveState(UIEnum::UserState::Lobby_Training);
}

void LobbyTrainingPanel::CheckRewardGuideSoon() {
    Core()->Timer().AddTimer(1, whileShown.bind<&This::CheckRewardGuide>(this));
}

// A guide points to a waiting reward.
void LobbyTrainingPanel::CheckRewardGuide() {
    const int training = TrainingItemDataMgr::FindRewardGuide();
    NoviceBehaviorPlayer* const player = NoviceBehaviorPlayer::Focused();
    // FindRewardGuide returns -1 if no reward is waiting.
    if (training < 1 || !player) return;
    player->StartBehavior(
        Format("Assets/EditorResources/configs/GuideBehaviour/LobbyTraining/reward{0}.asset", training));
}

void LobbyTrainingPanel::OnClickEnterBtn(const TrainingItemData& item) {
    if (!item.Opend) return;
    if (!item.Passed() && !item.IsCurrent()) {
        // Names the battle just before the clicked one: for item 5 that is item 4, even if earlier
        // ones are unfinished too. If no item has that id, the click is ignored without a message.
        const TrainingItemData* const before = TrainingItemDataMgr::Instance().Get(item.ID - 1);
        if (before) Window::Alert(LocalText("Training.CannotEnter", before->Name()));
        return;
    }
    if (!RoomEntry::IsCanCreateRoom()) return;   // the player's team is waiting
    if (item.ID == TrainingItemData::heroPractice) return UIHelper::ShowPanel("LobbyTrainingArenaGroupPanel");
    // The confirmation passes back just yes or no, so the scene is kept here for OnConfirmed.
    chosenScene_ = item.Scene;
    Window::Confirm(LocalText("Training.ConfirmEnter", item.Name()),
                    {.okCallback = bind<&This::OnConfirmed>(this)});
}

void LobbyTrainingPanel::OnConfirmed(bool yes) {
    if (!yes || !RoomEntry::IsCanCreateRoom()) return;   // friends may have invited the player meanwhile
    maskView->SetActive(true);
    Ports::LocalServerMgr::EnterTrainingRoom(chosenScene_);
}

void LobbyTrainingPanel::OnResultCode(const ResultCodeArgs& result) {
    // Result codes of other requests arrive here too and must not lift the mask. After a success
    // it stays up, until OnShow resets it.
    if (result.protoId == ELobbyMsgProto::TeachRoomCreate && result.resultCode != 0)
        maskView->SetActive(false);
}
}   // namespace GameUI
