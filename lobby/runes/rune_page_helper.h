#pragma once
#include "lobby/runes/rune_pages.h"

// Arguments of VIEW_RUNE_InlayRefresh, about a hole, and of VIEW_RUNE_RuneAttr, about what a page improves.
struct RuneInlayArgs {
    enum InlayAction { None, Inlay, UnInlay, ClearAll };
    Ref<Rune> rune;
    RuneType runeType = RuneType::None;
    int pos = 0;
    InlayAction action{};
};

struct RuneAttrArgs {
    enum ActionType { None, RefreshAttr };
    ActionType Action{};
    RuneAttributeType runeAttributeType = RuneAttributeType::None;
};

// Reads and changes one category of a page.
struct RuneCategoryHelper {
    static Ref<RuneHole> GetRuneHole(const RuneCategory& category, int pos);   // null if there is none
    static Ref<RuneHole> GetCanInlayHole(const RuneCategory& category);        // the first open and empty one
    static std::vector<Ref<RuneHole>> GetAllInlayHole(const RuneCategory& category);   // all holes with runes
    static bool HasEmptyRuneHole(const RuneCategory& category) { return bool(GetCanInlayHole(category)); }
    static bool HasInlayAnyRune(const RuneCategory& category) { return !GetAllInlayHole(category).empty(); }
    static bool UnLockRuneHole(const RuneCategory& category, int pos);
    static Ref<RuneSkill> GetRuneSkill(const RuneCategory& category, int skillId);   // null if not found
    static bool RuneSkillActive(const RuneCategory& category, int skillId, bool active);
    // The skill in use, or the first one.
    static Ref<RuneSkill> GetEssenceRuneSkillForView(const RuneCategory& category);
};

// All changes to a page, and queries for the screens.
struct RunePageHelper {
    static Ref<RunePage> CreateRunePage(int id, const std::string& name);   // adds it to the player's pages
    static Ref<RuneCategory> GetRuneCategory(const RunePage& page, RuneType type);   // null if there is none

    static Ref<RuneCategory> GetRuneCategory(const RunePage& page, int pos) {
        return GetRuneCategory(page, RuneTypeOfHole(pos));
    }

    static Ref<RuneHole> GetRuneHole(const RunePage& page, int pos);
    static Ref<RuneHole> GetCanInlayHole(const RunePage& page, RuneType type);
    static void UnlockRuneHoles(const RunePage& page, int first, int last);   // holes of these levels

    // False if nothing has changed. The hole must be empty.
    static bool InlayRune(RunePage& page, int pos, int runeId);
    static bool UnInlayRune(RunePage& page, int pos);
    static void ClearAllInlayRune(RunePage& page);
    // Puts a rune into another player's shared page: the player's own runes don't change, no event is raised,
    // and the hole is locked afterwards.
    static void InlayRuneShare(RunePage& page, int pos, const Ref<Rune>& rune);
    static void SetRunePageAttr(RunePage& page, RuneAttributeType type, int value);

    static bool HasInlayAnyRune(const RunePage& page);
    static RuneType GetFirstCanInlayRuneCategoryType(const RunePage& page);
    static bool RuneSkillActive(const RunePage& page, int skillId, bool active);
    static std::vector<Ref<RuneSkill>> GetActiveRuneSkill(const RunePage& page);

    // Red points: whether a rune would fit in somewhere. The last function returns the first hole with a rune
    // that can be upgraded, or null.
    static bool CheckRedDot(const RunePage& page);
    static bool GetRuneTypeRedPointState(const RunePage& page, RuneType type);
    static Ref<RuneHole> CheckRunePageHaveRuneCanUpgrade(const RunePage& page, RuneType type);
};
