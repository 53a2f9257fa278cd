#include "lobby/friends/partners_mgr.h"

int PartnersMgr::FocusPerson::CoolDown(int seconds, std::int64_t start) {
    return seconds + Clocks::Client().Left(start) / 1000;
}
PartnerData& PartnersMgr::CreateHelper(PartnerList& list, const std::string& uid) {
    const auto known = std::ranges::find(list, uid, [](const auto& partner) { return partner->Uid; });
    if (known != list.end()) return **known;
    PartnerData& added = *list.emplace_back(make<PartnerData>());
    added.Uid = uid;
    return added;
}
void PartnersMgr::OnUnload() {
    GameFriend.Clear();
    FocusPerson = {};
    FocusRankList.clear();
}
