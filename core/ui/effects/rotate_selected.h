#pragma once
#include "base/callback.h"
#include "core/ui/actions/easer.h"
#include "engine/scene_object.h"

namespace GameUI {
// A light that moves around the places of a wheel, slows down, and stops on one.
class RotateSelected : public Component {
public:
    HAS_FIELDS;
    // The part of the time that has passed, by the part of the steps that are done.
    Easer curve{EaseType::Quad_EaseIn};
    Easer curveTwo{EaseType::Quad_EaseIn};
    bool isTwoCurve = true;   // uses `curve`, not `curveTwo`
    int totalCount = 0;       // number of places
    int selectedIndex = 0;    // the place to stop at
    int startIndex = 0;
    int rotateCount = 2;   // full turns before the last one
    float speed = 2;       // duration in seconds

    Callback<void(int)> IndexEvent;   // called for each place that it reaches
    Callback<void()> CompleteEvent, CompleteEventOne;

    void PlayRotate();
    void StopRotate(int lastIndex);   // jumps to that place
    void StopRotate() { isStart_ = false; }
    bool isStart() const { return isStart_; }
    void EveryFrame() override;

private:
    void SetSelectedPos(int index);

    bool isStart_ = false;
    int rotateTotalCount_ = 0, index_ = 0;   // all steps, and those that are done
    float elapseTime_ = 0;
};
}   // namespace GameUI
