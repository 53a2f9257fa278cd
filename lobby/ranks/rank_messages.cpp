/*
 * Turns ranking responses from the server into rows kept by RankListUIDataMgr or
 * NameplatePointRankListItemDataMgr, then raises an event so that the screens redraw. Templates do
 * most of the work: the fields an entry type has decide at compile time which list it belongs to
 * and how its row is filled. Rows are stored before the event is raised, because listeners read
 * them from the managers. Responses about great players, or about the ladder rank of a given
 * player, are only passed on as events.
 */
#include "base/game_logging.h"
#include "core/events/ui_event_manager.h"
#include "lobby/profile/society.h"
#include "lobby/ranks/events.h"
#include "lobby/ranks/nameplate_ranks.h"
#include "lobby/ranks/rank_lists.h"
#include "lobby/ranks/ranks_module.h"
#include "net/receivers.h"
#include "protocol/limits.h"
#include "protocol/messages/legion_welfare.h"
#include "protocol/messages/rank_lists.h"

// Receives the rankings. The fields of a message show which list it contains.
namespace {
using namespace GameMsg;
namespace Event = LobbyEvent;
using Info = RankInfoType;
RankListUIDataMgr& Ranks() { return RankListUIDataMgr::Instance(); }

// The entry type of the message decides the list. For unlocks that isn't enough: one type carries
// both lists, so Kind separates the weekly one from the total.
template <class M> Info InfoOf(const M& answer) {
    using Entry = typename M::_Res;
    // The first matching branch wins, and the last one takes whatever is left as skins. An entry
    // type for a new list needs its own branch before that.
    if constexpr (requires(Entry entry) { entry.LadderLevel; })
        return Info::DonRank;
    else if constexpr (requires(Entry entry) { entry.Achievement; })
        return Info::Achievement;
    else if constexpr (requires(Entry entry) { entry.Mastery; })
        return Info::Mastery;
    else if constexpr (requires(Entry entry) { entry.TotalUnlockHero; })
        return answer.Kind == RankPeriod::Week ? Info::UnlockHero : Info::unlockhero_Count;
    else
        return answer.Kind == RankPeriod::Week ? Info::UnlockSkin : Info::unlockskin_Count;
}

// TakePlayer must run first, since it sets the name. A row without a name keeps its default
// values.
template <class Entry> RankListUIData RowOf(const Entry& entry, int rank) {
    RankListUIData row;
    row.rank = rank;
    row.TakePlayer(entry);
    if (!row.name.empty()) row.TakeValues(entry);
    return row;
}

template <class M> void TakeList(const M& answer, RankAreaType area) {
    // Pointers are sorted rather than entries, so nothing is copied and the response keeps its
    // order.
    std::vector<const typename M::_Res*> entries;
    for (const auto& entry : answer.Res) entries.push_back(&entry);
    // Only message types with a Sorted field get here, and only an explicit false leads to
    // sorting. A response that doesn't set the field keeps its order.
    if constexpr (requires { answer.Sorted; })
        if (answer.HasSorted && !answer.Sorted)   // best first; those without a score last
            std::ranges::sort(entries, std::greater(), [](const auto* entry) {
                // Tuples compare from left to right, largest first: (true, 50, id 7), (true, 50,
                // id 3), (false, 0, id 9). Equal scores are ordered by id, so the result doesn't
                // depend on the order of arrival.
                return std::tuple(entry->HasScore, entry->Score, *entry->RoleId);
            });
    RankListUIDataMgr::List rows;
    // The first row is made while the list is empty, so it gets 0 + 1. Entries without a name are
    // numbered too.
    for (const auto* const entry : entries) rows.push_back(RowOf(*entry, int(rows.size()) + 1));
    Ranks().UpdateRankListUIItemData(InfoOf(answer), area, std::move(rows));
    Raise(Event::LOBBY_RANKLIST_LIST_REFRESH);
}

// Only the first entry is read. An empty response is still handed on, as a row with isNull set,
// which the panel shows as no row.
template <class M> void TakeOwnData(const M& answer, RankAreaType area) {
    RankListUIData row;
    row.isNull = answer.Res.empty();
    if (!row.isNull) {
        const auto& entry = answer.Res[0];
        // -1 means no rank. It stays if the entry has no Rank field, or a rank outside 1 to
        // rankedPlaces, such as 0.
        int rank = -1;
        if constexpr (requires { entry.Rank; })
            if (entry.Rank >= 1 && entry.Rank <= rankedPlaces) rank = entry.Rank;
        row = RowOf(entry, rank);
    }
    Ranks().UpdateRankListUIItemData_Myself(InfoOf(answer), area, row);
    Raise(Event::LOBBY_RANKLIST_LIST_REFRESH_MYSELF);
}

template <class M> void OnWorldList(M& answer) { TakeList(answer, RankAreaType::all); }
template <class M> void OnOwnRank(M& answer) { TakeOwnData(answer, RankAreaType::all); }

// Friends' lists and the player's own row among friends share one message type, so the response
// itself has to tell which it is.
template <class M> void OnFriendsList(M& answer) {
    if (answer.OnlyMyself)
        TakeOwnData(answer, RankAreaType::friends);
    else
        TakeList(answer, RankAreaType::friends);
}

void OnLegionList(const LegionQueryLegionListRankResponse& answer) {
    if (!answer.IsOnlyMyself) {
        Ranks().UpdateRankListUIItemData_Legion(answer);
        return Raise(Event::LOBBY_RANKLIST_LIST_REFRESH);
    }
    Ranks().UpdateRankListUIItemData_Myself_Legion(answer);
    Raise(Event::LOBBY_RANKLIST_LIST_REFRESH_MYSELF);
}

void OnMyLadderPlace(const RankListGetSelfLadderRankResponse& answer) {
    Ranks().SetSelfDonInMain(answer);
    Raise(Event::LOBBY_RANKLIST_MyDonInMain);
}

// ---- Scores of nameplates

template <RankAreaType area, class M> void OnNameplateList(M& answer) {
    NameplatePointRankListItemDataMgr& ranks = NameplatePointRankListItemDataMgr::Instance();
    auto& ownRows = ranks.SelfNameplatePointRankListItemDatas[area];
    // Without Res the earlier rows stay. With it they are replaced, even by an empty list.
    if (answer.HasRes) {
        auto& rows = ranks.NameplatePointRankListItemDatas[area];
        rows.clear();
        for (const auto& entry : answer.Res) {
            NameplatePointRankListItem& row = rows.emplace_back();
            // The row is already in the list here, so the first one gets rank 1.
            row.rank = int(rows.size());
            row.npScore = entry.NpScore;
            row.TakePlayer(entry);
            if (row.name.empty()) GameLogging::Error("Player {0} has no name in the ranking", row.uid);
            if (row.IsMe()) ownRows = {row};
        }
    }
    // Handled after the list, so this rank replaces the one found there. Only the rank comes from
    // the server: name, look and score are what the client knows of the local player.
    if (answer.HasSelfRes) {
        NameplatePointRankListItem row;
        row.rank = answer.SelfRes.Rank;
        row.TakeOwnData();
        if (const Ref<SocietyInfo> me = SocietyMgr::Instance().Player())
            row.npScore = me->Nameplate.Score.Value();
        ownRows = {row};
    }
    if constexpr (area == RankAreaType::all)
        Raise(Event::LOBBY_RANKLIST_REFRESH_NPSCORE_WORLD, &answer);
    else
        Raise(Event::LOBBY_RANKLIST_REFRESH_NPSCORE_FRIEND, &answer);
}

void OnLadderPlace(const RankListGetLadderRankByRoleIdResponse& answer) {
    Raise(Event::LOBBY_RANKLIST_GET_RANK_BY_ROLEID, answer.Res);
}

// The handler is a template argument, not a stored object, which lets the table below be
// constexpr.
template <class M> constexpr Receiver All() { return Receive<M>().Tip().template Call<OnWorldList<M>>(); }
template <class M> constexpr Receiver Myself() { return Receive<M>().Tip().template Call<OnOwnRank<M>>(); }

template <class M> constexpr Receiver Friends() {
    return Receive<M>().Tip().template Call<OnFriendsList<M>>();
}

template <RankAreaType area, class M> constexpr Receiver Nameplates() {
    return Receive<M>().Tip().template Call<OnNameplateList<area, M>>();
}

constexpr Receiver receivers[] = {
    All<RankListGetAchievementRankTop100Response>(),
    All<RankListGetLadderRankTop100Response>(),
    All<RankListGetMasteryRankTop100Response>(),
    All<RankListGetUnlockHeroRankTop100Response>(),
    All<RankListGetUnlockSkinRankTop100Response>(),
    Myself<RankListGetSelfWorldAchievementRankTop100Response>(),
    Myself<RankListGetSelfWorldLadderRankTop100Response>(),
    Myself<RankListGetSelfWorldMasteryRankTop100Response>(),
    Myself<RankListGetSelfUnlockHeroRankTop100Response>(),
    Myself<RankListGetSelfUnlockSkinRankTop100Response>(),
    Friends<RankListGetFriendAchievementRankTop100Response>(),
    Friends<RankListGetFriendLadderRankTop100Response>(),
    Friends<RankListGetFriendMasteryRankTop100Response>(),
    Friends<RankListGetFriendUnlockHeroRankTop100Response>(),
    Friends<RankListGetFriendUnlockSkinRankTop100Response>(),
    Receive<LegionQueryLegionListRankResponse>().Tip().Call<OnLegionList>(),
    Nameplates<RankAreaType::all, RankListGetWorldNpScoreRankTop100Response>(),
    Nameplates<RankAreaType::friends, RankListGetFriendNpScoreRankTop100Response>(),
    Receive<RankListGetSelfLadderRankResponse>().Tip().Call<OnMyLadderPlace>(),
    Receive<RankListGetLadderRankByRoleIdResponse>().Tip().Call<OnLadderPlace>(),
    Receive<RankListGetWorldHeroSuperiorityRankTop100Response>().Tip().RaiseMessage(
        Event::LOBBY_RANKLIST_GreatPlayer_Top_Callback),
    Receive<RankListGetHeroSuperiorityRankSelfResponse>().Tip().RaiseMessage(
        Event::LOBBY_RANKLIST_GreatPlayer_Self_Callback),
};
}   // namespace

std::span<const Receiver> RankMessages() { return receivers; }
