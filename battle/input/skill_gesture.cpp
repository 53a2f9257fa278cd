/*
 * Turns touches and keys on a skill into an aim and a cast. OnGesture and OnKey wrap their
 * reactions with InTurn and hand them to the shared PlayerAim, which decides when they run. A
 * reaction raises a search event, reads the result from the caster's PreSelectTarget, writes the
 * aim into the input's Data and then triggers or cancels the input. That order matters: a target
 * read before the search would be the one of an earlier search. Create picks the subclass that
 * replaces some of these steps; the base class casts at the target it finds.
 */
#include "battle/input/skill_gesture.h"
#include "battle/actors/character_director.h"
#include "battle/actors/character_helper.h"
#include "battle/actors/skills/actor_skill_helper.h"
#include "battle/buttons/skill_button_effects.h"
#include "battle/events/interface_args.h"
#include "battle/input/click_gesture.h"
#include "battle/input/events.h"
#include "battle/input/gamepad_gesture.h"
#include "battle/input/skill_input_kinds.h"
#include "battle/input/skill_input_mgr.h"
#include "battle/input/swipe_gesture.h"
#include "battle/world/battle_data_manager.h"
#include "battle/world/terrain.h"
#include "core/app/frame_steps.h"
#include "core/behavior/novice_behavior_player.h"
#include "core/events/game_event_manager.h"
#include "core/events/ui_event_manager.h"
#include "core/panels/windows/window.h"
#include "core/settings/setting_mgr.h"
#include "engine/engine.h"

namespace Event = LevelEventDefine;

// Kinds without a case of their own get the joystick. Callers must expect null, for ESIT_None.
Ref<SkillGesture> SkillGesture::Create(SkillInput& input) {
    switch (input.Kind.SkillGesture) {
    case ESkillInputType::ESIT_None: return nullptr;
    case ESkillInputType::ESIT_Gesture: return make<SkillGestureGesture>(input);
    case ESkillInputType::ESIT_Click: return make<SkillGestureClick>(input);
    case ESkillInputType::ESIT_Gamepad: return make<SkillGestureGamepad>(input);
    default: return make<SkillGestureJoystick>(input);
    }
}

SkillGesture::SkillGesture(SkillInput& input) : input_(input), skill_(input.Context()) {}

bool SkillGesture::OnGesture(const Gesture& gesture, bool onButton) {
    PlayerAim& aim = SkillInputMgr::Instance().Aim();
    switch (gesture.kind) {
    case GestureKind::FingerDown:
        if (!onButton) return false;
        // InTurn copies the gesture and holds references to the input and to this object, because
        // PlayerAim may run the call after OnGesture has returned.
        aim.Press(input_, InTurn(&SkillGesture::OnFingerDown, gesture));
        // Press and release in one go make the attack start at the touch.
        if (AttacksOnPress()) aim.Release(input_, InTurn(&SkillGesture::OnCommandTriggerSkill));
        return true;
    case GestureKind::FingerUp:
        aim.Release(input_, InTurn(&SkillGesture::OnFingerUp, gesture, onButton));
        return true;
    case GestureKind::Swipe: return OnFingerSwipe(gesture);
    default: return false;
    }
}

// ---- Finding a target

void SkillGesture::RaiseEventSearchTarget(SearchType type) {
    TargetSearchArgs args{TargetSearchArgs::PreSelect, type, Skill().SkillID.Value(), Data().Position};
    // The callers read PreSelectTarget right after this returns, so listeners have to finish the
    // search within the call.
    Caster().RaiseEvent(Event::ELE_ACTOR_ENEMY_SEARCH, args);
}

void SkillGesture::OnSearchEnemy() {
    if (Skill().SkillID.Value() == SkillDefine::SKILL_Talent_Discipline)
        return RaiseEventSearchTarget(SearchType::Discipline);
    const SettingConfig& settings = SettingMgr::Instance().CurrentSetting();
    // Without a target lock, ReSearch drops the current target first, so it is gone even if the
    // search then finds nobody.
    if (settings.TargetLockMode.Value() == ETargetLockType::None && settings.ReSearch.Value())
        ChangeCurrentTarget(Caster(), nullptr);
    RaiseEventSearchTarget(SearchType::Smart);
}

void SkillGesture::SmartSearchPreSelectTarget() {
    if (Model().DirectQuickCastType == ESDT_FACE) return SetData(Caster());
    OnSearchEnemy();
    // A leftover axis would make SkillIndicator::Place take the aim for a steered one and draw the
    // shape at the point even when that is out of range, where it otherwise may draw it at the
    // hero.
    SetAxis({}, 0);
    const ActorRef target = Caster().PreSelectTarget;
    SetData(target ? *target : Caster());
}

bool SkillGesture::IsSuitableTarget(const DynamicCharacter* target) const {
    if (!target || !CanSelect(*target)) return false;
    const bool isAlly = target->IsAlly();
    // The caster is ruled out only as an enemy; a skill whose TeamMask fits can still choose the
    // caster if it counts as its own ally.
    if (target->Is(Model().EnemyMask) && !isAlly && target != &Caster()) return true;
    return target->Is(Model().TeamMask) && isAlly;
}

// Doesn't unmark the caster's current target.
void SkillGesture::SetTarget(const ActorRef& target) {
    if (target == target_) return;
    // The destructor also gets here, when the skill may have lost its caster, so Context() is
    // checked before Caster() dereferences it.
    const bool isCurrentTarget = Skill().Context() && target_ == Caster().CurrentTarget.Value();
    if (target_ && !isCurrentTarget) target_->Selected.SetValue(false);
    target_ = target;
    if (target_) target_->Selected.SetValue(true);
}

// ---- Aiming

Vector3 SkillGesture::DirDataNormalized(const Vector3& point) const {
    // Height is dropped before normalizing, so a target uphill still gives a level direction.
    const Vector3 way = point - Caster().Position();
    return Vector3(way.x, 0, way.z).Normalized();
}

static Vector3 OnGround(const Vector3& point) {
    return {point.x, TerrainDataMgr::Instance().GetHeight(point.x, point.z), point.z};
}

static Vector3 Forward(const DynamicCharacter& actor) { return actor.Rotation() * Vector3(0, 0, 1); }

void SkillGesture::SetData(const Vector3& point) {
    const float cameraStep = 1.5f * FrameSteps();   // meters; the camera follows the aim
    switch (Model().OperationType) {
    case ESOP_POSITION:
    case ESOP_RANGE_TARGET: {
        const Vector3 way = OnGround(point) - Data().Position;
        const float distance = way.Length();
        // Limits how far the aim moves in one call, so that the camera glides. With FrameSteps()
        // at 1 and a point 4 m away, the first call leaves 2.5 m and the second 1 m; the third
        // covers the rest, because 1 m is below the step of 1.5 m. Aiming at an actor, in the
        // other SetData, has no such limit.
        const bool step = Model().ShowRangeType == ESST_CIRCLECAMERA && distance > cameraStep;
        Data().Position += step ? way * (cameraStep / distance) : way;
        break;
    }
    case ESOP_DIR: Data().Direction = DirDataNormalized(point); break;
    default: break;
    }
}

void SkillGesture::SetData(const DynamicCharacter& target) {
    // The way from the caster to itself has no length and so no direction; its facing is used
    // instead.
    const bool isSelf = &target == &Caster();
    switch (Model().OperationType) {
    case ESOP_POSITION:
    case ESOP_RANGE_TARGET: Data().Position = OnGround(target.Position()); break;
    case ESOP_TARGET: Data().Target = const_cast<DynamicCharacter*>(&target); [[fallthrough]];
    case ESOP_DIR: Data().Direction = isSelf ? Forward(target) : DirDataNormalized(target.Position()); break;
    default: break;
    }
}

void SkillGesture::SetAxis(const Vector2& axis, float angle) {
    Data().Axis = axis;
    Data().Angle = BattleDataManager::Instance().ScreenToMapAngle(angle);
}

// ---- Casting

void SkillGesture::TriggerSkill(const ActorRef& target) {
    if (target) SetData(*target);
    if (Model().OperationType == ESOP_TARGET || Model().OperationType == ESOP_RANGE_TARGET)
        ChangeCurrentTarget(Caster(), target);
    Input().TriggerSkill();
}

void SkillGesture::CancelForNoTarget() {
    Input().CancelSkill();
    Caster().RaiseEvent(Event::ELE_ACTOR_NOTARGET);
    if (!Model().EnemyMask) GameUI::Window::Hint("Battle.NobodyToHelp");
}

void SkillGesture::OnTriggerSkill() {
    ChangeCurrentTarget(Caster(), Caster().PreSelectTarget);
    // Only a direction skill can do without a target here: it is cast where the caster faces.
    // Target and position skills are cancelled.
    if (const ActorRef target = Caster().CurrentTarget.Value()) return TriggerSkill(target);
    switch (Model().OperationType) {
    case ESOP_TARGET:
    case ESOP_POSITION: return CancelForNoTarget();
    case ESOP_DIR: return TriggerSkill(&Caster());
    default: return;
    }
}

void SkillGesture::NotifyGuide(EGestureType gesture) {
    NoviceBehaviorPlayer* const guide = NoviceBehaviorPlayer::Focused();
    if (!guide) return;
    guide->SetEvent(BehaviorEventDef::SkillGesture, EnumTexts(gesture)[gesture].name);
    guide->SetData(BehaviorDataDicDef::SkillGesture, int(gesture));
}

void SkillGesture::SmartTriggerSkill() {
    NotifyGuide(EGT_None);
    switch (Model().OperationType) {
    case ESOP_INST: {
        if (Skill().SkillID.Value() != SkillDefine::SKILL_Talent_Deliver) return TriggerSkill(&Caster());
        TalentDeliverArgs args{.SkillID = SkillDefine::SKILL_Talent_Deliver, .Actor = &Caster()};
        return Raise(BattleEvent::Battle_Start_TalentDeliver, args);
    }
    case ESOP_DIR:
        if (Model().DirectQuickCastType == ESDT_FACE) return TriggerSkill(&Caster());
        break;
    case ESOP_TARGET:
    case ESOP_POSITION:
    case ESOP_RANGE_TARGET:
        // An attack still on cooldown is cancelled before the search, which could drop the current
        // target.
        if (Skill().Type == SK_ATTACK && Skill().CD.Value() > 0) return Input().CancelSkill();
        if (IsPlacedAtHero()) {
            // Calls the input directly, because TriggerSkill(&Caster()) would make the hero the
            // current target for a target or range target skill.
            Data().Position = Caster().Position();
            return Input().TriggerSkill();
        }
        break;
    default: return;
    }
    OnSearchEnemy();
    OnTriggerSkill();
}

// A ward, or another skill without a target: it is placed at the hero's position.
bool SkillGesture::IsPlacedAtHero() const {
    // With both masks empty a search has nobody to look for, and OnTriggerSkill would cancel the
    // skill for want of a target.
    const bool hasNoTargets =
        Model().OperationType == ESOP_POSITION && !Model().EnemyMask && !Model().TeamMask;
    return hasNoTargets || Model().Type == SK_EYE || Model().Type == SK_EYE_TRUE;
}

// ---- The buttons next to the attack button

bool SkillGesture::IsAuxiliary() const { return SkillButtonHelper::IsAuxiliaryBtn(Skill().Type); }

bool SkillGesture::NeedsAim() const {
    return Model().OperationType != ESOP_INST && Skill().Type != SK_ATTACK && !IsAuxiliary();
}

// Auxiliary buttons bypass the smart cast, since they have a search or an event of their own. The
// result is true even if the skill was cancelled, because no click is awaited.
bool SkillGesture::OnCommandTriggerSkill() {
    if (IsAuxiliary())
        OnFingerUpBy(Skill().SkillID.Value());
    else
        SmartTriggerSkill();
    return true;
}

// Fights with the basic attack, so if the caster has none, nothing is sent, not even SET_Trigger.
// With an attack but no target found, SET_Trigger is still raised.
void SkillGesture::TriggerSkillKillBoss() {
    RaiseEventSearchTarget(SearchType::KillBoss);
    const Ref<HeroSkillModel> attack = ActorSkillHelper::GetSkill(Caster(), SK_ATTACK, false);
    if (!attack) return;
    if (const ActorRef target = Caster().PreSelectTarget) {
        ChangeCurrentTarget(Caster(), target);
        ActorSkillHelper::SendAttack(Caster(), target.get(), attack->SkillID.Value());
    }
    Input().Raise(ActorSkillInputArgs::SET_Trigger);
}

void SkillGesture::OnFingerUpBy(int skillID) {
    if (skillID == SkillDefine::SKILL_KillBoss) return TriggerSkillKillBoss();
    // Ids other than SKILL_KillBoss and SKILL_HitTower end up as LastHitSolider, so a new
    // auxiliary button needs a case of its own.
    JoystickAttackArgs args{skillID == SkillDefine::SKILL_HitTower ? JoystickAttackArgs::LastHitTower
                                                                   : JoystickAttackArgs::LastHitSolider};
    GameEventManager::Instance().RaiseEvent(Event::ELE_JOYSTICK_ATTACK, &Caster(), args);
    Input().Raise(ActorSkillInputArgs::SET_Trigger);
}

bool SkillGesture::AttacksOnPress() const {
    return Skill().Type == SK_ATTACK &&
           SettingMgr::Instance().CurrentSetting().TargetLockMode.Value() != ETargetLockType::TargetPrecise;
}

// Continues with the same target after the hero was steered elsewhere, or with the next one, preferring one
// in range.
void SkillGesture::ContinueAttack() {
    if (Skill().IsSustained()) return;
    OnSearchEnemy();
    ActorRef target = Caster().PreSelectTarget;
    if (!Skill().Reaches(target.get())) {
        RaiseEventSearchTarget(SearchType::Discipline);
        // If the second search finds nobody, the target of the first one stays. It may be out of
        // reach and is still attacked, provided that it is within lock range.
        if (Caster().PreSelectTarget) target = Caster().PreSelectTarget;
    }
    if (Skill().IsInLockRange(target.get())) Attack(target);   // the hero doesn't run after distant targets
}

void SkillGesture::Attack(const ActorRef& target) {
    ChangeCurrentTarget(Caster(), target);
    ActorSkillHelper::SendAttack(Caster(), target.get(), Skill().SkillID.Value());
}

// ---- Keys

bool SkillGesture::OnKey(KeyboardEvent::KeyCode keyCode, KeyboardEvent::KeyEvent keyEvent) {
    using enum KeyboardEvent::KeyCode;
    static constexpr std::pair<KeyboardEvent::KeyCode, SkillType> keys[] = {{Skill1, SK_SKILL_1},
                                                                            {Skill2, SK_SKILL_2},
                                                                            {Skill3, SK_SKILL_3},
                                                                            {Skill4, SK_SKILL_4},
                                                                            {Item1, SK_ITEM_1},
                                                                            {Item2, SK_ITEM_2},
                                                                            {Item3, SK_ITEM_3},
                                                                            {Item4, SK_ITEM_4},
                                                                            {Item5, SK_ITEM_5},
                                                                            {Item6, SK_ITEM_6},
                                                                            {Eye, SK_EYE},
                                                                            {Attack, SK_ATTACK},
                                                                            {SummonerSkill_1, SK_SUMMOR_1},
                                                                            {SummonerSkill_2, SK_SUMMOR_2},
                                                                            {TownPortal, SK_TOWN_PORTAL}};
    // Key and skill type must match as a pair, so a gesture takes just its own key: Skill2 on a
    // gesture for SK_SKILL_1 gives false, which leaves the key to another gesture.
    if (std::ranges::find(keys, std::pair(keyCode, Skill().Type)) == std::end(keys)) return false;
    const bool isDown = keyEvent == KeyboardEvent::KeyEvent::KeyDown;
    PlayerAim& aim = SkillInputMgr::Instance().Aim();
    // Without CastsOnKeyUp the skill is cast when the key goes down; letting go then does nothing
    // but is still reported as used. Do keeps the cast behind a tapped key that is still down,
    // like the blow in "Q.!.q" of the PlayerAim test.
    if (!CastsOnKeyUp()) {
        if (isDown) aim.Do(InTurn(&SkillGesture::OnCommandTriggerSkill));
    } else if (isDown) {
        aim.Press(input_, InTurn(&SkillGesture::OnCommandKeyDown));
        // This aim doesn't depend on the key being held, so the release is given at once, and
        // OnCommandKeyUp can return false to wait for the click.
        if (AimsUntilClick()) aim.Release(input_, InTurn(&SkillGesture::OnCommandKeyUp));
    } else {
        aim.Release(input_, InTurn(&SkillGesture::OnCommandKeyUp));
    }
    return true;
}
