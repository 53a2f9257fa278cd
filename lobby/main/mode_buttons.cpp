#include "lobby/main/mode_buttons.h"
#include "core/app/user_info_manager.h"
#include "core/panels/windows/window.h"
#include "lobby/main/ports.h"

using namespace MainSources;
using GameUI::Window;

namespace {
// What each begins: a room, or the screen that leads to one.
constexpr struct Mode {
    const char* button;
    const Port<void()>* room;
    const char* panel;
} modes[] = {
    {"MeleeButton", &RoomEntryHelper::CreateMatchSingleRoom, nullptr},
    {"5V5Button", &RoomEntryHelper::Create5V5MatchRooom, nullptr},
    {"renjiButton", &RoomEntryHelper::CreateAiRoom, nullptr},   // against the computer
    {"RankButton", nullptr, "LobbyArenaRankInfoPanel"},
    {"MoreButton", nullptr, "LobbyMorePatterns"},
    {"zidingyiButton", nullptr, "LobbyArenaCreatePanel"},
    {"xunlianButton", nullptr, "LobbyTrainingPanel"},
};
}   // namespace

ModeButtons::ModeButtons(const GameUI::UIPanelBusinessBase& screen) : LobbyMainPart(screen) {
    for (const Mode& mode : modes)
        modes_.emplace_back(this, mode.button, GameUI::click<&ModeButtons::OnClickCreateRoom>);
}
void ModeButtons::OnStart() {
    UserInfoManager::Instance().FireMatchOpenData->AddListener(
        whileStarted.bind<&ModeButtons::OnFireMatchOpenChanged>(this));
}
void ModeButtons::OnShow() {
    const bool guide = TrainingItemDataMgr::FindBattleAndHaveRewardGuide() > 0;
    imgMoreBtnRed->SetActive(guide);
    imgTrainBtnRed->SetActive(guide);
    OnFireMatchOpenChanged(UserInfoManager::Instance().FireMatchOpenData->IsOpen(), false);
}

bool ModeButtons::IsCanCreateRoom(std::string_view button) {
    if (button == "RankButton") return true;
    if (RoomMgr::IsTeaming()) {
        Window::ConfirmClose("Room.HasRoomConfirm", {.okCallback = bind<&ModeButtons::OnHasRoomConfirm>(this),
                                                     .okStr = LocalText("Room.EnterRoom"),
                                                     .cancelStr = LocalText("Room.ExitRoom")});
        return false;
    }
    if (!RoomMgr::IsMatching()) return true;
    Window::Alert("Match.Doing");
    return false;
}
void ModeButtons::OnHasRoomConfirm(bool back) {
    UIEventManager::Instance().RaiseUIEvent(back ? LobbyEvent::ROOM_MAIN_BACK_ROOM
                                                 : LobbyEvent::ROOM_MAIN_EXIT_ROOM);
}

void ModeButtons::OnClickCreateRoom(GameUI::UIButton& button) {
    if (!IsCanCreateRoom(button.Name())) return;
    for (const Mode& mode : modes)
        if (button.Name() == mode.button) mode.room ? AskFor(*mode.room) : Open(mode.panel);
}

void ModeButtons::OnPushPatternBtnClick() {
    constexpr int FireMatch5V5 = 1400;
    if (!IsCanCreateRoom("PushPatternBtn")) return;
    const ModuleOpenData& rule = *UserInfoManager::Instance().FireMatchOpenData;
    if (!rule.IsOpen()) return Window::Hint(rule.OpenTip());
    RoomHelper::CreateNewRoom ? RoomHelper::CreateNewRoom(FireMatch5V5) : NotThere();
}
void ModeButtons::OnFireMatchOpenChanged(bool open, bool) {
    pushPatternBtn->SetActive(open);
    pushPattern->SetActive(open);
}
