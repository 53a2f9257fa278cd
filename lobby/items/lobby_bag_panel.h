#pragma once
#include "core/panels/panel.h"
#include "core/ui/forms/ui_radio.h"
#include "core/ui/lists/ui_list.h"
#include "lobby/home/top_bar.h"
#include "lobby/items/prop_manager.h"

// The player's bag: items and spare runes by kind, a description of the selected one, and buttons to use or
// sell it.
class LobbyBagPanel final : public GameUI::UIPanelBusinessBase {
    template <class T> using Ctl = GameUI::Ctl<T>;
    using UIText = GameUI::UIText;
    using UIImage = GameUI::UIImage;
    using UIComponent = GameUI::UIComponent;

    class LobbyBagUIListItemBusiness final : public GameUI::UIListItemBusiness {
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

    Ctl<GameUI::UIRadioGroup> radioGroup{this, "radioGroup"};   // its keys are those of PropTypeSet
    Ctl<GameUI::UIList> lstBag{this, "lstBag", GameUI::rows<LobbyBagUIListItemBusiness>};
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
    Ctl<GameUI::UIButton> btnUse{this, "btnUse", GameUI::click<&LobbyBagPanel::OnUse>};
    Ctl<GameUI::UIButton> btnSell{this, "btnSell", GameUI::click<&LobbyBagPanel::OnSell>};

    void OnInit(GameUI::UIPanel& panel) override;
    void OnShow() override;

    void OnTab(GameUI::UIRadio& radio);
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
    void OnSlotAdded(const Ref<LobbyItemSlot>&) { RefreshGrid(); }
    void OnSlotUpdated(const Ref<LobbyItemSlot>& slot);
    void OnSlotDeleted(const Ref<LobbyItemSlot>& slot);
    void OnResultCode(const EventArg& result);

    std::vector<LobbyBagItemViewData> BagViewData_;
    std::string currToggleName_;
    std::optional<int> selectedItemID_;
    int lastSelectedIdx_ = 0;
    bool useExpire_ = false;   // the item being sold has expired
};
