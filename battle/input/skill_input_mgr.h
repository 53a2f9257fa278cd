#pragma once
#include "battle/input/skill_input.h"

// The inputs of all visible skill buttons, and the one that the player currently aims with.
class SkillInputMgr : public TSingleton<SkillInputMgr> {
public:
    SkillInputMgr();

    // Creates an input for the skill, according to the player's settings; create a new one when they change.
    // Returns null and logs an error if the skill can't be aimed.
    Ref<SkillInput> CreateSkillInput(const HeroSkillModel& skill);
    void RecycleSkillInput(const Ref<SkillInput>& input);   // called when its button no longer needs it

    PlayerAim& Aim() { return aim_; }
    SkillInput* CurrentSkillInput() const { return static_cast<SkillInput*>(aim_.Skill()); }   // being aimed
    void SetCurrentSkillInput(SkillInput* input) { aim_.SetSkill(input); }
    void DropAim();   // and all that is pressed beside it; to tell others, raise BATTLE_KEY_CANCEL_SKILL
    TSimpleNotifier<bool> CurrentSkillChange;   // toggled whenever the current input changes

    Weak<SkillInput> DragInSkill;   // being dragged onto an enemy's portrait, to cast it at that enemy

    SkillInput* FindSkillByID(int rootID) const;   // null if no button has it
    SkillInput* FindSkillType(SkillType type) const;

    // Keys and sticks go to all inputs. Clicks outside the buttons only matter to players with a mouse: if
    // they don't cast or drop an aim, they attack the actor there, and right clicks on the ground send the
    // hero there.
    bool OnKey(KeyboardEvent::KeyCode keyCode, KeyboardEvent::KeyEvent keyEvent);
    bool OnGamepadJoystick(GamepadEvent::PadJoystickIndex index, const Vector2& axis, float angle);
    bool OnGesture(const Gesture& gesture);

    void Update();   // called every frame
    void Dispose() override;

private:
    template <class Tell> bool NotifyAll(Tell tell);
    template <class Is> SkillInput* Find(Is is) const;
    bool Order(const Gesture& click);   // to attack or walk; false if nothing is ordered

    std::vector<Ref<SkillInput>> skillInputs_;
    PlayerAim aim_;
    Weak<SkillInput> clickedFor_;   // was aimed when the left button was pressed on the battlefield
};
