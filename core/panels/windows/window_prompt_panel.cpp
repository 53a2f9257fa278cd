#include "core/panels/windows/window_prompt_panel.h"
#include "core/panels/events.h"
#include "core/panels/ui_universe_manager.h"
#include "core/panels/windows/window.h"

namespace GameUI {
void WindowPromptPanel::OnShow() {
    parameter_ = GetIntentValue(promptWindow);
    titleText->SetText(LocalTextOr(parameter_.title));
    tipText->SetText(LocalTextOr(parameter_.tip));
    input->SetHint(LocalTextOr(parameter_.placeHold));
}

void WindowPromptPanel::OnClickOK() {
    constexpr const char* hint = "WindowHintPanel";
    UIHelper::HidePanel(hint);
    Guard(*Proxy(), [&] { parameter_.callback(input->Text()); });
    // If the callback has shown a hint about a mistake, the window stays open, so that the player can correct
    // the text.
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
