/*
 * Declares the medal window. The waiting ids are kept in NamePlateMedalDataMgr, not here; the
 * window itself holds only the medal on display.
 */
#pragma once
#include "core/panels/panel.h"
#include "lobby/achievements/medals.h"

namespace GameUI {
// Shows newly earned medals, one after the other.
class WindowGetMedalPanel final : public UIPanelBusinessBase {
    Ctl<UIImage> medalImage{this, "MedalImg"};
    Ctl<UIText> medalNameText{this, "MedalName"};
    Ctl<UIText> descText{this, "DesText"};
    Ctl<UIButton> panelButton{this, "OKImage", click<&WindowGetMedalPanel::OnClickOK>};
    Ctl<UIButton> okButton{this, "OKButton", click<&WindowGetMedalPanel::OnClickOK>};
    Ctl<UIButton> shareButton{this, "ShareBtn", click<&WindowGetMedalPanel::OnShareBtnClick>};

    void OnInit(UIPanel&) override;
    void OnShow() override;
    void OnHide() override;
    void RefreshData();   // shows the next one
    void OnClickOK();
    void OnShareBtnClick();

    // A copy for the share button, needed because the medal's id has already left the queue when
    // it is shown.
    MedalData initData_;
};
}   // namespace GameUI
