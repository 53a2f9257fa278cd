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
        Ctl<UIImage> m_ImgIcon{this, "ImgIcon"}, ImgAddHint{this, "ImgAddHint"}, ImgFx{this, "ImgFx"},
            ImgSign{this, "ImgSign"};
        Ctl<UIText> m_TxtLevel{this, "TxtLevel"};
        Ctl<UITipItem> uiTip{this, "UITip"};
    };
    class RewardRow final : public UIListItemBusiness {
        Ctl<UIImage> m_ImgIcon{this, "ImgIcon"};
        Ctl<UIText> m_TxtLevel{this, "TxtLevel"}, m_TxtName{this, "TxtName"};
        Ctl<UIFxImage> m_UIFX{this, "UIFx"};
        Ctl<UITipItem> uiTip{this, "UITip"};   // the mark's reward, if a tap doesn't claim it
        Ctl<UIButton> BtnGet{this, "BtnGet", click<&RewardRow::OnBtnGetClick>};
        void OnRefresh() override;
        void OnBtnGetClick();
    };

    Ctl<UIText> m_TxtConditions{this, "TxtCondditons"}, TxtTimes{this, "TxtTimes"}, TxtHint{this, "TxtHint"};
    Ctl<UIImage> m_UIFillMesh{this, "ActiveSlider"};
    Ctl<UIList> m_Grid{this, "Gird", rows<GridUIListItemBusiness>},
        RewardViewGird{this, "RewardViewGird", rows<RewardRow>};
    Ctl<UIButton> BtnGet{this, "BtnGet", click<&This::RewardUserWorIdTask>},
        m_BtnShare{this, "BtnShare", click<&This::OnBtnShareClick>},
        m_BtnChatShare{this, "BtnChatShare", click<&This::OnBtnChatShareClick>},
        m_BtnHelp{this, "BtnHelp", click<&This::OnBtnHelpClick>},
        m_BtnClose{this, "BtnClose", click<&This::BackUI>};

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
