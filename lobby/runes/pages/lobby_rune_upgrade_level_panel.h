#pragma once
#include "core/ui/effects/ui_fx_image.h"
#include "lobby/runes/pages/rune_rows.h"

namespace GameUI {
// Upgrades a rune in a page for chips, by one or several levels.
class LobbyRuneUpgradeLevelPanel final : public UIPanelBusinessBase {
    using This = LobbyRuneUpgradeLevelPanel;
    static constexpr int beginLevel = 2;   // of the first tab

    struct ListItemBusiness final : RuneRow {
        explicit ListItemBusiness(This& panel) : panel(panel) {}
        void OnRefresh() override;
        void OnSelected(bool selected) override;
        This& panel;
        Ctl<UIImage> SelectImage{this, "SelectImage"};
    };
    struct LevelTabListItemBusiness final : UIListItemBusiness {
        explicit LevelTabListItemBusiness(This& panel) : panel(panel) {}
        void OnRefresh() override;
        void OnSelected(bool selected) override;
        This& panel;
        Ctl<UIImage> normalBg{this, "normalBg"}, SelectBg{this, "SelectBg"};
        Ctl<UIText> title{this, "title"};
    };
    struct ResultLayer final : UIListItemBusiness {
        Ctl<UIFxImage> RuneEff{this, "RuneEff"}, RuneEffLine{this, "RuneEffLine"},
            RuneEffBg{this, "RuneEffBg"};
    };

    Ctl<UIList> RuneList{this, "RuneList", rows<ListItemBusiness>},
        LevelSelectTabList{this, "LevelSelectTabList", rows<LevelTabListItemBusiness>};
    Ctl<UIImage> OrgRuePosArea{this, "OrgRuePosArea"}, UseChipArea{this, "UseChipArea"},
        ResultImgIcon{this, "ResultImgIcon"};
    Ctl<UIText> OrgLevelText{this, "OrgLevelText"}, ChipNumText{this, "ChipNumText"},
        ResultTxtLv{this, "ResultTxtLv"};
    Ctl<UIComponent> UpgradeAttributeRoot{this, "UpgradeAttributeRoot"},
        FinalAttributteRoot{this, "FinalAttributteRoot "}, FilterMask{this, "FilterMask"};
    Ctl<UIText> OrgNameText{this, "OrgNameText"}, NewNameText{this, "NewNameText"},
        FinalNameText{this, "FinalNameText"};
    Ctl<UIHyperText> OrgAttributeText{this, "OrgAttributeText"}, NewAttributeText{this, "NewAttributeText"},
        FinalAttributeText{this, "FinalAttributeText"};
    Ctl<UIFxImage> BigEffect{this, "BigEffect"};
    Ctl<UIListItem> ResultLayerItem{this, "ResultLayerItem"};
    Ctl<UIButton> CloseButton{this, "CloseButton", click<&This::OnClose>},
        UpgradeBtn{this, "UpgradeBtn", click<&This::OnUpgrade>};

    void OnInit(UIPanel&) override;
    void OnShow() override;
    void OnHide() override;
    void ShowRunes(bool orFirst = false);   // and selects the one in the current hole
    void Choose(int index);
    bool Allowed(int tab) const;
    void OnTab(int tab);
    void ShowTarget();
    void OnUpgrade();
    void OnUpgraded();
    void OnFailed();
    void ShowResult();
    void ShowReward();
    void SetWaiting(bool waiting);
    void OnClose();

    std::vector<Ref<Rune>> runes_;
    Ref<Rune> chosen_;
    Ref<ResultLayer> result_;
    const RuneItemData *target_ = nullptr, *got_ = nullptr;   // the upgrade's target; its result
    int tab_ = -1;
    bool waiting_ = false;
    RoutineId showing_{};
};
}   // namespace GameUI
