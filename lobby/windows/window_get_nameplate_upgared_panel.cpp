#include "lobby/windows/window_get_nameplate_upgared_panel.h"
#include "base/string_helper.h"
#include "lobby/login/messages.h"
#include "lobby/windows/ports.h"

using WindowSources::NpScoreIconDataMgr;

void WindowGetNameplateUpgaredPanel::OnShow() {
    const int score = WindowSources::SocietyMgr::Score();
    if (const std::string frame = NpScoreIconDataMgr::GetIconPathByScore(score); !frame.empty())
        ScoreFrame->SetSprite(frame);
    ScoreText->SetText(std::to_string(score));
    ShowDes(score);
}
void WindowGetNameplateUpgaredPanel::ShowDes(int score) {
    const std::string percent = Format("{0:F2}", NpScoreIconDataMgr::GetOverTakeByScore(score, true));
    TxtDes->SetText(StringHelper::Format(LocalText("Share.Nameplate.Overtake"), percent));
}
void WindowGetNameplateUpgaredPanel::OnShareBtnClick() {
    constexpr int NamePlateUpgradeShare = 12;
    GameUI::UIHelper::ShowPanel("LobbySharePanel", {{"Share", NamePlateUpgradeShare}});
    Raise(LobbyEvent::LOBBY_SHARE_NAMEPLATEUPGRADE);
}
