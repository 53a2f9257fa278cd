#pragma once
#include "battle/actors/skills/hero_skill_model.h"
#include "core/app/gamepad_event.h"
#include "core/app/keyboard_event.h"
#include "core/ui/touch/joystick.h"
#include "core/ui/ui_events.h"

class CoreUtil;
class SkillGesture;
class SkillIndicator;
class SkillUI;
struct SkillInputKind;

// Where a skill goes. Its gesture writes it; what shows it, and the cast, read it.
struct SkillInputData {
    Vector2 Axis;      // of the stick, as the map lies: its length is up to 1
    float Angle = 0;   // of the stick, likewise, in degrees
    ActorRef Target;
    Vector3 Direction;   // in the world, like the next
    Vector3 Position;
    int FingerID = 0;        // that pressed the button,
    Vector2 TouchPosition;   // and where, on the screen
};

// What aiming needs of the skill's button.
class SkillButtonView {
public:
    virtual GameUI::UIComponent* Root() const = 0;
    virtual GameUI::Joystick* Joystick() const = 0;   // null: it has none
    virtual void ShowJoystick(const Vector2& touchPosition, int finger) = 0;
    virtual void HideJoystick() = 0;
    virtual void Show(bool show) = 0;

protected:
    ~SkillButtonView() = default;
};

// What the server is told of a cast.
struct SkillAim {
    int target = 0;   // 0: nobody
    Vector3 place;    // or a direction of length 1
};

enum class SkillInputEnableEnum { DEFAULT_ENABLE, TIER_DISPLAY_ENABLE };

// What stands behind the button of a skill: it gets all that fingers, keys and sticks do there, aims the
// skill, shows where it goes, and tells the battle server to cast it. SkillInputMgr makes one for a skill:
//
//     Ref<SkillInput> input = SkillInputMgr::Instance().CreateSkillInput(skill, core);
//     input->View = &buttonModel;   // a SkillButtonView
//     input->SetContext(&skill);
//     input->OnGesture(gesture, true);   // all that fingers do on the button
//     input->OnFingerDragIn(drag);
class SkillInput final : public Object {
public:
    SkillInput(const SkillInputKind& kind, CoreUtil& core);

    const SkillInputKind& Kind;
    ListenerRef<SkillButtonView> View;
    SkillInputData Data;

    HeroSkillModel* Context() const { return context_.get(); }   // null: it has none yet
    void SetContext(HeroSkillModel* skill);
    DynamicCharacter* Caster() const;   // null, too, once he has left

    // It can be used while everybody who has said something about it agrees.
    bool Enable() const { return enable_; }
    void SetEnable(bool value, SkillInputEnableEnum type = SkillInputEnableEnum::DEFAULT_ENABLE);
    bool Show() const { return show_; }   // the player aims
    void SetShow(bool show);

    void TriggerSkill();                   // casts it where Data says
    std::optional<SkillAim> Aim() const;   // none: there is nobody to cast it at
    void CancelSkill();
    void Raise(ActorSkillInputArgs::SkillInputEventType type) const;   // tells the caster, and the panels
    void Update();                                                     // each frame while the player aims
    void Clear();   // it has no skill any more, and nobody's opinion on whether it can be used

    // True: it was used. `onButton`: the finger went down on the skill's button.
    bool OnGesture(const Gesture& gesture, bool onButton);
    bool OnFingerDragIn(const GameUI::GestureDragIn& drag);
    bool OnKey(KeyboardEvent::KeyCode keyCode, KeyboardEvent::KeyEvent keyEvent);
    bool OnGamepadJoystick(GamepadEvent::PadJoystickIndex index, const Vector2& axis, float angle);
    void AttackOn();          // now and then while the key of the attack is held
    bool AttackAtPointer();   // who stands there; false: nobody

    SkillIndicator* Indicator() const { return indicator_.get(); }   // null without a skill

    void Send(const SkillAim& aim) const;   // casts it there, wherever the player aims

private:
    ~SkillInput() override;
    void HideParts();
    bool IsCovered() const;   // something else lies over its button
    void Close(int = 0);
    void StopClosing();
    template <class Do> bool Ask(Do use);

    const Ref<ITimerUtil> timers_;
    Ref<HeroSkillModel> context_;
    std::map<SkillInputEnableEnum, bool> dictEnable_;
    bool enable_ = false, show_ = false;
    bool wasCovered_ = false;   // as the player began to aim
    Ref<ITimer> closing_;       // it has cast
    Ref<SkillUI> ui_;
    Ref<SkillGesture> gesture_;
    Ref<SkillIndicator> indicator_;
};
