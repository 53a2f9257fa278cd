/*
 * Declares the panels that found a legion and edit its badge, texts and letters, along with the
 * badge row that two of them share. Buttons are tied to their handlers where the controls are
 * declared, while the handlers for answers are registered in OnShow. Panels that wait for an
 * answer keep a little state between sending and answer: the value sent, or the count of letters
 * before sending.
 */
#pragma once
#include "lobby/legion/screens/legion_parts.h"

namespace GameUI {
// A badge to choose, for both panels below. Row 0 is badge 1.
class IconListBusiness final : public UIListItemBusiness {
    Ctl<UIImage> buttonIcon{this, "BtnIcon"}, selectedImage{this, "ImgSelected"};
    void OnRefresh() override;
    // Changes only the mark, so choosing a badge doesn't load its icon again.
    void OnSelected(bool selected) override { selectedImage->SetActive(selected); }
};

// Founds a legion.
class LobbyLegionCreatePanel final : public LegionPanel {
    using This = LobbyLegionCreatePanel;
    Ctl<UIList> badgeList{this, "Content", rows<IconListBusiness>};
    Ctl<UIInputField> nameInput{this, "InputName"}, declarationInput{this, "InputDeclaration"};
    Ctl<UIText> needMoneyText{this, "TxtNeedMoney"};
    Ctl<UIButton> createButton{this, "BtnCreate", click<&This::OnCreate>},
        locationButton{this, "BtnLocation", click<&This::OnLocation>};
    void OnInit(UIPanel&) override;
    void OnShow() override;
    // Clears the texts only once the player is in a legion. Until then a draft survives a visit to
    // another tab.
    void OnHide() override;
    void OnCreate();
    void OnLocation();
};

// Changes the badge of the player's legion.
class LobbyLegionChangeBadgePanel final : public LegionPanel {
    using This = LobbyLegionChangeBadgePanel;
    Ctl<UIList> badgeList{this, "ListScrollViewContent", rows<IconListBusiness>};
    Ctl<UIButton> okButton{this, "BtnOk", click<&This::OnOk>},
        closeButton{this, "CloseButton", click<&This::CloseUI>};
    void OnShow() override;
    // Drops the rows while the panel is hidden. OnShow builds them again and selects the legion's
    // present badge.
    void OnHide() override { badgeList->SetCount(0); }
    void OnOk();
    // Runs when the change is confirmed, and applies requestedMedal_.
    void OnChanged();
    // The badge number last sent, counted from 1. It has to outlive OnOk because the confirming
    // event has no number in it.
    int requestedMedal_ = 0;
};

// Edits the legion's announcement to its members, and its contacts elsewhere.
class LobbyLegionAnnouEidtPanel final : public LegionPanel {
    using This = LobbyLegionAnnouEidtPanel;
    Ctl<UIInputField> announcementInput{this, "InputAnnou"}, qqInput{this, "InputQQ"},
        wcInput{this, "InputWC"};
    Ctl<UIButton> commitButton{this, "BtnCommit", click<&This::OnCommit>},
        closeButton{this, "CloseButton", click<&This::CloseUI>};
    void OnInit(UIPanel&) override;
    void OnShow() override;
    void OnCommit();
    void OnCommitted();

    // The texts as they were when last sent, in the order in which OnCommit fills them by
    // aggregate initialisation. A reordered field would put a text in the wrong place.
    struct {
        std::string announcement, qq, wc;
    } sent_;
};

// Edits the legion's introduction for players who might join.
class LobbyLegionDeclarationEidtPanel final : public LegionPanel {
    using This = LobbyLegionDeclarationEidtPanel;
    Ctl<UIInputField> declarationInput{this, "InputDeclaration"};
    Ctl<UIButton> commitButton{this, "BtnCommit", click<&This::OnCommit>},
        closeButton{this, "CloseButton", click<&This::CloseUI>};
    void OnInit(UIPanel&) override { Limit(declarationInput, 120); }
    void OnShow() override;
    void OnCommit();
    void OnCommitted();
    // The text last sent, which may differ from the input field by the time the answer comes.
    std::string sent_;
};

// Sends a letter to all members.
class LobbyLegionSendEmailPanel final : public LegionPanel {
    using This = LobbyLegionSendEmailPanel;
    Ctl<UIText> remainText{this, "TxtReamian"};
    Ctl<UIInputField> titleInput{this, "InputTitle"}, contentInput{this, "InputContent"};
    Ctl<UIButton> sendButton{this, "BtnSend", click<&This::OnSend>},
        closeButton{this, "CloseButton", click<&This::CloseUI>};
    void OnInit(UIPanel&) override;
    void OnShow() override;
    // Handles fresh legion data: updates the free letters left, and finds out whether a letter
    // with a lost answer was sent after all.
    void OnNews();
    void OnSend();
    void OnSent();
    void ShowLettersLeft();
    int PaidLetters() const;   // negative: free letters left
    // The member's count of letters when the form was opened. A later count above it shows that a
    // letter has gone out.
    int sentCountBefore_ = 0;
};
}   // namespace GameUI
