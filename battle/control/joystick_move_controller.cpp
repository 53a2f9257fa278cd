#include "battle/control/joystick_move_controller.h"
#include "battle/control/events.h"
#include "battle/input/events.h"
#include "battle/world/battle_data_manager.h"
#include "core/events/game_event_manager.h"
#include "core/gamepad/game_pad_mgr.h"
#include "core/ui/events.h"
#include "net/messages/battle_commands.h"
#include "net/messages/battle_msg_proto.h"
#include "net/net_manager.h"

namespace Id = LevelEventDefine;

void WalkTo(const Vector3& place) {
    GameMsg::MsgPlayerMoveRequest message;
    message.IdUser = std::uint32_t(BattleDataManager::Instance().PlayerHeroID);
    message.Dx = place.x;
    message.Dy = place.z;
    message.Dz = place.y;
    NetManager::Instance().SendToServerCombatProtocol(GameMsg::ECombatMsgProto::_MSG_PLAYERMOVEQUEST,
                                                      message);
}

void JoystickMoveController::OnEnable() {
    MoveJoystick& stick = MoveJoystick::Instance();
    stick.OnMove.Add(listening_.bind<&JoystickMoveController::OnMoveChange>(this));
    stick.OnMoveEnd.Add(listening_.bind<&JoystickMoveController::OnMovingEnd>(this));
    GameEventManager& events = GameEventManager::Instance();
    events.AddEventListener(Id::ELE_KEY_EVENT, listening_.bind<&JoystickMoveController::OnKeyboard>(this));
    events.AddEventListener(Id::ELE_GAMEPAD_JOYSTICK_EVENT,
                            listening_.bind<&JoystickMoveController::OnGamepadStick>(this));
}

void JoystickMoveController::Forward(float direction, bool go) {
    RTSForwardArgs args{std::uint32_t(Actor().InstanceID()), direction, go};
    GameEventManager::Instance().RaiseEvent(Id::RTS_MODULE_FORWARD, this, EventArg::Record(args));
}
// The first side looks at the map from its other end.
void JoystickMoveController::OnMoveChange(Vector2, float angle) {
    if (angle == -1) return;
    if (BattleDataManager::Instance().PlayerTeam.Value() == TeamA) angle += 180;
    Forward(angle * 0.017453292f, true);
}
void JoystickMoveController::OnMovingEnd() { Forward(0, false); }

void JoystickMoveController::OnKeyboard(const KeyboardArgs& args) {
    const auto [up, left, down, right] = args.held;
    const int x = right - left, y = up - down;
    if (!x && !y) return OnMovingEnd();
    const float angle = std::atan2(float(y), float(x)) * 57.29578f;
    OnMoveChange({}, angle < 0 ? angle + 360 : angle);
}
void JoystickMoveController::OnGamepadStick(const GamepadJoystickArgs& args) {
    if (args.index != GamepadEvent::PadJoystickIndex::LeftJoystick) return;
    const bool plays = GamePadMgr::Instance().Mode.Value() == GamePadMode::GamePad,
               walks = plays && args.angle != -1;
    if (walks)
        OnMoveChange({}, args.angle);
    else if (plays || padWalks_)   // it was let go, or moves the cursor now
        OnMovingEnd();
    padWalks_ = walks;
}
