#pragma once
#include "battle/actors/character.h"
#include "battle/actors/skills/hero_skill_model.h"

// The skills that an actor has, and what keeps him from using them.
struct ActorSkillHelper {
    using Skill = Ref<HeroSkillModel>;

    // ---- Finding them; none: he has none such
    // By any id of it: its first, that of a level, that of one of its effects.
    static Skill GetSkill(const DynamicCharacter& actor, int id);
    // The skill of a type. With `active` the one that can be used, of any section; else, or if none can, the
    // first section's.
    static Skill GetSkill(const DynamicCharacter& actor, SkillType type, bool active);
    static Skill GetSkillOfSection(const DynamicCharacter& actor, SkillType type, int section);
    static std::vector<Skill> GetSkillList(const DynamicCharacter& actor, SkillType type);
    static bool HasSkill(const DynamicCharacter& actor, int id) { return GetSkill(actor, id) != nullptr; }
    static int GetRootSkillID(const DynamicCharacter& actor, int id);   // or 0
    static SkillType GetSkillTypeByID(const DynamicCharacter& actor, int id);

    // ---- Getting and losing them
    // The one that he has already stays as it is. SK_NONE: it has the place that its table says.
    static Skill AddSkill(DynamicCharacter& actor, const SkillData* data, bool active,
                          SkillType type = SK_NONE);
    static Skill AddSkill(DynamicCharacter& actor, int skillID, bool active, SkillType type = SK_NONE);
    static Skill RemoveSkill(DynamicCharacter& actor, int id);   // it stays, and can be learnt anew
    static bool ChangeSkillActiveSection(DynamicCharacter& actor, HeroSkillModel* skill);
    // Adds the skill of a thing that the actor carries; usableTimes is for the button.
    static Skill AddItemSkill(DynamicCharacter& actor, int skillID, int itemID, int usableTimes);
    static void UpdateItemSkill(DynamicCharacter& actor, int skillID, int itemID, int usableTimes);
    static void RemoveItemSkill(DynamicCharacter& actor, int skillID);

    // ---- His life
    static void InitActorSkill(DynamicCharacter& actor);         // he is made
    static void ActiveStartSkill(DynamicCharacter& actor);       // he comes into the scene
    static void ResetActorSkillState(DynamicCharacter& actor);   // before a lost connection comes back
    static void DisposeActorSkill(DynamicCharacter& actor);

    static bool NotAttack(const DynamicCharacter& actor);   // what is on him keeps him from it
    // Tells the server to attack.
    static void SendAttack(const DynamicCharacter& actor, const DynamicCharacter* target, int skillID);
};

struct BattleStateHelper {
    // The id of a state that the client makes up.
    static int CreateStateInstanceId(int stateId, int targetInstanceID) {
        return int(unsigned(stateId) + unsigned(targetInstanceID) * 1000);
    }
};
