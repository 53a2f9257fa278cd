/*
 * Reads the table of shop red points and keeps, in the device's preferences, which of them each
 * player has seen. Loading compares the table's restShow with the one stored for the player and
 * notes in reset_ whether it changed. A point shows unless the player's mark or its entry turns it
 * off. Keys contain the UID, so that must be set before loading or asking.
 */
#include "lobby/common/red_point_setting_config.h"
#include "base/fatal_define.h"
#include "base/format.h"
#include "base/game_logging.h"
#include "core/app/user_info_manager.h"
#include "core/assets/prefs_data_manager.h"
#include "core/assets/resources_mgr.h"

FIELDS(RedPointConfigData, FIELD(redConfigDefineType), FIELD(isShow), FIELD(des))
FIELDS(RedPointConfigObject, FIELD(lsRedPointCofig), FIELD(restShow))

void RedPointDefaultConfigDataMgr::OnLoad() {
    const std::string path = "Assets/EditorResources/configs/Item/ShopRedPoint/ShopRedPoint.asset";
    if (!ResourcesMgr::Instance().Exist(path)) return;
    const auto asset = ResourcesMgr::Instance().GetRes<RedPointConfigObject>(path);
    if (!asset) return;
    // Has to come before the next line, which overwrites the stored value: compared afterwards,
    // the two would be equal. With "first" stored and "second" in the asset, this load gives true
    // and the next one false.
    reset_ = asset->restShow != RedPointSettingConfig::IsRestShow(RedPointConfigType::LobbyShop);
    RedPointSettingConfig::AddRedPointSettingConfig(asset->restShow);
    redPointConfigData_ = asset->lsRedPointCofig;
}

void RedPointDefaultConfigDataMgr::OnUnload() {
    redPointConfigData_.clear();
    reset_ = false;
}

const std::vector<RedPointConfigData>& RedPointDefaultConfigDataMgr::GetRedPointConfigData() {
    if (!Loaded()) {
        GameLogging::Fatal(FatalDefine::RedPointDefaultConfigDataMgrNullException,
                           "The red point table isn't loaded");
        Load();
    }
    return redPointConfigData_;
}

const RedPointConfigData* RedPointDefaultConfigDataMgr::GetRedPointConfigDataByType(int index) {
    const auto& data = GetRedPointConfigData();
    // The pointer leads into redPointConfigData_, so it is good only until the table is unloaded
    // or loaded again.
    return index < 0 || std::size_t(index) >= data.size() ? nullptr : &data[index];
}

namespace {
// Joins the enumerator's name and the UID, as in Prop+42 or LobbyShop+42.
template <class Enum> std::string Key(Enum name) {
    return Format("{0}+{1}", PrintField(shapeOf<Enum>, &name), UserInfoManager::Instance().UID.Value());
}

const RedPointConfigData* Default(RedPointConfigDefine point) {
    return RedPointDefaultConfigDataMgr::Instance().GetRedPointConfigDataByType(int(point));
}
}   // namespace

bool RedPointSettingConfig::IsContains(RedPointConfigDefine point) {
    if (PrefsDataManager::ReadBool(Key(point), false)) return false;
    const RedPointConfigData* const data = Default(point);
    // Without an entry the point shows, and AddRedPointSetting stores no mark that could turn it
    // off.
    return !data || data->isShow;
}

void RedPointSettingConfig::AddRedPointSetting(RedPointConfigDefine point) {
    const RedPointConfigData* const data = Default(point);
    if (!data || !data->isShow) return;
    const std::string player = UserInfoManager::Instance().UID.Value();
    // seen_ belongs to one player. If it weren't cleared, the loop below would mark the previous
    // player's points as seen by this one.
    if (std::exchange(player_, player) != player) seen_.clear();
    if (std::find(seen_.begin(), seen_.end(), point) == seen_.end()) seen_.push_back(point);
    // Stores earlier ones again, too: they may have been reset since.
    for (const RedPointConfigDefine seenPoint : seen_) PrefsDataManager::WriteData(Key(seenPoint), 1);
}

void RedPointSettingConfig::Forget(RedPointConfigDefine point) { PrefsDataManager::DeleteData(Key(point)); }

std::string RedPointSettingConfig::IsRestShow(RedPointConfigType type) {
    return PrefsDataManager::ReadString(Key(type));
}

void RedPointSettingConfig::AddRedPointSettingConfig(const std::string& restShow) {
    PrefsDataManager::WriteData(Key(RedPointConfigType::LobbyShop), restShow);
}

void RedPointSettingConfig::DeleteRedPointSettingConfig(RedPointConfigType type) {
    PrefsDataManager::DeleteData(Key(type));
}
