#pragma once
#include "core/ui/actions/easer.h"
#include "engine/scene_object.h"

namespace GameUI {
// A light that runs around the places of a wheel, slows down, and stops on one.
class RotateSelected : public Component {
public:
    HAS_FIELDS;
    Easer curve{EaseType::Quad_EaseIn};   // what part of the time has passed, by the part of the steps
    Easer curveTwo{EaseType::Quad_EaseIn};
    bool isTwoCurve = true;   // the first one
    int totalCount = 0;       // places
    int selectedIndex = 0;    // where it is to stop
    int startIndex = 0;
    int rotateCount = 2;   // full turns, besides the one that ends there
    float speed = 2;       // seconds, in all

    Callback<void(int)> IndexEvent;   // each place that it reaches
    Callback<void()> CompleteEvent, CompleteEventOne;

    void PlayRotate();
    void StopRotate(int lastIndex);   // is there at once
    void StopRotate() { isStart_ = false; }
    bool isStart() const { return isStart_; }
    void EveryFrame() override;

private:
    void SetSelectedPos(int index);

    bool isStart_ = false;
    int rotateTotalCount_ = 0, index_ = 0;   // steps, and those that are done
    float elapseTime_ = 0;
};
}   // namespace GameUI
