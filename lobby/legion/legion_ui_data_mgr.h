#pragma once
#include "base/singleton.h"
#include "lobby/legion/legion_data.h"
#include "lobby/legion/lucky_money.h"
#include <functional>

namespace GameMsg {
struct LegionQueryMyLegionInfoResponse;
struct LegionQueryNormalLegionListResponse;
}   // namespace GameMsg

enum class EMemberListSortField : int { def, DonRank, WeekActive, TotalActive, OnLineState, LastWeekActive };
// Down: the highest rank, the highest activity or those online come first.
enum class EMemberListSortType : int { Up, Down };

// A list of legions, loaded from the lobby page by page.
struct LegionPages {
    enum Kind : int { Founding, Formed };   // numbered as in messages

    std::string search;   // part of the name to look for; empty: all legions
    int offset = 0;       // start of the next page, as counted by the lobby
    bool HasMoreItem = true;
    bool operator==(const LegionPages&) const = default;
};

// Everything the client knows about legions: the player's own, its members, and those the player could join.
class LegionUIDataMgr : public TDataSingleton<LegionUIDataMgr>, public IClear {
public:
    using Members = std::vector<Ref<LegionMemberListItemData>>;

    bool IsInLegion = false;   // also while the legion is being founded
    LegionInfoData myLegionInfoData;
    MemberInfoData myMemberInfoData;
    bool IsFormed() const { return IsInLegion && !myLegionInfoData.IsBeingResponse; }
    void InitMyLegionInfoData(const GameMsg::LegionQueryMyLegionInfoResponse& answer);
    void Leave();                               // the player isn't in a legion anymore
    std::string GetRecordShareString() const;   // a call for members, with a link to the legion

    // Each is called once: after the legion's new name is accepted, and with the next data of the legion.
    std::function<void()> fnChangeNameCallback, fnLegionInfoCallback;

    // ---- Legions to join: first those that the player has applied to, then the others in the lobby's order.
    std::vector<LegionListItemData> lstLegionListItemData;
    std::vector<LegionPrepareListItemData> lstLegionPrepareListItemData;
    std::vector<std::string> lstMyApplyLegionListItemData;   // ids of those the player has applied to
    void SetApplied(const std::string& legionId, bool applied);
    void BeginPages(LegionPages::Kind kind, std::string search = {});
    bool QueryPage(LegionPages::Kind kind);   // requests the next page; false if there is none
    const LegionPages& Pages(LegionPages::Kind kind) const { return pages_[kind]; }
    // Takes the response to `page`; the next one begins at `next`. False if it is outdated.
    template <class Rows>
    bool OnPage(LegionPages::Kind kind, const LegionPages& page, const Rows& rows, int next,
                bool more = true);

    // ---- Members of the player's legion
    Members lstLegionMemberListItemData;
    int QueryMemTotalNum = 0, QueryMemOnlineNum = 0;
    TSimpleNotifierEnum<EMemberListSortField> MemberListSortField{EMemberListSortField::OnLineState};
    TSimpleNotifierEnum<EMemberListSortType> MemberListSortType{EMemberListSortType::Down};
    bool isLockOrder = false;   // members who are online keep their places in the list of the others

    // Sorts the members; by last week's activity, only those who reach the minimum are listed. Valid until
    // the next change.
    const Members& GetMemberList(EMemberListSortField field, EMemberListSortType type);

    const Members& GetMemberList() {
        return GetMemberList(MemberListSortField.Value(), MemberListSortType.Value());
    }

    const Members& GetMemberListNotIncludeMine();            // those online first
    const Members& ShownOthers() const { return others_; }   // the last result of GetMemberListNotIncludeMine
    Ref<LegionMemberListItemData> GetMyLegionMember(const std::string& uid) const;   // null if not a member
    void OnMembersChanged();   // updates the counts, and has the members sorted again when needed

    std::vector<LegionRequireListItemData> lstLegionRequireListItemData;   // players who have applied to join
    std::vector<LegionLogData> lstLegionLogData;

    // ---- What members get
    struct {
        std::int64_t nextRefreshTime = 0;   // when the goods change, in seconds of lobby time
        int activeRefreshCount = 0;         // how often the player has paid for new goods today
        std::vector<LegionStoreData> goods;
    } store;
    bool allHistoryQueryDone = false;   // there are no older envelopes to load
    std::vector<Ref<LegionLuckyMoneyInfoData>> lstLegionLuckyMoneyInfosInHistory,
        lstLegionLuckyMoneyShowReadyToGet;   // the second list: those not opened yet, newest last
    Ref<LegionLuckyMoneyInfoData> FindLuckyMoney(const std::string& redId) const;   // searches the history

    // The legion whose card is about to open, and who invited the player into it.
    std::string recordInviteLegionId, recordInviteRoleId;

    // ---- Red points: LegionRedImageType
    TSimpleNotifier<int> LegionRedImageTag, ApplyNew;   // ApplyNew: number of applicants
    void RefreshRedImageTag();
    bool IsCanLevelUp() const;
    bool IsHasSignIn() const;   // today; also true during the founding, as there is no sign-in yet
    bool IsHaveReward() const;
    bool IsHaveLuckyMoneyRedPoint() const;
    void ClearLuckyMoneyRedPoint();

    void Clear() override;

protected:
    void OnLoad() override { Clear(); }
    void OnUnload() override { Clear(); }

private:
    LegionPages pages_[2];
    Members sorted_, others_;
    std::optional<std::pair<EMemberListSortField, EMemberListSortType>> sortedBy_;
};

template <class Rows>
bool LegionUIDataMgr::OnPage(LegionPages::Kind kind, const LegionPages& page, const Rows& rows, int next,
                             bool more) {
    const auto add = [&](auto& list) {
        const auto isNew = [&](const std::string& id) {
            return std::ranges::none_of(list, [&](const LegionRowData& row) { return row.LegionId == id; });
        };
        std::size_t sizeBefore = list.size();
        for (const auto& row : rows) {
            if (!isNew(*row.Id)) continue;
            if constexpr (requires { row.ReqLadderLevel; })
                list.emplace_back(row, std::ranges::count(lstMyApplyLegionListItemData, *row.Id) > 0);
            else
                list.emplace_back(row);
        }
        return list.size() > sizeBefore;
    };
    LegionPages& pages = pages_[kind];
    if (page != pages) return false;
    const bool first = pages.offset == 0 && (kind == LegionPages::Founding || !pages.search.empty());
    if (first) {
        if (kind == LegionPages::Formed)
            lstLegionListItemData.clear();
        else
            lstLegionPrepareListItemData.clear();
    }
    pages.offset = next;
    pages.HasMoreItem = more && !rows.empty();
    bool added;
    if constexpr (requires { rows[0].ReqLadderLevel; })
        added = add(lstLegionListItemData);
    else
        added = add(lstLegionPrepareListItemData);
    if (!added) QueryPage(kind);   // all of them are listed already: load the next page
    return true;
}
