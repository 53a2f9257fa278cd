#include "lobby/main/mode_buttons.h"
#include "core/app/user_info_manager.h"
#include "lobby/main/room_entry.h"
#include "lobby/training/training_item_data.h"
#include "lobby/rooms/room_entry_helper.h"
using MobaRoom::RoomEntryHelper;

namespace {
// What each begins: a room, or else the screen that leads to one. Without the room's screen nobody enters it.
constexpr const char* matchRoom = "LobbyArenaMatchRoomPanel";
constexpr struct Mode {
    const char* button;
    void (*room)();
    const char* panel;
} modes[] = {
    {"MeleeButton", RoomEntryHelper::CreateMatchSingleRoom, matchRoom},
    {"5V5Button", RoomEntryHelper::Create5V5MatchRooom, matchRoom},
    {"renjiButton", RoomEntryHelper::CreateAiRoom, matchRoom},   // against the computer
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

void ModeButtons::OnClickCreateRoom(GameUI::UIButton& button) {
    if (button.Name() != "RankButton" && !RoomEntry::IsCanCreateRoom()) return;   // ranks may always be seen
    for (const Mode& mode : modes)
        if (button.Name() == mode.button)
            mode.room ? RoomEntry::Create(mode.room, mode.panel) : Open(mode.panel);
}

void ModeButtons::OnPushPatternBtnClick() {
    if (RoomEntry::IsCanCreateRoom()) RoomEntry::CreateFireMatch();
}
void ModeButtons::OnFireMatchOpenChanged(bool open, bool) {
    pushPatternBtn->SetActive(open);
    pushPattern->SetActive(open);
}
