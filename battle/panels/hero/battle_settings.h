#pragma once
#include "core/settings/setting_types.h"
#include "lobby/settings/settings_panels.h"

// The settings during a battle: options shared with the lobby, options that only apply here, and buttons to
// leave the battle.
class BattleSettingPanelTab final : public GameUI::BaseSettingPanelTab {
    GameUI::Ctl<GameUI::UIComponent> TestPanel{this, "TestPanel"}, TestMenu{this, "TestMenu"};

    void OnInit(GameUI::UIPanel& panel) override;
    void OnStart() override;
    void OnShow() override;
    void OnHide() override;
    void OnBack() override { CloseUI(); }

    Ref<GameUI::SettingView> test_;   // for developers; null in other builds
    ShoppingOptions shopValue_{};     // value when the panel was opened
};

class BattleBaseSetPanel final : public GameUI::BaseSetPanel {
public:
    BattleBaseSetPanel();

private:
    template <class T> using Ctl = GameUI::Ctl<T>;
    Ctl<GameUI::UIButton> btnExit{this, "ExitButton", GameUI::click<&BattleBaseSetPanel::OnClickExitBattle>},
        ExitTraining{this, "ExitTraining", GameUI::click<&BattleBaseSetPanel::OnClickExitBattle>},
        btnSurrender{this, "SurrenderButton", GameUI::click<&BattleBaseSetPanel::OnClickSurrender>};
    Ctl<GameUI::UIText> textSurrender{this, "SurrenderButtonText"};

    void OnStart() override;
    void OnShow() override;
    void OnHide() override;
    void OnUpdate() override;
    void OnClickSurrender();
    void OnClickExitBattle();
    void OnSurrenderCD(std::int64_t, std::int64_t);
    void OnTimer(int);

    Ref<ITimer> iTimer_;   // runs until the next vote is possible, plus one second
};
class BattleSetViewPanel final : public GameUI::BaseSetViewPanel {};
class BattleOperatePanel final : public GameUI::BaseOperatePanel {};
