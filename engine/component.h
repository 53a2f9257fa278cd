#pragma once
#include "base/fields.h"

class RectObject;
class SceneObject;

// A behavior of a scene object, which owns it. When it is destroyed, all other references to it become false,
// but may still be called until the end of that frame.
//
// The engine calls the When… and Every… functions. An exception from one of them is logged, and the frame
// goes on.
class Component : public Object {
public:
    SceneObject& Owner() const;
    RectObject& OwnerRect() const;   // for components that are only used on objects with a rectangle

    // Disabled components aren't updated, even if their object is active.
    bool Enabled() const { return enabled_; }
    void SetEnabled(bool enabled);
    bool ActiveAndEnabled() const;

    // Called during creation: its object and the components before it already exist.
    virtual void WhenCreated() {}
    virtual void WhenEnabled() {}   // it and its object are active now; WhenDisabled: no longer
    virtual void WhenDisabled() {}
    virtual void WhenStarted() {}   // once, before its first frame
    virtual void EveryFrame() {}
    virtual void EveryFrameLate() {}   // after all EveryFrame calls
    virtual void EveryFixedStep() {}   // at a fixed rate of game time
    virtual void WhenPaused(bool) {}   // the application goes to the background, or comes back
    virtual void WhenQuitting() {}
    virtual void WhenDestroyed() {}   // must drop whatever refers back to it

    virtual void WhenResized() {}          // its rectangle has a new size
    virtual void WhenParentChanging() {}   // its object, or one above it, is about to move in the tree
    virtual void WhenParentChanged() {}
    virtual void WhenChildrenChanged() {}
    virtual void WhenAnimated() {}   // an animation has changed its fields

    // The steps that a class takes part in: those whose functions it overrides.
    enum Step : std::uint8_t { Update = 1, LateUpdate = 2, FixedUpdate = 4, Application = 8 };

    template <class T> static constexpr std::uint8_t StepsOf() {
        using Hook = void (Component::*)();
        return (std::is_same_v<decltype(&T::EveryFrame), Hook> ? 0 : Update) |
               (std::is_same_v<decltype(&T::EveryFrameLate), Hook> ? 0 : LateUpdate) |
               (std::is_same_v<decltype(&T::EveryFixedStep), Hook> ? 0 : FixedUpdate) |
               (std::is_same_v<decltype(&T::WhenQuitting), Hook> &&
                        std::is_same_v<decltype(&T::WhenPaused), void (Component::*)(bool)>
                    ? 0
                    : Application);
    }

private:
    friend class SceneObject;
    friend class Engine;
    void Tell(void (Component::*hook)());
    void CheckActive();

    SceneObject* owner_ = nullptr;
    std::uint8_t steps_ = 0;
    bool enabled_ = true;
    bool active_ = false;   // whether WhenEnabled or WhenDisabled was called last
    bool started_ = false;
};
