/*
 * Declares the panel for browsing pages of recommended equipment and the panel that shows the
 * equipment of one page. Both keep their own args_, filled from the same intent value when they
 * are shown. In the first panel, the selector and its rows hold no names themselves: they ask the
 * panel for the name at their index, and the panel reads it from the data of the current hero and
 * battle type.
 */
#pragma once
#include "core/panels/panel.h"
#include "core/ui/forms/ui_radio.h"
#include "core/ui/forms/ui_select.h"
#include "lobby/items/lobby_simple_equip_item_business.h"
#include "lobby/prepare/items/hero_recom_equip.h"
#include "lobby/profile/name_bar.h"

// Equipment to show, and its owner.
struct BattleChangeRecomArgs {
    // Data() uses this id as its lookup key, so arguments without a hero lead to the entry for
    // DEFAULT_EQUIP.
    int heroID = HeroRecomEquipDataMgr::DEFAULT_EQUIP, vipLv = 0;
    std::string name;
    SexType sex{};
    std::vector<int> equipList;
};

// The key under which the arguments travel: both panels read it in OnShow, and the first one
// writes it when it opens the second.
inline constexpr PanelValue<BattleChangeRecomArgs> shownEquipment{"Parameter"};

namespace GameUI {
// Lets the player browse and rename a hero's pages of recommended equipment, for each kind of battle.
class BattleChangeRecomEquipPanel final : public UIPanelBusinessBase {
    struct EquipPageUISelectBusiness final : UISelectBusiness {   // the selected page
        // Keeps a reference, so the panel has to outlive this object.
        explicit EquipPageUISelectBusiness(BattleChangeRecomEquipPanel& panel) : panel(panel) {}
        void OnRefresh() override { currentNameText->SetText(panel.NameOf(IndexSelected())); }
        Ctl<UIText> currentNameText{this, "txtCurName"};
        BattleChangeRecomEquipPanel& panel;
    };

    struct EquipPageUISelectItemBusiness final : PanelRow<BattleChangeRecomEquipPanel> {
        using PanelRow::PanelRow;
        void OnRefresh() override { contentText->SetText(panel.NameOf(Index())); }
        Ctl<UIText> contentText{this, "txtContent"};
    };

    Ctl<UISelect> select{this, "uiSelect", rows<EquipPageUISelectItemBusiness>};
    // SceneTypeSelected compares these keys as text, so a renamed key must be changed there too.
    Ctl<UIRadioGroup> radioSceneType{this, "radioSceneType", keys("Normal5V5", "SingleWay5V5"),
                                     click<&BattleChangeRecomEquipPanel::SceneTypeSelected>};
    Ctl<UIButton> renameButton{this, "btnRename", click<&BattleChangeRecomEquipPanel::OnClickRenameBtn>},
        okButton{this, "btnOk", click<&BattleChangeRecomEquipPanel::OnClickOK>},
        cancelButton{this, "btnCancel", click<&BattleChangeRecomEquipPanel::CloseUI>};

    void OnInit(UIPanel& panel) override;
    void OnShow() override;

    // Looked up again on every call, so a new hero or battle type takes effect at the next refresh
    // without a cached page list to update.
    HeroRecomEquipData& Data() const {
        return HeroRecomEquipDataMgr::Instance().GetHeroRecomEquipData(recomType_, args_.heroID);
    }

    std::string NameOf(int page) const;
    void RefreshHeroEquipContent();
    void SceneTypeSelected(UIRadio& radio);
    void OnClickRenameBtn();
    void RequestChangeCurPageName(const std::string& name);
    void OnClickOK();

    BattleChangeRecomArgs args_;
    EHeroRecomEquipBattleType recomType_ = EHeroRecomEquipBattleType::Normal5V5;
};

// Shows the equipment on such a page, and its owner.
class BattleChangeRecomEquipPanel_1 final : public UIPanelBusinessBase {
    Ctl<UINameBar> nameBar{this, "uiNameBar"};
    Ctl<UIList> equipList{this, "uiEquipList"};
    Ctl<UIButton> cancelButton{this, "btnCancel", click<&BattleChangeRecomEquipPanel_1::CloseUI>};

    void OnInit(UIPanel& panel) override;
    void OnShow() override;
    // This panel strips the empty slots from its own list, which leaves the first panel's args_ as
    // they were.
    BattleChangeRecomArgs args_;
};
}   // namespace GameUI
