#pragma once
#include "core/panels/panel.h"
#include "core/panels/windows/window_structs.h"
#include "core/ui/effects/ui_fx_image.h"

// A new rank in the ladder, with its reward: Window::GetRankDataHint. With the highest rank, players also see
// their place on the server.
class WindowGetRankUpgaredPanel final : public GameUI::UIPanelBusinessBase {
    GameUI::Ctl<GameUI::UIFxImage> ImgFXIconbg{this, "ImgFXIconbg"}, ImgFXIcon{this, "ImgFXIcon"};
    GameUI::Ctl<GameUI::UIImage> rankName{this, "RankLevelNameText"};   // a picture
    GameUI::Ctl<GameUI::UIComponent> first{this, "LeftLayerImage"}, further{this, "LeftLayerImageTwo"};
    GameUI::Ctl<GameUI::UIComponent> OKImage{this, "OKImage"};
    GameUI::Ctl<GameUI::UIText> ServerRank{this, "ServerRank"};
    GameUI::Ctl<GameUI::UIButton> okBtn{this, "OKButton", GameUI::click<&WindowGetRankUpgaredPanel::BackUI>};
    GameUI::Ctl<GameUI::UIButton> shareBtn{this, "ShareBtn",
                                           GameUI::click<&WindowGetRankUpgaredPanel::OnShareBtn>};
    GameUI::Ctl<GameUI::UIButton> ReceiveBtn{this, "ReceiveBtn",
                                             GameUI::click<&WindowGetRankUpgaredPanel::OnReceiveBtn>};

    void OnInit(GameUI::UIPanel&) override;
    void OnShow() override;
    void OnHide() override;
    void ShowOkBtn();
    void ShowRank(int rankLevel);
    void OnShareBtn();
    void OnReceiveBtn();
    void ShowReward();
    void OnGetKingRank();

    int reward_ = -1;   // index of a reward that can be collected; below 0: none
    Ref<ITimer> timer_;
};
