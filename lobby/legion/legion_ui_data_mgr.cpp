/*
 * Holds what the client knows about the player's own legion, its members and the legions open to
 * join, and derives sorted lists, counts and red points from it. Answers from the lobby fill the
 * public fields; whoever changes the member list then calls OnMembersChanged, and whoever changes
 * data behind a red point calls RefreshRedImageTag, since neither is noticed automatically. Leave
 * drops what belongs to one legion, and Clear also drops the search, sorting and invitation state.
 */
#include "lobby/legion/legion_ui_data_mgr.h"
#include "base/game_time.h"
#include "core/app/user_info_manager.h"
#include "core/settings/lobby_timer_format.h"
#include "engine/text/localization.h"
#include "lobby/activities/activity_dates.h"
#include "lobby/legion/legion_requests.h"
#include "protocol/limits.h"
#include "protocol/messages/legions.h"

using SortField = EMemberListSortField;
using SortType = EMemberListSortType;
using Member = Ref<LegionMemberListItemData>;
using namespace GameMsg;

namespace {
bool IsMe(const Member& member) { return member->PlayerUID == UserInfoManager::Instance().RoleId; }
// Compares instead of subtracting, so that large 64-bit values can't overflow.
int Compare(std::int64_t a, std::int64_t b) { return a < b ? -1 : a > b; }

// Negative if x comes before y.
int Order(const Member& x, const Member& y, SortField field, int down) {
    // With down = 1, ranks run from the smallest JobType and the activity fields from the largest
    // value: for 50 against 30, Compare(30, 50) is -1, so 50 comes first. With down = -1 the sign
    // flips.
    switch (field) {
    case SortField::def: return down * Compare(int(x->JobType), int(y->JobType));
    case SortField::DonRank: return down * Compare(y->DonRank, x->DonRank);
    case SortField::WeekActive: return down * Compare(y->thisWeekActiveness, x->thisWeekActiveness);
    case SortField::TotalActive: return down * Compare(y->totalActiveness, x->totalActiveness);
    case SortField::LastWeekActive:
        if (const int more = Compare(y->lastWeekActiveness, x->lastWeekActiveness)) return down * more;
        // Equal activity is settled by uid, so this order doesn't depend on that of the source
        // list.
        return down * x->PlayerUID.compare(y->PlayerUID);
    case SortField::OnLineState: break;
    }
    if (IsMe(x) != IsMe(y)) return IsMe(x) ? -1 : 1;   // the player comes first in both directions
    if (x->IsOffline() != y->IsOffline()) return down * (x->IsOffline() ? 1 : -1);
    // Both are offline here, as the line above has dealt with mixed pairs. Going down, the latest
    // logout comes first.
    if (x->IsOffline()) return down * Compare(y->summonerInfo->LastLogout, x->summonerInfo->LastLogout);
    if (x->OnlineState != y->OnlineState) return down * Compare(int(x->OnlineState), int(y->OnlineState));
    // Not multiplied by down: among members in the same online state, the more active one comes
    // first in both directions.
    if (const int more = Compare(y->totalActiveness, x->totalActiveness)) return more;
    return down * Compare(int(x->JobType), int(y->JobType));
}
}   // namespace

// ---- The player's own legion

void LegionUIDataMgr::InitMyLegionInfoData(const LegionQueryMyLegionInfoResponse& answer) {
    IsInLegion = true;
    myLegionInfoData.Init(answer);
    myMemberInfoData.Init(answer);
    ApplyNew.SetValue(answer.LegionInfo.Applynew);
    // Comes last because it reads the legion, the member data and ApplyNew set above.
    RefreshRedImageTag();
}

void LegionUIDataMgr::Leave() {
    IsInLegion = false;
    myLegionInfoData = {};
    myMemberInfoData.Clear();
    lstLegionMemberListItemData.clear();
    others_.clear();
    lstLegionRequireListItemData.clear();
    lstLegionLogData.clear();
    lstLegionLuckyMoneyInfosInHistory.clear();
    lstLegionLuckyMoneyShowReadyToGet.clear();
    store = {};
    // Needed after the list is emptied: it sets both member counts to 0 and makes GetMemberList
    // rebuild its cached list, which still holds the old members.
    OnMembersChanged();
    ApplyNew.SetValue(0);
    RefreshRedImageTag();
}

std::string LegionUIDataMgr::GetRecordShareString() const {
    const LegionInfoData& legion = myLegionInfoData;
    return LocalText("Legion.Share.ToPubChat.InfoString", legion.LegionName, legion.DonRankName()) +
           " <Custom><LegionId>" + legion.LegionId + "</LegionId></Custom>";
}

// ---- Legions to join

void LegionUIDataMgr::SetApplied(const std::string& legionId, bool applied) {
    // Removing first keeps the id from being listed twice when an application is reported again.
    std::erase(lstMyApplyLegionListItemData, legionId);
    if (applied) lstMyApplyLegionListItemData.push_back(legionId);
    for (LegionListItemData& row : lstLegionListItemData)
        if (row.LegionId == legionId) row.isApply = applied;
}

void LegionUIDataMgr::BeginPages(LegionPages::Kind kind, std::string search) {
    // Replaces the whole state, so that no offset or end mark of an earlier search carries over.
    pages_[kind] = {std::move(search)};
}

// Returns false if there is nothing more to load. The offset is only read here, so a second call
// before it moves on asks for the same page again.
bool LegionUIDataMgr::QueryPage(LegionPages::Kind kind) {
    const LegionPages& pages = pages_[kind];
    if (!pages.HasMoreItem) return false;
    constexpr int count = 10, countFormed = 15;
    const auto ask = [&](auto request) {
        request.Offset = pages.offset;
        // Only the unfiltered list of formed legions uses pages of 15; searches and the list of
        // legions in preparation use 10.
        request.Count = kind == LegionPages::Formed && pages.search.empty() ? countFormed : count;
        // Only requests with a Name take the search text and type. The cast needs the values of
        // Kind to match those of LegionType.
        if constexpr (requires { request.Name; }) {
            request.Name = pages.search;
            request.Type = LegionType(kind);
        }
        LegionRequests::AskInTurn(request);
    };
    if (!pages.search.empty())
        ask(LegionSearchLegionsByNameRequest());
    else if (kind == LegionPages::Formed)
        ask(LegionQueryNormalLegionListRequest());
    else
        ask(LegionQueryPrepLegionListRequest());
    return true;
}

// ---- Members

void LegionUIDataMgr::OnMembersChanged() {
    sortedBy_.reset();
    const Members& members = lstLegionMemberListItemData;
    QueryMemTotalNum = int(members.size());
    QueryMemOnlineNum =
        int(std::ranges::count_if(members, [](const Member& member) { return !member->IsOffline(); }));
    // An empty list may just mean that QueryMembers is waiting for its answer, so the last known
    // count is kept.
    if (!members.empty()) myLegionInfoData.CountNow = QueryMemTotalNum;
}

const LegionUIDataMgr::Members& LegionUIDataMgr::GetMemberList(SortField field, SortType type) {
    // The cache is keyed by field and direction only; changed members show up after
    // OnMembersChanged. The returned reference is to a shared list that the next different sorting
    // overwrites.
    if (sortedBy_ == std::pair(field, type)) return sorted_;
    sorted_.clear();
    // Sorting by last week's activity also filters: members below minWeeklyActivity are left out.
    // Other fields list everyone.
    for (const Member& member : lstLegionMemberListItemData)
        if (field != SortField::LastWeekActive || member->lastWeekActiveness >= minWeeklyActivity)
            sorted_.push_back(member);
    const int down = type == SortType::Down ? 1 : -1;
    std::ranges::stable_sort(sorted_,
                             [&](const Member& x, const Member& y) { return Order(x, y, field, down) < 0; });
    sortedBy_ = {field, type};
    return sorted_;
}

const LegionUIDataMgr::Members& LegionUIDataMgr::GetMemberListNotIncludeMine() {
    std::unordered_map<std::string, int> places;   // where the members stand so far, by uid
    // Must run before others_ is cleared, as the old order is read from it. The first member gets
    // place 0, the next 1, and so on.
    if (isLockOrder)
        for (const Member& member : others_) places.emplace(member->PlayerUID, int(places.size()));
    others_.clear();
    if (!IsInLegion) return others_;
    std::ranges::copy_if(lstLegionMemberListItemData, std::back_inserter(others_),
                         [](const Member& member) { return !IsMe(member); });
    const auto place = [&](const Member& member) {
        const auto found = member->IsOffline() ? places.end() : places.find(member->PlayerUID);
        // Online members come first, as false sorts before true. Offline ones follow by latest
        // logout, hence the minus sign. With the order locked, online members keep their places:
        // after B, A and an offline C (0, 1, 2), C coming online stays third. Members not listed
        // before get the largest int and follow them, by state and uid. Unlocked, that applies to
        // all who are online.
        return std::tuple(member->IsOffline(), member->IsOffline() ? -member->summonerInfo->LastLogout : 0,
                          found == places.end() ? std::numeric_limits<int>::max() : found->second,
                          member->OnlineState, std::string_view(member->PlayerUID));
    };
    std::ranges::stable_sort(others_, {}, place);
    return others_;
}

Member LegionUIDataMgr::GetMyLegionMember(const std::string& uid) const {
    const Members& members = lstLegionMemberListItemData;
    const auto found =
        std::ranges::find(members, uid, [](const Member& member) { return member->PlayerUID; });
    return found == members.end() ? nullptr : *found;
}

Ref<LegionLuckyMoneyInfoData> LegionUIDataMgr::FindLuckyMoney(const std::string& redId) const {
    for (const auto& envelope : lstLegionLuckyMoneyInfosInHistory)
        if (envelope->RedId == redId) return envelope;
    return nullptr;
}

// ---- Red points

void LegionUIDataMgr::RefreshRedImageTag() {
    using Tag = LegionRedImageType;
    // Built from zero each time, so a reason that no longer holds loses its flag. Legions that
    // aren't formed show none.
    int tag = 0;
    if (myLegionInfoData.Type == LegionType::Formed) {
        if (myMemberInfoData.HasLeaderRights())
            tag = (IsCanLevelUp() ? Tag::LevelUp : 0) | (ApplyNew.Value() > 0 ? Tag::ApplyNew : 0);
        // One flag stands for three reasons, so it stays set until sign-in, rewards and envelopes
        // are all dealt with.
        if (!IsHasSignIn() || IsHaveReward() || IsHaveLuckyMoneyRedPoint()) tag |= Tag::SignIn;
    }
    LegionRedImageTag.SetValue(tag);
}

bool LegionUIDataMgr::IsCanLevelUp() const {
    LegionItemDataMgr& levels = LegionItemDataMgr::Instance();
    const LegionInfoData& legion = myLegionInfoData;
    const LegionItemData* const now = levels.GetLegionItemById(legion.LegionLevel);
    const LegionItemData* const next = levels.GetLegionItemById(legion.LegionLevel + 1);
    // The activity goal is in the current level's row but the price in the next one's: at level 3,
    // maxActive of row 3 and upgradeEMoney of row 4. Reaching either value exactly is enough. At
    // the top level next is null, so the answer is false.
    return now && next && legion.LegionEMoney >= next->upgradeEMoney && legion.TotalActive >= now->maxActive;
}

bool LegionUIDataMgr::IsHasSignIn() const {
    if (myLegionInfoData.IsBeingResponse) return true;
    // Compares dates, so a sign-in lapses by itself the next day; the red point follows at the
    // next refresh.
    return myMemberInfoData.SignInTime == ActivityHelper::Today();
}

bool LegionUIDataMgr::IsHaveReward() const {
    return !myLegionInfoData.IsBeingResponse && myLegionInfoData.myLegionWelfareListItemData.HasReward();
}

bool LegionUIDataMgr::IsHaveLuckyMoneyRedPoint() const {
    return myMemberInfoData.NewRedOpenNum > 0 || myMemberInfoData.RedEnvelopRedNum > 0;
}

void LegionUIDataMgr::ClearLuckyMoneyRedPoint() {
    myMemberInfoData.NewRedOpenNum = myMemberInfoData.RedEnvelopRedNum = 0;
    // The flag may stay set, as a missing sign-in or a waiting reward also raises it.
    RefreshRedImageTag();
}

void LegionUIDataMgr::Clear() {
    Leave();
    lstLegionListItemData.clear();
    lstLegionPrepareListItemData.clear();
    lstMyApplyLegionListItemData.clear();
    // A page state left over would make the next QueryPage go on from the old offset.
    for (LegionPages& pages : pages_) pages = {};
    MemberListSortField.SetValue(SortField::OnLineState);
    MemberListSortType.SetValue(SortType::Down);
    // Dropped so that a later answer can't call back into a screen from before the reset.
    fnChangeNameCallback = fnLegionInfoCallback = nullptr;
    recordInviteLegionId.clear();
    recordInviteRoleId.clear();
    isLockOrder = allHistoryQueryDone = false;
}
