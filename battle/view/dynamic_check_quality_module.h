#pragma once
#include "core/app/universe_parts.h"

// Watches the frame rate of a battle. If it stays low, asks whether to lower the graphics quality by one
// level, as soon as the player's hero is dead or the player has seen the result. A player who doesn't agree
// isn't asked in the next battle.
class DynamicCheckQualityModule : public BaseSceneBusiness, public IUpdate {
public:
    // One sample per second, since the battle began or the quality was lowered.
    struct Samples {
        float totalFPS = 0;
        int count = 0, upTo10 = 0, from11To18 = 0;
    };

    // Lowers the quality by one level, and stops what only good devices draw in this battle.
    static void DegradeAppQuality();

    const Samples& Sampled() const { return samples_; }
    float AvgFps() const { return samples_.totalFPS / float(samples_.count); }
    void ResetAvgFpsParam() { samples_ = {}; }

    void OnStart() override;
    void OnEnd() override;   // also when the player leaves the battle
    void OnUpdate(float elapse) override;

private:
    void OnInsStart();
    void OnInsEnd();
    void Ask(int seconds);
    void Watch(int fps, float elapse);
    void Sample(int fps, float elapse);

    bool started_ = false, ended_ = false, isWatching_ = true, isStuttering_ = false, isAsking_ = false;
    float low_ = 0, lowInARow_ = 0;   // seconds at a low frame rate, in total and in a row
    float nextSample_ = 0;
    Samples samples_;
};
