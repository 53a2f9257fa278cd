/*
 * Builds a random name by joining a translated family name and first name, drawn from key lists
 * that are loaded on first use.
 */
#include "lobby/profile/user_name.h"
#include "core/assets/resources_mgr.h"
#include "engine/text/localization.h"
#include <random>

FIELDS(NameData, FIELD(tXing), FIELD(tMingMan), FIELD(tMingWoman))
FIELDS(NameDataObject, FIELD(staticData))

const NameData& UserNameDataMgr::GetNameData() {
    // An empty tXing means not loaded, so a missing file is tried again.
    if (data_.tXing.empty())
        if (const auto file = ResourcesMgr::Instance().GetRes<NameDataObject>(
                "Assets/EditorResources/configs/UserName/nameData"))
            data_ = file->staticData;
    return data_;
}

std::string UserName::GetRoleName(int sex) {
    static std::minstd_rand random(std::random_device{}());
    const auto any = [](const std::vector<std::string>& keys) {
        // The distribution's upper bound is inclusive, and for an empty list size() - 1 would wrap
        // to a huge index.
        if (keys.empty()) return std::string();
        return LocalText(keys[std::uniform_int_distribution<std::size_t>(0, keys.size() - 1)(random)]);
    };
    const NameData& names = UserNameDataMgr::Instance().GetNameData();
    return any(names.tXing) + any(sex == Male ? names.tMingMan : names.tMingWoman);
}
