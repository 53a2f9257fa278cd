/*
 * Declares the controllers that show battle events on actors. The base class subscribes to the
 * events, routes a change of the target to the virtual OnTarget, and offers Play and Stop for
 * effects that may run once at a time. Subclasses override the virtual handlers and choose in
 * OnInit how far their updates are optimized.
 */
#pragma once
#include "battle/actors/character_controller.h"
#include "battle/effects/fx_actor_director.h"
#include "battle/events/battle_args.h"
#include "battle/events/skill_args.h"

// Shows what happens to an actor with effects and numbers: hits, healing, kills, being selected. It only
// reacts to events and decides nothing.
class CharacterEffectController : public DynamicCharacterController, public ISelectEvent, public IDataEvent {
protected:
    void OnInit() override {
        // The enum values are flags, so both conditions apply together.
        SetOptimize(OptimizeType(int(OptimizeType::Screen) | int(OptimizeType::Visible)));
    }

    void OnEnable() override;
    void OnDisabled() override;
    virtual void OnActorDamage(const ActorDamageArgs& args);
    // Gets the new value of HERO_CURR_TARGET. An override replaces the base version, which marks
    // the target for one role.
    virtual void OnTarget(int id);   // id of the actor's new target

    FXActorDirector& Effects() const;

    // An effect that isn't played again while it is still playing.
    struct SingleEffect {
        Ref<FXActor> effect;
        // The reference can outlast the effect, so holding one doesn't mean that it still plays.
        bool IsAlive() const { return effect && effect->IsAlive(); }
    };

    void Play(SingleEffect& single, int id) {
        // If nothing could be played, the handle is null and the next call tries again.
        if (!single.IsAlive()) single.effect = Effects().PlayCommonEffect(id, &Actor());
    }

    void Stop(SingleEffect& single) {
        // Empties the handle before stopping, so that the next Play starts a new effect while this
        // one may still be fading.
        if (const auto effect = std::exchange(single.effect, nullptr); effect && effect->IsAlive())
            Effects().Stop(effect);
    }

private:
    void OnSelectChange(bool isSelected, bool wasSelected) override;
    void OnDataChange(int, int value, int) override { OnTarget(value); }
    void OnActorKill(const ActorKillInfoArgs& args);
    void ShowHit(const ActorDamageArgs& args);
    void ShowHealing(const ActorDamageArgs& args);
    SingleEffect selected_, selectedDisc_, damageDown_, mark_;
};

struct MoneyEventArgs;

class HeroEffectController final : public CharacterEffectController, public IActivePlayerEvent {
    void OnEnable() override;
    void OnActorDamage(const ActorDamageArgs& args) override;
    void OnActivePlayerChange(ActorRef hero, ActorRef lastHero) override;
    void OnActorMoney(const MoneyEventArgs& args);
    void OnLevChange(const ActorLevelArgs& args);
    void OnNoTarget() { Play(noTarget_, FXDataDefine::NO_TARGET); }
    void OnPassiveCannotUse() { Play(passiveCannotUse_, FXDataDefine::PASSIVE_CANNOTUSE); }
    void OnActorSkillInput(const ActorSkillInputArgs& args);
    void OnReborn();
    // Highest level since the actor was last at level 1.
    int lastLevel_ = 1;
    SingleEffect noTarget_, passiveCannotUse_;
};

// Marks a soldier while it attacks the player.
class SoldierEffectController final : public CharacterEffectController {
    void OnInit() override { SetOptimize(OptimizeType::ScreenRival); }
    void OnEnable() override;
    void OnDisabled() override;
    void OnTarget(int id) override;
    // The body stays for a while after death, so the mark can't wait for OnDisabled.
    void OnDeath() { Stop(hatred_); }
    SingleEffect hatred_;
};

class TowerEffectController final : public CharacterEffectController {   // raises the alarm when attacked
    void OnInit() override { SetOptimize(OptimizeType::None); }
    void OnActorDamage(const ActorDamageArgs& args) override;
    // Battle clock in milliseconds.
    std::int64_t lastAlarmAt_ = 0;
};

// Has the shared behaviour, but without the base class's optimization.
class EyeEffectController final : public CharacterEffectController {
    void OnInit() override { SetOptimize(OptimizeType::None); }
};
