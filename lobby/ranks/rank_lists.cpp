/*
 * Holds the rows of the ranking lists, the player's own row for each list, and their ladder row
 * for the main screen. SendGetRankListTop100 and SendGetRankList_Legion ask for what is selected;
 * the update methods turn answers into rows and store them in lists_ and ownRows_ under a key of
 * kind and area, and the getters look up the key of the current selection. A list therefore stays
 * available when the selection moves away and back. last_ holds the latest request and must be
 * forgotten together with the lists.
 */
#include "lobby/ranks/rank_lists.h"
#include "base/game_logging.h"
#include "core/app/user_info_manager.h"
#include "lobby/heroes/hero_tables.h"
#include "lobby/heroes/mastery.h"
#include "lobby/legion/legion_ui_data_mgr.h"
#include "lobby/players/summoner_mgr.h"
#include "lobby/profile/rank_names.h"
#include "net/ask_lobby.h"
#include "protocol/messages/legion_welfare.h"
#include "protocol/messages/rank_lists.h"

using namespace GameMsg;
using Info = RankInfoType;
namespace Id = ELobbyMsgProto;

// ---- A row

void RankListUIData::ShowLadder(int ladderLevel, int statusFlag, int score) {
    donRankPoint = score;
    outSideRank = ladderLevel == 0;
    UserRankNameIconDataMgr& names = UserRankNameIconDataMgr::Instance();
    const RankNameIconData* const name = names.GetData(ladderLevel);
    // Without data for the level both pictures keep what the row had; the score and outSideRank
    // are already set.
    if (!name) return;
    donRankIconPath = name->smallSignPath;
    donRankNamePath = names.GetRankIconPath(ladderLevel, statusFlag);
}

void RankListUIData::ShowMastery(int heroId, int points) {
    masteryPoint = points;
    if (const MasteryItemData* const mastery = MasteryItemDataMgr::Instance().GetMasteryItemByValue(points)) {
        masteryIconPath = mastery->iconPath;
        masteryName = mastery->Name();
    } else {
        GameLogging::Error("There is no mastery level for a player's points");
    }
    if (const HeroItemData* const hero = HeroItemDataMgr::Instance().Need(heroId))
        masteryHeroName = hero->Name();
}

// ---- The lists

void RankListUIDataMgr::OnLoad() {
    ForgetLists();
    selectedInfo = Info::DonRank;
    selectedArea = RankAreaType::friends;
    selectedLegionType = LegionRankType::level;
    isDirtyMySelfRankInMain = true;   // the timer that sets it has ended with the previous lobby
}

void RankListUIDataMgr::ForgetLists() {
    lists_.clear();
    ownRows_.clear();
    // Without this, a repeated selection would count as already requested and its list would stay
    // missing.
    last_ = {};
}

void RankListUIDataMgr::Clear() {
    OnLoad();
    // OnLoad leaves the main screen's rows alone, so they are dropped here.
    selfDonInMain_.clear();
}

RankListUIDataMgr::Key RankListUIDataMgr::Selected() const {
    // The number means a legion type or an area, depending on the kind beside it, so equal numbers
    // don't clash.
    return {selectedInfo, selectedInfo == Info::Legion ? int(selectedLegionType) : int(selectedArea)};
}

template <class Map> static auto Find(const Map& map, const typename Map::key_type& key) {
    const auto found = map.find(key);
    return found == map.end() ? nullptr : &found->second;
}

const RankListUIDataMgr::List* RankListUIDataMgr::GetRankListUIItemData() const {
    return Find(lists_, Selected());
}

const RankListUIData* RankListUIDataMgr::GetRankListUIItemData_Myself() const {
    return Find(ownRows_, Selected());
}

void RankListUIDataMgr::UpdateOwnRow(const Key& key, const RankListUIData& row, bool onlyBetter) {
    const auto [entry, isNew] = ownRows_.try_emplace(key, row);
    RankListUIData& old = entry->second;
    if (isNew || old.rank < 1) return;
    // With a stored rank of 8, onlyBetter accepts 5 and ignores 9; otherwise both replace it. An
    // equal rank leaves the old row as it is.
    if (onlyBetter ? row.rank < old.rank : row.rank != old.rank) old = row;
}

// The player's own row if the server's list doesn't contain it.
RankListUIData RankListUIDataMgr::OwnRow(Info info) {
    RankListUIData row;
    row.rank = -1;
    row.TakeOwnData();
    if (info == Info::DonRank) {
        const UserInfoManager& user = UserInfoManager::Instance();
        row.ShowLadder(user.RankLevel.Value(), user.LadderStatusFlag.Value(), user.RankScore.Value());
    } else if (const MasteryNetWorkData* const best = MasteryMgr::Instance().GetTopMasteryHero()) {
        row.ShowMastery(best->heroId, best->mastery);
    } else {
        row.isNull = true;
    }
    return row;
}

void RankListUIDataMgr::UpdateRankListUIItemData(Info info, RankAreaType area, List rows) {
    // The worldwide ladder and mastery lists set both addsOwnRow and onlyBetter, the worldwide
    // achievement list sets onlyBetter alone, and friends' lists set neither.
    const bool isWorldwide = area == RankAreaType::all,
               addsOwnRow = isWorldwide && (info == Info::DonRank || info == Info::Mastery),
               onlyBetter = addsOwnRow || (isWorldwide && info == Info::Achievement);
    const Key key{info, int(area)};
    // Must come before the search, since erasing rows would invalidate the iterator me.
    if (!onlyBetter) std::erase_if(rows, [](const RankListUIData& row) { return row.name.empty(); });
    const auto me = std::ranges::find_if(rows, &RankListUIData::IsMe);
    if (me != rows.end())
        UpdateOwnRow(key, *me, onlyBetter);
    else if (addsOwnRow)
        ownRows_.try_emplace(key, OwnRow(info));
    // Moved last, because me points into rows until here.
    lists_[key] = std::move(rows);
}

void RankListUIDataMgr::UpdateRankListUIItemData_Myself(Info info, RankAreaType area,
                                                        const RankListUIData& row) {
    ownRows_[{info, int(area)}] = row;
}

template <class Entry> static RankListUIData LegionRow(const Entry& entry, int rank) {
    RankListUIData row;
    // The position from the server wins; the caller's rank fills in if it is absent.
    row.rank = entry.HasRankPos ? entry.RankPos : rank;
    row.legionId = *entry.Id;
    row.medal = entry.Medal;
    row.legionName = *entry.Name;
    row.legionLevel = entry.Level;
    row.legionCreator = *entry.Commander;
    row.lastWeekActiveness = entry.LastWeekActiveness;
    row.curWeekActiveness = entry.CurrWeekActiveness;
    row.currNum = entry.CurrNum;
    row.maxMember = entry.MaxMember;
    row.SetLook({.name = *entry.CommanderName,
                 .vipLevel = entry.CommanderVipLev,
                 .headgear = entry.CommanderHeadgear,
                 .sex = SexType(entry.CommanderSex),
                 .auth = SocietyType(entry.CommanderAuth)});
    return row;
}

RankListUIDataMgr::Key RankListUIDataMgr::KeyOf(const LegionQueryLegionListRankResponse& answer) const {
    // An answer without a type is taken to be for the type selected now.
    return {Info::Legion, int(answer.HasType ? answer.Type : selectedLegionType)};
}

void RankListUIDataMgr::UpdateRankListUIItemData_Legion(const LegionQueryLegionListRankResponse& answer) {
    const Key key = KeyOf(answer);
    List rows;
    for (const auto& entry : answer.Res) {
        rows.push_back(LegionRow(entry, int(rows.size()) + 1));
        // Copied here because rows is moved into lists_ after the loop.
        if (rows.back().legionId == LegionUIDataMgr::Instance().myLegionInfoData.LegionId)
            ownRows_[key] = rows.back();
    }
    lists_[key] = std::move(rows);
}

void RankListUIDataMgr::UpdateRankListUIItemData_Myself_Legion(
    const LegionQueryLegionListRankResponse& answer) {
    RankListUIData& row = ownRows_[KeyOf(answer)];
    row = answer.Res.empty() ? RankListUIData() : LegionRow(answer.Res[0], -1);
    // Set after the assignment, which overwrites the whole row. An empty answer still leaves an
    // entry, so the getter returns a row marked isNull instead of a null pointer.
    row.isNull = answer.Res.empty();
}

void RankListUIDataMgr::SetSelfDonInMain(const RankListGetSelfLadderRankResponse& answer) {
    // Cleared by an empty answer, too: having no rank is also a result.
    isDirtyMySelfRankInMain = false;
    // Types other than all share the friends' row.
    RankListUIData& row =
        selfDonInMain_[answer.Type == RankAreaType::all ? RankAreaType::all : RankAreaType::friends];
    if (!row.IsMe()) {   // new, or another account's
        row = {};
        row.TakeOwnData();
    }
    // An empty answer keeps the rank received before for the same account.
    if (answer.Res.empty()) return;
    const auto& entry = answer.Res[0];
    row.rank = entry.Rank;
    // The flag outweighs the level: level 5 with flag 0 is outside, while level 5 without a flag
    // is inside.
    row.outSideRank = entry.HasLadderStatusFlag
                          ? !UserRankNameIconDataMgr::GetStatusFlag(entry.LadderStatusFlag)
                          : entry.LadderLevel == 0;
    if (const RankNameIconData* const name = UserRankNameIconDataMgr::Instance().GetData(entry.LadderLevel))
        row.donRankIconPath = name->smallSignPath;
}

// ---- Requests

bool RankListUIDataMgr::SendGetRankListTop100(bool isOnlyMyself) {
    // The weekly and total lists of unlocked heroes or skins share their ids and differ by kind
    // alone.
    constexpr struct {
        Info info;
        int friendsListId, worldListId, ownRankId, kind;
    } lists[] = {
        {Info::DonRank, Id::RankListGetFriendLadderRankTop100, Id::RankListGetWorldLadderRankTop100,
         Id::GetWorldLadderRankTop100, 0},
        {Info::Achievement, Id::RankListGetFriendAchievementRankTop100,
         Id::RankListGetWorldAchievementRankTop100, Id::GetWorldAchievementRankTop100, 0},
        {Info::Mastery, Id::RankListGetFriendMasteryRankTop100, Id::RankListGetWorldMasteryRankTop100,
         Id::GetWorldMasteryRankTop100, 0},
        {Info::UnlockHero, Id::RankListGetFriendUnlockHeroRankTop100,
         Id::RankListGetWorldUnlockHeroRankTop100, Id::GetWorldUnlockHeroRankTop100, RankPeriod::Week},
        {Info::unlockhero_Count, Id::RankListGetFriendUnlockHeroRankTop100,
         Id::RankListGetWorldUnlockHeroRankTop100, Id::GetWorldUnlockHeroRankTop100, RankPeriod::Total},
        {Info::UnlockSkin, Id::RankListGetFriendUnlockSkinRankTop100,
         Id::RankListGetWorldUnlockSkinRankTop100, Id::GetWorldUnlockSkinRankTop100, RankPeriod::Week},
        {Info::unlockskin_Count, Id::RankListGetFriendUnlockSkinRankTop100,
         Id::RankListGetWorldUnlockSkinRankTop100, Id::GetWorldUnlockSkinRankTop100, RankPeriod::Total}};
    const Request selection{selectedInfo, selectedArea, isOnlyMyself};
    // Just the latest request is remembered: asking for A twice sends once, but A, B, A sends
    // three times. isOnlyMyself is part of the comparison, so a list and its own row don't block
    // each other.
    if (selection == last_) return false;
    // The struct has no name, so its type is taken from an element to form the pointer to info.
    const auto* const list =
        std::ranges::find(lists, selectedInfo, &std::remove_cvref_t<decltype(*lists)>::info);
    // Returns true without sending, and last_ stays as it was. Info::Legion ends here, as it has
    // no entry in the table.
    if (list == std::end(lists) || selectedArea == RankAreaType::none) return true;
    RankListGetRankTop100Request request;
    request.OnlyMyself = isOnlyMyself;
    request.Kind = list->kind;
    // Friends' lists use one id whether or not the own row alone is wanted; OnlyMyself tells the
    // two apart. Worldwide, true gives ownRankId and false gives worldListId.
    const int id = selectedArea == RankAreaType::friends ? list->friendsListId
                   : isOnlyMyself                        ? list->ownRankId
                                                         : list->worldListId;
    AskLobbyInTurn(id, request);
    last_ = selection;
    return true;
}

// Isn't compared with last_, so a repeated call asks the lobby again.
void RankListUIDataMgr::SendGetRankList_Legion(bool isOnlyMyself) const {
    LegionQueryLegionListRankRequest request;
    request.Type = selectedLegionType;
    request.IsOnlyMyself = isOnlyMyself;
    if (isOnlyMyself) request.LegionId = LegionUIDataMgr::Instance().myLegionInfoData.LegionId;
    AskLobbyInTurn(request);
}
