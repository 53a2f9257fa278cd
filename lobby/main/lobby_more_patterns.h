#pragma once
#include "core/panels/panel.h"
#include "core/ui/text/ui_hyper_text.h"
#include <deque>

namespace GameUI {
// More ways into battle; the main screen has buttons for some of them, too.
class LobbyMorePatterns : public UIPanelBusinessBase {
    std::deque<Ctl<UIButton>> buttons_;
    Ctl<UIText> hintText{this, "HintText"};   // shown while the fire match is closed
    Ctl<UIComponent> levelHint{this, "LevelHint", optional}, maskImage{this, "MaskImg", optional},
        limit{this, "comLimit", optional};
    Ctl<UIComponent> notice{this, "Notice"}, trainRedImage{this, "imgTrainRed"};
    Ctl<UIHyperText> trainingNoticeText{this, "Text"};   // announces a reward for a lesson
    Ctl<UIComponent> openLimit{this, "OpenLimit"};       // opening hours of one-on-one matches
    Ctl<UIText> limitTimeText{this, "LimitTime"};

public:
    LobbyMorePatterns();

private:
    void OnInit(UIPanel& panel) override;
    void OnShow() override;

    void OnMiddleClick(UIButton& button);
    void OnFireMatchOpenChanged(bool open);
    void RefreshSingle();
    void CheckTrainingNotice();
    void SetMatch1V1OpenLimit();
};
}   // namespace GameUI
