#pragma once
#include "core/panels/panel.h"
#include "core/ui/forms/ui_radio.h"
#include "core/ui/forms/ui_select.h"
#include "lobby/items/lobby_simple_equip_item_business.h"
#include "lobby/prepare/items/hero_recom_equip.h"
#include "lobby/profile/name_bar.h"

// Equipment to show, and its owner.
struct BattleChangeRecomArgs {
    int heroID = HeroRecomEquipDataMgr::DEFAULT_EQUIP, vipLv = 0;
    std::string name;
    int sex = 0;
    std::vector<int> equipList;
};

// Lets the player browse and rename a hero's pages of recommended equipment, for each kind of battle. Must be
// opened with "Parameter", a BattleChangeRecomArgs.
class BattleChangeRecomEquipPanel final : public GameUI::UIPanelBusinessBase {
    template <class T> using Ctl = GameUI::Ctl<T>;

    struct EquipPageUISelectBusiness final : GameUI::UISelectBusiness {   // the selected page
        explicit EquipPageUISelectBusiness(BattleChangeRecomEquipPanel& panel) : panel(panel) {}
        void OnRefresh() override { txtCurName->SetText(panel.NameOf(IndexSelected())); }
        Ctl<GameUI::UIText> txtCurName{this, "txtCurName"};
        BattleChangeRecomEquipPanel& panel;
    };
    struct EquipPageUISelectItemBusiness final : GameUI::UISelectItemBusiness {
        explicit EquipPageUISelectItemBusiness(BattleChangeRecomEquipPanel& panel) : panel(panel) {}
        void OnRefresh() override { txtContent->SetText(panel.NameOf(Index())); }
        Ctl<GameUI::UIText> txtContent{this, "txtContent"};
        BattleChangeRecomEquipPanel& panel;
    };
    Ctl<GameUI::UISelect> uiSelect{this, "uiSelect", GameUI::rows<EquipPageUISelectItemBusiness>};
    Ctl<GameUI::UIRadioGroup> radioSceneType{this, "radioSceneType",
                                             GameUI::keys("Normal5V5", "SingleWay5V5"),
                                             GameUI::click<&BattleChangeRecomEquipPanel::SceneTypeSelected>};
    Ctl<GameUI::UIButton> btnRename{this, "btnRename",
                                    GameUI::click<&BattleChangeRecomEquipPanel::OnClickRenameBtn>},
        btnOk{this, "btnOk", GameUI::click<&BattleChangeRecomEquipPanel::OnClickOK>},
        btnCancel{this, "btnCancel", GameUI::click<&BattleChangeRecomEquipPanel::CloseUI>};

    void OnInit(GameUI::UIPanel& panel) override;
    void OnShow() override;
    HeroRecomEquipData& Data() const {
        return HeroRecomEquipDataMgr::Instance().GetHeroRecomEquipData(recomType_, args_.heroID);
    }
    std::string NameOf(int page) const;
    void RefreshHeroEquipContent();
    void SceneTypeSelected(GameUI::UIRadio& radio);
    void OnClickRenameBtn();
    void RequestChangeCurPageName(const std::string& name);
    void OnClickOK();

    BattleChangeRecomArgs args_;
    EHeroRecomEquipBattleType recomType_ = EHeroRecomEquipBattleType::Normal5V5;
};

// Shows the equipment on such a page, and its owner.
class BattleChangeRecomEquipPanel_1 final : public GameUI::UIPanelBusinessBase {
    template <class T> using Ctl = GameUI::Ctl<T>;
    Ctl<GameUI::UINameBar> uiNameBar{this, "uiNameBar"};
    Ctl<GameUI::UIList> uiEquipList{this, "uiEquipList"};
    Ctl<GameUI::UIButton> btnCancel{this, "btnCancel",
                                    GameUI::click<&BattleChangeRecomEquipPanel_1::CloseUI>};

    void OnInit(GameUI::UIPanel& panel) override;
    void OnShow() override;
    BattleChangeRecomArgs args_;
};
