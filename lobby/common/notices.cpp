/*
 * Fills the notice board and finds out which parts are unread by comparing checksums.
 * InitNoticeData() rebuilds the list from the server's answer and adds what the device has stored;
 * GetNoticeContentData() later completes a part with its download, stores it and thereby marks it
 * as read. Both update the red point, which is announced by an event. The storage keys contain the
 * player's UID, so the player must be known before the list is filled.
 */
#include "lobby/common/notices.h"
#include "core/app/user_info_manager.h"
#include "core/assets/prefs_data_manager.h"
#include "core/events/ui_event_manager.h"
#include "engine/text/told_text.h"
#include "lobby/activities/events.h"
#include "lobby/login/messages.h"
#include "lobby/players/summoner_mgr.h"
#include "net/receivers.h"
#include "protocol/messages/notices.h"
#include "protocol/messages/server_config.h"

using namespace GameMsg;
using Item = NoticeMgr::NoticeItemData;

namespace {
// The key under which the device stores a part for the player.
std::string KeyOf(const Item& item) { return item.name + UserInfoManager::Instance().UID.Value(); }

// Without a UID, the item keeps its default values and only an error is logged.
void GetLocalNoticeInfo(Item& item) {
    if (UserInfoManager::Instance().UID.Value().empty())
        return GameLogging::Error("Can't tell which notices were read: the local player is unknown");
    // For a part named News and the UID 42, the title is stored under News42title.
    const std::string key = KeyOf(item);
    item.content = PrefsDataManager::ReadString(key + "content");
    item.title = PrefsDataManager::ReadString(key + "title");
    item.localMD5 = PrefsDataManager::ReadString(key + "localMD5");
    item.type = PrefsDataManager::ReadInt(key + "type", Item::Text);
    item.buttonName = PrefsDataManager::ReadString(key + "buttonName");
    item.skipId = PrefsDataManager::ReadString(key + "skipId");
}

// Writes the fields that GetLocalNoticeInfo() reads, under the same keys; a new field has to be
// added to both. The server's md5 isn't stored, as it has to come from the server to reveal a
// change.
void SetLocalNoticeInfo(const Item& item) {
    const std::string key = KeyOf(item);
    PrefsDataManager::WriteData(key + "content", item.content);
    PrefsDataManager::WriteData(key + "title", item.title);
    PrefsDataManager::WriteData(key + "localMD5", item.localMD5);
    PrefsDataManager::WriteData(key + "type", item.type);
    PrefsDataManager::WriteData(key + "buttonName", item.buttonName);
    PrefsDataManager::WriteData(key + "skipId", item.skipId);
}

void OnNotice(const NoticeDownloadResponse& answer) {
    GameLogging::Info("Received notice {0}: {1}", answer.Notice.Id, answer.Notice.Name);
    if (answer.HasNotice) NoticeMgr::Instance().GetNoticeContentData(answer);
}

constexpr Receiver receivers[] = {Receive<NoticeDownloadResponse>().Call<OnNotice>()};
}   // namespace

std::span<const Receiver> NoticesReceivers() { return receivers; }

const Item* NoticeMgr::Item(int index) const {
    return 0 <= index && index < NoticeCount() ? &noticeItem_[index] : nullptr;
}

void NoticeMgr::InitNoticeData(const QueryServerConfigResponse& answer) {
    noticeItem_.clear();
    for (const auto& part : answer.NoticeParts) {
        noticeItem_.push_back({.id = part.Id, .name = ToldText(*part.Name), .md5 = *part.Md5});
        // Comes after the name is set, since the name is part of the key.
        GetLocalNoticeInfo(noticeItem_.back());
    }
    // Parts with equal ids keep the server's order.
    std::stable_sort(noticeItem_.begin(), noticeItem_.end(),
                     [](const auto& a, const auto& b) { return a.id < b.id; });
    SetNoticeRedPoint();
}

void NoticeMgr::SetNoticeRedPoint() {
    // For an empty list all_of gives true, so an empty board has no red point.
    isRedPoint_ = !std::all_of(noticeItem_.begin(), noticeItem_.end(), std::mem_fn(&NoticeItemData::IsRead));
    Raise(LobbyEvent::SHOW_MAIN_PANEL_REDIMAGE, isRedPoint_);
}

void NoticeMgr::GetNoticeContentData(const NoticeDownloadResponse& answer) {
    const auto& notice = answer.Notice;
    const auto item = std::find_if(noticeItem_.begin(), noticeItem_.end(),
                                   [&](const auto& entry) { return entry.id == notice.Id; });
    if (item == noticeItem_.end())
        return GameLogging::Info("Ignoring notice {0}: the lobby didn't list it", notice.Id);
    item->title = ToldText(*notice.Title);
    item->content = ToldText(*notice.Content);
    item->type = notice.Type;
    item->buttonName = *notice.ButtonName;
    item->skipId = *notice.SkipId;
    item->bucketName = *notice.BucketName;
    // Equal checksums make IsRead() true. Both come from the download, whose contents may be newer
    // than the list.
    item->md5 = item->localMD5 = *notice.Md5;
    NoticeItemData shown = *item;   // listeners may cause the board to be refilled
    // Stored before the events are raised, so a listener that has the list refilled gets the new
    // contents from the device.
    SetLocalNoticeInfo(shown);
    SetNoticeRedPoint();
    Raise(LobbyEvent::SHOW_NOTICE_CONTENT_DATA, EventArg::Record(shown));
}

void NoticeMgr::Clear() {
    noticeItem_.clear();
    isRedPoint_ = false;
}
