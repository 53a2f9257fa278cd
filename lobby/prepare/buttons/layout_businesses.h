#pragma once
#include "core/app/universe_parts.h"
#include <array>

struct UserSettingArgs;

// Reads the pages stored by the lobby.
class DiySkillBusiness final : public BaseSceneBusiness {
    void OnStart() override;
    void OnUserSetting(const UserSettingArgs& setting);
};

// Binds heroes to pages, both for the lobby's screen and for the battle's. They report the selected page,
// each hero that is added or removed, and finally the player's confirmation; then the lobby stores the
// bindings.
class SkillPositionBusiness final : public BaseSceneBusiness {
    void OnStart() override;
    void OnSelectPage(int index);
    void OnSelectHero(int heroId);
    void OnCancelHero(int heroId);
    void OnConfirm();

    int selectedPage_ = 0;
    std::array<std::vector<int>, 4> originalHeroes_, newHeroes_;   // by page index
};
