#pragma once
#include "base/timer.h"
#include "core/behavior/novice_args.h"
#include "core/panels/panel.h"
#include "core/ui/effects/ui_fx_image.h"
#include "core/ui/touch/ui_throughable_area.h"

namespace GameUI {
// Shows the player where to touch: blocks the rest of the screen, points a finger at the place, and explains
// why. Follows a control that moves. Guides tell it what to show, and are notified of the player's touches.
class NoviceTouchPanel final : public UIPanelBusinessBase {
    using This = NoviceTouchPanel;
    Ctl<UIThroughableArea> box2DThrough{this, "2DBoxView"};
    Ctl<UIFxImage> effect{this, "Effect"};
    Ctl<UIButton> continueButton{this, "ContinueBtn", click<&This::OnContinue>};
    Ctl<UIComponent> noticeView{this, "comNotice"};
    Ctl<UIText> noticeText{this, "txtNotice"};

    void OnInit(UIPanel&) override;
    void OnStart() override;
    void OnEnd() override { whileStarted_.Clear(); }
    void OnHide() override { StopWaiting(); }
    void OnUpdate() override;
    void OnSetNoviceTouchUI(const SetNoviceTouchUIArgs& args);
    void OnContinue() { continueButton->SetActive(false); }

    void Refresh();
    void SetRegionalTrough();
    void SetNoticeView();
    Vector2 NoticePosition() const;
    void ReportFinger(const Vector2& position, const char* action);
    void OnLongWait();
    void StopWaiting();
    bool AtRight() const, AtBottom() const;

    SetNoviceTouchUIArgs view_;
    Vector3 lastBottomPos_;
    bool hadTarget_ = false, isFingerDown_ = false;
    Ref<ITimer> waitTimer_;
    Subscriptions whileStarted_;
};
}   // namespace GameUI
