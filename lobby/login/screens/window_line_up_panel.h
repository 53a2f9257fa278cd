#pragma once
#include "core/panels/panel.h"

enum class LineUpCodeType : int { LineUpHint = 1, lineUpFull };
inline constexpr PanelValue<LineUpCodeType> lineUpReason{"OpenType"};

namespace GameUI {
// The queue for a busy server: the player's place, and how long it will take. Or a hint that the server is
// full.
class WindowLineUpPanel final : public UIPanelBusinessBase {
    Ctl<UIText> buttonText{this, "BtnTxt"};
    Ctl<UIText> serverLineText{this, "text1"};
    Ctl<UIText> placeLineText{this, "text2"};
    Ctl<UIText> timeLineText{this, "text3"};
    Ctl<UIButton> okButton{this, "OKButton", click<&WindowLineUpPanel::OnClick>};

    void OnShow() override;
    void OnHide() override;
    void SetHintData();
    void SetServerfull();
    void RefreshTimes();   // every second
    void OnOrderRefresh();
    void SendQueuePosData();
    void OnClick();   // leaves the queue
    void OnLost();    // the server can't be reached anymore
    void ShowPlace(std::int64_t order);
    void ShowTime();

    std::int64_t waitSeconds_ = 0;
    Ref<ITimer> time_;
    bool hasAskedAgain_ = false;   // the place has been requested again
};
}   // namespace GameUI
