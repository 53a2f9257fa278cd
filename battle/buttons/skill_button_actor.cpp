/*
 * Runs one button through its life: Init builds a hidden model from the table row, SetContext ties
 * it to a skill, and enabling shows it. Leaving play releases the skill again, and Reset puts the
 * button back to its unused values. Two sets of subscriptions follow this: bound_ lasts as long as
 * the skill, shown_ as long as the button is enabled. The input object is replaced whenever the
 * skill or a setting calls for another one, so callers should ask for it anew.
 */
#include "battle/buttons/skill_button_actor.h"
#include "battle/actors/skills/actor_skill_helper.h"
#include "battle/buttons/events.h"
#include "battle/input/skill_input_mgr.h"
#include "battle/world/battle_data_manager.h"
#include "core/events/game_event_manager.h"
#include "core/settings/setting_mgr.h"
#include "net/tell_battle.h"

void SkillButtonCreateInfo::FastRaise(SkillButtonAction action, SkillType buttonType,
                                      const Ref<HeroSkillModel>& model) {
    // For Clear the defaults are enough, because the receiver returns before it reads the type or
    // the model; Delete needs just the type.
    SkillButtonCreateInfo info{action, buttonType, model};
    Raise(LevelEventDefine::ELE_ACTOR_SKILLBUTTON_BUSINESS, info);
}

bool SkillButtonActor::Init(const SkillButtonData& data) {
    data_ = data;
    ActorBase::Init(data_);
    const SkillButtonModelData* const row = SkillButtonModelDataMgr::Instance().GetData(data.ESkillType);
    if (!row) {
        GameLogging::Error("No button type for skill type {0}", int(data.ESkillType));
        return false;
    }
    model_ = make<SkillButtonModel>();
    model_->Init(row);
    if (!model_->Root()) return false;   // the reason is in the log
    model_->Root()->SetName(ToString(data.ESkillType));
    uiPosition_ = row->DefaultPos;
    model_->Show(false);
    return true;
}

void SkillButtonActor::ResetPosition() { uiPosition_ = model_->staticData().DefaultPos; }

void SkillButtonActor::SetContext(const Ref<HeroSkillModel>& skill) {
    if (skill == context_) return;
    // The old skill has to be released while context_ still holds it. Giving the same skill again
    // ends above and keeps the input and the listeners.
    if (!context_.Empty()) OnRemoveContext();
    context_ = skill;
    if (!skill) return;
    // RelatedHero reads context_, so it finds the new hero only after the assignment above.
    if (DynamicCharacter* const hero = RelatedHero())
        ActorSkillHelper::ChangeSkillActiveSection(*hero, skill.get());
    SettingConfig& settings = SettingMgr::Instance().CurrentSetting();
    settings.TargetLockMode.AddListener(bound_.bind<&SkillButtonActor::OnTargetLockMode>(this));
    settings.OperatorMode.AddListener(bound_.bind<&SkillButtonActor::NewSkillInput>(this));
    ContextNotifier.SetValue(skill);
    model_->RefreshHeroSkillModel(*skill);
    skill->Level.AddListener(bound_.bind<&SkillButtonActor::OnSetLevel>(this));
}

void SkillButtonActor::OnRemoveContext() {
    // Goes first: the listeners in bound_ use context_ without a null check, so none may remain
    // once the skill is gone.
    bound_.Clear();
    ContextNotifier.SetValue(nullptr);
    SetSkillInput(nullptr);
    model_->View().Clear();
}

// The way the player aims may have changed.
void SkillButtonActor::OnTargetLockMode() {
    // Other kinds of skill keep their current input when the lock mode changes.
    if (context_->Model().OperationType == ESOP_TARGET) NewSkillInput();
}

void SkillButtonActor::NewSkillInput() {
    SetSkillInput(Core ? SkillInputMgr::Instance().CreateSkillInput(*context_) : nullptr);
}

void SkillButtonActor::SetSkillInput(const Ref<::SkillInput>& input) {
    // The member is swapped before the old input is taken apart, so SkillInput() already returns
    // the new one. The old input loses its skill and view before it is handed back, and thus can't
    // act on this button later.
    if (const Ref<::SkillInput> old = std::exchange(skillInput_, input)) {
        old->SetContext(nullptr);
        old->View = {};
        SkillInputMgr::Instance().RecycleSkillInput(old);
    }
    if (!input) return;
    input->View = model_.get();
    input->SetContext(context_.get());
}

void SkillButtonActor::EnableSkillInput(bool enable) const {
    if (skillInput_) skillInput_->SetEnable(enable);
}

void SkillButtonActor::OnSetLevel(int level) {
    // At least 1, so a table without a maximum doesn't cause a division by zero. Level 2 of 4
    // fills half of the ring, level 0 none of it.
    const int maxLevel = std::max(context_->Model().MaxLevel, 1);
    model_->View().OnFillAmount(float(level) / float(maxLevel), Img_LevelRing);
}

void SkillButtonActor::SetParam(const SkillButtonCreateInfo& info) {
    if (SceneObject* const object = model_->engineObject()) object->SetActive(true);
    // The manager files the button under this number, so it must be set before the button is added
    // there. The model must not be null.
    instanceID_ = info.model->Type;
}

void SkillButtonActor::OnEnable() {
    ActorBase::OnEnable();
    model_->Passive.AddListener(shown_.bind<&SkillButtonActor::SetButtonModelSize>(this));
    model_->Show(true);
}

void SkillButtonActor::SetButtonModelSize(bool passive) {
    const SkillButtonModelData& row = model_->staticData();
    model_->View().SetIconSizeDelta(passive ? row.PassiveIconSize : row.InitiativeIconSize);
    model_->View().SetMaskSizeDelta(passive ? row.PassiveMaskSize : row.InitiativeMaskSize);
}

void SkillButtonActor::OnDisable() {
    ActorBase::OnDisable();
    // Without this, a hidden button would still be resized when its skill turns passive or active.
    shown_.Clear();
    model_->Show(false);
}

void SkillButtonActor::OnExit() {
    ActorBase::OnExit();
    SetContext(nullptr);
}

void SkillButtonActor::Reset() {
    SetEnable(false);
    controllers_.Clear();
    instanceID_ = -1;
    ParentID = TargetID = 0;
    PositionType = SK_NONE;
    // SetuiPosition may have moved the button; the next user should start from the table's
    // position. This reads the model, so Init must have succeeded.
    ResetPosition();
}

void SkillButtonActor::Dispose() {
    // Keeps the object alive to the end of the method, even if the base class gives up the last
    // other reference.
    const Ref<SkillButtonActor> alive = this;
    ActorBase::Dispose();
    SetContext(nullptr);
    // Null if Init found no table row. SetContext above is harmless then, since it returns at once
    // when there was no skill.
    if (model_) model_->Dispose();
}

void SkillButtonActorHelper::SkillLevelUp(const std::vector<Ref<HeroSkillModel>>& skills,
                                          GameMsg::MsgUserSkill::ActionType action) {
    GameMsg::MsgUserSkill request;
    request.Action = action;
    request.IdUser = std::uint32_t(BattleDataManager::Instance().PlayerHeroID);
    for (const Ref<HeroSkillModel>& skill : skills) {
        GameMsg::MsgUserSkill::SkillInfo& entry = request.Skill.emplace_back();
        entry.IdSkill = std::uint32_t(skill->SkillID.Value());
        // This is the current level. Nothing is raised here; the request just reports it along
        // with the action.
        entry.Skilllev = std::uint32_t(skill->Level.Value());
    }
    TellBattle(request);
}

void SkillButtonActorHelper::Show(SkillButtonActor& button, bool show) {
    button.ButtonModel().Show(show);
    button.ButtonModel().View().SetActive(show);
}

void SkillButtonActorHelper::LevelUpShow(SkillButtonActor& button, bool show) {
    SkillButtonSkillPointArgs args{show};
    button.RaiseEvent(LevelEventDefine::ELE_SKILLBUTTON_MODEL_LEVELUP_ENABLE, args);
}
