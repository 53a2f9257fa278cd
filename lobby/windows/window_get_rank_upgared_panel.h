#pragma once
#include "core/panels/panel.h"
#include "core/panels/windows/window_structs.h"
#include "core/ui/effects/ui_fx_image.h"

namespace GameUI {
// A new rank in the ladder, with its reward: Window::GetRankDataHint. With the highest rank, players also see
// their place on the server.
class WindowGetRankUpgaredPanel final : public UIPanelBusinessBase {
    Ctl<UIFxImage> iconBgEffect{this, "ImgFXIconbg"}, effectIcon{this, "ImgFXIcon"};
    Ctl<UIImage> rankName{this, "RankLevelNameText"};   // a picture
    Ctl<UIComponent> first{this, "LeftLayerImage"}, further{this, "LeftLayerImageTwo"};
    Ctl<UIComponent> okImage{this, "OKImage"};
    Ctl<UIText> serverRankText{this, "ServerRank"};
    Ctl<UIButton> okButton{this, "OKButton", click<&WindowGetRankUpgaredPanel::BackUI>};
    Ctl<UIButton> shareButton{this, "ShareBtn", click<&WindowGetRankUpgaredPanel::OnShareBtn>};
    Ctl<UIButton> receiveButton{this, "ReceiveBtn", click<&WindowGetRankUpgaredPanel::OnReceiveBtn>};

    void OnInit(UIPanel&) override;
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
}   // namespace GameUI
