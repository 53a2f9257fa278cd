#include "lobby/profile/observe_user_info.h"
#include "lobby/ports/legion.h"

namespace {
// The players of his side first.
void SortNotesList(BattleRecordsData& battle, const std::string& uid) {
    auto& players = battle.records;
    const auto own =
        std::find_if(players.begin(), players.end(), [&](const auto& p) { return p.uid == uid; });
    if (own == players.end()) return;
    std::stable_partition(players.begin(), players.end(),
                          [camp = own->camp](const auto& player) { return player.camp == camp; });
}
}   // namespace

std::string UserBaseInfoData::legionTitleName() const {
    return Ports::LegionMemberItemDataMgr::MemberName(legionTitle);
}

Ref<UserSundryData> ObserveUserInfoMgr::FindUserSundryData(const std::string& uid) const {
    const auto known = userInfoDict_.find(uid);
    return known == userInfoDict_.end() ? nullptr : known->second;
}
Ref<UserBaseInfoData> ObserveUserInfoMgr::FindUserBaseInfoData(const std::string& uid) const {
    const auto known = FindUserSundryData(uid);
    return known ? known->baseData : nullptr;
}
void ObserveUserInfoMgr::AddUserSundryData(const Ref<UserSundryData>& data) {
    if (data) userInfoDict_[data->baseData->uid] = data;
}

bool ObserveUserInfoMgr::AddBattleRecordSetdata(const BattleRecordBook& page) {
    if (!curData) return false;
    Ref<BattleRecordBook>& book = curData->battleRecordBook;
    const bool anew = !book || page.pageId == 1;
    if (anew) book = make<BattleRecordBook>();
    book->recordsNum = page.recordsNum;
    book->pageId = page.pageId;
    auto& known = book->recordsList;
    for (const auto& battle : page.recordsList) {
        const auto same = [&](const auto& other) { return other->startTime == battle->startTime; };
        if (!battle || std::any_of(known.begin(), known.end(), same)) continue;
        SortNotesList(*battle, UID());
        known.push_back(battle);
    }
    std::stable_sort(known.begin(), known.end(),
                     [](const auto& a, const auto& b) { return a->startTime > b->startTime; });
    return anew;
}

void ObserveUserInfoMgr::OnUnload() {
    userInfoDict_.clear();
    Clear();
}
