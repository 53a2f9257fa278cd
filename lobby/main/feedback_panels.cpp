#include "lobby/main/feedback_panels.h"
#include "base/date_time.h"
#include "core/panels/windows/window.h"
#include "core/settings/define_config_mgr.h"
#include "core/ui/ui_tools.h"
#include "net/messages/battle_end.h"
#include "net/messages/lobby_msg_proto.h"
#include "net/messages/players.h"
#include "net/net_manager.h"
#include "platform/device/device.h"
#include "platform/diagnostics/events.h"

using namespace GameUI;

static constexpr int ComplainLengthLimit = 150;

void LobbyComplainPanel::OnInit(UIPanel&) {
    for (int kind = 1; const CheckData& check : lsSelectInfo)
        check.typeText->SetText(LocalText("Complain_Type" + std::to_string(kind++)));
    complainInfo->SetLengthLimit(ComplainLengthLimit);
    complainInfo->SetValueChangeListener(bind<&LobbyComplainPanel::OnInputFieldValueChange>(this));
    OnRefreshCommitBtn();
}
void LobbyComplainPanel::OnHide() {
    complainInfo->SetText("");
    for (const CheckData& check : lsSelectInfo) check.checkBox->SetIsOn(false);
    OnRefreshCommitBtn();
}

std::string LobbyComplainPanel::Option() const {
    std::string ticked;
    for (const CheckData& check : lsSelectInfo)
        if (check.checkBox->isOn()) ticked += (ticked.empty() ? "" : ",") + check.typeText->text();
    return ticked;
}
void LobbyComplainPanel::OnRefreshCommitBtn() {
    UITools::SetButtonGray(btnSend.get(), complainInfo->Text().empty() && Option().empty());
}
void LobbyComplainPanel::OnInputFieldValueChange(const std::string& text) {
    OnRefreshCommitBtn();
    if (Utf16Length(text) >= ComplainLengthLimit) Window::Hint("UserSubmitInputField");
}

void LobbyComplainPanel::OnSubmitComplain() {
    GameMsg::UserSubmitBugRequest request;
    request.Option = Option();
    request.Content = complainInfo->Text();
    request.Contact = "10000";
    NetManager::Instance().SendToServerLobbyProtocol(GameMsg::ELobbyMsgProto::SubmitComplainInfo, request,
                                                     PackageType::PKG_DATA, true);
    // Every log up to today's goes with it.
    if (!DefineConfigMgr::SupportLogCollect) return;
    DateTime tomorrow = DateTime::Now().Date() + std::chrono::days(1);
    Raise(LobbyEvent::LOBBY_LOG_UPLOAD, EventArg::Record(tomorrow));
}

void LobbyEvaluatePanel::OnOk() {
    NetManager::Instance().SendToServerLobbyProtocol(GameMsg::ELobbyMsgProto::CompleteEvaluation,
                                                     GameMsg::CompleteEvaluation(), PackageType::PKG_DATA,
                                                     true);
    Device::Instance().RequestReview();
    CloseUI();
}
