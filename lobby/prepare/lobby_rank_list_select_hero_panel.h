/*
 * Declares the hero picker, whose radios filter the list and whose rows find their heroes through
 * heroes_.
 */
#pragma once
#include "core/panels/panel.h"
#include "core/ui/forms/ui_radio.h"
#include "core/ui/lists/ui_list.h"
#include "lobby/heroes/hero_types.h"

namespace GameUI {
// Lets the player choose any hero. Lobby_HeroRecom_SelectHero reports the choice.
class LobbyRankListSelectHeroPanel final : public UIPanelBusinessBase {
    using This = LobbyRankListSelectHeroPanel;

    struct RankListSelectHeroListItemBusiness final : PanelRow<LobbyRankListSelectHeroPanel> {
        using PanelRow::PanelRow;
        void OnRefresh() override;
        void OnSelected(bool selected) override;
        Ctl<UIImage> head{this, "HeadImage"}, selectedImage{this, "SelectedImg"};
        Ctl<UIText> heroNameText{this, "HeroName"};
    };

    // The first one is always hidden.
    Ctl<UIRadioGroup> radioGroup{
        this, "RadioGroup", keys("All", "Owner", "Tank", "Soldier", "Assassin", "Magic", "Shooter", "Assist"),
        click<&This::OnRadioSelected>};
    Ctl<UIList> heroList{this, "lstHero", rows<RankListSelectHeroListItemBusiness>};
    Ctl<UIButton> closeButton{this, "btnClose", click<&This::CloseUI>};

    void OnInit(UIPanel&) override;
    void OnShow() override;
    // OnShow calls it as well, to fill the list before any click.
    void OnRadioSelected(UIRadio& radio);

    // Ids in the order of the rows in heroList, so a row's index finds its hero.
    std::vector<int> heroes_;
    // The hero that the panel was opened with. It is marked in the list, and selecting it again
    // reports nothing.
    int selectedHeroId_ = 0;
};

// It only has a layout.
class LobbySelectHeroPanel final : public UIPanelBusinessBase {};
}   // namespace GameUI
