#pragma once

// Somebody waits for a server, the platform or the device, and the player with him: the LoadingPanel covers
// the screen while anybody waits. Whoever does has one of these, so that nobody ends the wait of another; it
// ends with its owner at the latest.
class Waiting {
public:
    Waiting() = default;
    Waiting(const Waiting&) = delete;
    ~Waiting() { End(); }

    void Begin();   // or goes on: the panel may have gone with its scene
    void End();
    static void EndAll();   // the player goes on, or is asked what to do
};
