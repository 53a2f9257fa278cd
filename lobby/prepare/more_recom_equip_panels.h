#pragma once
#include "core/panels/panel.h"
#include "core/ui/forms/ui_radio.h"
#include "lobby/items/lobby_simple_equip_item_business.h"
#include "lobby/prepare/items/hero_recom_equip.h"
#include "lobby/prepare/ui_select_equip_view.h"
#include "lobby/profile/name_bar.h"

// More equipment to choose from: the pages that are passed as "Data", and what great players of the hero use.
class LobbyPreWarRecomEquipMoreRecomPanel final : public GameUI::UIPanelBusinessBase {
    template <class T> using Ctl = GameUI::Ctl<T>;
    using This = LobbyPreWarRecomEquipMoreRecomPanel;
    using Pages = std::vector<HeroRecomPageData>;

    struct RecomListItemBusiness : GameUI::UIListItemBusiness {
        explicit RecomListItemBusiness(LobbyPreWarRecomEquipMoreRecomPanel& panel) : panel(panel) {}
        void OnInit() override;
        void OnRefresh() override;
        virtual void OnUse() { panel.OnClickItemUse(Index()); }
        virtual const Pages& Shown() const { return panel.data_; }
        Ctl<GameUI::UIText> txtName{this, "txtName"}, txtDesc{this, "txtDesc"};
        Ctl<GameUI::UIList> equipList{this, "equipList"};
        Ctl<GameUI::UIButton> btnUse{this, "btnUse", GameUI::click<&RecomListItemBusiness::OnUse>};
        Ctl<GameUI::UIComponent> comUsed{this, "comUsed"};
        std::vector<int> equips;
        LobbyPreWarRecomEquipMoreRecomPanel& panel;
    };
    struct RecomListItemGodPlayerBusiness final : RecomListItemBusiness {
        using RecomListItemBusiness::RecomListItemBusiness;
        void OnRefresh() override;
        void OnUse() override;
        void OnEdit();
        const Pages& Shown() const override { return panel.godPlayers_; }
        Ctl<GameUI::UIImage> userHead{this, "ImageUserHead"}, headBox{this, "HeadBoxImage1"};
        Ctl<GameUI::UINameBar> nameBar{this, "UINameBar"};
        Ctl<GameUI::UIButton> btnEdit{this, "btnEdit",
                                      GameUI::click<&RecomListItemGodPlayerBusiness::OnEdit>};
    };

    Ctl<GameUI::UIList> uiList{this, "uiList", GameUI::rows<RecomListItemBusiness>},
        godPlayerList{this, "uiList_GodPlayer", GameUI::rows<RecomListItemGodPlayerBusiness>};
    Ctl<GameUI::UIButton> btnClose{this, "btnClose", GameUI::click<&This::CloseUI>};
    Ctl<GameUI::UIRadioGroup> radioGroup{this, "RadioGroup", GameUI::keys("System", "GodPlayer"),
                                         GameUI::click<&This::OnUIRadioGroup>};
    Ctl<GameUI::UIComponent> recomScroll{this, "RecomScroll"}, godPlayerScroll{this, "RecomScrollGodPlayer"};

    void OnShow() override;
    void OnUIRadioGroup(GameUI::UIRadio& radio);
    void RefreshGodPlayerEquipList();
    void OnEvent_RecomEquipChanged();
    void OnClickItemUse(int index);

    Pages data_, godPlayers_;
    int idxUsed_ = -1;   // index in data_; -1: none is in use
    EHeroRecomEquipBattleType battleType_{};
    int heroId_ = 0;
};

// Lets great players change the equipment that they recommend to others.
class LobbyPreWarGreatPlayerCommitEquipPanel final : public GameUI::UIPanelBusinessBase {
    using This = LobbyPreWarGreatPlayerCommitEquipPanel;
    GameUI::Ctl<GameUI::UIButton> ok{this, "OkButton", GameUI::click<&This::OnOkButtonClick>},
        close{this, "CloseButton", GameUI::click<&This::CloseUI>};

    void OnInit(GameUI::UIPanel& panel) override;
    void OnShow() override;
    void OnOkButtonClick();
    void OnSure(bool sure);
    void OnCommitResponse();
    bool isReadyToCommit() const;   // if not, a hint says why

    Ref<GameUI::UISelectEquipView> equipView_;
};
