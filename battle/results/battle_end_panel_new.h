#pragma once
#include "battle/results/blurred_back.h"
#include "core/panels/parts/ui_switch_image.h"
#include "core/ui/effects/ui_dynamic_content.h"
#include "core/ui/effects/ui_fx_image.h"
#include "core/ui/touch/ui_long_press_button.h"
#include "lobby/records/battle_end_data.h"

namespace GameUI {
// One kind of reward of a battle: a title, a bar, and numbers that count up. The names of its controls start
// with its own name.
struct BattleEndView {
    BattleEndView(ControlOwner* owner, const std::string& name, int contents)
        : panel(owner, name),
          m_Name(owner, name + "_name"),
          icon(owner, name + "_icon_0"),
          listDynamicContent(owner, name + "_DynamicContent_{0}", contents) {}

    void Count(int index, int to) const { SetDynamicContentParam(0, to, index); }
    void SetDynamicContentParam(int from, int to, int index, const std::string& postfix = {},
                                int max = 0) const;
    void SetExpBar(int to, int max, int index, int from) const;   // animates from `from` to `to`

    const Ctl<UIComponent> panel;
    const Ctl<UIText> m_Name;
    const Ctl<UIImage> icon;
    const CtlRow<UIDynamicContent> listDynamicContent;
};

// Shows the player's result and rewards. The honors panel waits behind it.
class BattleEndPanelNew final : public BlurredBack {
    using This = BattleEndPanelNew;
    // Reasons for extra rewards: first battle of the day, VIP, and cards or events that increase experience
    // or money.
    enum RewardType { first, vip, exp, money };

    Ctl<UIComponent> mainPanel{this, "MainPanel"};
    Ctl<UILongPressButton> longPressButton{this, "LongPressBtn"};   // shows details while it is held
    Ctl<UIButton> continueButton{this, "continueBtn", click<&BattleEndPanelNew::OnClickContinue>};
    Ctl<UISwitchImage> Score{this, "Score"};
    Ctl<UIFxImage> expEffect{this, "FxImgExp"}, scoreEffect{this, "FxImgScore"};
    Ctl<UIImage> masteryNulBg{this, "MasteryNulBg"}, rankNullBg{this, "RankNullBg"};
    CtlRow<UIImage> rewardIcons{this, "RewardIcon_{0}", 4};
    BattleEndView RankView{this, "RankView", 2};
    // Money, experience, level, the legion's activeness.
    BattleEndView PersonalView{this, "PersonalView", 4};
    Ctl<UIImage> levelBar{this, "PersonalView_jindutiao"};
    Ctl<UIText> levelText{this, "PersonalView_info"};
    BattleEndView MasteryView{this, "MasteryView", 3};
    Ctl<UIText> masteryLevelText{this, "MasteryView_AddParam_1"};

    void OnInit(UIPanel&) override;
    void OnShow() override;
    void OnHide() override;
    void OnUnloading(bool unloading) { continueButton->SetActive(!unloading); }
    void OnLongPress() { Core()->UI().Show("BattleEndRewardDetail"); }
    void OnRelease() { Core()->UI().Hide("BattleEndRewardDetail"); }
    void OnClickContinue();

    void ShowMastery();
    void ShowPersonalView();
    void ShowLevel(int gained);
    void ShowRank(int gained);
    void ShowRewardIcons(const BattleEndReward& reward);
    void ShowScore();
    void PlayScoreSound();
    std::vector<Ref<ITimer>> timers_;
};
}   // namespace GameUI
