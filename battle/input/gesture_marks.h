#pragma once
#include "base/timer.h"
#include "battle/actors/character_controller.h"
#include "core/settings/setting_types.h"

// The five gestures that can stand over enemies, so that the player chooses one by a swipe.
class HeroGestureIndicatorMgr : public TDataSingleton<HeroGestureIndicatorMgr> {
public:
    EGestureType GetFirstInGesture();   // that nobody has; EGT_None: all are taken
    void SetGesture(EGestureType gesture) { std::erase(taken_, gesture); }   // is free again

protected:
    void OnUnload() override { taken_.clear(); }

private:
    std::vector<EGestureType> taken_;
};

// Gives an enemy hero one of them when he comes into view. He keeps it until he has been away for two
// minutes.
class HeroGestureIndicatorDistributionController final : public DynamicCharacterController,
                                                         public IVisibleEvent,
                                                         public IScreenVisibleEvent {
public:
    static constexpr int recycleTime = 120'000;   // milliseconds

private:
    void OnInit() override { SetOptimize(OptimizeType::None); }
    void OnDeInit() override { GiveBack(); }
    void OnEnable() override;
    void OnDisabled() override { GiveBack(); }

    void OnLockModeChange(ETargetLockType mode, ETargetLockType);
    void OnVisibleChange(bool, bool) override { Refresh(); }
    void OnScreenVisibleChange(bool, bool) override { Refresh(); }
    void Refresh();
    void GiveBack(int = 0);

    Subscriptions seeing_;
    Ref<ITimer> timer_;   // he is away
};
