#pragma once
#include "core/panels/panel.h"
#include "core/panels/parts/ui_transformers.h"
#include "core/ui/lists/ui_list.h"
#include "core/ui/text/ui_hyper_text.h"

class UIUniverse;

namespace GameUI {
// The team's surrender vote, for players who have already voted: a mark for each voter, and the remaining
// time.
class SurrenderSmallPanel : public UIPanelBusinessBase {
protected:
    class BattleSurrenderListBusiness final : public UIListItemBusiness {
        Ctl<UIImage> open{this, "BG"}, agrees{this, "Green"}, refuses{this, "Red"};
        void OnRefresh() override;
    };

    Ctl<UIComponent> mainPanel{this, "MainPanel"};
    Ctl<UIHyperText> titleText{this, "Title"};
    Ctl<UIList> itemList{this, "ItemList", rows<BattleSurrenderListBusiness>};

    void OnShow() override;
    virtual void OnVote(bool voted) { mainPanel->SetActive(voted); }

private:
    void OnTitle(const std::string& title) { titleText->SetText(title); }
    void OnChangeItem();
};

// Asks players who haven't voted yet. Contains the small panel.
class SurrenderPanel final : public SurrenderSmallPanel {
    Ctl<UITransformers> transformers{this, "uiTransformers"};
    Ctl<UIButton> yesButton{this, "YES", click<&SurrenderPanel::OnYes>},
        noButton{this, "NO", click<&SurrenderPanel::OnNo>};

    void OnShow() override;
    void OnHide() override;
    void OnVote(bool) override { Refresh(); }
    void OnYes();
    void OnNo();

    // Positions the panel: it moves aside if the shop is on the right, except while the settings are open,
    // and makes room for the large minimap.
    void Arrange();

    void OnSettings() {
        areSettingsOpen_ = true;
        Arrange();
    }

    void OnSettingsClosed() {
        areSettingsOpen_ = false;
        Arrange();
    }

    void OnRoom(bool shown) {
        isCovered_ = !shown;
        Refresh();
    }

    void OnMinimapShrinks() { OnRoom(true); }
    void Refresh();

    Weak<UIUniverse> smallPanel_;
    bool areSettingsOpen_ = false, isCovered_ = false;
};
}   // namespace GameUI
