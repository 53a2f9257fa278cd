#pragma once
#include "battle/input/skill_input.h"
#include "core/app/universe_parts.h"

struct SkillGestureArgs {            // ELE_SKILLGESTUREEX_TIPS: an input has got a skill, or lost it
    SkillInput* context = nullptr;   // null: lost
};
struct SkillGestureFingerArgs {   // ELE_SKILLGESTUREEX_FINGER_DOWN, _MOVE, _UP: on a skill's button
    const Gesture& gesture;
    bool bUI = false;
    SkillInput* context = nullptr;
};
struct SkillGestureExTipsArgs {   // BATTLE_GESTURE_TIP_OPEN
    Vector2 m_position;           // on the screen
    Ref<HeroSkillModel> m_skill;
};

// A finger that rests on a skill's button opens the skill's description. Lifting it closes that again, and
// doesn't cast.
class SkillGestureExTips final : public BaseSceneBusiness, public IUpdate {
public:
    static constexpr float FailureDistance = 30;   // pixels that the finger may move

protected:
    void OnStart() override;
    void OnEnd() override;
    void OnUpdate(float elapse) override;

private:
    void OnSkillFingerDown(const SkillGestureFingerArgs& args);
    void OnSkillFingerMove(const SkillGestureFingerArgs& args);
    void OnSkillFingerUp(const SkillGestureFingerArgs& args);
    void Stop();

    enum class Hold { None, Timing, Open } hold_ = Hold::None;
    Weak<SkillInput> context_;
    Vector2 start_;
    float left_ = 0;   // seconds until the tip opens
};
