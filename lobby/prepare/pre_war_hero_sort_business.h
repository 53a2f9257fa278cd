#pragma once
#include "core/app/universe_parts.h"
#include "lobby/role/settings.h"

// In which order the player's heroes are offered before a battle: the lobby keeps it, and the device has a
// copy.
namespace GameUtil {
class PreWarHeroSortBusiness final : public BaseSceneBusiness {
public:
    // "-1003,0" is the list -1003, 0; what is no number is left out.
    static std::vector<int> StringToList(std::string_view text);
    static std::string ListToString(const std::vector<int>& list);

private:
    void OnStart() override;
    void OnRequestSort();
    void OnLobbyUserSetting(const UserSettingArgs& setting);
    void OnSendSaveSort();

    bool loaded_ = false;   // the heroes whom the player has put first are known
};
}   // namespace GameUtil
