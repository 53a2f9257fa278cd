#pragma once
#include "base/object.h"

class RectObject;
class SceneObject;

// A behaviour that sits on a scene object. Its object owns it; whoever else holds one sees it become false
// when it is destroyed, and may still call it until the end of that frame.
//
// The On… functions are called by the engine. An error that leaves one is logged, and the frame goes on.
class Component : public Object {
public:
    SceneObject& Owner() const;
    RectObject& OwnerRect() const;   // of a component that only stands on objects with a rectangle

    // Disabled components take no steps; their object may be active all the same.
    bool Enabled() const { return enabled_; }
    void SetEnabled(bool enabled);
    bool ActiveAndEnabled() const;

    virtual void OnCreated() {}   // while it is being created: its object and the components before it exist
    virtual void OnEnabled() {}   // it and its object are active from now on, or no longer
    virtual void OnDisabled() {}
    virtual void OnStart() {}   // once, before its first frame
    virtual void OnUpdate() {}
    virtual void OnLateUpdate() {}    // after everybody's update
    virtual void OnFixedUpdate() {}   // at a fixed rate of game time
    virtual void OnPause(bool) {}     // the application went to the background, or came back
    virtual void OnQuit() {}
    virtual void OnDestroyed() {}   // drop what refers back to it

    virtual void OnRectChanged() {}      // the rectangle's size is another than before
    virtual void OnParentChanging() {}   // its object or one above it is about to move in the tree
    virtual void OnParentChanged() {}
    virtual void OnChildrenChanged() {}
    virtual void OnAnimated() {}   // an animation wrote its fields

private:
    friend class SceneObject;
    friend class Engine;
    enum Step : std::uint8_t { Update = 1, LateUpdate = 2, FixedUpdate = 4, Application = 8 };
    template <class T> static constexpr std::uint8_t StepsOf() {
        using Hook = void (Component::*)();
        return (std::is_same_v<decltype(&T::OnUpdate), Hook> ? 0 : Update) |
               (std::is_same_v<decltype(&T::OnLateUpdate), Hook> ? 0 : LateUpdate) |
               (std::is_same_v<decltype(&T::OnFixedUpdate), Hook> ? 0 : FixedUpdate) |
               (std::is_same_v<decltype(&T::OnQuit), Hook> &&
                        std::is_same_v<decltype(&T::OnPause), void (Component::*)(bool)>
                    ? 0
                    : Application);
    }
    void Tell(void (Component::*hook)());
    void CheckActive();

    SceneObject* owner_ = nullptr;
    std::uint8_t steps_ = 0;
    bool enabled_ = true;
    bool active_ = false;   // what OnEnabled and OnDisabled last said
    bool started_ = false;
};
