#pragma once
#include "core/panels/panel.h"
#include "core/ui/forms/ui_radio.h"
#include "core/ui/lists/ui_list.h"
#include "lobby/home/top_bar.h"
#include "lobby/items/prop_manager.h"

struct ResultCodeArgs;

namespace GameUI {
// The player's bag: items and spare runes by kind, a description of the selected one, and buttons to use or
// sell it.
class LobbyBagPanel final : public UIPanelBusinessBase {
    class LobbyBagUIListItemBusiness final : public UIListItemBusiness {
        Ctl<UIImage> imgIco{this, "imgIco"};
        Ctl<UIComponent> imgTiyan1{this, "imgTiyan1"};   // trial of a hero or pet
        Ctl<UIComponent> imgTiyan2{this, "imgTiyan2"};   // trial of a skin or announcer
        Ctl<UIComponent> imgSelected{this, "imgSelected"};
        Ctl<UIText> txtCount{this, "txtCount"};
        Ctl<UIText> txtLevel{this, "txtLevel"};

    public:
        explicit LobbyBagUIListItemBusiness(LobbyBagPanel& panel) : panel_(panel) {}
        void OnRefresh() override;
        void OnSelected(bool selected) override;

    private:
        LobbyBagPanel& panel_;
    };

    Ctl<UIRadioGroup> radioGroup{this, "radioGroup"};   // its keys are those of PropTypeSet
    Ctl<UIList> lstBag{this, "lstBag", rows<LobbyBagUIListItemBusiness>};
    Ctl<UIComponent> comEmptPanel{this, "comEmptPanel"};   // shown if there is nothing of the selected kind
    Ctl<UIComponent> comDesPanel{this, "comDesPanel"};
    Ctl<UIImage> imgDescIco{this, "imgDescIco"};
    Ctl<UIText> txtDescNum{this, "txtDescNum"};
    Ctl<UIText> txtDescLv{this, "txtDescLv"};
    Ctl<UIText> txtDescName{this, "txtDescName"};
    Ctl<UIText> txtDesc{this, "txtDesc"};
    Ctl<UIComponent> comDescPriceBar{this, "comDescPriceBar"};
    Ctl<UIText> txtDescPrice{this, "txtDescPrice"};
    Ctl<UIComponent> GoldCoint{this, "GoldCoint"};
    Ctl<UIComponent> Diamond{this, "Diamond"};
    Ctl<UIComponent> Pebble{this, "Pebble"};
    Ctl<UIButton> btnUse{this, "btnUse", click<&LobbyBagPanel::OnUse>};
    Ctl<UIButton> btnSell{this, "btnSell", click<&LobbyBagPanel::OnSell>};

    void OnInit(UIPanel& panel) override;
    void OnShow() override;

    void OnTab(UIRadio& radio);
    void RefreshGrid();
    void FillRows();
    LobbyBagItemViewData* Selected();   // null if nothing is selected
    int FindIndex(int fallback) const;
    void SelectIndex(int index);
    void Choose(int index);
    void ShowDescription();

    void OnUse();
    void OnSell();
    void SellItem(int itemId, int itemCount);
    void OnSlotAdded() { RefreshGrid(); }
    void OnSlotUpdated(const Ref<LobbyItemSlot>& slot);
    void OnSlotDeleted(const Ref<LobbyItemSlot>& slot);
    void OnResultCode(const ResultCodeArgs& result);

    std::vector<LobbyBagItemViewData> bagViewData_;
    std::string currToggleName_;
    std::optional<int> selectedItemID_;
    int lastSelectedIdx_ = 0;
    bool useExpire_ = false;   // the item being sold has expired
};
}   // namespace GameUI
