/*
 * Declares the panel that raises a rune's level: a rune list, level tabs, and areas for the rune
 * before, after and in the result. Its nested row types are handed to the lists, and through
 * PanelRow each row can reach the panel that holds it. The choice lives in the fields at the end:
 * a rune, a tab and the rune data it leads to.
 */
#pragma once
#include "core/ui/effects/ui_fx_image.h"
#include "lobby/runes/pages/rune_rows.h"

namespace GameUI {
// Upgrades a rune in a page for chips, by one or several levels.
class LobbyRuneUpgradeLevelPanel final : public UIPanelBusinessBase {
    using This = LobbyRuneUpgradeLevelPanel;
    // Tab indexes start at 0 but levels start here, so a tab index must not be used as a level:
    // tab 0 stands for level 2.
    static constexpr int beginLevel = 2;   // of the first tab

    // Takes its controls from RuneRow, so only the select image is added here.
    struct ListItemBusiness final : PanelRow<This, RuneRow> {
        using PanelRow::PanelRow;
        void OnRefresh() override;
        void OnSelected(bool selected) override;
        Ctl<UIImage> selectImage{this, "SelectImage"};
    };

    struct LevelTabListItemBusiness final : PanelRow<This> {
        using PanelRow::PanelRow;
        void OnRefresh() override;
        void OnSelected(bool selected) override;
        Ctl<UIImage> normalBg{this, "normalBg"}, selectBg{this, "SelectBg"};
        Ctl<UIText> titleText{this, "title"};
    };

    struct ResultLayer final : UIListItemBusiness {
        Ctl<UIFxImage> runeEff{this, "RuneEff"}, runeEffLine{this, "RuneEffLine"},
            runeEffBg{this, "RuneEffBg"};
    };

    Ctl<UIList> runeList{this, "RuneList", rows<ListItemBusiness>},
        levelSelectTabList{this, "LevelSelectTabList", rows<LevelTabListItemBusiness>};
    Ctl<UIImage> originalRuneArea{this, "OrgRuePosArea"}, useChipArea{this, "UseChipArea"},
        resultIconImage{this, "ResultImgIcon"};
    Ctl<UIText> orgLevelText{this, "OrgLevelText"}, chipNumText{this, "ChipNumText"},
        resultLevelText{this, "ResultTxtLv"};
    Ctl<UIComponent> upgradeAttributeRoot{this, "UpgradeAttributeRoot"},
        finalAttributeRoot{this, "FinalAttributteRoot "}, filterMask{this, "FilterMask"};
    Ctl<UIText> orgNameText{this, "OrgNameText"}, newNameText{this, "NewNameText"},
        finalNameText{this, "FinalNameText"};
    Ctl<UIHyperText> orgAttributeText{this, "OrgAttributeText"}, newAttributeText{this, "NewAttributeText"},
        finalAttributeText{this, "FinalAttributeText"};
    Ctl<UIFxImage> bigEffect{this, "BigEffect"};
    Ctl<UIListItem> resultLayerItem{this, "ResultLayerItem"};
    Ctl<UIButton> closeButton{this, "CloseButton", click<&This::OnClose>},
        upgradeButton{this, "UpgradeBtn", click<&This::OnUpgrade>};

    void OnInit(UIPanel&) override;
    void OnShow() override;
    void OnHide() override;
    void ShowRunes(bool orFirst = false);   // and selects the one in the current hole
    void Choose(int index);
    bool IsTabAllowed(int tab) const;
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
    // Plain pointers to constant data: the panel doesn't own what they point to, while runes_ and
    // chosen_ hold references.
    const RuneItemData *target_ = nullptr, *upgradedRune_ = nullptr;
    // -1 means that no tab is chosen, since 0 is already the first tab.
    int tab_ = -1;
    bool waiting_ = false;
    RoutineId showing_{};
};
}   // namespace GameUI
