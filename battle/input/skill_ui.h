#pragma once
#include "battle/input/skill_input.h"

// What shows up on a skill's button, and around it, while the player aims.
class SkillUI : public Object {
public:
    static Ref<SkillUI> Create(SkillInput& input);   // none: nothing does
    explicit SkillUI(SkillInput& input) : input_(input) {}

    virtual void Show();
    virtual void Update() {}   // each frame while it is shown
    virtual void Hide() {}

protected:
    SkillInput& input_;
};
