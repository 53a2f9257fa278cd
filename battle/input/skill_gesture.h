#pragma once
#include "battle/events/actor_args.h"
#include "battle/input/skill_input.h"

// Turns the player's input on a skill's button into an aim, and decides whether to cast. It exists as long as
// its SkillInput has that skill.
//
// This base class smart-casts: pressing finds the best target, releasing casts at it.
class SkillGesture : public Object {
public:
    explicit SkillGesture(SkillInput& input);
    ~SkillGesture() override { SetTarget(nullptr); }
    static Ref<SkillGesture> Create(SkillInput& input);   // null if the skill takes no input

    // Returns true if it has used the gesture. onButton: the finger went down on the skill's button.
    virtual bool OnGesture(const Gesture& gesture, bool onButton);
    virtual bool OnFingerDragIn(const GameUI::GestureDragIn&) { return false; }
    bool OnKey(KeyboardEvent::KeyCode keyCode, KeyboardEvent::KeyEvent keyEvent);
    virtual bool OnGamepadJoystick(GamepadEvent::PadJoystickIndex, const Vector2&, float) { return false; }
    virtual void Update() {}   // called every frame while the player aims
    void OnHide();             // called when aiming ends
    // If the player has tapped the skill's key, but not released it yet, this casts as the release would.
    bool FinishTap();
    void ContinueAttack();         // called repeatedly while the attack key or button is held
    bool AttacksOnPress() const;   // when the button is touched, not released; keys always do
    virtual bool AttackAtPointer() { return false; }   // attacks the actor there; false if there is none

protected:
    virtual bool OnFingerDown(const Gesture& gesture, bool onButton);
    virtual bool OnFingerUp(const Gesture& gesture, bool onButton);
    virtual bool OnFingerSwipe(const Gesture&) { return false; }
    // For the skill's key. OnCommandTriggerSkill is for the recall key, which casts when pressed.
    virtual void OnCommandKeyDown() {}
    virtual void OnCommandKeyUp() { SmartTriggerSkill(); }
    virtual bool CastsOnKeyUp() const { return true; }
    virtual void OnCommandTriggerSkill() { SmartTriggerSkill(); }

    HeroSkillModel& Skill() const { return *skill_; }
    const SkillModel& Model() const { return skill_->Model(); }
    DynamicCharacter& Caster() const { return *skill_->Context(); }
    SkillInputData& Data() const { return input_.Data; }
    SkillInput& Input() const { return input_; }

    // ---- Finding a target; it becomes the caster's PreSelectTarget
    void RaiseEventSearchTarget(SearchType type);
    void OnSearchEnemy();
    void SmartSearchPreSelectTarget();   // also aims at the target
    bool IsSuitableTarget(const DynamicCharacter* target) const;
    void SetTarget(const ActorRef& target);   // marks the target while the skill is aimed at it

    // ---- Aiming
    void SetData(const Vector3& point);
    void SetData(const DynamicCharacter& target);
    void SetAxis(const Vector2& axis, float angle);
    Vector3 DirDataNormalized(const Vector3& point) const;   // direction from the caster on the ground

    // ---- Casting
    void TriggerSkill(const ActorRef& target);
    bool SmartTriggerSkill();   // false if nothing was cast
    void CancelForNoTarget();   // cancels, and tells the player why
    static void NotifyGuide(EGestureType gesture);

    bool IsAuxiliary() const;   // a button next to the attack button
    ActorRef target_;
    // The key or mouse button that drops the aim was pressed. Whatever is released next drops it.
    bool isDropping_ = false;

private:
    bool Drop();   // false if the player isn't dropping the aim
    bool IsPlacedAtHero() const;
    bool OnFingerUpBy(int skillID);
    void OnTriggerSkill();
    bool TriggerSkillKillBoss();

    std::optional<double> keyDownAt_;   // in seconds; empty if the skill's key isn't held
    SkillInput& input_;
    const Ref<HeroSkillModel> skill_;
};
