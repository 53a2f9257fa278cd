/*
 * Turns gestures, keys and stick moves for one skill button into an aim, and the aim into a
 * message to the battle server. SetContext attaches a skill and builds the parts that serve it;
 * input then goes to the gesture object, which fills Data. TriggerSkill has Aim combine Data with
 * the caster's current target, and passes the result to Send. Whether a skill is being aimed is
 * not stored here: Show asks SkillInputMgr, and its PlayerAim is what SetShow changes.
 */
#include "battle/input/skill_input.h"
#include "battle/actors/character_helper.h"
#include "battle/actors/skills/actor_skill_helper.h"
#include "battle/control/joystick_move_controller.h"
#include "battle/input/events.h"
#include "battle/input/skill_gesture.h"
#include "battle/input/skill_gesture_tips.h"
#include "battle/input/skill_indicator.h"
#include "battle/input/skill_input_kinds.h"
#include "battle/input/skill_input_mgr.h"
#include "battle/input/skill_ui.h"
#include "battle/world/battle_data_manager.h"
#include "battle/world/terrain.h"
#include "battle/world/world_place.h"
#include "core/events/game_event_manager.h"
#include "core/events/ui_event_manager.h"
#include "core/ui/touch/finger_hit.h"
#include "core/ui/ui_root.h"
#include "engine/engine.h"
#include "net/tell_battle.h"
#include "protocol/messages/battle_commands.h"
#include "protocol/messages/battle_items.h"

using namespace GameUI;

namespace Event = LevelEventDefine;

SkillInput::SkillInput(const SkillInputKind& kind) : Kind(kind) {}
SkillInput::~SkillInput() = default;

DynamicCharacter* SkillInput::Caster() const {
    DynamicCharacter* const caster = context_ ? context_->Context() : nullptr;
    return caster && !caster->Destroyed() ? caster : nullptr;
}

void SkillInput::SetContext(HeroSkillModel* skill) {
    // A repeated call with the same skill keeps Data, the parts and a running aim.
    if (skill == context_.get()) return;
    if (!context_.Empty()) {
        // The aim is ended and the parts are hidden before they are released, as HideParts can
        // only reach parts that are still set.
        SetEnable(false);
        HideParts();
        ui_ = nullptr;
        gesture_ = nullptr;
        indicator_ = nullptr;
        ::Raise(Event::ELE_SKILLGESTUREEX_TIPS, SkillGestureArgs{});
    }
    context_ = skill;
    Data = {};
    attackFinger = -1;
    if (!skill) return;
    // The parts are built after context_ is set, because SkillUI reads the skill through Context()
    // without a null check.
    ui_ = SkillUI::Create(*this);
    gesture_ = SkillGesture::Create(*this);
    indicator_ = make<SkillIndicator>(*this);
    ::Raise(Event::ELE_SKILLGESTUREEX_TIPS, SkillGestureArgs{this});
    // This writes only DEFAULT_ENABLE. If TIER_DISPLAY_ENABLE is false, the input stays disabled
    // even for a usable skill.
    SetEnable(skill->CanUse());
}

void SkillInput::Clear() {
    enabledBy_.clear();
    SetContext(nullptr);
    // View goes last: SetContext(nullptr) hides the parts, and SkillUIJoystick needs View to hide
    // its joystick.
    View = {};
}

void SkillInput::SetEnable(bool value, SkillInputEnableEnum type) {
    enabledBy_[type] = value;
    // One false entry is enough to disable: with DEFAULT_ENABLE true and TIER_DISPLAY_ENABLE false
    // the result is false. A type that was never set has no entry and doesn't count.
    enable_ = std::ranges::all_of(enabledBy_, [](const auto& entry) { return entry.second; });
    // Disabling ends the aim, but enabling again doesn't resume it.
    if (!enable_) SetShow(false);
}

bool SkillInput::Show() const { return SkillInputMgr::Instance().CurrentSkillInput() == this; }

void SkillInput::SetShow(bool show) {
    if (show)
        SkillInputMgr::Instance().SetCurrentSkillInput(this);
    else
        SkillInputMgr::Instance().Aim().End(*this);
}

bool SkillInput::NeedsAim() const { return gesture_ && gesture_->NeedsAim(); }

void SkillInput::OnAim(bool isAimed) {
    auto& change = SkillInputMgr::Instance().CurrentSkillChange;
    // The value carries no meaning. Flipping it makes each start and end of an aim a change that
    // listeners can notice.
    change.SetValue(!change.Value());
    if (isAimed) {
        // Remembered so that Update drops the aim only if the button gets covered later, not if it
        // was covered from the start.
        wasCovered_ = IsCovered();
        // There is no null check here, so an input may be aimed only after SetContext has given it
        // a skill.
        indicator_->SetShow(true);
        if (ui_) ui_->Show();
    } else {
        HideParts();
        if (gesture_) gesture_->OnHide();
    }
    Raise(isAimed ? ActorSkillInputArgs::SET_Input_Begin : ActorSkillInputArgs::SET_Input_End);
}

// Projects the button's position to the screen and looks up the hot area at that point. The button
// counts as covered if that area's owner is not below the button's own. Without a view, a visible
// button or a hit, it counts as uncovered.
bool SkillInput::IsCovered() const {
    const UIComponent* const button = View ? View->Root() : nullptr;
    if (!button || !button->Visiable()) return false;
    const Vector3 middle = UIRoot::Instance().Camera()->WorldToScreen(button->Owner().WorldPosition());
    const Ref<UIHotArea> hit = HitByFinger(middle.XY());
    return hit && !hit->Owner().IsBelow(button->Owner());
}

void SkillInput::HideParts() {
    if (ui_) ui_->Hide();
    if (indicator_) indicator_->SetShow(false);
}

void SkillInput::Raise(ActorSkillInputArgs::SkillInputEventType type) const {
    DynamicCharacter* const caster = Caster();
    if (!caster) return;
    // context_ is set here, because Caster() returns null without it.
    ActorSkillInputArgs args{context_->SkillID.Value(), type, context_->Type};
    caster->RaiseEvent(Event::ELE_ACTOR_SKILL_INPUT, args);
    ::Raise(BattleEvent::BATTLE_SKILL_INPUT_EVENT, args);
}

void SkillInput::CancelSkill() {
    HideParts();
    SetShow(false);
    Raise(ActorSkillInputArgs::SET_Cancel);
}

void SkillInput::Update() {
    // Past this check, this input is the manager's current one, so the DropAim below cancels this
    // very input.
    if (!Show() || !Caster()) return;
    // A window has opened: don't cast behind it.
    if (!wasCovered_ && IsCovered()) return SkillInputMgr::Instance().DropAim();
    const Ref<SkillGesture> gesture = gesture_;   // it may cast and end the aim
    // The visible parts are updated before the gesture, because a cast by the gesture ends the aim
    // that they draw.
    if (ui_) ui_->Update();
    indicator_->Update();
    if (gesture) gesture->Update();
}

// ---- Input

bool SkillInput::OnGesture(const Gesture& gesture, bool onButton) {
    if (!Caster()) return false;
    // Only down, motion and up are passed on as game events; for other kinds the event stays
    // default-built for the check below.
    const auto event = gesture.kind == GestureKind::FingerDown     ? Event::ELE_SKILLGESTUREEX_FINGER_DOWN
                       : gesture.kind == GestureKind::FingerMotion ? Event::ELE_SKILLGESTUREEX_FINGER_MOVE
                       : gesture.kind == GestureKind::FingerUp
                           ? Event::ELE_SKILLGESTUREEX_FINGER_UP
                           : EventWith<SkillGestureFingerArgs, GameEventManager>();
    if (event) ::Raise(event, SkillGestureFingerArgs{gesture, onButton, this});
    // The local reference keeps the gesture alive to the end of this call, even if something on
    // the way replaces gesture_.
    const Ref<SkillGesture> current = gesture_;
    const bool up = gesture.kind == GestureKind::FingerUp;
    // Each press decides attackFinger anew: the finger's number if it pressed the button of a
    // skill that attacks on press, otherwise -1.
    if (gesture.kind == GestureKind::FingerDown)
        attackFinger = onButton && current && current->AttacksOnPress() ? gesture.finger : -1;
    // A button that is hidden loses its finger, which ends the drag.
    const bool isDragOver = gesture.kind == GestureKind::Drag && gesture.phase == GesturePhase::Ended;
    if (up || isDragOver) attackFinger = -1;
    if (isDragOver && View && !View->Root()->Visiable()) CancelSkill();
    // This comes before the check of enable_, so a disabled passive skill raises the event too.
    if (up && context_ && context_->Model().Passive) Caster()->RaiseEvent(Event::ELE_ACTOR_PASSIVE_CANNOTUSE);
    // Hovering shows the description at any time.
    const bool acceptsGesture = enable_ || gesture.kind == GestureKind::Hover;
    return acceptsGesture && current && current->OnGesture(gesture, onButton);
}

template <class Do> bool SkillInput::CallGesture(Do use) {
    // The common guard for input other than OnGesture: without an enabled input, a gesture and a
    // living caster, `use` is not called and the result is false, meaning unused.
    const Ref<SkillGesture> current = gesture_;
    return enable_ && current && Caster() && use(*current);
}

bool SkillInput::OnFingerDragIn(const GestureDragIn& drag) {
    return CallGesture([&](SkillGesture& gesture) { return gesture.OnFingerDragIn(drag); });
}

bool SkillInput::OnKey(KeyboardEvent::KeyCode keyCode, KeyboardEvent::KeyEvent keyEvent) {
    return CallGesture([&](SkillGesture& gesture) { return gesture.OnKey(keyCode, keyEvent); });
}

bool SkillInput::OnGamepadJoystick(GamepadEvent::PadJoystickIndex index, const Vector2& axis, float angle) {
    return CallGesture([&](SkillGesture& gesture) { return gesture.OnGamepadJoystick(index, axis, angle); });
}

bool SkillInput::AttackAtPointer() {
    return CallGesture([](SkillGesture& gesture) { return gesture.AttackAtPointer(); });
}

bool SkillInput::IsAttackHeld() {
    // If attackFinger is already -1, the result is false whatever IsDown answers.
    if (!Engine::Get().Input().IsDown(attackFinger)) attackFinger = -1;
    return attackFinger >= 0;
}

void SkillInput::ContinueAttack() {
    CallGesture([](SkillGesture& gesture) {
        gesture.ContinueAttack();
        return true;
    });
}

// ---- The cast

std::optional<SkillAim> SkillInput::Aim() const {
    const DynamicCharacter* const caster = Caster();
    if (!caster) return std::nullopt;
    const SkillModel& skill = context_->Model();
    const ActorRef& target = caster->CurrentTarget.Value();
    // 0 matches the "none" of SkillAim::target.
    const int targetID = target ? target->InstanceID() : 0;
    const bool isItemSkill = skill.ESkillType == ESKillType::ItemSkill;
    switch (Kind.OperatorType) {
    case ESOP_INST:
        // The order of these tests matters: a skill whose EnemyMask includes heroes targets the
        // caster, even if it is an item skill. Other item skills send no target, and the rest
        // target the player's hero, except SKILL_Talent_Deliver, which needs a current target.
        if (skill.EnemyMask & EROLE_HEROS) return SkillAim{caster->InstanceID(), caster->Position()};
        if (isItemSkill) return SkillAim{0, caster->Position()};
        if (context_->SkillID.Value() != SkillDefine::SKILL_Talent_Deliver)
            return SkillAim{BattleDataManager::Instance().PlayerHeroID, caster->Position()};
        if (!target) return std::nullopt;
        return SkillAim{targetID, caster->Position()};
    // The place holds a direction here, not a position: (3, 0, 4) has length 5 and is sent as
    // (0.6, 0, 0.8).
    case ESOP_DIR: return SkillAim{0, Data.Direction.Normalized()};
    case ESOP_POSITION:
        // A missing target doesn't prevent this cast; its ID is just 0. The position is moved to
        // the closest one the terrain offers.
        return SkillAim{isItemSkill ? 0 : targetID, TerrainDataMgr::Instance().ClosestTo(Data.Position)};
    case ESOP_TARGET:
    case ESOP_RANGE_TARGET:
        // These kinds take the place from the target itself and ignore Data.Position.
        if (!target) return std::nullopt;
        return SkillAim{targetID, target->Position()};
    default: return std::nullopt;
    }
}

// The caller must make sure that Caster() is not null, as TriggerSkill does.
void SkillInput::Send(const SkillAim& aim) const {
    const int caster = Caster()->InstanceID(), skill = context_->SkillID.Value();
    // A plain attack goes to the caster's current target; `aim` is not used on this path.
    if (Kind.OperatorType == ESOP_TARGET && context_->Type == SK_ATTACK) {
        ActorSkillHelper::SendAttack(*Caster(), Caster()->CurrentTarget.Value().get(), skill);
    } else if (context_->Model().ESkillType == ESKillType::ItemSkill) {
        GameMsg::MsgItem use;
        use.Action = GameMsg::MsgItem::ITEMACT_USE;
        use.IdUser = std::uint32_t(caster);
        use.IdItem = std::uint32_t(context_->ItemID);
        use.IdSkill = std::uint32_t(skill);
        use.U64TargetID = std::uint64_t(aim.target);
        SetPlace(use.FPosX, use.FPosY, use.FPosZ, aim.place);
        TellBattle(use);
    } else {
        // The joystick gets true only for a target skill whose target is out of reach.
        MoveJoystick::Instance().OnSkill(Kind.OperatorType == ESOP_TARGET &&
                                         !context_->Reaches(Caster()->CurrentTarget.Value().get()));
        // The server doesn't know the forms of a rider.
        const bool forged = Kind.OperatorType == ESOP_INST && BattleDataManager::IsForgeryInstanceID(caster);
        GameMsg::MsgSkillActive active;
        // For a forged caster the aim's target is sent as the user. For an ordinary instant skill,
        // Aim has put PlayerHeroID there, so IdUser and IdTarget both name the hero.
        active.IdUser = std::uint64_t(forged ? aim.target : caster);
        active.IdTarget = std::uint64_t(aim.target);
        active.Idskill = std::uint32_t(skill);
        SetPlace(active.Dx, active.Dy, active.Dz, aim.place);
        TellBattle(active);
    }
}

void SkillInput::TriggerSkill() {
    Raise(ActorSkillInputArgs::SET_Trigger);
    // Checked after the event, as its listeners run before anything is sent.
    if (!Caster()) return;
    // Without a valid target nothing is sent, but the aim still ends below.
    if (const std::optional<SkillAim> aim = Aim()) {
        Send(*aim);
        if (Kind.OperatorType == ESOP_TARGET && Caster()->IsPlayerHero())
            ::Raise(BattleEvent::BATTLE_ATTACK_SEND, context_.get());
    }
    SetShow(false);
}
