/*
 * Keeps the data of observed players by uid and collects the pages of the current player's battle
 * records into one book. Both lookups return null for an unknown uid.
 */
#include "lobby/profile/observe_user_info.h"
#include "lobby/legion/legion_tables.h"

std::string UserBaseInfoData::legionTitleName() const {
    return LegionMemberItemDataMgr::MemberName(legionTitle);
}

Ref<UserSundryData> ObserveUserInfoMgr::FindUserSundryData(const std::string& uid) const {
    const auto found = userInfoDict_.find(uid);
    return found == userInfoDict_.end() ? nullptr : found->second;
}

Ref<UserBaseInfoData> ObserveUserInfoMgr::FindUserBaseInfoData(const std::string& uid) const {
    const auto data = FindUserSundryData(uid);
    return data ? data->baseData : nullptr;
}

void ObserveUserInfoMgr::AddUserSundryData(const Ref<UserSundryData>& data) {
    // Data for a known uid replaces the earlier entry. The uid is the key, so baseData must be set
    // before the call.
    if (data) userInfoDict_[data->baseData->uid] = data;
}

// Returns true if the page started a new book, and false if it was added to the present one or no
// player is current.
bool ObserveUserInfoMgr::AddBattleRecordSetdata(const BattleRecordBook& page) {
    if (!curData) return false;
    Ref<BattleRecordBook>& book = curData->battleRecordBook;
    // Page 1 starts over, so reloading drops the records gathered before.
    const bool isNewBook = !book || page.pageId == 1;
    if (isNewBook) book = make<BattleRecordBook>();
    book->recordsNum = page.recordsNum;
    book->pageId = page.pageId;
    auto& records = book->recordsList;
    for (const auto& battle : page.recordsList) {
        const auto same = [&](const auto& other) { return other->startTime == battle->startTime; };
        // The null test must come first, as the comparison reads the battle. Pages can overlap:
        // start times 300, 200 and then 200, 100 give 300, 200, 100.
        if (!battle || std::any_of(records.begin(), records.end(), same)) continue;
        battle->MoveSideToFront(UID());
        records.push_back(battle);
    }
    // Newest first, whatever order the pages arrive in.
    std::stable_sort(records.begin(), records.end(),
                     [](const auto& a, const auto& b) { return a->startTime > b->startTime; });
    return isNewBook;
}

void ObserveUserInfoMgr::OnUnload() {
    userInfoDict_.clear();
    Clear();
}
