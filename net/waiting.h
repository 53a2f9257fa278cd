#pragma once

// Keeps the LoadingPanel over the screen while the player waits for a server, the platform or the device.
// Everything that waits has its own Waiting, so that it can't end another's; it ends with its owner at the
// latest.
class Waiting {
public:
    Waiting() = default;
    Waiting(const Waiting&) = delete;
    ~Waiting() { End(); }

    void Begin();   // may be repeated: the panel may have closed with its scene
    void End();
    static void EndAll();   // when the player goes on or is asked what to do
};
