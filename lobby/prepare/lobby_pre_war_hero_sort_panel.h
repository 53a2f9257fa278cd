#pragma once
#include "core/panels/panel.h"
#include "core/ui/forms/ui_radio.h"
#include "core/ui/forms/ui_select.h"
#include "core/ui/lists/ui_scroll.h"
#include "core/ui/touch/ui_gesture.h"
#include "lobby/heroes/hero_sorting.h"
#include "lobby/shop/shop_items.h"

namespace GameUI {
// Sets the order in which heroes are offered before a battle: the player chooses how to sort them, and drags
// up to eight of their own heroes to the front. A preview of the result is below.
class LobbyPreWarHeroSortPanel final : public UIPanelBusinessBase {
    using This = LobbyPreWarHeroSortPanel;

    struct LobbyPreWarHeroSortItemBusiness final
        : PanelRow<LobbyPreWarHeroSortPanel> {   // a cell of the grid
        using PanelRow::PanelRow;
        void OnInit() override;
        void OnRefresh() override;
        void OnDown(const Gesture& gesture) { panel.OnPickUp(Index(), gesture); }
        void OnClose() { panel.OnRemovePreHeroBtn(Index()); }
        Ctl<UIImage> head{this, "imgHead"}, perSign{this, "imgPerSign"}, selected{this, "imgSelected"},
            lock{this, "imgLock"}, random{this, "imgRandom"}, preCell{this, "PreCell"},
            cellBox{this, "CellBox"}, mask{this, "imgMask"};
        Ctl<UIButton> closePreButton{this, "ClosePreBtn", click<&LobbyPreWarHeroSortItemBusiness::OnClose>};
        Ctl<UIGesture> moveCell{this, "MoveCell"};
        Ctl<UIText> nameText{this, "Name"};
    };

    struct LobbyPreWarPreviewHeroItemBusiness final : PanelRow<LobbyPreWarHeroSortPanel> {
        using PanelRow::PanelRow;
        void OnRefresh() override;
        Ctl<UIImage> head{this, "imgHead"}, perSign{this, "imgPerSign"}, selected{this, "imgSelected"},
            lock{this, "imgLock"}, random{this, "imgRandom"}, preSelect{this, "imgPreSelect"};
        Ctl<UIImage> namePlate{this, "imgName", optional};
        Ctl<UIText> nameText{this, "Name", optional};
    };

    struct SortTopSelectBusiness final : UISelectBusiness {
        explicit SortTopSelectBusiness(LobbyPreWarHeroSortPanel& panel) : panel(panel) {}
        void OnRefresh() override { text->SetText(WordOf(int(panel.sort_))); }
        void OnSelected(int index) override { panel.OnSortChosen(index); }
        Ctl<UIText> text{this, "CurText"};
        LobbyPreWarHeroSortPanel& panel;
    };

    struct SortTopUISelectItemBusiness final : UISelectItemBusiness {
        void OnRefresh() override { text->SetText(WordOf(Index())); }
        Ctl<UIText> text{this, "Text"};
    };

    Ctl<UIList> heroList{this, "SortHeroList", rows<LobbyPreWarHeroSortItemBusiness>},
        previewList{this, "PreviewHeroList", rows<LobbyPreWarPreviewHeroItemBusiness>};
    Ctl<UIRadioGroup> radioGroup{this, "RadioGroup",
                                 keys("All", "Tank", "Soldier", "Assassin", "Magic", "Shooter", "Assist"),
                                 click<&This::OnRadioSelect>};
    Ctl<UIScroll> scroll{this, "Scroll"};
    Ctl<UIButton> addPreHeroButton{this, "AddPreHeroBtn", click<&This::OnAddPreHeroBtn>},
        sortRuleButton{this, "SortRuleBtn", click<&This::OnSortRuleBtnClick>};
    Ctl<UIComponent> sortTop{this, "SortTopButton"}, spriteSet{this, "SpriteSet"};
    Ctl<UISelect> select{this, "Select", rows<SortTopUISelectItemBusiness>};
    // The hero that is being dragged.
    Ctl<UIComponent> moveCell{this, "MoveCell"}, movePanel{this, "CellMovePanel"};
    Ctl<UIImage> moveHead{this, "ImgHead"}, moveSign{this, "ImgPerSign"}, moveSelected{this, "ImgSelected"},
        moveLock{this, "ImgLock"};

    void OnInit(UIPanel&) override;
    void OnShow() override;
    void OnHide() override;
    void OnUpdate() override;

    void AdaptiveScreen();   // a row has eight cells, however wide it is
    void OnGetHeroStoreData(GoodsType store);
    void OnRadioSelect(UIRadio& radio);
    void OnSortChosen(int index);
    void OnAddPreHeroBtn();
    void OnRemovePreHeroBtn(int index);
    void OnSortRuleBtnClick();
    void RefreshCurRadio();

    void OnPickUp(int cell, const Gesture& gesture);
    void OnDrag(const Gesture& gesture);
    void OnDrop(const Gesture& gesture);
    void LetGo();
    void AutoScroll(float seconds);

    static std::string WordOf(int sort);
    void ShowState(HeroSlotState state, UIImage& sign, UIImage& lock, UIImage* mask = nullptr) const;

    GameData::HeroOccupationType role_{};
    PreWarSortType sort_{};
    std::vector<HeroSortViewData> cells_;
    std::vector<HeroSlotViewInfo> preview_;

    int touchedCell_ = -1;   // -1: none
    int heldBy_ = -1;        // the finger
    float heldSeconds_ = 0;
    bool isPickedUp_ = false, isDragged_ = false;   // isPickedUp_: held long enough
    Vector2 finger_;                                // position on the screen
    // How long the hero has been held at the top, and how long the grid has scrolled since.
    float secondsAtHead_ = 0, scrollSeconds_ = 0;
};
}   // namespace GameUI
