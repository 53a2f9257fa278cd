#pragma once
#include "core/ui/actions/ua_component.h"
#include "lobby/main/lobby_main_part.h"
#include <deque>

namespace GameUI {
// The menus of the main screen. The left one shares its place with the player's rank, and a button switches
// between them.
class MainMenus final : public LobbyMainPart {
    Button switchButton{this, "SwitchButton", click<&MainMenus::OnClickSwitch>};
    Button battleTeamButton{this, "BattleTeamButton", click<&MainMenus::BattleTeamOperation>};
    Button armyButton{this, "ArmyButton", click<&MainMenus::OnClickLegion>};
    Button officialButton{this, "OfficialButton", click<&MainMenus::OnClickOfficialButton>};
    Button complainButton{this, "ComplainButton", click<&MainMenus::OnClickComplain>};
    std::deque<Button> panels_;   // the other buttons, each for a screen
    Image officialRedPoint{this, "OfficialRedPoint"};
    Ctl<UIComponent> switchImage{this, "SwitchImage"}, menuRank{this, "MenuRank"};
    Image lineImage{this, "LineImage"};

public:
    explicit MainMenus(const UIPanelBusinessBase& screen);
    void OnStart() override;
    void OnShow() override;
    void OnUpdate() override;

private:
    void OnInit(UIPanel& panel) override;
    void SwitchMenuPanelType(bool animate);
    void OnUENotify(UAComponent&, UAComponent::EPlayStage stage, int id);
    void OnClickSwitch() { SwitchMenuPanelType(true); }

    void OnClickPanel(UIButton& button);
    void OnClickLegion();
    void OnClickComplain() { Open("LobbyComplainPanel"); }
    void BattleTeamOperation();
    void OnBattleTeamMainStateCtr();
    void OnClickOfficialButton();
    void RefreshGW_ButtonView();
    void OnModelCtrListener();

    Ref<UAComponent> uaSwitchButton_, uaRank_, uaLine_;
    std::vector<Ref<UAComponent>> leftButtonAnimations_;
    bool isRankListType_ = false;   // the rank is visible, not the menu
    // Whether the menu and the rank stand still, and whether the line is moving.
    bool isPlaySwitch_ = true, isPlayRank_ = true, isPlayingLine_ = false;
    int day_ = 0;
};
}   // namespace GameUI
