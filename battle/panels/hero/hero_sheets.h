#pragma once
#include "battle/actors/character.h"
#include "core/panels/panel.h"
#include "core/ui/graphics/ui_raw_image.h"
#include "core/ui/text/ui_hyper_text.h"

inline constexpr PanelValue<ActorRef> shownActor{"Parameter"};   // of BattleHeroInfoPanel

namespace GameUI {
// Base of panels that list attributes of an actor, and update them while they follow it.
class ActorSheet : public UIPanelBusinessBase, public IDataEvent {
public:
    // Number formats. Values are in hundredths, except for the first two formats.
    enum class Form { Whole, WholePercent, Hundredths, Percent, PerSecond, AttackSpeed };

    struct Number {
        const char* control;   // name of a text, or of a control that contains a text "value"
        EACTORDATA type;
        Form form = Form::Whole;
    };

protected:
    // `pattern` is the format string around each number.
    explicit ActorSheet(std::span<const Number> numbers, const char* pattern = "{0}");
    void OnInit(UIPanel& panel) override;
    void OnDeinit() override { Follow(nullptr); }
    void Follow(const ActorRef& actor);   // null: stops following
    const ActorRef& Actor() const { return actor_; }

private:
    void OnDataChange(int type, int value, int) override;
    std::string Write(Form form, int value) const;

    const std::span<const Number> numbers_;
    const char* const pattern_;
    std::deque<Ctl<UIComponent>> controls_;
    std::vector<Weak<UIText>> texts_;   // one per number; null if the layout lacks it
    ActorRef actor_;
    int baseAtkSpeed_ = 0;   // hundredths of a second between two attacks without bonuses
    Subscriptions actorListening_;
};

// Shows the player's current hero: picture, names and specialties.
class BattlePlayerHeroInfoPanel final : public ActorSheet, public IActivePlayerEvent {
public:
    BattlePlayerHeroInfoPanel();

private:
    Ctl<UIRawImage> heroCard{this, "HeroCard"};
    Ctl<UIHyperText> heroNameAndSkinNameText{this, "HeroNameAndSkinName"},
        heroTechniqueText{this, "HeroTechnique"};
    Ctl<UIImage> tagImage{this, "TagImg"};

    void OnShow() override;
    void OnHide() override { Follow(nullptr); }
    void OnActivePlayerChange(ActorRef hero, ActorRef) override;
};

// Shows all attributes of an actor, for developers.
class BattleHeroInfoPanel final : public ActorSheet {
public:
    BattleHeroInfoPanel();

private:
    Ctl<UIText> heroNameText{this, "HeroName"};   // the actor's id
    Ctl<UIButton> closeButton{this, "Close", click<&BattleHeroInfoPanel::CloseUI>};
    void OnShow() override;
};

// Shows the six most important attributes of the actor passed with BATTLE_SET_CURR_HERO.
class BattleHeroDetailPanel final : public ActorSheet {
public:
    BattleHeroDetailPanel();

private:
    void OnInit(UIPanel& panel) override;
    void OnDeinit() override;
    Subscriptions listening_;
};
}   // namespace GameUI
