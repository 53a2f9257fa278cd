/*
 * Shows one letter to a team, either to write and send or to read again. The caller passes the
 * mode and the team's ID in teamLetter; OnShow picks the controls by the mode and keeps the ID in
 * teamId_ for sending. The commit button only sends a request, and OnSent closes the panel once
 * the success event comes.
 */
#include "lobby/teams/screens/recommend_mail_panel.h"
#include "core/panels/windows/window.h"
#include "core/ui/ui_tools.h"
#include "lobby/teams/events.h"
#include "lobby/teams/recruiting.h"
#include "lobby/teams/team_requests.h"

namespace GameUI {

void LobbyBattleTeamRecommendMailPanel::OnInit(UIPanel&) {
    mailMessageInput->SetValueChangeListener(bind<&This::OnInputValueChange>(this));
}

void LobbyBattleTeamRecommendMailPanel::OnShow() {
    Listen<&This::OnSent>(BattleTeamEvent::LOBBY_BATTLETEAM_RECOMMENDSUCCESS);
    const auto letter = GetIntentValue(teamLetter);
    teamId_ = letter.teamID;
    const bool isWriting = letter.type == BattleTeamRecommendMailPanelEnum::Send;
    sendRoot->SetActive(isWriting);
    tipText->SetActive(isWriting);
    closeButton->SetActive(!isWriting);
    mailMessageInput->SetInteractable(isWriting);
    // Null while writing, and possibly null when reading, so the tag and the stored text both
    // depend on it.
    const ApplyMailData* const written = isWriting ? nullptr : RecruitDataMgr::Instance().MailData(teamId_);
    tag->SetActive(written && written->beRead);
    if (written) mailMessageInput->SetText(written->recommendMsg);
    // Called by hand, as writing mode sets no text above that could reach the listener.
    OnInputValueChange(mailMessageInput->Text());
}

void LobbyBattleTeamRecommendMailPanel::OnInputValueChange(const std::string& text) {
    UITools::SetButtonGray(commitButton.get(), text.empty());
    commitButton->SetInteractable(true);   // even when gray, as a tap says what is missing
}

void LobbyBattleTeamRecommendMailPanel::OnCommitButtonClick() {
    if (mailMessageInput->Text().empty()) return Window::Hint("BattleTeamRecommentEmpty");
    BattleTeamMsgMgr::SendRecommendMail(teamId_, mailMessageInput->Text());
}

void LobbyBattleTeamRecommendMailPanel::OnSent() {
    Window::Hint("BattleTeamRecommendSuccess");
    Raise(BattleTeamEvent::LOBBYBATTLETEAM_RECRUITMAILSTATEUPDATE);
    CloseUI();
}
}   // namespace GameUI
