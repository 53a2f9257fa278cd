#pragma once
#include "battle/events/actor_args.h"
#include "battle/input/skill_input.h"

// Tells where the player points a skill, and casts it there; PlayerAim decides when. It exists as long as its
// SkillInput has that skill.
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
    virtual void Update() {}                // called every frame while the player aims
    void OnHide() { SetTarget(nullptr); }   // called when aiming ends
    void ContinueAttack();                  // called repeatedly while the attack key or button is held
    bool AttacksOnPress() const;            // when the button is touched, not released; keys always do
    virtual bool AttackAtPointer() { return false; }   // attacks the actor there; false if there is none
    bool NeedsAim() const;

protected:
    // The aim begins, by a touch of the button or by the skill's key.
    virtual void OnFingerDown(const Gesture&) { SmartSearchPreSelectTarget(); }
    virtual void OnCommandKeyDown() {}
    // Casts the skill where it points. Returns false if the aim waits for a click instead.
    virtual bool OnFingerUp(const Gesture&, bool /*onButton*/) { return OnCommandTriggerSkill(); }
    virtual bool OnCommandKeyUp() { return true; }
    bool OnCommandTriggerSkill();   // casts it without an aim; true
    virtual bool OnFingerSwipe(const Gesture&) { return false; }
    virtual bool CastsOnKeyUp() const { return false; }     // else when the key is pressed, without an aim
    virtual bool AimsUntilClick() const { return false; }   // whether the key is held or not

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
    void SmartTriggerSkill();
    void CancelForNoTarget();   // cancels, and tells the player why
    static void NotifyGuide(EGestureType gesture);

    bool IsAuxiliary() const;              // a button next to the attack button
    void Attack(const ActorRef& target);   // with the basic attack
    // For PlayerAim, which may call the method later: then it does nothing if the skill can't be used any
    // more.
    template <class Method, class... Args> auto InTurn(Method method, Args... args) {
        return [=, input = Ref<SkillInput>(&input_), self = Ref(this)] {
            using Result = decltype((self.get()->*method)(args...));
            return input->Enable() && input->Caster() ? (self.get()->*method)(args...) : Result();
        };
    }
    ActorRef target_;

private:
    bool IsPlacedAtHero() const;
    void OnFingerUpBy(int skillID);
    void OnTriggerSkill();
    void TriggerSkillKillBoss();

    SkillInput& input_;
    const Ref<HeroSkillModel> skill_;
};
