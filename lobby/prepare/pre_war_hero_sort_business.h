#pragma once
#include "core/app/universe_parts.h"
#include "lobby/role/settings.h"

// The order in which heroes are offered before a battle. The lobby stores it, and the device has a copy.
namespace GameUtil {
class PreWarHeroSortBusiness final : public BaseSceneBusiness {
public:
    // "-1003,0" is the list -1003, 0. Anything that isn't a number is skipped.
    static std::vector<int> StringToList(std::string_view text);
    static std::string ListToString(const std::vector<int>& list);

private:
    void OnStart() override;
    void OnRequestSort();
    void OnLobbyUserSetting(const UserSettingArgs& setting);
    void OnSendSaveSort();

    bool loaded_ = false;   // the heroes put first by the player have been loaded
};
}   // namespace GameUtil
