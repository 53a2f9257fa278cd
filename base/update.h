#pragma once

// Steps of a running universe. One of its parts, or an actor's controller, takes part in a step by
// implementing it.
struct IUpdate {
    virtual void OnUpdate(float elapse) = 0;   // every frame; in seconds

protected:
    ~IUpdate() = default;
};

struct ILateUpdate {
    virtual void LateUpdate() = 0;   // after all OnUpdate() calls

protected:
    ~ILateUpdate() = default;
};
