#include "lobby/main/mode_buttons.h"
#include "core/app/user_info_manager.h"
#include "lobby/main/room_entry.h"
#include "lobby/rooms/room_entry_helper.h"
#include "lobby/training/training_item_data.h"
using namespace GameUI;
using MobaRoom::RoomEntryHelper;

namespace {
// What each button does: it creates a room, or opens a screen that leads to one.
constexpr struct Mode {
    const char* button;
    void (*room)();      // creates a room, if not null
    const char* panel;   // otherwise, this screen opens
} modes[] = {
    {"MeleeButton", RoomEntryHelper::CreateMatchSingleRoom, nullptr},
    {"5V5Button", RoomEntryHelper::Create5V5MatchRoom, nullptr},
    {"renjiButton", RoomEntryHelper::CreateAiRoom, nullptr},   // against the computer
    {"MoreButton", nullptr, "LobbyMorePatterns"},
    {"zidingyiButton", nullptr, "LobbyArenaCreatePanel"},
    {"xunlianButton", nullptr, "LobbyTrainingPanel"},
};
}   // namespace

ModeButtons::ModeButtons(const UIPanelBusinessBase& screen) : LobbyMainPart(screen) {
    for (const Mode& mode : modes)
        modes_.emplace_back(this, mode.button, click<&ModeButtons::OnClickCreateRoom>);
    modes_.emplace_back(this, "RankButton", click<&ModeButtons::OnClickCreateRoom>);
}

void ModeButtons::OnStart() {
    UserInfoManager::Instance().FireMatchOpenData->AddListener(
        whileStarted.bind<&ModeButtons::OnFireMatchOpenChanged>(this));
}

void ModeButtons::OnShow() {
    trainButtonRedImage->SetActive(TrainingItemDataMgr::FindBattleAndHaveRewardGuide() > 0);
    OnFireMatchOpenChanged(UserInfoManager::Instance().FireMatchOpenData->IsOpen());
}

void ModeButtons::OnClickCreateRoom(UIButton& button) {
    // The screen for ranked games opens at any time, even while the player is in another room.
    if (button.Name() == "RankButton") return RoomEntryHelper::CreateMatchRankRoom(Core());
    if (!RoomEntry::IsCanCreateRoom()) return;
    for (const Mode& mode : modes)
        if (button.Name() == mode.button) {
            if (mode.room)
                mode.room();
            else
                Open(mode.panel);
        }
}

void ModeButtons::OnPushPatternBtnClick() {
    if (RoomEntry::IsCanCreateRoom()) RoomEntry::CreateFireMatch();
}

void ModeButtons::OnFireMatchOpenChanged(bool open) {
    pushPatternButton->SetActive(open);
    pushPattern->SetActive(open);
}
