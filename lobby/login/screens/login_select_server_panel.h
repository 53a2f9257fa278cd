#pragma once
#include "core/panels/panel.h"
#include "core/ui/lists/ui_list.h"

namespace GameUI {
// Lets the player choose a game server, from all of them or from those where they have a role.
class LoginSelectServerPanel final : public UIPanelBusinessBase {
    using Keys = std::vector<std::string>;   // keys of servers

    class ServerUIListBusiness : public UIListItemBusiness {
        Ctl<UIText> serverNameText{this, "ServerNameText"};
        Ctl<UIComponent> imgSelected{this, "imgSelected"};
        Ctl<UIImage> serverStatusImg{this, "ServerStatusImg"};
        Ctl<UIImage> serverFlagImg{this, "ServerFlagImg"};
        Ctl<UIText> txtFlag{this, "txtFlag"};

    public:
        explicit ServerUIListBusiness(LoginSelectServerPanel& panel)
            : ServerUIListBusiness(panel, panel.serverKeys_) {}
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
        Ctl<UIImage> imgHead{this, "imgHead"};
        Ctl<UIText> txtName{this, "txtName"};
        Ctl<UIText> txtLevel{this, "txtLevel"};
        Ctl<UIText> txtLadder{this, "txtLadder"};

    public:
        explicit HistoryUIListBusiness(LoginSelectServerPanel& panel)
            : ServerUIListBusiness(panel, panel.historyKeys_) {}
        void OnRefresh() override;
    };

    Ctl<UIButton> btnBack{this, "btnBack", click<&LoginSelectServerPanel::OnClickBack>};
    Ctl<UIList> lstServerList{this, "lstServerList", rows<ServerUIListBusiness>};
    Ctl<UIList> lstHistory{this, "lstHistory", rows<HistoryUIListBusiness>};

    void OnShow() override;
    void OnHide() override;
    void OnServerStatusRefresh();
    void OnClickBack() { Core()->UI().Hide("LoginSelectServerPanel"); }

    Keys serverKeys_, historyKeys_;
};
}   // namespace GameUI
