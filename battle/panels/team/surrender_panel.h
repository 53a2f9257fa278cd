#pragma once
#include "core/panels/panel.h"
#include "core/panels/parts/ui_transformers.h"
#include "core/ui/lists/ui_list.h"
#include "core/ui/text/ui_hyper_text.h"

class UIUniverse;

// The team's surrender vote, for players who have already voted: a mark for each voter, and the remaining
// time.
class SurrenderSmallPanel : public GameUI::UIPanelBusinessBase {
protected:
    template <class T> using Ctl = GameUI::Ctl<T>;
    class BattleSurrenderListBusiness final : public GameUI::UIListItemBusiness {
        Ctl<GameUI::UIImage> open{this, "BG"}, agrees{this, "Green"}, refuses{this, "Red"};
        void OnRefresh() override;
    };
    Ctl<GameUI::UIComponent> mainPanel{this, "MainPanel"};
    Ctl<GameUI::UIHyperText> textTitle{this, "Title"};
    Ctl<GameUI::UIList> itemList{this, "ItemList", GameUI::rows<BattleSurrenderListBusiness>};

    void OnShow() override;
    virtual void OnVote(bool voted, bool) { mainPanel->SetActive(voted); }

private:
    void OnTitle(const std::string& title) { textTitle->SetText(title); }
    void OnChangeItem(bool, bool);
};

// Asks players who haven't voted yet. Contains the small panel.
class SurrenderPanel final : public SurrenderSmallPanel {
    Ctl<GameUI::UITransformers> uiTransformers{this, "uiTransformers"};
    Ctl<GameUI::UIButton> yesBtn{this, "YES", GameUI::click<&SurrenderPanel::OnYes>},
        noBtn{this, "NO", GameUI::click<&SurrenderPanel::OnNo>};

    void OnShow() override;
    void OnHide() override;
    void OnVote(bool, bool) override { Refresh(); }
    void OnYes();
    void OnNo();

    // Positions the panel: it moves aside if the shop is on the right, except while the settings are open,
    // and makes room for the large minimap.
    void Arrange();
    void OnSettings() { settings_ = true, Arrange(); }
    void OnSettingsClosed() { settings_ = false, Arrange(); }
    void OnRoom(bool shown) { covered_ = !shown, Refresh(); }
    void OnMinimapShrinks() { OnRoom(true); }
    void Refresh();

    Weak<UIUniverse> smallPanel_;
    bool settings_ = false, covered_ = false;
};
