#pragma once
#include "core/settings/setting_types.h"
#include "lobby/settings/settings_panels.h"

namespace GameUI {
// The settings during a battle: options shared with the lobby, options that only apply here, and buttons to
// leave the battle.
class BattleSettingPanelTab final : public BaseSettingPanelTab {
    Ctl<UIComponent> testPanel{this, "TestPanel"}, testMenu{this, "TestMenu"};

    void OnInit(UIPanel& panel) override;
    void OnStart() override;
    void OnShow() override;
    void OnHide() override;
    void OnBack() override { CloseUI(); }

    Ref<SettingView> test_;         // for developers; null in other builds
    ShoppingOptions shopValue_{};   // value when the panel was opened
};

class BattleBaseSetPanel final : public BaseSetPanel {
public:
    BattleBaseSetPanel();

private:
    Ctl<UIButton> exitButton{this, "ExitButton", click<&BattleBaseSetPanel::OnClickExitBattle>},
        exitTrainingButton{this, "ExitTraining", click<&BattleBaseSetPanel::OnClickExitBattle>},
        surrenderButton{this, "SurrenderButton", click<&BattleBaseSetPanel::OnClickSurrender>};
    Ctl<UIText> surrenderText{this, "SurrenderButtonText"};

    void OnStart() override;
    void OnShow() override;
    void OnHide() override;
    void OnUpdate() override;
    void OnClickSurrender();
    void OnClickExitBattle();
    void OnSurrenderCD();
    void OnTimer();

    Ref<ITimer> timer_;   // runs until the next vote is possible, plus one second
};

class BattleSetViewPanel final : public BaseSetViewPanel {};
class BattleOperatePanel final : public BaseOperatePanel {};
}   // namespace GameUI
