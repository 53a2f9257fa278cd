#pragma once
#include "core/ui/graphics/ui_image.h"
#include "core/ui/lists/ui_attach_content.h"
#include "core/ui/lists/ui_list.h"
#include "core/ui/ui_button.h"
#include "lobby/activities/screens/activity_content.h"
#include "net/message.h"

namespace GameUI {
// What a row of rewards shows, and what its buttons do. reward_kinds.cpp makes it, by kinds of activities.
struct RewardRow {
    const std::vector<ActRewardItem>* rewards = nullptr;
    std::string target, description;   // what it is for; of some kinds the one, of others the other
    int currency = 0, cost = 0;        // or so much of that item is to be spent
    bool received = false, claimable = false;
    const char* refusal = "Activity.ReceiveLimit";   // why it can't be claimed yet
    const char* way = nullptr;                       // the text of a button that leads to where that changes,
    int skipId = 0;                                  // by this row of the table of jumps
    std::function<void()> claim;
};
// The row of one entry of an activity's list; without rewards there is none.
RewardRow RewardRowOf(const Activity& activity, int entry);
// All entries, as rows show them: what can be claimed first, and what was claimed at the end.
std::vector<int> SortedRewards(const Activity& activity);

// A row of rewards in the panel of activities.
class LobbyActivityRewardItem final : public UIListItemBusiness {
public:
    explicit LobbyActivityRewardItem(ActivityContent& content) : activityContent_(content) {}

private:
    void OnRefresh() override;
    void OnClickReceiveBtn();
    void OnClickDoSomethingBtn();

    Ctl<UIText> TargetText{this, "TargetText"}, ItemDesc{this, "ItemDesc"}, receivedText{this, "Received"},
        DoSomethingText{this, "DoSomethingText"}, TargetTotal{this, "TargetTotal"};
    Ctl<UIAttachContent> itemContent{this, "ItemContent"};
    Ctl<UIButton> receiveBtn{this, "ReceiveBtn", click<&LobbyActivityRewardItem::OnClickReceiveBtn>},
        DoSometingBtn{this, "DoSometingBtn", click<&LobbyActivityRewardItem::OnClickDoSomethingBtn>};
    Ctl<UIImage> btnBg{this, "Image"}, TargetImage{this, "TargetImage"};
    Ctl<UIComponent> TargetTextAndImage{this, "TargetTextAndImage"};
    ActivityContent& activityContent_;
    RewardRow row_;
};

// A list of them below the activity's description.
class RewardListContent : public ActivityContent {
protected:
    void Fill() override;   // what all have
    void RefreshRows();
    Ctl<UIHyperText> headText{this, "HeadText"};
    Ctl<UIList> rewardView{this, "Content", rows<LobbyActivityRewardItem>};
};
}   // namespace GameUI
