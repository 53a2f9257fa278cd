/*
 * Declares the screens for login rewards. LimitedLoginContent and NewBirdSignInContent add a day
 * count and turning pictures to a list of rewards, LimitedDateLoginContent offers the reward of
 * one period of the day, and PerWeekSignInContent just raises an event when clicked.
 */
#pragma once
#include "core/ui/lists/ui_page.h"
#include "lobby/activities/login_activities.h"
#include "lobby/activities/screens/reward_row.h"

namespace GameUI {
class LimitedLoginContent final : public RewardListContent {
    void Fill() override;
    void OnLimitedLoginRefresh();
    void ShowDays();
    Ctl<UIText> dayText{this, "DayText"};
};

// Rewards for a player's first days. The pictures change by themselves, back and forth.
class NewBirdSignInContent final : public RewardListContent {
    class Picture final : public UIListItemBusiness {
    public:
        explicit Picture(NewBirdSignInContent& content) : content_(content) {}

    private:
        void OnRefresh() override;
        Ctl<UIImage> image{this, "Image"};
        // The row reads its picture from the owner's scrollImageList_, so the owner has to outlive
        // its rows.
        NewBirdSignInContent& content_;
    };

    void Fill() override;
    void OnHide() override;
    void TurnPage();
    Ctl<UIPage> scrollPage{this, "TapScroll"};
    Ctl<UIList> imageList{this, "scrollPageContent", rows<Picture>};
    // Empty until Fill first finds the activity's data; being filled is also the sign that the
    // list has been set up.
    std::vector<std::string> scrollImageList_;
    // Set by Fill and null again after OnHide.
    Ref<ITimer> timer_;
    // Either 1 or -1, added to the page number at each turn.
    int scrollDir_ = 1;
};

class LimitedDateLoginContent final : public ActivityContent {
    using This = LimitedDateLoginContent;
    void Fill() override;
    void RefreshReward();
    void RefreshState();
    void OnClickRewardRecvBtn();
    Ctl<UIImage> bgImage{this, "BgImage"}, rewardReceiveButtonBg{this, "Image"};
    Ctl<UIHyperText> headText{this, "HeadText"}, partTimeText{this, "PartTime"};
    Ctl<UIAttachContent> rewardContent{this, "ItemContent"};
    Ctl<UIButton> rewardReceiveButton{this, "RecvBtn", click<&This::OnClickRewardRecvBtn>};
    Ctl<UIText> rewardReceiveText{this, "Received"};
    int rewardType_ = 0;   // of the current period
    // Whether the time lies within the current period; it says nothing about the reward having
    // been received.
    bool isReceiveEnable_ = false;
};

// Leads to the weekly sign-in.
class PerWeekSignInContent final : public ActivityContent {
    void Fill() override { ShowBanner(*bgImage); }
    void OnClickSignInBtn();
    Ctl<UIImage> bgImage{this, "BgImage"};
    Ctl<UIButton> signInButton{this, "SignInBtn", click<&PerWeekSignInContent::OnClickSignInBtn>};
};
}   // namespace GameUI
