/*
 * Turns ticked topics and typed text into a report for the lobby, and leads a willing player to
 * the store's review. Both paths ask the lobby first and stop if the request wasn't sent. The grey
 * state of the commit button is worked out from the controls themselves, so there is no flag to
 * keep in step.
 */
#include "lobby/main/feedback_panels.h"
#include "base/date_time.h"
#include "core/panels/windows/window.h"
#include "core/settings/define_config_mgr.h"
#include "core/ui/ui_tools.h"
#include "net/ask_lobby.h"
#include "platform/device/device.h"
#include "platform/diagnostics/events.h"
#include "protocol/messages/battle_end.h"
#include "protocol/messages/players.h"

using namespace GameUI;

static constexpr int ComplainLengthLimit = 150;

void LobbyComplainPanel::OnInit(UIPanel&) {
    // Captions are numbered from 1 in the order of the array: "Block" gets Complain_Type1, "Skill"
    // gets Complain_Type8.
    for (int kind = 1; const CheckData& check : topics)
        check.typeText->SetText(LocalText("Complain_Type" + std::to_string(kind++)));
    complainInfoInput->SetLengthLimit(ComplainLengthLimit);
    complainInfoInput->SetValueChangeListener(bind<&LobbyComplainPanel::OnInputFieldValueChange>(this));
    OnRefreshCommitBtn();
}

void LobbyComplainPanel::OnHide() {
    complainInfoInput->SetText("");
    for (const CheckData& check : topics) check.checkBox->SetIsOn(false);
    OnRefreshCommitBtn();
}

// Joins the captions as displayed, so the first and third topic give "caption1,caption3" in the
// player's language. Nothing ticked gives an empty string.
std::string LobbyComplainPanel::Option() const {
    std::string ticked;
    for (const CheckData& check : topics)
        if (check.checkBox->isOn()) ticked += (ticked.empty() ? "" : ",") + check.typeText->text();
    return ticked;
}

void LobbyComplainPanel::OnRefreshCommitBtn() {
    UITools::SetButtonGray(sendButton.get(), complainInfoInput->Text().empty() && Option().empty());
}

void LobbyComplainPanel::OnInputFieldValueChange(const std::string& text) {
    OnRefreshCommitBtn();
    // Counts UTF-16 units, so an emoji outside the basic plane counts as two.
    if (Utf16Length(text) >= ComplainLengthLimit) Window::Hint("UserSubmitInputField");
}

void LobbyComplainPanel::OnSubmitComplain() {
    using Request = GameMsg::UserSubmitBugRequest;
    const bool sent = AskLobby<&Request::Option, &Request::Content, &Request::Contact>(
        Option(), complainInfoInput->Text(), "10000");
    // Also sends all logs up to today's.
    if (!sent || !DefineConfigMgr::SupportLogCollect) return;
    // Date() drops the time of day: at 15:30 on the 3rd this is 0:00 on the 4th, so that today's
    // logs are included.
    DateTime tomorrow = DateTime::Now().Date() + std::chrono::days(1);
    Raise(LobbyEvent::LOBBY_LOG_UPLOAD, tomorrow);
}

void LobbyEvaluatePanel::OnOk() {
    // Leaves the panel open on failure, so the player can press again.
    if (!AskLobby(GameMsg::CompleteEvaluation())) return;
    Device::Instance().RequestReview();
    CloseUI();
}
