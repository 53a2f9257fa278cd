#pragma once
#include "core/panels/ui_universe.h"
#include "lobby/main/lobby_main_part.h"

// The lobby's main screen: who the player is, the ways into battle and to every other screen, and what is
// new. It opens when the lobby is entered, and the player comes back to it from everywhere. What it has
// stands in its parts, each a class beside this one.
class LobbyMainNewPanel final : public GameUI::UIPanelBusinessBase {
public:
    LobbyMainNewPanel();

private:
    void OnInit(GameUI::UIPanel& panel) override;
    void OnStart() override;
    void OnShow() override;
    void OnUpdate() override;
    void OnHide() override;
    void OnEnd() override;

    void AddBroadcast();
    void TellPopReady();
    void OnCheckEvaluate();
    void ShowEvaluatePanel();
    void CheckHaveMedalNoShow();

    std::vector<Ref<LobbyMainPart>> parts_;
    Weak<UIUniverse> propStatusPanel_, messageBroadPanel_;
    Subscriptions whileStarted_;
};
