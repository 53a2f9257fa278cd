#pragma once
#include "base/game_time.h"
#include "base/notifier.h"
#include "base/singleton.h"
#include "core/app/universe_parts.h"

// Playback position of a battle that is watched with a delay. The messages of a frame wait until it is
// reached.
class Timeline : public TDataSingleton<Timeline> {
public:
    TSimpleNotifier<int> FrameNotifier;
    int FeatureFrame = 0;   // the last frame that may be shown now
    int Percentage = 0;     // progress of a download, for loading screens
    bool Done() const { return Percentage > 0; }
    void Clear() { Percentage = 0; }

    int Frame() const { return FrameNotifier.Value(); }

    std::int64_t Time() const {   // milliseconds
        return std::int64_t(Frame()) * VirtualTime::ONE_FRAME_TIME;
    }

    void Tick() {
        if (Frame() < FeatureFrame) FrameNotifier.SetValue(Frame() + 1);
    }

protected:
    void OnLoad() override {
        FrameNotifier.SetValue(0);
        FeatureFrame = 0;
    }

    void OnUnload() override {
        Clear();
        FrameNotifier.RemoveAllListener();
    }
};

// Advances the timeline, slightly slower than real time, once the battle is visible and unless the player
// pauses it.
class TimelineBusiness final : public BaseSceneBusiness, public IUpdate {
    void OnStart() override;
    void OnUpdate(float elapse) override;
    void OnInsStart() { hasStarted_ = true; }
    void OnPause(bool pause) { isPause_ = pause; }

    bool hasStarted_ = false, isPause_ = false;
    float time_ = 0;   // seconds since the last frame
};
