/*
 * Keeps the broadcasts waiting for the screen, the player's ban and switch, and the history for
 * the chat. A broadcast is queued by type, taken out by GetBroadMsg when its turn comes, and
 * stored by AddWorldChannelBroad. The ban is a copy of a prop status: OnLoad subscribes to the
 * events that set, change and delete it, and IsBanned then only compares times.
 */
#include "lobby/main/broadcasts/broadcast_mgr.h"
#include "base/game_time.h"
#include "base/numbers.h"
#include "core/events/ui_event_manager.h"
#include "core/settings/lobby_timer_format.h"
#include "core/settings/setting_mgr.h"
#include "engine/text/localization.h"
#include "lobby/items/prop_manager.h"
#include "lobby/items/prop_status.h"
#include "lobby/main/events.h"
#include "lobby/profile/heads.h"
#include "lobby/role/events.h"

void BroadcastMgr::OnLoad() {
    ListenTo<&BroadcastMgr::CheckBannedTimeFromPropStatus>(listening_, this,
                                                           LobbyEvent::PROP_STATUS_INIT_ITEM);
    ListenTo<&BroadcastMgr::OnUpsertPropStatus>(listening_, this, LobbyEvent::PROP_STATUS_UPSERT_ITEM);
    ListenTo<&BroadcastMgr::OnDeletePropStatus>(listening_, this, LobbyEvent::PROP_STATUS_DELETE_ITEM);
}

void BroadcastMgr::Clear() {
    broadcasts_.clear();
    bannedTime_ = 0;
    remainingShows_ = 0;
    lsNormalBroadDes.clear();
}

// Leaves an emptied queue in the map, so HasType stays true until RemoveBroadData.
Ref<Content> BroadcastMgr::GetBroadMsg(BroadcastType type) {
    const auto queue = broadcasts_.find(type);
    if (queue == broadcasts_.end() || queue->second.empty()) return nullptr;
    const Ref<Content> first = queue->second.front();
    queue->second.pop_front();
    return first;
}

void BroadcastMgr::GetLobbyBroadCastItems() {
    // GetBroadMsg shortens the queues but leaves the map alone, so the loop can go on. With World
    // holding a and b, and Prop holding c, a and c move and b keeps waiting.
    for (const auto& [type, queue] : broadcasts_)
        if (const Ref<Content> first = GetBroadMsg(type); first && type != BroadcastType::Normal)
            BroadcastWorldChannelMgr::Instance().AddWorldChannelBroad(first);
}

bool BroadcastMgr::IsBanned() const { return bannedTime_ >= Clocks::Lobby().Now(); }

std::string BroadcastMgr::BannedHint() const {
    const DateTime end = LobbyTimerFormat::ConvertToServerDateTime(bannedTime_ / 1000);
    return LocalText("Lobby_SendBroadCastBannedHint", LobbyTimerFormat::SetFriendToDateTime(end));
}

void BroadcastMgr::CheckBannedTimeFromPropStatus() {
    const auto ban = PropStatusManager::Instance().GetPropStatusByType(PropStatusType::BroadcastBan);
    // timeBar is in seconds, the ban in milliseconds; widening first keeps 1,700,000,060 * 1000
    // from overflowing 32 bits.
    bannedTime_ = ban ? std::int64_t(ban->timeBar) * 1000 : 0;
}

void BroadcastMgr::OnUpsertPropStatus(int type) {
    if (type == PropStatusType::BroadcastBan) CheckBannedTimeFromPropStatus();
}

void BroadcastMgr::OnDeletePropStatus(int type) {
    // The event alone ends the ban, without asking PropStatusManager again.
    if (type == PropStatusType::BroadcastBan) bannedTime_ = 0;
}

static auto& BroadcastSetting() { return SettingMgr::Instance().CurrentSetting().BroadCastState; }

bool BroadcastMgr::IsSwitch() const { return !BroadcastSetting().Value(); }

void BroadcastMgr::SetSwitch(bool off) {
    // The setting means shown, the switch means off: SetSwitch(true) stores false, and IsSwitch()
    // then returns true.
    BroadcastSetting().SetValue(!off);
    Raise(off ? LobbyEvent::LOBBY_OPEN_BROADCAST_PANEL : LobbyEvent::LOBBY_REFRESH_BROADCAST_VIEW);
}

void BroadcastWorldChannelMgr::AddWorldChannelBroad(const Ref<Content>& broadcast) {
    if (std::find(history_.begin(), history_.end(), broadcast) == history_.end()) {
        history_.push_back(broadcast);
        // Entries come one at a time, so this finds 301 of them, removes 300 and leaves the one
        // just added.
        if (history_.size() > maxMessages) history_.erase(history_.begin(), history_.begin() + maxMessages);
    }
    Raise(LobbyEvent::LOBBY_ADD_ROLEID);
}

int BroadcastWorldChannelMgr::IsHaveBroadCastItem() {
    return PropManager::Instance().GetPropCountByItemId(PropManager::BroadcastItemId);
}

std::string BroadcastHelpTools::SetHeadPath(int head) {
    const UserHeadData* const found = UserHeadDataMgr::Instance().GetUserHeadData(head);
    return found ? found->headPath : "";
}

std::string BroadcastHelpTools::SetHeadBoxPath(int box) {
    const UserHeadBoxData* const found = UserHeadBoxDataMgr::Instance().GetUserHeadBoxData(box);
    return found ? found->headBoxPath : "";
}

std::string BroadcastHelpTools::GetBroadcastTypeName(BroadcastType type) {
    const bool isSystem = type == BroadcastType::World || type == BroadcastType::Group;
    return isSystem ? LocalText("BoardTypeName_System") : "";
}

std::vector<int> BroadcastHelpTools::GetPlayData(const std::string& text) {
    std::vector<int> numbers;
    // Parts that are empty or no number are skipped, which moves the later ones forward: "1::x:3"
    // gives {1, 3}.
    for (const std::string& part : SplitNonEmpty(text, ":"))
        if (const auto number = ParseNumber<int>(part)) numbers.push_back(*number);
    return numbers;
}
