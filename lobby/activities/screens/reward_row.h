#pragma once
#include "core/ui/graphics/ui_image.h"
#include "core/ui/lists/ui_attach_content.h"
#include "core/ui/lists/ui_list.h"
#include "core/ui/ui_button.h"
#include "lobby/activities/screens/activity_content.h"
#include "protocol/message.h"

namespace GameUI {
// What a row of rewards shows, and what its buttons do. Created in reward_kinds.cpp, by kind of activity.
struct RewardRow {
    const std::vector<ActRewardItem>* rewards = nullptr;
    std::string target, description;   // what the rewards are for; each kind uses one of the two
    int currency = 0, cost = 0;        // instead of a text: how much of which item to spend
    bool received = false, claimable = false;
    const char* refusal = "Activity.ReceiveLimit";   // why it can't be claimed yet
    const char* way = nullptr;   // text of a button that leads to where the reward can be earned
    int skipId = 0;              // where the button leads: a row of the table of jumps
    std::function<void()> claim;
};

// The row for one entry of an activity's list. Its rewards are null if there is no such entry.
RewardRow RewardRowOf(const Activity& activity, int entry);
// All entries in display order: claimed ones last, and for some kinds claimable ones first.
std::vector<int> SortedRewards(const Activity& activity);

// A row of rewards in the panel of activities.
class LobbyActivityRewardItem final : public UIListItemBusiness {
public:
    explicit LobbyActivityRewardItem(ActivityContent& content) : activityContent_(content) {}

private:
    void OnRefresh() override;
    void OnClickReceiveBtn();
    void OnClickDoSomethingBtn();

    Ctl<UIText> targetText{this, "TargetText"}, itemDescText{this, "ItemDesc"},
        receivedText{this, "Received"}, doSomethingText{this, "DoSomethingText"},
        targetTotalText{this, "TargetTotal"};
    Ctl<UIAttachContent> itemContent{this, "ItemContent"};
    Ctl<UIButton> receiveButton{this, "ReceiveBtn", click<&LobbyActivityRewardItem::OnClickReceiveBtn>},
        doSomethingButton{this, "DoSometingBtn", click<&LobbyActivityRewardItem::OnClickDoSomethingBtn>};
    Ctl<UIImage> buttonBg{this, "Image"}, targetImage{this, "TargetImage"};
    Ctl<UIComponent> targetTextAndImage{this, "TargetTextAndImage"};
    ActivityContent& activityContent_;
    RewardRow row_;
};

// A list of reward rows below the activity's description.
class RewardListContent : public ActivityContent {
protected:
    void Fill() override;   // what all these pages have in common
    void RefreshRows();
    Ctl<UIHyperText> headText{this, "HeadText"};
    Ctl<UIList> rewardList{this, "Content", rows<LobbyActivityRewardItem>};
};
}   // namespace GameUI
