#pragma once
#include "battle/actors/skills/hero_skill_model.h"
#include "battle/behavior/skill_node.h"
#include "battle/buttons/skill_button_manager.h"
#include "core/app/universe.h"
#include "core/behavior/calculate_helper.h"
#include "net/messages/battle_actions.h"

// What tasks of lessons know: the battle's actors, and the hero whom the player steers.
struct LessonNode : BaseNode {
protected:
    // A tool of the scene; where there is no battle the tree ends.
    template <class T> T& Tool() const {
        if (T* const tool = Context->core->Context()->FindTool<T>()) return *tool;
        throw std::logic_error("there is no " + ClassName(typeid(T)));
    }
    DynamicCharacterDirector& Actors() const { return Tool<DynamicCharacterDirector>(); }
    static ActorRef Player();       // none: he has no hero now
    static ActorRef NeedPlayer();   // the player's hero; none, with a line in the log
    DynamicCharacter*
    NeedRole(int roleID) const;   // the first actor of that role; null, with a line in the log
};

// A task that compares something of the battle with a number.
struct ComparingNode : LessonNode {
    ECompareType compare = ECompareType::Equals;
    HAS_FIELDS;

protected:
    template <class T> bool Compare(T measured, std::type_identity_t<T> with) const {
        return CalculateHelper::CompareData(measured, compare, with);
    }
};

// A task about a skill of the player's hero, by its id or its place, and its button.
struct PlayerSkillNode : LessonNode {
    int skillID = 0;
    SkillType skillType = SK_NONE;
    HAS_FIELDS;

protected:
    void Start() override;
    Ref<HeroSkillModel> playerSkill;           // none: he has none such
    SkillButtonActor* skillButton = nullptr;   // null: it has none; good for the frame
};

namespace Lessons {
// Tells the battle server, in the name of the player's hero.
void Tell(GameMsg::MsgAction::ActionType action, int data = 0, int data2 = 0);
}   // namespace Lessons
