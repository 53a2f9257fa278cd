/*
 * Runs a lobby panel that offers five further modes, each as a button named after its mode. One
 * click handler serves all the buttons and compares the name to choose between creating a room,
 * opening another panel and asking for confirmation. Each time the panel is shown, it sets the
 * user's state, adds its listeners for level and fire match changes, and refreshes the training
 * notice and the one-on-one opening hours.
 */
#include "lobby/main/lobby_more_patterns.h"
#include "base/string_helper.h"
#include "core/app/user_info_manager.h"
#include "core/panels/windows/window.h"
#include "core/settings/lobby_timer_format.h"
#include "core/ui/ui_tools.h"
#include "lobby/common/top_bar.h"
#include "lobby/main/room_entry.h"
#include "lobby/rooms/room_entry_helper.h"
#include "lobby/training/training_item_data.h"
using namespace GameUI;
using MobaRoom::RoomEntryHelper;

namespace {
constexpr const char* fireMatch = "ModelFireMatch5V5";
UserInfoManager& User() { return UserInfoManager::Instance(); }

// Checks the opening rule at the click, not when the panel was shown, so a match that has closed
// in the meantime gives the hint instead of the question.
void AskForMatch1V1() {
    const ModuleOpenData& rule = *User().Match1V1OpenData;
    if (!rule.IsOpen()) return Window::Hint(rule.OpenTip());
    Window::Confirm("Room.ConfirmEnter.Match1v1", {.okCallback = [](bool yes) {
                        if (yes) RoomEntryHelper::CreateMatch1V1CreateAndMatch();
                    }});
}
}   // namespace

LobbyMorePatterns::LobbyMorePatterns() {
    // The fire match must stay last in this list, because OnFireMatchOpenChanged reaches its
    // button through buttons_.back().
    for (const char* const mode :
         {"ModelScuffle", "ModelCustom", "ModelTraining", "ModelMatch1V1", fireMatch})
        buttons_.emplace_back(this, mode, click<&LobbyMorePatterns::OnMiddleClick>);
}

void LobbyMorePatterns::OnInit(UIPanel& panel) { UINavigation::AddTo(panel, "MorePatterns"); }

void LobbyMorePatterns::OnShow() {
    User().UserState.SetValue(UIEnum::UserState::Lobby_Main);
    User().Level.AddListener(whileShown.bind<&LobbyMorePatterns::RefreshSingle>(this));
    User().FireMatchOpenData->AddListener(whileShown.bind<&LobbyMorePatterns::OnFireMatchOpenChanged>(this));
    CheckTrainingNotice();
    SetMatch1V1OpenLimit();
}

void LobbyMorePatterns::OnMiddleClick(UIButton& button) {
    // Applies to every mode, even to those that only open another panel.
    if (!RoomEntry::IsCanCreateRoom()) return;
    const std::string& mode = button.Name();
    if (mode == "ModelScuffle") RoomEntryHelper::CreateAiRoom();
    if (mode == "ModelCustom") Core()->UI().Show("LobbyArenaCreatePanel");
    if (mode == "ModelTraining") Core()->UI().Show("LobbyTrainingPanel");
    if (mode == "ModelMatch1V1") AskForMatch1V1();
    if (mode == fireMatch) RoomEntry::CreateFireMatch();
}

// Even when gray, the button says when the match is open.
void LobbyMorePatterns::OnFireMatchOpenChanged(bool open) {
    hintText->SetActive(!open);
    UITools::SetRootGray(*buttons_.back(), !open, true);
}

void LobbyMorePatterns::RefreshSingle() {
    // These controls are optional in the layout, so each is tested before use.
    for (const auto* const part : {&levelHint, &maskImage, &limit})
        if (*part) (*part)->SetActive(false);
}

void LobbyMorePatterns::CheckTrainingNotice() {
    // Only a positive id stands for a lesson; the lookup further down dereferences its result and
    // so must stay behind that test.
    const int lessonId = TrainingItemDataMgr::FindBattleAndHaveRewardGuide();
    notice->SetActive(lessonId > 0);
    trainRedImage->SetActive(lessonId > 0);
    if (lessonId > 0)
        trainingNoticeText->SetText(LocalText(TrainingItemDataMgr::Instance().Get(lessonId)->RewardNotice));
}

void LobbyMorePatterns::SetMatch1V1OpenLimit() {
    const ModuleOpenData& rule = *User().Match1V1OpenData;
    std::string hours, format = LocalText("Match1V1_Limit_Open_Des");
    // If the formatter gives "18:00" and "22:00", hours becomes "18:00-22:00". Without a first day
    // part it stays empty.
    if (const auto part = rule.GetDayPart(0))
        hours = LobbyTimerFormat::SetClockFormatHM(part->begin) + "-" +
                LobbyTimerFormat::SetClockFormatHM(part->end);
    if (hours == "00:00-24:00") {   // the whole day
        // The format still receives two arguments, but the second is now empty, so the spaces
        // around it are removed as well.
        hours.clear();
        std::erase(format, ' ');
    }
    limitTimeText->SetText(StringHelper::Format(format, rule.GetWeekOpenStr(), hours));
    openLimit->SetActive(rule.LimitType() != EModuleLimitType::Open);
}
