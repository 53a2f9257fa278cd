#pragma once
#include "base/interface_notifier_kinds.h"
#include "base/vector.h"
#include "battle/events/arg_kinds.h"
#include "core/app/gamepad_args.h"
#include "core/app/keyboard_event.h"
#include "core/settings/setting_types.h"
#include "engine/render/material.h"
#include "lobby/actors/character_define.h"
#include "protocol/messages/battle_attributes.h"
#include "protocol/messages/battle_skills.h"
#include <map>

struct DynamicCharacterData;

// Arguments of the battle's events about actors; each struct names its events, which a folder's events.ids
// declares. They are valid only during the call. Ids are actors' instance ids; positions are in world space,
// with y as the height.

// An actor about to be created.
struct CharacterCreateInfo {
    int mActorId = 0;
    int mRoleId = 0;   // its row in the actor table
    int mSkinId = 0;   // the skin's number on the server; -1: same as its parent's
    TeamType mTeamId = TeamA;
    std::string mName;   // only for actors that belong to no player
    Vector3 position;
    float fRotate = 0;        // degrees about the vertical axis
    int mParentActorID = 0;   // the actor that owns or summoned it; 0: none
    int mTargetID = 0;
    bool isDead = false;
    const DynamicCharacterData* param = nullptr;   // its row, if already looked up
    bool simulate = false;   // created by the client, not the server: a rider's other forms
    bool isRider = false;    // a rider, or one of a rider's other forms
    int RiderParentID = 0;   // the rider that this form belongs to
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
    float x = 0, y = 0, z = 0;   // x and y are the map's ground plane, z is the height
    float face = 0;              // radians, from the x axis towards y
    RTSMoveType type{};
    float time = 0;
};

struct RTSForwardArgs {   // RTS_MODULE_FORWARD: the player steers the hero
    std::uint32_t id = 0;
    float dir = 0;     // radians
    bool go = false;   // false: the hero stops
};

struct MoveTargetChangeArgs {   // ELE_ACTOR_MOVE_TARGET
    int mActorID = 0, mTargetActorID = 0;
};

struct ActorMoveCastingArgs {   // ELE_ACTOR_MOVE_CASTING_POS
    Vector3 nextPos, curPos;    // the actor's current position, and where its model still is
};

struct UserAttribArgs {   // ELE_ACTOR_ATTRIB
    using USERATTR = GameMsg::MsgUserAttrib::USERATTR;

    struct Attrib {
        USERATTR AttributeType = GameMsg::MsgUserAttrib::_USERATTRIB_USERLEV;
        std::int64_t AttributeData = 0;
        float FAttributeData = 0;
        int IdOrder = 0;   // increases with each update; older ones are dropped. -1: no order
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

struct ActorStateArgs {   // ELE_ACTOR_STATE: a state begins, changes or ends
    int InstanceID = 0;   // id of this state
    GameMsg::MsgState::Actiontype action{};
    int actorID = 0, targetID = 0;                                         // who caused it, and who has it
    int stateID = 0;                                                       // kind of state
    int interval = 0, nParam = 0, power = 0, timeleft = 0, duration = 0;   // times in milliseconds
    Vector3 position;
    float rotation = 0;
    bool simulate = false;
};

struct DeadEventArgs {   // ELE_ACTOR_ALIVE, ELE_ACTOR_DEATH
    int iDeadActorID = 0;
    int fAliveTime = 0;   // milliseconds until the actor revives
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

// The look of an actor.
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

struct HasteInfo {   // the afterimages of a fast actor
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

struct TargetSearchArgs {   // ELE_ACTOR_ENEMY_SEARCH: finds a target and stores it in the hero
    enum SearchTargetType { None, CurrentTarget, LastTarget, PreSelect } target = None;
    SearchType type = SearchType::None;
    int skill = 0;
    Vector3 SelectPosition;
};

// A rider consists of three actors: rider, hero and vehicle.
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
    bool RiderToVehicle = false;   // the vehicle stays behind, with the rider's state
};

struct RideChangeInstanced {   // BATTLE_RIDE_EVENT_SWAPINSTANCEID, …_HEROS
    ActorRef last, cur;
};

struct KeyboardArgs {   // ELE_KEY_EVENT
    KeyboardEvent::KeyCode keyCode{};
    KeyboardEvent::KeyEvent keyEvent{};
    std::array<bool, 4> held{};   // keys held down now: up, left, down, right
};
