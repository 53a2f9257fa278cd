#pragma once
#include "lobby/actors/skill_tables.h"

// Skill descriptions contain formulas in square brackets: "deals [N] (+[G*Xg]) damage". They are replaced by
// numbers where the values are known, and by readable text otherwise.
struct BattleSkillDesHelper {
    using Values = std::map<std::string, float, std::less<>>;   // by symbol

    static std::string ExplainSkillFormulaExpression(std::string text, const Values& values);
    static std::vector<std::string> GetFormulaExpressionKey(std::string_view text);   // including brackets

    // Describes skills with the values known outside of battles: all skills of that type and step, one per
    // line, or a single skill.
    static std::string GetSkillDesc(const SkillDataSet* set, SkillType type, int desStep);
    static std::string GetSkillDesc(const SkillData& skill);
};
