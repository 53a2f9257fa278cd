#pragma once
#include "base/interface_notifier_kinds.h"
#include "base/vector.h"
#include "battle/events/arg_kinds.h"
#include "core/app/gamepad_args.h"
#include "core/app/keyboard_event.h"
#include "core/settings/setting_types.h"
#include "engine/render/material.h"
#include "lobby/actors/character_define.h"
#include "net/messages/battle_attributes.h"
#include "net/messages/battle_skills.h"
#include <map>

struct DynamicCharacterData;

// What the battle's events tell of actors; behind each stands its event, a line in a folder's events.ids.
// They live for the call. Actors go by their instance ids, places are the world's: y is the height.

// An actor that is to come into the scene.
struct CharacterCreateInfo {
    int mActorId = 0;
    int mRoleId = 0;   // its row in the table of actors
    int mSkinId = 0;   // the server's number for it; -1: that of its parent
    TeamType mTeamId = TeamA;
    std::string mName;   // of one that is no player's
    Vector3 position;
    float fRotate = 0;        // degrees about the vertical axis
    int mParentActorID = 0;   // whose pet or summoned thing it is, 0: nobody's
    int mTargetID = 0;
    bool isDead = false;
    const DynamicCharacterData* param = nullptr;   // its row, once somebody has looked it up
    bool simulate = false;                         // the client makes it up: a rider's other forms
    bool isRider = false;                          // it is a rider or one of his forms,
    int RiderParentID = 0;                         // and these tell whose
    int mGroups = 0;
};
struct ActorCreateArgs {   // ELE_ACTOR_CREATE
    enum ActorType { None, Hero, Player, Monster, ChildHero };
    CharacterCreateInfo info;
    ActorType type = None;
    std::map<int, int> attribs;   // EACTORDATA: value
};
struct ActorRemoveArgs {   // ELE_ACTOR_EXIT
    int ID = 0;
};

struct RTSMoveArgs {   // ELE_ACTOR_MOVE, _PAUSE, _FACE, _GOAL, _SET_FACE
    int actorId = 0;
    float x = 0, y = 0, z = 0;   // on the ground x and y, as the map has it, and the height
    float face = 0;              // radians, from x towards y
    int type = 0;                // an RTSMoveType
    float time = 0;
};
struct RTSForwardArgs {   // RTS_MODULE_FORWARD: the player steers
    std::uint32_t id = 0;
    float dir = 0;     // radians
    bool go = false;   // or stops
};
struct MoveTargetChangeArgs {   // ELE_ACTOR_MOVE_TARGET
    int mActorID = 0, mTargetActorID = 0;
};
struct ActorMoveCastingArgs {   // ELE_ACTOR_MOVE_CASTING_POS
    Vector3 nextPos, curPos;    // where the actor is now, and where its body still stands
};

struct UserAttribArgs {   // ELE_ACTOR_ATTRIB
    using USERATTR = GameMsg::MsgUserAttrib::USERATTR;
    struct Attrib {
        USERATTR AttributeType = GameMsg::MsgUserAttrib::_USERATTRIB_USERLEV;
        std::int64_t AttributeData = 0;
        float FAttributeData = 0;
        int IdOrder = 0;   // rises; what comes late is dropped. -1: it has none
    };
    int ActorID = 0;
    std::vector<Attrib> AttribInfos;
};
struct ActorLevelArgs {   // ELE_ACTOR_LEVEL_UP
    int curLevel = 0;
};
struct UserReconnectBaseInfoArgs {   // ELE_ACTOR_RECONNECT_BASE_INFO
    int UserId = 0, HeroLevel = 0, KillNum = 0, DieNum = 0, AssistNum = 0, KillMonsterNum = 0;
    int DestroyBuild = 0, DestroyTower = 0, DestroyBarracks = 0, KillSerialNum = 0;
};
struct PvpBattleDataArgs {   // ELE_PVP_BATTLE_DATA
    static constexpr int PVP_DATA_TYPE_KILL_MONSTER_NUM = 1;
    int UserId = 0, DataType = 0, Data = 0;
};

struct ActorStateArgs {   // ELE_ACTOR_STATE: something that lasts begins, changes or ends
    int InstanceID = 0;   // of the state
    GameMsg::MsgState::Actiontype action{};
    int actorID = 0, targetID = 0;                                         // who made it, and whose it is
    int stateID = 0;                                                       // its kind
    int interval = 0, nParam = 0, power = 0, timeleft = 0, duration = 0;   // times in milliseconds
    Vector3 position;
    float rotation = 0;
    bool simulate = false;
};
struct DeadEventArgs {   // ELE_ACTOR_ALIVE, ELE_ACTOR_DEATH
    int iDeadActorID = 0;
    int fAliveTime = 0;   // milliseconds until it lives again
};
struct ActorAbnormalArgs {   // ELE_ACTOR_UPDATE_ABNORMAL, ELE_ACTOR_ABNORMAL
    int totalTime = 0, leftTime = 0;
    bool isOn = false;
    EACTORSTATE actorStateType = STATE_BEGIN;
    int instanceID = 0;
    bool SkillCanUse = false;
    int LastHit = 0, HitTower = 0;
};
struct KillInfoArgs {   // ELE_ACTOR_KILL_INFO
    int IdKiller = 0, IdBeKill = 0;
    std::vector<int> ListAssistUser;
};

// How an actor looks.
struct ActorAlphaArgs {   // ELE_ACTOR_ALPHA
    float alpha = 1;
};
struct FlowLightInfo {
    float flowAlpha = 0, flowSpeed = 0;
    Ref<Texture> flowTex;
    bool complex = false;
};
struct ActorFlowLightArgs : FlowLightInfo {   // ELE_ACTOR_FLOWLIGHT
    bool flowLight = false;
};
struct HasteInfo {   // the images that it leaves behind
    float illuInterval = 0, illuLife = 0, illuAlpha = 0, illuAlphaRatio = 0, illuSpeed = 0, illuOffset = 0;
    Color illuColor{0, 0, 0, 0};
};
struct ActorHasteArgs : HasteInfo {   // ELE_ACTOR_HASTE
    bool haste = false;
};
struct ActorIceArgs {   // ELE_ACTOR_ICE
    bool ice = false;
    Ref<Material> frozenMaterial;
};

struct ActorFSMArgs {   // ELE_ACTOR_CHARACTER_FSM
    ActorFSMState fsmState = ActorFSMState::None;
};
struct JoystickAttackArgs {   // ELE_JOYSTICK_ATTACK
    enum AttackType { None, LastHitSolider, LastHitTower, AssistHero, AssistSolider } type = None;
};
struct TargetSearchArgs {   // ELE_ACTOR_ENEMY_SEARCH: finds the hero a target, which stands in his slot then
    enum SearchTargetType { None, CurrentTarget, LastTarget, PreSelect } target = None;
    SearchType type = SearchType::None;
    int skill = 0;
    Vector3 SelectPosition;
};

// Riders: three actors that stand for one.
struct RideInfoArgs {   // ELE_RIDE_SYSTEM_INSTANCEID
    ActorRef Rider, Hero, Vehicle;
};
struct RideStateArgs {   // ELE_RIDE_SYSTEM_STATE
    RIDESTATE m_state = RIDESTATE::None;
};
struct VehiclePosArg {   // ELE_RIDE_SYSTEM_VEHICLE_POS
    Vector3 mPos;
    float mRotation = 0;
};
struct RiderArgs {                 // ELE_RIDE_SYSTEM_UNMOUNT
    bool RiderToVehicle = false;   // the mount stays there as he was
};
struct RideChangeInstanced {   // BATTLE_RIDE_EVENT_SWAPINSTANCEID, …_HEROS
    ActorRef last, cur;
};

struct KeyboardArgs {   // ELE_KEY_EVENT
    KeyboardEvent::KeyCode keyCode{};
    KeyboardEvent::KeyEvent keyEvent{};
    std::array<bool, 4> held{};   // now: up, left, down, right
};
