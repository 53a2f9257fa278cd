#pragma once
#include "lobby/legion/screens/legion_parts.h"

namespace GameUI {
// A badge to choose; both panels below have rows of it, for the badges from 1 on.
class IconListBusiness final : public UIListItemBusiness {
    Ctl<UIImage> BtnIcon{this, "BtnIcon"}, ImgSelected{this, "ImgSelected"};
    void OnRefresh() override;
    void OnSelected(bool selected) override { ImgSelected->SetActive(selected); }
};

// Founds a legion.
class LobbyLegionCreatePanel final : public LegionPanel {
    using This = LobbyLegionCreatePanel;
    Ctl<UIList> badges{this, "Content", rows<IconListBusiness>};
    Ctl<UIInputField> InputName{this, "InputName"}, InputDeclaration{this, "InputDeclaration"};
    Ctl<UIText> TxtNeedMoney{this, "TxtNeedMoney"};
    Ctl<UIButton> BtnCreate{this, "BtnCreate", click<&This::OnCreate>},
        BtnLocation{this, "BtnLocation", click<&This::OnLocation>};
    void OnInit(UIPanel&) override;
    void OnShow() override;
    void OnHide() override { badges->SetCount(0); }
    void OnCreate();
    void OnCreated();
    void OnLocation();
};

// Gives the player's legion another badge.
class LobbyLegionChangeBadgePanel final : public LegionPanel {
    using This = LobbyLegionChangeBadgePanel;
    Ctl<UIList> badges{this, "ListScrollViewContent", rows<IconListBusiness>};
    Ctl<UIButton> BtnOk{this, "BtnOk", click<&This::OnOk>}, close{this, "CloseButton", click<&This::CloseUI>};
    void OnShow() override;
    void OnHide() override { badges->SetCount(0); }
    void OnOk();
    void OnChanged();
    int asked_ = 0;
};

// What it says to its members, and how they reach one another elsewhere.
class LobbyLegionAnnouEidtPanel final : public LegionPanel {
    using This = LobbyLegionAnnouEidtPanel;
    Ctl<UIInputField> InputAnnou{this, "InputAnnou"}, InputQQ{this, "InputQQ"}, InputWC{this, "InputWC"};
    Ctl<UIButton> BtnCommit{this, "BtnCommit", click<&This::OnCommit>},
        close{this, "CloseButton", click<&This::CloseUI>};
    void OnInit(UIPanel&) override;
    void OnShow() override;
    void OnCommit();
    void OnTaken();
    struct {
        std::string announcement, qq, wc;
    } sent_;
};

// What it says to who would like to come in.
class LobbyLegionDeclarationEidtPanel final : public LegionPanel {
    using This = LobbyLegionDeclarationEidtPanel;
    Ctl<UIInputField> InputDeclaration{this, "InputDeclaration"};
    Ctl<UIButton> BtnCommit{this, "BtnCommit", click<&This::OnCommit>},
        close{this, "CloseButton", click<&This::CloseUI>};
    void OnInit(UIPanel&) override { Limit(InputDeclaration, 120); }
    void OnShow() override;
    void OnCommit();
    void OnTaken();
    std::string sent_;
};

// A mail to all its members.
class LobbyLegionSendEmailPanel final : public LegionPanel {
    using This = LobbyLegionSendEmailPanel;
    Ctl<UIText> TxtReamian{this, "TxtReamian"};
    Ctl<UIInputField> InputTitle{this, "InputTitle"}, InputContent{this, "InputContent"};
    Ctl<UIButton> BtnSend{this, "BtnSend", click<&This::OnSend>},
        close{this, "CloseButton", click<&This::CloseUI>};
    void OnInit(UIPanel&) override;
    void OnShow() override;
    void OnNews();
    void OnSend();
    void OnSent();
    void ShowLeft();
    int Paid() const;   // mails beyond the free ones; below 0: so many of those are left
    int sentBefore_ = 0;
};
}   // namespace GameUI
