/*
 * Declares how one actor takes in messages about attributes, damage, movement, effects and death,
 * with the main handlers virtual so that kinds of actor can differ. Removal has two separate
 * parts: a fade timer that hides the actor and an alarm that takes it out of the director. Both
 * stay cancellable until they fire, which is why their handles are kept as members.
 */
#pragma once
#include "base/game_time.h"
#include "battle/actors/character_controller.h"
#include "battle/events/skill_args.h"

// Applies the server's messages to an actor: attributes, death and revival; also changes of its look caused
// by skills. Derived classes handle heroes, pets and soldiers.
class CharacterDataController : public DynamicCharacterController,
                                public IVisibleEvent,
                                public IOutlineEvent,
                                public IRealShadowEvent {
protected:
    void OnInit() override { SetOptimize(OptimizeType::None); }
    void OnEnable() override;
    // The removal callbacks work on Actor(), so none may stay pending once the controller is torn
    // down.
    void OnDeInit() override { CancelRemoval(); }

    virtual void OnAttrib(UserAttribArgs::USERATTR attribType, int value);
    virtual void OnActorRevived(const DeadEventArgs& args);
    virtual void OnActorDied(const DeadEventArgs& args);
    virtual void OnKillInfo(const KillInfoArgs& args);

    void OnVisibleChange(bool isVisible, bool wasVisible) override;
    void OnOutlineChange(bool hasOutline, bool hadOutline) override;
    void OnRealShadowChange(bool hasShadow, bool hadShadow) override;

private:
    void OnSetAttrib(const UserAttribArgs& args);
    // Judged for one attribute at a time, since attribSort_ keeps a separate order for each.
    bool IsOutdated(const UserAttribArgs::Attrib& attrib);
    void OnActorDamage(const ActorDamageArgs& args);
    void OnAlpha(const ActorAlphaArgs& args) { Actor().SetAlpha(args.alpha); }
    void OnFlowLight(const ActorFlowLightArgs& args);
    void OnHaste(const ActorHasteArgs& args);
    void OnActorMove(const RTSMoveArgs& args);
    void OnActorStop(const RTSMoveArgs& args);
    void Remove(float seconds);
    void CancelRemoval();   // also cancels a pending fade
    // Hides the actor but leaves it registered with the director; OnAlarmRemove is what ends its
    // membership.
    void delayFade() { Actor().Visiable.SetValue(false); }
    void OnAlarmRemove() { Director().RemoveDynamicCharacter(Actor()); }

    std::map<int, int> attribSort_;   // order of the latest value, by attribute
    Ref<Alarm> alarm_;
    Ref<ITimer> fadeTimer_;
    bool isDead_ = false;
};

// For soldiers, monsters and buildings.
class SoldierDataController : public CharacterDataController {};

// For heroes, wards and bombs, which also have skills.
class HeroDataController : public CharacterDataController, public IUpdate {
protected:
    // Replaces the base OnEnable, whose subscriptions are made only if this override calls it.
    void OnEnable() override;
    void OnUpdate(float elapse) override;

private:
    void OnHeroSkill(const UserSkillArgs& args);
    void AddSkill(const GameMsg::MsgUserSkill::SkillInfo& info);
    void OnReconnectBaseInfo(const UserReconnectBaseInfoArgs& args);
    void OnPvpBattleData(const PvpBattleDataArgs& args);
    void OnSkillCDChange(const ActorSkillCDArgs& args);
    void OnSkillTierLevel(const SkillTierArgs& args);
    void OnS4andAttackCanUse(const ActorSkillButtonArgs& args);
    void OnSkillAbsorbValue(const ActorSkillButtonArgs& args);
    void OnSettingCD(bool isOn);
};

// Pets take neither skill messages nor a frame update here; they differ from the base in how
// attributes are applied.
class PetDataController : public CharacterDataController {
protected:
    void OnAttrib(UserAttribArgs::USERATTR attribType, int value) override;

private:
    void ApplyPetStatus(PetStatus status);
};
