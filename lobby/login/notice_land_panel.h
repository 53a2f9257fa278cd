#pragma once
#include "core/panels/panel.h"

// A word from the makers to everybody, between the account's login and the choice of a server.
class LobbyNoticeLandPanel final : public GameUI::UIPanelBusinessBase {
    GameUI::Ctl<GameUI::UIText> title{this, "NoticeTittle"};
    GameUI::Ctl<GameUI::UIText> content{this, "Connect"};   // TODO(core/ui): a hypertext that scrolls
    GameUI::Ctl<GameUI::UIButton> back{this, "ButtonBack", GameUI::click<&LobbyNoticeLandPanel::OnBack>};

    void OnShow() override;
    void OnBack();
};
