/*
 * Ties the pet panel's controls to their names and declares the handlers and the row type that
 * fill them. Rows read their pets from the panel's delegate_ and tell the panel when they get
 * selected. Being shown and being visible are separate here: OnShow and OnHide attach and detach
 * the delegate, while OpenView and CloseView only switch selectView on and off.
 */
#pragma once
#include "core/panels/panel.h"
#include "core/ui/lists/ui_list.h"
#include "lobby/select/select_pet_delegate.h"

namespace GameUI {
// The pets to choose from before a battle. The panel is always open, but only visible when the player asks
// for it.
class LobbyArenaSelectPetPanel final : public UIPanelBusinessBase {
    using This = LobbyArenaSelectPetPanel;

    struct SelectPetListItemBusiness final : PanelRow<LobbyArenaSelectPetPanel> {
        using PanelRow::PanelRow;
        void OnRefresh() override;
        void OnSelected(bool selected) override;
        Ctl<UIImage> cardImage{this, "imgCard"}, qualityBoxImage{this, "imgQulityBox"},
            selectedImage{this, "imgSelected"}, speedFillImage{this, "imgSpeedFill"};
        Ctl<UIText> nameText{this, "txtName"}, levelText{this, "txtLevel"}, speedText{this, "txtSpeed"};
    };

    Ctl<UIComponent> selectView{this, "SelectView"};
    Ctl<UIButton> buyButton{this, "btnBuy", click<&LobbyArenaSelectPetPanel::OnBuy>},
        selectButton{this, "btnSelect", click<&LobbyArenaSelectPetPanel::OnSelect>},
        closeButton{this, "btnClose", click<&LobbyArenaSelectPetPanel::CloseView>};
    Ctl<UIText> headingText{this, "Heading"}, getWayText{this, "txtGetway"}, petStateText{this, "txtDesc"},
        remainTimeText{this, "TxtRemainTime"};
    Ctl<UIList> petListView{this, "petList", rows<SelectPetListItemBusiness>};

    // The view must start hidden, as the panel itself is open before the player asks for it.
    void OnInit(UIPanel&) override { CloseView(); }
    void OnShow() override;
    void OnHide() override { delegate_.Hide(); }
    void OnPets(const ISelectPetDelegate& changed);
    void OnPetAdded();
    void OpenView();
    void CloseView() { selectView->SetActive(false); }
    void OnSelect();
    void OnBuy();
    void ResetSelectToCurrent();
    void RefreshSelectState();
    // The result points into delegate_->lstPet(), so use it at once and don't keep it across a
    // change of that list.
    const PetSlotViewInfo* Selected() const;   // null: none

    ShownDelegate<ISelectPetDelegate> delegate_{petDelegate};
};
}   // namespace GameUI
