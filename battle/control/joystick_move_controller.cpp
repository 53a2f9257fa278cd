#include "battle/control/joystick_move_controller.h"
#include "base/game_time.h"
#include "battle/control/events.h"
#include "battle/effects/fx_actor_director.h"
#include "battle/input/events.h"
#include "battle/scene/rts_module.h"
#include "battle/world/battle_data_manager.h"
#include "battle/world/world_place.h"
#include "core/app/universe.h"
#include "core/events/game_event_manager.h"
#include "core/ui/events.h"
#include "core/ui/touch/engine_key_detector.h"
#include "net/tell_battle.h"
#include "protocol/messages/battle_commands.h"

namespace Event = LevelEventDefine;

void MoveJoystick::OnAttack(bool isTooFar) {
    OnSkill(isTooFar);
    wasSentToPosition = false;
}

void MoveJoystick::OnSkill(bool isTooFar) {
    OnOrder();
    if (isTooFar) wasSentToPosition = false;
    if (BattleMap* const map = RTSModule::Current()) map->OnAttack(isTooFar);
    attackedAt = Clocks::Battle().Now();
}

void WalkTo(const Vector3& place) {
    MoveJoystick::Instance().OnOrder();
    MoveJoystick::Instance().wasSentToPosition = true;
    GameMsg::MsgPlayerMoveRequest message;
    message.IdUser = std::uint32_t(BattleDataManager::Instance().PlayerHeroID);
    SetPlace(message.Dx, message.Dy, message.Dz, place);
    if (BattleMap* const map = RTSModule::Current()) map->GoTo(message.IdUser, message.Dx, message.Dy);
    TellBattle(message);
    if (const auto* const actors = DynamicCharacterDirector::Current())
        if (auto* const effects = actors->Context()->FindTool<FXActorDirector>())
            effects->PlayCommonEffect(FXDataDefine::CLICK, place);
}

void JoystickMoveController::OnEnable() {
    // When somebody else's rider mounts or dismounts, all its controllers are enabled for a moment.
    if (!Actor().IsActivePlayerHero()) return;
    MoveJoystick& stick = MoveJoystick::Instance();
    stick.OnMove.Add(listening_.bind<&JoystickMoveController::OnMoveChange>(this));
    stick.OnMoveEnd.Add(listening_.bind<&JoystickMoveController::OnMovingEnd>(this));
    stick.OnOrder.Add(listening_.bind<&JoystickMoveController::SteerByKeys>(this));
    ListenTo<&JoystickMoveController::OnKeyboard>(listening_, this, Event::ELE_KEY_EVENT);
    ListenTo<&JoystickMoveController::OnGamepadStick>(listening_, this, Event::ELE_GAMEPAD_JOYSTICK_EVENT);
    GamePadMgr::Instance().Mode.AddListener(listening_.bind<&JoystickMoveController::OnPadMode>(this));
    // A hero who mounts or dismounts becomes another actor. If a key was released just before, the timer for
    // the turn has ended with the previous one.
    SteerByKeys();
}

// Uses the device that moved last; when it is released, one that is still held.
void JoystickMoveController::Steer(MoveJoystick::InputDevice device, float angle) {
    auto& angles = MoveJoystick::Instance().deviceAngles;
    angles[device] = angle;
    if (angle == -1) angle = *std::ranges::max_element(angles);
    const bool isSteering = angle != -1;
    if (isSteering) MoveJoystick::Instance().wasSentToPosition = false;
    const float onMap = isSteering ? ToRadians(BattleDataManager::Instance().ScreenToMapAngle(angle)) : 0;
    RTSForwardArgs args{std::uint32_t(Actor().InstanceID()), onMap, isSteering};
    GameEventManager::Instance().RaiseEvent(Event::RTS_MODULE_FORWARD, this, args);
}

// Nobody releases two keys at once. So after the first release, the hero only turns if the other key stays
// held for a moment. If that key has just been pressed, the player is changing keys, and the hero turns at
// once.
void JoystickMoveController::OnKeyboard(const KeyboardArgs& args) {
    constexpr int releaseMs = 50, changeMs = 100;
    const auto [up, left, down, right] = args.held;
    const int x = right - left, y = up - down;
    const float angle = ToDegrees(std::atan2(float(y), float(x)));
    MoveJoystick& stick = MoveJoystick::Instance();
    stick.keysAngle = !x && !y ? -1 : angle < 0 ? angle + 360 : angle;
    if (args.keyEvent == KeyboardEvent::KeyEvent::KeyDown) pressedAt_ = Clocks::Client().Now();
    const bool onlyTurns = stick.keysAngle != -1 && stick.deviceAngles[MoveJoystick::Keys] != -1;
    if (onlyTurns && Clocks::Client().Pass(pressedAt_) >= changeMs)
        Actor().Core->Timer().AddTimer(releaseMs,
                                       listening_.bind<&JoystickMoveController::SteerByKeys>(this));
    else
        SteerByKeys();
}

void JoystickMoveController::SteerByKeys() {
    const MoveJoystick& stick = MoveJoystick::Instance();
    if (stick.keysAngle != stick.deviceAngles[MoveJoystick::Keys]) Steer(MoveJoystick::Keys, stick.keysAngle);
}

void JoystickMoveController::OnGamepadStick(const GamepadJoystickArgs& args) {
    if (args.index == GamepadEvent::PadJoystickIndex::LeftJoystick &&
        GamePadMgr::Instance().Mode.Value() == GamePadMode::GamePad)
        Steer(MoveJoystick::Pad, args.angle);
}

// In other modes the stick moves the cursor. It may already be pushed when the battle gets it back.
void JoystickMoveController::OnPadMode(GamePadMode mode) {
    constexpr auto leftStick = GamepadEvent::PadJoystickIndex::LeftJoystick;
    const float angle = mode == GamePadMode::GamePad
                            ? EngineKeyDetector::StickAngle(EngineKeyDetector::Stick(leftStick))
                            : -1;
    if (angle != MoveJoystick::Instance().deviceAngles[MoveJoystick::Pad]) Steer(MoveJoystick::Pad, angle);
}
