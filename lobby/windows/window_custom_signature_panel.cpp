/*
 * Lets the player edit a nameplate signature and sends it to the lobby. The length is checked on
 * each change of the input field and again on sending, where empty text and refused words are also
 * turned away. The panel closes only if the lobby request succeeds.
 */
#include "lobby/windows/window_custom_signature_panel.h"
#include "base/regex_tools.h"
#include "core/panels/windows/window.h"
#include "lobby/chat/chat_data.h"
#include "lobby/profile/society.h"
#include "net/ask_lobby.h"
#include "protocol/limits.h"
#include "protocol/messages/nameplates.h"

using namespace GameUI;

namespace {
// An ideograph counts as two letters.
bool RejectTooLong(const std::string& text) {
    if (RegexTools::CheckCharLen(text, maxSignatureLength)) return false;
    // The hint names the limit in both units: with a limit of 20 it would say 10 ideographs or 20
    // letters.
    Window::Hint(LocalText("Login.RoleNameToLong", maxSignatureLength / 2, maxSignatureLength));
    return true;
}
}   // namespace

void WindowCustomSignaturePanel::OnInit(UIPanel&) {
    inputField->SetValueChangeListener(bind<&WindowCustomSignaturePanel::OnValueChange>(this));
}

void WindowCustomSignaturePanel::OnShow() {
    const Ref<SocietyInfo> player = SocietyMgr::Instance().Player();
    // Without player data or a signature, the field keeps its present text.
    if (player && !player->Nameplate.Signature.empty()) inputField->SetText(player->Nameplate.Signature);
}

void WindowCustomSignaturePanel::OnValueChange(const std::string& text) {
    if (RejectTooLong(text)) inputField->SetText(RegexTools::TrimString(text, maxSignatureLength));
}

void WindowCustomSignaturePanel::OnSendSignClick() {
    const std::string text = inputField->Text();
    if (text.empty()) return Window::Hint("StringNullHint");
    if (RejectTooLong(text)) return;
    std::string refusedWords;
    // The refused words are joined with commas for the alert: two words "a" and "b" give "a,b".
    for (const std::string& word : ChatTools::CheckChatStringDes(text))
        refusedWords += (refusedWords.empty() ? "" : ",") + word;
    if (!refusedWords.empty())
        return Window::Alert(LocalText("WindowCustomSignaturePanelHint", refusedWords));
    if (AskLobby<&GameMsg::NameplateChangeSignatureRequest::Signature>(ChatTools::CheckChatString(text)))
        CloseUI();
}
