/*
 * Lets a behavior tree steer a lesson's battle: it changes actors and skill buttons, sends
 * requests to the server, starts and ends battles, records progress and shows the way to a
 * waypoint. Most tasks do their work once in Do; those that can fail use Holds and return whether
 * they succeeded. Tasks share data through the tree's blackboard: SetCurrentWayPoint writes the
 * waypoint that IsPlayerNearCurWayPoint and PlayWayGuideEffect read, so it has to run first.
 * Answers from the server arrive as events, not as results of the tasks that ask for them.
 */
#include "base/fatal_define.h"
#include "battle/behavior/ai_actor.h"
#include "battle/effects/fx_actor_director.h"
#include "battle/input/skill_input.h"
#include "battle/lessons/events.h"
#include "battle/lessons/lesson_kinds.h"
#include "battle/lessons/lesson_node.h"
#include "battle/lessons/lessons_module.h"
#include "battle/offline/local_server_mgr.h"
#include "battle/world/battle_data_manager.h"
#include "battle/world/terrain.h"
#include "core/app/scene_universe_mgr.h"
#include "core/behavior/novice_behavior_player.h"
#include "core/behavior/tree_tasks.h"
#include "core/events/game_event_manager.h"
#include "core/models/dummys.h"
#include "core/sound/wwise_controller.h"
#include "core/ui/touch/input_dispatcher.h"
#include "lobby/guide/novice_guide_manager.h"
#include "net/tell_battle.h"
#include "platform/sdk/any_sdk.h"
#include "protocol/messages/battle_commands.h"
#include "protocol/messages/training_rooms.h"

using GameMsg::MsgAction;

// Tasks that control a battle in a lesson. Their changes last until another task reverts them.
namespace {
// ---- Actors and their attributes

struct AddAIActor : LessonNode {   // shoots an AI actor from each of the targets at one actor
    int ai = 0, self = 0;   // ai: row of the AI actor; self: role of the actor to shoot at, as in `targets`
    std::vector<int> targets;
    HAS_FIELDS;

    void Do() override {
        const DynamicCharacter* const actor = Actors().FindRole(self);
        // Without an actor to shoot at, nothing is created. Roles in targets that aren't found are
        // skipped below, and the others still shoot.
        if (!actor) return;
        for (const int role : targets)
            if (const DynamicCharacter* const from = Actors().FindRole(role)) {
                // The AI actor takes over the team, position and horizontal direction of the actor
                // it comes from, which is also recorded as its parent.
                CharacterCreateInfo info;
                info.mRoleId = ai;
                info.mTeamId = from->Team;
                info.position = from->Position();
                info.fRotate = from->Rotation().EulerAngles().y;
                info.mParentActorID = from->InstanceID();
                Tool<AIActorDirector>().PlayAI(info, {actor->InstanceID()});
            }
    }
};

struct SetActorData : SkillActorAction {
    // The amount to add, or the new value if SET is true. It is ignored if fromStateNparam is
    // true.
    int param = 0;
    EACTORDATA actorDataType{};
    bool fromStateNparam = false, SET = false;   // SET: set the value instead of adding
    HAS_FIELDS;

    void EachTarget(DynamicCharacter& actor) override {
        // The number comes from the state that the tree runs for, so without a state the actor is
        // left unchanged.
        if (fromStateNparam && !State()) return;
        // ModifyCurrentValue is given the resulting value, not the difference. With a current
        // value of 200 and param 50, it gets 250, or 50 if SET is true. A number from the state is
        // used as it is, whatever SET says.
        const int value =
            fromStateNparam ? State()->TargetInfo.nParam : param + (SET ? 0 : actor.Value(actorDataType));
        actor.DynamicData.ModifyCurrentValue(actorDataType, value);
    }
};

struct SetDummy : SkillActorAction {   // shows or hides objects attached to a point of the model
    bool show = false;
    DummyType dummy{};
    HAS_FIELDS;

    void EachTarget(DynamicCharacter& actor) override {
        // An actor may have no model at the moment, or a model without such points; it is then
        // skipped.
        Dummys* const points = actor.graphic() ? actor.graphic()->Get<Dummys>() : nullptr;
        if (!points) return;
        // Goes through the whole list, since several points can have the same type.
        for (const Dummys::Dummy& point : points->LstDummy)
            if (point.type == dummy && point.object) point.object->SetActive(show);
    }
};

struct SetEnemyGestureType : LessonNode {   // the gesture for targeting an enemy
    int actorId = 0;
    EGestureType gestureType = EGT_None;
    HAS_FIELDS;

    // Used as a condition, so the tree can tell from false that the gesture wasn't set.
    bool Holds() override {
        const ActorRef player = Player();
        DynamicCharacter* enemy = nullptr;
        if (player)
            Actors().ForEach([&](DynamicCharacter& actor) {
                // The role alone isn't enough, because an actor of the player's own team may have
                // the same one. The first opponent found is kept.
                if (!enemy && actor.Team != player->Team && actor.StaticData().RoleID == actorId)
                    enemy = &actor;
            });
        if (enemy)
            enemy->GestureType.SetValue(gestureType);
        else if (player)
            GameLogging::Fatal(FatalDefine::SetEnemyGestureTypeNullException,
                               "Can't set the gestures of role {0}: actor not found", actorId);
        else
            GameLogging::Fatal(FatalDefine::SetEnemyGestureTypeNullException,
                               "Can't set gestures: the player's hero doesn't exist");
        return enemy;
    }
};

struct DisableAllActor : LessonNode {
    void Do() override { Actors().SetEnable(false); }
};

// ---- The player's abilities

struct SetDisableMoveGesture : BaseNode {
    // Stored in the input dispatcher and not in the battle, so it stays in force until this task
    // runs again with false.
    bool bDisable = false;
    HAS_FIELDS;
    void Do() override { InputDispatcher::Instance().DisableMoveGesture = bDisable; }
};

struct StopMoveJoystick : BaseNode {
    // Raises an event and leaves the stopping to those who listen to it.
    void Do() override { Raise(LevelEventDefine::ELE_JOYSTICK_STOP); }
};

struct SetPlayerHold : LessonNode {
    void Do() override {
        GameMsg::MsgPlayerHoldRequest hold;
        // The request names the active hero, as the messages of Lessons::SendAction do.
        hold.IdUser = std::uint32_t(BattleDataManager::Instance().ActivePlayerID());
        hold.Action = GameMsg::MsgPlayerHoldRequest::ACTION_ATTACK_TO_HOLD;
        TellBattle(hold);
    }
};

struct SetPlayerSkill : PlayerSkillNode {
    // None leaves a setting as it is. With Visiable True and the others None, the task shows the
    // button and changes neither its input nor its level-up control.
    MyBool enableInput = MyBool::None, enableUplevel = MyBool::None, Visiable = MyBool::None;
    HAS_FIELDS;

    void Do() override {
        // Start finds no button if the hero, the skill or the button itself is missing; this error
        // covers all three cases.
        if (!skillButton)
            return GameLogging::Error("The hero has no button for skill {0} or type {1}", skillID,
                                      int(skillType));
        if (Visiable != MyBool::None) SkillButtonActorHelper::Show(*skillButton, Visiable == MyBool::True);
        if (enableInput != MyBool::None) skillButton->EnableSkillInput(enableInput == MyBool::True);
        if (enableUplevel != MyBool::None)
            SkillButtonActorHelper::LevelUpShow(*skillButton, enableUplevel == MyBool::True);
    }
};

struct UpgradeSkill : LessonNode {   // spends a skill point
    SkillType skill = SK_SKILL_1;
    HAS_FIELDS;

    bool Holds() override {
        // RequireSkills has already logged the error if the list is empty, so returning false is
        // enough.
        const auto skills = RequireSkills(skill);
        if (skills.empty()) return false;
        using GameMsg::MsgUserSkill;
        // The last skill of the list decides between the two actions: level 0 means it must be
        // learned first, while level 2 leads to an upgrade. The whole list is passed on.
        SkillButtonActorHelper::SkillLevelUp(skills, skills.back()->Level.Value() < 1
                                                         ? MsgUserSkill::Learn_Skill
                                                         : MsgUserSkill::Upgrade_Skill);
        // Tells the tree that the request was made; the new level isn't checked here.
        return true;
    }
};

struct ReleasePlayerSkill : PlayerSkillNode {   // casts a skill for the player
    ReleasePosType posType = ReleasePosType::MapPosition;
    Vector2 posValue;   // x and z, on the map or relative to the hero
    HAS_FIELDS;

    void Do() override {
        const SkillInput* const input = skillButton ? skillButton->SkillInput() : nullptr;
        // A skill without a button, input or caster can't be aimed, so the task does nothing.
        if (!input || !input->Caster()) return;
        // The second number of posValue is the map's z, not a height.
        Vector3 place{posValue.x, 0, posValue.y};
        // Must come before the height is looked up. With the hero at x 10, z 20 and a posValue of
        // (2, -1), the skill goes to x 12, z 19, and the next line reads the terrain there instead
        // of keeping the hero's height.
        if (posType == ReleasePosType::PlayerOffset) place += Player()->Position();
        place.y = TerrainDataMgr::Instance().GetHeight(place.x, place.z);
        input->Send({.place = place});
    }
};

// ---- Data on the battle server, and the end of the battle

struct RecordingBattleData : BaseNode {
    MsgActionRecoredTypeDefine key{};
    int value = 0;
    HAS_FIELDS;
    // The number sent is one higher than the field: a value of 0 goes out as 1.
    void Do() override { Lessons::SendAction(MsgAction::actionRecordData, int(key), value + 1); }
};

struct RequestBattleData : BaseNode {   // the answer is the event Battle_RecordData
    MsgActionRecoredTypeDefine key{};
    HAS_FIELDS;
    // Doesn't wait for the answer; a tree that needs it has to listen for the event.
    void Do() override { Lessons::SendAction(MsgAction::actionGetRecordData, int(key)); }
};

struct SendExitBattle : BaseNode {
    // Asks the server to end the battle. Changing the scene is a separate task, ReturnLobby.
    void Do() override { Lessons::SendAction(MsgAction::actionExitIns); }
};

struct SendLocalInsSettle : BaseNode {   // reports the result of a training to the lobby
    int trainingId = 0, winner = 0;
    HAS_FIELDS;

    void Do() override {
        const auto result = make<GameMsg::TeachRoomLocalInsSettleRequest>();
        result->TrainingId = trainingId;
        result->Winner = winner;
        // Goes through the local server's command list, not through TellBattle as the messages to
        // the battle server do.
        LocalServerMgr::Instance().AddLSCommand(GameMsg::ELobbyMsgProto::TeachRoomLocalInsSettle, result);
    }
};

struct StopLocalServer : BaseNode {
    void Do() override { LocalServerMgr::Instance().StopServer(); }
};

struct ReturnLobby : BaseNode {
    void Do() override { SceneUniverseMgr::Instance().RunWithScene(SceneType::Lobby); }
};

struct EnterBattle : BaseNode {   // called in the lobby
    SceneType battleType{};
    HAS_FIELDS;
    // The local server manager enters the room, so this needs no battle tools and can run where no
    // battle exists.
    void Do() override { LocalServerMgr::Instance().EnterTrainingRoom(battleType); }
};

// ---- Sounds

struct SetBusState : BaseNode {
    BusState state{};
    HAS_FIELDS;
    void Do() override { WwiseController::Instance().SetBusState(state); }
};

struct LoadVoiceBank : BaseNode {
    std::string bank;
    BankType type{};
    HAS_FIELDS;

    void Do() override {
        // Accepts types from Global up to, but not including, Limit. Others are ignored without an
        // error.
        if (type >= BankType::Global && type < BankType::Limit)
            WwiseController::Instance().LoadBank(bank, type);
    }
};

// ---- Progress of the lesson

struct SetGuideCursor : LessonNode {
    // The step of the lesson that has been reached.
    int cursor = 0;
    GuideCursorType type = GuideCursorType::Local;
    bool dot = false;   // also report it to the platform's statistics
    // Both concern the tree's own player: setData stores the cursor there, and setEvent announces
    // it.
    bool setData = true, setEvent = true;
    HAS_FIELDS;

    void Do() override {
        // Sent in addition to the local changes below, not instead of them.
        if (type == GuideCursorType::BattleServer)
            Lessons::SendAction(MsgAction::actionNewbieInsStep, cursor);
        const std::string text = std::to_string(cursor);
        // Once the guide is finished, replaying a lesson no longer changes the statistics.
        if (dot && !NoviceGuideManager::IsGuideFinished()) AnySDK::Instance().SetValue("2", text);
        // Looked up without Tool(), which would throw and abort the tree. If there is no such
        // player, the task just ends, with the server and the statistics already informed.
        auto* const guide = Context->core->Context()->FindTool<NoviceBehaviorPlayer>();
        if (!guide) return;
        // The data is stored before the event is raised, so whoever reacts to the event already
        // finds the new cursor.
        if (setData) guide->SetData(BehaviorDataDicDef::GuideCursor, cursor);
        if (setEvent) guide->SetEvent(BehaviorEventDef::CursorEvent, text);
    }
};

struct RequestGuideCursor : BaseNode {   // the answer is the event GuideCursor_Event
    GuideCursorType type = GuideCursorType::Local;
    HAS_FIELDS;

    void Do() override {
        // For other types nothing is sent.
        if (type == GuideCursorType::BattleServer) Lessons::SendAction(MsgAction::actionGetNewbieInsStep);
    }
};

// ---- Waypoints: an actor or a position where the player should go

struct NG_WayPointInfo : BlackBoardInfo {
    // Identifies one particular actor, not a role, so another actor with the same role can't take
    // its place later.
    int InstanceId = 0;   // 0: use the position
    Vector3 place;
};

struct SetCurrentWayPoint : LessonNode {
    int actorId = 0;   // a role id
    Vector2 place;     // x and z on the map, if there is no actor; 0: no waypoint
    HAS_FIELDS;

    bool Holds() override {
        BlackBoard& board = *Context->blackBoard;
        const DynamicCharacter* next = nullptr;
        if (actorId)
            Actors().ForEach([&](const DynamicCharacter& actor) {
                // Takes the first living actor with that role; dead ones can't be a destination.
                if (!next && actor.StaticData().RoleID == actorId && actor.Alive.Value()) next = &actor;
            });
        // Returns before the blackboard is changed, so an earlier waypoint survives a failed
        // search.
        if (actorId && !next) {
            GameLogging::Error("Can't show the way to role {0}: actor not found", actorId);
            return false;
        }
        // Removes the old waypoint first, so that at most one is set.
        board.Clear<NG_WayPointInfo>();
        // With actorId 0 and place (0, 0), the task only removes the waypoint. The map's origin
        // can therefore not be chosen as a position.
        if (!next && place == Vector2()) return true;
        const auto point = make<NG_WayPointInfo>();
        // An actor wins over a place. A place of (12, 30) becomes x 12 and z 30, with the
        // terrain's height there as y.
        if (next)
            point->InstanceId = next->InstanceID();
        else
            point->place = {place.x, TerrainDataMgr::Instance().GetHeight(place.x, place.y), place.y};
        board.Write(point);
        return true;
    }
};

struct IsPlayerNearCurWayPoint : LessonNode {   // for an actor: true once it is dead or gone
    bool Holds() override {
        const auto point = Context->blackBoard->Read<NG_WayPointInfo>();
        if (!point) {
            // A missing waypoint is logged because it means that SetCurrentWayPoint didn't run or
            // had removed it.
            GameLogging::Error("A lesson can't check the distance to a waypoint: none is set");
            return false;
        }
        constexpr float maxDistance = 4;   // meters
        const ActorRef player = Player();
        // For a position, the hero has to come closer than 4 meters; exactly 4 isn't enough.
        if (!point->InstanceId) return player && Distance(player->Position(), point->place) < maxDistance;
        // For an actor, the hero's distance doesn't matter. A null result means it has left the
        // battle, which counts as reached, just like its death.
        const DynamicCharacter* const actor = Actors().GetDynamicCharacter(point->InstanceId);
        return !actor || !actor->Alive.Value();
    }
};

struct WayEffect : BlackBoardInfo {
    // Kept so that a later task in the tree can find and remove the effect.
    Ref<FXActor> FX;
    // The instance id of the hero that the line leads to.
    int owner = 0;
};

struct PlayWayGuideEffect : LessonNode {   // a line between the waypoint and the hero
    bool play = true;
    int effect = 0;
    HAS_FIELDS;

    void Do() override {
        if (effect < 1) GameLogging::Error("A lesson shows the way without an effect id");
        const ActorRef player = RequirePlayer();
        if (!player) return;
        auto& effects = Tool<FXActorDirector>();
        BlackBoard& board = *Context->blackBoard;
        if (!play) {
            // Matches the hero and the effect id, so hiding one line leaves those of other heroes
            // or with other effects alone.
            const auto mine = [&](const WayEffect& shown) {
                return shown.owner == player->InstanceID() && shown.FX && shown.FX->ID() == effect;
            };
            // The effect has to be removed before its entry is cleared, because the entry holds
            // the reference to it.
            if (const auto shown = board.Read<WayEffect>(mine)) effects.RemoveActor(*shown->FX);
            return board.Clear<WayEffect>(mine);
        }
        const auto point = board.Read<NG_WayPointInfo>();
        if (!point) return GameLogging::Error("A lesson can't show the way: no waypoint is set");
        // The actor may have left since the waypoint was set, and a line needs both of its ends.
        if (point->InstanceId && !Actors().GetDynamicCharacter(point->InstanceId))
            return GameLogging::Error("A lesson can't show the way to actor {0}: actor not found",
                                      point->InstanceId);
        // A line to an actor is given both instance ids, while one to a position gets the hero and
        // the fixed place.
        const Ref<FXActor> line =
            point->InstanceId ? effects.PlayLinkEffect(effect, point->InstanceId, player->InstanceID())
                              : effects.PlayLinkEffectMap(effect, player->InstanceID(), point->place);
        // Only link lines are recorded on the blackboard, so hiding applies to them alone. The
        // check for null covers an effect that couldn't be played.
        if (!line || line->StaticData().FXActorType != EFXACTORTYPE::FEX_LINKLINE) return;
        const auto shown = make<WayEffect>();
        shown->FX = line;
        shown->owner = player->InstanceID();
        board.Write(shown);
    }
};

FIELDS(AddAIActor, FIELD(ai), FIELD(self), FIELD(targets))
FIELDS_ON(SetActorData, SkillActorAction, FIELD(param), FIELD(actorDataType), FIELD(fromStateNparam),
          FIELD(SET))
FIELDS_ON(SetDummy, SkillActorAction, FIELD(show), FIELD(dummy))
FIELDS(SetEnemyGestureType, FIELD(actorId), FIELD(gestureType))
FIELDS(SetDisableMoveGesture, FIELD(bDisable))
FIELDS_ON(SetPlayerSkill, PlayerSkillNode, FIELD(enableInput), FIELD(enableUplevel), FIELD(Visiable))
FIELDS(UpgradeSkill, FIELD(skill))
FIELDS_ON(ReleasePlayerSkill, PlayerSkillNode, FIELD(posType), FIELD(posValue))
FIELDS(RecordingBattleData, FIELD(key), FIELD(value))
FIELDS(RequestBattleData, FIELD(key))
FIELDS(SendLocalInsSettle, FIELD(trainingId), FIELD(winner))
FIELDS(EnterBattle, FIELD(battleType))
FIELDS(SetBusState, FIELD(state))
FIELDS(LoadVoiceBank, FIELD(bank), FIELD(type))
FIELDS(SetGuideCursor, FIELD(cursor), FIELD(type), FIELD(dot), FIELD(setData), FIELD(setEvent))
FIELDS(RequestGuideCursor, FIELD(type))
FIELDS(SetCurrentWayPoint, FIELD(actorId), FIELD(place))
FIELDS(PlayWayGuideEffect, FIELD(play), FIELD(effect))
}   // namespace

// The tasks are local to this source file, so a tree can use a new one only after it is added to
// one of these lists. IsPlayerNearCurWayPoint is a condition, but it belongs here because it reads
// NG_WayPointInfo, which is local too.
void RegisterLessonTasks() {
    TreeTasks::Add<AddAIActor, SetActorData, SetDummy, SetEnemyGestureType, DisableAllActor>();
    TreeTasks::Add<SetDisableMoveGesture, StopMoveJoystick, SetPlayerHold, SetPlayerSkill, UpgradeSkill,
                   ReleasePlayerSkill>();
    TreeTasks::Add<RecordingBattleData, RequestBattleData, SendExitBattle, SendLocalInsSettle,
                   StopLocalServer, ReturnLobby, EnterBattle>();
    TreeTasks::Add<SetBusState, LoadVoiceBank, SetGuideCursor, RequestGuideCursor, SetCurrentWayPoint,
                   IsPlayerNearCurWayPoint, PlayWayGuideEffect>();
}
