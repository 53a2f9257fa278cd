#pragma once
#include "base/timer.h"
#include "battle/actors/character_controller.h"
#include "core/settings/setting_types.h"

// The five gesture icons shown above enemies; the player targets an enemy by making its gesture.
class HeroGestureIndicatorMgr : public TDataSingleton<HeroGestureIndicatorMgr> {
public:
    EGestureType GetFirstInGesture();   // takes a free gesture; EGT_None if all are taken
    void SetGesture(EGestureType gesture) { std::erase(taken_, gesture); }   // frees the gesture

protected:
    void OnUnload() override { taken_.clear(); }

private:
    std::vector<EGestureType> taken_;
};

// Assigns a gesture to an enemy hero who comes into view. The hero keeps it until out of view for two
// minutes.
class HeroGestureIndicatorDistributionController final : public DynamicCharacterController,
                                                         public IVisibleEvent,
                                                         public IScreenVisibleEvent {
public:
    static constexpr int recycleAfterMs = 120'000;

private:
    void OnInit() override { SetOptimize(OptimizeType::None); }
    void OnDeInit() override { GiveBack(); }
    void OnEnable() override;
    void OnDisabled() override { GiveBack(); }

    void OnSettings();
    void OnVisibleChange(bool, bool) override { Refresh(); }
    void OnScreenVisibleChange(bool, bool) override { Refresh(); }
    void Refresh();
    void GiveBack();

    Subscriptions visibilityListening_;
    Ref<ITimer> timer_;   // runs while the hero is out of view
};
