#pragma once
#include "battle/actors/character.h"
#include "core/panels/panel.h"
#include "core/ui/graphics/ui_raw_image.h"
#include "core/ui/text/ui_hyper_text.h"

// A sheet with numbers of an actor: they are there as soon as it is followed, and change as it does.
class ActorSheet : public GameUI::UIPanelBusinessBase, public IDataEvent {
public:
    // How a number is written. All but the first two kinds come in hundredths.
    enum class Form { Whole, WholePercent, Hundredths, Percent, PerSecond, AttackSpeed };
    struct Number {
        const char* control;   // a text, or something with a text "value" in it
        EACTORDATA type;
        Form form = Form::Whole;
    };

protected:
    // `pattern` is what stands around each of them.
    explicit ActorSheet(std::span<const Number> numbers, const char* pattern = "{0}");
    void OnInit(GameUI::UIPanel& panel) override;
    void OnDeinit() override { Follow(nullptr); }
    void Follow(const ActorRef& actor);   // none: nobody any more
    const ActorRef& Actor() const { return actor_; }

private:
    void OnDataChange(int type, int value, int) override;
    std::string Write(Form form, int value) const;

    const std::span<const Number> numbers_;
    const char* const pattern_;
    std::deque<GameUI::Ctl<GameUI::UIComponent>> controls_;
    std::vector<Weak<GameUI::UIText>> texts_;   // one for each; none: the layout lacks it
    ActorRef actor_;
    int baseAtkSpeed_ = 0;   // hundredths of a second between two blows without any bonus
    Subscriptions following_;
};

// Whom the player steers: his picture, his names, and what he is good at.
class BattlePlayerHeroInfoPanel final : public ActorSheet, public IActivePlayerEvent {
public:
    BattlePlayerHeroInfoPanel();

private:
    template <class T> using Ctl = GameUI::Ctl<T>;
    Ctl<GameUI::UIRawImage> HeroCard{this, "HeroCard"};
    Ctl<GameUI::UIHyperText> HeroNameAndSkinName{this, "HeroNameAndSkinName"},
        HeroTechnique{this, "HeroTechnique"};
    Ctl<GameUI::UIImage> tagImg{this, "TagImg"};

    void OnShow() override;
    void OnHide() override { Follow(nullptr); }
    void OnActivePlayerChange(ActorRef hero, ActorRef) override;
};

// All that there is to know of an actor, for developers: it is opened with him as "Parameter".
class BattleHeroInfoPanel final : public ActorSheet {
public:
    BattleHeroInfoPanel();

private:
    GameUI::Ctl<GameUI::UIText> heroName{this, "HeroName"};   // his id
    GameUI::Ctl<GameUI::UIButton> close{this, "Close", GameUI::click<&BattleHeroInfoPanel::CloseUI>};
    void OnShow() override;
};

// The six numbers that count most, of whom BATTLE_SET_CURR_HERO names.
class BattleHeroDetailPanel final : public ActorSheet {
public:
    BattleHeroDetailPanel();

private:
    void OnInit(GameUI::UIPanel& panel) override;
    void OnDeinit() override;
    void OnHero(const ActorRef& hero) { Follow(hero); }
    Subscriptions listening_;
};
