/*
 * Declares the panel with two tabs of equipment pages, and the panel for editing one's own page.
 * Both kinds of rows share the drawing in RecomListItemBusiness, which gets its pages through
 * ShownPages. Rows reach the state they share, such as heroId_ and idxUsed_, through their panel.
 */
#pragma once
#include "core/panels/panel.h"
#include "core/ui/forms/ui_radio.h"
#include "lobby/items/lobby_simple_equip_item_business.h"
#include "lobby/prepare/items/hero_recom_equip.h"
#include "lobby/prepare/ui_select_equip_view.h"
#include "lobby/profile/name_bar.h"

namespace GameUI {
// More equipment to choose from: the offered pages, and what great players of the hero use.
class LobbyPreWarRecomEquipMoreRecomPanel final : public UIPanelBusinessBase {
    using This = LobbyPreWarRecomEquipMoreRecomPanel;
    using Pages = std::vector<HeroRecomPageData>;

    // A row of the offered pages, and the base for the great players' rows, which override where
    // pages come from and what using one does.
    struct RecomListItemBusiness : PanelRow<LobbyPreWarRecomEquipMoreRecomPanel> {
        using PanelRow::PanelRow;
        void OnInit() override;
        void OnRefresh() override;
        virtual void OnUse() { panel.OnClickItemUse(Index()); }
        // OnRefresh reads pages only through this, so an override is enough to draw from another
        // vector.
        virtual const Pages& ShownPages() const { return panel.data_; }
        Ctl<UIText> nameText{this, "txtName"}, descText{this, "txtDesc"};
        Ctl<UIList> equipList{this, "equipList"};
        Ctl<UIButton> useButton{this, "btnUse", click<&RecomListItemBusiness::OnUse>};
        Ctl<UIComponent> used{this, "comUsed"};
        // The ids on the row's page, refilled by each OnRefresh that finds a page.
        std::vector<int> equips;
    };

    // Adds the player's name and head, and a button to edit the page if it is the player's own.
    struct RecomListItemGodPlayerBusiness final : RecomListItemBusiness {
        using RecomListItemBusiness::RecomListItemBusiness;
        void OnRefresh() override;
        void OnUse() override;
        void OnEdit();
        const Pages& ShownPages() const override { return panel.godPlayers_; }
        Ctl<UIImage> userHead{this, "ImageUserHead"}, headBox{this, "HeadBoxImage1"};
        Ctl<UINameBar> nameBar{this, "UINameBar"};
        Ctl<UIButton> editButton{this, "btnEdit", click<&RecomListItemGodPlayerBusiness::OnEdit>};
    };

    Ctl<UIList> list{this, "uiList", rows<RecomListItemBusiness>},
        godPlayerList{this, "uiList_GodPlayer", rows<RecomListItemGodPlayerBusiness>};
    Ctl<UIButton> closeButton{this, "btnClose", click<&This::CloseUI>};
    Ctl<UIRadioGroup> radioGroup{this, "RadioGroup", keys("System", "GodPlayer"),
                                 click<&This::OnUIRadioGroup>};
    Ctl<UIComponent> recommendedScroll{this, "RecomScroll"}, godPlayerScroll{this, "RecomScrollGodPlayer"};

    void OnShow() override;
    void OnUIRadioGroup(UIRadio& radio);
    void RefreshGodPlayerEquipList();
    void OnEvent_RecomEquipChanged();
    void OnClickItemUse(int index);

    // data_ comes from the intent in OnShow; godPlayers_ is filled by RefreshGodPlayerEquipList.
    Pages data_, godPlayers_;
    int idxUsed_ = -1;   // index in data_; -1: none is in use
    // Decides whether the tab of the great players is shown.
    EHeroRecomEquipBattleType battleType_{};
    int heroId_ = 0;
};

// Lets great players change the equipment that they recommend to others.
class LobbyPreWarGreatPlayerCommitEquipPanel final : public UIPanelBusinessBase {
    using This = LobbyPreWarGreatPlayerCommitEquipPanel;
    Ctl<UIButton> okButton{this, "OkButton", click<&This::OnOkButtonClick>},
        closeButton{this, "CloseButton", click<&This::CloseUI>};

    void OnInit(UIPanel& panel) override;
    void OnShow() override;
    void OnOkButtonClick();
    // Gets the answer to the question in OnOkButtonClick; only a yes sends the request.
    void OnConfirmed(bool sure);
    void OnCommitResponse();
    bool isReadyToCommit() const;   // if not, a hint says why

    // Created in OnInit. It holds the hero and the edited ids, so the checks and the request read
    // them from here.
    Ref<UISelectEquipView> equipView_;
};
}   // namespace GameUI
