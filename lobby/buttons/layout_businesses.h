#pragma once
#include "core/app/universe_parts.h"
#include <array>

struct UserSettingArgs;

// Takes over the pages that the lobby keeps.
class DiySkillBusiness final : public BaseSceneBusiness {
    void OnStart() override;
    void OnUserSetting(const UserSettingArgs& setting);
};

// Binds heroes to pages, for the lobby's screen and for the battle's: both say which page they mean, which
// heroes come to it or leave it, and at last that this is what the player wants. Then the lobby is told.
class SkillPositionBusiness final : public BaseSceneBusiness {
    void OnStart() override;
    void OnSelectPage(int index);
    void OnSelectHero(int heroId);
    void OnCancelHero(int heroId);
    void OnConfirm();

    int CurSelectPage_ = 0;
    std::array<std::vector<int>, 4> dictOriginalBindHeroes_, dictNewBindHeroes_;   // by the index of the page
};
