#pragma once
#include "battle/buttons/skill_button_actor.h"
#include "core/app/universe_parts.h"

// Creates buttons for each kind of skill. Core().Proxy<SkillButtonProxyFactory>() pools unused ones.
struct SkillButtonProxyFactory final : IReuseFactory<SkillButtonActor, int> {
    static ESkillButtonActorType KindOf(SkillType type);
    Ref<SkillButtonActor> Create(const int& type, std::span<const EventArg>) override;
    int IdentifyKey(const SkillButtonActor& button) override { return button.StaticData().ESkillType; }
};

// The buttons in use, by skill type.
class SkillButtonManager final : public BaseGameTool {
public:
    SkillButtonActor* FindActor(int type) const;   // null if there is none
    void Play(const Ref<SkillButtonActor>& button, const SkillButtonCreateInfo& info);
    void Stop(SkillButtonActor& button);
    void Clear();   // returns all buttons to the pool
    void Update(float elapse);

private:
    std::map<int, Ref<SkillButtonActor>> actors_;
};

// Prepares the standard buttons when a battle starts, and adds or removes buttons on request.
class SkillButtonActorBusiness final : public BaseSceneBusiness, public IUpdate {
protected:
    void OnStart() override;
    void OnEnd() override;
    void OnUpdate(float elapse) override { player_->Update(elapse); }

private:
    void OnButtonRequest(const SkillButtonCreateInfo& info);
    SkillButtonManager* player_ = nullptr;
};
