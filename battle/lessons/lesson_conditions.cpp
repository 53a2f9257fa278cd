/*
 * Answers yes-or-no questions about a running battle for a behavior tree: who the tree is played
 * for, how numbers compare, where the hero or camera is, and what the player can do. A tree sets
 * the fields of a node, and Holds reads the current state of the battle and returns the result.
 * Nodes with a number get their operator from ComparingNode, and the shared lookups come from
 * LessonNode. Where a hero or actor is missing, many conditions are simply false, but some count
 * it as a negative answer that can match.
 */
#include "base/fatal_define.h"
#include "battle/actors/character_helper.h"
#include "battle/actors/items/battle_bag.h"
#include "battle/control/joystick_move_controller.h"
#include "battle/input/skill_input.h"
#include "battle/lessons/lesson_kinds.h"
#include "battle/lessons/lesson_node.h"
#include "battle/lessons/lessons_module.h"
#include "battle/view/battle_camera_model.h"
#include "battle/world/battle_data_manager.h"
#include "battle/world/battle_time_mgr.h"
#include "core/behavior/tree_tasks.h"
#include "lobby/players/summoner_mgr.h"

// Conditions about a battle. They are evaluated each time a tree reaches them.
namespace {
// ---- Actors that the tree is played for

struct IsActivePlayer : SkillNode {
    // The active player is the hero being watched, which can differ from the player's own hero
    // that IsPlayer checks.
    bool Holds() override { return BattleDataManager::Instance().ActivePlayerID() == context->actor; }
};

struct IsPlayer : SkillNode {   // the player's own hero, even while watching another one
    bool Holds() override { return BattleDataManager::Instance().PlayerHeroID == context->actor; }
};

struct IsAlly : SkillNode {
    bool IsTeam = false;   // false: must be an enemy
    HAS_FIELDS;
    // A missing actor counts as not allied, so the condition holds for it if IsTeam is false.
    bool Holds() override { return (Actor() && Actor()->IsAlly()) == IsTeam; }
};

struct IsAllyB : SkillActorAction {   // for the first target
    bool IsTeam = false;
    HAS_FIELDS;
    // Without targets the result is false for both values of IsTeam. A first target that has left
    // the battle counts as not allied.
    bool Holds() override { return !targets.empty() && (targets[0] && targets[0]->IsAlly()) == IsTeam; }
};

struct IsPlayerB : SkillActorAction {
    bool isPlayer = false, isFromActor = false;
    HAS_FIELDS;

    bool Holds() override {
        if (targets.empty()) return false;
        // Chooses between the actor the tree is played for and the first target. If the chosen one
        // is missing, it counts as not being the player's hero.
        const DynamicCharacter* const actor = isFromActor ? Actor() : targets[0].get();
        return (actor && actor->IsActivePlayerHero()) == isPlayer;
    }
};

struct IsReferee : SkillNode {
    bool Referee = false;
    HAS_FIELDS;
    bool Holds() override { return SummonerMgr::Instance().IsReferee() == Referee; }
};

struct IsTeamType : SkillNode {
    TeamType IsType = TeamA;
    HAS_FIELDS;
    // Unlike in IsAlly, a missing actor fails here whatever team is asked for.
    bool Holds() override { return Actor() && Actor()->Team == IsType; }
};

// ---- Numbers

constexpr EACTORDATA noNumber = EACTORDATA(-1);

struct IsActorCount : ComparingNode {   // counts living actors
    int type = 0;                       // EACTORROLETYPE flags; 0: counts actors with the role OrActroId
    int OrActroId = 0, value = 0;
    HAS_FIELDS;

    bool Holds() override {
        int count = 0;
        Actors().ForEach([&](const DynamicCharacter& actor) {
            // Adds 1 for a living actor that matches. If type is set, OrActroId is ignored; dead
            // actors don't count either way.
            count += actor.Alive.Value() && (type ? actor.Is(type) : actor.StaticData().RoleID == OrActroId);
        });
        return Compare(count, value);
    }
};

struct IsBattleData : ComparingNode {
    BattleDataDefine key = BattleDataDefine::AllyKill;
    int iValue = 0;
    HAS_FIELDS;

    bool Holds() override {
        BattleDataManager& battle = BattleDataManager::Instance();
        // Reads a team's kills, not its losses.
        const auto kills = [&](TeamType team) { return battle.GetTeamStatistics(team).m_KillRoles.Value(); };
        // Every key other than AllyKill selects the enemy team.
        return Compare(
            kills(key == BattleDataDefine::AllyKill ? battle.PlayerTeam.Value() : battle.EnemyTeam()),
            iValue);
    }
};

struct IsGameTime : ComparingNode {
    // ServerVirtualTime reads the battle clock; any other type reads the business time of
    // BattleTimeMgr.
    BattleTimeType timeType = BattleTimeType::ServerVirtualTime;
    float time = 0;   // seconds
    HAS_FIELDS;

    bool Holds() override {
        const std::int64_t now = timeType == BattleTimeType::ServerVirtualTime
                                     ? Clocks::Battle().Now()
                                     : BattleTimeMgr::Instance().BusinessNow();
        // The clocks count milliseconds and the field seconds, so a time of 90 is compared as
        // 90000.
        return Compare(float(now), time * 1000);
    }
};

struct IsPlayerAttribute : ComparingNode {
    EACTORDATA type{};
    int value = 0;
    HAS_FIELDS;

    bool Holds() override {
        const ActorRef player = RequirePlayer();
        // A missing hero makes the condition false with every operator, even one such as "not
        // equal".
        return player && Compare(player->Value(type), value);
    }
};

struct IsItemCount : ComparingNode {   // in the bags of the hero and its pet
    int itemId = 0, value = 0;         // itemId 0: all items
    HAS_FIELDS;

    bool Holds() override {
        int count = 0;
        // Either bag may be missing and then adds nothing. With an itemId, 3 pieces in the hero's
        // bag and 2 in the pet's give 5; with 0, it is the listed slots that count, not the pieces
        // in them.
        for (const Ref<BattleBag>& bag :
             {BattlePlayerBagManager::ActivePlayerBag(), BattlePlayerBagManager::ActivePlayerPetBag()})
            if (bag) count += itemId ? bag->GetPropCount(itemId) : int(bag->ListSlots().size());
        return Compare(count, value);
    }
};

struct IsSkillLevel : ComparingNode {
    SkillType skill = SK_SKILL_1;
    int value = 0;
    HAS_FIELDS;

    bool Holds() override {
        const auto skills = RequireSkills(skill);
        // If the hero has several skills of this type, the last one in the list decides. The check
        // for an empty list must come first, because back() needs an element.
        return !skills.empty() && Compare(skills.back()->Level.Value(), value);
    }
};

// Compares an attribute of the hero with the result of two operands, each a constant plus another attribute.
struct IsPlayerAttributeVariety : ComparingNode {
    // noNumber marks an attribute that isn't used, and it counts as 0. An operand can therefore be
    // a plain constant.
    EACTORDATA type = noNumber, left_var = noNumber, right_var = noNumber;
    float left_const = 0, right_const = 0;
    ECalcType calculate = ECalcType::Add;
    HAS_FIELDS;

    bool Holds() override {
        const ActorRef actor = CheckedActor();
        if (!actor) {
            GameLogging::Error("A lesson can't check its condition: actor not found");
            return false;
        }
        const auto number = [&](EACTORDATA which) { return which == noNumber ? 0 : actor->Value(which); };
        // Example: left_const 10 and right_const 5.5 without attributes, added, give 15.5. Whole
        // turns this into 15, and the attribute is compared with that.
        const float expected = CalculateHelper::CalculateFloat(
            left_const + float(number(left_var)), calculate, right_const + float(number(right_var)));
        return Compare(number(type), Whole(expected));
    }

protected:
    // Subclasses override this to check another actor. The attributes in both operands are then
    // read from that actor as well.
    virtual ActorRef CheckedActor() const { return Player(); }

private:
    // 2.9 becomes 2, -2.9 becomes -2, and 3e9 becomes 2147483647. The limits are doubles because a
    // float can't hold 2147483647 and would round it up beyond the range of int, where the
    // conversion is undefined. NaN must be caught first, since clamping doesn't remove it.
    static int Whole(float value) {   // rounds towards 0, and clamps to the range of int
        constexpr double maxInt = std::numeric_limits<int>::max(), minInt = std::numeric_limits<int>::min();
        return std::isnan(value) ? 0 : int(std::clamp(double(value), minInt, maxInt));
    }
};

struct IsActorAttributeVariety : IsPlayerAttributeVariety {
    int actorId = 0;   // a role id
    HAS_FIELDS;

protected:
    // Several actors can share a role; FindRole picks one of them.
    ActorRef CheckedActor() const override { return Actors().FindRole(actorId); }
};

// ---- Positions; distances are in meters

float Distance(Vector3 a, Vector3 b, bool ignoreY) {
    // The points are copies, so this changes no actor. Between (0, 5, 0) and (3, 0, 4) the
    // distance is 5 if the height is ignored, and about 7.07 otherwise.
    if (ignoreY) a.y = b.y;
    return (a - b).Length();
}

struct IsCameraPosition : ComparingNode {
    // Used if playerPostion is false; otherwise the hero's position takes its place.
    Vector3 postion;
    bool playerPostion = false;
    float radius = 0;
    HAS_FIELDS;

    bool Holds() override {
        const ActorRef player = playerPostion ? Player() : nullptr;
        if (playerPostion && !player)
            GameLogging::Fatal(FatalDefine::IsCameraPositionNullException,
                               "A lesson can't check the camera position: the player's hero doesn't exist");
        // Measures in three dimensions, so the camera's height above the ground is part of the
        // distance.
        return Compare(
            Distance(BattleCameraHelper::BufferedPosition(), player ? player->Position() : postion, false),
            radius);
    }
};

struct IsCameraNearPosition : BaseNode {
    Vector3 postion;
    float radius = 0;
    HAS_FIELDS;

    bool Holds() override {
        // The limit itself is excluded, so a radius of 0 can't hold.
        return Distance(BattleCameraHelper::BufferedPosition(), postion, false) < radius;
    }
};

struct IsPlayerPosition : LessonNode {
    Vector3 position;
    float arena = 1;
    bool ignoreY = true;
    HAS_FIELDS;

    bool Holds() override {
        const ActorRef player = RequirePlayer();
        // The limit is included here, unlike in IsCameraNearPosition.
        return player && Distance(player->Position(), position, ignoreY) <= arena;
    }
};

struct IsPlayerNearActor : LessonNode {
    int targetId = 0;   // a role id
    float arena = 1;
    bool ignoreY = true;
    HAS_FIELDS;

    bool Holds() override {
        const ActorRef player = RequirePlayer();
        // The role is looked up only if there is a hero, so a missing hero logs one error and not
        // two.
        const DynamicCharacter* const actor = player ? RequireRole(targetId) : nullptr;
        return actor && Distance(player->Position(), actor->Position(), ignoreY) <= arena;
    }
};

// ---- The player's actions and abilities

struct IsCanSeckillSoldier : LessonNode {   // true if one attack would kill the soldier
    int targetId = 0;
    HAS_FIELDS;

    bool Holds() override {
        const ActorRef player = RequirePlayer();
        // FindRole is used instead of RequireRole, because a soldier that isn't there is a normal
        // case and shouldn't log an error.
        const DynamicCharacter* const soldier = player ? Actors().FindRole(targetId) : nullptr;
        return soldier && soldier->Alive.Value() && CanSeckill(*player, *soldier);
    }
};

struct IsMoveJoystickState : LessonNode {
    MoveJoystickState state = MoveJoystickState::Idle;
    HAS_FIELDS;

    bool Holds() override {
        const ActorRef player = Player();   // keys, gamepads and clicks also move the hero
        // A fingerID of -1 means that no finger is on the joystick.
        const bool isSteering = MoveJoystick::Instance().fingerID != -1 || (player && player->Moving.Value());
        // Every state other than Activity asks for a hero that is neither steered nor moving.
        return isSteering == (state == MoveJoystickState::Activity);
    }
};

struct IsPlayerSkillUserfull : PlayerSkillNode {
    bool Holds() override {
        // Start has looked up the skill and the button; either may be null.
        const SkillInput* const input = playerSkill && skillButton ? skillButton->SkillInput() : nullptr;
        // Both sides must agree: the button has to accept input, and the skill itself has to be
        // ready.
        return input && input->Enable() && playerSkill->Ready();
    }
};

struct IsWarnTower : BaseNode {   // always false
    bool Holds() override { return false; }
};

// Conditions based on ComparingNode name it here, because compare is listed with that type and not
// repeated. Conditions without fields of their own have no entry.
FIELDS(IsAlly, FIELD(IsTeam))
FIELDS_ON(IsAllyB, SkillActorAction, FIELD(IsTeam))
FIELDS_ON(IsPlayerB, SkillActorAction, FIELD(isPlayer), FIELD(isFromActor))
FIELDS(IsReferee, FIELD(Referee))
FIELDS(IsTeamType, FIELD(IsType))
FIELDS_ON(IsActorCount, ComparingNode, FIELD(type), FIELD(OrActroId), FIELD(value))
FIELDS_ON(IsBattleData, ComparingNode, FIELD(key), FIELD(iValue))
FIELDS_ON(IsGameTime, ComparingNode, FIELD(timeType), FIELD(time))
FIELDS_ON(IsPlayerAttribute, ComparingNode, FIELD(type), FIELD(value))
FIELDS_ON(IsItemCount, ComparingNode, FIELD(itemId), FIELD(value))
FIELDS_ON(IsSkillLevel, ComparingNode, FIELD(skill), FIELD(value))
FIELDS_ON(IsPlayerAttributeVariety, ComparingNode, FIELD(type), FIELD(left_const), FIELD(left_var),
          FIELD(calculate), FIELD(right_const), FIELD(right_var))
FIELDS_ON(IsActorAttributeVariety, IsPlayerAttributeVariety, FIELD(actorId))
FIELDS_ON(IsCameraPosition, ComparingNode, FIELD(postion), FIELD(playerPostion), FIELD(radius))
FIELDS(IsCameraNearPosition, FIELD(postion), FIELD(radius))
FIELDS(IsPlayerPosition, FIELD(position), FIELD(arena), FIELD(ignoreY))
FIELDS(IsPlayerNearActor, FIELD(targetId), FIELD(arena), FIELD(ignoreY))
FIELDS(IsCanSeckillSoldier, FIELD(targetId))
FIELDS(IsMoveJoystickState, FIELD(state))
}   // namespace

// The conditions are local to this source file, so a tree can use a new one only after it is added
// to one of these lists.
void RegisterLessonConditions() {
    TreeTasks::Add<IsActivePlayer, IsPlayer, IsAlly, IsAllyB, IsPlayerB, IsReferee, IsTeamType>();
    TreeTasks::Add<IsActorCount, IsBattleData, IsGameTime, IsPlayerAttribute, IsItemCount, IsSkillLevel,
                   IsPlayerAttributeVariety, IsActorAttributeVariety>();
    TreeTasks::Add<IsCameraPosition, IsCameraNearPosition, IsPlayerPosition, IsPlayerNearActor>();
    TreeTasks::Add<IsCanSeckillSoldier, IsMoveJoystickState, IsPlayerSkillUserfull, IsWarnTower>();
}
