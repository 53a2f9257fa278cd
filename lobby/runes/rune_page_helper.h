#pragma once
#include "lobby/runes/rune_pages.h"

// What changed in a hole, with VIEW_RUNE_InlayRefresh, and in what a page improves, with VIEW_RUNE_RuneAttr.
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
    static Ref<RuneHole> GetRuneHole(const RuneCategory& category, int pos);   // none: it isn't there
    static Ref<RuneHole> GetCanInlayHole(const RuneCategory& category);        // the first open and empty one
    static std::vector<Ref<RuneHole>> GetAllInlayHole(const RuneCategory& category);   // those with runes
    static bool HasEmptyRuneHole(const RuneCategory& category) { return bool(GetCanInlayHole(category)); }
    static bool HasInlayAnyRune(const RuneCategory& category) { return !GetAllInlayHole(category).empty(); }
    static bool UnLockRuneHole(const RuneCategory& category, int pos);
    static Ref<RuneSkill> GetRuneSkill(const RuneCategory& category, int skillId);   // none: it hasn't got it
    static bool RuneSkillActive(const RuneCategory& category, int skillId, bool active);
    // The one that is used, or the first.
    static Ref<RuneSkill> GetEssenceRuneSkillForView(const RuneCategory& category);
};

// All changes of a page, and what screens ask about one.
struct RunePageHelper {
    static Ref<RunePage> CreateRunePage(int id, const std::string& name);            // one of the player's
    static Ref<RuneCategory> GetRuneCategory(const RunePage& page, RuneType type);   // none: there is none
    static Ref<RuneCategory> GetRuneCategory(const RunePage& page, int pos) {
        return GetRuneCategory(page, RuneTypeOfHole(pos));
    }
    static Ref<RuneHole> GetRuneHole(const RunePage& page, int pos);
    static Ref<RuneHole> GetCanInlayHole(const RunePage& page, RuneType type);
    static void UnlockRuneHoles(const RunePage& page, int first, int last);   // of these levels

    // False: nothing has changed. The hole is empty before.
    static bool InlayRune(RunePage& page, int pos, int runeId);
    static bool UnInlayRune(RunePage& page, int pos);
    static void ClearAllInlayRune(RunePage& page);
    // Puts a rune into a page that another player shows: nobody counts the rune or hears of it, and the hole
    // stays closed.
    static void InlayRuneShare(RunePage& page, int pos, const Ref<Rune>& rune);
    static void SetRunePageAttr(RunePage& page, RuneAttributeType type, int value);

    static bool HasInlayAnyRune(const RunePage& page);
    static RuneType GetFirstCanInlayRuneCategoryType(const RunePage& page);
    static bool RuneSkillActive(const RunePage& page, int skillId, bool active);
    static std::vector<Ref<RuneSkill>> GetActiveRuneSkill(const RunePage& page);

    // Red points: a rune would fit in somewhere; one in there could be raised, which is the lowest of those.
    static bool CheckRedDot(const RunePage& page);
    static bool GetRuneTypeRedPointState(const RunePage& page, RuneType type);
    static Ref<RuneHole> CheckRunePageHaveRuneCanUpgrade(const RunePage& page, RuneType type);
};
