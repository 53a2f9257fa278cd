#include "lobby/main/broadcasts/lobby_use_broad_panel.h"
#include "base/regex_tools.h"
#include "core/panels/windows/window.h"
#include "lobby/main/broadcasts/broadcast_business.h"

using namespace GameUI;

void LobbyUseBroadPanel::OnInit(UIPanel&) {
    inputField->SetValueChangeListener(bind<&LobbyUseBroadPanel::OnValueChange>(this));
}
void LobbyUseBroadPanel::OnShow() {
    txtBroadNum->SetText(LocalText("LobbyBroadItemNumber", BroadcastWorldChannelMgr::IsHaveBroadCastItem()));
    inputField->SetText("");
}
void LobbyUseBroadPanel::OnValueChange(const std::string& text) {
    if (!RegexTools::CheckCharLen(text, mostWidth))
        inputField->SetText(RegexTools::TrimString(text, mostWidth));
}
void LobbyUseBroadPanel::OnSendBroadClick() {
    const BroadcastMgr& broadcasts = BroadcastMgr::Instance();
    if (broadcasts.IsBanned()) return Window::Hint(broadcasts.BannedHint());
    const std::string& text = inputField->Text();
    if (text.empty()) return Window::Hint("LobbyBroadcastInput");
    if (!RegexTools::CheckCharLen(text, mostWidth))
        return Window::Hint(LocalText("Login.RoleNameToLong", mostWidth / 2, mostWidth));
    BroadcastBusiness::Say(text);
    CloseUI();
}
