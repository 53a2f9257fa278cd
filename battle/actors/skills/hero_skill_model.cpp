/*
 * Takes one skill through its phases. StartCP and StartCBS begin the cast phases, StartCD sets
 * FINISH, and StartCDTime sets the cooldown; each timer is kept as a start time, from which Update
 * recalculates the time left and moves the state from CBS to FINISH to IDLE. Level selects the
 * table row in LevelModel through OnLevel, and times, range and costs come from that row, which
 * may be null. The checks in the second half reach the actor through a weak pointer and allow for
 * its absence.
 */
#include "battle/actors/skills/hero_skill_model.h"
#include "base/game_time.h"
#include "battle/actors/character.h"
#include "battle/actors/character_helper.h"
#include "battle/actors/models/role_skin.h"
#include "battle/actors/skills/actor_skill_helper.h"
#include "battle/actors/skills/skill_action_mgr.h"
#include "battle/buttons/events.h"
#include "core/events/game_event_manager.h"
#include "core/settings/setting_mgr.h"
#include "engine/text/localization.h"
#include "lobby/actors/skill_descriptions.h"
#include "lobby/rooms/room_mgr.h"

// This setting affects more than the display: when it is off, StartCD and Update end the cooldown
// at once.
static bool ShowsCD() { return SettingMgr::Instance().CurrentSetting().SkillCD.Value(); }

HeroSkillModel::HeroSkillModel(const SkillData& data, DynamicCharacter& actor, bool active)
    : Data(data),
      Type(data.SkillModel.Type),
      Active(active),
      SkillID(data.SkillModel.ID),
      Hide(Type == SK_ATTACK),
      CanShowCD(Type != SK_ATTACK),
      context_(&actor) {
    // OnLevel sets LevelModel, which the next line reads, so the listener has to be added first.
    // At level 0 it selects the row of level 1, whose id becomes RootID.
    Level.AddListener(bind<&HeroSkillModel::OnLevel>(this));
    RootID = LevelModel ? LevelModel->ID : SkillID.Value();

    // The tables for the role's skin may list its other skills too, hence the check with
    // HasSkillID. The common tables are used only if nothing there fits.
    const int skin = actor.CurSkin ? actor.CurSkin->RelativeSkinID() : 0;
    SkillSkinReactableMgr& tables = SkillSkinReactableMgr::Instance();
    if (const SkillSkinReactable* const table = tables.GetSkillSkinReactable(actor.StaticData().RoleID, skin))
        for (const auto* const list : {&table->ListSkillReactable(), &table->ListSkillActionReactable()})
            for (const SkillLevelReactable& level : *list)
                if (HasSkillID(level.SkillID)) reactables_.push_back(&level);
    if (!reactables_.empty()) return;
    for (const SkillLevelReactable* const common : {tables.GetCommonSkillLevelReactable(Model().ID),
                                                    tables.GetCommonSkillActionLevelReactable(Model().ID)})
        if (common) reactables_.push_back(common);
}

// Level 0 uses the row of level 1, so the range is known before the skill is learned. If there is
// no row, RangeLength and TierCD keep their old values.
void HeroSkillModel::OnLevel(int level) {
    LevelModel = Data.GetSkillLevelByLevel(std::max(level, 1));
    if (!LevelModel) return;
    RangeLength = LevelModel->RangeLength;
    TierCD = LevelModel->TierCD;
}

const SkillLevelReactable* HeroSkillModel::FindReactable(int id) const {
    for (const SkillLevelReactable* const level : reactables_)
        if (level->HasReactableID(id)) return level;
    return nullptr;
}

const std::string& HeroSkillModel::GetBehaviorPath(int reactableID) const {
    static const std::string none;
    const SkillLevelReactable* const level = FindReactable(reactableID);
    return level ? level->GetSkillReactable(reactableID)->ExternalBehaviorTreePath : none;
}

int HeroSkillModel::GetSkillLevelID(int actionID) const {
    const SkillLevelReactable* const level = FindReactable(actionID);
    return level ? level->SkillID : 0;
}

// CanShowCD stays false until StartCBS. With a CPTime of 200 ms, two frames of 50 ms leave 100.
void HeroSkillModel::StartCP() {
    CanShowCD = false;
    State.SetValue(SkillState::CP);
    startCPTime_ = Clocks::Battle().Now();
    CPTime.SetValue(LevelModel ? LevelModel->CPTime : 0);
}

void HeroSkillModel::StartCBS() {
    State.SetValue(SkillState::CBS);
    startCBSTime_ = Clocks::Battle().Now();
    CBSTime.SetValue(LevelModel ? LevelModel->CBSTime : 0);
    CanShowCD = true;
    // Without a CBS phase the skill goes straight to FINISH. If it has no cooldown either, it
    // stays in CBS until another call changes the state.
    if (LevelModel && LevelModel->CBSTime == 0 && LevelModel->CDTime > 0) State.SetValue(SkillState::FINISH);
}

// The length of the cooldown is set by StartCDTime, not here. A skill without one passes through
// FINISH to IDLE, so listeners of State get both.
void HeroSkillModel::StartCD() {
    if (!ShowsCD()) return StartIDLE();
    State.SetValue(SkillState::FINISH);
    if (!LevelModel || LevelModel->CDTime <= 0) State.SetValue(SkillState::IDLE);
}

void HeroSkillModel::StartIDLE() {
    CD.SetValue(0);
    State.SetValue(SkillState::IDLE);
}

// If the server changes the remaining time, the total cooldown stays the same, and its start time moves.
void HeroSkillModel::StartCDTime(float seconds) {
    if (seconds == 0) StartIDLE();
    int elapsedMs = 0;
    // If 5 of 8 s are left and the server says 3, elapsedMs is 5000 and the start moves to 5 s
    // ago. If it says 10, elapsedMs is -2000, and Update arrives at 10 s. With -1 the table's full
    // cooldown starts, even if one is running.
    if (seconds == -1)
        MaxCDTime = LevelModel ? LevelModel->CDTime : 0;
    else if (CD.Value() > 0)
        elapsedMs = int((MaxCDTime - seconds) * 1000);
    else
        MaxCDTime = seconds;
    CD.SetValue(MaxCDTime);
    startCDTime_ = Clocks::Battle().Now() - elapsedMs;
}

void HeroSkillModel::ClearCBSTime() {
    if (State.Value() == SkillState::CBS) CBSTime.SetValue(0);
}

// FINISH is left alone, so a reset doesn't cut a running cooldown short.
void HeroSkillModel::ResetSkillState() {
    if (State.Value() == SkillState::CP || State.Value() == SkillState::CBS) State.SetValue(SkillState::IDLE);
}

// The order matters: a CBS phase that ends sets FINISH, which the last line turns into IDLE in the
// same frame if no cooldown is running. CP isn't ended here, even when CPTime falls below 0.
void HeroSkillModel::Update() {
    const BaseTime& clock = Clocks::Battle();
    if (State.Value() == SkillState::CP && LevelModel)
        CPTime.SetValue(LevelModel->CPTime - clock.Pass(startCPTime_));
    if (State.Value() == SkillState::CBS && LevelModel) {
        CBSTime.SetValue(LevelModel->CBSTime - clock.Pass(startCBSTime_));
        if (CBSTime.Value() < 1 && LevelModel->CDTime > 0) State.SetValue(SkillState::FINISH);
    }
    if (!ShowsCD())
        CD.SetValue(0);
    else if (CD.Value() > 0)
        CD.SetValue(std::max(MaxCDTime - float(clock.Pass(startCDTime_)) / 1000, 0.f));
    if (CD.Value() <= 0 && State.Value() == SkillState::FINISH) State.SetValue(SkillState::IDLE);
}

// Through OnLevel, level 0 also brings back the range of level 1. Type and ItemID are kept.
void HeroSkillModel::Clear() {
    Level.SetValue(0);
    Active.SetValue(false);
    CD.SetValue(0);
    AbsorbValue.SetValue(0);
    State.SetValue(SkillState::IDLE);
    SkillID.SetValue(RootID);
}

// Level is copied before TierCD and RangeLength, because the target's OnLevel fills both from its
// table and would overwrite the copied values.
void HeroSkillModel::CopyValueTo(HeroSkillModel& target) const {
    target.SkillID.SetValue(SkillID.Value());
    target.Level.SetValue(Level.Value());
    target.Active.SetValue(Active.Value());
    target.skillTierStateHandler.CopyFrom(skillTierStateHandler);
    target.TierCD = TierCD;
    target.SkillRandomNum = SkillRandomNum;
    target.startCBSTime_ = startCBSTime_;
    target.startCPTime_ = startCPTime_;
    target.SectionActive.SetValue(SectionActive.Value());
    target.AbsorbValue.SetValue(AbsorbValue.Value());
    target.Useable.SetValue(Useable.Value());
    target.ItemID = ItemID;
    target.RangeLength = RangeLength;
    target.Type = Type;
    CopyCooldownTo(target);
}

// Update calculates CD from MaxCDTime and startCDTime_, so a copied CD alone wouldn't survive the
// next frame. A cast in its CP phase isn't carried over.
void HeroSkillModel::CopyCooldownTo(HeroSkillModel& target) const {
    target.MaxCDTime = MaxCDTime;
    target.startCDTime_ = startCDTime_;
    target.CD.SetValue(CD.Value());
    target.State.SetValue(State.Value() == SkillState::CP ? SkillState::IDLE : State.Value());
}

// SkillID must already hold the new id. The event is raised even if the actor is gone, with 0 as
// actorID.
void HeroSkillModel::OnSkillEnhanceSucceed(int oldSkillID) const {
    DynamicCharacter* const actor = Context();
    ActorSkillButtonArgs args{.action = SkillButtonAction::ChangeSkillByEnhance,
                              .type = Type,
                              .actorID = actor ? actor->InstanceID() : 0,
                              .oldSkillID = oldSkillID,
                              .newSkillID = SkillID.Value(),
                              .section = Model().Section};
    GameEventManager::Instance().RaiseEvent(LevelEventDefine::ELE_ACTOR_SKILL_EVENT, actor, args);
}

void HeroSkillModel::Dispose() {
    const auto end = [](auto&... notifiers) { (notifiers.RemoveAllListener(), ...); };
    end(Level, Active, SkillID, CD, CBSTime, CPTime, AbsorbValue, SectionActive, Useable, State);
    skillTierStateHandler.Clear();
    MarkDestroyed();
}

bool HeroSkillModel::IsDeadState() const {
    const DynamicCharacter* const actor = Context();
    return !actor || !actor->Alive.Value() || actor->State.Is(STATE_DYING);
}

bool HeroSkillModel::CanUse() const {
    const DynamicCharacter* const actor = Context();
    return Active.Value() && Ready() && actor && actor->Alive.Value() && !Model().Passive;
}

// ConditionMask tells which conditions block this skill; with neither flag set, no state of the
// actor disables it here.
bool HeroSkillModel::IsDisable() const {
    const DynamicCharacter* const actor = Context();
    if (!actor) return false;
    const int mask = Model().ConditionMask;
    return (mask & Condition_Abnormal && actor->State.IsAbnormal()) ||
           (mask & Condition_Attack && ActorSkillHelper::NotAttack(*actor));
}

bool HeroSkillModel::IsSustained() const {
    const DynamicCharacter* const actor = Context();
    return actor && actor->State.Is(STATE_SUSTAINEDSkill);
}

bool HeroSkillModel::IsSilence() const {
    const DynamicCharacter* const actor = Context();
    return Model().ConditionMask & Condition_Silence && actor && actor->State.Is(STATE_SILENCE);
}

bool HeroSkillModel::IsImprisonment() const {
    const DynamicCharacter* const actor = Context();
    return Model().ConditionMask & Condition_Imprisonment && Model().ShiftSkill && actor &&
           actor->State.Is(STATE_IMPRISONMENT);
}

bool HeroSkillModel::IsUnUseable() const {
    const DynamicCharacter* const actor = Context();
    return actor && actor->State.Is(STATE_UNUSABLE) && !Useable.Value();
}

// Exactly the required amount is enough, for mana as for life. A value that the actor doesn't have
// counts as too low. In a fire match, costs aren't checked.
bool HeroSkillModel::ManaEnough() const {
    if (IsFireMatch(MobaRoom::RoomMgr::Instance().CurRoomType())) return true;
    const DynamicCharacter* const actor = Context();
    if (!actor || !LevelModel) return false;
    const auto mana = actor->DynamicData.GetValue(HERO_CURR_MP),
               life = actor->DynamicData.GetValue(HERO_CURR_HP);
    return mana && life && *mana >= LevelModel->ExpandMP && *life >= LevelModel->ExpandHP;
}

// The indicator grows with the actor, so the range is divided by the scale: 6 m at scale 1.5 gives
// 4, which is drawn as 6.
float HeroSkillModel::GetInputRangeLength() const {
    const DynamicCharacter* const actor = Context();
    const float scale = actor ? actor->Scale() : 1;
    return scale > 0 ? RangeLength / scale : RangeLength;
}

bool HeroSkillModel::IsWithin(const DynamicCharacter* target, float range) const {
    const DynamicCharacter* const actor = Context();
    return actor && target && CompareDistanceEx(*actor, *target, range);
}

// For buildings, the distance to the wall counts, but not what skills have added to the range.
bool HeroSkillModel::Reaches(const DynamicCharacter* target) const {
    const CharacterModelData* const body = target ? target->ModelData() : nullptr;
    if (!body || !LevelModel || !target->Is(EROLE_BUILDING)) return IsInAttackRange(target);
    // With 6 m in the table and a radius of 2, the limit is 8 m, even if RangeLength has grown to
    // 7.
    return IsWithin(target, LevelModel->RangeLength + body->Radius);
}

// An empty list restricts nothing, as none_of and all_of are both true for it.
bool HeroSkillModel::SelectTargetStateExist(const DynamicCharacter& target) const {
    const auto has = [&](int state) {
        return SkillActionDataMgr::Instance().GetState(state, target.InstanceID()) != nullptr;
    };
    return std::ranges::none_of(Model().DisableStateID, has) &&
           std::ranges::all_of(Model().EnableStateID, has);
}

// Damage and factor come from the given row, which needn't be the current level's; the other
// values are the actor's present ones, or 0 without an actor.
std::string HeroSkillModel::ExplainSkillFormula(const SkillLevel& level) const {
    const DynamicCharacter* const actor = Context();
    const auto number = [&](EACTORDATA type) { return actor ? float(actor->Value(type)) : 0; };
    const BattleSkillDesHelper::Values values{{"N", float(level.Damage)},
                                              {"F", number(HERO_CURR_MAGIC_ATTACK)},
                                              {"G", number(HERO_CURR_MIN_ATTACK)},
                                              {"Ar", number(HERO_CURR_ARMOR)},
                                              {"Mk", number(HERO_CURR_MAGIC_ARMOR)},
                                              {"CA", number(HERO_CONVERT_ATTACK)},
                                              {"Mh", number(HERO_CURR_HP_LIMIT)},
                                              {"Xf", level.Factor},
                                              {"Xg", level.Factor}};
    return BattleSkillDesHelper::ExplainSkillFormulaExpression(LocalTextOr(level.Description), values);
}
