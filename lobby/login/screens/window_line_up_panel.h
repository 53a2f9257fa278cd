#pragma once
#include "core/panels/panel.h"

// The queue before a busy server: how many stand before the player, and how long that takes. Or the server is
// full. "OpenType" says which.
class WindowLineUpPanel final : public GameUI::UIPanelBusinessBase {
    enum LineUpCodeType { LineUpHint = 1, lineUpFull };
    GameUI::Ctl<GameUI::UIText> BtnTxt{this, "BtnTxt"};
    GameUI::Ctl<GameUI::UIText> serverLine{this, "text1"};
    GameUI::Ctl<GameUI::UIText> placeLine{this, "text2"};
    GameUI::Ctl<GameUI::UIText> timeLine{this, "text3"};
    GameUI::Ctl<GameUI::UIButton> ok{this, "OKButton", GameUI::click<&WindowLineUpPanel::OnClick>};

    void OnShow() override;
    void OnHide() override;
    void SetHintData();
    void SetServerfull();
    void RefreshTimes();   // each second
    void OnOrderRefresh();
    void SendQueuePosData();
    void OnClick();   // he leaves
    void OnLost();    // the server has gone
    void ShowPlace(std::int64_t order);
    void ShowTime();

    std::int64_t waitTimes_ = 0;   // seconds
    Ref<ITimer> time_;
    bool isOne_ = false;   // the place was asked for once
};
