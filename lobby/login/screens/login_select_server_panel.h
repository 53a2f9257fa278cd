#pragma once
#include "core/panels/panel.h"
#include "core/ui/lists/ui_list.h"

struct ServerStatus;

// Lets the player choose a game server, from all of them or from those where they have a role.
class LoginSelectServerPanel final : public GameUI::UIPanelBusinessBase {
    template <class T> using Ctl = GameUI::Ctl<T>;
    using Keys = std::vector<std::string>;   // keys of servers

    class ServerUIListBusiness : public GameUI::UIListItemBusiness {
        Ctl<GameUI::UIText> serverNameText{this, "ServerNameText"};
        Ctl<GameUI::UIComponent> imgSelected{this, "imgSelected"};
        Ctl<GameUI::UIImage> serverStatusImg{this, "ServerStatusImg"};
        Ctl<GameUI::UIImage> serverFlagImg{this, "ServerFlagImg"};
        Ctl<GameUI::UIText> txtFlag{this, "txtFlag"};

    public:
        explicit ServerUIListBusiness(LoginSelectServerPanel& panel)
            : ServerUIListBusiness(panel, panel.lstServerKeys_) {}
        void OnRefresh() override;
        void OnSelected(bool selected) override;
        void OnClick() override { panel_.OnClickBack(); }

    protected:
        ServerUIListBusiness(LoginSelectServerPanel& panel, const Keys& keys) : panel_(panel), keys_(keys) {}
        const std::string& Key() const { return *Entry(keys_); }

    private:
        LoginSelectServerPanel& panel_;
        const Keys& keys_;
    };
    class HistoryUIListBusiness final : public ServerUIListBusiness {
        Ctl<GameUI::UIImage> imgHead{this, "imgHead"};
        Ctl<GameUI::UIText> txtName{this, "txtName"};
        Ctl<GameUI::UIText> txtLevel{this, "txtLevel"};
        Ctl<GameUI::UIText> txtLadder{this, "txtLadder"};

    public:
        explicit HistoryUIListBusiness(LoginSelectServerPanel& panel)
            : ServerUIListBusiness(panel, panel.lstHistoryKeys_) {}
        void OnRefresh() override;
    };

    Ctl<GameUI::UIButton> btnBack{this, "btnBack", GameUI::click<&LoginSelectServerPanel::OnClickBack>};
    Ctl<GameUI::UIList> lstServerList{this, "lstServerList", GameUI::rows<ServerUIListBusiness>};
    Ctl<GameUI::UIList> lstHistory{this, "lstHistory", GameUI::rows<HistoryUIListBusiness>};

    void OnShow() override;
    void OnHide() override;
    void OnServerStatusRefresh();
    void OnClickBack() { Core()->UI().Hide("LoginSelectServerPanel"); }

    Keys lstServerKeys_, lstHistoryKeys_;
};
