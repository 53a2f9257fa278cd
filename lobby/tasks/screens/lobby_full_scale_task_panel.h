/*
 * Declares the screen of the task shared by all players, with one list for the rewards of the
 * player's own part and one for the marks of the common progress. The rows hold no data of their
 * own: on refresh they look up their entry in the current task. There are thus two ways to claim,
 * the panel's button for the player's part and a button in each mark's row.
 */
#pragma once
#include "core/panels/panel.h"
#include "core/panels/windows/ui_tips.h"
#include "core/ui/effects/ui_fx_image.h"
#include "core/ui/lists/ui_list.h"
#include "lobby/tasks/world_task.h"

namespace GameUI {
// The task for all players: their common progress, its marks, and the player's reward for taking part.
class LobbyFullScaleTaskPanel final : public UIPanelBusinessBase {
    using This = LobbyFullScaleTaskPanel;

    // A reward for the player's part. It is only shown here, with a tip; claiming is done for all
    // of them together by the panel's getButton.
    struct GridUIListItemBusiness final : UIListItemBusiness {
        void OnRefresh() override;
        Ctl<UIImage> iconImage{this, "ImgIcon"}, addHintImage{this, "ImgAddHint"}, effect{this, "ImgFx"},
            signImage{this, "ImgSign"};
        Ctl<UIText> levelText{this, "TxtLevel"};
        Ctl<UITipItem> tip{this, "UITip"};
    };

    class RewardRow final : public UIListItemBusiness {
        Ctl<UIImage> iconImage{this, "ImgIcon"};
        Ctl<UIText> levelText{this, "TxtLevel"}, nameText{this, "TxtName"};
        Ctl<UIFxImage> uiEffect{this, "UIFx"};
        Ctl<UITipItem> tip{this, "UITip"};   // the mark's reward, if a tap doesn't claim it
        Ctl<UIButton> getButton{this, "BtnGet", click<&RewardRow::OnBtnGetClick>};
        void OnRefresh() override;
        void OnBtnGetClick();
    };

    Ctl<UIText> conditionsText{this, "TxtCondditons"}, timesText{this, "TxtTimes"}, hintText{this, "TxtHint"};
    // An image used as a progress bar through its fill amount, from 0 to 1.
    Ctl<UIImage> activeSlider{this, "ActiveSlider"};
    // Each list must be shown with the same vector of the task that its row type reads, since the
    // rows find their entry there themselves.
    Ctl<UIList> rewardList{this, "Gird", rows<GridUIListItemBusiness>},
        progressList{this, "RewardViewGird", rows<RewardRow>};
    Ctl<UIButton> getButton{this, "BtnGet", click<&This::RewardUserWorIdTask>},
        shareButton{this, "BtnShare", click<&This::OnBtnShareClick>},
        chatShareButton{this, "BtnChatShare", click<&This::OnBtnChatShareClick>},
        helpButton{this, "BtnHelp", click<&This::OnBtnHelpClick>},
        closeButton{this, "BtnClose", click<&This::BackUI>};

    void OnShow() override;
    void SetViewData();
    void ShowProgress();
    void OnRefreshBtnGetActive();
    void RewardUserWorIdTask();
    void OnBtnShareClick();
    void OnBtnChatShareClick();
    void OnBtnHelpClick();
};
}   // namespace GameUI
