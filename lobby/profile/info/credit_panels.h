#pragma once
#include "base/timer.h"
#include "core/panels/panel.h"
#include "core/ui/effects/ui_sprite_text.h"
#include "core/ui/graphics/ui_raw_image.h"
#include "lobby/profile/info/credit.h"

// A player's reputation, and the skin for a high one.
class CreditPage : public GameUI::UIPanelBusinessBase {
protected:
    template <class T> using Ctl = GameUI::Ctl<T>;
    Ctl<GameUI::UISpriteText> CreditNumText{this, "CreditNumText"};
    Ctl<GameUI::UIText> CurrentEarningText{this, "CurrentEarningText"};
    Ctl<GameUI::UIRawImage> SkinBG{this, "SkinBG"};
    Ctl<GameUI::UIImage> TagImg{this, "TagImg"};

    void OnShow() override;
    void ShowScore(int score);
};
class LobbyCreditPanel final : public CreditPage {   // the player's own
    using This = LobbyCreditPanel;
    Ctl<GameUI::UIButton> SearchCreditBtn{this, "SearchCreditBtn", GameUI::click<&This::OnRecords>},
        CreditRuleBtn{this, "CreditRuleBtn", GameUI::click<&This::OnRule>};
    Ctl<GameUI::UIText> StateDes{this, "StateDes"};

    void OnShow() override;
    void OnHide() override;
    void OnUpdate() override;
    void OnRecords() { Core()->UI().Show("LobbyCreditRecordDetailPanel"); }
    void OnRule() { Core()->UI().Show("LobbyCommonRuleDesPanel", {{"RuleIndex", 10}}); }
    void OnScore(int score, int) { ShowScore(score); }
    void OnStatus(CreditStatus status, CreditStatus);
    void ShowTime();
    void PointToState();
    void EndPointing();
    Ref<ITimer> pointing_;
    std::int64_t shownTime_ = -1;
};
class LobbyCreditPanel_Other final : public CreditPage {
    void OnShow() override;
};
