/*
 * Changes rune pages and answers questions about them. A hole position leads through
 * RuneTypeOfHole to its category and then to the hole. Placing or removing one of the player's
 * runes has to keep four things in step: the hole, the rune's own count for the page, the level
 * totals and the attribute sums. The events go out after that, so a handler that reads the page
 * finds the new state.
 */
#include "lobby/runes/rune_page_helper.h"
#include "core/app/user_info_manager.h"
#include "core/events/ui_event_manager.h"
#include "lobby/common/events.h"
#include "lobby/runes/events.h"
#include "lobby/runes/rune_helper.h"
#include "protocol/limits.h"

// ---- A category

static auto FindIn(const auto& list, auto wanted) {
    // The result is a copy of the Ref, so it stays valid when the list was a temporary, as in
    // CheckRunePageHaveRuneCanUpgrade.
    const auto found = std::ranges::find_if(list, wanted);
    return found == list.end() ? nullptr : *found;
}

Ref<RuneHole> RuneCategoryHelper::GetRuneHole(const RuneCategory& category, int pos) {
    return FindIn(category.LstRuneHole, [pos](const auto& hole) { return hole->Pos == pos; });
}

Ref<RuneHole> RuneCategoryHelper::GetCanInlayHole(const RuneCategory& category) {
    return FindIn(category.LstRuneHole,
                  [](const auto& hole) { return !hole->IsLock.Value() && !hole->Rune.Value(); });
}

// IsInlay also wants the hole open, so runes set by InlayRuneShare, which locks their holes, are
// not in the result.
std::vector<Ref<RuneHole>> RuneCategoryHelper::GetAllInlayHole(const RuneCategory& category) {
    std::vector<Ref<RuneHole>> holes;
    for (const Ref<RuneHole>& hole : category.LstRuneHole)
        if (hole->IsInlay()) holes.push_back(hole);
    return holes;
}

// Moves the mark to the following hole of the category: opening position 1 (index 0) marks
// position 4 (index 1). The last hole of a category has no follower, so nothing is marked after
// it.
bool RuneCategoryHelper::UnLockRuneHole(const RuneCategory& category, int pos) {
    const Ref<RuneHole> hole = GetRuneHole(category, pos);
    if (!hole) return false;
    hole->IsLock.SetValue(false);
    hole->IsNextMark.SetValue(false);
    if (const auto next = std::size_t(hole->Index + 1); next < category.LstRuneHole.size())
        category.LstRuneHole[next]->IsNextMark.SetValue(true);
    return true;
}

Ref<RuneSkill> RuneCategoryHelper::GetRuneSkill(const RuneCategory& category, int skillId) {
    return FindIn(category.LstRuneSkill,
                  [skillId](const auto& skill) { return skill->SkillID() == skillId; });
}

// Other skills of the category keep their state, so a caller that switches skills must turn the
// old one off itself. Turning a skill off leaves CurRuneSkill as it was.
bool RuneCategoryHelper::RuneSkillActive(const RuneCategory& category, int skillId, bool active) {
    const Ref<RuneSkill> skill = GetRuneSkill(category, skillId);
    if (!skill) return false;
    skill->Active.SetValue(active);
    if (active) RunePageMgr::Instance().CurRuneSkill.SetValue(skill);
    return true;
}

Ref<RuneSkill> RuneCategoryHelper::GetEssenceRuneSkillForView(const RuneCategory& category) {
    const Ref<RuneSkill> usedSkill =
        FindIn(category.LstRuneSkill, [](const auto& skill) { return skill->Active.Value(); });
    return usedSkill || category.LstRuneSkill.empty() ? usedSkill : category.LstRuneSkill[0];
}

// ---- A page

Ref<RunePage> RunePageHelper::CreateRunePage(int id, const std::string& name) {
    const auto page = make<RunePage>(id, name);
    RunePageMgr::Instance().DicRunePage.try_emplace(id, page);
    // A new page has all its holes locked; at player level 12 this opens positions 1 to 12.
    UnlockRuneHoles(*page, 1, UserInfoManager::Instance().Level.Value());
    return page;
}

Ref<RuneCategory> RunePageHelper::GetRuneCategory(const RunePage& page, RuneType type) {
    return FindIn(page.LstRuneCategory, [type](const auto& category) { return category->Type == type; });
}

Ref<RuneHole> RunePageHelper::GetRuneHole(const RunePage& page, int pos) {
    const Ref<RuneCategory> category = GetRuneCategory(page, pos);
    return category ? RuneCategoryHelper::GetRuneHole(*category, pos) : nullptr;
}

Ref<RuneHole> RunePageHelper::GetCanInlayHole(const RunePage& page, RuneType type) {
    const Ref<RuneCategory> category = GetRuneCategory(page, type);
    return category ? RuneCategoryHelper::GetCanInlayHole(*category) : nullptr;
}

// Clamping to the existing positions keeps both lookups from returning null, so the category can
// be dereferenced. Positions must go up: opening 4 before 1 would set the next mark on 4 although
// it is already open.
void RunePageHelper::UnlockRuneHoles(const RunePage& page, int first, int last) {
    for (int pos = std::max(first, 1); pos <= std::min(last, runeHoles); ++pos)
        RuneCategoryHelper::UnLockRuneHole(*GetRuneCategory(page, pos), pos);
}

// ---- Its runes

namespace {
// Adds an entry of 0 if the page has none for this attribute. The reference points into the
// vector, so it must not be kept past a later insertion or erasure.
RunePageAttr& AttributeOf(RunePage& page, RuneAttributeType type) {
    const auto found = std::ranges::find(page.LstRunePageAttr, type, &RunePageAttr::RuneAttrType);
    return found == page.LstRunePageAttr.end() ? page.LstRunePageAttr.emplace_back(RunePageAttr{type, 0})
                                               : *found;
}

void RaiseAttribute(RuneAttributeType type) {
    RuneAttrArgs args{RuneAttrArgs::RefreshAttr, type};
    Raise(LobbyEvent::VIEW_RUNE_RuneAttr, args);
}

// Adds a rune's level and attributes to the totals, or subtracts them if `times` is -1.
void AddToTotals(RunePage& page, RuneCategory& category, const Rune& rune, int times) {
    category.Level.SetValue(category.Level.Value() + rune.Data->level * times);
    page.RuneTotalLevel.SetValue(page.RuneTotalLevel.Value() + rune.Data->level * times);
    const auto& [type, value] = rune.Data->runeMainAttribute;
    AttributeOf(page, type).RunePageAttrValue += value * times;
    // Drops attributes that nothing improves any more: with two runes of 150 the sum is 300, then
    // 150 after one is removed, and 0 after the other, which erases the entry.
    std::erase_if(page.LstRunePageAttr, [](const RunePageAttr& sum) { return sum.RunePageAttrValue < 1; });
}

void RaiseInlay(RuneInlayArgs change) {
    Raise(LobbyEvent::VIEW_RUNE_InlayRefresh, change);
    Raise(LobbyEvent::LOBBY_RED_STATE);
}

void RaiseInlayChange(RuneInlayArgs::InlayAction action, const Ref<Rune>& rune, const RuneCategory& category,
                      int pos) {
    RaiseAttribute(rune->Data->runeMainAttribute.attributeType);
    Raise(LobbyEvent::LOBBY_RUNECATEGORY_RUNESTATE_UPDATE);
    RaiseInlay({rune, category.Type, pos, action});
}
}   // namespace

bool RunePageHelper::InlayRune(RunePage& page, int pos, int runeId) {
    const Ref<RuneCategory> category = GetRuneCategory(page, pos);
    if (!category) return false;
    // Not null here, because the category was found from the same table of positions that its
    // holes were made from.
    const Ref<RuneHole> hole = RuneCategoryHelper::GetRuneHole(*category, pos);
    if (hole->IsLock.Value()) {
        GameLogging::Error("Can't insert rune {1} at position {0}: it is locked", pos, runeId);
        return false;
    }
    const Ref<Rune> rune = RuneMgr::Instance().GetRune(runeId);
    if (!rune || !rune->Data) return false;
    // Everything that can fail comes before this line, so false means that the page is unchanged.
    // A rune still in the hole would be overwritten while its count and totals remained, so
    // UnInlayRune has to come first.
    hole->Rune.SetValue(rune);
    ++rune->dicRunePageInlayNum[page.RunePageID];
    AddToTotals(page, *category, *rune, 1);
    Raise(LobbyEvent::VIEW_RUNE_InlaySuccess);
    RaiseInlayChange(RuneInlayArgs::Inlay, rune, *category, pos);
    return true;
}

bool RunePageHelper::UnInlayRune(RunePage& page, int pos) {
    const Ref<RuneCategory> category = GetRuneCategory(page, pos);
    if (!category) return false;
    const Ref<RuneHole> hole = RuneCategoryHelper::GetRuneHole(*category, pos);
    const Ref<Rune> rune = hole->Rune.Value();
    if (!rune) return false;
    --rune->dicRunePageInlayNum[page.RunePageID];
    hole->Rune.SetValue(nullptr);
    AddToTotals(page, *category, *rune, -1);
    RaiseInlayChange(RuneInlayArgs::UnInlay, rune, *category, pos);
    return true;
}

void RunePageHelper::ClearAllInlayRune(RunePage& page) {
    for (const Ref<RuneCategory>& category : page.LstRuneCategory) {
        for (const Ref<RuneHole>& hole : category->LstRuneHole) {
            // Only the counts need each rune; the totals are set to zero below instead of being
            // subtracted rune by rune.
            if (const Ref<Rune> rune = hole->Rune.Value()) --rune->dicRunePageInlayNum[page.RunePageID];
            hole->Rune.SetValue(nullptr);
        }
        category->Level.SetValue(0);
    }
    page.LstRunePageAttr.clear();
    page.RuneTotalLevel.SetValue(0);
    RaiseInlay({.action = RuneInlayArgs::ClearAll});
}

void RunePageHelper::InlayRuneShare(RunePage& page, int pos, const Ref<Rune>& rune) {
    const Ref<RuneCategory> category = GetRuneCategory(page, pos);
    if (!category || !rune || !rune->Data) return;
    const Ref<RuneHole> hole = RuneCategoryHelper::GetRuneHole(*category, pos);
    hole->Rune.SetValue(rune);
    hole->IsLock.SetValue(true);
    AddToTotals(page, *category, *rune, 1);
}

// Replaces the sum instead of adding to it; runes inlaid later add to this value. A value below 1
// stays listed until AddToTotals next runs on the page.
void RunePageHelper::SetRunePageAttr(RunePage& page, RuneAttributeType type, int value) {
    AttributeOf(page, type).RunePageAttrValue = value;
    RaiseAttribute(type);
}

bool RunePageHelper::HasInlayAnyRune(const RunePage& page) {
    return std::ranges::any_of(page.LstRuneCategory, [](const Ref<RuneCategory>& category) {
        return RuneCategoryHelper::HasInlayAnyRune(*category);
    });
}

// ItConcerns is also the answer when every hole is locked or filled, so the result doesn't prove
// that there is room.
RuneType RunePageHelper::GetFirstCanInlayRuneCategoryType(const RunePage& page) {
    const auto category = FindIn(page.LstRuneCategory, [](const Ref<RuneCategory>& category) {
        return RuneCategoryHelper::HasEmptyRuneHole(*category);
    });
    return category ? category->Type : RuneType::ItConcerns;
}

// ---- Skills

bool RunePageHelper::RuneSkillActive(const RunePage& page, int skillId, bool active) {
    return std::ranges::any_of(page.LstRuneCategory, [&](const Ref<RuneCategory>& category) {
        return RuneCategoryHelper::RuneSkillActive(*category, skillId, active);
    });
}

std::vector<Ref<RuneSkill>> RunePageHelper::GetActiveRuneSkill(const RunePage& page) {
    std::vector<Ref<RuneSkill>> usedSkills;
    for (const Ref<RuneCategory>& category : page.LstRuneCategory)
        for (const Ref<RuneSkill>& skill : category->LstRuneSkill)
            if (skill->Active.Value()) usedSkills.push_back(skill);
    return usedSkills;
}

// ---- Red points

static bool CanInlay(const RuneCategory& category) {
    // HasRune counts copies for the current page, so the answer suits only a category of that
    // page.
    return RuneCategoryHelper::HasEmptyRuneHole(category) && RuneHelper::HasRune(category.Type);
}

bool RunePageHelper::CheckRedDot(const RunePage& page) {
    return std::ranges::any_of(page.LstRuneCategory,
                               [](const Ref<RuneCategory>& category) { return CanInlay(*category); });
}

bool RunePageHelper::GetRuneTypeRedPointState(const RunePage& page, RuneType type) {
    const Ref<RuneCategory> category = GetRuneCategory(page, type);
    return category && CanInlay(*category);
}

Ref<RuneHole> RunePageHelper::CheckRunePageHaveRuneCanUpgrade(const RunePage& page, RuneType type) {
    const Ref<RuneCategory> category = GetRuneCategory(page, type);
    if (!category) return nullptr;
    // Only holes with a rune are in this list, so Rune.Value() can be dereferenced.
    return FindIn(RuneCategoryHelper::GetAllInlayHole(*category),
                  [](const Ref<RuneHole>& hole) { return RuneHelper::CanUpgradeLevel(*hole->Rune.Value()); });
}
