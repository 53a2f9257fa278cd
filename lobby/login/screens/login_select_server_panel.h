/*
 * Ties the rows of both server lists to vectors of keys that the panel owns. A row keeps
 * references to the panel and to one vector and reaches its server through Key(); the history row
 * differs in the vector it passes and in the role it adds. The references mean that a row must not
 * be used after its panel is gone.
 */
#pragma once
#include "core/panels/panel.h"
#include "core/ui/lists/ui_list.h"

namespace GameUI {
// Lets the player choose a game server, from all of them or from those where they have a role.
class LoginSelectServerPanel final : public UIPanelBusinessBase {
    using Keys = std::vector<std::string>;   // keys of servers

    class ServerUIListBusiness : public UIListItemBusiness {
        Ctl<UIText> serverNameText{this, "ServerNameText"};
        Ctl<UIComponent> selectedImage{this, "imgSelected"};
        Ctl<UIImage> serverStatusImage{this, "ServerStatusImg"};
        Ctl<UIImage> serverFlagImage{this, "ServerFlagImg"};
        Ctl<UIText> flagText{this, "txtFlag"};

    public:
        explicit ServerUIListBusiness(LoginSelectServerPanel& panel)
            : ServerUIListBusiness(panel, panel.serverKeys_) {}

        void OnRefresh() override;
        void OnSelected(bool selected) override;
        // Closes the panel even if this row was already selected; OnSelected is what stores the
        // choice.
        void OnClick() override { panel_.OnClickBack(); }

    protected:
        // Lets a derived row name another vector, while the public constructors need just the
        // panel.
        ServerUIListBusiness(LoginSelectServerPanel& panel, const Keys& keys) : panel_(panel), keys_(keys) {}
        // Dereferences the entry unchecked, so it may be called only while the row has one.
        const std::string& Key() const { return *Entry(keys_); }

    private:
        LoginSelectServerPanel& panel_;
        const Keys& keys_;
    };

    class HistoryUIListBusiness final : public ServerUIListBusiness {
        Ctl<UIImage> headImage{this, "imgHead"};
        Ctl<UIText> nameText{this, "txtName"};
        Ctl<UIText> levelText{this, "txtLevel"};
        Ctl<UIText> ladderText{this, "txtLadder"};

    public:
        explicit HistoryUIListBusiness(LoginSelectServerPanel& panel)
            : ServerUIListBusiness(panel, panel.historyKeys_) {}

        void OnRefresh() override;
    };

    Ctl<UIButton> backButton{this, "btnBack", click<&LoginSelectServerPanel::OnClickBack>};
    Ctl<UIList> serverList{this, "lstServerList", rows<ServerUIListBusiness>};
    Ctl<UIList> historyList{this, "lstHistory", rows<HistoryUIListBusiness>};

    void OnShow() override;
    void OnHide() override;
    void OnServerStatusRefresh();
    void OnClickBack() { Core()->UI().Hide("LoginSelectServerPanel"); }

    // OnServerStatusRefresh fills both together, so each key in historyKeys_ is in serverKeys_
    // too.
    Keys serverKeys_, historyKeys_;
};
}   // namespace GameUI
