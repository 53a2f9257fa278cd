#pragma once
#include "battle/scene/battle_scene_business.h"
#include "battle/scene/battle_ui_business.h"
#include "battle/view/battle_camera_model.h"

// Runs a battle that is only watched; records both teams' statistics every second.
class WatchBattleSceneBusiness final : public BaseBattleSceneBusiness {
    void OnStart() override;
    void OnEnd() override;
    void OnDispose() override;
    void UpdateStatisticsData();
};

class WatchBattleUIBusiness final : public BattleUIBusiness {
    void OnBattleEntered() override;
};

// Restores the player's camera mode after looking at another place with the minimap.
class WatchMinimapBusiness final : public BaseSceneBusiness {
    void OnStart() override;
    void OnFingerUp();
    void OnSetWatchCameraMode(eCameraMode mode);
    eCameraMode defaultMode_ = eCameraMode::FreeMode;
};

// Narrows the camera's view for spectators, so that everything appears larger.
class BattleObSpecificBusiness final : public BaseSceneBusiness {
    void OnStart() override;
};

// W, A, S and D move the camera, - and = change its speed, and the digits select the hero to follow.
class BattleWatchKeyboardBusiness final : public BaseSceneBusiness, public IUpdate {
    void OnUpdate(float) override;
    std::size_t curIndex_ = 5;   // current speed
};

// Records new items of heroes, to show them flying into their bags.
class BattleWatchBagSlotBusiness final : public BaseSceneBusiness {
    void OnStart() override;
    void OnNewItem(int id);
    void RemoveShown();
};
