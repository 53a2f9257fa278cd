/*
 * Drives the battle camera in two steps: events and the frame update move the buffered position,
 * the point that the camera looks at, and OnUpdate then turns it into a camera position through
 * the model's offset, to which modifiers add their shake. CameraMoveUpHandler animates that offset
 * and writes it back to the model. The order within a frame matters: follow or glide, place the
 * camera, then turn effects and show actors according to the new place. EndMode is final, so later
 * requests can't change the mode. BattleCameraMinimapMgr just reads the model.
 */
#include "battle/view/battle_camera_business.h"
#include "battle/actors/character_director.h"
#include "battle/buttons/events.h"
#include "battle/effects/events.h"
#include "battle/effects/fx_actor_director.h"
#include "battle/minimap/events.h"
#include "battle/minimap/minimap_drawer.h"
#include "battle/panels/events.h"
#include "battle/view/battle_camera.h"
#include "battle/view/events.h"
#include "battle/view/fow_drawer.h"
#include "battle/view/water_manager.h"
#include "battle/world/battle_data_manager.h"
#include "core/app/user_info_manager.h"
#include "core/events/ui_event_manager.h"
#include "core/settings/setting_mgr.h"
#include "core/sound/wwise_controller.h"
#include "lobby/players/summoner_mgr.h"

using CameraRequest = CameraActionArgs;
using enum eCameraMode;

// Reads the player's setting at the time of the call, not the model's Offset, which a height
// request may have replaced.
static Vector3 OffsetOfSetting(const BattleCamera& camera) {
    return SettingMgr::Instance().CurrentSetting().HighCamera.Value() ? camera.cameraHighOffset
                                                                      : camera.cameraLowOffset;
}

// ---- Raising the camera

void CameraMoveUpHandler::StartMove(BattleCameraModel& model, float height, float seconds, bool isReturning,
                                    bool curPos) {
    const BattleCamera* const camera = BattleCamera::Instance();
    if (!camera) return GameLogging::Error("Can't raise the camera: the battle has none");
    addHigh_ = height;
    time_ = seconds;
    isReturning_ = isReturning;
    passed_ = 0;
    // A return ignores the requested height and computes the way back to the setting: from y = 17
    // to 13, addHigh_ becomes -4. Otherwise the rise starts at the setting's offset or, with
    // curPos, at the last target; a zero targetVec_ means that there was none.
    if (isReturning)
        addHigh_ = OffsetOfSetting(*camera).y - model.cameraMoveUpPos.y;
    else
        model.cameraMoveUpPos = curPos && targetVec_ != Vector3() ? targetVec_ : OffsetOfSetting(*camera);
    active_ = true;
    const Vector3& from = model.cameraMoveUpPos;
    // Height and distance change by the same amount. From {0, 13, -9}, a height of 4 leads to {0,
    // 17, -13}, and a return with -4 leads back.
    targetVec_ = {from.x, from.y + addHigh_, from.z - addHigh_};
}

void CameraMoveUpHandler::OnUpdate(BattleCameraModel& model, float elapse) {
    constexpr float tolerance = 0.2f;
    if (!active_) return;
    // Ends by time or by distance, whichever comes first. A time of 0 fails the first test, so the
    // division below isn't reached and the camera jumps to its target.
    if (passed_ < time_ && Distance(model.cameraMoveUpPos, targetVec_) > tolerance) {
        // 4 units in 0.5 s, at 0.02 s per frame, make steps of 0.16.
        const float step = addHigh_ / time_ * elapse;
        model.cameraMoveUpPos += Vector3{0, step, -step};
        // The camera counts as raised during the descent too; isMoveUp becomes false with the last
        // step.
        model.SetCameraMoveUp(true);
        passed_ += elapse;
        return;
    }
    // Removes the small gap or overshoot that uneven frames leave. targetVec_ keeps its value for
    // a later rise with curPos.
    model.cameraMoveUpPos = targetVec_;
    model.SetCameraMoveUp(!isReturning_);
    active_ = false;
}

// ---- Events

void BattleCameraBusiness::OnStart() {
    model_ = BattleCameraDataMgr::Instance().battleCameraModel.get();
    // Nothing is subscribed without a model, so the handlers use model_ without a check of their
    // own.
    if (!model_) return;
    model_->TransTarget.AddListener(whileRunning.bind<&This::OnTarget>(this));
    model_->isMoveUp.AddListener(whileRunning.bind<&This::OnMoveUp>(this));
    model_->bHighCamera.AddListener(whileRunning.bind<&This::OnRange>(this));
    model_->CameraRotation(false);
    SettingMgr::Instance().CurrentSetting().HighCamera.AddListener(
        whileRunning.bind<&This::OnHighCamera>(this));
    BattleDataManager::Instance().PlayerTeam.AddListener(whileRunning.bind<&This::OnPlayerTeam>(this));
    Listen<&This::SetCameraMode>(BattleEvent::Battle_Set_CameraMode);
    Listen<&This::OnMoveTo>(BattleEvent::BATTLE_CAMERA_MOVE_TO_POSITION);
    Listen<&This::OnDeadMode>(BattleEvent::BATTLE_CAMERA_SET_DEADMODE);
    Listen<&This::OnResetBufferPos>(BattleEvent::BATTLE_CAMERA_RESET_BUFFERPOS);
    Listen<&This::OnCameraAction>(BattleEvent::BATTLE_CAMERA_ACTION);
    Listen<&This::OnVideoAction>(BattleEvent::BATTLE_VIDEOACTION_UIGESTURE);
    Listen<&This::OnAllUser>(UILogicEventDefine::UILogicEvent_LoadingAllUser);
    // The loading event may have been raised before this listener existed, so the flag is checked
    // as well.
    if (UserInfoManager::Instance().IsAllUser) OnAllUser();
}

// The map is known now.
void BattleCameraBusiness::OnAllUser() {
    const MapData* const map = MapDataMgr::Instance().GetTerrainData(Core().SceneType());
    if (!map) return;
    // Must come before OnHighCamera, which copies the offsets that this call takes from the map,
    // and which lets SetCameraOffset compute the camera's limits from the new map bounds.
    model_->InitTerrainInfo(*map);
    OnHighCamera(SettingMgr::Instance().CurrentSetting().HighCamera.Value());
}

void BattleCameraBusiness::OnTarget(const ActorRef&, const ActorRef& last) {
    const BattleCamera* const camera = BattleCamera::Instance();
    if (last && camera && camera->isBackLight) last->BackLight.SetValue(false);
    SetCameraMode(FixedMode);
    // Stopped before it is started again, otherwise a change of target would leave another copy
    // under the camera. A mapEffectID of 0 means that there is nothing to play.
    StopMapEffect();
    FXActorDirector* const effects = FXActorDirector::Current();
    if (model_->mapEffectID && camera && camera->MainCamera() && effects)
        mapEffect_ =
            effects->PlayUnder(model_->mapEffectID, camera->MainCamera()->Owner(), {3.9f, -0.42f, 23.88f});
}

// Clears mapEffect_ even if there is no director, so a second call, such as OnEnd after OnTarget,
// doesn't stop the same effect twice.
void BattleCameraBusiness::StopMapEffect() {
    const Ref<FXActor> effect = std::exchange(mapEffect_, nullptr);
    FXActorDirector* const effects = FXActorDirector::Current();
    if (effect && effects) effects->Stop(effect);
}

// Takes the whole list before calling it. A callback that registers again while it runs lands in
// the new, empty list and waits for the next frame, without disturbing the loop.
void BattleCameraBusiness::AdjustFXPosition() {
    for (const Callback<void()>& turn : std::exchange(BattleCameraDataMgr::Instance().listFaceCamFX, {}))
        if (turn) turn();
}

void BattleCameraBusiness::OnMoveUp(bool up) {
    // The view range depends on isMoveUp, so it is computed again whether the camera goes up or
    // down.
    model_->UpdateViewRangeFactor();
    if (!up) model_->SetCameraOffset(model_->Offset);
}

// Replaces whatever OFFSET_HEIGHT has put into Offset. As SetCameraOffset calls ResetBufferPos, a
// change of the setting also brings a free camera back to its target, except for a referee.
void BattleCameraBusiness::OnHighCamera(bool high) {
    const BattleCamera* const camera = BattleCamera::Instance();
    if (!camera) return;
    model_->bHighCamera.SetValue(high);
    model_->Offset = high ? camera->cameraHighOffset : camera->cameraLowOffset;
    model_->SetCameraOffset(model_->Offset);
}

void BattleCameraBusiness::OnPlayerTeam(TeamType team) {
    if (team == TeamNone) return;
    // CameraRotation(true) flips the current direction, so it must be passed only when the team
    // changes. cacheTeam_ starts as TeamB: a first TeamB gives false, TeamA after it gives true,
    // and TeamA again gives false.
    model_->CameraRotation(team != std::exchange(cacheTeam_, team));
    // Applies the new direction to the offset and its limits. A raised camera is left out, as
    // Offset would drop it to its normal height.
    if (!model_->isMoveUp.Value()) model_->SetCameraOffset(model_->Offset);
    if (WaterManager* const water = WaterManager::Instance()) water->SetupReflectImage(team != TeamB);
}

// At the end of the battle, the camera shows the base that has fallen, whatever the player still presses.
void BattleCameraBusiness::SetCameraMode(eCameraMode mode) {
    if (model_->cameraMode.Value() == EndMode) return;
    const ActorRef& viewPlayer = BattleDataManager::Instance().ViewPlayer.Value();
    // Going back to a dead player gives DeadMode instead. A camera that is in FixedMode already
    // stays there; the death itself arrives through OnDeadMode.
    if (mode == FixedMode && model_->cameraMode.Value() != FixedMode && viewPlayer &&
        !viewPlayer->Alive.Value())
        mode = DeadMode;
    model_->cameraMode.SetValue(mode);
}

void BattleCameraBusiness::OnMoveTo(const Vector3& position) {
    SetCameraMode(FreeMode);
    // SetCameraMode refuses the change in EndMode. Without this test, a late request would replace
    // the place that the final glide leads to.
    if (model_->IsFreeMode()) model_->targetPosition = position;
}

void BattleCameraBusiness::OnDeadMode(bool dead) {
    if (SummonerMgr::Instance().IsReferee()) return;
    if (!dead) Raise(BattleEvent::Minimap_ShrinkMinimap);
    SetCameraMode(dead ? DeadMode : FixedMode);
    BattleCameraHelper::SetGrey(dead);
}

void BattleCameraBusiness::OnResetBufferPos() {
    if (!SummonerMgr::Instance().IsReferee()) model_->ResetBufferPos();
}

void BattleCameraBusiness::OnCameraAction(const CameraActionArgs& request) {
    switch (request.action) {
    // Works even while the camera is frozen. The mode stays as it is, so in FixedMode with a
    // target, the next update that isn't frozen goes back to the target.
    case CameraRequest::SET_POSITION: return SetRealPosition(request.vec3Move);
    case CameraRequest::MOVE: {
        if (model_->cameraMode.Value() == EndMode) return;
        // The move's y becomes z on the map. SetBufferedPosition keeps the sum within the map's
        // limits.
        const Vector2 way = BattleDataManager::Instance().ScreenToMap(request.boolParam ? -request.vec2Move
                                                                                        : request.vec2Move);
        return model_->SetBufferedPosition(model_->BufferedPosition() + Vector3{way.x, 0, way.y});
    }
    case CameraRequest::MOVE_UP:
        return moveUp_.StartMove(*model_, request.Offset, request.time, request.boolParam, request.curPos);
    case CameraRequest::SET_FROZEN: return model_->isFrozen.SetValue(request.boolParam);
    case CameraRequest::OFFSET_HEIGHT: {
        // Added to the high offset whatever the setting is: with {0, 13, -9} and an Offset.x of 0,
        // a height of 2 gives {0, 15, -11}, and negated {0, 11, -7}.
        const float height = request.boolParam ? -request.Offset : request.Offset;
        model_->Offset.y = height;
        model_->Offset.z = -height;
        const BattleCamera* const camera = BattleCamera::Instance();
        return model_->SetCameraOffset(model_->Offset + (camera ? camera->cameraHighOffset : Vector3()));
    }
    case CameraRequest::OFFSET_DISTANCE: return video_.AdjustDistance(request.Offset);
    case CameraRequest::OFFSET_DIRECTION: return video_.AdjustDirection(request.vec2Move);
    default: return;
    }
}

void BattleCameraBusiness::OnVideoAction(bool on) {
    video_.SetEnable(on);
    const BattleCamera* const camera = BattleCamera::Instance();
    // ModifyCameraPosition sets a rotation only while there are modifiers, so the rotation of the
    // orbit would otherwise remain.
    if (camera && !on) model_->SetTransformRotation(camera->DefaultRotation);
}

bool BattleCameraBusiness::Orbit() const {
    Vector3 position;
    Quaternion rotation;
    // The orbit's position goes to the camera directly, without the offset and limits of PlaceFor.
    if (!video_.OnRotationChange(model_->BufferedPosition(), position, rotation)) return false;
    model_->SetTransformPosition(position);
    model_->SetTransformRotation(rotation);
    return true;
}

// ---- Updates

// Actors check their visibility before the camera moves, so they would be missing for one frame after a jump.
// Skips inactive forms of riders.
static void ShowActorsInView() {
    const DynamicCharacterDirector* const director = DynamicCharacterDirector::Current();
    if (!director || !BattleCamera::Instance()) return;
    director->ForEach([](DynamicCharacter& actor) {
        if (actor.Enable() && !actor.ScreenVisible.Value() && actor.Alive.Value() &&
            BattleCameraHelper::IsInViewport(actor.Position(), 1))
            actor.SetScreenVisible(true);
    });
}

void BattleCameraBusiness::OnUpdate(float elapse) {
    if (!model_) return;
    const ActorRef& target = model_->TransTarget.Value();
    const ActorRef& active = BattleDataManager::Instance().ActivePlayer.Value();
    // Falls back to the player's own hero when the target is gone or hidden.
    if ((!target || !target->Visiable.Value()) && active) model_->TransTarget.SetValue(active);

    const bool isShaking = !BattleCameraDataMgr::Instance().listModifier.empty();
    // Freezing stops the point and the listener, but not a rise, which goes on changing the offset
    // below.
    if (!model_->isFrozen.Value()) {
        UpdateBufferedPos(elapse);
        MoveAudioListener();
    }
    // While orbiting, modifiers aren't called, so shakes neither show nor advance. A frozen camera
    // still shakes. isShaking was read before finished modifiers are removed, so the frame in
    // which a shake ends still places the camera, without any swing, and leaves it at rest.
    if (!Orbit() && (!model_->isFrozen.Value() || isShaking))
        model_->SetTransformPosition(ModifyCameraPosition(model_->PlaceFor(model_->BufferedPosition())));
    AdjustFXPosition();
    // Comes after the placement, so a step of the rise shows in the next frame.
    moveUp_.OnUpdate(*model_, elapse);
    ShowActorsInView();
}

// ---- Minimap

void BattleCameraMinimapMgr::OnUpdate(float) {
    const BattleCameraModel* const model = BattleCameraDataMgr::Instance().battleCameraModel.get();
    if (!BattleCamera::Instance() || !model) return;
    const eCameraMode mode = model->cameraMode.Value();
    const ActorRef& target = model->TransTarget.Value();
    // Covers modes such as DeadMode, in which the camera can be near the target or far away: 6
    // units show the box, 4 don't.
    const bool isFarFromTarget =
        target && Distance(target->Position(), model->BufferedPosition()) > 5 && mode != FixedMode;
    if (MinimapDrawer* const minimap = MinimapDrawer::Instance())
        minimap->ShowCameraBox(model->isFrozen.Value() || mode == MoveCameraMode || mode == FreeMode ||
                               isFarFromTarget);
}

void BattleCameraBusiness::UpdateBufferedPos(float elapse) {
    const eCameraMode mode = model_->cameraMode.Value();
    const ActorRef& target = model_->TransTarget.Value();
    if (mode == FixedMode && target) model_->SetBufferedPosition(target->Position());
    // Keeps the goal at the current point, so that a later glide doesn't start toward an old one.
    if ((mode == FixedMode && target) || mode == FixedPosMode)
        model_->targetPosition = model_->BufferedPosition();
    if (mode != FreeMode && mode != EndMode) return;
    const BattleCamera* const camera = BattleCamera::Instance();
    // The final glide to the fallen base takes longer than a normal one, which uses 0.2 s by
    // default.
    const float time = mode == EndMode || !camera ? 1 : camera->smoothTime;
    model_->SetBufferedPosition(
        SmoothDamp(model_->BufferedPosition(), model_->targetPosition, velocity_, time, elapse));
}

// Critically damped: moves to the target without overshooting.
Vector3 BattleCameraBusiness::SmoothDamp(const Vector3& from, const Vector3& to, Vector3& velocity,
                                         float time, float elapse) {
    // The lower limit of time avoids a division by zero. decay approximates exp(-x): a time of 0.2
    // and a frame of 0.02 give omega = 10, x = 0.2 and decay = 0.819. From rest at 0 toward 10,
    // the first step then reaches about 0.17.
    const float omega = 2 / std::max(time, 0.0001f), x = omega * elapse;
    const float decay = 1 / (1 + x + 0.48f * x * x + 0.235f * x * x * x);
    const Vector3 way = from - to, step = (velocity + way * omega) * elapse;
    velocity = (velocity - step * omega) * decay;
    const Vector3 result = to + (way + step) * decay;
    // A positive product means that the result lies beyond the target. It then stops there, with
    // no velocity left for the next call.
    if (Dot(to - from, result - to) <= 0) return result;
    velocity = {};
    return to;
}

void BattleCameraBusiness::MoveAudioListener() const {
    if (const BattleCamera* const camera = BattleCamera::Instance())
        WwiseController::Instance().SetAudioListenerPos(
            model_->BufferedPosition() + camera->audioOffset,
            camera->MainCamera() ? camera->MainCamera()->Owner().ToWorld().Rotation() * Vector3{1, 0, 0}
                                 : Vector3{1, 0, 0});
}

void BattleCameraBusiness::SetRealPosition(const Vector3& point) {
    // The clamped point is read back below, so the listener and the camera agree even if the
    // request lies outside the map.
    model_->SetBufferedPosition(point);
    MoveAudioListener();
    model_->SetTransformPosition(model_->PlaceFor(model_->BufferedPosition()));
}

Vector3 BattleCameraBusiness::ModifyCameraPosition(Vector3 position) {
    std::vector<Ref<CameraModifier>>& modifiers = BattleCameraDataMgr::Instance().listModifier;
    const BattleCamera* const camera = BattleCamera::Instance();
    if (modifiers.empty() || !camera) return position;
    // Starts from the unshaken rotation, as the position does, so swings don't add up from frame
    // to frame. Each modifier continues from the result of the one before.
    Quaternion rotation = camera->DefaultRotation;
    // Loops over a copy, so a modifier may add or remove entries while it runs.
    for (const Ref<CameraModifier>& modifier : std::vector(modifiers))
        if (modifier) modifier->ModifyCamera(position, rotation);
    model_->SetTransformRotation(rotation);
    std::erase_if(modifiers, [](const Ref<CameraModifier>& one) { return !one || one->IsFinished(); });
    return position;
}
