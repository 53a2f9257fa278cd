#pragma once
#include "core/panels/panel.h"
#include "core/ui/forms/ui_radio.h"
#include "core/ui/lists/ui_list.h"
#include "lobby/common/top_bar.h"
#include "lobby/items/prop_manager.h"

struct ResultCodeArgs;

namespace GameUI {
// The player's bag: items and spare runes by kind, a description of the selected one, and buttons to use or
// sell it.
class LobbyBagPanel final : public UIPanelBusinessBase {
    class LobbyBagUIListItemBusiness final : public PanelRow<LobbyBagPanel> {
        Ctl<UIImage> iconImage{this, "imgIco"};
        Ctl<UIComponent> heroTrialImage{this, "imgTiyan1"};   // trial of a hero or pet
        Ctl<UIComponent> skinTrialImage{this, "imgTiyan2"};   // trial of a skin or announcer
        Ctl<UIComponent> selectedImage{this, "imgSelected"};
        Ctl<UIText> countText{this, "txtCount"};
        Ctl<UIText> levelText{this, "txtLevel"};

    public:
        using PanelRow::PanelRow;
        void OnRefresh() override;
        void OnSelected(bool selected) override;
    };

    Ctl<UIRadioGroup> radioGroup{this, "radioGroup"};   // its keys are those of PropTypeSet
    Ctl<UIList> bagList{this, "lstBag", rows<LobbyBagUIListItemBusiness>};
    Ctl<UIComponent> emptyPanel{this, "comEmptPanel"};   // shown if there is nothing of the selected kind
    Ctl<UIComponent> descPanel{this, "comDesPanel"};
    Ctl<UIImage> descIconImage{this, "imgDescIco"};
    Ctl<UIText> descNumText{this, "txtDescNum"};
    Ctl<UIText> descLevelText{this, "txtDescLv"};
    Ctl<UIText> descNameText{this, "txtDescName"};
    Ctl<UIText> descText{this, "txtDesc"};
    Ctl<UIComponent> descPriceBar{this, "comDescPriceBar"};
    Ctl<UIText> descPriceText{this, "txtDescPrice"};
    Ctl<UIComponent> goldCoin{this, "GoldCoint"};
    Ctl<UIComponent> diamond{this, "Diamond"};
    Ctl<UIComponent> pebble{this, "Pebble"};
    Ctl<UIButton> useButton{this, "btnUse", click<&LobbyBagPanel::OnUse>};
    Ctl<UIButton> sellButton{this, "btnSell", click<&LobbyBagPanel::OnSell>};

    void OnInit(UIPanel& panel) override;
    void OnShow() override;

    void OnTab(UIRadio& radio);
    void RefreshGrid();
    void FillRows();
    LobbyBagItemViewData* Selected();   // null if nothing is selected
    int IndexToSelect();
    void Choose(int index);
    void ShowDescription();

    void OnUse();
    void OnSell();
    void SellItem(int itemId, int itemCount);
    void OnResultCode(const ResultCodeArgs& result);

    std::vector<LobbyBagItemViewData> bagViewData_;
    std::string currToggleName_;
    std::optional<std::pair<int, int>> selected_;   // the Key of its row
    int lastSelectedIdx_ = 0;
    bool useExpire_ = false;   // the item being sold has expired
};
}   // namespace GameUI
