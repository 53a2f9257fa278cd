#pragma once
#include "battle/actors/skills/hero_skill_model.h"
#include "battle/behavior/skill_node.h"
#include "battle/buttons/skill_button_manager.h"
#include "core/app/universe.h"
#include "core/behavior/calculate_helper.h"
#include "protocol/messages/battle_actions.h"

// Base of lesson tasks, with access to the battle's actors and the player's hero.
struct LessonNode : BaseNode {
protected:
    // Returns a tool of the scene. Without a battle, the tree is aborted.
    template <class T> T& Tool() const {
        if (T* const tool = Context->core->Context()->FindTool<T>()) return *tool;
        throw std::logic_error("missing tool: " + ClassName(typeid(T)));
    }

    DynamicCharacterDirector& Actors() const { return Tool<DynamicCharacterDirector>(); }
    static ActorRef Player();          // null if the player has no hero now
    static ActorRef RequirePlayer();   // the player's hero; returns null and logs an error if there is none
    // Returns the first actor with that role, or null and logs an error if there is none.
    DynamicCharacter* RequireRole(int roleID) const;
    // The skills of that type that the player's hero has; logs an error if there are none.
    static std::vector<Ref<HeroSkillModel>> RequireSkills(SkillType type);
};

// A task that compares a value of the battle with a number.
struct ComparingNode : LessonNode {
    ECompareType compare = ECompareType::Equals;
    HAS_FIELDS;

protected:
    template <class T> bool Compare(T measured, std::type_identity_t<T> with) const {
        return CalculateHelper::CompareData(measured, compare, with);
    }
};

// A task about a skill of the player's hero, selected by id or type, and its button.
struct PlayerSkillNode : LessonNode {
    int skillID = 0;
    SkillType skillType = SK_NONE;
    HAS_FIELDS;

protected:
    void Start() override;
    Ref<HeroSkillModel> playerSkill;           // null if the hero has no such skill
    SkillButtonActor* skillButton = nullptr;   // null if there is none; only valid in the current frame
};

namespace Lessons {
// Sends a message to the battle server on behalf of the player's hero.
void SendAction(GameMsg::MsgAction::ActionType action, int data = 0, int data2 = 0);
}   // namespace Lessons
