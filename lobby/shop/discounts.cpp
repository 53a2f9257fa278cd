/*
 * Keeps the dates of the discount sale and whether its red point is still to be shown. SetDays
 * takes the days from the lobby and announces the change; the red point is remembered in the
 * stored preferences.
 */
#include "lobby/shop/discounts.h"
#include "core/app/user_info_manager.h"
#include "core/assets/prefs_data_manager.h"
#include "core/events/ui_event_manager.h"
#include "core/settings/time_helper.h"
#include "lobby/activities/activity_dates.h"
#include "lobby/shop/events.h"

void DiscountActivityManager::SetDays(int first, int last) {
    hasDates_ = true;
    start_ = ActivityHelper::ConvertToDateTime(first);
    end_ = ActivityHelper::ConvertToDateTime(last);
    // The key contains the user and start_, so start_ must be set first; a sale with another start
    // day shows the point again.
    isRedPoint_ = PrefsDataManager::ReadBool(RedPointKey(), true);
    Raise(LobbyEvent::LOBBY_DISCOUNT_SHOP);
}

bool DiscountActivityManager::CheckActivityState() const {
    const DateTime now = TimeHelper::LobbyNow();
    return hasDates_ && start_ <= now && now <= end_;
}

std::string DiscountActivityManager::RedPointKey() const {
    return "DiscountRed" + UserInfoManager::Instance().UID.Value() + start_.ToString("yyyyMMdd");
}

void DiscountActivityManager::SetRedPoint() {
    PrefsDataManager::WriteData(RedPointKey(), false);
    isRedPoint_ = false;
}

void DiscountActivityManager::Clear() {
    Coupon = CurCouponUseCount = 0;
    GetAllStoreItem.clear();
}
