/*
 * Carries out the movement messages for an actor: the actor jumps to each new position and
 * direction, while its model follows if it can be seen and turns smoothly in OnUpdate. The two are
 * linked by desiredRot_, which the handlers set and OnUpdate approaches. State flags for jumps,
 * sustained skills and casting on the move decide which parts of a message reach the model. The
 * hero's variant also derives a smoothed speed and direction from the change of position in each
 * frame, and registers with the foliage.
 */
#include "battle/control/rts_move_controller.h"
#include "battle/actors/character_helper.h"
#include "battle/actors/models/role_model.h"
#include "battle/control/events.h"
#include "battle/effects/events.h"
#include "battle/input/events.h"
#include "battle/minimap/minimap_drawer.h"
#include "battle/view/battle_camera.h"
#include "battle/view/battle_camera_model.h"
#include "battle/view/foliage_manager.h"
#include "battle/world/world_place.h"
#include "core/events/game_event_manager.h"
#include "core/events/ui_event_manager.h"
#include "core/settings/events.h"
#include "lobby/players/summoner_mgr.h"

namespace Event = LevelEventDefine;

void RTSMoveController::OnEnable() {
    // After the battle, enabling again is refused before any listener is added. Subclasses must
    // therefore check Enable() after calling this.
    if (ended_) {
        enable_ = false;
        return;
    }
    // Until a target is named, the actor is its own target.
    target_ = &Actor();
    RefreshTransform(Actor());
    desiredRot_ = Actor().Rotation();
    Actor().ScreenVisible.AddListener(listening_.listener(this));
    Listen<&RTSMoveController::OnActorTargetChange>(Event::ELE_ACTOR_MOVE_TARGET);
    Listen<&RTSMoveController::OnActorMove>(Event::ELE_ACTOR_MOVE);
    Listen<&RTSMoveController::OnActorGoal>(Event::ELE_ACTOR_GOAL);
    Listen<&RTSMoveController::OnActorFace>(Event::ELE_ACTOR_FACE);
    Listen<&RTSMoveController::OnSetFace>(Event::ELE_ACTOR_SET_FACE);
    Listen<&RTSMoveController::OverScreenModeOn>(Event::SKILLINDICATOR_OVERSCREENMODE_ON);
    Listen<&RTSMoveController::OverScreenModeOff>(Event::SKILLINDICATOR_OVERSCREENMODE_OFF);
    for (const EACTORSTATE state : {STATE_SUSTAINEDSkill, STATE_MOVECASTING, STATE_JUMP})
        Actor().State.AddListener(state, listening_.listener(this));
    ListenTo<&RTSMoveController::OnBattleOver>(listening_, this, Event::BATTLE_INS_END);
}

void RTSMoveController::OnStateChange(int stateIndex, bool isOn, bool) {
    if (stateIndex == STATE_JUMP) isJump_ = isOn;
    if (stateIndex == STATE_MOVECASTING) isMoveCasting_ = isOn;
    if (stateIndex == STATE_SUSTAINEDSkill) isSustained_ = isOn;
}

void RTSMoveController::OnActorTargetChange(const MoveTargetChangeArgs& args) {
    // An id that finds no actor leaves the earlier target in place.
    if (DynamicCharacter* const target = Director().GetDynamicCharacter(args.mTargetActorID))
        target_ = target;
}

// Changes the yaw alone; the tilt about the other two axes is kept.
void RTSMoveController::TurnTo(float face) {
    const Vector3 angles = Actor().Rotation().EulerAngles();
    Actor().SetRotation(Quaternion::Euler({angles.x, WorldYaw(face), angles.z}));
}

// Must be called before the actor is moved, as it starts from the old position. An actor without
// model data counts as walking on the ground and takes the height from the message.
float RTSMoveController::HeightAt(const RTSMoveArgs& args) const {
    const CharacterModelData* const model = Actor().ModelData();
    const Vector3 place = Actor().Position();
    switch (model ? model->MoveType : EACTORMOVETYPE::Ground) {
    case EACTORMOVETYPE::Parallel: return place.y;
    case EACTORMOVETYPE::Target: {   // changes height in proportion to the distance covered
        const Ref<DynamicCharacter> target = target_.get();
        if (!target || !target->ModelData()) return place.y;
        const Vector3 aim = GetDummyPosition(*target, target->ModelData()->TargetDummy);
        // Progress is measured along x alone. From x 0 and height 2 towards a target at x 10 and
        // height 4, a move to x 5 gives height 3. Equal x keeps the height, which also avoids a
        // division by zero.
        return aim.x == place.x ? place.y : Lerp(place.y, aim.y, (args.x - place.x) / (aim.x - place.x));
    }
    default: return args.z;
    }
}

void RTSMoveController::OnActorMove(const RTSMoveArgs& args) {
    DynamicCharacter& actor = Actor();
    const Vector3 place = WorldPlace(args.x, args.y, HeightAt(args));
    actor.SetPosition(place);
    if (!isMoveCasting_) TurnTo(args.face);

    if (RoleModelBase* const model = actor.RoleModel();
        model && (actor.ScreenVisible.Value() || isOverScreenMode_)) {
        // Read before the model moves, because both the casting event and the jump below need the
        // old position.
        const Vector3 before = model->Position();
        if (isMoveCasting_) {
            ActorMoveCastingArgs casting{.nextPos = place, .curPos = before};
            actor.RaiseEvent(Event::ELE_ACTOR_MOVE_CASTING_POS, casting);
        }
        // During a jump the model follows on the ground but keeps its own height, which the
        // message would otherwise reset.
        model->SetPosition(isJump_ ? Vector3{place.x, before.y, place.z} : place);
        // In a sustained skill the actor turns but the model keeps its earlier goal, so the
        // skill's pose isn't turned by movement.
        if (!isSustained_ && !isMoveCasting_) desiredRot_ = actor.Rotation();
    }
    // The rest is for an actor that is put somewhere instead of walking: the camera that follows
    // it drops its buffered position, and visibility is corrected at once if it doesn't match the
    // new place.
    if (args.type != GOALTYPE_PUT) return;
    if (const ActorRef followed = BattleCameraHelper::TransTarget(); followed.get() == &actor)
        Raise(BattleEvent::BATTLE_CAMERA_RESET_BUFFERPOS);
    if (BattleCamera::Instance() && BattleCameraHelper::IsInViewport(place, 1) != actor.ScreenVisible.Value())
        actor.SetScreenVisible(!actor.ScreenVisible.Value());
}

void RTSMoveController::OnActorFace(const RTSMoveArgs& args) {
    // Ignored while casting on the move, whereas the event that sets the face directly reaches
    // OnSetFace in either case.
    if (!isMoveCasting_) OnSetFace(args);
}

void RTSMoveController::OnActorGoal(const RTSMoveArgs& args) {
    MinimapDrawer* const minimap = MinimapDrawer::Instance();
    if (minimap && Actor().IsActivePlayerHero()) minimap->OnPathDrawEnd();
    OnActorFace(args);
}

void RTSMoveController::OnSetFace(const RTSMoveArgs& args) {
    TurnTo(args.face);
    desiredRot_ = Actor().Rotation();
}

void RTSMoveController::OnScreenVisibleChange(bool isVisible, bool) {
    if (!isVisible) return;
    // Moves don't update the goal while the model is out of sight, so it may be outdated. It is
    // set to the actor's direction before the transform is refreshed.
    desiredRot_ = Actor().Rotation();
    RefreshTransform(Actor());
}

void RTSMoveController::OnUpdate(float elapse) {
    RoleModelBase* const model = Actor().RoleModel();
    if (!model) return;
    const Quaternion now = model->Rotation();
    const float same =
        now.x * desiredRot_.x + now.y * desiredRot_.y + now.z * desiredRot_.z + now.w * desiredRot_.w;
    // The product is the cosine of half the angle between the rotations, so differences below
    // about 5 degrees are left alone. A frame of 0.02 seconds covers a fifth of the remaining
    // turn.
    if (same < 0.999f) model->SetRotation(Slerp(now, desiredRot_, elapse / 0.1f));
}

void HeroRTSMoveController::OnEnable() {
    RTSMoveController::OnEnable();
    // The base class may have refused to start because the battle is over; then the hero must not
    // be registered.
    if (!Enable()) return;
    if (FoliageManager* const weeds = FoliageManager::Instance()) weeds->AddPlayer(*this);
}

void HeroRTSMoveController::OnDisabled() {
    if (FoliageManager* const weeds = FoliageManager::Instance()) weeds->RemovePlayer(*this);
}

void HeroRTSMoveController::OnUpdate(float elapse) {
    static constexpr float PlayerDampSpeed = 0.75f, PlayerSpeedMultiplier = 5;
    RTSMoveController::OnUpdate(elapse);
    const Vector3 place = Actor().Position();
    // A zero lastPos_ stands for no earlier position, so the first frame just stores one.
    // Otherwise the way from the origin would count as a step.
    if ((Actor().IsAlly() || SummonerMgr::Instance().IsReferee()) && lastPos_ != Vector3()) {
        PlayerDir = {place.x - lastPos_.x, 0, place.z - lastPos_.z};
        // Limits the step, so that a leap of 30 counts as 3 and doesn't make the speed shoot up.
        const float distance = std::min(PlayerDir.Length(), 3.f);
        if (distance > 0) PlayerDir = PlayerDir / distance;
        // Approaches five times the step's length gradually. In a frame of 0.05 seconds the factor
        // is 0.63 * 0.25 * 0.75, about 0.12, so a step of 0.2 raises the speed from 0 to 0.12 on
        // its way to 1.
        PlayerSpeed = Lerp(PlayerSpeed, distance * PlayerSpeedMultiplier,
                           (1 - std::exp(-20 * elapse)) * 0.25f * PlayerDampSpeed);
    }
    lastPos_ = place;
}
