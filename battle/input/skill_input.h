#pragma once
#include "battle/actors/skills/hero_skill_model.h"
#include "battle/input/player_aim.h"
#include "core/app/gamepad_event.h"
#include "core/app/keyboard_event.h"
#include "core/ui/touch/joystick.h"
#include "core/ui/ui_events.h"

class SkillGesture;
class SkillIndicator;
class SkillUI;
struct SkillInputKind;

// The aim of a skill. Its gesture writes it; the indicator and the cast read it.
struct SkillInputData {
    Vector2 Axis;      // joystick position, rotated to match the map; length up to 1
    float Angle = 0;   // joystick angle in degrees, rotated to match the map
    ActorRef Target;
    Vector3 Direction;   // in world space, like Position
    Vector3 Position;
    int FingerID = 0;        // the finger that pressed the button
    Vector2 TouchPosition;   // where it was pressed, on the screen
};

// The parts of a skill's button that aiming needs.
class SkillButtonView {
public:
    virtual GameUI::UIComponent* Root() const = 0;
    virtual GameUI::Joystick* Joystick() const = 0;   // null if the button has none
    virtual void ShowJoystick(const Vector2& touchPosition, int finger) = 0;
    virtual void HideJoystick() = 0;
    virtual void Show(bool show) = 0;

protected:
    ~SkillButtonView() = default;
};

// The target of a cast, as sent to the server.
struct SkillAim {
    int target = 0;   // 0: none
    Vector3 place;    // a position, or a direction of length 1
};

enum class SkillInputEnableEnum { DEFAULT_ENABLE, TIER_DISPLAY_ENABLE };

// The input of a skill's button: shows the aim, and tells the battle server to cast. PlayerAim decides when
// the skill is aimed and cast, its SkillGesture where. SkillInputMgr creates an input for a skill:
//
//     Ref<SkillInput> input = SkillInputMgr::Instance().CreateSkillInput(skill);
//     input->View = &buttonModel;   // a SkillButtonView
//     input->SetContext(&skill);
//     input->OnGesture(gesture, true);   // for all gestures on the button
//     input->OnFingerDragIn(drag);
class SkillInput final : public AimedSkill {
public:
    explicit SkillInput(const SkillInputKind& kind);

    const SkillInputKind& Kind;
    ListenerRef<SkillButtonView> View;
    SkillInputData Data;

    HeroSkillModel* Context() const { return context_.get(); }   // null if there is none yet
    void SetContext(HeroSkillModel* skill);
    DynamicCharacter* Caster() const;   // also null if the caster has left the battle

    // Enabled if no type has disabled it.
    bool Enable() const override { return enable_; }
    void SetEnable(bool value, SkillInputEnableEnum type = SkillInputEnableEnum::DEFAULT_ENABLE);
    bool Show() const;   // the player is aiming it
    void SetShow(bool show);

    void TriggerSkill();                   // casts as aimed in Data, and ends the aim
    std::optional<SkillAim> Aim() const;   // empty if there is no valid target
    void CancelSkill();
    void Raise(ActorSkillInputArgs::SkillInputEventType type) const;   // notifies the caster and the panels
    void Update();   // called every frame while the player aims
    void Clear();    // removes the skill and resets all types of SetEnable

    // Returns true if the gesture was used. onButton: the finger went down on the skill's button.
    bool OnGesture(const Gesture& gesture, bool onButton);
    bool OnFingerDragIn(const GameUI::GestureDragIn& drag);
    bool OnKey(KeyboardEvent::KeyCode keyCode, KeyboardEvent::KeyEvent keyEvent);
    bool OnGamepadJoystick(GamepadEvent::PadJoystickIndex index, const Vector2& axis, float angle);
    int attackFinger = -1;    // the finger that holds the attack button; -1: none
    bool IsAttackHeld();      // to be called every frame, as the button may not notice that it is lifted
    void ContinueAttack();    // called repeatedly while the attack key or button is held
    bool AttackAtPointer();   // attacks the actor there; false if there is none

    bool IsCovered() const;   // another window covers its button

    SkillIndicator* Indicator() const { return indicator_.get(); }   // null without a skill

    void Send(const SkillAim& aim) const;   // casts at `aim`, regardless of Data

private:
    ~SkillInput() override;
    bool NeedsAim() const override;
    void OnAim(bool isAimed) override;
    void HideParts();
    template <class Do> bool CallGesture(Do use);

    Ref<HeroSkillModel> context_;
    std::map<SkillInputEnableEnum, bool> enabledBy_;
    bool enable_ = false;
    bool wasCovered_ = false;   // IsCovered() when aiming started
    Ref<SkillUI> ui_;
    Ref<SkillGesture> gesture_;
    Ref<SkillIndicator> indicator_;
};
