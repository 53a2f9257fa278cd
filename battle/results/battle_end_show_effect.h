#pragma once
#include "core/panels/panel.h"
#include "core/ui/actions/ua_component.h"
#include "core/ui/effects/ui_fx_image.h"

// Shows victory or defeat on top of the battle that has just ended, then leads to the results. The intent
// "WinCamp" is the winning team.
class BattleEndShowEffect final : public GameUI::UIPanelBusinessBase {
    using This = BattleEndShowEffect;
    GameUI::Ctl<GameUI::UIFxImage> boxLose{this, "boxLose"}, boxWin{this, "boxWin"};
    GameUI::Ctl<GameUI::UIComponent> bg{this, "bg"};
    GameUI::Ctl<GameUI::UIButton> continueBtn{this, "continueBtn",
                                              GameUI::click<&BattleEndShowEffect::OnClickContinue>};
    void OnShow() override;
    void OnHide() override;
    void OnUpdate() override;
    void OnClickContinue();
    void ShowContinue();
    void OnStageAction(GameUI::UAComponent&, GameUI::UAComponent::EPlayStage stage, int);
    enum Way { Result = 1, Lobby, Failed };
    Way ShowBattleEndInfo();

    GameUI::UIFxImage* curBox_ = nullptr;
    float boxScale_ = 0;   // 0: its action sets the scale
    std::vector<Ref<ITimer>> timers_;
};
