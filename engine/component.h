#pragma once
#include "base/fields.h"

class RectObject;
class SceneObject;

// A behaviour that sits on a scene object. Its object owns it; whoever else holds one sees it become false
// when it is destroyed, and may still call it until the end of that frame.
//
// The When… and Every… functions are called by the engine. An error that leaves one is logged, and the frame
// goes on.
class Component : public Object {
public:
    SceneObject& Owner() const;
    RectObject& OwnerRect() const;   // of a component that only stands on objects with a rectangle

    // Disabled components take no steps; their object may be active all the same.
    bool Enabled() const { return enabled_; }
    void SetEnabled(bool enabled);
    bool ActiveAndEnabled() const;

    // Called while it is being made: its object is there, and the components before it.
    virtual void WhenCreated() {}
    virtual void WhenEnabled() {}   // it and its object are active from now on, or no longer
    virtual void WhenDisabled() {}
    virtual void WhenStarted() {}   // once, before its first frame
    virtual void EveryFrame() {}
    virtual void EveryFrameLate() {}   // after everybody's update
    virtual void EveryFixedStep() {}   // at a fixed rate of game time
    virtual void WhenPaused(bool) {}   // the application went to the background, or came back
    virtual void WhenQuitting() {}
    virtual void WhenDestroyed() {}   // drop what refers back to it

    virtual void WhenResized() {}          // the rectangle's size is another than before
    virtual void WhenParentChanging() {}   // its object or one above it is about to move in the tree
    virtual void WhenParentChanged() {}
    virtual void WhenChildrenChanged() {}
    virtual void WhenAnimated() {}   // an animation wrote its fields

    // Which of the steps above a class takes part in.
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
    bool active_ = false;   // what WhenEnabled and WhenDisabled last said
    bool started_ = false;
};
