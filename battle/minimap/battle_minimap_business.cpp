/*
 * Turns touches on the minimap into camera moves, walking orders, travel targets and signals.
 * While the map is small, pressing and dragging move the camera, and fingerDownInMapRect_ ties a
 * press to the drag and release that follow. While it is large, a tap chooses a place to travel
 * to, walk to or signal. Signals go to the server as one kind of message with a type inside, and
 * isCoolingDown_ holds them back while it is set.
 */
#include "battle/minimap/battle_minimap_business.h"
#include "battle/actors/character.h"
#include "battle/control/joystick_move_controller.h"
#include "battle/minimap/events.h"
#include "battle/panels/events.h"
#include "battle/world/battle_data_manager.h"
#include "core/app/core_util.h"
#include "core/events/ui_event_manager.h"
#include "core/ui/touch/input_dispatcher.h"
#include "net/tell_battle.h"
#include "protocol/messages/battle_actions.h"

using enum MinimapMessageType;

void BattleMinimapBusiness::OnStart() {
    Listen<&This::OnEnlargeMinimap>(BattleEvent::Minimap_EnlargeMinimap);
    Listen<&This::OnShrinkMinimap>(BattleEvent::Minimap_ShrinkMinimap);
    Listen<&This::OnFingerDown>(BattleEvent::BATTLE_MINIMAP_FINGERDOWN);
    Listen<&This::OnFingerUp>(BattleEvent::BATTLE_MINIMAP_FINGERUP);
    Listen<&This::OnFingerDrag>(BattleEvent::BATTLE_MINIMAP_FINGERDRAG);
    Listen<&This::OnFingerTap>(BattleEvent::BATTLE_MINIMAP_FINGERTAP);
    Listen<&This::OnMapPointCDState>(BattleEvent::Minimap_MapCDState);
    Listen<&This::OnSignalAttack>(BattleEvent::BATTLE_KEY_SIGNAL_ATTACK);
    Listen<&This::OnSignalDefence>(BattleEvent::BATTLE_KEY_SIGNAL_DEFENCE);
    Listen<&This::OnSignalMassTeam>(BattleEvent::BATTLE_KEY_SIGNAL_MassTeam);
}

static void LookAt(const Vector2& point) {
    Vector3 place = MinimapHelper::ScreenToWorld(point);
    Raise(BattleEvent::BATTLE_CAMERA_MOVE_TO_POSITION, place);
}

void BattleMinimapBusiness::OnFingerDown(const MinimapFingerArgs& finger) {
    // A press that is refused here leaves the flag as it was, so the drags after it don't move the
    // camera.
    if (BattleMinimapDataMgr::Instance().IsEnlargeMinimap() || !MinimapHelper::InRect(finger.Position))
        return;
    fingerDownInMapRect_ = true;
    LookAt(finger.Position);
}

void BattleMinimapBusiness::OnFingerDrag(const MinimapFingerArgs& finger) {
    // The edge isn't checked again: a drag that began on the map goes on moving the camera after
    // the finger has left it.
    if (fingerDownInMapRect_ && !BattleMinimapDataMgr::Instance().usingTalentDeliver())
        LookAt(finger.Position);
}

void BattleMinimapBusiness::OnFingerUp() {
    // The flag is reset at each release, even if the map has been enlarged meanwhile. If it stayed
    // set, a later drag from elsewhere would move the camera.
    if (std::exchange(fingerDownInMapRect_, false) && !BattleMinimapDataMgr::Instance().IsEnlargeMinimap())
        Raise(BattleEvent::Minimap_FingerUp);
}

// A tap closes the large minimap, unless it selects a travel target.
void BattleMinimapBusiness::OnFingerTap(const MinimapFingerArgs& finger) {
    const BattleMinimapDataMgr& map = BattleMinimapDataMgr::Instance();
    if (!map.IsEnlargeMinimap()) return;
    const Vector3 place = MinimapHelper::ScreenToWorld(finger.Position);
    const bool inside = MinimapHelper::InRect(finger.Position);
    if (map.usingTalentDeliver()) {
        if (inside) {
            TalentDeliverArgs args;
            args.IsInvoke = true;
            args.worldPos = place;
            // Returns before the shrink event at the end, so choosing a target doesn't close the
            // map from here.
            return Raise(BattleEvent::Battle_Trigger_TalentDeliver, args);
        }
        // A tap beside the map gives up the travel, then goes on to close the map.
        Raise(BattleEvent::Battle_Clear_TalentDeliver);
    } else if (inside) {
        // Either is enough to make the hero walk: the map is set to OP_PATHFIND, or the tap came
        // from the finger that the dispatcher holds as sceneFinger. Other taps inside the map send
        // a signal.
        const bool movesHero = map.MapOp.Value() == LargeMapOperation::OP_PATHFIND ||
                               finger.Finger == InputDispatcher::Instance().sceneFinger;
        if (movesHero)
            WalkTo(place);
        else
            SendMapPointSignal(place);
    }
    Raise(BattleEvent::Minimap_ShrinkMinimap);
}

// ---- Messages to the server

void BattleMinimapBusiness::Send(const Vector3& place, MinimapMessageType type, int target) {
    GameMsg::MsgAction message;
    message.IdUser = std::uint32_t(BattleDataManager::Instance().PlayerHeroID);
    message.PosX = place.x;
    message.PosY = place.y;
    message.PosZ = place.z;
    message.Action = GameMsg::MsgAction::actionSmallMapWarning;
    message.DwData = std::uint32_t(type);
    message.DwData2 = std::uint32_t(target);
    TellBattle(message);
}

void BattleMinimapBusiness::SendFromHero(MinimapMessageType type) {
    const ActorRef& hero = BattleDataManager::Instance().ActivePlayer.Value();
    // There may be no active hero, and the message needs its position.
    if (isCoolingDown_ || !hero) return;
    Raise(BattleEvent::Minimap_SendMapPointSignal);
    Send(hero->Position(), type);
}

void BattleMinimapBusiness::SendMapPointSignal(const Vector3& place) {
    const SceneType scene = Core().SceneType();
    if (isCoolingDown_ || SceneHelper::IsBattle1v1(scene)) return;   // a duel has no teammates
    Raise(BattleEvent::Minimap_SendMapPointSignal);
    // The first row that fits the target wins. An enemy tower gives Message_AttackTower, an allied
    // one Message_DefenceTower. Boss rows hold the same message twice, so the side makes no
    // difference there.
    static constexpr struct {
        int roles;
        MinimapMessageType attack, defend;
    } kinds[] = {{EROLE_BOSS, Message_AttackBigBoss, Message_AttackBigBoss},
                 {EROLE_SMALL_BOSS, Message_AttackSmallBoss, Message_AttackSmallBoss},
                 {EROLE_HEROS, Message_AttackHero, Message_DefenceHero},
                 {EROLE_TOWER, Message_AttackTower, Message_DefenceTower},
                 {EROLE_CAMP, Message_AttackTamp, Message_DefenceTamp},
                 {EROLE_HOME, Message_AttackBase, Message_DefenceBase}};
    // Despite the method's name, the result is also checked for bosses, towers and bases. The
    // message carries the place that was tapped, not the target's own position, together with the
    // target's id.
    if (const DynamicCharacter* const target = MinimapHelper::GetNearestHero(place))
        for (const auto& kind : kinds)
            if (target->Is(kind.roles))
                return Send(place, target->IsAlly() ? kind.defend : kind.attack, target->InstanceID());
    // Reached when there is no target near the place, or when its role isn't in the table.
    Send(place, Message_Warn);
}
