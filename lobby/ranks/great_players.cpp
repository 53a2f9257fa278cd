/*
 * Provides the best players for the selected hero and season and asks the lobby for lists that
 * aren't stored yet. A change of selection leads to CheckDataForRefreshView, which either raises a
 * refresh or sends a request; the answer is stored under its own season and hero, then raises the
 * refresh itself. The full list comes first and the player's own row second, since the full list
 * may already contain that row.
 */
#include "lobby/ranks/great_players.h"
#include "core/app/core_util.h"
#include "core/assets/prefs_data_manager.h"
#include "core/events/ui_event_manager.h"
#include "lobby/players/summoner_mgr.h"
#include "lobby/prepare/events.h"
#include "lobby/prepare/panel_values.h"
#include "lobby/ranks/events.h"
#include "lobby/seasons/ladder_seasons.h"
#include "net/ask_lobby.h"
#include "protocol/messages/rank_lists.h"

using namespace GameMsg;
namespace Event = LobbyEvent;
static RankListGreatPlayerUIDataMgr& Players() { return RankListGreatPlayerUIDataMgr::Instance(); }

// The uid in the key keeps the choices of several accounts on one device apart.
static std::string HeroKey() { return "RankListGreatPlayerSelectedHero" + SummonerMgr::Instance().PlayerUid; }

int RankListGreatPlayerUIDataMgr::selectedHeroType() const {
    constexpr int first = 1003;
    return PrefsDataManager::ReadInt(HeroKey(), first);
}

void RankListGreatPlayerUIDataMgr::SetSelectedHeroType(int heroId) {
    PrefsDataManager::WriteData(HeroKey(), heroId);
}

void RankListGreatPlayerUIDataMgr::OnLoad() {
    const std::vector<int> seasons = LadderSeasonDataMgr::Instance().GetAllLadderSeason();
    if (!seasons.empty()) selectedSeasonType = seasons.back();
}

const RankListGreatPlayerUIDataMgr::List& RankListGreatPlayerUIDataMgr::GetData(bool isSelf) const {
    // A shared empty list stands for a missing one, so callers can't tell "not asked yet" from
    // "asked, but empty"; both lead to a new request at the next check.
    static const List none;
    const auto found = lists_.find({selectedSeasonType, selectedHeroType(), isSelf});
    return found == lists_.end() ? none : found->second;
}

void RankListGreatPlayerUIDataMgr::AddGreatPlayerUIData(List rows, int season, int heroId, bool isSelf) {
    lists_[{season, heroId, isSelf}] = std::move(rows);
}

void RankListGreatPlayerBusiness::OnStart() {
    Listen<&This::OnSelectHero>(Event::Lobby_HeroRecom_SelectHero);
    Listen<&This::OnShowSelectHeroPanel>(Event::LOBBY_RANKLIST_Show_Hero_Select);
    Listen<&This::OnSelectSeason>(Event::LOBBY_RANKLIST_Season_Select);
    Listen<&This::OnTopPlayers>(Event::LOBBY_RANKLIST_GreatPlayer_Top_Callback);
    Listen<&This::OnOwnRank>(Event::LOBBY_RANKLIST_GreatPlayer_Self_Callback);
    Listen<&This::CheckDataForRefreshView>(Event::LOBBY_RANKLIST_CheckDataAndRefreshView);
    Listen<&This::ClearUIData>(Event::LOBBY_RANKLIST_GreatPlayer_ClearUIData);
}

void RankListGreatPlayerBusiness::OnShowSelectHeroPanel() {
    Core().UI().Show("LobbyPreWarRecomEquipSelectHeroPanel_RankList",
                     {selectedHeroId = Players().selectedHeroType()});
}

// Heroes are selected on other screens, too.
bool RankListGreatPlayerBusiness::IsShown() const { return Core().UI().IsShow("LobbyRankListPanel"); }

void RankListGreatPlayerBusiness::OnSelectHero(int heroId) {
    if (!IsShown()) return;
    Players().SetSelectedHeroType(heroId);
    CheckDataForRefreshView();
}

void RankListGreatPlayerBusiness::OnSelectSeason(int season) {
    if (!IsShown()) return;
    Players().selectedSeasonType = season;
    CheckDataForRefreshView();
}

template <class Request> static void RequestRanking(bool waitResponse) {
    Request request;
    request.HeroId = Players().selectedHeroType();
    request.SeasonId = Players().selectedSeasonType;
    SendToLobby(request, waitResponse);
}

void RankListGreatPlayerBusiness::CheckDataForRefreshView() {
    // The own row isn't asked for here: OnTopPlayers goes on to it once the full list has arrived.
    if (Players().GetData(false).empty())
        return RequestRanking<RankListGetWorldHeroSuperiorityRankTop100Request>(true);
    Raise(Event::LOBBY_RANKLIST_GreatPlayer_Refresh_List);
    CheckDataForRefreshViewSelf();
}

void RankListGreatPlayerBusiness::CheckDataForRefreshViewSelf() {
    if (Players().GetData(true).empty())
        return RequestRanking<RankListGetHeroSuperiorityRankSelfRequest>(false);
    Raise(Event::LOBBY_RANKLIST_GreatPlayer_Refresh_List_Self);
}

template <class Entry> static RankListGreatPlayerUIData RowOf(const Entry& entry, int rank) {
    RankListGreatPlayerUIData row;
    row.rank = rank;
    row.TakePlayer(entry);
    row.winRate = entry.WinRate;
    row.winCount = entry.WinTimes;
    row.greatPlayerPoint = float(entry.Score);
    return row;
}

template <class M> static bool IsChosen(const M& answer) {
    // The selection may have changed while the answer was on its way; such an answer is stored but
    // must not refresh the page, which is about another list by then.
    return answer.SeasonId == Players().selectedSeasonType && answer.HeroId == Players().selectedHeroType();
}

void RankListGreatPlayerBusiness::OnTopPlayers(
    const RankListGetWorldHeroSuperiorityRankTop100Response& answer) {
    RankListGreatPlayerUIDataMgr::List rows;
    for (const auto& entry : answer.Res) {
        // The size before the push gives the rank, so the first entry gets 1.
        rows.push_back(RowOf(entry, int(rows.size()) + 1));
        // Storing the own row now spares the separate request below. The row is copied, as rows is
        // moved away after the loop.
        if (rows.back().IsMe())
            Players().AddGreatPlayerUIData({rows.back()}, answer.SeasonId, answer.HeroId, true);
    }
    Players().AddGreatPlayerUIData(std::move(rows), answer.SeasonId, answer.HeroId, false);
    if (IsChosen(answer)) Raise(Event::LOBBY_RANKLIST_GreatPlayer_Refresh_List);
    // Just the second half of the check is called; after an empty answer, CheckDataForRefreshView
    // would send the same request again and again.
    CheckDataForRefreshViewSelf();
}

void RankListGreatPlayerBusiness::OnOwnRank(const RankListGetHeroSuperiorityRankSelfResponse& answer) {
    RankListGreatPlayerUIDataMgr::List rows;
    // The own row is asked for if the full list lacks it, so it has no place there and gets -1.
    for (const auto& entry : answer.Res) rows.push_back(RowOf(entry, -1));
    Players().AddGreatPlayerUIData(std::move(rows), answer.SeasonId, answer.HeroId, true);
    // Raised directly, as a check would ask again without end for a player who has no row.
    if (IsChosen(answer)) Raise(Event::LOBBY_RANKLIST_GreatPlayer_Refresh_List_Self);
}

void RankListGreatPlayerBusiness::ClearUIData() { Players().Clear(); }
