/*
 * Places a joystick where the player touches and passes its motion to MoveJoystick. The touch
 * handlers keep the pressed fingers in fingers_, while Refresh works out from the hero, its life
 * and the input mode whether isSteering_ allows a start. Stop forgets the fingers; ReleaseJoystick
 * alone keeps them, so that steering can resume.
 */
#include "battle/input/move_joystick_panel.h"
#include "battle/control/joystick_move_controller.h"
#include "battle/lessons/events.h"
#include "battle/world/battle_data_manager.h"
#include "core/settings/setting_mgr.h"
#include "core/ui/ui_root.h"

using namespace GameUI;

void BattleMoveJoystickPanel::OnInit(UIPanel&) {
    area->onTouchDown.Add(bind<&This::OnTouchDown>(this));
    area->onTouchMotion.Add(bind<&This::OnTouchMotion>(this));
    area->onTouchUp.Add(bind<&This::OnTouchUp>(this));
    joystick->OnMove.Add(bind<&This::OnStickMove>(this));
    joystick->OnMoveEnd.Add(bind<&This::OnStickEnd>(this));
}

void BattleMoveJoystickPanel::OnShow() {
    Stop();
    BattleDataManager::Instance().ActivePlayer.AddListener(whileShown.listener(this));
    SettingMgr::Instance().CurrentSetting().OperatorMode.AddListener(whileShown.bind<&This::Refresh>(this));
    Listen<&This::Stop>(LevelEventDefine::ELE_JOYSTICK_STOP);
}

void BattleMoveJoystickPanel::OnHide() {
    heroListening_.Clear();
    Stop();
}

// ---- The hero

void BattleMoveJoystickPanel::OnActivePlayerChange(ActorRef hero, ActorRef) {
    // Cleared first, so that the former hero's death or revival no longer calls Refresh.
    heroListening_.Clear();
    if (hero) hero->Alive.AddListener(heroListening_.listener(this));
}

// Inactive if the player uses a mouse to point at the ground. A thumb that is already on the panel steers as
// soon as the hero revives.
void BattleMoveJoystickPanel::Refresh() {
    const ActorRef& hero = BattleDataManager::Instance().ActivePlayer.Value();
    const bool points =
        SettingMgr::Instance().CurrentSetting().OperatorMode.Value() == ESkillInputType::ESIT_Click;
    joystick->SetActive(!points);
    // A dead hero leaves the area active, so a thumb can already land and wait; only isSteering_
    // turns false.
    area->SetActive(hero && !points);
    isSteering_ = hero && hero->Alive.Value() && !points;
    if (fingers_.empty()) return;   // keyboard input continues
    if (isSteering_) return StartJoystick(fingers_[0]);
    ReleaseJoystick();
    // With the area inactive the waiting fingers are dropped; after a mere death they stay for the
    // next Refresh.
    if (!area->Active()) fingers_.clear();
}

void BattleMoveJoystickPanel::OnStickMove(Vector2 axis, float angle) {
    MoveJoystick::Instance().OnMove(axis, angle);
}

void BattleMoveJoystickPanel::OnStickEnd() { MoveJoystick::Instance().OnMoveEnd(); }

// ---- Touches

void BattleMoveJoystickPanel::StartJoystick(int finger) {
    if (!isSteering_) return;
    // Keeps the whole joystick inside the area.
    const float scale = UIRoot::Instance().Scale(), radius = joystick->GetArrowRadius();
    const Vector2 at = touch_ / scale, size = area->rectTransform().Size();
    // The lower bound is applied last. With a radius of 100 and a width of 400, 30 becomes 100 and
    // 380 becomes 300; a width of 150 gives 100, though the upper bound is then 50.
    const auto within = [&](float value, float most) {
        return std::max(radius, std::min(value, most - radius));
    };
    joystick->Shift = {};
    joystick->AnchorPosition = {within(at.x, size.x), within(at.y, size.y)};
    joystick->Show(finger, touch_);
    joystick->CrossFadeAlpha(1);
    MoveJoystick::Instance().fingerID = finger;
}

void BattleMoveJoystickPanel::OnTouchDown(const Gesture& gesture) {
    touch_ = gesture.position;
    fingers_.push_back(gesture.finger);
    if (fingers_.size() == 1) StartJoystick(gesture.finger);
}

void BattleMoveJoystickPanel::OnTouchMotion(const Gesture& gesture) {
    if (fingers_.empty() || gesture.finger != fingers_[0]) return;
    if (!joystick->Enable()) StartJoystick(gesture.finger);
    // Stays false while the hero can't be steered, however the finger moves.
    MoveJoystick::Instance().IsMoving = isSteering_;
}

void BattleMoveJoystickPanel::OnTouchUp(const Gesture& gesture) {
    // Ignores fingers that Stop or Refresh has already dropped.
    if (!std::erase(fingers_, gesture.finger)) return;
    if (fingers_.empty()) return Stop();
    if (gesture.finger != joystick->Finger()) return;
    // The lifted finger is already erased, so index 0 is its successor: of 4 and 7, lifting 4
    // hands the stick to 7.
    joystick->SwitchFinger(fingers_[0]);
    MoveJoystick::Instance().fingerID = fingers_[0];
}

void BattleMoveJoystickPanel::Stop() {
    fingers_.clear();
    ReleaseJoystick();
}

void BattleMoveJoystickPanel::ReleaseJoystick() {
    joystick->ShowAnchorStyle(anchorPosition);
    MoveJoystick::Instance().IsMoving = false;
    MoveJoystick::Instance().fingerID = -1;
}
