#pragma once
#include "lobby/actors/skill_tables.h"

// Descriptions of skills have formulas in square brackets: "deals [N] (+[G*Xg]) damage". They become numbers
// where the values are known, else readable text.
struct BattleSkillDesHelper {
    using Values = std::map<std::string, float, std::less<>>;   // by their symbols

    static std::string ExplainSkillFormulaExpression(std::string text, const Values& values);
    static std::vector<std::string> GetFormulaExpressionKey(std::string_view text);   // with their brackets

    // The text of skills with what is known outside of battles: all of that place and step, a line each; or
    // one.
    static std::string GetSkillDesc(const SkillDataSet* set, SkillType type, int desStep);
    static std::string GetSkillDesc(const SkillData& skill);
};
