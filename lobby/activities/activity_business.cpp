/*
 * Turns events and the passing of time into calls on ActivityManager. OnStart subscribes, and
 * OnUpdate does its work only while the player is in the lobby. Rewards from a battle take both
 * routes: the event stores them in the manager, and a later update shows them together in one
 * window.
 */
#include "lobby/activities/activity_business.h"
#include "base/numbers.h"
#include "core/app/core_util.h"
#include "core/app/user_info_manager.h"
#include "core/panels/windows/window.h"
#include "engine/text/localization.h"
#include "lobby/activities/events.h"
#include "lobby/activities/gift_activities.h"
#include "lobby/activities/screens/lobby_activity_panel.h"
#include "lobby/guide/novice_guide_manager.h"
#include "lobby/profile/events.h"
#include "lobby/rooms/events.h"
#include "lobby/windows/pop_wind_business.h"

void ActivityController::OnStart() {
    Listen<&ActivityController::RefreshRedPoint>(LobbyEvent::ACTIVITY_QUERY_RESPONSE);
    Listen<&ActivityController::RefreshRedPoint>(LobbyEvent::ACTIVITY_RED_POINT_CHANGE);
    Listen<&ActivityController::OnShowSpecialActivity>(LobbyEvent::SHOW_SPECIAL_ACTIVITY_PANEL);
    Listen<&ActivityController::OnExchangeItem>(UILogicEventDefine::UILogicEvent_LobbyEnd_ExchangeItem);
    UserInfoManager::Instance().Level.AddListener(
        whileRunning.bind<&ActivityController::OnUserLevelChanged>(this));
}

void ActivityController::OnUpdate(float elapse) {
    if (!UserInfoManager::Instance().IsInLobby()) return;
    ActivityManager& activities = ActivityManager::Instance();
    activities.OnUpdate(elapse);
    // Waits until the main screen is free, so rewards may stay in the list for many updates. The
    // exchange empties the list as it hands it over, which keeps the next update from showing the
    // same items again.
    if (!activities.battleRewards.empty() && PopWindShowBusiness::IsMainScreenFree())
        GameUI::Window::GetItemHint(
            {.title = LocalText("WindowGetItem.Title.SussesGet"),
             .itemData = ItemHelper::CreateItems(std::exchange(activities.battleRewards, {}))});
}

void ActivityController::OnExchangeItem(const BattleEndExchangeItemArgs& item) {
    ActivityManager::Instance().battleRewards.push_back({ShopItemType::Prop, item.itemId, item.num});
}

void ActivityController::RefreshRedPoint() { ActivityManager::Instance().RefreshRedPointState(); }

// The id comes as text or as a number: "12" and 12 both open activity 12. Text that is no number,
// or an argument of another type, gives 0, and nothing opens. The same goes for a player who is
// still in the guide.
void ActivityController::OnShowSpecialActivity(const EventArg& argument) {
    const auto* const text = argument.As<std::string>();
    const auto* const number = argument.As<int>();
    const int id = text ? ParseNumber<int>(*text).value_or(0) : number ? *number : 0;
    if (id != 0 && NoviceGuideManager::IsGuideFinished())
        Core().UI().Show("LobbyActivityPanel", {shownActivityId = id});
}

// Reacts to a rise only. The gifts may be missing or closed, as the level can change at any time.
void ActivityController::OnUserLevelChanged(int level, int before) {
    if (level <= before) return;
    auto* const gifts =
        ActivityManager::Instance().GetActivity<NoviceGiftActivity>(int(EActivityType::NoviceGift));
    if (gifts && gifts->IsOpen()) gifts->OnNoviceGiftUpdate();
}
