#pragma once
#include "battle/input/skill_input.h"

// Shown on and around a skill's button while the player aims.
class SkillUI : public Object {
public:
    static Ref<SkillUI> Create(SkillInput& input);   // null if nothing is shown
    explicit SkillUI(SkillInput& input) : input_(input) {}

    virtual void Show();
    virtual void Update() {}   // called every frame while visible
    virtual void Hide() {}

protected:
    SkillInput& input_;
};
