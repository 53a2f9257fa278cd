/*
 * Declares the activity screens for gifts, gift codes and reward packages. They derive from
 * ActivityContent or RewardListContent and put their data on screen in Fill, which is not public
 * and so is reached through the base class. PackageContent holds the controls that the
 * compensation and loop screens share, while those classes add their own refresh and click
 * methods.
 */
#pragma once
#include "core/ui/forms/ui_input_field.h"
#include "core/ui/graphics/ui_raw_image.h"
#include "lobby/activities/screens/reward_row.h"

namespace GameMsg {
// A forward declaration is enough here because CDKeyContent takes the answer by reference; code
// that reads its fields needs the full definition.
struct RedeemGiftResponse;
}

namespace GameUI {
class LimitedIncomeContent final : public ActivityContent {
    void Fill() override;
    Ctl<UIImage> bgImage{this, "BgImage"};
    Ctl<UIHyperText> headText{this, "HeadText"};
    Ctl<UIText> nameText{this, "NameText"};
};

class LimitedCombatContent final : public RewardListContent {
    void Fill() override;
    Ctl<UIImage> bgImage{this, "BgImage"};
};

class NoviceGiftContent final : public RewardListContent {
    void Fill() override;
    Ctl<UIImage> bgImage{this, "BgImage"};
};

// Where the player types a gift code.
class CDKeyContent final : public ActivityContent {
    using This = CDKeyContent;
    void Fill() override;
    void OnHide() override;
    void OnClickExchangeBtn();
    void OnCDKeyUseSuccess(GameMsg::RedeemGiftResponse& answer);
    Ctl<UIText> descText{this, "Text"};
    Ctl<UIInputField> keyInput{this, "InputKey"};
    Ctl<UIButton> exchangeButton{this, "ExchangeBtn", click<&This::OnClickExchangeBtn>};
};

// A single package of rewards.
class PackageContent : public ActivityContent {
protected:
    void ShowState(bool isReceived);
    Ctl<UIImage> bgImage{this, "BgImage"}, receiveButtonBg{this, "Image"};
    Ctl<UIAttachContent> rewardContent{this, "ItemContent"};
    // Unlike exchangeButton, this gets no handler in its declaration, because the click methods
    // belong to the derived classes.
    Ctl<UIButton> rewardReceiveButton{this, "RecvBtn"};
    Ctl<UIText> rewardReceiveText{this, "Received"};
};

class CompensationRewardContent final : public PackageContent {
    void OnInit() override;
    void Fill() override;
    void OnCompensationRewardRefresh();
    void OnClickRewardRecvBtn();
};

// The package for a day of the week, or of the month.
class LoopActivityContent : public PackageContent {
protected:
    void OnInit() override;
    void Fill() override;
    void OnLoopRefresh(std::int64_t seconds);
    void OnClickRewardRecvBtn();
};

// Both this class and the next inherit everything, so a change to LoopActivityContent reaches the
// weekly and the monthly screen alike.
class WeekLoopActivityContent final : public LoopActivityContent {};
class MonthLoopActivityContent final : public LoopActivityContent {};

class AllHeroAndSkinContent final : public ActivityContent {
    using This = AllHeroAndSkinContent;
    void Fill() override;
    void OnRuleClick();
    void OnGetClick();
    Ctl<UIText> timesText{this, "TxtTimes"}, descText{this, "TxtRule"};
    Ctl<UIRawImage> bgRawImage{this, "BgImage"};
    Ctl<UIButton> ruleButton{this, "RuleBtn", click<&This::OnRuleClick>},
        getRewardButton{this, "GetRewardBtn", click<&This::OnGetClick>};
};
}   // namespace GameUI
