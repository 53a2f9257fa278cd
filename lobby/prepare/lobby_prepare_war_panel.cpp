#include "lobby/prepare/lobby_prepare_war_panel.h"

using namespace GameUI;

void LobbyPrepareWarPanel::OnInit(UIPanel& panel) {
    navigation_ = UINavigation::Create();
    if (!navigation_) return;
    navigation_->SetTitle(LocalText("Title.Talent"));
    panel.AddChild(navigation_.get(), "");
}
void LobbyPrepareWarPanel::OnDeinit() { UIComponent::RecycleUIComponent(std::exchange(navigation_, {})); }
