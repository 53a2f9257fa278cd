#pragma once
#include "battle/actors/skills/hero_skill_model.h"
#include "battle/events/battle_args.h"
#include "battle/input/skill_gesture_tips.h"
#include "core/panels/panel.h"
#include "core/ui/text/ui_hyper_text.h"

// What hurt the player's hero, for its description in the death details.
struct SKillDesArgs {   // UILogicEvent_BattleDeath_Details_SKillDes
    int heroId = 0;     // role of the attacker
    int skillId = 0;    // or the item's id
    DamageInfo::DamageSourceType skillType = DamageInfo::None;
    Vector3 pos;        // position of the row, in world space
    int playerId = 0;   // actor id of the attacker
};

// Finds a skill by the id of one of its levels, and loads the skills of the role if necessary. Returns an
// empty result and logs an error if it doesn't exist.
struct FoundSkill {
    const SkillData* data = nullptr;
    const SkillLevel* level = nullptr;
    explicit operator bool() const { return data && level; }
};

FoundSkill FindSkill(int skillId, int roleId);

namespace GameUI {
// Icons for the properties of a skill: physical, magic or true damage, control, passive.
class SkillMarks {
public:
    explicit SkillMarks(ControlOwner* owner) : marks(owner, "T{0}", 5, 1) {}
    void Show(SkillDamageType damage, bool control, bool passive);

    void Show(const SkillModel& skill) {
        Show(skill.DamageType, skill.DamageEffect == SkillDamageEffect::Control, skill.Passive);
    }

    void Hide() { Show(SkillDamageType::None, false, false); }

private:
    CtlRow<UIImage> marks;
};

// Common part of both skill descriptions.
class SkillTip : public UIPanelBusinessBase {
protected:
    SkillTip(std::string cdText, std::string costText)
        : cdText(this, std::move(cdText)), costText(this, std::move(costText)) {}

    Ctl<UIComponent> mainPanel{this, "MainPanel"}, skillCd{this, "SkillCD"}, skillCost{this, "SkillCost"};
    Ctl<UIText> nameText{this, "SkillNameTxt"}, cdText, costText;
    Ctl<UIHyperText> descText{this, "SkillDes"};
    SkillMarks marks{this};

    void ShowSkill(const SkillModel& skill, float cooldown, int cost);
};

// Shows a skill's description next to the finger that rests on its button. Its values follow the hero's
// attributes.
class BattleSingleSkillDesPanel final : public SkillTip, public IDataEvent {
public:
    BattleSingleSkillDesPanel() : SkillTip("CDText", "CostText") {}

private:
    void OnShow() override;
    void OnHide() override { following_.Clear(); }
    void OnRefreshSkillDesUI(const SkillGestureExTipsArgs& args);
    void OnDataChange(int, int, int) override { RefreshSkillPanel(); }
    void RefreshSkillPanel();
    float Cooldown() const;
    std::string Description() const;
    void Place(const Vector2& finger);

    Ref<HeroSkillModel> skill_;
    Subscriptions following_;
};

// Shows the description of a skill or item that hurt the player's hero, next to its row in the death details.
class BattleDeathDetailsSkillDesPanel final : public SkillTip {
public:
    BattleDeathDetailsSkillDesPanel() : SkillTip("SkillCDText", "SkillCostText") {}

private:
    void OnShow() override;
    void OnSkill(const SKillDesArgs& args);
    void SetSkillItemView(const SKillDesArgs& args);
    void SetEquipItemView(int itemId);
};
}   // namespace GameUI
