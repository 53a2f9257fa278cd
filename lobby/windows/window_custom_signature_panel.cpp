#include "lobby/windows/window_custom_signature_panel.h"
#include "base/regex_tools.h"
#include "core/panels/windows/window.h"
#include "lobby/chat/chat_data.h"
#include "lobby/profile/society.h"
#include "net/ask_lobby.h"
#include "protocol/messages/nameplates.h"

using namespace GameUI;

namespace {
constexpr int maxLetters = 100;   // or half as many ideographs

bool RejectTooLong(const std::string& text) {
    if (RegexTools::CheckCharLen(text, maxLetters)) return false;
    Window::Hint(LocalText("Login.RoleNameToLong", maxLetters / 2, maxLetters));
    return true;
}
}   // namespace

void WindowCustomSignaturePanel::OnInit(UIPanel&) {
    inputField->SetValueChangeListener(bind<&WindowCustomSignaturePanel::OnValueChange>(this));
}

void WindowCustomSignaturePanel::OnShow() {
    const Ref<SocietyInfo> player = SocietyMgr::Instance().Player();
    if (player && !player->Nameplate.Signature.empty()) inputField->SetText(player->Nameplate.Signature);
}

void WindowCustomSignaturePanel::OnValueChange(const std::string& text) {
    if (RejectTooLong(text)) inputField->SetText(RegexTools::TrimString(text, maxLetters));
}

void WindowCustomSignaturePanel::OnSendSignClick() {
    const std::string text = inputField->Text();
    if (text.empty()) return Window::Hint("StringNullHint");
    if (RejectTooLong(text)) return;
    std::string refusedWords;
    for (const std::string& word : ChatTools::CheckChatStringDes(text))
        refusedWords += (refusedWords.empty() ? "" : ",") + word;
    if (!refusedWords.empty())
        return Window::Alert(LocalText("WindowCustomSignaturePanelHint", refusedWords));
    if (AskLobby<&GameMsg::NameplateChangeSignatureRequest::Signature>(ChatTools::CheckChatString(text)))
        CloseUI();
}
