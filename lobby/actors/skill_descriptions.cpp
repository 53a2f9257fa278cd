/*
 * Turns the bracketed formulas of a skill description into numbers or words. GetSkillDesc takes
 * the values of a skill's first level and hands them, with the localized text, to
 * ExplainSkillFormulaExpression. That finds the formulas, splits each into operands and an
 * operator, and puts the result in its place.
 */
#include "lobby/actors/skill_descriptions.h"
#include "base/numbers.h"
#include "base/regex_tools.h"
#include "engine/text/localization.h"

namespace {
using Values = BattleSkillDesHelper::Values;

struct Expression {
    std::string first, second;
    char operate = 0;   // 0: there is only the first
};

// Cuts off the first and last character, so the input must have both brackets, as the pattern's
// matches do. [G*Xg] gives G, * and Xg; [N] gives N alone, with operate 0.
Expression Read(std::string_view expression) {
    const std::string_view inner = expression.substr(1, expression.size() - 2);
    const std::size_t operatorIndex = inner.find_first_of("+|-*/%");
    if (operatorIndex == inner.npos) return {std::string(inner)};
    return {std::string(inner.substr(0, operatorIndex)), std::string(inner.substr(operatorIndex + 1)),
            inner[operatorIndex]};
}

// The name of an attribute, for texts that don't know its value. Empty if the symbol is something else.
std::string AttributeName(std::string_view symbol) {
    constexpr std::pair<std::string_view, const char*> keys[] = {{"F", "Msg_MagicStrength"},
                                                                 {"G", "Msg_Attck"},
                                                                 {"Ar", "Msg_Armor"},
                                                                 {"Mk", "Msg_MagicDefence"},
                                                                 {"Mh", "Msg_MaxHp"}};
    for (const auto& [name, key] : keys)
        if (name == symbol) return LocalTextOr(key);
    return "";
}

// A known symbol comes before a plain number. The result is empty if the operand is neither, such
// as G outside of battles.
std::optional<float> ValueOf(const std::string& operand, const Values& values) {
    if (const auto found = values.find(operand); found != values.end()) return found->second;
    return ParseNumber<float>(operand);
}

std::string TextOf(const std::string& operand, const Values& values) {
    if (const auto found = values.find(operand); found != values.end()) return Format("{0}", found->second);
    const std::string name = AttributeName(operand);
    return name.empty() ? operand : name;
}

float Calculate(float a, float b, char operate) {
    switch (operate) {
    case '+': return a + b;
    case '-': return a - b;
    case '*': return a * b;
    // A divisor of 0 gives 0, here and for the remainder, instead of infinity or NaN.
    case '/': return b == 0 ? 0 : a / b;
    case '%': return b == 0 ? 0 : std::fmod(a, b);
    default: return 0;
    }
}

std::string Explain(const Expression& formula, const Values& values) {
    if (formula.operate) {
        const auto a = ValueOf(formula.first, values), b = ValueOf(formula.second, values);
        // Needs both operands and rounds down: with N at 55, [N*0.5] is 27.5 and becomes 27. If
        // one is unknown, the formula stays readable: [G*Xg] becomes the attribute's name, a * and
        // the value of Xg.
        if (a && b) return std::to_string(Saturate<int>(std::floor(Calculate(*a, *b, formula.operate))));
        return TextOf(formula.first, values) + formula.operate + TextOf(formula.second, values);
    }
    // A lone operand that comes back unchanged has neither a value nor a name, so a 0 replaces it.
    if (const std::string text = TextOf(formula.first, values); text != formula.first) return text;
    GameLogging::Warn("Unknown value {0} in a skill description", formula.first);
    return "0";
}

std::string Describe(const SkillData& skill) {
    Values values;
    // Without levels there are no values, and a lone [N] then becomes 0. Xg and Xf both stand for
    // the level's factor.
    if (!skill.listLevel.empty()) {
        const SkillLevel& first = skill.listLevel.front();
        values = {{"N", float(first.Damage)}, {"Xg", first.Factor}, {"Xf", first.Factor}};
    }
    return BattleSkillDesHelper::ExplainSkillFormulaExpression(skill.SkillModel.Description(), values);
}
}   // namespace

std::vector<std::string> BattleSkillDesHelper::GetFormulaExpressionKey(std::string_view text) {
    // Matches one or two characters that aren't digits, or two operands around an operator. Just
    // the second operand can have a decimal point: [N*0.5] matches, [0.5*N] doesn't.
    static const Regex formula(R"(\[\D{1,2}\]|\[\w+[+|\-*/%](\w+|\d+\.\d+)\])");
    std::vector<std::string> found;
    for (const RegexMatch& match : formula.Matches(text)) found.push_back(match.Value());
    return found;
}

std::string BattleSkillDesHelper::ExplainSkillFormulaExpression(std::string text, const Values& values) {
    // The formulas are copied out first, so changing the text doesn't disturb the loop. If one
    // occurs twice, its first turn replaces both.
    for (const std::string& expression : GetFormulaExpressionKey(text)) {
        const std::string explanation = Explain(Read(expression), values);
        // Goes on behind the inserted text, so a replacement that contained the formula again
        // couldn't loop forever.
        for (std::size_t at = 0; (at = text.find(expression, at)) != text.npos; at += explanation.size())
            text.replace(at, expression.size(), explanation);
    }
    return text;
}

std::string BattleSkillDesHelper::GetSkillDesc(const SkillDataSet* set, SkillType type, int desStep) {
    std::string all;
    if (!set) GameLogging::Error("Can't describe a hero's skills: they are unknown");
    if (!set) return all;
    // The raw text key decides whether there is a description. Each described skill ends with a
    // line break, the last one too.
    for (const SkillData& skill : set->ListSkillData)
        if (skill.SkillModel.Type == type && skill.SkillModel.DescriptionStep == desStep &&
            !skill.SkillModel.description.empty())
            all += Describe(skill) + '\n';
    return all;
}

std::string BattleSkillDesHelper::GetSkillDesc(const SkillData& skill) { return Describe(skill); }
