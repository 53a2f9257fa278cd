/*
 * Works out how many copies of a rune are left for a purpose, and builds the lists, texts and
 * checks for the views. Pages share copies, since one copy can sit in several pages at once.
 * Putting a rune into a page therefore looks only at the current page, while combining must spare
 * the largest number that any one page uses.
 */
#include "lobby/runes/rune_helper.h"
#include "core/ui/signal_colors.h"
#include "engine/text/localization.h"
#include "lobby/runes/rune_chips.h"
#include "lobby/runes/rune_compose.h"
#include "lobby/runes/rune_upgrade.h"

int RuneHelper::GetRuneInlayNum(const Rune& rune) {
    const auto found = rune.dicRunePageInlayNum.find(RunePageMgr::Instance().CurRunePageID());
    return found == rune.dicRunePageInlayNum.end() ? 0 : found->second;
}

// With 5 copies, 2 of them in the current page and 3 in another, 3 can still go into the current
// one.
int RuneHelper::GetRuneInlaySurplusNum(const Rune& rune) { return rune.StackNum - GetRuneInlayNum(rune); }

int RuneHelper::GetRuneMaxInlayNum(const Rune& rune) {
    int maxCount = 0;
    for (const auto& [page, count] : rune.dicRunePageInlayNum) maxCount = std::max(maxCount, count);
    return maxCount;
}

int RuneHelper::GetRuneComposeSurplusNum(const Rune& rune) {
    // With those 5 copies, 3 are kept for the fullest page, and 1 already placed leaves 1.
    return rune.StackNum - GetRuneMaxInlayNum(rune) -
           RuneComposeDataMgr::Instance().GetInComposeRuneNum(rune, false);
}

int RuneHelper::GetRuneComposeMaxInlaySurplusNum(const Rune& rune) {
    return GetRuneMaxInlayNum(rune) - RuneComposeDataMgr::Instance().GetInComposeRuneNum(rune, true);
}

bool RuneHelper::HasRune(RuneType type) {
    return std::ranges::any_of(RuneMgr::Instance().DicRune, [type](const auto& entry) {
        const Rune& rune = *entry.second;
        return rune.Data && rune.Data->runeType == type && GetRuneInlaySurplusNum(rune) > 0;
    });
}

static bool PassesFilter(const Rune& rune, RuneFilterMode mode, int value) {
    // Runes without table data pass no filter, so the code below may use Data freely.
    if (!rune.Data) return false;
    switch (mode) {
    case RuneFilterMode::RuneType:
        return int(rune.Data->runeType) == value && RuneHelper::GetRuneInlaySurplusNum(rune) > 0;
    case RuneFilterMode::Compose_Level_Surplus:
        return rune.Data->level == value && RuneHelper::GetRuneComposeSurplusNum(rune) > 0;
    // Ignores value, as runes of every level qualify.
    case RuneFilterMode::Compose_MaxInlay_AllType: return RuneHelper::GetRuneMaxInlayNum(rune) > 0;
    default: return false;
    }
}

std::vector<Ref<Rune>> RuneHelper::GetRunes(RuneFilterMode mode, int value, Order order) {
    std::vector<Ref<Rune>> runes;
    for (const auto& [id, rune] : RuneMgr::Instance().DicRune)
        if (PassesFilter(*rune, mode, value)) runes.push_back(rune);
    // Without an order the runes stay as DicRune lists them, and equal runes keep that sequence
    // when sorted.
    if (order) std::ranges::stable_sort(runes, order);
    return runes;
}

Color RuneHelper::GetQualityColor(const RuneItemData& data) {
    switch (data.runeQuality) {
    case RuneQuality::Green: return GameUI::wellColor;
    case RuneQuality::Blue: return {0.4f, 0.66f, 1, 1};
    case RuneQuality::Purple: return {0.78f, 0.55f, 1, 1};
    default: return {1, 1, 1, 1};
    }
}

std::string RuneHelper::GetRuneDesName(const RuneItemData& data) {
    return LocalText("Rune.DesName", data.level, data.Name());
}

std::string RuneHelper::GetRuneAttributeDes(const Rune& rune) {
    if (!rune.Data) return "";
    std::string text = rune.Data->Description();
    // Attributes without a text add no blank line.
    for (const auto& [type, value] : rune.RuneSubAttribute)
        if (const std::string line = RunePageAttr{type, value}.GetRuneAttributeDes(); !line.empty())
            text += '\n' + line;
    return text;
}

// The rune must have its Data.
bool RuneHelper::CanUpgradeLevel(const Rune& rune) {
    const RuneType type = rune.Data->runeType;
    const int level = rune.Data->level;
    const auto* const costs = RuneUpgradeDataMgr::Instance().GetLevelUpgradeData(type);
    // The top level is ruled out before the cost of the next is asked for. Exactly enough chips
    // suffice: 40 pay a cost of 40.
    return costs && level != costs->topLevel &&
           costs->GetUpgradeLevelCost(level, level + 1) <=
               RuneChipMgr::Instance().ChipCount(ChipsFor(type)).Value();
}
