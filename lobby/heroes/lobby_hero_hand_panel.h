#pragma once
#include "core/panels/panel.h"
#include "core/ui/forms/ui_radio.h"
#include "core/ui/graphics/ui_raw_image.h"
#include "core/ui/lists/ui_list.h"
#include "lobby/heroes/hero_types.h"

struct HeroItemData;
enum class GoodsType : int;
class SummonerUserHero;

inline constexpr PanelValue<std::string> firstRole{"ShowType"};   // the name of a HeroOccupationType

namespace GameUI {
// A page of the hall of heroes: the cards of one role's heroes, or of all. A tap on a card opens the hero's
// details.
class LobbyHeroHandPanel final : public UIPanelBusinessBase {
    class HeroListItemBusiness final : public PanelRow<LobbyHeroHandPanel> {
    public:
        using PanelRow::PanelRow;
        void OnRefresh() override;
        void OnClick() override;

    private:
        const HeroItemData& Hero() const { return *Entry(panel.heroes_); }
        void ShowCard(const SummonerUserHero& hero);
        void ShowSign(const SummonerUserHero& hero);
        void ShowSource(const SummonerUserHero& hero);
        void ShowMastery(int heroId);

        Ctl<UIImage> signImage{this, "imgSign"};   // why the hero can be used without being owned
        Ctl<UIImage> masterIconImage{this, "imgMasterIco"};
        Ctl<UIImage> masterBg1Image{this, "imgMasterBg1"};   // background of low mastery levels
        Ctl<UIImage> masterBg2Image{this, "imgMasterBg2"};   // background of levels with a number
        Ctl<UIRawImage> cardImage{this, "imgCard"};
        Ctl<UIText> nameText{this, "txtName"};
        Ctl<UIText> masterText{this, "txtMaster"};
        Ctl<UIText> getWayText{this, "txtGeyway"};
        Ctl<UIImage> tagImage{this, "TagImg"};
    };

    Ctl<UIList> heroList{this, "lstHero", rows<HeroListItemBusiness>};
    Ctl<UIRadioGroup> radioGroup{this, "RadioGroup", click<&LobbyHeroHandPanel::OnRole>};
    // With the animation that brings in the list.
    Ctl<UIComponent> heroScrollView{this, "HeroScrollView"};
    Ctl<UIComponent> spriteSet{this, "SpriteSet"};   // the signs: see Sign

    void OnShow() override;
    void OnHide() override;
    void OnRole(UIRadio& role);
    void OnGoods(GoodsType type);
    void OnHeroes() { heroList->Show(heroes_); }
    void Fill();

    GameData::HeroOccupationType curToggleType_{};
    std::vector<const HeroItemData*> heroes_;
};
}   // namespace GameUI
