#include "battle/input/skill_input.h"
#include "battle/actors/charactor_helper.h"
#include "battle/actors/skills/actor_skill_helper.h"
#include "battle/input/skill_gesture.h"
#include "battle/input/skill_gesture_tips.h"
#include "battle/input/skill_indicator.h"
#include "battle/input/skill_input_kinds.h"
#include "battle/input/skill_input_mgr.h"
#include "battle/input/skill_ui.h"
#include "battle/world/battle_data_manager.h"
#include "battle/world/terrain.h"
#include "core/events/battle.h"
#include "core/events/game_event_manager.h"
#include "core/events/level.h"
#include "core/events/ui_event_manager.h"
#include "net/messages/battle_commands.h"
#include "net/messages/battle_items.h"
#include "net/messages/battle_msg_proto.h"
#include "net/net_manager.h"

using Id = LevelEventDefine;

template <class Args> static void Tell(int event, Args args) {
    GameEventManager::Instance().RaiseEvent(event, {}, EventArg::Record(args));
}

SkillInput::SkillInput(const SkillInputKind& kind, CoreUtil& core) : Kind(kind), core_(core) {}
SkillInput::~SkillInput() { StopClosing(); }

void SkillInput::SetContext(HeroSkillModel* skill) {
    if (skill == context_.get()) return;
    if (context_ != nullptr) {
        SetEnable(false);
        HideParts();
        ui_ = nullptr;
        gesture_ = nullptr;
        indicator_ = nullptr;
        StopClosing();
        Tell(Id::ELE_SKILLGESTUREEX_TIPS, SkillGestureArgs{});
    }
    context_ = skill;
    Data = {};
    if (!skill) return;
    ui_ = SkillUI::Create(*this);
    gesture_ = SkillGesture::Create(*this);
    indicator_ = make<SkillIndicator>(*this);
    Tell(Id::ELE_SKILLGESTUREEX_TIPS, SkillGestureArgs{this});
    SetEnable(skill->CanUse());
}
void SkillInput::Clear() {
    dictEnable_.clear();
    SetContext(nullptr);
    View = {};
}

void SkillInput::SetEnable(bool value, SkillInputEnableEnum type) {
    dictEnable_[type] = value;
    enable_ = std::ranges::all_of(dictEnable_, [](const auto& said) { return said.second; });
    if (!enable_) SetShow(false);
}
void SkillInput::SetShow(bool show) {
    if (show == show_) return;
    show_ = show;
    SkillInputMgr::Instance().SetCurrentSkillInput(show ? this : nullptr);
    if (show) {
        indicator_->SetShow(true);
        if (ui_ != nullptr) ui_->Show();
    } else {
        HideParts();
    }
    Raise(show ? ActorSkillInputArgs::SET_Input_Begin : ActorSkillInputArgs::SET_Input_End);
}
void SkillInput::HideParts() {
    if (ui_ != nullptr) ui_->Hide();
    if (indicator_ != nullptr) indicator_->SetShow(false);
}
void SkillInput::Close(int) {
    SetShow(false);
    HideParts();
    StopClosing();
}
void SkillInput::StopClosing() {
    if (closing_ != nullptr) core_.Timer().RemoveTimer(closing_);
    closing_ = nullptr;
}
void SkillInput::Raise(ActorSkillInputArgs::SkillInputEventType type) const {
    DynamicCharactor* const caster = Caster();
    if (!caster) return;
    ActorSkillInputArgs args{context_->SkillID.Value(), type, context_->Type};
    caster->RaiseEvent(Id::ELE_ACTOR_SKILL_INPUT, EventArg::Record(args));
    UIEventManager::Instance().RaiseUIEvent(BattleEvent::BATTLE_SKILL_INPUT_EVENT, EventArg::Record(args));
}

void SkillInput::CancelSkill() {
    HideParts();
    SetShow(false);
    Raise(ActorSkillInputArgs::SET_Cancle);
}
void SkillInput::Update() {
    if (!show_ || !Caster()) return;
    const Ref<SkillGesture> gesture = gesture_;   // it may cast, and end then
    if (ui_ != nullptr) ui_->Update();
    indicator_->Update();
    if (gesture != nullptr) gesture->Update();
}

// ---- What the player does
bool SkillInput::OnGesture(const Gesture& gesture, bool onButton) {
    if (!Caster()) return false;
    const int event = gesture.kind == GestureKind::FingerDown     ? Id::ELE_SKILLGESTUREEX_FINGER_DOWN
                      : gesture.kind == GestureKind::FingerMotion ? Id::ELE_SKILLGESTUREEX_FINGER_MOVE
                      : gesture.kind == GestureKind::FingerUp     ? Id::ELE_SKILLGESTUREEX_FINGER_UP
                                                                  : 0;
    if (event) Tell(event, SkillGestureFingerArgs{gesture, onButton, this});
    const Ref<SkillGesture> mine = gesture_;
    const bool up = gesture.kind == GestureKind::FingerUp;
    if (up && context_ != nullptr && context_->Model().Passive)
        Caster()->RaiseEvent(Id::ELE_ACTOR_PASSIVE_CANNOTUSE);
    if (!enable_ || mine == nullptr || !mine->OnGesture(gesture, onButton)) return false;
    if (up) Close();
    return true;
}
template <class Do> bool SkillInput::Ask(Do use) {
    const Ref<SkillGesture> mine = gesture_;
    return enable_ && mine != nullptr && Caster() && use(*mine);
}
bool SkillInput::OnFingerDragIn(const GameUI::GestureDragIn& drag) {
    return Ask([&](SkillGesture& gesture) { return gesture.OnFingerDragIn(drag); });
}
bool SkillInput::OnKey(KeyboardEvent::KeyCode keyCode, KeyboardEvent::KeyEvent keyEvent) {
    return Ask([&](SkillGesture& gesture) { return gesture.OnKey(keyCode, keyEvent); });
}
bool SkillInput::OnGamepadJoystick(GamepadEvent::PadJoystickIndex index, const Vector2& axis, float angle) {
    return Ask([&](SkillGesture& gesture) { return gesture.OnGamepadJoystick(index, axis, angle); });
}

// ---- The cast
namespace {
struct Cast {
    int target = 0;
    Vector3 place;   // or a direction
};
// As the skill is aimed; none: nothing can be cast now.
std::optional<Cast> AimOf(const SkillInputKind& kind, const HeroSkillModel& skill, const SkillInputData& data) {
    const DynamicCharactor& caster = *skill.Context();
    const ActorRef& target = caster.CurrentTarget.Value();
    const int targetID = target ? target->InstanceID() : 0;
    const bool item = skill.Model().ESkillType == ESKillType::ItemSkill;
    switch (kind.OperatorType) {
    case ESOP_INST:
        if (skill.Model().EnemyMask & EROLE_HEROS) return Cast{caster.InstanceID(), caster.Position()};
        if (item) return Cast{0, caster.Position()};
        if (skill.SkillID.Value() != SkillDefine::SKILL_Tarlent_Deliver)
            return Cast{BattleDataManager::Instance().PlayerHeroID, caster.Position()};
        if (!target) return std::nullopt;
        return Cast{targetID, caster.Position()};
    case ESOP_DIR: return Cast{0, data.Direction.Normalized()};
    case ESOP_POSITION: return Cast{item ? 0 : targetID, TerrainDataMgr::Instance().ClosestTo(data.Position)};
    case ESOP_TARGET:
    case ESOP_RANGE_TARGET:
        if (!target) return std::nullopt;
        return Cast{targetID, target->Position()};
    default: return std::nullopt;
    }
}
// The server's third axis is the height.
void Send(const SkillInputKind& kind, const HeroSkillModel& skill, const Cast& cast) {
    const DynamicCharactor& caster = *skill.Context();
    NetManager& net = NetManager::Instance();
    if (skill.Model().ESkillType == ESKillType::ItemSkill) {
        GameMsg::MsgItem use;
        use.Action = GameMsg::MsgItem::ITEMACT_USE;
        use.IdUser = std::uint32_t(caster.InstanceID());
        use.IdItem = std::uint32_t(skill.ItemID);
        use.IdSkill = std::uint32_t(skill.SkillID.Value());
        use.U64TargetID = std::uint64_t(cast.target);
        use.FPosX = cast.place.x, use.FPosY = cast.place.z, use.FPosZ = cast.place.y;
        net.SendToServerCombatProtocol(GameMsg::EGameMsgProto::_MSG_ITEM, use);
        return;
    }
    // The server doesn't know a rider's forms.
    const bool forged = kind.OperatorType == ESOP_INST &&
                        BattleDataManager::IsForgeryInstanceID(caster.InstanceID());
    GameMsg::MsgSkillActive active;
    active.IdUser = std::uint64_t(forged ? cast.target : caster.InstanceID());
    active.IdTarget = std::uint64_t(cast.target);
    active.Idskill = std::uint32_t(skill.SkillID.Value());
    active.Dx = cast.place.x, active.Dy = cast.place.z, active.Dz = cast.place.y;
    net.SendToServerCombatProtocol(GameMsg::ECombatMsgProto::_MSG_SKILLACTIVE, active);
}
}   // namespace

void SkillInput::TriggerSkill() {
    Raise(ActorSkillInputArgs::SET_Trigger);
    StopClosing();
    const Ref<HeroSkillModel> skill = context_;
    if (!Caster()) return;
    closing_ = core_.Timer().AddTimer(1, bind<&SkillInput::Close>(this));

    if (const std::optional<Cast> cast = AimOf(Kind, *skill, Data)) {
        DynamicCharactor& caster = *Caster();
        const bool byTarget = Kind.OperatorType == ESOP_TARGET;
        if (byTarget && skill->Type == SK_ATTACK)
            ActorSkillHelper::SendAttak(caster, caster.CurrentTarget.Value().get(), skill->SkillID.Value());
        else
            Send(Kind, *skill, *cast);
        if (byTarget && caster.IsPlayerHero())
            UIEventManager::Instance().RaiseUIEvent(BattleEvent::BATTLE_ATTACK_SEND, skill.get());
    }
    if (Kind.OperatorType == ESOP_RANGE_TARGET) {
        HideParts();
        SetShow(false);
    }
}
