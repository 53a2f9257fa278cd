#pragma once
#include "lobby/legion/screens/legion_parts.h"

namespace GameUI {
// A badge to choose, for both panels below. Row 0 is badge 1.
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

// Changes the badge of the player's legion.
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

// Edits the legion's announcement to its members, and its contacts elsewhere.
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

// Edits the legion's introduction for players who might join.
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

// Sends a letter to all members.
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
    void ShowLettersLeft();
    int Paid() const;   // letters beyond the free ones; negative: free letters left
    int sentBefore_ = 0;
};
}   // namespace GameUI
