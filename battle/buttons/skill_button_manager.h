#pragma once
#include "battle/buttons/skill_button_actor.h"
#include "core/app/universe_parts.h"

// Makes buttons for kinds of skills. Core().Proxy<SkillButtonProxyFactory>() keeps those that nobody needs.
struct SkillButtonProxyFactory final : IReuseFactory<SkillButtonActor, int> {
    static ESkillButtonActorType KindOf(SkillType type);
    Ref<SkillButtonActor> Create(const int& type, std::span<const EventArg>) override;
    int IdentifyKey(const SkillButtonActor& button) override { return button.StaticData().ESkillType; }
};

// The buttons that are in use, by the kinds of their skills.
class SkillButtonManager final : public BaseGameTool {
public:
    SkillButtonActor* FindActor(int type) const;   // null: there is none
    void Play(const Ref<SkillButtonActor>& button, const SkillButtonCreateInfo& info);
    void Stop(SkillButtonActor& button);
    void Clear();   // they all go back to the pool
    void Update(float elapse);

private:
    std::map<int, Ref<SkillButtonActor>> ActorDict_;
};

// Has the usual buttons ready when a battle begins, and gives and takes them as events want it.
class SkillButtonActorBusiness final : public BaseSceneBusiness, public IUpdate {
protected:
    void OnStart() override;
    void OnEnd() override;
    void OnUpdate(float elapse) override { player_->Update(elapse); }

private:
    void OnWish(const SkillButtonCreateInfo& info);
    SkillButtonManager* player_ = nullptr;
};
