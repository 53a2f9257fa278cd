#pragma once
#include "core/panels/panel.h"
#include "core/ui/forms/ui_radio.h"
#include "core/ui/forms/ui_select.h"
#include "lobby/items/lobby_simple_equip_item_business.h"
#include "lobby/prepare/items/hero_recom_equip.h"
#include "lobby/profile/name_bar.h"

// Whose equipment, and which.
struct BattleChangeRecomArgs {
    int heroID = HeroRecomEquipDataMgr::DEFAULT_EQUIP, vipLv = 0;
    std::string name;
    int sex = 0;
    std::vector<int> equipList;
};

// A hero's own pages of recommended equipment, for each kind of battle: the player looks through them and
// names them. Opened with "Parameter", a BattleChangeRecomArgs.
class BattleChangeRecomEquipPanel final : public GameUI::UIPanelBusinessBase {
    template <class T> using Ctl = GameUI::Ctl<T>;

    struct EquipPageUISelectBusiness final : GameUI::UISelectBusiness {   // the page that is chosen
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

// What is on such a page, and whose it is.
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
