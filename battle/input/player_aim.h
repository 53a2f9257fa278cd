#pragma once
#include "base/object.h"
#include <functional>
#include <optional>
#include <vector>

// A skill as PlayerAim knows it.
class AimedSkill : public Object {
public:
    virtual bool Enable() const = 0;
    virtual bool NeedsAim() const = 0;
    virtual void OnAim(bool isAimed) = 0;   // the player begins to aim it, or has ended
};

// Which skill the player aims, and what becomes of the aim. It doesn't matter whether they do it with a key,
// a finger, the mouse or a gamepad.
//
// When a skill has just been pressed, nobody can know yet whether it is only tapped, or held to aim it. So
// what the player does within 0.2 s waits until that is clear, and is done then, in its order:
//
//     the player                           just pressed          later
//     releases the skill                   it is cast            it is cast *
//     presses another skill, to aim that   that waits            the aim is dropped
//     strikes, or uses what needs no aim   that waits            the aim stays
//     clicks left on the battlefield       that waits **         the skill is cast
//     clicks right on the battlefield      that waits **         the aim is dropped
//     presses X                            the aim is dropped    the aim is dropped
//
// The aim is also dropped when the skill can't be used any more, and when a window covers its button. So a
// tapped skill is cast before all that was pressed after it, and a held one only by its release or a click.
//
// *  After a click on the skill's button with the mouse, the aim stays open until the next click.
// ** Such a click attacks somebody, or sends the hero there.
class PlayerAim {
public:
    using Act = std::function<void()>;

    explicit PlayerAim(std::function<double()> clock) : clock_(std::move(clock)) {}   // in seconds

    // ---- What the player does
    void Press(AimedSkill& skill, const Act& begin);   // begin: points it for the first time
    void Release(AimedSkill& skill, const std::function<bool()>& cast);   // cast: false if the aim stays open
    void Do(const Act& act);   // what needs no release: a blow, a way, most skills without an aim
    void Drop();               // X: drops all that is pressed
    void Update();             // called every frame

    // ---- The aim
    AimedSkill* Skill() const { return skill_ ? skill_.get() : nullptr; }   // null: none
    void SetSkill(AimedSkill* skill);
    void End(const AimedSkill& skill);   // does nothing if it isn't pressed
    bool IsJustPressed() const;
    bool IsOpen() const { return Skill() && !pressedAt_; }

private:
    struct Waiting {
        Act act;
        const AimedSkill* released = nullptr;   // by this act
    };

    std::function<double()> clock_;
    Weak<AimedSkill> skill_;
    std::optional<double> pressedAt_;       // empty if its aim is open
    std::vector<Ref<AimedSkill>> beside_;   // need no aim, and are pressed while another skill is aimed
    std::vector<Waiting> waiting_;
};
