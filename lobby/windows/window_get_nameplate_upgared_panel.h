#pragma once
#include "core/panels/panel.h"

// The new score of the player's nameplate, and how many other players it is ahead of.
class WindowGetNameplateUpgaredPanel : public GameUI::UIPanelBusinessBase {
    GameUI::Ctl<GameUI::UIImage> ScoreFrame{this, "ScoreFrame"};
    GameUI::Ctl<GameUI::UIText> ScoreText{this, "ScoreText"};
    GameUI::Ctl<GameUI::UIButton> ok{this, "OKButton",
                                     GameUI::click<&WindowGetNameplateUpgaredPanel::BackUI>};
    GameUI::Ctl<GameUI::UIButton> share{this, "ShareBtn",
                                        GameUI::click<&WindowGetNameplateUpgaredPanel::OnShareBtnClick>};

protected:
    GameUI::Ctl<GameUI::UIText> TxtDes{this, "TxtDes"};
    void OnShow() override;
    virtual void ShowDes(int score);   // shared pictures have another text

private:
    void OnShareBtnClick();
};

// The upgraded nameplate on a picture to share.
class ShareGetNameplateUpgaredPanel final : public WindowGetNameplateUpgaredPanel {
    void ShowDes(int score) override;
};
