/*
 * Carries layouts and hero bindings between lobby events and the data managers. Page settings
 * arrive as JSON and are handed to SkillButtonDiyManager. Bindings are edited on a copy: selecting
 * a page loads the stored heroes of all four, choosing or cancelling a hero changes the copy
 * alone, and confirming saves the pages that differ from what was loaded.
 */
#include "lobby/prepare/buttons/layout_businesses.h"
#include "base/fields_json.h"
#include "lobby/prepare/buttons/button_layouts.h"
#include "lobby/prepare/buttons/events.h"
#include "lobby/role/settings.h"
#include <set>

void DiySkillBusiness::OnStart() { Listen<&DiySkillBusiness::OnUserSetting>(LobbyEvent::LOBBY_USER_SETTING); }

void DiySkillBusiness::OnUserSetting(const UserSettingArgs& setting) {
    using Kept = UserSaveSettingDefine;
    if (setting.type < Kept::DiySkillPage_1 || setting.type > Kept::DiySkillPage_4) return;
    if (!setting.data || setting.data->empty()) return;
    try {
        SkillDiyInfo page;
        ReadJson(page, *setting.data, "page " + std::to_string(setting.type) + " of the skill buttons");
        // The setting's type serves as the page's id, whatever PageID the JSON holds.
        SkillButtonDiyManager::Instance().AddSkillDiyInfo(setting.type, std::move(page));
    } catch (const JsonError& error) {
        GameLogging::Error(error.what());
    }
}

void SkillPositionBusiness::OnStart() {
    namespace Event = LobbyEvent;
    Listen<&SkillPositionBusiness::OnSelectPage>(Event::LOBBYSKILLPOSITION_CURSELECTPAGE);
    Listen<&SkillPositionBusiness::OnSelectHero>(Event::LOBBYSKILLPOSITION_SELECTHEROID);
    Listen<&SkillPositionBusiness::OnCancelHero>(Event::LOBBYSKILLPOSITION_CANCELHEROID);
    Listen<&SkillPositionBusiness::OnConfirm>(Event::LOBBYSKILLPOSITION_CONFIRMBTN);
}

void SkillPositionBusiness::OnSelectPage(int index) {
    selectedPage_ = index;
    for (int page = 0; page < int(originalHeroes_.size()); ++page)
        originalHeroes_[page] =
            SkillPositionDataMgr::Instance().Get(SkillPositionHelper::GetSkillPosPage(page));
    newHeroes_ = originalHeroes_;
}

// A hero has one page at most.
void SkillPositionBusiness::OnSelectHero(int heroId) {
    // Removing the hero everywhere first makes this a move: if 7 was on page 1 and is chosen for
    // page 0, both pages differ and both are saved. Choosing it twice leaves one entry.
    OnCancelHero(heroId);
    if (selectedPage_ >= 0 && selectedPage_ < int(newHeroes_.size()))
        newHeroes_[selectedPage_].push_back(heroId);
}

void SkillPositionBusiness::OnCancelHero(int heroId) {
    for (std::vector<int>& heroes : newHeroes_) std::erase(heroes, heroId);
}

void SkillPositionBusiness::OnConfirm() {
    for (std::size_t page = 0; page < newHeroes_.size(); ++page) {
        // Compared as sets, since a hero cancelled and chosen again moves to the end: 12, 7 and 7,
        // 12 cause no save.
        const auto setOf = [](std::vector<int> heroes) { return std::set(heroes.begin(), heroes.end()); };
        if (setOf(newHeroes_[page]) != setOf(originalHeroes_[page]))
            SkillPositionHelper::SaveUserSetting(SkillPositionHelper::GetSkillPosPage(int(page)),
                                                 newHeroes_[page]);
    }
}
