#pragma once
#include "base/context.h"
#include "battle/actors/actor_base.h"
#include "battle/buttons/skill_button_model.h"

struct SkillButtonData {
    SkillType ESkillType = SK_NONE;
};

// Requests to create or remove buttons.
struct SkillButtonCreateInfo {   // ELE_ACTOR_SKILLBUTTON_BUSINESS
    enum SkillButtonAction { None, Create, Delete, Clear } skillButtonAction = None;
    SkillType buttonType = SK_NONE;
    Ref<HeroSkillModel> model;   // only for Create: the skill
    static void FastRaise(SkillButtonAction action, SkillType buttonType = SK_NONE,
                          const Ref<HeroSkillModel>& model = nullptr);
};

// The button of one skill of the player's hero. Its controllers do the work;
// skill_button_manager.cpp lists them for each kind. Unused buttons are pooled.
class SkillButtonActor final : public ActorBase<SkillButtonActor, SkillButtonData> {
public:
    bool Init(const SkillButtonData& data) override;   // returns false and logs an error if it can't be shown
    SkillButtonModel& ButtonModel() const { return *model_; }

    // The button's skill; null while the button is unused. Another skill may replace it.
    const Ref<HeroSkillModel>& Context() const { return context_; }
    void SetContext(const Ref<HeroSkillModel>& skill);
    TSimpleNotifier<Ref<HeroSkillModel>> ContextNotifier;
    DynamicCharacter* RelatedHero() const { return context_ ? context_->Context() : nullptr; }
    // Null if the button has none.
    ::SkillInput* SkillInput() const { return skillInput_ ? skillInput_.get() : nullptr; }
    void EnableSkillInput(bool enable) const;

    int uiPosition() const { return uiPosition_; }   // its position on the panel, starting at 1
    void SetuiPosition(int place) { uiPosition_ = place; }
    void ResetPosition();
    SkillType PositionType = SK_NONE;   // for items: SK_ITEM_1 for the first button, and so on

    // ---- Lifecycle, called by SkillButtonManager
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
    void OnSetLevel(int level);
    void SetButtonModelSize(bool passive);

    SkillButtonData data_;
    Ref<SkillButtonModel> model_;
    Ref<HeroSkillModel> context_;
    Ref<::SkillInput> skillInput_;
    Subscriptions bound_, shown_;
    int uiPosition_ = 0;
};

// Actions on buttons.
struct SkillButtonActorHelper {
    static void SkillLevelUp(const std::vector<Ref<HeroSkillModel>>& skills,
                             GameMsg::MsgUserSkill::ActionType action);   // sends the request to the server
    static void Show(SkillButtonActor& button, bool show);
    static void LevelUpShow(SkillButtonActor& button, bool show);   // the sign that its skill can be learned
};

struct SkillButtonSkillPointArgs {   // ELE_SKILLBUTTON_MODEL_LEVELUP_ENABLE
    bool levelUpShow = false;
};
