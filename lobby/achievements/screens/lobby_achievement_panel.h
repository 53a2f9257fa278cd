/*
 * Declares the panel that lists achievement steps and binds its controls to the layout by name. A
 * tab sets type_, the steps of that kind are copied to steps_, and each row shows the entry at its
 * own position. The two control arrays run parallel to AchievementType, so one loop can serve all
 * kinds.
 */
#pragma once
#include "core/panels/panel.h"
#include "core/ui/effects/ui_sprite_text.h"
#include "core/ui/forms/ui_radio.h"
#include "core/ui/lists/ui_list.h"
#include "core/ui/lists/ui_scroll.h"
#include "lobby/achievements/achievements.h"

namespace GameUI {
// The player's achievements, one kind at a time, and the rewards for their steps.
class LobbyAchievementPanel final : public UIPanelBusinessBase {
    using This = LobbyAchievementPanel;

    class LobbyAchievementItemBusiness final : public PanelRow<This> {
    public:
        using PanelRow::PanelRow;

    private:
        void OnRefresh() override;
        void GetReward();
        Ctl<UIText> nameText{this, "NameText"}, conditionText{this, "ConditionText"},
            awardOneText{this, "AwardOneText"}, awardTwoText{this, "AwardTwoText"},
            underwayText{this, "UnderwayImage"};
        Ctl<UIImage> iconImage{this, "IconImage"}, okImage{this, "OkImage"};
        // Visible only while the step is reached and its reward not yet taken; OnRefresh decides
        // this.
        Ctl<UIButton> getButton{this, "GetButton", click<&LobbyAchievementItemBusiness::GetReward>};
        // The step on display, set by OnRefresh and sent by GetReward.
        AchievementStep step_;
    };

    Ctl<UISpriteText> bgText{this, "BgText"};
    Ctl<UIText> friendSortText{this, "FriendSort"};
    // The keys are compared literally in OnTab, including the space at the end of "ArenaToggle ".
    // A key changed in just one place would open the GrowUp list.
    Ctl<UIRadioGroup> radioGroup{
        this, "RadioGroup",
        keys("GrowUpToggle", "GatherToggle", "SocialToggle", "ArenaToggle ", "ExploreToggle"),
        click<&This::OnTab>};
    Ctl<UIList> containerList{this, "Container", rows<LobbyAchievementItemBusiness>};
    Ctl<UIScroll> scroll{this, "AchievementScrolLview1"};
    // Indexed by AchievementType minus 1, in the order GrowUp, Gather, Social, Arena, Explore.
    // ShowRedPoints relies on this order.
    Ctl<UIImage> redPoints[AchievementMgr::types] = {{this, "GrowUPImage"},
                                                     {this, "GatherImage"},
                                                     {this, "SocialImage"},
                                                     {this, "ArenaImage"},
                                                     {this, "ExploreImage"}};
    // In the same order as redPoints; ShowScores writes the text of type i + 1 to entry i.
    Ctl<UIText> scoresText[AchievementMgr::types] = {{this, "GrowUpToggleTxt"},
                                                     {this, "GatherToggleTxt"},
                                                     {this, "SocialToggleTxt"},
                                                     {this, "ArenaToggleTxt"},
                                                     {this, "ExploreToggleTxt"}};
    Ctl<UIButton> getRewardButton{this, "GetRewardBtn", click<&This::SendGetAllReward>};

    void OnShow() override;
    void OnTab(UIRadio& tab);
    void CreateAchievementView();
    void ShowRedPoints();
    void ShowScores();
    void ScrollToTop() { scroll->ScrollToTop(); }
    void SendGetAllReward();
    void OnReward();
    void OnFriendSort();

    // Remembered between events, so that a redraw stays on the kind the player chose.
    AchievementType type_ = AchievementType::GrowUp;
    // The rows look their entries up here, so it must be filled before the list is shown or
    // refreshed.
    std::vector<AchievementStep> steps_;
    AchievementStep lastReward_;   // the last one when all rewards were requested at once
};
}   // namespace GameUI
