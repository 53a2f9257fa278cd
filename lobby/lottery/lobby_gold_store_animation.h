#pragma once
#include "base/multicast.h"
#include "base/polyline.h"
#include "engine/scene_object.h"

// Lights the lamps of a ring one after another, and rests where the player's last draw for diamonds has won.
// A scene that has such lamps starts it; the store's own screen has a RotaryController.
class LobbyGoldStoreAnimation : public Component {
public:
    HAS_FIELDS;
    Polyline speed{{0, 1}};                    // over the seconds since it was started
    std::vector<Ref<SceneObject>> redImage1;   // the lamps, in the order of the ring
    Multicast<> endRotateCallBack;

    void StartTurn(int num, int circleNumber);   // laps, and how often it rests on the way, and 1 more
    void OnCallBack();                           // to its end at once
    bool IsStart() const { return isStart_; }
    int Lit() const { return index1_; }

    void EveryFrame() override;

private:
    void Lap();
    void RefreshGold(int key);
    void Show(int lamp, bool shown);
    bool isStart_ = false;
    int index_ = 0, index1_ = 0, number_ = 0, okNumber_ = 5, stopTimes_ = 0, stopNumber_ = 0,
        goldPosIndex_ = 0;
    float timer_ = 0, angle_ = 0, pause_ = 0;
};
