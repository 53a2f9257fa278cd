#pragma once
#include "core/panels/panel.h"
#include "core/ui/lists/ui_list.h"

// Where the player chooses his game server: from all of them, and from those where he has a role.
class LoginSelectServerPanel final : public GameUI::UIPanelBusinessBase {
    GameUI::Ctl<GameUI::UIButton> btnBack{this, "btnBack", GameUI::click<&LoginSelectServerPanel::Close>};
    GameUI::Ctl<GameUI::UIList> lstServerList{this, "lstServerList"};
    GameUI::Ctl<GameUI::UIList> lstHistory{this, "lstHistory"};

public:
    class ServerUIListBusiness;
    class HistoryUIListBusiness;
    using Keys = std::vector<std::string>;   // of servers
    void Close();

private:
    void OnInit(GameUI::UIPanel&) override;
    void OnShow() override;
    void OnHide() override;
    void OnServerStatusRefresh();

    Keys lstServerKeys_, lstHistoryKeys_;
};
