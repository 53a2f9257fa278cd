#pragma once
#include "core/panels/panel.h"
#include "core/ui/text/ui_hyper_text.h"
#include <deque>

// More ways into battle; the main screen has buttons for some of them, too.
class LobbyMorePatterns : public GameUI::UIPanelBusinessBase {
    template <class T> using Ctl = GameUI::Ctl<T>;
    std::deque<Ctl<GameUI::UIButton>> lsMiddle_;
    Ctl<GameUI::UIText> hintText{this, "HintText"};   // shown while the fire match is closed
    Ctl<GameUI::UIComponent> levelHint{this, "LevelHint", GameUI::optional},
        maskImg{this, "MaskImg", GameUI::optional}, comLimit{this, "comLimit", GameUI::optional};
    Ctl<GameUI::UIComponent> notice{this, "Notice"}, imgTrainRed{this, "imgTrainRed"};
    Ctl<GameUI::UIHyperText> trainingNoticeText{this, "Text"};   // announces a reward for a lesson
    Ctl<GameUI::UIComponent> openLimit{this, "OpenLimit"};       // opening hours of one-on-one matches
    Ctl<GameUI::UIText> limitTime{this, "LimitTime"};

public:
    LobbyMorePatterns();

private:
    void OnInit(GameUI::UIPanel& panel) override;
    void OnShow() override;

    void OnMiddleClick(GameUI::UIButton& button);
    void OnFireMatchOpenChanged(bool open, bool);
    void RefreshSingle();
    void CheckTrainingNotice();
    void SetMatch1V1OpenLimit();
};

// LobbyMorePatterns by the name that some layouts give it.
class LobbyMorePatterns_New final : public LobbyMorePatterns {};
