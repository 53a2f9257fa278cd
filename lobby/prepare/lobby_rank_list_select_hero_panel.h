#pragma once
#include "core/panels/panel.h"
#include "core/ui/forms/ui_radio.h"
#include "core/ui/lists/ui_list.h"
#include "lobby/heroes/hero_types.h"

// Lets the player choose any hero. "SelectedHeroId" is the current one; Lobby_HeroRecom_SelectHero reports
// another.
class LobbyRankListSelectHeroPanel final : public GameUI::UIPanelBusinessBase {
    template <class T> using Ctl = GameUI::Ctl<T>;
    using This = LobbyRankListSelectHeroPanel;
    struct RankListSelectHeroListItemBusiness final : GameUI::UIListItemBusiness {
        explicit RankListSelectHeroListItemBusiness(LobbyRankListSelectHeroPanel& panel) : panel(panel) {}
        void OnRefresh() override;
        void OnSelected(bool selected) override;
        Ctl<GameUI::UIImage> head{this, "HeadImage"}, selectedImg{this, "SelectedImg"};
        Ctl<GameUI::UIText> heroName{this, "HeroName"};
        LobbyRankListSelectHeroPanel& panel;
    };
    // The first one is always hidden.
    Ctl<GameUI::UIRadioGroup> radioGroup{
        this, "RadioGroup",
        GameUI::keys("All", "Owner", "Tank", "Soldier", "Assassin", "Magic", "Shooter", "Assist"),
        GameUI::click<&This::OnRadioSelected>};
    Ctl<GameUI::UIList> heroList{this, "lstHero", GameUI::rows<RankListSelectHeroListItemBusiness>};
    Ctl<GameUI::UIButton> btnClose{this, "btnClose", GameUI::click<&This::CloseUI>};

    void OnInit(GameUI::UIPanel&) override;
    void OnShow() override;
    void OnRadioSelected(GameUI::UIRadio& radio);

    std::vector<int> heroes_;
    int selectedHeroId_ = 0;
};

// It only has a layout.
class LobbySelectHeroPanel final : public GameUI::UIPanelBusinessBase {};
