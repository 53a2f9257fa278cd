/*
 * Declares the panel that edits a hero's equipment pages and the one that picks the hero. The
 * first keeps no copy of the pages: it looks them up by battle type and hero whenever it needs
 * them, and remembers only the equipment it has requested. Input becomes a request, and the events
 * that follow refresh the select and the view. The second keeps a sorted list for its rows and
 * reports the choice with an event, so it needs no pointer to the first.
 */
#pragma once
#include "core/panels/panel.h"
#include "core/ui/forms/ui_radio.h"
#include "core/ui/forms/ui_select.h"
#include "lobby/prepare/items/hero_recom_equip.h"
#include "lobby/prepare/ui_select_equip_view.h"

namespace GameUI {
// The equipment that the battle's shop recommends for a hero. The player has several pages for each type of
// battle, and chooses which one is in use. New equipment is shown at once, and undone if the lobby refuses
// it.
class LobbyPreWarRecomEquipPanel final : public UIPanelBusinessBase {
    using This = LobbyPreWarRecomEquipPanel;
    using BattleType = EHeroRecomEquipBattleType;

    // The closed select, which shows the name of the selected page. Its rows are
    // EquipPageUISelectItemBusiness.
    struct EquipPageUISelectBusiness final : UISelectBusiness {
        explicit EquipPageUISelectBusiness(LobbyPreWarRecomEquipPanel& panel) : panel(panel) {}
        void OnRefresh() override { pageNameText->SetText(panel.NameOf(IndexSelected())); }
        // Only asks for the change; the equipment on the screen follows with
        // OnEvent_SelectedIndex().
        void OnSelected(int index) override { panel.RequestChangeSelectedIndex(index); }
        Ctl<UIText> pageNameText{this, "txtCurName"};
        LobbyPreWarRecomEquipPanel& panel;
    };

    struct EquipPageUISelectItemBusiness final : PanelRow<LobbyPreWarRecomEquipPanel> {
        using PanelRow::PanelRow;
        // The row's index is the page's index, because the select has as many rows as there are
        // pages in Customs.
        void OnRefresh() override { nameText->SetText(panel.NameOf(Index())); }
        Ctl<UIText> nameText{this, "txtContent"};
    };

    Ctl<UISelect> select{this, "uiSelect", rows<EquipPageUISelectItemBusiness>};
    Ctl<UIRadioGroup> radioSceneType{this, "radioSceneType", keys("Normal5V5", "SingleWay5V5"),
                                     click<&This::SceneTypeSelected>};
    Ctl<UIButton> renameButton{this, "btnRename", click<&This::OnClickRenameBtn>},
        changeHeroButton{this, "btnChangeHero", click<&This::OnClickChangeHeroBtn>},
        moreRecommendedButton{this, "btnMoreRecom", click<&This::OnClickMoreRecomBtn>},
        resetRecommendedButton{this, "btnResetRecom", click<&This::OnClickResetRecomBtn>},
        shareButton{this, "BtnShare", click<&This::OnClickBtnShare>};

    void OnInit(UIPanel& panel) override;
    void OnShow() override;

    void SceneTypeSelected(UIRadio& radio);
    void OnClickRenameBtn();
    void OnClickChangeHeroBtn();
    void OnClickMoreRecomBtn();
    void OnClickResetRecomBtn();
    void OnResetAnswer(bool yes);
    void OnClickBtnShare();
    void OnEvent_HeroChanged(int heroId);
    void OnEvent_UseMoreEquipIndex(int index);
    void OnEvent_RecomEquipChanged();
    // A name has no effect on the equipment, so the view and a pending request are left alone.
    void OnEvent_RenamePage() { select->Refresh(); }
    // Another page brings other equipment, so the view is filled again along with the select.
    void OnEvent_SelectedIndex() { RefreshHeroEquipContent(); }
    void OnAnswer(const HeroRecomHeroUpdateArgs& answer);

    // Gives a reference to the manager's entry, for the hero in heroId_ at the time of the call.
    // After a change of hero or battle, call it again instead of keeping the reference.
    HeroRecomEquipData& Data(BattleType battle) const {
        return HeroRecomEquipDataMgr::Instance().GetHeroRecomEquipData(battle, heroId_);
    }

    HeroRecomEquipData& Data() const { return Data(recomType_); }
    std::string NameOf(int page) const;
    void RefreshHeroEquipContent();
    // Returns the view to the stored page and forgets the pending request; a timeout and a refusal
    // rely on this to undo an edit.
    void RefreshHeroEquipList();
    void RequestChangeSelectedIndex(int index);
    void RequestChangeCurPageName(const std::string& name);
    // isUsePage: the equipment comes from a page picked among the recommended ones, and the player
    // is told when it has been taken over.
    void RequestChangeEquip(const std::vector<int>& equips, bool isUsePage);
    void Use(const HeroRecomPageData* page, bool isUsePage);   // copies its equipment to the page in use

    Ref<UISelectEquipView> equipView_;
    int heroId_ = HeroRecomEquipDataMgr::DEFAULT_EQUIP;   // until the screen opens
    BattleType recomType_ = BattleType::Normal5V5;
    // Empty when no request is pending. Otherwise new edits are compared with this set, and change
    // events that don't match it are ignored.
    std::vector<int> requestedEquips_;   // already shown
    bool copiesPage_ = false;            // the last request copies another page
};

// Lets the player choose the hero for LobbyPreWarRecomEquipPanel.
class LobbyPreWarRecomEquipSelectHeroPanel final : public UIPanelBusinessBase {
    using This = LobbyPreWarRecomEquipSelectHeroPanel;

    // What a row needs, worked out once per refresh of the list so that sorting doesn't look up
    // each hero again.
    struct HeroViewData {
        int HeroId = 0, SortId = 0;   // SortId: the highest comes first
        bool HasCustom = false;       // the equipment differs from the recommended one
    };

    struct PreWarHeroListItemBusiness final : PanelRow<LobbyPreWarRecomEquipSelectHeroPanel> {
        using PanelRow::PanelRow;
        void OnRefresh() override;
        // Called for a row that loses the selection too, with false.
        void OnSelected(bool selected) override;
        Ctl<UIImage> head{this, "HeadImage"}, customFlag{this, "CustomFlag"},
            selectedImage{this, "SelectedImg"};
        Ctl<UIText> heroNameText{this, "HeroName"};
    };

    Ctl<UIRadioGroup> radioGroup{this, "RadioGroup",
                                 keys("Owner", "Tank", "Soldier", "Assassin", "Magic", "Shooter", "Assist"),
                                 click<&This::OnRadioSelected>};
    Ctl<UIList> heroList{this, "lstHero", rows<PreWarHeroListItemBusiness>};
    Ctl<UIButton> closeButton{this, "btnClose", click<&This::CloseUI>};

    void OnShow() override;
    void OnRadioSelected(UIRadio& radio);
    // Rebuilds the list for heroType_, and selects the current hero if it is among the shown ones.
    void OnRefreshHeroType();
    HeroViewData GetViewDataItem(int heroId) const;
    void OnSelectedHero(int heroId);

    // The hero in use when the panel opened. Selecting it again doesn't close the panel.
    int selectedHeroId_ = 0;
    // HasCustom depends on the battle, so the same hero can rank differently for each type.
    EHeroRecomEquipBattleType battleType_ = EHeroRecomEquipBattleType::Normal5V5;
    // None until a radio button reports its key; OnShow() doesn't reset it.
    ERecomEquipHeroType heroType_ = ERecomEquipHeroType::None;
    std::vector<HeroViewData> heroes_;
};
}   // namespace GameUI
