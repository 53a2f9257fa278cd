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

    struct GridUIListItemBusiness final : UIListItemBusiness {
        void OnRefresh() override;
        Ctl<UIImage> ImgIcon{this, "ImgIcon"}, ImgAddHint{this, "ImgAddHint"}, ImgFx{this, "ImgFx"},
            ImgSign{this, "ImgSign"};
        Ctl<UIText> TxtLevel{this, "TxtLevel"};
        Ctl<UITipItem> uiTip{this, "UITip"};
    };
    class RewardRow final : public UIListItemBusiness {
        Ctl<UIImage> ImgIcon{this, "ImgIcon"};
        Ctl<UIText> TxtLevel{this, "TxtLevel"}, TxtName{this, "TxtName"};
        Ctl<UIFxImage> UIFx{this, "UIFx"};
        Ctl<UITipItem> uiTip{this, "UITip"};   // the mark's reward, if a tap doesn't claim it
        Ctl<UIButton> BtnGet{this, "BtnGet", click<&RewardRow::OnBtnGetClick>};
        void OnRefresh() override;
        void OnBtnGetClick();
    };

    Ctl<UIText> TxtConditions{this, "TxtCondditons"}, TxtTimes{this, "TxtTimes"}, TxtHint{this, "TxtHint"};
    Ctl<UIImage> ActiveSlider{this, "ActiveSlider"};
    Ctl<UIList> Grid{this, "Gird", rows<GridUIListItemBusiness>},
        RewardViewGird{this, "RewardViewGird", rows<RewardRow>};
    Ctl<UIButton> BtnGet{this, "BtnGet", click<&This::RewardUserWorIdTask>},
        BtnShare{this, "BtnShare", click<&This::OnBtnShareClick>},
        BtnChatShare{this, "BtnChatShare", click<&This::OnBtnChatShareClick>},
        BtnHelp{this, "BtnHelp", click<&This::OnBtnHelpClick>},
        BtnClose{this, "BtnClose", click<&This::BackUI>};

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
