#pragma once
#include "base/game_time.h"
#include "battle/actors/charactor_controller.h"
#include "battle/events/skill_args.h"

// Writes what the server says of an actor into it: its numbers, its death and its return; and what skills
// make of its looks. Derived ones do so for heroes, pets and soldiers.
class CharactorDataController : public DynamicCharactorController,
                                public IVisibleEvent,
                                public IOutlineEvent,
                                public IRealShadowEvent {
protected:
    void OnInit() override { SetOptimize(OptimizeType::None); }
    void OnEnable() override;
    void OnDeInit() override { KeepAlive(); }

    virtual void _OnAttrib(UserAttribArgs::USERATTR attribType, int value);
    virtual void _OnActorAlive(const DeadEventArgs& args);
    virtual void _OnActorDeath(const DeadEventArgs& args);
    virtual void _OnKillInfo(const KillInfoArgs& args);

    void _OnVisible(bool cur, bool last) override;
    void _OnOutline(bool cur, bool last) override;
    void _OnRealShadow(bool cur, bool last) override;

private:
    void _OnSetAttrib(const UserAttribArgs& args);
    bool IsLate(const UserAttribArgs::Attrib& attrib);
    void _OnDamage(const ActorDamageArgs& args);
    void _OnAlpha(const ActorAlphaArgs& args) { Actor().SetAlpha(args.alpha); }
    void _OnFlowLight(const ActorFlowLightArgs& args);
    void _OnHaste(const ActorHasteArgs& args);
    void _OnRelation(const RTSMoveArgs& args);
    void _OnStop(const RTSMoveArgs& args);
    void Remove(float seconds);
    void KeepAlive();   // it isn't hidden or removed after all
    void delayFade() { Actor().Visiable.SetValue(false); }
    void _AlarmRemove(Alarm&) { Director().RemoveDynamicCharactor(Actor()); }

    std::map<int, int> attribSort_;   // the order of the latest value of each
    Ref<Alarm> alarm_;
    Ref<ITimer> fade_;
    bool isDead_ = false;
};

// Its hits are on soldiers, monsters and buildings.
class SoldierDataController : public CharactorDataController {};

// Heroes, wards and bombs: they have skills, too.
class HeroDataController : public CharactorDataController, public IUpdate {
protected:
    void OnEnable() override;
    void OnUpdate(float elapse) override;

private:
    void _OnUserSkill(const UserSkillArgs& args);
    void AddSkill(const GameMsg::MsgUserSkill::SkillInfo& info);
    void _OnBaseInfo(const UserReconnectBaseInfoArgs& args);
    void _OnBattleData(const PvpBattleDataArgs& args);
    void _OnSkillCD(const ActorSkillCDArgs& args);
    void _OnSkillTierLevel(const SkillTierArgs& args);
    void _OnS4andAttackCanUse(const ActorSkillButtonArgs& args);
    void _OnSkillAbsorbValue(const ActorSkillButtonArgs& args);
    void _OnSettingCD(bool cur, bool last);
};

class PetDataController : public CharactorDataController {
protected:
    void _OnAttrib(UserAttribArgs::USERATTR attribType, int value) override;

private:
    void _OnPetStatus(PetStatus status);
};
