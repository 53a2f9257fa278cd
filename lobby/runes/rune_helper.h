#pragma once
#include "base/vector.h"
#include "lobby/runes/rune_pages.h"

enum class RuneFilterMode : int { None, RuneType, Compose_Level_Surplus, Compose_MaxInlay_AllType };

// How many copies of a rune are in pages and how many are free, and how lists show runes.
struct RuneHelper {
    static int GetRuneInlayNum(const Rune& rune);                    // in the current page
    static int GetRuneInlaySurplusNum(const Rune& rune);             // that it could still take
    static int GetRuneMaxInlayNum(const Rune& rune);                 // in the page with the most
    static int GetRuneComposeSurplusNum(const Rune& rune);           // in no page, nor chosen to be combined
    static int GetRuneComposeMaxInlaySurplusNum(const Rune& rune);   // in pages, and not chosen either
    static bool HasRune(RuneType type);   // one of them is free for the current page

    using Order = bool (*)(const Ref<Rune>&, const Ref<Rune>&);
    // The runes of a mode, with a kind or a level; sorted.
    static std::vector<Ref<Rune>> GetRunes(RuneFilterMode mode, int value, Order order = nullptr);
    static bool ComparisonRuneLevel(const Ref<Rune>& a, const Ref<Rune>& b) {
        return a->Data->level > b->Data->level;
    }
    static bool ComparisonRuneType(const Ref<Rune>& a, const Ref<Rune>& b) {
        return a->Data->runeType < b->Data->runeType;
    }

    static Color GetQualityColor(const RuneItemData& data);
    static std::string GetRuneDesName(const RuneItemData& data);   // with its level
    static std::string GetRuneAttributeDes(const Rune& rune);      // all that it improves
    static bool IsCanUpgradeLevel(const Rune& rune);               // he can pay the next level
};
