#pragma once
#include "battle/panels/hero/skill_tips.h"
#include "core/ui/lists/ui_list.h"
#include "core/ui/lists/ui_scroll.h"
#include "core/ui/touch/ui_gesture.h"

namespace GameUI {
// One of the attackers who killed the player's hero, with the items in its bag and the damage of each of its
// skills and items.
class HeroItemAttrView : public Object {
public:
    HeroItemAttrView(ControlOwner& panel, int number);
    void OnInit();
    void SetData(const ActorRef& actor, const AttackerInfo& attacker);
    void Clear();
    void Show(bool show) { panel_->SetActive(show && actor_); }

private:
    friend class BattleDeathDetailsIndex;
    void SetHead();
    void SetHeroBagsItem(const std::vector<int>& items);

    Ctl<UIComponent> panel_, bagList;
    Ctl<UIImage> headImage, headFrame1, headFrame2;   // the frames: for heroes, and for others
    Ctl<UIText> nameText;
    CtlRow<UIImage> bagsImage;
    Ctl<UIScroll> scroll;
    Ctl<UIList> contentList;

    ActorRef actor_;   // null if unused
    std::vector<DamageInfo> damageInfo_;
};

// The damage of one skill or item. Touching its icon shows its description.
class BattleDeathDetailsIndex final : public UIListItemBusiness {
public:
    explicit BattleDeathDetailsIndex(const HeroItemAttrView& view) : view_(view) {}

private:
    Ctl<UIImage> skillIcon{this, "SkillIconImage"};
    Ctl<UIText> skillNameText{this, "SkillNameTxt"}, skillDamageText{this, "SkillDamage"};
    SkillMarks marks{this};
    Ctl<UIGesture> uIGesture{this, "SkillIcon"};

    void OnInit() override;
    void OnRefresh() override;
    void ShowSkill(const DynamicCharacter& attacker);
    void ShowItem();
    void ShowMarks(bool passive);
    void OnDown(const Gesture& gesture);
    void OnMotion(const Gesture& gesture);
    void OnUp();

    const HeroItemAttrView& view_;
    DamageInfo info_;
    Vector2 startPosition_;
    bool isDescriptionOpen_ = false;
};

// Shows how the player's hero was killed. The server's answer may arrive while it is open.
class BattleDeathDetailsPanel final : public UIPanelBusinessBase {
public:
    BattleDeathDetailsPanel();

private:
    Ctl<UIText> damageText{this, "TotalDetailText"};
    Ctl<UIButton> closeButton{this, "ClosePlayBackButton", click<&BattleDeathDetailsPanel::OnClose>},
        backButton{this, "BgCloseButton", click<&BattleDeathDetailsPanel::OnClose>};
    std::vector<Ref<HeroItemAttrView>> views_;

    void OnInit(UIPanel& panel) override;
    void OnStart() override;
    void OnShow() override;
    void OnHide() override;
    void OnEnd() override { running_.Clear(); }
    void OnClose();
    void OnClearDetails();
    void OnOpenDetails();

    Subscriptions running_;
};
}   // namespace GameUI
