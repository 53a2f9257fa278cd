#pragma once
#include "base/vector.h"
#include "battle/events/arg_kinds.h"
#include "core/behavior/behavior_player.h"
#include "lobby/actors/skill_define.h"
#include "protocol/messages/battle_kinds.h"
#include "protocol/messages/battle_skills.h"
#include <optional>

// Arguments of the battle's events about skills. Each struct names its events. They are valid only during the
// call.

struct SkillMasterArgs {   // ELE_SKILL_MASTER: an actor enters a stage of a cast
    int actor = 0, id = 0;
    SkillType type = SK_ATTACK;
    SkillStage stage = SK_IDLE;
    Vector3 pos;
    int skill_0_random = 0;   // selects the animation of a basic attack
    int effect = 0;           // bits of DamageEffect
    int fromActor = 0;

    struct TargetInfo {
        int id = 0, power = 0, life = 0;
        DamageType type = DamageType_none;
        int effect = 0;
    };

    std::vector<TargetInfo> targetList;
};

struct SkillDamageArgs {   // ELE_SKILL_DAMAGE, raised on the attacker
    static constexpr int DamageId_FanHunShui_Hp = 1950120, DamageId_FanHunShui_Mp = 2950120;
    static constexpr int onlyShown = -1, unordered = -2;   // special values of `life`
    int actor = 0, id = 0;
    using TargetInfo = SkillMasterArgs::TargetInfo;
    std::vector<TargetInfo> targetList;
};

struct ActorDamageArgs {   // ELE_ACTOR_DAMAGE, raised on the victim
    int attacker = 0, id = 0, defender = 0, power = 0;
    int life = 0;   // life left, or one of the special values in SkillDamageArgs
    DamageType type = DamageType_none;
    int effect = 0;
};

struct UserSkillArgs {   // ELE_USER_SKILL
    int userID = 0;
    GameMsg::MsgUserSkill::ActionType action{};
    std::vector<GameMsg::MsgUserSkill::SkillInfo> skillInfo;
};

struct ActorSkillCDArgs {   // ELE_ACTOR_SKILL_CD
    int actorID = 0, Framenum = 0;

    struct SkillCDInfo {
        int skillID = 0;
        float time = 0;   // seconds left
    };

    std::vector<SkillCDInfo> SkillInfo;
};

struct SkillTierArgs {   // ELE_ACTOR_SKILL_TIERLEVEL; -1 in any field but the first: unchanged
    int SkillID = 0, TierLevel = 0;
    int TierDurationTime = 0, TierTimeleft = 0;   // milliseconds
};

struct ActorSkillArgs {   // ELE_ACTOR_ITEMSKILL
    enum SkillEventType { SET_None, SET_Add, SET_Update, SET_Delete };
    int actorID = 0, skillID = 0, usableTimes = 0;
    SkillEventType type = SET_None;
    SkillType buttonType = SK_NONE;
};

struct ActorSkillButtonArgs {   // ELE_ACTOR_SKILLBUTTON_EVENT, _SKILL_EVENT, _SKILL_CAN_USE,
                                // _SKILL_ABSORBVALUE
    SkillButtonAction action = SkillButtonAction::None;
    SkillType type = SK_NONE;
    int actorID = 0, oldSkillID = 0, newSkillID = 0, section = 0;
    float time = 0, fadeOutTime = 0;
    bool useAble = false;
    std::optional<std::vector<SkillType>> listUseableSkill;
    std::optional<std::vector<int>> listSkillByID;
};

struct ActorSkillInputArgs {   // ELE_ACTOR_SKILL_INPUT
    enum SkillInputEventType { NONE, SET_Trigger, SET_Input_Begin, SET_Input_End, SET_Cancel };
    int skillID = 0;
    SkillInputEventType type = NONE;
    SkillType skillType = SK_NONE;
};

// ELE_ACTOR_REACTABLE: starts or stops a behavior tree that shows what an actor does.
struct ActorReactableArgs {
    enum Actiontype { StartReactable, StopReactable };
    int ActorID = 0;   // owner of the trees; a stop ends all of them
    Actiontype action = StartReactable;
    std::string path;   // empty: shows nothing
    Ref<ReactorData> data;
    Ref<BlackBoard> blackBoard;   // may be null
};

// Requests to an actor's model.
struct ActorMotionArgs {   // ELE_ACTOR_MOTION
    enum MotionStateAction { None, SetRandom, Trigger } action = None;
    std::string triggerName;
    int random = 0;
};

struct ActorMotionStateArgs {   // ELE_ACTOR_MOTION_STATE
    enum ActorMotionStateAction { None, StateEnter, StateExit } action = None;
    MotionState state = MotionState::MotionStateNull;
    std::string clipName;
    MotionState nextState = MotionState::MotionStateNull;
};

struct ActorSkillAnimationArgs {   // ELE_ACTOR_SKILL_MOTION
    SkillType skill = SK_NONE;
    int section = 0, index = 0;
    SkillStage stage = SK_IDLE;
    int skill_0_random = 0;
};

struct ActorStateAnimatorArgs {   // ELE_ACTOR_SKILL_MOTION_INFO
    using enum AnimatorStateAction;
    AnimatorStateAction action = SetBool;
    std::string paramName;
    bool paramBool = false;
    int paramInteger = 0;
    float paramFloat = 0;
};

struct ActorItemArgs {   // ELE_ACTOR_ITEM, ELE_ACTOR_ITEM_SYNC, ELE_PET_ITEM; the sender is IdUser
    struct ItemTypeInfo {
        int Id = 0, IdItemType = 0, Amount = 0, BuyCD = 0;
    };

    ItemAction Action = ITEMACT_NONE;
    ItemTypeInfo ActorItemTypeInfo;
    int Position = 0;   // in the bag
    int IdUser = 0, Amount = 0;
    std::vector<ItemTypeInfo> IdItemTypeList;
};
