#pragma once
#include "core/ui/text/ui_text.h"

namespace GameUI {
// The sound of several reels rolling together.
class StopRollText : public Object {
public:
    int m_rollTextCount = 0;   // number of reels
    void OnStartRollText();
    void OnStopRollText();

private:
    int ended_ = 0;
    bool rolling_ = false;
};

// Not used yet: UIRollText rolls numbers.
// Rolls up to a number like a reel: three numbers, its child objects Number0 to Number2, move past a window.
class RollText : public Component {
public:
    HAS_FIELDS;
    int FastCount = 50, SlowCount = 25;   // rows that pass during FastTime, and then during SlowTime
    float FastTime = 1, SlowTime = 0.5f;

    void SetNum(int num, const Ref<StopRollText>& sound = {}, std::function<void()> finished = {});
    void StartRoll() { startRoll_ = true; }   // once it is visible
    void EveryFixedStep() override;

private:
    void Init();
    void Roll(const Vector3& step);
    void End();

    struct Row {
        SceneObject* object = nullptr;
        UIText* text = nullptr;
        Vector3 start;
    } rows_[3];                    // from the bottom up
    int endNum_ = 0, count_ = 0;   // count_: the next number
    bool startRoll_ = false, isInit_ = true;
    enum { Stopped, Fast, Slow } state_ = Stopped;
    float timer_ = 0;   // seconds in this state
    Ref<StopRollText> sound_;
    std::function<void()> finished_;
};
}   // namespace GameUI
