/*
 * Fills the window for a nameplate's new score with a frame, the number and the percentage of
 * players overtaken. OnShow serves both the window and the picture for sharing; the virtual
 * ShowDes gives each its own percentage.
 */
#include "lobby/windows/window_get_nameplate_upgared_panel.h"
#include "core/events/ui_event_manager.h"
#include "core/panels/windows/window.h"
#include "lobby/profile/np_score_tables.h"
#include "lobby/profile/society.h"
#include "lobby/share/share_data.h"
#include "lobby/windows/events.h"

using namespace GameUI;

static std::string OvertakenText(int score, bool rollsAgain) {
    // Two decimals are always written, so 87.5 becomes "87.50".
    const std::string percent =
        Format("{0:F2}", NpScoreIconDataMgr::Instance().GetOverTakeByScore(score, rollsAgain));
    return LocalText("Share.Nameplate.Overtake", percent);
}

void WindowGetNameplateUpgaredPanel::OnShow() {
    const Ref<SocietyInfo> player = SocietyMgr::Instance().Player();
    // Without player data the score counts as 0, and the texts are still filled.
    const int score = player ? player->Nameplate.Score.Value() : 0;
    // A score without a frame path keeps the sprite that is already there.
    if (const std::string frame = NpScoreIconDataMgr::Instance().GetIconPathByScore(score); !frame.empty())
        scoreFrame->SetSprite(frame);
    scoreText->SetText(std::to_string(score));
    ShowDes(score);
}

void WindowGetNameplateUpgaredPanel::ShowDes(int score) { descText->SetText(OvertakenText(score, true)); }
void ShareGetNameplateUpgaredPanel::ShowDes(int score) { descText->SetText(OvertakenText(score, false)); }

void WindowGetNameplateUpgaredPanel::OnShareBtnClick() {
    UIHelper::ShowPanel("LobbySharePanel", {sharedKind = ShareType::NamePlateUpgradeShare});
    Raise(LobbyEvent::LOBBY_SHARE_NAMEPLATEUPGRADE);
}
