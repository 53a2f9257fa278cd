#pragma once
#include "battle/actors/character.h"
#include "battle/actors/skills/hero_skill_model.h"

// Manages an actor's skills, and checks what keeps it from using them.
struct ActorSkillHelper {
    using Skill = Ref<HeroSkillModel>;

    // ---- Finding skills; all return null if not found
    // `id` may be the skill's first id, a level's id or an effect's id.
    static Skill GetSkill(const DynamicCharacter& actor, int id);
    // Finds a skill by type. With `active`, the usable one of any section; otherwise, or if none is usable,
    // the first section's.
    static Skill GetSkill(const DynamicCharacter& actor, SkillType type, bool active);
    static Skill GetSkillOfSection(const DynamicCharacter& actor, SkillType type, int section);
    static std::vector<Skill> GetSkillList(const DynamicCharacter& actor, SkillType type);
    static bool HasSkill(const DynamicCharacter& actor, int id) { return bool(GetSkill(actor, id)); }
    static int GetRootSkillID(const DynamicCharacter& actor, int id);   // 0 if not found
    static SkillType GetSkillTypeByID(const DynamicCharacter& actor, int id);

    // ---- Adding and removing skills
    // An existing skill isn't changed. SK_NONE: uses the type from the skill's table.
    static Skill AddSkill(DynamicCharacter& actor, const SkillData* data, bool active,
                          SkillType type = SK_NONE);
    static Skill AddSkill(DynamicCharacter& actor, int skillID, bool active, SkillType type = SK_NONE);
    // The skill is kept, and can be learned again.
    static Skill RemoveSkill(DynamicCharacter& actor, int id);
    static bool ChangeSkillActiveSection(DynamicCharacter& actor, HeroSkillModel* skill);
    // Adds the skill of an item that the actor carries; usableTimes is shown on the button.
    static Skill AddItemSkill(DynamicCharacter& actor, int skillID, int itemID, int usableTimes);
    static void UpdateItemSkill(DynamicCharacter& actor, int skillID, int itemID, int usableTimes);
    static void RemoveItemSkill(DynamicCharacter& actor, int skillID);

    // ---- Lifecycle
    static void InitActorSkill(DynamicCharacter& actor);         // called when the actor is created
    static void ActiveStartSkill(DynamicCharacter& actor);       // called when the actor enters the scene
    static void ResetActorSkillState(DynamicCharacter& actor);   // called on reconnect
    static void DisposeActorSkill(DynamicCharacter& actor);

    static bool NotAttack(const DynamicCharacter& actor);   // true if a state of the actor prevents attacks
    static void SendAttack(const DynamicCharacter& actor, const DynamicCharacter* target, int skillID);
};

struct BattleStateHelper {
    // The id of a state that the client creates.
    static int CreateStateInstanceId(int stateId, int targetInstanceID) {
        return int(unsigned(stateId) + unsigned(targetInstanceID) * 1000);
    }
};
