#include "battle/control/joystick_move_controller.h"
#include "battle/ports.h"
#include "battle/world/battle_data_manager.h"
#include "core/events/game_event_manager.h"
#include "core/events/level.h"
#include "core/settings/setting_mgr.h"

using Id = LevelEventDefine;

void JoystickMoveController::OnEnable() {
    MoveJoystick& stick = MoveJoystick::Instance();
    stick.OnMove.Add(listening_.bind<&JoystickMoveController::_OnMove>(this));
    stick.OnMoveEnd.Add(listening_.bind<&JoystickMoveController::_OnEnd>(this));
    GameEventManager& events = GameEventManager::Instance();
    events.AddEventListener(Id::ELE_KEY_EVENT, listening_.bind<&JoystickMoveController::_OnKeyboard>(this));
    events.AddEventListener(Id::ELE_GAMEPAD_JOYSTICK_EVENT,
                            listening_.bind<&JoystickMoveController::_OnGamepadJoystick>(this));
}

void JoystickMoveController::Forward(float direction, bool go) {
    if (SettingMgr::Instance().CurrentSetting().OperatorMode.Value() == ESkillInputType::ESIT_Click) return;
    RTSForwardArgs args{std::uint32_t(Actor().InstanceID()), direction, go};
    GameEventManager::Instance().RaiseEvent(Id::RTS_MODULE_FORWARD, this, EventArg::Record(args));
}
// The first side looks at the map from its other end.
void JoystickMoveController::_OnMove(Vector2, float angle) {
    if (angle == -1) return;
    if (BattleDataManager::Instance().PlayerTeam.Value() == TeamA) angle += 180;
    Forward(angle * 0.017453292f, true);
}
void JoystickMoveController::_OnEnd() { Forward(0, false); }

void JoystickMoveController::_OnKeyboard(const KeyboardArgs& args) {
    using KeyboardEvent::KeyCode;
    if (args.keyEvent != KeyboardEvent::KeyEvent::KeyDown) return _OnEnd();
    const float angle = args.keyCode == KeyCode::Up     ? 90
                        : args.keyCode == KeyCode::Left ? 180
                        : args.keyCode == KeyCode::Down ? 270
                                                        : 0;
    _OnMove({}, angle);
}
void JoystickMoveController::_OnGamepadJoystick(const GamepadJoystickArgs& args) {
    if (!Ports::GamePadMgr::IsGamePadMode() || args.index != GamepadEvent::PadJoystickIndex::LeftJoystick)
        return;
    args.angle == -1 ? _OnEnd() : _OnMove({}, args.angle);
}
