/*
 * Steps a highlight from startIndex to selectedIndex over several turns. PlayRotate counts the
 * steps, and EveryFrame takes them as the curve allows, then raises the two completion events.
 */
#include "core/ui/effects/rotate_selected.h"
#include "engine/engine.h"

namespace GameUI {
FIELDS(RotateSelected, FIELD(curve), FIELD(curveTwo), FIELD(totalCount), FIELD(rotateCount), FIELD(speed))

void RotateSelected::SetSelectedPos(int index) {
    if (totalCount >= 0 && IndexEvent) IndexEvent(totalCount ? index % totalCount : index);
}

void RotateSelected::PlayRotate() {
    startIndex = std::clamp(startIndex, 0, std::max(totalCount, 0));
    // With 8 places, rotateCount 2, start 3 and target 5 this gives 5 + 24 - 3 = 26 steps, and the
    // last index, 29, wraps to 5.
    rotateTotalCount_ = selectedIndex + totalCount * (rotateCount + 1) - startIndex;
    index_ = 0;
    elapseTime_ = 0;
    isStart_ = true;
    SetSelectedPos(startIndex);
}

void RotateSelected::StopRotate(int lastIndex) {
    isStart_ = false;
    selectedIndex = lastIndex;
    startIndex = std::clamp(lastIndex, 0, std::max(totalCount, 0));
    SetSelectedPos(selectedIndex);
}

void RotateSelected::EveryFrame() {
    if (!isStart_) return;
    elapseTime_ += Engine::Get().DeltaTime();
    if (index_ < rotateTotalCount_) {
        const float done = float(index_) / float(rotateTotalCount_);
        // At most one step is taken per frame, so a low frame rate can stretch the run.
        if (elapseTime_ <= (isTwoCurve ? curve : curveTwo).EaseTime(done) * speed) return;
        SetSelectedPos(startIndex + ++index_);
    }
    if (index_ < rotateTotalCount_) return;
    // Cleared before the events, so that a handler can call PlayRotate again.
    isStart_ = false;
    if (CompleteEvent) CompleteEvent();
    if (CompleteEventOne) CompleteEventOne();
}
}   // namespace GameUI
