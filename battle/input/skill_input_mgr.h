#pragma once
#include "battle/input/skill_input.h"

// The inputs of all skill buttons that the player sees, and the one that he aims with.
class SkillInputMgr : public TSingleton<SkillInputMgr> {
public:
    // What aims the skill, as the player likes it best: ask for a new one when his choice changes. None, with
    // a line in the log: it can't be aimed.
    Ref<SkillInput> CreateSkillInput(const HeroSkillModel& skill, CoreUtil& core);
    void RecycleSkillInput(const Ref<SkillInput>& input);   // its button needs it no longer

    SkillInput* CurrentSkillInput() const { return current_ ? current_.get() : nullptr; }
    void SetCurrentSkillInput(SkillInput* input);
    TSimpleNotifier<bool> CurrentSkillChange;   // each change of it tells that the current one is another

    Weak<SkillInput> DragInSkill;   // is being dragged to the head of an enemy, who gets it then

    SkillInput* FindSkillByID(int rootID) const;   // null: no button has it; so the next
    SkillInput* FindSkillType(SkillType type) const;

    // All of them get keys and sticks. What fingers do beside the buttons counts only where skills are aimed
    // by clicks: it is for the current one; without one the second button of the mouse sends the hero there.
    bool OnKey(KeyboardEvent::KeyCode keyCode, KeyboardEvent::KeyEvent keyEvent);
    bool OnGamepadJoystick(GamepadEvent::PadJoystickIndex index, const Vector2& axis, float angle);
    bool OnGesture(const Gesture& gesture);

    void Update();   // each frame
    void Dispose() override;

private:
    template <class Tell> bool TellAll(Tell tell);
    template <class Is> SkillInput* Find(Is is) const;
    std::vector<Ref<SkillInput>> skillInputs_;
    Weak<SkillInput> current_;
};
