/*
 * Declares the weekly sign-in screen, which also holds the month's chests and the reward for
 * consecutive days, and the screen with a new player's gifts. In the first, the tables are members
 * of the panel, and the rows read them through their reference to it. In the second, each row
 * looks up the running activity itself. Neither keeps the player's progress, which belongs to the
 * managers and the activity; the screens redraw from there when an event arrives.
 */
#pragma once
#include "core/panels/panel.h"
#include "core/panels/windows/ui_tips.h"
#include "core/ui/graphics/ui_raw_image.h"
#include "core/ui/lists/ui_list.h"
#include "lobby/activities/login_activities.h"
#include "lobby/signin/weekly_login.h"

namespace GameUI {
// Signing in: a reward for each day of the week, three chests for days in the month, and a reward for
// consecutive days.
class LobbyPerWeekOnPanel final : public UIPanelBusinessBase {
    using This = LobbyPerWeekOnPanel;
    // chestCount sizes each row of chest controls below, so the layout needs that many of each.
    static constexpr int chestCount = 3, SevenDay = 7;

    class Day final : public PanelRow<This> {
    public:
        using PanelRow::PanelRow;

    private:
        void OnRefresh() override;
        Ctl<UIImage> propBgImage{this, "PropBgImage"}, stateImage{this, "StateImage"}, vipBg{this, "VipBg"},
            selected{this, "Selected1"};
        Ctl<UIText> dayText{this, "DayText"}, nameText{this, "NameText"};
        Ctl<UITipItem> rewardTip{this, "RewardTip"};
    };

    // Holds all days but the last, which is drawn by the separate controls further down.
    Ctl<UIList> containerList{this, "Container", rows<Day>};
    Ctl<UIButton> signInButton{this, "SignInBtn", click<&This::WeeklySignIn>},
        closeButton{this, "closeBtn", click<&This::BackUI>},
        rewardLastButton{this, "RewardLastBtn", click<&This::OnLastReward>},
        showHeroButton{this, "ShowHeroBtn", click<&This::OnShowHero>};
    // Only sends the request. The screen changes when the answer has been stored and its event
    // raised.
    void WeeklySignIn() { WeeklyLoginMgr::SendPerWeekSignIn(); }

    // The last day of the week.
    Ctl<UIText> rewardStateText{this, "rewardStateText"}, propItemNameText{this, "PropItemName"};
    Ctl<UIImage> iconImage{this, "IconImage"}, getImage{this, "GetImage"},
        rewardAreaStateImage{this, "RewardAreaStateImage"},
        rewardAreaStateVipBg{this, "RewardAreaStateVipBg"};
    Ctl<UITipItem> rewardAreaTip{this, "RewardAreaTip"};

    // The names are numbered from 1 while the row is indexed from 0, so chestImage[0] is
    // ChestImg1.
    CtlRow<UIImage> chestImage{this, "ChestImg{0}", chestCount, 1};
    CtlRow<UIButton> chestButton{this, "ChestBtn{0}", chestCount, 1};
    CtlRow<UIText> chestText{this, "ChestText{0}", chestCount, 1};
    CtlRow<UIComponent> selectedEffect{this, "SelectedEffect{0}", chestCount, 1};
    CtlRow<UITipItem> monthRewardTip{this, "MonthRewardTip{0}", chestCount, 1};
    // Written out one by one because these names carry no number to fill in; another chest needs
    // another entry here.
    Ctl<UIText> chestDaysText[chestCount] = {{this, "firstDay"}, {this, "secondDay"}, {this, "thirdDay"}};
    Ctl<UIImage> progressStep{this, "ProgressStep"};
    Ctl<UIText> monthLoginNumText{this, "MonthLoginNum"}, lastLoginNumText{this, "lastLoginNum"},
        lastLoginTitleText{this, "LastLoginTitle"}, activityTimeText{this, "ActivityTime"};
    Ctl<UIRawImage> rewardImage{this, "RewardImg"}, rewardedImage{this, "RewardedImg"};

    void OnInit(UIPanel&) override;
    void OnShow() override;
    void OnHide() override;
    void Refresh();
    void ShowSeventhDay();
    void ShowMonth();
    void ShowLastLogin();
    // Takes the button because one handler serves all chests and must find out which was pressed.
    void OnChest(UIButton& button);
    void OnLastReward() { WeeklyLoginMgr::Instance().GetLastLoginReward(); }
    void OnShowHero();
    void OnCloseCheck();
    // Loaded anew at each showing. A Day finds its entry here by its index, so the list's count
    // must fit week_.
    std::vector<WeeklyLoginData> week_, month_;
};

// The gifts of a new player's first days on their own screen; the activities panel has the same.
class LobbyNewBirdSignInPanel final : public UIPanelBusinessBase {
    using This = LobbyNewBirdSignInPanel;

    class LobbyActivityRewardVerticalItem final : public UIListItemBusiness {
        void OnRefresh() override;
        void OnClickRow();
        Ctl<UIImage> propBgImage{this, "PropBgImage"}, stateImage{this, "StateImage"};
        Ctl<UIText> dayText{this, "DayText"}, nameText{this, "NameText"};
        Ctl<UIComponent> selectedEffect{this, "SelectedEffect"};
        Ctl<UITipItem> rewardTip{this, "RewardTip"};
        Ctl<UIButton> rowButton{this, "BgimagBtn", click<&LobbyActivityRewardVerticalItem::OnClickRow>};
        // As of the last OnRefresh, so a row has to be refreshed after the activity changes, or a
        // click is judged by the old state.
        bool isReceiveEnable_ = false;
    };

    // Static because the rows call it as well, and they have no reference to the panel.
    static const NewBirdSignInActivity* Running();

    Ctl<UIList> signList{this, "Content", rows<LobbyActivityRewardVerticalItem>};
    Ctl<UIText> timeText{this, "TimeText"};
    Ctl<UIImage> bgImage{this, "BgImage"};
    Ctl<UIButton> closeButton{this, "closeBtn", click<&This::BackUI>};

    void OnShow() override;
    void OnRefresh();
    // The day is used as a number of day widths to move by, so 0 means the start of the list.
    void ScrollTo(int day);
    void Scroll();
    // Distance from the start of the list, never negative; ScrollTo computes it and Scroll applies
    // it.
    float offset_ = 0;
};
}   // namespace GameUI
