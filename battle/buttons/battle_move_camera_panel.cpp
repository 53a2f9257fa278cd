/*
 * Lets the player move the battle camera by dragging or with a joystick that appears under the
 * finger. OnFingerDown picks the finger to follow and switches the camera mode, OnDrag and
 * OnJoystick move the camera, and Stop undoes it all. The setting CameraMoveMode decides which of
 * the two moves it; while the camera is in death mode, only dragging works. Listeners in running_
 * last until OnEnd, those in heroListening_ until the hero changes.
 */
#include "battle/buttons/battle_move_camera_panel.h"
#include "battle/buttons/events.h"
#include "battle/view/battle_camera_model.h"
#include "battle/view/events.h"
#include "battle/world/battle_data_manager.h"
#include "core/app/frame_steps.h"
#include "core/events/ui_event_manager.h"
#include "core/settings/setting_mgr.h"
#include "core/ui/ui_root.h"

using namespace GameUI;

static SettingConfig& Setting() { return SettingMgr::Instance().CurrentSetting(); }

void BattleMoveCameraPanel::OnStart() {
    videoAction->SetActive(false);
    ListenTo<&This::OnVideoGesture>(running_, this, BattleEvent::BATTLE_VIDEOACTION_UIGESTURE);
    uiGesture->onTouchDown.Add(running_.bind<&This::OnFingerDown>(this));
    uiGesture->onTouchUp.Add(running_.bind<&This::OnFingerUp>(this));
    uiGesture->onTouchDrag.Add(running_.bind<&This::OnDrag>(this));
    joystick->OnMove.Add(running_.bind<&This::OnJoystick>(this));
    videoAction->onPinchGesture.Add(running_.bind<&This::OnVideoPinch>(this));
    videoAction->onTouchDrag.Add(running_.bind<&This::OnVideoDrag>(this));
    Setting().OperatorMode.AddListener(running_.bind<&This::Refresh>(this));
    BattleDataManager::Instance().ActivePlayer.AddListener(running_.listener(this));
}

void BattleMoveCameraPanel::OnEnd() {
    running_.Clear();
    heroListening_.Clear();
}

void BattleMoveCameraPanel::OnActivePlayerChange(ActorRef hero, ActorRef) {
    heroListening_.Clear();
    if (hero) hero->Alive.AddListener(heroListening_.listener(this));
}

void BattleMoveCameraPanel::OnFingerDown(const Gesture& gesture) {
    if (!ScreenPointInRect(uiGesture->rectTransform(), gesture.position, UIRoot::Instance().Camera())) return;
    // Stored before the check for death mode, because OnDrag needs the finger there as well,
    // though neither camera mode nor joystick changes.
    finger_ = gesture.finger;
    if (BattleCameraHelper::DeathMode()) return;
    Raise(BattleEvent::Battle_Set_CameraMode, eCameraMode::MoveCameraMode);
    if (Setting().CameraMoveMode.Value() != CameraMoveMode::Joystick || joystick->Enable()) return;
    // Converts screen pixels to UI units: at a scale of 2, a touch at (400, 200) anchors the
    // joystick at (200, 100).
    joystick->AnchorPosition = gesture.position / UIRoot::Instance().Scale();
    joystick->Show(finger_, gesture.position);
}

void BattleMoveCameraPanel::OnDrag(const Gesture& gesture) {
    constexpr float deadDragSpeed = 0.02f;
    if (gesture.finger != finger_) return;
    // Independent of the screen's resolution.
    const Vector2 move = gesture.move / UIRoot::Instance().Scale();
    // At a scale of 2, a drag of 100 pixels is 50 units, which death mode turns into 50 * 0.02 =
    // 1. Otherwise the player's own speed setting applies.
    if (BattleCameraHelper::DeathMode())
        BattleCameraHelper::OnMoveCamera(move * deadDragSpeed, true);
    else if (Setting().CameraMoveMode.Value() == CameraMoveMode::Move)
        BattleCameraHelper::OnMoveCamera(move * Setting().CameraDragMoveSpeed.Value(), false);
}

void BattleMoveCameraPanel::OnJoystick(Vector2 push) {
    if (BattleCameraHelper::DeathMode() || Setting().CameraMoveMode.Value() != CameraMoveMode::Joystick)
        return;
    // Must come before the division by the length below, which would be zero.
    if (push == Vector2()) return;
    const float step = Setting().CameraJoystickMoveSpeed.Value() * FrameSteps();
    // Only the direction of the push counts, not its strength: (3, 4) becomes (0.6, 0.8).
    // FrameSteps scales the step to the frame.
    BattleCameraHelper::OnMoveCamera(push / push.Length() * step, false);
}

void BattleMoveCameraPanel::OnFingerUp(const Gesture& gesture) {
    if (gesture.finger == finger_) Stop();
}

// Mouse clicks go to the scene, and so do touches while the hero is dead: they show the teammates. A finger
// that is still down isn't heard any more.
void BattleMoveCameraPanel::Refresh() {
    const ActorRef& hero = BattleDataManager::Instance().ActivePlayer.Value();
    // A missing hero counts as alive here, so the area also works before there is one.
    const bool isActive =
        Setting().OperatorMode.Value() != ESkillInputType::ESIT_Click && (!hero || hero->Alive.Value());
    uiGesture->SetActive(isActive);
    if (!isActive) Stop();
}

void BattleMoveCameraPanel::Stop() {
    // Clearing the finger first makes repeated calls harmless: the camera mode is reset only if a
    // finger was being followed.
    if (std::exchange(finger_, -1) == -1) return;
    BattleCameraHelper::ResetMode();
    joystick->Hide();
}

// For recording videos.
void BattleMoveCameraPanel::OnVideoPinch(const Gesture& gesture) {
    Gesture copy = gesture;
    Raise(BattleEvent::BATTLE_VIDEOACTION_PINCH, copy);
}

void BattleMoveCameraPanel::OnVideoDrag(const Gesture& gesture) {
    Gesture copy = gesture;
    Raise(BattleEvent::BATTLE_VIDEOACTION_DRAG, copy);
}
