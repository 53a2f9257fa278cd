#pragma once
#include "core/panels/panel.h"
#include "core/ui/forms/ui_radio.h"
#include "core/ui/lists/ui_list.h"
#include "lobby/select/select_hero_delegate.h"
#include <limits>

// The screens on which a player chooses a hero before a battle. Each is opened with a delegate, which
// provides the heroes and receives the choice.
namespace GameUI {
// Shared by all cells of one screen.
struct LobbyArenaSelectHeroItemData {
    ShownDelegate<ISelectHeroDelegate> delegate{heroDelegate};
    // With a set of sprites: free this week, today, -, on trial, lent.
    const Ctl<UIComponent>* signs = nullptr;
};

class LobbyArenaSelectHeroItemBusiness final : public UIListItemBusiness {
public:
    explicit LobbyArenaSelectHeroItemBusiness(LobbyArenaSelectHeroItemData& data) : data_(data) {}
    void OnRefresh() override;
    void OnClick() override;

private:
    void ShowSign(HeroSlotState state);

    Ctl<UIImage> head{this, "imgHead"}, perSign{this, "imgPerSign"}, selectedImage{this, "imgSelected"},
        lock{this, "imgLock"}, random{this, "imgRandom"}, preSelect{this, "imgPreSelect"},
        namePlate{this, "imgName"};
    Ctl<UIText> nameText{this, "Name"};
    LobbyArenaSelectHeroItemData& data_;
};

// Common base of the three screens. The delegate is active while the screen is shown.
class ArenaSelectHeroPanel : public UIPanelBusinessBase {
protected:
    void OnShow() override;
    void OnHide() override { data_.delegate.Hide(); }
    void OnHeroes(const ISelectHeroDelegate& changed);
    virtual void OnHeroesChanged() = 0;
    ISelectHeroDelegate* Delegate() const { return data_.delegate.get(); }
    void ShowHeroesIn(UIList& list, const Ctl<UIComponent>& signs);
    void Fill(UIList& list, int maxRows = std::numeric_limits<int>::max());

    LobbyArenaSelectHeroItemData data_;
};

// The heroes in a list, in the player's sort order.
class LobbyArenaSelectHeroPanel final : public ArenaSelectHeroPanel {
    Ctl<UIList> heroList{this, "lstHero"};
    Ctl<UIComponent> sprites{this, "spriteSet"};
    Ctl<UIText> headingText{this, "Heading"};

    void OnInit(UIPanel&) override;
    void OnShow() override;
    void OnHeroesChanged() override;
};

// The heroes in a large grid, filtered by role; opened by a button.
class LobbyArenaSelectFullHeroPanel final : public ArenaSelectHeroPanel {
    Ctl<UIComponent> view{this, "comView"};
    Ctl<UIList> heroList{this, "lstHero"};
    Ctl<UIComponent> sprites{this, "comSpriteSet"};
    Ctl<UIButton> openButton{this, "ExpandButton", click<&LobbyArenaSelectFullHeroPanel::OnExpand>},
        retractButton{this, "RetractHeroViewBtn", click<&LobbyArenaSelectFullHeroPanel::OnRetract>};
    Ctl<UIRadioGroup> heroToggleGroup{
        this, "RadioGroup", keys("All", "Tank", "Soldier", "Assassin", "Magic", "Shooter", "Assist"),
        click<&LobbyArenaSelectFullHeroPanel::OnRole>};

    void OnInit(UIPanel&) override;
    void OnShow() override;
    void OnHeroesChanged() override;
    void OnExpand();
    void OnRetract();
    void OnRole(UIRadio& role);
    void OnChatShow();
    void OnChatHide() { openButton->SetActive(!view->Active()); }
};

// For the map with one lane: two heroes are offered, and a third can be drawn again for a price.
class LobbyArenaSelectSingleWayHeroPanel final : public ArenaSelectHeroPanel {
    Ctl<UIList> heroList{this, "ListContent"};
    Ctl<UIComponent> sprites{this, "spriteSet"};
    Ctl<UIImage> randomHeroImage{this, "ImageHead"}, randomHeroSelectImage{this, "SelectBg"},
        randomHeroPlate{this, "RandomPlate"};
    Ctl<UIText> rollMoneyText{this, "MoneyText"}, randomHeroNameText{this, "RandomName"};
    Ctl<UIButton> rollButton{this, "RandomBtn", click<&LobbyArenaSelectSingleWayHeroPanel::OnRoll>},
        heroSlotButton{this, "HeroSlot", click<&LobbyArenaSelectSingleWayHeroPanel::OnRolledHero>};

    static constexpr int offeredCount = 2;   // the drawn hero comes after them
    void OnInit(UIPanel&) override;
    void OnShow() override;
    void OnHeroesChanged() override;
    void OnRoll() { SingleWayDelegate().randomHero(); }
    void OnRolledHero() { Delegate()->SelectHeroByIndex(offeredCount); }
    void OnRollCount(const ISelectHeroDelegate& changed);
    void ShowPrice();

    ISelectSingleWayHeroDelegate& SingleWayDelegate() const {
        return static_cast<ISelectSingleWayHeroDelegate&>(*Delegate());
    }
};
}   // namespace GameUI
