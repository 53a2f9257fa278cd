#pragma once
#include "core/panels/panel.h"
#include "core/ui/text/ui_hyper_text.h"

namespace GameUI {
// An announcement to all players, between the account's login and the choice of a server.
class LobbyNoticeLandPanel final : public UIPanelBusinessBase {
    Ctl<UIText> titleText{this, "NoticeTittle"};
    Ctl<UIHyperText> contentText{this, "Connect"};
    Ctl<UIButton> backButton{this, "ButtonBack", click<&LobbyNoticeLandPanel::OnBack>};

    void OnShow() override;
    void OnBack();
};
}   // namespace GameUI
