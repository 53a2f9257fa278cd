/*
 * Keeps the player's skill button layouts and the heroes bound to each setting, and turns hero
 * lists into text for saving and back. A layout gets in only through AddSkillDiyInfo, which checks
 * it first, so readers needn't check the order again. Lookups that find nothing return a fallback
 * (null, an empty list, -1, 0 or a default name) instead of failing.
 */
#include "lobby/prepare/buttons/button_layouts.h"
#include "base/text.h"
#include "engine/text/localization.h"
#include "lobby/role/settings.h"
#include "lobby/role/user_save_mgr.h"
#include "protocol/limits.h"
#include <numeric>

using Kept = UserSaveSettingDefine;

FIELDS(SkillDiyInfo, FIELD(PageID), FIELD(PageName), FIELD(DiySkillLst))

const std::vector<int>& SkillDiyInfo::Default() {
    // Built once, on the first call; four buttons would give 0, 1, 2, 3.
    static const std::vector<int> order = [] {
        std::vector<int> all(buttons);
        std::iota(all.begin(), all.end(), 0);
        return all;
    }();
    return order;
}

// With three buttons 2, 0, 1 passes, but 0, 0, 2 and 0, 1 don't.
bool SkillDiyInfo::HasEachButton() const { return std::ranges::is_permutation(DiySkillLst, Default()); }

bool SkillButtonDiyManager::AddSkillDiyInfo(int pageID, SkillDiyInfo info) {
    if (pageID < Kept::DiySkillPage_1 || pageID > Kept::DiySkillPage_4) {
        GameLogging::Info("The lobby sent an unknown skill button page: {0}", pageID);
        return false;
    }
    if (!info.HasEachButton()) {
        GameLogging::Error("Skill button page {0} is invalid", pageID);
        return false;
    }
    if (info.PageID != pageID)
        GameLogging::Error("Skill button page {1} claims to be page {0}; using {1}", info.PageID, pageID);
    // The argument wins over the page's own claim, so the key and PageID always agree.
    info.PageID = pageID;
    layouts_[pageID] = std::move(info);
    return true;
}

const SkillDiyInfo* SkillButtonDiyManager::GetSkillDiyInfo(int pageID) const {
    const auto page = layouts_.find(pageID);
    return page == layouts_.end() ? nullptr : &page->second;
}

std::string SkillDiyHelper::PageName(int index) {
    // The index counts from 0, the shown number from 1: an unnamed page at index 1 ends in 2.
    const SkillDiyInfo* const page =
        SkillButtonDiyManager::Instance().GetSkillDiyInfo(Kept::DiySkillPage_1 + index);
    if (page && !page->PageName.empty()) return page->PageName;
    return LocalText("DIYSkill.PageDefault") + std::to_string(index + 1);
}

const std::vector<int>& SkillPositionDataMgr::Get(int bind) const {
    // Static, because the caller gets a reference that must outlive this call.
    static const std::vector<int> none;
    const auto found = bound_.find(bind);
    return found == bound_.end() ? none : found->second.heroes;
}

int SkillPositionDataMgr::GetBindPage(int heroId) const {
    for (const auto& [bind, bound] : bound_)
        if (std::ranges::find(bound.heroes, heroId) != bound.heroes.end()) return bind;
    return -1;
}

int SkillPositionDataMgr::SkillPositionVersion(int bind) const {
    const auto found = bound_.find(bind);
    return found == bound_.end() ? 0 : found->second.version;
}

void SkillPositionHelper::SaveUserSetting(int bind, const std::vector<int>& heroes) {
    // Passes on only the text; bound_ isn't changed here.
    UserSaveMgr::Instance().Save(bind, ListToString(heroes));
}

std::string SkillPositionHelper::ListToString(const std::vector<int>& heroes) {
    std::string text;
    for (const int hero : heroes) text += (text.empty() ? "" : ",") + std::to_string(hero);
    return text;
}

std::vector<int> SkillPositionHelper::StringToList(std::string_view text) {
    std::vector<int> heroes;
    // Empty pieces and those that don't parse are skipped, and the rest keep their order.
    for (const std::string& piece : SplitNonEmpty(text, ","))
        if (int hero = 0; ParseField(shapeOf<int>, piece, &hero)) heroes.push_back(hero);
    return heroes;
}

int SkillPositionHelper::ModeOf(int bind) {
    // SkillPosition_1 gives 1; 0 means that the bind is no skill position.
    return bind >= Kept::SkillPosition_1 && bind <= Kept::SkillPosition_4 ? bind - Kept::SkillPosition_1 + 1
                                                                          : 0;
}

int SkillPositionHelper::GetSkillPosPage(int index) {
    if (index >= 0 && index < diySkillSettingCount) return Kept::SkillPosition_1 + index;
    GameLogging::Error("There is no skill button page at index {0}; using the first", index);
    return Kept::SkillPosition_1;
}
