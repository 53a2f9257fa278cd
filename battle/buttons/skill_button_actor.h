#pragma once
#include "base/context.h"
#include "battle/actors/actor_base.h"
#include "battle/buttons/skill_button_model.h"

struct SkillButtonData {
    SkillType ESkillType = SK_NONE;
};

// A wish to have buttons, or to have none any more.
struct SkillButtonCreateInfo {   // ELE_ACTOR_SKILLBUTTON_BUSINESS
    enum SkillButtonAction { None, Create, Delete, Clear } skillButtonAction = None;
    SkillType buttonType = SK_NONE;
    Ref<HeroSkillModel> model;   // the skill, of a new one
    static void FastRaise(SkillButtonAction action, SkillType buttonType = SK_NONE,
                          const Ref<HeroSkillModel>& model = nullptr);
};

// The button of one skill of the player's hero. What it shows and does is in its controllers; its kind says
// which it has, see skill_button_manager.cpp. Buttons are kept when nobody needs them.
class SkillButtonActor final : public ActorBase<SkillButtonActor, SkillButtonData> {
public:
    bool Init(const SkillButtonData& data) override;   // false, with a line in the log: it can't be shown
    SkillButtonModel& ButtonModel() const { return *model_; }

    // The button's skill; none while it is idle. Another one may take its place.
    const Ref<HeroSkillModel>& Context() const { return context_; }
    void SetContext(const Ref<HeroSkillModel>& skill);
    TSimpleNotifier<Ref<HeroSkillModel>> ContextNotifier;
    DynamicCharacter* RelatedHero() const { return context_ ? context_->Context() : nullptr; }
    // Null: the button has none.
    ::SkillInput* SkillInput() const { return skillInput_ ? skillInput_.get() : nullptr; }
    void EnableSkillInput(bool enable) const;

    int uiPosition() const { return uiPosition_; }   // its place on the panel, from 1 on
    void SetuiPosition(int place) { uiPosition_ = place; }
    void ResetPosition();
    SkillType PositionType = SK_NONE;   // of items: the place of theirs that it has

    // ---- Its life, for SkillButtonManager
    void SetParam(const SkillButtonCreateInfo& info);
    void OnEnable() override;
    void OnDisable() override;
    void OnExit() override;
    void Reset();
    void Dispose() override;

private:
    void SetSkillInput(const Ref<::SkillInput>& input);
    void NewSkillInput();
    void OnRemoveContext();
    void OnTargetLockMode();
    void OnSetLevel(int level, int);
    void SetButtonModelSize(bool passive, bool);

    SkillButtonData data_;
    Ref<SkillButtonModel> model_;
    Ref<HeroSkillModel> context_;
    Ref<::SkillInput> skillInput_;
    Subscriptions bound_, shown_;
    int uiPosition_ = 0;
};

// What others do with buttons.
struct SkillButtonActorHelper {
    static void SkillLevelUp(const std::vector<Ref<HeroSkillModel>>& skills,
                             GameMsg::MsgUserSkill::ActionType action);   // tells the server
    static void Show(SkillButtonActor& button, bool show);
    static void LevelUpShow(SkillButtonActor& button, bool show);   // the sign that its skill can be learnt
};
struct SkillButtonSkillPointArgs {   // ELE_SKILLBUTTON_MODEL_LEVELUP_ENABLE
    bool levelUpShow = false;
};
