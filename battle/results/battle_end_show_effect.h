#pragma once
#include "core/panels/panel.h"
#include "core/ui/actions/ua_component.h"
#include "core/ui/effects/ui_fx_image.h"
#include "lobby/actors/character_define.h"

inline constexpr PanelValue<TeamType> winningTeam{"WinCamp"};

namespace GameUI {
// Shows victory or defeat on top of the battle that has just ended, then leads to the results.
class BattleEndShowEffect final : public UIPanelBusinessBase {
    using This = BattleEndShowEffect;
    Ctl<UIFxImage> boxLose{this, "boxLose"}, boxWin{this, "boxWin"};
    Ctl<UIComponent> background{this, "bg"};
    Ctl<UIButton> continueButton{this, "continueBtn", click<&BattleEndShowEffect::OnClickContinue>};
    void OnShow() override;
    void OnHide() override;
    void OnUpdate() override;
    void OnClickContinue();
    void ShowContinue();
    void OnStageAction(UAComponent&, UAComponent::EPlayStage stage);
    enum Way { Result = 1, Lobby, Failed };
    Way ShowBattleEndInfo();

    UIFxImage* curBox_ = nullptr;
    float boxScale_ = 0;   // 0: its action sets the scale
    std::vector<Ref<ITimer>> timers_;
};
}   // namespace GameUI
