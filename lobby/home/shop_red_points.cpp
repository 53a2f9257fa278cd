/*
 * Works out which points of the shop's new goods are lit, from a table of defaults and from marks
 * that the device keeps for each player. Loading the table compares its `restShow` with the one
 * stored for the player; InitRedPointConfig then uses the result to wipe the marks, so the table
 * has to be loaded before it. After that IsContains answers for a single point from mark and table
 * together. RedPointConfigMgr passes the drawing on to one handler per type and does nothing where
 * none is set.
 */
#include "lobby/home/shop_red_points.h"
#include "base/format.h"
#include "base/game_logging.h"
#include "core/app/user_info_manager.h"
#include "core/assets/prefs_data_manager.h"
#include "core/assets/resources_mgr.h"

FIELDS(RedPointConfigData, FIELD(redConfigDefineType), FIELD(isShow), FIELD(des))
FIELDS(RedPointConfigObject, FIELD(lsRedPointCofig), FIELD(restShow))

void RedPointDefaultConfigDataMgr::OnLoad() {
    const std::string path = "Assets/EditorResources/configs/Item/ShopRedPoint/ShopRedPoint.asset";
    // Without the file the list stays empty and no reset is asked for.
    if (!ResourcesMgr::Instance().Exist(path)) return;
    const auto asset = ResourcesMgr::Instance().GetRes<RedPointConfigObject>(path);
    if (!asset) return;
    // Compare before the next line stores the new value, or the two would always be equal. With
    // "3" stored and "4" in the file, reset_ becomes true and "4" is stored, so the next load
    // finds no difference.
    reset_ = asset->restShow != RedPointSettingConfig::IsRestShow(RedPointConfigType::LobbyShop);
    RedPointSettingConfig::AddRedPointSettingConfig(asset->restShow);
    redPointConfigData_ = asset->lsRedPointCofig;
}
void RedPointDefaultConfigDataMgr::OnUnload() {
    redPointConfigData_.clear();
    reset_ = false;
}
const std::vector<RedPointConfigData>& RedPointDefaultConfigDataMgr::GetRedPointConfigData() {
    // Asked too early, it logs that and loads the table on the spot, so the caller still gets what
    // the file has.
    if (!Loaded()) {
        GameLogging::Fatal(3088, " redPointConfigData is not Load, redPointConfigData is null");
        Load();
    }
    return redPointConfigData_;
}
const RedPointConfigData* RedPointDefaultConfigDataMgr::GetRedPointCofigDataByType(int index) {
    const auto& data = GetRedPointConfigData();
    // The row is found by its position, not by its redConfigDefineType, so the file's order
    // matters. With 3 rows, 0 to 2 give a row, while -1 and 3 give null. The pointer is good only
    // until the table is unloaded.
    return index < 0 || std::size_t(index) >= data.size() ? nullptr : &data[std::size_t(index)];
}

namespace {
template <class Enum> std::string Key(Enum name) {
    // The UID is part of the key, so players who share a device keep separate marks. It is read at
    // each call and has to be known by then.
    return Format("{0}+{1}", PrintField(shapeOf<Enum>, &name), UserInfoManager::Instance().UID.Value());
}
const RedPointConfigData* Default(RedPointConfigDefine point) {
    return RedPointDefaultConfigDataMgr::Instance().GetRedPointCofigDataByType(int(point));
}
}   // namespace

bool RedPointSettingConfig::IsContains(RedPointConfigDefine point) {
    // A mark outweighs the table. Without one the table decides, and a point that has no row there
    // counts as lit.
    if (PrefsDataManager::ReadBool(Key(point), false)) return false;
    const RedPointConfigData* const data = Default(point);
    return !data || data->isShow;
}
void RedPointSettingConfig::AddRedPointSetting(RedPointConfigDefine point) {
    const RedPointConfigData* const data = Default(point);
    // A point that the table hides gets no mark, so it can still light up when a later table shows
    // it.
    if (data && data->isShow) PrefsDataManager::WriteData(Key(point), 1);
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

// The handlers go too, so SetHandler has to be called again before anything is shown.
void RedPointConfigMgr::OnUnload() {
    dicRedPointConfigData_.clear();
    lsHaveTrueRedPoint_.clear();
}
RedPointConfigBase* RedPointConfigMgr::Handler(RedPointConfigType type) const {
    const auto found = dicRedPointConfigData_.find(type);
    return found == dicRedPointConfigData_.end() ? nullptr : found->second.get();
}
void RedPointConfigMgr::InitRedPointConfig(RedPointConfigType type) {
    // The flag stays set until the table is unloaded, so a second call before then also wipes
    // marks made in between.
    if (!RedPointDefaultConfigDataMgr::Instance().GetIsRestRedPointConfig(type)) return;
    for (const EnumText& point : EnumTexts(RedPointConfigDefine()))
        RedPointSettingConfig::Forget(RedPointConfigDefine(point.value));
}
void RedPointConfigMgr::ShowRedPointConfig(RedPointConfigType type, GameUI::UIPanelBusinessBase& panel) {
    const Ref<RedPointConfigBase> handler = Handler(type);
    if (!handler) return;
    // The order matters: the old state is reset before the points are filled, and the panel is
    // handed over before the state is shown on it.
    handler->RestRedPointState();
    handler->SetRedPointInitData();
    handler->SetRedPointImg(panel);
    handler->ShowRedPointState();
}
void RedPointConfigMgr::RestRedPointConfig(RedPointConfigType type, RedPointConfigDefine point) {
    const Ref<RedPointConfigBase> handler = Handler(type);
    if (!handler) return;
    const auto data = handler->dicRedPointConfig.find(point);
    // A point that the handler doesn't hold is left alone, and no mark is stored for it.
    if (data == handler->dicRedPointConfig.end()) return;
    // This changes the handler's own copy. AddRedPointSetting looks at the table's isShow, so the
    // mark is still written.
    data->second.isShow = false;
    RedPointSettingConfig::AddRedPointSetting(point);
    handler->ShowRedPointState();
}
void RedPointConfigMgr::SetShopOpenRedPointPanelType(RedPointConfigType type, ShopRedPointPanelType panel) {
    if (const Ref<RedPointConfigBase> handler = Handler(type)) handler->OpenPanelType(panel);
}
bool RedPointConfigMgr::GetCompletionStates(RedPointConfigType type) {
    const auto points = EnumTexts(RedPointConfigDefine());
    return type == RedPointConfigType::LobbyShop &&
           std::any_of(points.begin(), points.end(), [](const EnumText& point) {
               return RedPointSettingConfig::IsContains(RedPointConfigDefine(point.value));
           });
}
bool RedPointConfigMgr::GetRedPointByTrue(RedPointConfigType type, RedPointConfigDefine point) {
    // A point found lit is remembered and keeps giving true, even once he has seen it, until
    // ClearLsHaveTrueRedPoint(). Asking twice stores it twice, which doesn't change the answer.
    if (type == RedPointConfigType::LobbyShop && RedPointSettingConfig::IsContains(point))
        lsHaveTrueRedPoint_.push_back(point);
    return std::find(lsHaveTrueRedPoint_.begin(), lsHaveTrueRedPoint_.end(), point) !=
           lsHaveTrueRedPoint_.end();
}
