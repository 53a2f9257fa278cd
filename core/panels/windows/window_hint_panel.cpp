#include "core/panels/windows/window_hint_panel.h"
#include "core/sound/wwise_controller.h"
#include "core/start/game_app.h"

namespace GameUI {
void WindowHintPanel::OnShow() {
    const auto hint = GetIntentValue(hintWindow);
    closed_ = hint.timeCallBack;
    contentText->SetText(LocalTextOr(hint.msg.empty() ? "Message.UnKonwError" : hint.msg));
    timer_ = Core()->Timer().AddTimer(int(hint.time * 1000), bind<&WindowHintPanel::CloseUI>(this));
    WwiseHelper::PostUISoundEvent("ui_pop_tips");
}

void WindowHintPanel::OnHide() {
    if (timer_) Core()->Timer().RemoveTimer(std::exchange(timer_, nullptr));
    // The callback may open the next hint, so this one has to be closed before.
    if (closed_) GameApp::RunOnMainThread(std::exchange(closed_, {}));
}
}   // namespace GameUI
