#include "core/panels/windows/window_prompt_panel.h"
#include "core/panels/events.h"
#include "core/panels/ui_universe_manager.h"
#include "core/panels/windows/window.h"

namespace GameUI {
void WindowPromptPanel::OnShow() {
    parameter_ = GetIntentValue<WindowPromptParameter>("Parameter");
    title->SetText(LocalTextOr(parameter_.title));
    tip->SetText(LocalTextOr(parameter_.tip));
    input->SetHint(LocalTextOr(parameter_.placeHold));
}
void WindowPromptPanel::OnClickOK() {
    constexpr const char* hint = "WindowHintPanel";
    UIHelper::HidePanel(hint);
    Guard(*Proxy(), [&] { parameter_.callback(input->Text()); });
    // Who is told at once what is wrong with it can mend it: what he has typed stays.
    if (!UIUniverseManager::Instance().IsShow(hint)) CloseUI();
}
void WindowPromptPanel::OnClickBoxClose() {
    if (parameter_.model) CloseUI();
}
void WindowPromptPanel::OnHide() {
    input->SetText("");
    parameter_ = {};
    Raise(LobbyEvent::LOBBY_USER_CHECKSHOWMESSAGEPANEL);
}
}   // namespace GameUI
