#pragma once
#include "core/ui/actions/ua_component.h"
#include "lobby/main/lobby_main_part.h"
#include <deque>

// The menus of the main screen. The left one shares its place with the player's rank, and a button switches
// between them.
class MainMenus final : public LobbyMainPart {
    Button switchButton{this, "SwitchButton", GameUI::click<&MainMenus::OnClickSwitch>};
    Button battleTeamBtn{this, "BattleTeamButton", GameUI::click<&MainMenus::BattleTeamOperation>};
    Button armyButton{this, "ArmyButton", GameUI::click<&MainMenus::OnClickLegion>};
    Button officialButton{this, "OfficialButton", GameUI::click<&MainMenus::OnClickOfficialButton>};
    Button complainBtn{this, "ComplainButton", GameUI::click<&MainMenus::OnClickComplain>};
    std::deque<Button> panels_;   // the other buttons, each for a screen
    Image officialRedPoint{this, "OfficialRedPoint"};
    Ctl<GameUI::UIComponent> switchImage{this, "SwitchImage"}, menuRank{this, "MenuRank"};
    Image lineImage{this, "LineImage"};

public:
    explicit MainMenus(const GameUI::UIPanelBusinessBase& screen);
    void OnStart() override;
    void OnShow() override;
    void OnUpdate() override;

private:
    void OnInit(GameUI::UIPanel& panel) override;
    void SwitchMenuPanelType(bool animate);
    void OnUENotify(GameUI::UAComponent&, GameUI::UAComponent::EPlayStage stage, int id);
    void OnClickSwitch() { SwitchMenuPanelType(true); }

    void OnClickPanel(GameUI::UIButton& button);
    void OnClickLegion();
    void OnClickComplain() { Open("LobbyComplainPanel"); }
    void BattleTeamOperation();
    void OnBattleTeamMainStateCtr();
    void OnClickOfficialButton();
    void RefreshGW_ButtonView();
    void OnModelCtrListener();

    Ref<GameUI::UAComponent> uaSwitchBtn_, uaRank_, uaLine_;
    std::vector<Ref<GameUI::UAComponent>> uaLeftBtns_;
    bool isRankListType_ = false;   // the rank is visible, not the menu
    // Whether the menu and the rank stand still, and whether the line is moving.
    bool isPlaySwitch_ = true, isPlayRank_ = true, isPlayingLine_ = false;
    int m_currDay_ = 0;
};
