/*
 * Runs two tabs of the rankings, the best players of a hero and the best nameplates. Both work
 * through lobby events: a panel raises an event or sends a request, and a later event makes it
 * show its lists from a shared manager. Rows therefore read the manager's data by index instead of
 * being handed it. The nameplate tab also depends on the area selected in RankListUIDataMgr, which
 * has to be set before its lists are read.
 */
#include "lobby/heroes/hero_tables.h"
#include "lobby/players/summoner_mgr.h"
#include "lobby/ranks/events.h"
#include "lobby/ranks/great_players.h"
#include "lobby/ranks/screens/lobby_rank_list_panel.h"
#include "lobby/rooms/events.h"
#include "lobby/seasons/ladder_seasons.h"
#include "lobby/windows/rule_data.h"
#include "net/ask_lobby.h"
#include "protocol/messages/rank_lists.h"

namespace GameUI {
namespace Event = LobbyEvent;

// ---- The best players of a hero

static RankListGreatPlayerUIDataMgr& Players() { return RankListGreatPlayerUIDataMgr::Instance(); }

void LobbyRankListGreatPlayerPanel::Row::OnRefresh() {
    const auto player = Entry(Players().GetData(isMyself_));
    mainPanel->SetActive(bool(player));
    if (!player) return;
    uid_ = player->uid;
    ShowPlayer(*player);
    // winRate is a fraction: 0.5 is shown as 50.00%.
    winRateText->SetText(Format("{0:0.00}%", player->winRate * 100));
    winCountText->SetText(std::to_string(player->winCount));
    greatPlayerPointText->SetText(Format("{0}", player->greatPlayerPoint));
    ColorTexts(player->IsMe(), {rankText.get(), levelText.get(), winRateText.get(), winCountText.get(),
                                greatPlayerPointText.get()});
}

void LobbyRankListGreatPlayerPanel::OnShow() {
    // The listeners go first, so that refresh events brought about by the last line of this method
    // are not missed.
    Listen<&This::RefreshRankList>(Event::LOBBY_RANKLIST_GreatPlayer_Refresh_List);
    Listen<&This::RefreshRankListSelf>(Event::LOBBY_RANKLIST_GreatPlayer_Refresh_List_Self);
    seasons_ = LadderSeasonDataMgr::Instance().GetAllLadderSeason();
    // Works on the panel's own copy and puts the last season first: {1, 2, 3} becomes {3, 2, 1},
    // and 3 is then the selected season type.
    std::ranges::reverse(seasons_);
    if (!seasons_.empty()) Players().selectedSeasonType = seasons_[0];
    seasonSelect->SetCount(int(seasons_.size()));
    seasonSelect->SelectIndex(0);
    Raise(Event::LOBBY_RANKLIST_CheckDataAndRefreshView);
}

std::string LobbyRankListGreatPlayerPanel::NameOfSeason(int index) const {
    const LadderSeasonData* const season = index >= 0 && index < int(seasons_.size())
                                               ? LadderSeasonDataMgr::Instance().GetData(seasons_[index])
                                               : nullptr;
    return season ? season->SeasonName() : "";
}

void LobbyRankListGreatPlayerPanel::OnSeason(int index) {
    // Sends the season type, not the index: with {3, 2, 1}, index 1 sends 2.
    Raise(Event::LOBBY_RANKLIST_Season_Select, seasons_[index]);
}

void LobbyRankListGreatPlayerPanel::OnShowHero() { Raise(Event::LOBBY_RANKLIST_Show_Hero_Select); }

void LobbyRankListGreatPlayerPanel::OnRule() {
    Core()->UI().Show("LobbyRuleDesPanel", {ruleType = ERuleType::GreatPlayer});
}

void LobbyRankListGreatPlayerPanel::RefreshRankList() {
    // Without data for the selected hero the title and picture stay as they were, while the list
    // is still refreshed.
    if (const HeroItemData* const hero =
            HeroItemDataMgr::Instance().GetHeroItemData(Players().selectedHeroType())) {
        titleHeroText->SetText(hero->Name());
        titleHeroImage->SetSpriteAsync(hero->squareHeadPath);
    }
    const auto& players = Players().GetData(false);
    listContent->Show(players);
    noMore->SetActive(players.empty());
}

void LobbyRankListGreatPlayerPanel::RefreshRankListSelf() {
    playerRankInfoList->Show(Players().GetData(true));
}

// ---- Nameplates

static NameplatePointRankListItemDataMgr& NameplateRanks() {
    return NameplatePointRankListItemDataMgr::Instance();
}

// Returns a reference, so an assignment changes the selection for everything that reads it from
// RankListUIDataMgr.
static RankAreaType& Area() { return RankListUIDataMgr::Instance().selectedArea; }

static auto& ListOf(bool isMyself) {
    return (isMyself ? NameplateRanks().SelfNameplatePointRankListItemDatas
                     : NameplateRanks().NameplatePointRankListItemDatas)[Area()];
}

void LobbyRankListNameplatePanel::Row::OnRefresh() {
    const auto& list = ListOf(isMyself_);
    const auto player = Entry(list);
    // An entry with an empty name hides the row but is still filled in and not logged; only a
    // missing entry is an error.
    mainPanel->SetActive(player && !player->name.empty());
    if (!player)
        return GameLogging::Error("There is no nameplate ranking row at index {1} of {0}", list.size(),
                                  Index());
    uid_ = player->uid;
    ShowPlayer(*player);
    masteryPointText->SetText(std::to_string(player->npScore));
    ColorTexts(player->IsMe(), {rankText.get(), levelText.get(), masteryPointText.get()});
}

void LobbyRankListNameplatePanel::OnShow() {
    Listen<&This::OnWorldRanks>(Event::LOBBY_RANKLIST_REFRESH_NPSCORE_WORLD);
    Listen<&This::OnFriendRanks>(Event::LOBBY_RANKLIST_REFRESH_NPSCORE_FRIEND);
    Listen<&This::OnSwitch>(Event::LOBBY_RANKLIST_REFRESH_NPSCORE_SWITCH_ON);
    // The shared area may hold another value; whatever is not all becomes friends, as this tab
    // works with just these two.
    SelectArea(Area() == RankAreaType::all ? RankAreaType::all : RankAreaType::friends);
}

void LobbyRankListNameplatePanel::OnSwitch(int position) {
    if (position == 0 || position == 1) SelectArea(position == 0 ? RankAreaType::all : RankAreaType::friends);
}

void LobbyRankListNameplatePanel::SelectArea(RankAreaType area) {
    Area() = area;
    // A list that already has rows is shown without asking again. For an empty one the request
    // goes out, and OnAnswer does the refresh when the answer comes.
    if (ListOf(false).empty())
        RequestRanking(false);
    else
        RefreshRankList();
}

void LobbyRankListNameplatePanel::RequestRanking(bool isMyself) {
    const auto send = [&](auto request) {
        request.IsOnlyMyself = isMyself;
        SendToLobby(request, !isMyself);
    };
    if (Area() == RankAreaType::all)
        send(GameMsg::RankListGetWorldNpScoreRankTop100Request());
    else
        send(GameMsg::RankListGetFriendNpScoreRankTop100Request());
}

void LobbyRankListNameplatePanel::RefreshRankList() {
    listContent->Show(ListOf(false));
    // The player's own entry is asked for separately, after the list. An answer with HasSelfRes
    // alone leads to RefreshRankListSelf and not back here, so it causes no further request.
    if (ListOf(true).empty())
        RequestRanking(true);
    else
        RefreshRankListSelf();
}

void LobbyRankListNameplatePanel::RefreshRankListSelf() { playerRankInfoList->Show(ListOf(true)); }

template <class M> void LobbyRankListNameplatePanel::OnAnswer(const M& answer, RankAreaType area) {
    // The refreshes show the selected area, so an answer for another area is dropped, such as a
    // world answer that arrives after a switch to friends.
    if (area != Area()) return;
    if (answer.HasRes) RefreshRankList();
    if (answer.HasSelfRes) RefreshRankListSelf();
}

void LobbyRankListNameplatePanel::OnWorldRanks(
    const GameMsg::RankListGetWorldNpScoreRankTop100Response& answer) {
    OnAnswer(answer, RankAreaType::all);
}

void LobbyRankListNameplatePanel::OnFriendRanks(
    const GameMsg::RankListGetFriendNpScoreRankTop100Response& answer) {
    OnAnswer(answer, RankAreaType::friends);
}

// ---- Shared by both

static void ShowPlayerProfile(const UIScroll& list, const std::string& uid) {
    // A click while the list is still scrolling is ignored, and so is one on the player's own row.
    if (uid != SummonerMgr::Instance().PlayerUid && !list.isScrolling())
        Raise(SocialityEventDefine::ObserverNpInfoRequest, uid);
}

void LobbyRankListGreatPlayerPanel::OnClickItem(const std::string& uid) {
    ShowPlayerProfile(*listScrollView, uid);
}

void LobbyRankListNameplatePanel::OnClickItem(const std::string& uid) {
    ShowPlayerProfile(*listScrollView, uid);
}
}   // namespace GameUI
