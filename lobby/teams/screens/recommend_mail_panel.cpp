#include "lobby/teams/screens/recommend_mail_panel.h"
#include "core/panels/windows/window.h"
#include "core/ui/ui_tools.h"
#include "lobby/teams/events.h"
#include "lobby/teams/recruiting.h"
#include "lobby/teams/team_requests.h"

namespace GameUI {

void LobbyBattleTeamRecommendMailPanel::OnInit(UIPanel&) {
    MailMsgINput->SetValueChangeListener(bind<&This::OnInputValueChange>(this));
}
void LobbyBattleTeamRecommendMailPanel::OnShow() {
    Listen<&This::OnSent>(BattleTeamEvent::LOBBY_BATTLETEAM_RECOMMENDSUCCESS);
    const auto letter = GetIntentValue<TeamRecommendDataStruct>("msg");
    teamId_ = letter.teamID;
    const bool writes = letter.type == BattleTeamRecommendMailPanelEnum::Send;
    SendRoot->SetActive(writes);
    tipText->SetActive(writes);
    CloseButton->SetActive(!writes);
    MailMsgINput->SetInteractable(writes);
    const ApplyMailData* const written = writes ? nullptr : RecruitDataMgr::Instance().MailData(teamId_);
    tag->SetActive(written && written->beRead);
    if (written) MailMsgINput->SetText(written->recommendMsg);
    OnInputValueChange(MailMsgINput->Text());
}
void LobbyBattleTeamRecommendMailPanel::OnInputValueChange(const std::string& text) {
    UITools::SetButtonGray(CommitButton.get(), text.empty());
    CommitButton->SetInteractable(true);   // even when gray, as a tap says what is missing
}
void LobbyBattleTeamRecommendMailPanel::OnCommitButtonClick() {
    if (MailMsgINput->Text().empty()) return Window::Hint("BattleTeamRecommentEmpty");
    BattleTeamMsgMgr::SendRecommendMail(teamId_, MailMsgINput->Text());
}
void LobbyBattleTeamRecommendMailPanel::OnSent() {
    Window::Hint("BattleTeamRecommendSuccess");
    Raise(BattleTeamEvent::LOBBYBATTLETEAM_RECRUITMAILSTATEUPDATE);
    CloseUI();
}
}   // namespace GameUI
