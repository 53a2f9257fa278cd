/*
 * Holds the ladder's rewards and seasons received from the lobby, and lets the player into ranked
 * games. LadderBusiness sends requests when it hears the matching events; the receivers at the end
 * turn the answers into further events, whose handlers fill LadderDataManager and then raise
 * updates for listeners. The answer to collecting a reward first passes through OnReward, which
 * shows the items before OnRewardTaken stores the flags. Handlers refill the shared lists, so
 * pointers and indexes into them hold only until the next answer.
 */
#include "lobby/seasons/ladder.h"
#include "base/fatal_define.h"
#include "core/app/user_info_manager.h"
#include "core/events/ui_event_manager.h"
#include "core/panels/windows/window.h"
#include "engine/text/localization.h"
#include "engine/text/told_text.h"
#include "lobby/heroes/summoner_user_heroes.h"
#include "lobby/items/reward_items.h"
#include "lobby/players/summoner_mgr.h"
#include "lobby/profile/events.h"
#include "lobby/profile/rank_names.h"
#include "lobby/rooms/events.h"
#include "lobby/rooms/room_helper.h"
#include "lobby/seasons/events.h"
#include "lobby/seasons/ladder_seasons.h"
#include "lobby/seasons/seasons_module.h"
#include "net/ask_lobby.h"
#include "net/receivers.h"
#include "protocol/messages/ladder.h"
#include "protocol/messages/seasons.h"

using namespace GameMsg;
using GameUI::Window;
namespace Event = LobbyEvent;
static UserInfoManager& User() { return UserInfoManager::Instance(); }
static LadderDataManager& Ladder() { return LadderDataManager::Instance(); }

const LadderRewardInfo* LadderDataManager::GetRewardInfo(int index) const {
    return index >= 0 && index < int(rewardItems.size()) ? &rewardItems[index] : nullptr;
}

// RewardFlag holds ladder levels, not indexes, so the index is first turned into its reward's
// level. An index outside the list counts as not received.
bool LadderDataManager::IsReceived(int index) const {
    const LadderRewardInfo* const reward = GetRewardInfo(index);
    return reward && std::ranges::count(RewardFlag, reward->ladderLevel) > 0;
}

// A result of 0 can also mean that the first entry is the main reward, so callers can't tell the
// two cases apart by it.
int LadderDataManager::GetImportantRewardInfo() const {
    const auto found = std::ranges::find(rewardItems, 1, &LadderRewardInfo::tips);
    return found == rewardItems.end() ? 0 : int(found - rewardItems.begin());
}

// Needs an exact match of the level. The -1 can be passed on to GetRewardInfo, which answers it
// with null.
int LadderDataManager::GetRewardInfoByRankLevel(int ladderLevel) const {
    const auto reward = std::ranges::find(rewardItems, ladderLevel, &LadderRewardInfo::ladderLevel);
    return reward == rewardItems.end() ? -1 : int(reward - rewardItems.begin());
}

bool LadderDataManager::IsActive() {
    return UserRankNameIconDataMgr::GetStatusFlag(User().LadderStatusFlag.Value());
}

// Stops at the first reward that is out of reach or not yet collected. With rewards at levels 5,
// 10 and 15 and a best level of 10, the result is 1 if just the first is collected, and 2 if the
// first two are. Since the index is stored before the check, the last ordinary reward is the
// result once all are collected. While the player isn't active or has played too little, it is the
// first ordinary one.
int LadderDataManager::GetFirstEnableRewardIndex() const {
    int next = 0;
    for (int i = 0; i < int(rewardItems.size()); ++i) {
        if (rewardItems[i].tips == 1) continue;
        next = i;
        const bool reached = User().maxRankLevel.Value() >= rewardItems[i].ladderLevel;
        if (!reached || !IsActive() || !ReachRankTimes || !IsReceived(i)) break;
    }
    return next;
}

// Unlike GetFirstEnableRewardIndex, this counts the main reward too.
bool LadderDataManager::NotReceiveLadderReward() const {
    for (int i = 0; i < int(rewardItems.size()); ++i)
        if (User().maxRankLevel.Value() >= rewardItems[i].ladderLevel && IsActive() && ReachRankTimes &&
            !IsReceived(i))
            return true;
    return false;
}

// The pointer leads into historyItems, so it must not be kept across OnHistory, OnHistoryDetails
// or Clear.
const HistoryRankData* LadderDataManager::GetHistoryRank(int seasonId) const {
    const auto season = std::ranges::find(historyItems, seasonId, &HistoryRankData::SeasonId);
    return season == historyItems.end() ? nullptr : &*season;
}

// Reads the first season in the list. StreakTimes is filled by OnHistoryDetails, which keeps the
// order of the lobby's answer.
int LadderDataManager::GetNearestBattleStreakTimes() const {
    return historyItems.empty() ? 0 : historyItems.front().StreakTimes;
}

void LadderDataManager::Clear() {
    rewardItems.clear();
    historyItems.clear();
    RewardFlag.clear();
    ReachRankTimes = false;
    GetWayHeroId = 0;
}

// ---- The business

void LadderBusiness::OnStart() {
    using This = LadderBusiness;
    Listen<&This::RequestRewardInfo>(Event::LOBBY_REQUEST_LADDER_REWARDINFO);
    Listen<&This::RequestRewardInfo>(NewSeasonEvent::REFRESH_SHOW_NEWSEASON);
    Listen<&This::OnRewards>(Event::LOBBY_RESPONSE_LADDER_REWARDINFO);
    Listen<&This::RequestHistoryRank>(Event::LOBBY_REQUEST_LADDER_HISTORYRANK);
    Listen<&This::OnHistory>(Event::LOBBY_RESPONSE_LADDER_HISTORYRANK);
    Listen<&This::RequestHistoryRankDetail>(Event::LOBBY_REQUEST_LADDER_HISTORYRANK_DETAIL);
    Listen<&This::OnHistoryDetails>(Event::LOBBY_RESPONSE_LADDER_HISTORYRANK_DETAIL);
    Listen<&This::OnOpenRequest>(Event::LOBBY_OPEN_RANK_PANEL);
    Listen<&This::OnRewardTaken>(Event::LOBBY_REFRESH_LADDER_REWARDINFO);
    User().RankLevel.AddListener(whileRunning.bind<&This::OnLadderLevelChanged>(this));
    RequestRewardInfo();   // after a battle, the main screen opens first and has requested it in vain
}

void LadderBusiness::OnLadderLevelChanged(int, int before) {
    // Stored before the event is raised, so that listeners can compare the old level with the new
    // one.
    User().OriginalRankLevel = before;
    Raise(Event::LOBBY_LADDER_REWARDINFO_UPDATE);
}

void LadderBusiness::RequestRewardInfo() { TellLobby(QueryLadderRewardInfoRequest()); }

template <class Flags> static void TakeFlags(const Flags& levels) {
    // Replaces the whole list, so an answer has to name every collected level, not just the
    // latest.
    Ladder().RewardFlag.assign(levels.begin(), levels.end());
}

// Raises its events after all fields are filled, since listeners may read the flags and the
// rewards together.
void LadderBusiness::OnRewards(const QueryLadderRewardInfoResponse& answer) {
    Ladder().ReachRankTimes = answer.ReachRankTimes != 0;
    TakeFlags(answer.LadderRewardFlag);
    Ladder().rewardItems.clear();
    for (const auto& entry : answer.RewardInfo) {
        LadderRewardInfo reward{entry.LadderLev, ToldText(*entry.Name), entry.Tips, {}};
        for (const auto& item : entry.Items)
            reward.rewardItems.push_back({ShopItemType(item.Type), item.Data, item.Num});
        Ladder().rewardItems.push_back(std::move(reward));
    }
    Raise(Event::LOBBY_QUERY_LADDER_REWARDINFO);
    Raise(Event::LOBBY_LADDER_REWARDINFO_UPDATE);
    Raise(Event::REFRESH_ARENA_RANK_REWARD_STATE);
}

// Collecting a reward changes the flags alone; the list of rewards stays as OnRewards left it.
void LadderBusiness::OnRewardTaken(const GetLadderRewardResponse& answer) {
    TakeFlags(answer.LadderRewardFlag);
    Raise(Event::LOBBY_LADDER_REWARDINFO_UPDATE);
    Raise(Event::REFRESH_ARENA_RANK_REWARD_STATE);
}

// ---- Seasons

template <class Record> static void TakeSeason(const Record& record, HistoryRankData& season) {
    // Copies the fields that both kinds of season record share. StreakTimes and HeroesList aren't
    // touched, so OnHistoryDetails fills them itself.
    season.SeasonId = record.SeasonId;
    season.MaxLadderLevel = record.MaxLadderLevel;
    season.MaxLadderScore = record.MaxLadderScore;
    season.totalTimes = record.TotalTimes;
    season.winTimes = record.WinTimes;
}

// If the lobby hasn't counted the current season yet, the player's own numbers are used.
static void RaiseHistory() {
    auto& seasons = Ladder().historyItems;
    const auto currentSeason = std::ranges::find(seasons, User().CurrSeasonId, &HistoryRankData::SeasonId);
    // A best level of 0 marks the season as not counted. If the current season isn't in the list,
    // none is added for it.
    if (currentSeason != seasons.end() && currentSeason->MaxLadderLevel == 0) {
        currentSeason->MaxLadderLevel = User().maxRankLevel.Value();
        currentSeason->MaxLadderScore = User().maxRankScore.Value();
    }
    Raise(Event::LOBBY_HISTORYRANK_UPDATE);
}

void LadderBusiness::RequestHistoryRank() { TellLobby(UserQueryLadderSeasonsRequest()); }

// Builds the list from the game's own season table, highest id first, and then fills in the
// records. With seasons 1 to 3 and records for 1 and 3, the list is 3, 2, 1, and season 2 has
// nothing but its id. Records of seasons outside the table are dropped.
void LadderBusiness::OnHistory(const UserQueryLadderSeasonsResponse& answer) {
    std::vector<int> ids = LadderSeasonDataMgr::Instance().GetAllLadderSeason();
    std::ranges::sort(ids, std::greater());
    auto& seasons = Ladder().historyItems;
    seasons.clear();
    for (const int id : ids) seasons.emplace_back().SeasonId = id;
    for (const auto& record : answer.LadderSeasons) {
        const auto season = std::ranges::find(seasons, int(record.SeasonId), &HistoryRankData::SeasonId);
        if (season != seasons.end()) TakeSeason(record, *season);
    }
    RaiseHistory();
}

void LadderBusiness::RequestHistoryRankDetail() {
    UserQueryLadderSeasonDetailRequest request;
    for (const int id : LadderSeasonDataMgr::Instance().GetAllLadderSeason()) request.SeasonIds.push_back(id);
    TellLobby(request);
}

// Replaces the same list that OnHistory fills, but here a season without a record is left out, and
// the order is that of the answer.
void LadderBusiness::OnHistoryDetails(const UserQueryLadderSeasonDetailResponse& answer) {
    auto& seasons = Ladder().historyItems;
    seasons.clear();
    for (const auto& record : answer.BattleStatistics) {
        if (!LadderSeasonDataMgr::Instance().GetData(record.SeasonId)) continue;
        HistoryRankData& season = seasons.emplace_back();
        TakeSeason(record, season);
        season.StreakTimes = record.StreakTimes;
        for (const auto& hero : record.FirstThreeInfo)
            season.HeroesList.push_back({{hero.TotalTimes, hero.WinTimes}, hero.HeroId});
    }
    RaiseHistory();
}

// ---- Entering a ranked game

void LadderBusiness::OnOpenRequest(int heroId) {
    // Stored before the checks, so it stays set even if the player is turned away.
    Ladder().GetWayHeroId = heroId;
    const RankConfig* const config = UserRankNameIconDataMgr::Instance().GetRankConfig();
    constexpr int faultCode = FatalDefine::LadderBusinessNullException;
    // The limits for level and heroes come from this table, so it is needed before any other
    // check.
    if (!config) return GameLogging::Fatal(faultCode, "Can't open ranked matches: the rank table is missing");
    const Ref<Summoner> player = SummonerMgr::Instance().Player();
    const int level = config->GetIntParam(ERankConfigType::RankLevel),
              heroes = config->GetIntParam(ERankConfigType::RankHeroCount);
    // A player whose data isn't there is treated like one below the level. The checks run one
    // after the other, and the first that fails shows its hint and ends the attempt.
    if (!player || player->SummonerInfo->Level < level)
        return Window::Hint(LocalText("Rank.LobbyLevelLimit", level));
    if (SummonerUserHeroManager::Instance().OwnHeroCount() < heroes)
        return Window::Hint(LocalText("Rank.HeroCountLimit", heroes));
    if (!User().RankOpenData->IsOpen()) return Window::Hint(User().RankOpenData->OpenTip());
    MobaRoom::RoomHelper::CreateNewRoom(MobaRoom::RoomType::MatchRank);
}

// ---- Messages

static void OnReward(GetLadderRewardResponse& answer) {
    std::vector<GameUI::GetItemData> items;
    // The level is taken from the request that this answers. If there is none, -1 normally matches
    // no reward, and no items are shown.
    const int level = AnsweredRequest<&GetLadderRewardRequest::LadderLev>(-1),
              index = Ladder().GetRewardInfoByRankLevel(level);
    if (const LadderRewardInfo* const reward = Ladder().GetRewardInfo(index))
        for (const LadderRewardItem& item : reward->rewardItems)
            if (auto itemData = ItemHelper::CreateItemData(item.type, item.data, item.num))
                items.push_back(std::move(*itemData));
    if (!items.empty())
        Window::GetItemHint({.title = LocalText("WindowGetItem.Title.CongratulationGet"), .itemData = items});
    // Raised even if there was nothing to show, because OnRewardTaken takes the new flags from
    // this answer.
    Raise(Event::LOBBY_REFRESH_LADDER_REWARDINFO, &answer);
}

// Most answers go straight on as events. The collected reward is the exception: OnReward runs
// first and raises the event itself.
static constexpr Receiver receivers[] = {
    Receive<UserQueryLadderSeasonsResponse>().Tip().RaiseMessage(Event::LOBBY_RESPONSE_LADDER_HISTORYRANK),
    Receive<UserQueryLadderSeasonDetailResponse>().Tip().RaiseMessage(
        Event::LOBBY_RESPONSE_LADDER_HISTORYRANK_DETAIL),
    Receive<QueryLadderRewardInfoResponse>().Tip().RaiseMessage(Event::LOBBY_RESPONSE_LADDER_REWARDINFO),
    Receive<GetLadderRewardResponse>().Tip().Call<OnReward>(),
    Receive<QueryLastSeasonHonorResponse>().Tip().RaiseMessage(NewSeasonEvent::MSG_LAST_SEASON_INFO_RECEIVE),
};
std::span<const Receiver> SeasonsMessages() { return receivers; }
