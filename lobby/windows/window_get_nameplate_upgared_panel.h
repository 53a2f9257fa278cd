#pragma once
#include "core/panels/panel.h"

namespace GameUI {
// The new score of the player's nameplate, and how many other players it is ahead of.
class WindowGetNameplateUpgaredPanel : public UIPanelBusinessBase {
    Ctl<UIImage> scoreFrame{this, "ScoreFrame"};
    Ctl<UIText> scoreText{this, "ScoreText"};
    Ctl<UIButton> okButton{this, "OKButton", click<&WindowGetNameplateUpgaredPanel::BackUI>};
    Ctl<UIButton> shareButton{this, "ShareBtn", click<&WindowGetNameplateUpgaredPanel::OnShareBtnClick>};

protected:
    Ctl<UIText> descText{this, "TxtDes"};
    void OnShow() override;
    virtual void ShowDes(int score);   // shared pictures have another text

private:
    void OnShareBtnClick();
};

// The upgraded nameplate on a picture to share.
class ShareGetNameplateUpgaredPanel final : public WindowGetNameplateUpgaredPanel {
    void ShowDes(int score) override;
};
}   // namespace GameUI
