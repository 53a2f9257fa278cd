#pragma once
#include "core/panels/panel.h"
#include "lobby/achievements/medals.h"

// Shows newly earned medals, one after the other.
class WindowGetMedalPanel final : public GameUI::UIPanelBusinessBase {
    GameUI::Ctl<GameUI::UIImage> MedalImg{this, "MedalImg"};
    GameUI::Ctl<GameUI::UIText> MedalName{this, "MedalName"};
    GameUI::Ctl<GameUI::UIText> DesText{this, "DesText"};
    GameUI::Ctl<GameUI::UIButton> all{this, "OKImage", GameUI::click<&WindowGetMedalPanel::OnClickOK>};
    GameUI::Ctl<GameUI::UIButton> ok{this, "OKButton", GameUI::click<&WindowGetMedalPanel::OnClickOK>};
    GameUI::Ctl<GameUI::UIButton> share{this, "ShareBtn",
                                        GameUI::click<&WindowGetMedalPanel::OnShareBtnClick>};

    void OnInit(GameUI::UIPanel&) override;
    void OnShow() override;
    void OnHide() override;
    void RefreshData();   // shows the next one
    void OnClickOK();
    void OnShareBtnClick();

    MedalData initData_;
};
