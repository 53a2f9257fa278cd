/*
 * Computes where the battle camera stands and answers questions about its view. The state is a
 * target point, kept within the map, and an offset that is mirrored when the camera is turned
 * around; PlaceFor adds the two, and SetTransformPosition hands the result to BattleCamera. The
 * camera's limits derive from map bounds, direction and offset, so new bounds or a new direction
 * take effect with the next SetCameraOffset. BattleCameraHelper reads the current model for its
 * queries and packs camera actions into events.
 */
#include "battle/view/battle_camera_model.h"
#include "battle/view/battle_camera.h"
#include "battle/view/events.h"
#include "battle/view/fow_drawer.h"
#include "battle/world/battle_data_manager.h"
#include "core/events/ui_event_manager.h"
#include "core/ui/ui_root.h"
#include "engine/engine.h"
#include "engine/render/camera.h"
#include "lobby/players/summoner_mgr.h"

void BattleCameraModel::InitTerrainInfo(const MapData& map) {
    // Set before the camera is looked up, so the limits hold even without one. MapBound has the
    // minimum x and z first, then the maximum; a minimum above its maximum would break the
    // clamping.
    minTarget_ = {map.MapBound.x, map.MapBound.y};
    maxTarget_ = {map.MapBound.z, map.MapBound.w};
    BattleCamera* const camera = BattleCamera::Instance();
    if (!camera) return GameLogging::Error("The battle has no camera");
    camera->cameraHighOffset = cameraMoveUpPos = map.HighCamera;
    camera->cameraLowOffset = map.LowCamera;
    if (::Camera* const main = camera->MainCamera()) {
        main->nearPlane = map.ClipPlane.x;
        main->farPlane = map.ClipPlane.y;
    }
    mapEffectID = map.MapEffectID;
}

void BattleCameraModel::SetBufferedPosition(const Vector3& point) {
    // The height passes unchanged. With the default limits, x = 130 becomes 127.
    buffered_ = {std::clamp(point.x, minTarget_.x, maxTarget_.x), point.y,
                 std::clamp(point.z, minTarget_.y, maxTarget_.y)};
}

void BattleCameraModel::SetCameraOffset(const Vector3& offset) {
    // Turned around, {0, 13, -9} becomes {0, 13, 9}, so the camera looks from the other side. The
    // default z limits of -7.5 and 142 then give 1.5 and 151 for the camera.
    const Vector3 turned = offset * float(cameraDir_);
    offset_ = {turned.x, offset.y, turned.z};   // the height isn't reversed
    bound_ = {minTarget_.x + turned.x, maxTarget_.x + turned.x, minTarget_.y + turned.z,
              maxTarget_.y + turned.z};
    // A new offset ends free looking, also in each step of a rise. A referee keeps his view.
    if (!SummonerMgr::Instance().IsReferee()) ResetBufferPos();
}

void BattleCameraModel::SetCameraMoveUp(bool up) {
    isMoveUp.SetValue(up);
    // Comes second, so that cameraMoveUpPos replaces an offset that a listener of isMoveUp has set
    // meanwhile.
    SetCameraOffset(cameraMoveUpPos);
}

void BattleCameraModel::CameraRotation(bool reversal) {
    // Relative to the current direction: two reversals cancel out. offset_ and bound_ keep the old
    // direction until SetCameraOffset is called.
    if (reversal) cameraDir_ = -cameraDir_;
    if (BattleCamera* const camera = BattleCamera::Instance()) camera->CameraRotation(reversal);
}

void BattleCameraModel::ResetBufferPos() {
    using enum eCameraMode;
    const eCameraMode mode = cameraMode.Value();
    // FreeMode, FollowMode and FixedPosMode pass this test. The mode is then set directly, without
    // the check for a dead player in BattleCameraBusiness. Without a target, the point stays where
    // it is.
    if (mode == DeadMode || mode == MoveCameraMode || mode == EndMode || mode == FixedMode) return;
    cameraMode.SetValue(FixedMode);
    if (const ActorRef& target = TransTarget.Value()) SetBufferedPosition(target->Position());
}

Vector3 BattleCameraModel::PlaceFor(const Vector3& point) const {
    // The height is that of the offset alone, so the camera doesn't go up and down with the
    // ground: {20, 3, 30} with {0, 13, -9} gives {20, 13, 21}.
    return {std::clamp(point.x + offset_.x, bound_.x, bound_.y), offset_.y,
            std::clamp(point.z + offset_.z, bound_.z, bound_.w)};
}

void BattleCameraModel::SetTransformPosition(const Vector3& position) const {
    if (BattleCamera* const camera = BattleCamera::Instance()) camera->Owner().SetWorldPosition(position);
}

void BattleCameraModel::SetTransformRotation(const Quaternion& rotation) const {
    if (BattleCamera* const camera = BattleCamera::Instance()) camera->Owner().SetRotation(rotation);
}

void BattleCameraModel::UpdateViewRangeFactor() {
    // A raised camera takes precedence over the setting. x is the limit for the sides and the top,
    // y for the bottom. The values aren't updated by themselves: this must run after isMoveUp or
    // bHighCamera changes.
    viewRange_ = isMoveUp.Value()      ? Vector2{1.05f, 1.25f}
                 : bHighCamera.Value() ? Vector2{1.12f, 1.4f}
                                       : Vector2{1.2f, 1.6f};
}

bool BattleCameraModel::IsInViewport(const Vector3& position, float factor) const {
    const BattleCamera* const camera = BattleCamera::Instance();
    if (!camera || !camera->MainCamera()) return false;
    // The screen reaches from -1 to 1. With the low camera and a factor of 1, y may lie between
    // -1.6 and 1.2.
    const Vector3 onScreen = camera->MainCamera()->ToScreen().Point(position);
    const float limit = viewRange_.x * factor, bottomLimit = viewRange_.y * factor;
    return std::abs(onScreen.x) <= limit && onScreen.y >= -bottomLimit && onScreen.y <= limit;
}

bool BattleCameraModel::IsMoveWithCamera(const DynamicCharacter& hero) const {
    // At the edge of the map the camera stops while the hero walks on. The clamped point plus the
    // offset then equals the bound exactly, so the comparisons must be strict.
    const float x = buffered_.x + offset_.x, z = buffered_.z + offset_.z;
    return !isFrozen.Value() && TransTarget.Value().get() == &hero &&
           cameraMode.Value() == eCameraMode::FixedMode && x > bound_.x && x < bound_.y && z > bound_.z &&
           z < bound_.w;
}

// ---- Access for other folders

static const BattleCameraModel* CurrentCameraModel() {
    // Looked up on every call, as the model is destroyed and created again with the battle's data.
    return BattleCameraDataMgr::Instance().battleCameraModel.get();
}

bool BattleCameraHelper::DeathMode() { return CurrentCameraModel() && CurrentCameraModel()->DeathMode(); }
bool BattleCameraHelper::IsFreeMode() { return CurrentCameraModel() && CurrentCameraModel()->IsFreeMode(); }

ActorRef BattleCameraHelper::TransTarget() {
    return CurrentCameraModel() ? CurrentCameraModel()->TransTarget.Value() : nullptr;
}

Vector3 BattleCameraHelper::BufferedPosition() {
    return CurrentCameraModel() ? CurrentCameraModel()->BufferedPosition() : Vector3();
}

bool BattleCameraHelper::IsInViewport(const Vector3& position, float factor) {
    return CurrentCameraModel() && CurrentCameraModel()->IsInViewport(position, factor);
}

bool BattleCameraHelper::IsMoveWithCamera(const DynamicCharacter& hero) {
    return CurrentCameraModel() && CurrentCameraModel()->IsMoveWithCamera(hero);
}

static Vector2 OnScreen(const Vector3& point, const Vector2& size) {
    const BattleCamera* const camera = BattleCamera::Instance();
    // The zero result can't be told from a real point in the corner of the screen.
    if (!CurrentCameraModel() || !camera || !camera->MainCamera()) return {};
    const Vector3 onScreen = camera->MainCamera()->ToScreen().Point(point);
    // Maps -1 to 1 onto 0 to size: on a width of 1280, x = 0.5 becomes 960.
    return {(onScreen.x + 1) / 2 * size.x, (onScreen.y + 1) / 2 * size.y};
}

Vector2 BattleCameraHelper::WorldToScreenPoint(const Vector3& point) {
    return OnScreen(point, Engine::Get().ScreenSize());
}

Vector2 BattleCameraHelper::WorldToUIScreenPoint(const Vector3& point) {
    // Dividing by the scale gives UI units: 1920 pixels at a scale of 1.5 are 1280.
    return OnScreen(point, Engine::Get().ScreenSize() / UIRoot::Instance().Scale());
}

std::optional<Vector3> BattleCameraHelper::GroundAtPointer() {
    const BattleCamera* const camera = BattleCamera::Instance();
    if (!camera || !camera->MainCamera()) return std::nullopt;
    const float height = BufferedPosition().y;   // approximate height of the ground in view
    return camera->MainCamera()
        ->ScreenToRay(Engine::Get().Input().PointerPosition())
        .IntersectPlane({0, height, 0}, {0, 1, 0});
}

void BattleCameraHelper::SetGrey(bool grey) {
    if (FOWDrawer* const drawer = FOWDrawer::Instance()) drawer->SetGrey(grey);
}

void BattleCameraHelper::ResetMode() {
    // SetCameraMode may turn this into DeadMode if the viewed player is dead, and ignores it in
    // EndMode.
    Raise(BattleEvent::Battle_Set_CameraMode, eCameraMode::FixedMode);
    BattleDataManager& battle = BattleDataManager::Instance();
    battle.ViewPlayer.SetValue(battle.ActivePlayer.Value());
}

// Fields that a caller omits keep their defaults. Those given must follow the order of declaration
// in CameraActionArgs, or the code doesn't compile.
static void RaiseCameraAction(CameraActionArgs args) { Raise(BattleEvent::BATTLE_CAMERA_ACTION, args); }
using CameraRequest = CameraActionArgs;

void BattleCameraHelper::SetPosition(const Vector3& position) {
    RaiseCameraAction({.action = CameraRequest::SET_POSITION, .vec3Move = position});
}

void BattleCameraHelper::OnMoveCamera(const Vector2& move, bool reversal) {
    RaiseCameraAction({.action = CameraRequest::MOVE, .boolParam = reversal, .vec2Move = move});
}

// When returning, height and curPos have no effect, as StartMove computes the way back itself.
void BattleCameraHelper::OnMoveUpCamera(float height, float seconds, bool isReturning, bool curPos) {
    RaiseCameraAction({.action = CameraRequest::MOVE_UP,
                       .Offset = height,
                       .boolParam = isReturning,
                       .time = seconds,
                       .curPos = curPos});
}

void BattleCameraHelper::SetFrozen(bool frozen) {
    RaiseCameraAction({.action = CameraRequest::SET_FROZEN, .boolParam = frozen});
}

void BattleCameraHelper::SetOffsetHeight(float height, bool negate) {
    RaiseCameraAction({.action = CameraRequest::OFFSET_HEIGHT, .Offset = height, .boolParam = negate});
}

// Handled by VideoCameraControl, as is AdjustRotation; the model's offset stays the same.
void BattleCameraHelper::AdjustDistance(float change) {
    RaiseCameraAction({.action = CameraRequest::OFFSET_DISTANCE, .Offset = change});
}

void BattleCameraHelper::AdjustRotation(const Vector2& change) {
    RaiseCameraAction({.action = CameraRequest::OFFSET_DIRECTION, .vec2Move = change});
}
