/*
 * Declares the panels that show a player's reputation. CreditPage holds the controls both of them
 * share: the number, the current earnings, the skin behind and the tag. LobbyCreditPanel builds on
 * it for the player's own score and adds buttons, a state text, updates and a timer, while
 * LobbyCreditPanel_Other overrides nothing but OnShow.
 */
#pragma once
#include "base/timer.h"
#include "core/panels/panel.h"
#include "core/ui/effects/ui_sprite_text.h"
#include "core/ui/graphics/ui_raw_image.h"
#include "lobby/profile/info/credit.h"

namespace GameUI {
// A player's reputation, and the skin for a high one.
class CreditPage : public UIPanelBusinessBase {
protected:
    Ctl<UISpriteText> creditNumText{this, "CreditNumText"};
    Ctl<UIText> currentEarningText{this, "CurrentEarningText"};
    Ctl<UIRawImage> skinBg{this, "SkinBG"};
    Ctl<UIImage> tagImage{this, "TagImg"};

    void OnShow() override;
    void ShowScore(int score);
};

class LobbyCreditPanel final : public CreditPage {   // the player's own
    using This = LobbyCreditPanel;
    // A default member initializer is compiled as if the class were complete, so it can name
    // handlers declared further down.
    Ctl<UIButton> searchCreditButton{this, "SearchCreditBtn", click<&This::OnRecords>},
        creditRuleButton{this, "CreditRuleBtn", click<&This::OnRule>};
    Ctl<UIText> stateDescText{this, "StateDes"};

    void OnShow() override;
    void OnHide() override;
    void OnUpdate() override;
    void OnRecords() { Core()->UI().Show("LobbyCreditRecordDetailPanel"); }
    void OnRule();
    void OnStatus(CreditStatus status);
    void ShowTime();
    void PointToState();
    void EndPointing();
    Ref<ITimer> pointerTimer_;
    std::int64_t shownTime_ = -1;
};

class LobbyCreditPanel_Other final : public CreditPage {
    void OnShow() override;
};
}   // namespace GameUI
