/*
 * Passes calls about red points to the handler for the shop or the tasks, which exist from
 * OnLoad() to OnUnload(). Calls for a type without a handler have no effect. The lasting state is
 * in RedPointSettingConfig; a handler's map is refilled whenever a panel registers.
 */
#include "lobby/common/red_point_config_mgr.h"
#include "lobby/common/lobby_shop_red_point.h"
#include "lobby/common/lobby_task_red_point.h"

void RedPointConfigMgr::OnLoad() {
    configs_ = {{RedPointConfigType::LobbyShop, make<LobbyShopRedPoint>()},
                {RedPointConfigType::Task, make<LobbyTaskRedPoint>()}};
}

void RedPointConfigMgr::OnUnload() {
    configs_.clear();
    lit_.clear();
}

Ref<RedPointConfigBase> RedPointConfigMgr::Handler(RedPointConfigType type) const {
    const auto found = configs_.find(type);
    return found == configs_.end() ? nullptr : found->second;
}

void RedPointConfigMgr::InitRedPointConfig(RedPointConfigType type) {
    if (!RedPointDefaultConfigDataMgr::Instance().GetIsRestRedPointConfig(type)) return;
    // Goes through all points, whichever type was passed.
    for (const EnumText& point : EnumTexts(RedPointConfigDefine()))
        RedPointSettingConfig::Forget(RedPointConfigDefine(point.value));
}

void RedPointConfigMgr::ShowRedPointConfig(RedPointConfigType type, GameUI::UIPanelBusinessBase& panel) {
    const Ref<RedPointConfigBase> handler = Handler(type);
    if (!handler) return;
    // The order matters: ShowRedPointState() needs both the filled map and the panel.
    handler->RestRedPointState();
    handler->SetRedPointInitData();
    handler->SetRedPointImg(panel);
    handler->ShowRedPointState();
}

void RedPointConfigMgr::RestRedPointConfig(RedPointConfigType type, RedPointConfigDefine point) {
    const Ref<RedPointConfigBase> handler = Handler(type);
    if (!handler) return;
    const auto data = handler->dicRedPointConfig.find(point);
    if (data == handler->dicRedPointConfig.end()) return;
    // The map serves the panel that is open now, the setting serves later visits. Redrawing also
    // updates the tab, which stays lit if another of its points is.
    data->second.isShow = false;
    RedPointSettingConfig::Instance().AddRedPointSetting(point);
    handler->ShowRedPointState();
}

void RedPointConfigMgr::SetShopOpenRedPointPanelType(RedPointConfigType type, ShopRedPointPanelType panel) {
    if (const Ref<RedPointConfigBase> handler = Handler(type)) handler->OpenPanelType(panel);
}

bool RedPointConfigMgr::GetCompletionStates(RedPointConfigType type) {
    const auto points = EnumTexts(RedPointConfigDefine());
    // Only the shop's points are looked up; for the tasks the result is false.
    return type == RedPointConfigType::LobbyShop &&
           std::any_of(points.begin(), points.end(), [](const EnumText& point) {
               return RedPointSettingConfig::IsContains(RedPointConfigDefine(point.value));
           });
}

bool RedPointConfigMgr::GetRedPointByTrue(RedPointConfigType type, RedPointConfigDefine point) {
    // Once inserted, a point is reported as lit until the set is cleared, even if its setting
    // changes in between.
    if (type == RedPointConfigType::LobbyShop && RedPointSettingConfig::IsContains(point)) lit_.insert(point);
    return lit_.contains(point);
}
