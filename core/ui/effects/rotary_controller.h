#pragma once
#include "base/timer.h"
#include "core/ui/effects/rotate_selected.h"
#include "core/ui/lists/ui_list.h"

namespace GameUI {
// What a draw of the gold store has won. The store has two, one for each of its wheels.
struct RotaryDraw : Object {
    std::vector<int> to;    // the wheel's places, in their order, by their numbers in the list of prizes
    std::vector<int> won;   // the prizes in the order in which they are shown: such numbers, and 1 more
    int index = 0;          // the one that is being shown
};

// Moves a frame around a wheel of prizes until it stops on the one that is won, then on the next. The control
// is called GoodsView or TraineeView, for the wheel that it turns.
//
//     RotaryController GoodsView rotate=Light trans=Frame uiList=Prizes
//         Object Light
//             + RotateSelected totalCount=12
class RotaryController : public UIComponent {
public:
    HAS_FIELDS;
    // The draw of the lottery whose wheel it is.
    Ref<RotaryDraw> draw;
    Callback<void(int)> IndexEvent;   // each place that the frame reaches
    Callback<void()> CompleteEvent;   // the last prize is shown

    void Refresh(const std::vector<int>& array);   // the wheel's places, once the list has its rows
    void StartRotate(int rotateCount, int selectedIndex);
    void StopRotate();
    void ClearSelectedIndex(int index);   // is there at once
    void RefreshSelect(int index);        // only the frame
    void SetAnimationCurveType(bool first);
    void ClearBeingStop() { CompleteEvent = {}; }
    void ClearCDTimer();
    int GetGoldIndex(int key) const;   // where on the wheel that prize is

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
    std::vector<Weak<RectObject>> lsTrans_;
    Ref<ITimer> pubCDTimer_;   // until the next prize
};
}   // namespace GameUI
