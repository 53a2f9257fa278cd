#pragma once
#include "base/timer.h"
#include "core/ui/ctl.h"
#include "core/ui/graphics/ui_image.h"
#include "core/ui/text/ui_text.h"
#include "core/ui/touch/ui_gesture.h"
#include "core/ui/ui_panel.h"

namespace GameUI {
// The common part of the update screens: a bar with a line of text, and behind them advert pictures that
// change by themselves or by swiping. Its layout is assets/layouts/UIUpdateProgressView.layout.
class UIUpdateProgressView final : public UIContainer, public ControlOwner {
    Ctl<UIComponent> processPanel{this, "ProcessPanel"};   // the bar and its text
    Ctl<UIImage> processSlider{this, "ProcessSlider"};
    Ctl<UIText> processText{this, "ProcessText"};
    Ctl<UIGesture> UiPage{this, "UiPage"};
    Ctl<UIImage> advImage{this, "imgAdv"};   // the current page, and the one before or after it
    Ctl<UIImage> advNextImage{this, "imgAdvNext"};

public:
    HAS_FIELDS;
    // Creates one below the panel's object with that name. It ends with the panel.
    static Ref<UIUpdateProgressView> AddTo(UIPanel& panel, std::string_view anchor);

    float progress() const { return progress_; }
    void SetProgress(float progress);   // 0 to 1; larger values are shown as 1
    const std::string& progressText() const { return processText->text(); }
    void SetProgressText(std::string_view text);   // an empty text hides the bar, too

    void OnUpdate(float elapse) override;
    void WhenResized() override;

protected:
    void OnInit() override;
    void OnStart() override;
    void OnEnd() override;
    void OnShow() override;
    void OnHide() override;

private:
    void OnResetAdverts();   // newer pictures have arrived
    void OnFingerDown() { StopTimer(); }
    void OnFingerUp() { StartTimer(); }
    void OnSwipe(const Gesture& gesture) { TurnPage(gesture.move.x < 0 ? 1 : -1); }
    void StartTimer();
    void StopTimer();
    void NextPage() { TurnPage(1); }
    void ShowPage(int page);   // immediately
    void TurnPage(int step);
    UIImage& Present() const { return flipped_ ? *advNextImage : *advImage; }
    UIImage& Leaving() const { return flipped_ ? *advImage : *advNextImage; }
    void Place();

    float interval_ = 5;   // seconds per page

    float progress_ = 0;
    bool flipped_ = false;           // advNextImage shows the current page
    int page_ = 0, direction_ = 1;   // 1: to the next page
    float turnProgress_ = 1;
    Ref<ITimer> timer_;
};
}   // namespace GameUI
