#pragma once
#include "core/panels/panel.h"
#include "core/ui/forms/ui_radio.h"
#include "lobby/friends/partner_args.h"
#include "lobby/profile/nameplate_cards.h"

struct RefloatTeammatesData;

namespace GameUI {
// Rates a mate whom the player met by chance, after a battle together: a row of choices for each question,
// with the first one preselected.
class AppraisePanel : public UIPanelBusinessBase {
protected:
    explicit AppraisePanel(int questions) : tags(this, "Tag{0}", questions) {}
    void OnInit(UIPanel& panel) override;
    void OnShow() override;
    void OnDeinit() override;
    RefloatTeammatesData* Mate() const;   // null and logged if unknown
    void ShowCard();
    void PlaceButtons(bool both);   // shows both buttons, or only the first one, in the middle
    UIRadioGroup* GroupOf(std::size_t question) const;

    CtlRow<UIComponent> tags;
    Ctl<UIButton> submitButton{this, "SubmitBtn", click<&AppraisePanel::OnSubmit>};
    Ref<UINamePlateRefloat> card_;
    std::string uid_;

private:
    virtual UIButton& SecondButton() = 0;
    virtual void OnSubmit() = 0;
    Vector2 submitPosition_;   // the first button's place beside the second
};

// Rates an ordinary player. The rating isn't sent to anybody.
class LobbyAppraiseNormalPanel final : public AppraisePanel {
public:
    LobbyAppraiseNormalPanel() : AppraisePanel(3) {}

private:
    Ctl<UIButton> subFriendButton{this, "SubFriendBtn", click<&LobbyAppraiseNormalPanel::OnSubFriend>},
        backButton{this, "BackBtn", click<&LobbyAppraiseNormalPanel::BackUI>};
    UIButton& SecondButton() override { return *subFriendButton; }
    void OnShow() override;
    void OnSubmit() override;
    void OnSubFriend();
};

// Rates a voice actor. The rating is sent to the lobby.
class LobbyAppraiseVaPanel final : public AppraisePanel {
public:
    LobbyAppraiseVaPanel() : AppraisePanel(4) {}

private:
    using This = LobbyAppraiseVaPanel;
    Ctl<UIButton> subFocusButton{this, "SubFocusBtn", click<&This::OnSubFocus>},
        backButton{this, "BackBtn", click<&This::OnBack>};
    Ctl<UIRadioGroup> switchRadioGroup{this, "SwitchRadioGroup", keys("Yes", "No"), click<&This::OnSwitch>};
    UIButton& SecondButton() override { return *subFocusButton; }
    void OnShow() override;
    void OnSwitch(UIRadio& answer);
    void OnSubmit() override;
    void OnSubFocus();
    void OnBack();
    void OnSuccess();
    void OnFocus(const FocusVaArgs& changed);
    void OnCardFocus();
    bool isOpen_ = false;   // all questions are shown
    bool isLeaving_ = false;
};
}   // namespace GameUI
