/*
 * Loads descriptions of states on first use and builds their texts. GetStateItemData keeps one
 * entry for each requested state, and Desc replaces the bracketed terms of the localized text with
 * their results for a level.
 */
#include "battle/effects/buff_data.h"
#include "base/numbers.h"
#include "core/assets/resources_mgr.h"
#include "engine/text/localization.h"
#include <cmath>

FIELDS(BuffData, FIELD(m_ID), FIELD(m_IconPath), FIELD(m_isReversed), FIELD(showType), FIELD(m_Name),
       FIELD(m_Desc), FIELD(m_UnShowLevel))
FIELDS(BuffDataObject, FIELD(staticBuffData))

const BuffData* BuffDataMgr::GetStateItemData(int stateID) {
    // The entry is made before the file is looked for. A state without a file keeps an empty
    // entry, so the search isn't repeated until OnUnload clears the map, which also ends the
    // returned pointers.
    const auto [state, unknown] = states_.try_emplace(stateID);
    const std::string path =
        unknown ? Format("Assets/EditorResources/configs/Item/StateItem/State_{0}.asset", stateID) : "";
    if (unknown && ResourcesMgr::Instance().Exist(path))
        if (auto file = ResourcesMgr::Instance().GetRes<BuffDataObject>(path))
            state->second = std::move(file->staticBuffData);
    return state->second ? &*state->second : nullptr;
}

std::string BuffData::Name() const { return LocalText(m_Name); }

std::string BuffData::Desc(int level) const {
    static constexpr std::string_view operators = "+-*/%";
    std::string text = LocalText(m_Desc);
    for (std::size_t from = text.find('['); from != text.npos; from = text.find('[', from + 1)) {
        const std::size_t to = text.find(']', from);
        if (to == text.npos) break;
        const std::string term = text.substr(from + 1, to - from - 1);
        // Starts at 1 so that a leading minus belongs to the number: "-5*Level" splits at the
        // asterisk and gives -15 at level 3.
        const std::size_t sign = term.find_first_of(operators, 1);
        if (sign == term.npos) continue;   // not a term
        const auto value = [&](const std::string& part) {
            return part == "Level" ? std::optional(float(level)) : ParseNumber<float>(part);
        };
        const auto a = value(term.substr(0, sign)), b = value(term.substr(sign + 1));
        if (!a || !b) continue;
        // In the order of `operators`, whose index picks the result. Dividing by zero gives 0.
        const float results[] = {*a + *b, *a - *b, *a * *b, *b ? *a / *b : 0, *b ? std::fmod(*a, *b) : 0};
        text.replace(from, to - from + 1, Format("{0}", results[operators.find(term[sign])]));
    }
    return text;
}
