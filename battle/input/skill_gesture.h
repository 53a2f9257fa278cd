#pragma once
#include "battle/events/actor_args.h"
#include "battle/input/skill_input.h"

// Makes an aim of what the player does on a skill's button, and decides whether the skill is cast. It lives
// as long as its input has that skill.
//
// By itself it casts smartly: a press finds the best target, and the release casts at it.
class SkillGesture : public Object {
public:
    explicit SkillGesture(SkillInput& input);
    ~SkillGesture() override { SetTarget(nullptr); }
    static Ref<SkillGesture> Create(SkillInput& input);   // none: the skill takes no gestures

    // True: it was used. `onButton`: the finger went down on the skill's button.
    virtual bool OnGesture(const Gesture& gesture, bool onButton);
    virtual bool OnFingerDragIn(const GameUI::GestureDragIn&) { return false; }
    bool OnKey(KeyboardEvent::KeyCode keyCode, KeyboardEvent::KeyEvent keyEvent);
    virtual bool OnGamepadJoystick(GamepadEvent::PadJoystickIndex, const Vector2&, float) { return false; }
    virtual void Update() {}                           // each frame while the player aims
    void OnHide() { SetTarget(nullptr); }              // he aims no longer
    void AttackOn();                                   // the key of the attack is still held
    virtual bool AttackAtPointer() { return false; }   // who stands there; false: nobody

protected:
    virtual bool OnFingerDown(const Gesture& gesture, bool onButton);
    virtual bool OnFingerUp(const Gesture& gesture, bool onButton);
    virtual bool OnFingerSwipe(const Gesture&) { return false; }
    // The skill's key; and that of the way home, which casts when it is pressed.
    virtual void OnCommandKeyDown() {}
    virtual void OnCommandKeyUp() { SmartTriggerSkill(); }
    virtual void OnCommandTriggerSkill() { SmartTriggerSkill(); }

    HeroSkillModel& Skill() const { return *skill_; }
    const SkillModel& Model() const { return skill_->Model(); }
    DynamicCharacter& Caster() const { return *skill_->Context(); }
    SkillInputData& Data() const { return input_.Data; }
    SkillInput& Input() const { return input_; }

    // ---- Finding a target, which is the caster's PreSelectTarget then
    void RaiseEventSearchTarget(SearchType type);
    void OnSearchEnemy();
    void SmartSearchPreSelectTarget();   // and aims at it
    bool IsSuitableTarget(const DynamicCharacter* target) const;
    void SetTarget(const ActorRef& target);   // who is marked while the skill is aimed at him

    // ---- Aiming
    void SetData(const Vector3& point);
    void SetData(const DynamicCharacter& target);
    void SetAxis(const Vector2& axis, float angle);
    Vector3 DirDataNormalized(const Vector3& point) const;   // from the caster, on the ground

    // ---- Casting
    void TriggerSkill(const ActorRef& target);
    bool SmartTriggerSkill();                      // false: nothing was cast
    void NoTarget();                               // it is cancelled, and the player told why
    static void TellGuide(EGestureType gesture);   // which gesture a beginner has made

    bool AttacksAtOnce() const;   // with the press, not the release
    ActorRef target_;

private:
    bool IsPutDown() const;
    bool IsAuxiliary() const;
    bool OnFingerUpBy(int skillID);
    void OnTriggerSkill();
    bool TriggerSkillKillBoss();

    SkillInput& input_;
    const Ref<HeroSkillModel> skill_;
};
