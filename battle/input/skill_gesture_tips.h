#pragma once
#include "battle/input/skill_input.h"
#include "core/app/universe_parts.h"

struct SkillGestureArgs {            // ELE_SKILLGESTUREEX_TIPS: an input has got or lost its skill
    SkillInput* context = nullptr;   // null: lost its skill
};

struct SkillGestureFingerArgs {   // ELE_SKILLGESTUREEX_FINGER_DOWN, _MOVE, _UP
    const Gesture& gesture;
    bool bUI = false;
    SkillInput* context = nullptr;
};

struct SkillGestureExTipsArgs {   // BATTLE_GESTURE_TIP_OPEN
    Vector2 m_position;           // screen position
    Ref<HeroSkillModel> m_skill;
    int delayMs = 0;   // until the description opens
};

// Opens a skill's description when a finger rests on its button. Lifting the finger then closes it without
// casting.
class SkillGestureExTips final : public BaseSceneBusiness, public IUpdate {
public:
    static constexpr float FailureDistance = 30;   // maximum movement of the finger, in pixels

protected:
    void OnStart() override;
    void OnEnd() override;
    void OnUpdate(float elapse) override;

private:
    void OnSkillFingerDown(const SkillGestureFingerArgs& args);
    void OnSkillFingerMove(const SkillGestureFingerArgs& args);
    void OnSkillFingerUp();
    void Stop();

    enum class Hold { None, Timing, Open } hold_ = Hold::None;
    Weak<SkillInput> context_;
    Vector2 start_;
    float left_ = 0;   // seconds until the description opens
};
