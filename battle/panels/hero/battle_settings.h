#pragma once
#include "core/settings/setting_types.h"
#include "lobby/settings/settings_panels.h"

// The settings while a battle goes on: options that hold in the lobby, too, some that only count here, and
// the ways out of the battle.
class BattleSettingPanelTab final : public GameUI::BaseSettingPanelTab {
    GameUI::Ctl<GameUI::UIComponent> TestPanel{this, "TestPanel"}, TestMenu{this, "TestMenu"};

    void OnInit(GameUI::UIPanel& panel) override;
    void OnStart() override;
    void OnShow() override;
    void OnHide() override;
    void OnBack() override { CloseUI(); }

    Ref<GameUI::SettingView> test_;   // for developers; none: this edition isn't theirs
    ShoppingOptions shopValue_{};     // when it was opened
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

    Ref<ITimer> iTimer_;   // until the next vote may be asked for, and a second more
};
class BattleSetViewPanel final : public GameUI::BaseSetViewPanel {};
class BattleOperatePanel final : public GameUI::BaseOperatePanel {};
