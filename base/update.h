#pragma once

// The steps that a part of a running universe, or a controller of an actor, takes part in if it implements
// them.
struct IUpdate {
    virtual void OnUpdate(float elapse) = 0;   // each frame; in seconds

protected:
    ~IUpdate() = default;
};
struct ILateUpdate {
    virtual void LateUpdate() = 0;   // after everybody's update

protected:
    ~ILateUpdate() = default;
};
