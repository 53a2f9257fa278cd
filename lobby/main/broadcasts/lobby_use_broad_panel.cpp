/*
 * Takes a broadcast from the player, keeping its width within maxWidth while it is typed, and
 * sends it unless the player is banned or the text is empty.
 */
#include "lobby/main/broadcasts/lobby_use_broad_panel.h"
#include "base/regex_tools.h"
#include "core/panels/windows/window.h"
#include "lobby/main/broadcasts/broadcast_business.h"

using namespace GameUI;

void LobbyUseBroadPanel::OnInit(UIPanel&) {
    inputField->SetValueChangeListener(bind<&LobbyUseBroadPanel::OnValueChange>(this));
}

void LobbyUseBroadPanel::OnShow() {
    broadNumText->SetText(LocalText("LobbyBroadItemNumber", BroadcastWorldChannelMgr::IsHaveBroadCastItem()));
    inputField->SetText("");
}

void LobbyUseBroadPanel::OnValueChange(const std::string& text) {
    // Text that fits is not set again, so trimming does not keep triggering itself.
    if (!RegexTools::CheckCharLen(text, maxWidth))
        inputField->SetText(RegexTools::TrimString(text, maxWidth));
}

void LobbyUseBroadPanel::OnSendBroadClick() {
    const BroadcastMgr& broadcasts = BroadcastMgr::Instance();
    if (broadcasts.IsBanned()) return Window::Hint(broadcasts.BannedHint());
    const std::string& text = inputField->Text();
    if (text.empty()) return Window::Hint("LobbyBroadcastInput");
    // Checked again before sending; the hint names both limits, 40 / 2 = 20 and 40.
    if (!RegexTools::CheckCharLen(text, maxWidth))
        return Window::Hint(LocalText("Login.RoleNameToLong", maxWidth / 2, maxWidth));
    BroadcastBusiness::SendText(text);
    CloseUI();
}
