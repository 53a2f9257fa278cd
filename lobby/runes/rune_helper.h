#pragma once
#include "base/vector.h"
#include "lobby/runes/rune_pages.h"

enum class RuneFilterMode : int { None, RuneType, Compose_Level_Surplus, Compose_MaxInlay_AllType };

// Counts a rune's copies in pages and free ones, and formats runes for lists.
struct RuneHelper {
    static int GetRuneInlayNum(const Rune& rune);            // in the current page
    static int GetRuneInlaySurplusNum(const Rune& rune);     // copies left for the current page
    static int GetRuneMaxInlayNum(const Rune& rune);         // in the page with the most
    static int GetRuneComposeSurplusNum(const Rune& rune);   // in no page, and not chosen for combining
    static int GetRuneComposeMaxInlaySurplusNum(const Rune& rune);   // in pages, and not chosen for combining
    static bool HasRune(RuneType type);   // whether one is free for the current page

    using Order = bool (*)(const Ref<Rune>&, const Ref<Rune>&);
    // The runes that pass the filter; `value` is a kind or a level, depending on the mode.
    static std::vector<Ref<Rune>> GetRunes(RuneFilterMode mode, int value, Order order = nullptr);

    static bool ComparisonRuneLevel(const Ref<Rune>& a, const Ref<Rune>& b) {
        return a->Data->level > b->Data->level;
    }

    static bool ComparisonRuneType(const Ref<Rune>& a, const Ref<Rune>& b) {
        return a->Data->runeType < b->Data->runeType;
    }

    static Color GetQualityColor(const RuneItemData& data);
    static std::string GetRuneDesName(const RuneItemData& data);   // including the level
    static std::string GetRuneAttributeDes(const Rune& rune);      // what it improves
    static bool CanUpgradeLevel(const Rune& rune);                 // the player can afford the next level
};
