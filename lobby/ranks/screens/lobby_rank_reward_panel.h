/*
 * Declares the ladder reward screen, whose rows look up their reward by list index and whose arrow
 * buttons and opening all go through ShowPage, so that the page number, the page shown and the
 * arrows' visibility stay in step.
 */
#pragma once
#include "core/panels/panel.h"
#include "core/panels/windows/ui_tips.h"
#include "core/ui/lists/ui_list.h"
#include "core/ui/lists/ui_page.h"

namespace GameUI {
// Shows the ladder's rewards, four levels at a time.
class LobbyRankRewardPanel final : public UIPanelBusinessBase {
    using This = LobbyRankRewardPanel;

    class LobbyRankRewardIndex final : public UIListItemBusiness {
        void OnRefresh() override;
        Ctl<UIImage> rankIcon{this, "RankIcon"}, rankBgNormal{this, "RankBgNormal"},
            rankBgImportant{this, "RankBgImportant"}, normalFrameImage{this, "kuangNormal"},
            importantFrameImage{this, "kuangImportant"}, rewardIcon{this, "RewardIcon"},
            rankName{this, "RankName"};
        Ctl<UIText> rewardContentText{this, "RewardContentText"}, descText{this, "DescText"},
            receivedText{this, "ReceivedText"};
        Ctl<UIComponent> received{this, "Received"};
        Ctl<UITipItem> tip{this, "Tip"};
    };

    Ctl<UIText> rewardTitleText{this, "RewardTitle"};
    Ctl<UIList> contentList{this, "Content", rows<LobbyRankRewardIndex>};
    Ctl<UIPage> rewardPage{this, "RewardPage"};
    Ctl<UIButton> rightArrowButton{this, "RightArrowBtn", click<&This::OnRightArrowBtn>},
        leftArrowButton{this, "LeftArrowBtn", click<&This::OnLeftArrowBtn>},
        backButton{this, "BtnBack", click<&This::CloseUI>};

    void OnInit(UIPanel&) override;
    void OnShow() override;
    // No limit is checked here: ShowPage hides the right arrow on the last page and the left one
    // on page 0.
    void OnRightArrowBtn() { ShowPage(pageIndex_ + 1); }
    void OnLeftArrowBtn() { ShowPage(pageIndex_ - 1); }
    void ShowPage(int page);
    // Counted from 0 and written only by ShowPage.
    int pageIndex_ = 0;
};
}   // namespace GameUI
