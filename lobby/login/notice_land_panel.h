#pragma once
#include "core/panels/panel.h"
#include "core/ui/text/ui_hyper_text.h"

// An announcement to all players, between the account's login and the choice of a server.
class LobbyNoticeLandPanel final : public GameUI::UIPanelBusinessBase {
    GameUI::Ctl<GameUI::UIText> title{this, "NoticeTittle"};
    GameUI::Ctl<GameUI::UIHyperText> content{this, "Connect"};
    GameUI::Ctl<GameUI::UIButton> back{this, "ButtonBack", GameUI::click<&LobbyNoticeLandPanel::OnBack>};

    void OnShow() override;
    void OnBack();
};
