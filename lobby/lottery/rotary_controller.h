#pragma once
#include "base/timer.h"
#include "core/ui/effects/rotate_selected.h"
#include "core/ui/lists/ui_list.h"

namespace GameUI {
// The result of a draw in the gold store, which has one for each of its two wheels.
struct RotaryDraw : Object {
    std::vector<int> to;   // for each place of the wheel: its index in the list of prizes
    // The prizes in the order in which they are shown: index in the list of prizes plus 1.
    std::vector<int> won;
    int index = 0;   // the prize that is being shown
};

// Moves a frame around a wheel of prizes until it stops on the first prize that was won, then on the next.
// The control's name says which wheel it is: GoodsView or TraineeView.
//
//     RotaryController GoodsView rotate=Light trans=Frame uiList=Prizes
//         Object Light
//             + RotateSelected totalCount=12
class RotaryController : public UIComponent {
public:
    HAS_FIELDS;
    // The draw that this wheel shows.
    Ref<RotaryDraw> draw;
    Callback<void(int)> IndexEvent;   // called for each place that the frame reaches
    Callback<void()> CompleteEvent;   // called if there is only one prize, when it is shown

    // Sets the wheel's places; call it when the list has its rows.
    void Refresh(const std::vector<int>& array);
    void StartRotate(int rotateCount, int selectedIndex);
    void StopRotate();
    void JumpToIndex(int index);     // jumps to a place
    void RefreshSelect(int index);   // only moves the frame
    void SetAnimationCurveType(bool first);
    void ClearCompleteEvent() { CompleteEvent = {}; }
    void ClearCDTimer();
    int GetGoldIndex(int key) const;   // the place of a won prize on the wheel

protected:
    void OnStart() override;
    void OnDispose() override;

private:
    void OnSelectedIndex(int index);
    void OnComplete();
    void OpenIsStart();

    Weak<RotateSelected> rotate_;
    Weak<RectObject> trans_;   // the frame
    Weak<UIList> uiList_;
    std::vector<Weak<RectObject>> places_;
    Ref<ITimer> pubCDTimer_;   // waits until the next prize is shown
};
}   // namespace GameUI
