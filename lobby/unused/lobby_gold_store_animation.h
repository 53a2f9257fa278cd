#pragma once
#include "base/multicast.h"
#include "base/polyline.h"
#include "engine/scene_object.h"

// Not used yet: the screen of the draws has a RotaryController (lobby/lottery/rotary_controller.h).
// Lights the lamps of a ring one after another, and rests at the prizes of the last draw for diamonds.
class LobbyGoldStoreAnimation : public Component {
public:
    HAS_FIELDS;
    Polyline speed{{0, 1}};                    // by seconds since the start
    std::vector<Ref<SceneObject>> redImage1;   // the lamps, in the order of the ring
    Multicast<> endRotateCallBack;

    void StartTurn(int num, int circleNumber);   // `num` - 1 rests, spread over `circleNumber` laps
    void OnCallBack();                           // skips to the end
    bool IsStart() const { return isStart_; }
    int LitIndex() const { return index1_; }

    void EveryFrame() override;

private:
    void Lap();
    void RefreshGold(int key);
    void Show(int lamp, bool isShown);
    bool isStart_ = false;
    int index_ = 0, index1_ = 0, number_ = 0, okNumber_ = 5, stopTimes_ = 0, stopNumber_ = 0,
        goldPosIndex_ = 0;
    float timer_ = 0, angle_ = 0, pause_ = 0;
};
