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
// Down: the highest rank, the most, who is there come first.
enum class EMemberListSortType : int { Up, Down };

// A list of legions of which the lobby tells a page at a time.
struct LegionPages {
    enum Kind : int { Founding, Formed };   // which legions, as messages number them

    std::string search;   // only those with this in their names; empty: all
    int offset = 0;       // where the next page begins, as the lobby counts
    bool HasMoreItem = true;
    bool operator==(const LegionPages&) const = default;
};

// All that the client knows of legions: the player's own, its members, and those that he could join.
class LegionUIDataMgr : public TDataSingleton<LegionUIDataMgr>, public IClear {
public:
    using Members = std::vector<Ref<LegionMemberListItemData>>;

    bool IsInLegion = false;   // also in one that is being founded
    LegionInfoData myLegionInfoData;
    MemberInfoData myMemberInfoData;
    bool IsFormed() const { return IsInLegion && !myLegionInfoData.IsBeingResponse; }
    void InitMyLegionInfoData(const GameMsg::LegionQueryMyLegionInfoResponse& answer);
    void Leave();                               // he is in none
    std::string GetRecordShareString() const;   // a call for members, with a link to the legion

    // Called once: when the legion has its new name, and with the next news of it.
    std::function<void()> fnChangeNameCallback, fnLegionInfoCallback;

    // ---- Legions that he could join: first those that he has asked, then the others as the lobby tells
    // them.
    std::vector<LegionListItemData> lstLegionListItemData;
    std::vector<LegionPrepareListItemData> lstLegionPrepareListItemData;
    std::vector<std::string> lstMyApplyLegionListItemData;   // the ids of those that he has asked
    void SetApplied(const std::string& legionId, bool applied);
    void BeginPages(LegionPages::Kind kind, std::string search = {});
    bool QueryPage(LegionPages::Kind kind);   // the next one; false: there is none
    const LegionPages& Pages(LegionPages::Kind kind) const { return pages_[kind]; }
    // The answer to that page, and where the next one begins. False: it isn't wanted any more.
    template <class Rows>
    bool OnPage(LegionPages::Kind kind, const LegionPages& asked, const Rows& told, int next,
                bool more = true);

    // ---- Members of his own
    Members lstLegionMemberListItemData;
    int QueryMemTotalNum = 0, QueryMemOnlineNum = 0;
    TSimpleNotifierEnum<EMemberListSortField> MemberListSortField{EMemberListSortField::OnLineState};
    TSimpleNotifierEnum<EMemberListSortType> MemberListSortType{EMemberListSortType::Down};
    bool isLockOrder = false;   // who is there stays in his place in the list of the others

    // The members in that order; by last week's activity only those who had enough. Good until the next
    // change.
    const Members& GetMemberList(EMemberListSortField field, EMemberListSortType type);
    const Members& GetMemberList() {
        return GetMemberList(MemberListSortField.Value(), MemberListSortType.Value());
    }
    const Members& GetMemberListNotIncludeMine();                                    // who is there first
    const Members& ShownOthers() const { return others_; }                           // as they were told last
    Ref<LegionMemberListItemData> GetMyLegionMember(const std::string& uid) const;   // none: he isn't in it
    void MembersChanged();   // counts them, and sorts them anew when they are asked for

    std::vector<LegionRequireListItemData> lstLegionRequireListItemData;   // who would like to come in
    std::vector<LegionLogData> lstLegionLogData;

    // ---- What members get
    struct {
        std::int64_t nextRefreshTime = 0;   // then there are other goods, in seconds of lobby time
        int activeRefreshCount = 0;         // how often the player has paid for some
        std::vector<LegionStoreData> goods;
    } store;
    bool allHistoryQueryDone = false;   // there are no older envelopes
    std::vector<Ref<LegionLuckyMoneyInfoData>> lstLegionLuckyMoneyInfosInHistory,
        lstLegionLuckyMoneyShowReadyToGet;   // the latter he hasn't opened; the newest is the last
    Ref<LegionLuckyMoneyInfoData> FindLuckyMoney(const std::string& redId) const;   // in the history

    // The legion of whose card the player is about to see, and who has asked him into it.
    std::string recordInviteLegionId, recordInviteRoleId;

    // ---- What there is to see: LegionRedImageType
    TSimpleNotifier<int> LegionRedImageTag, ApplyNew;   // ApplyNew: so many want to come in
    void RefreshRedImageTag();
    bool IsCanLevelUp() const;
    bool IsHasSignIn() const;   // today; where it is being founded nobody can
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
bool LegionUIDataMgr::OnPage(LegionPages::Kind kind, const LegionPages& asked, const Rows& told, int next,
                             bool more) {
    const auto add = [&](auto& list) {
        const auto isNew = [&](const std::string& id) {
            return std::ranges::none_of(list, [&](const LegionRowData& row) { return row.LegionId == id; });
        };
        std::size_t had = list.size();
        for (const auto& row : told) {
            if (!isNew(*row.Id)) continue;
            if constexpr (requires { row.ReqLadderLevel; })
                list.emplace_back(row, std::ranges::count(lstMyApplyLegionListItemData, *row.Id) > 0);
            else
                list.emplace_back(row);
        }
        return list.size() > had;
    };
    LegionPages& pages = pages_[kind];
    if (asked != pages) return false;
    const bool first = pages.offset == 0 && (kind == LegionPages::Founding || !pages.search.empty());
    if (first)
        kind == LegionPages::Formed ? lstLegionListItemData.clear() : lstLegionPrepareListItemData.clear();
    pages.offset = next;
    pages.HasMoreItem = more && !told.empty();
    bool added;
    if constexpr (requires { told[0].ReqLadderLevel; })
        added = add(lstLegionListItemData);
    else
        added = add(lstLegionPrepareListItemData);
    if (!added) QueryPage(kind);   // the player has seen all of them: on to the next
    return true;
}
