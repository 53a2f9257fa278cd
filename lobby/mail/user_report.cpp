/*
 * Takes a report about a player from the form to the lobby and handles the answer. UIEvent fills
 * the open form; on commit, the ticked reasons and the text go through OnFilled to Submit, which
 * asks the lobby. USER_REPORT_ACTION serves both directions, so the panel and the business pick
 * their part by its action. Accepted complaints raise a count in UserReportDataMgr, from which the
 * panel decides whether to ask the player first. Enlarged portraits have a separate, shorter way
 * to be reported.
 */
#include "lobby/mail/user_report.h"
#include "core/panels/windows/window.h"
#include "lobby/mail/events.h"
#include "lobby/players/summoner_mgr.h"
#include "lobby/profile/events.h"
#include "net/ask_lobby.h"
#include "net/recovery/events.h"
#include "protocol/messages/nameplates.h"
#include "protocol/messages/players.h"

using namespace GameUI;

void UserReportHelper::UIEvent(ReportType type, const std::string& name, const std::string& uid,
                               const std::string& recordId) {
    // The fields are positional, with uid before name, unlike in the parameters. The 0 fills
    // WarningTimes, which the form doesn't read.
    UserReportArgs args{UserReportArgs::UI_INFO, type, uid, 0, name, recordId};
    Raise(LobbyEvent::USER_REPORT_ACTION, args);
}

// ---- The lobby's responses

void UserReportBusinesss::OnStart() {
    Listen<&UserReportBusinesss::OnAction>(LobbyEvent::USER_REPORT_ACTION);
    Listen<&UserReportBusinesss::SendLost>(LobbyEvent::LOBBY_LOGIN_Reconnect);
}

// Sends reports that a lost connection has swallowed, as the player doesn't know about it. The lobby only
// counts the same report once.
void UserReportBusinesss::SendLost() {
    for (const auto& report : LostRequests<GameMsg::UserReportBadActionRequest>()) AskLobbyInTurn(*report);
}

void UserReportBusinesss::OnAction(const UserReportArgs& args) {
    if (args.action != UserReportArgs::MSG_RESPONSE) return;
    // An appeal leaves here, before the count, so only complaints bring the warning closer.
    if (args.type == ReportType::APPEAL) return Window::Alert("AppealSuccess");
    if (args.type != ReportType::COMPLAIN) return;
    UserReportDataMgr& reports = UserReportDataMgr::Instance();
    reports.warningTimes = args.WarningTimes;
    ++reports.reportNum;
    Window::Alert("ComplainSuccess");
    Raise(BattleEvent::BATTLE_END_COMPLAIN_SUCCESS, args.uid);
}

// ---- Forms

void ReportForm::OnHide() {
    for (const auto& box : boxes) box->SetIsOn(false);
    playerNameText->SetText("");
    complainField->SetText("");
}

void ReportForm::OnCommit() {
    std::string option;
    // Places count from 1, like the numbers in ShowReasons: with the first and third box ticked,
    // option becomes "1,3".
    for (int place = 1; const auto& box : boxes) {
        if (box->isOn()) option += (option.empty() ? "" : ",") + std::to_string(place);
        ++place;
    }
    const std::string content = complainField->Text();
    // Either a reason or a text is enough; with neither, the form stays open.
    if (option.empty() && content.empty()) return Window::Alert("ComplainError");
    OnFilled(option, content);
    CloseUI();
}

void ReportForm::ShowReasons(const char* keys) {
    for (int i = 1; const auto& reason : reasons) reason->SetText(LocalText(Format(keys, i++)));
}

void ReportForm::Submit(const std::string& option, const std::string& content) {
    if (recordId.empty()) return GameLogging::Error("Can't send a report: no battle id");
    GameMsg::UserReportBadActionRequest request;
    request.TargetId = targetId;
    request.BattleRecordId = recordId;
    request.Option = option;
    request.Content = content;
    request.SubmitType = int(curType);
    AskLobbyInTurn(request);
}

// Listening starts here, which is why UIEvent must come after the form has opened.
void UserReportPanel::OnShow() { Listen<&UserReportPanel::OnAction>(LobbyEvent::USER_REPORT_ACTION); }

void UserReportPanel::OnAction(const UserReportArgs& args) {
    if (args.action != UserReportArgs::UI_INFO) return;
    curType = args.type;
    ShowReasons(curType == ReportType::APPEAL ? "appealText.{0}" : "complainText.{0}");
    targetId = args.uid;
    recordId = args.recordId;
    playerNameText->SetText(args.name);
}

void UserReportPanel::OnFilled(const std::string& option, const std::string& content) {
    // With warningTimes at 3, reports go out directly until three were accepted; the fourth asks
    // first.
    if (!UserReportDataMgr::Instance().CheckReportNum()) return Submit(option, content);
    // OnCommit closes the form right after this, and OnHide empties its controls. So the callback
    // owns copies of the texts and a reference that keeps the panel, with its targetId and
    // recordId, for Submit.
    const auto answer = [self = Ref(this), option, content](bool yes) {
        if (yes) self->Submit(option, content);
    };
    Window::Confirm("UserReportHintContent", {.okCallback = answer,
                                              .okStr = LocalText("UserReportHintOkStr"),
                                              .cancelStr = LocalText("UserReportHintCancelStr")});
}

// ---- Photos

void LobbyCustomHeadReportLookFacePanel::OnShow() {
    Listen<&LobbyCustomHeadReportLookFacePanel::OnReported>(SocialityEventDefine::ReportLookFaceSuccess);
    data_ = GetIntentValue(enlargedPortrait);
    if (data_.Path.empty()) return GameLogging::Error("Can't report a portrait: none given");
    headImage->SetTextureAsync(data_.Path, false, {}, LoadType::Http);
    reportButton->SetActive(data_.Uid != SummonerMgr::Instance().PlayerUid);
}

void LobbyCustomHeadReportLookFacePanel::OnReport() {
    if (data_.Uid.empty()) return Window::Hint("UI.Word.Failed");   // the photo's owner isn't known
    AskLobbyInTurn<&GameMsg::NameplateReportLookFaceRequest::TargetId>(data_.Uid);
}

void LobbyCustomHeadReportLookFacePanel::OnReported() { Window::Hint("Nameplate_Report_Succ"); }
