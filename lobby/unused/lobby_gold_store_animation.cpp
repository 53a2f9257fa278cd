/*
 * Runs a light around a ring of lamps, one lamp at a time, by adding up an angle each frame.
 * StartTurn sets how many laps to run and how many make up a stretch between rests. EveryFrame
 * moves the light, and Lap decides at the end of the ring whether to go on, rest or finish.
 * RefreshGold then puts the light on the next prize won.
 */
#include "lobby/unused/lobby_gold_store_animation.h"
#include "engine/engine.h"
#include "lobby/lottery/gold_store.h"
#include <limits>
#include <numbers>

FIELDS(LobbyGoldStoreAnimation, FIELD(speed), FIELD(redImage1))

static int Laps(int laps, int stops) { return stops < 1 ? std::numeric_limits<int>::max() : laps / stops; }

// With num 4 and circleNumber 10 there are 3 stops and 10 / 3 = 3 laps to each: it rests after
// laps 3, 6 and 9, and ends after lap 10. With num 1 it never rests.
void LobbyGoldStoreAnimation::StartTurn(int num, int circleNumber) {
    okNumber_ = circleNumber;
    stopTimes_ = num - 1;
    stopNumber_ = Laps(okNumber_, stopTimes_);
    goldPosIndex_ = 0;
    isStart_ = true;
}

void LobbyGoldStoreAnimation::EveryFrame() {
    constexpr float step = 2 * std::numbers::pi_v<float> / 10;   // from one lamp to the next
    const float elapse = Engine::Get().DeltaTime();
    if (pause_ > 0 && (pause_ -= elapse) <= 0) isStart_ = true;
    if (!isStart_ || redImage1.empty()) return;
    timer_ += elapse;
    angle_ += ValueAt(speed, timer_) * 20 * elapse;
    if (angle_ <= step) return;
    // The rest of the angle is kept for the next frame. The light moves at most one lamp a frame,
    // however long the frame was.
    angle_ -= step;
    Show(index_++, false);
    if (index_ == int(redImage1.size())) Lap();
    Show(index1_ = index_, true);
}

void LobbyGoldStoreAnimation::Lap() {
    constexpr float restSeconds = 2;
    index_ = 0;
    if (++number_ == okNumber_) {
        isStart_ = false;
        number_ = 0;
        timer_ = 0;
        RefreshGold(goldPosIndex_++);
        // Called last, so that a listener that starts another turn finds the counters already
        // reset.
        endRotateCallBack();
    } else if (--stopNumber_ <= 0) {
        isStart_ = false;
        pause_ = restSeconds;
        stopNumber_ = Laps(okNumber_, stopTimes_);
        RefreshGold(goldPosIndex_++);
    }
}

void LobbyGoldStoreAnimation::RefreshGold(int key) {
    const GameUI::RotaryDraw& draw = *GoldStoreManager::Instance().Poison.draw;
    if (key < 0 || key >= int(draw.won.size())) return;
    // Numbers in won are one higher than those in to: a 5 in won lights the lamp at the position
    // of 4 in to.
    const auto place = std::ranges::find(draw.to, draw.won[key] - 1);
    if (place != draw.to.end()) index_ = int(place - draw.to.begin());
    Show(index1_, false);
    Show(index_, true);
}

void LobbyGoldStoreAnimation::OnCallBack() {
    RefreshGold(int(GoldStoreManager::Instance().Poison.draw->won.size()) - 1);
    isStart_ = false;
    number_ = 0;
    timer_ = pause_ = 0;
}

void LobbyGoldStoreAnimation::Show(int lamp, bool isShown) {
    if (lamp >= 0 && lamp < int(redImage1.size()) && redImage1[lamp]) redImage1[lamp]->SetActive(isShown);
}
