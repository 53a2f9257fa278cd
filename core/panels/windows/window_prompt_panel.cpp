#include "core/panels/windows/window_prompt_panel.h"
#include "core/panels/events.h"

namespace GameUI {
void WindowPromptPanel::OnShow() {
    parameter_ = GetIntentValue<WindowPromptParameter>("Parameter");
    title->SetText(LocalTextOr(parameter_.title));
    tip->SetText(LocalTextOr(parameter_.tip));
    input->SetHint(LocalTextOr(parameter_.placeHold));
}
void WindowPromptPanel::OnClickOK() {
    Guard(*Proxy(), [&] { parameter_.callback(input->Text()); });
    CloseUI();
}
void WindowPromptPanel::OnClickBoxClose() {
    if (parameter_.model) CloseUI();
}
void WindowPromptPanel::OnHide() {
    input->SetText("");
    parameter_ = {};
    UIEventManager::Instance().RaiseUIEvent(LobbyEvent::LOBBY_USER_CHECKSHOWMESSAGEPANEL);
}
}   // namespace GameUI
