#pragma once
#include "battle/scene/battle_scene_business.h"
#include "battle/scene/battle_ui_business.h"
#include "core/app/battle_scene_input.h"

// The spine of a battle that is only watched; notes each second how the sides stand.
class WatchBattleSceneBusiness final : public BaseBattleSceneBusiness {
    void OnStart() override;
    void OnEnd() override;
    void OnDispose() override;
    void UpdateStatisticsData(int);
};

class WatchBattleUIBusiness final : public BattleUIBusiness {
    void OnBattleEntered() override;
};

// Has the camera as the player had it after a look at another place by the minimap.
class WatchMinimapBusiness final : public BaseSceneBusiness {
    void OnStart() override;
    void OnFingerUp();
    void OnSetWatchCameraMode(eCameraMode mode);
    eCameraMode defaultMode_ = eCameraMode::FreeMode;
};

// Who watches sees less at once, and larger.
class BattleObSpecificBusiness final : public BaseSceneBusiness {
    void OnStart() override;
};

// W, A, S and D move the camera, - and = say how fast, and the digits choose whom it follows.
class BattleWatchKeyboardBusiness final : public BaseSceneBusiness, public IUpdate {
    void OnUpdate(float) override;
    std::size_t curIndex_ = 5;   // of the speeds
};

// Notes what heroes get, to be shown flying into their bags.
class BattleWatchBagSlotBusiness final : public BaseSceneBusiness {
    void OnStart() override;
    void OnNewItem(int id);
    void RemoveShown(int);
};
