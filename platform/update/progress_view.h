#pragma once
#include "base/timer.h"
#include "core/ui/ctl.h"
#include "core/ui/graphics/ui_image.h"
#include "core/ui/text/ui_text.h"
#include "core/ui/touch/ui_gesture.h"
#include "core/ui/ui_panel.h"

namespace GameUI {
// What the screens of updates share: a bar with a line of text, and advert pictures behind them that turn by
// themselves, or by a swipe. Where it stands is assets/layouts/UIUpdateProgressView.layout.
class UIUpdateProgressView final : public UIContainer, public ControlOwner {
    Ctl<UIComponent> ProcessPanel{this, "ProcessPanel"};   // the bar and its text
    Ctl<UIImage> ProcessSlider{this, "ProcessSlider"};
    Ctl<UIText> ProcessText{this, "ProcessText"};
    Ctl<UIGesture> UiPage{this, "UiPage"};
    Ctl<UIImage> imgAdv{this, "imgAdv"};   // a page, and the one before or after it
    Ctl<UIImage> imgAdvNext{this, "imgAdvNext"};

public:
    HAS_FIELDS;
    // A new one, below the panel's object of that name. It ends with the panel.
    static Ref<UIUpdateProgressView> AddTo(UIPanel& panel, std::string_view anchor);

    float progress() const { return progress_; }
    void SetProgress(float progress);   // 0 to 1; what is beyond shows as 1
    const std::string& progressText() const { return ProcessText->text(); }
    void SetProgressText(std::string_view text);   // without one there is no bar either

    void OnUpdate(float elapse) override;
    void WhenResized() override;

protected:
    void OnInit() override;
    void OnStart() override;
    void OnEnd() override;
    void OnShow() override;
    void OnHide() override;

private:
    void OnResetAdverts(const EventArg&);   // newer ones have come
    void OnFingerDown(const Gesture&) { StopTimer(); }
    void OnFingerUp(const Gesture&) { StartTimer(); }
    void OnSwipe(const Gesture& gesture) { TurnPage(gesture.move.x < 0 ? 1 : -1); }
    void StartTimer();
    void StopTimer();
    void NextPage() { TurnPage(1); }
    void ShowPage(int page);   // at once
    void TurnPage(int by);
    UIImage& Present() const { return flipped_ ? *imgAdvNext : *imgAdv; }
    UIImage& Leaving() const { return flipped_ ? *imgAdv : *imgAdvNext; }
    void Place();

    float interval_ = 5;   // seconds from one page to the next

    float progress_ = 0;
    bool flipped_ = false;           // imgAdvNext has the present page
    int page_ = 0, direction_ = 1;   // 1: to the next one
    float turned_ = 1;               // how much of it has come in
    Ref<ITimer> timer_;
};
}   // namespace GameUI
