#pragma once
#include "core/panels/ui_universe.h"
#include "lobby/main/lobby_main_part.h"

namespace GameUI {
// The lobby's main screen: the player, the ways into battle and to every other screen, and what is new. It
// opens when the player enters the lobby, and every screen leads back to it. It consists of parts, each a
// class in this folder.
class LobbyMainNewPanel final : public UIPanelBusinessBase {
public:
    LobbyMainNewPanel();

private:
    void OnInit(UIPanel& panel) override;
    void OnStart() override;
    void OnShow() override;
    void OnUpdate() override;
    void OnHide() override;
    void OnEnd() override;

    void AddBroadcast();
    void RaisePopReady();
    void OnCheckEvaluate();
    void ShowEvaluatePanel();
    void CheckHaveMedalNoShow();

    std::vector<Ref<LobbyMainPart>> parts_;
    Weak<UIUniverse> propStatusPanel_, messageBroadPanel_;
    Subscriptions whileStarted_;
};
}   // namespace GameUI
