#pragma once
#include "battle/input/skill_input.h"

// The inputs of all visible skill buttons, and the one that the player currently aims with.
class SkillInputMgr : public TSingleton<SkillInputMgr> {
public:
    // Creates an input for the skill, according to the player's settings; create a new one when they change.
    // Returns null and logs an error if the skill can't be aimed.
    Ref<SkillInput> CreateSkillInput(const HeroSkillModel& skill, CoreUtil& core);
    void RecycleSkillInput(const Ref<SkillInput>& input);   // called when its button no longer needs it

    SkillInput* CurrentSkillInput() const { return current_ ? current_.get() : nullptr; }
    void SetCurrentSkillInput(SkillInput* input);
    TSimpleNotifier<bool> CurrentSkillChange;   // toggled whenever the current input changes

    Weak<SkillInput> DragInSkill;   // being dragged onto an enemy's portrait, to cast it at that enemy

    SkillInput* FindSkillByID(int rootID) const;   // null if no button has it
    SkillInput* FindSkillType(SkillType type) const;

    // Keys and sticks go to all inputs. Touches and clicks outside the buttons only matter when aiming by
    // clicks: they go to the current input. Without one, they attack the actor there; on the ground, right
    // clicks send the hero there.
    bool OnKey(KeyboardEvent::KeyCode keyCode, KeyboardEvent::KeyEvent keyEvent);
    bool OnGamepadJoystick(GamepadEvent::PadJoystickIndex index, const Vector2& axis, float angle);
    bool OnGesture(const Gesture& gesture);

    void Update();   // called every frame
    void Dispose() override;

private:
    template <class Tell> bool NotifyAll(Tell tell);
    template <class Is> SkillInput* Find(Is is) const;
    std::vector<Ref<SkillInput>> skillInputs_;
    Weak<SkillInput> current_;
};
