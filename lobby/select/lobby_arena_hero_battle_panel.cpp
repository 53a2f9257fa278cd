/*
 * Shows how the player has fared with a hero, in a view beside a seat. OnInit collects the views
 * in seat order, and OnShow requests the statistics if none are stored. A tap on a hero arrives as
 * an event: OnShowHeroBattle picks the view, fills it and announces its seat, so that
 * LobbyArenaInfoPanel can redraw its rows. OnHideHeroBattle does the reverse. The hero and player
 * of the last tap are remembered, so that a changed choice closes the record.
 */
#include "lobby/select/lobby_arena_hero_battle_panel.h"
#include "base/fatal_define.h"
#include "core/app/user_info_manager.h"
#include "core/ui/ui_tools.h"
#include "lobby/heroes/hero_tables.h"
#include "lobby/players/summoner_mgr.h"
#include "lobby/records/battle_statistics.h"
#include "lobby/records/events.h"
#include "lobby/rooms/events.h"
#include "lobby/rooms/room_mgr.h"
#include "lobby/select/events.h"
#include "net/ask_lobby.h"
#include "net/message_args.h"
#include "protocol/limits.h"
#include "protocol/messages/battle_records.h"

namespace GameUI {

namespace {
// Request, storage and lookup share this value. If they differed, Statistics() would miss the data
// that arrived.
constexpr int season = BattleStatistics::AllSeasons;

// Null as long as no statistics for this map and season are stored.
Ref<BattleStatisticsData> Statistics() {
    return BattleStatisticsManager::Instance().GetBattleStatisticsData(MapType::Valley, season);
}
}   // namespace

void LobbyArenaHeroBattlePanel::OnInit(UIPanel& panel) {
    for (int i = 0; i < seatsPerCamp; ++i) {
        const std::string place = "Index" + std::to_string(i);
        SceneObject* const object = panel.Owner().Find(place);
        UIContainer* const container = object ? object->Get<UIContainer>() : nullptr;
        if (!container) {
            GameLogging::Error("LobbyArenaHeroBattlePanel has no {0}", place);
            // The index in heroBattles_ must equal the seat, so the loop stops at a gap instead of
            // skipping it. Without Index2 there are views for seats 0 and 1 only, and a request
            // for seat 3 is refused rather than shown in the wrong place.
            break;
        }
        heroBattles_.push_back(make<UIHeroBattle>(*container));
        heroBattles_.back()->view->SetActive(false);
    }
}

void LobbyArenaHeroBattlePanel::OnShow() {
    // Until the answer is stored, a tap finds no statistics and Show displays zeros.
    if (!Statistics()) {
        GameMsg::UserQueryBattleStatisticsRequest request;
        // Taking the type from the field keeps the cast right if the message changes its type.
        request.SType = decltype(request.SType)(MapType::Valley);
        request.SeasonId = season;
        TellLobby(request);
    }
    Listen<&This::OnShowHeroBattle>(LobbyEvent::SELECT_HERO_SHOW_HERO_BATTLE);
    Listen<&This::OnHideHeroBattle>(LobbyEvent::SELECT_HERO_HIDE_HERO_BATTLE);
    Listen<&This::HideAll>(LobbyEvent::SELECT_HERO_CLICK_BACKGROUND);
    Listen<&This::OnRefreshSelectedChange>(LobbyEvent::ROOM_POS_INFO_UPDATE_VIEW);
    Listen<&This::OnStatisticsDataUpdate>(LobbyEvent::LOBBY_USER_STATISTICSDATA_UPDATE);
}

void LobbyArenaHeroBattlePanel::OnStatisticsDataUpdate(const Ref<BattleStatisticsData>& statistics) {
    // Stored under the map type the answer carries, so Statistics() finds it only if that is
    // Valley.
    BattleStatisticsManager::Instance().AddBattleStatisticsData(statistics->sType, statistics, season);
}

void LobbyArenaHeroBattlePanel::OnShowHeroBattle(const ArenaHeroRateAndTimes& record) {
    if (!MobaRoom::RoomMgr::Instance().IsEnableHeroBattle()) return;
    // Seats of the second camp are numbered after those of the first, but share the same views.
    // With five seats per camp, index 7 becomes seat 2.
    const int seat = record.Index >= seatsPerCamp ? record.Index - seatsPerCamp : record.Index;
    if (seat < 0 || seat >= int(heroBattles_.size()))
        return GameLogging::Fatal(FatalDefine::ArrayArgumentException,
                                  "There is no view for the statistics of seat {0} (requested by {1})", seat,
                                  SummonerMgr::Instance().PlayerUid);
    // Only one record is open at a time. The old view is switched off directly, because
    // OnHideHeroBattle would also raise ONHIDE and redraw the rows once more than needed.
    if (seat_ >= 0) heroBattles_[seat_]->view->SetActive(false);
    seat_ = seat;
    heroId_ = record.HeroId;
    summonerId_ = record.SummonerId;
    heroBattles_[seat]->Show(record.HeroId, record.IsSelf);
    Raise(LobbyEvent::SELECT_HERO_HERO_BATTLE_ONSHOW, seat);
}

void LobbyArenaHeroBattlePanel::OnHideHeroBattle(const EventArg& slot) {
    // Null both for an empty argument and for one of another type. The next test separates them:
    // an empty one closes all views, while a wrong type or an index without a view is ignored.
    const int* const onlyIndex = slot.As<int>();
    if (slot && (!onlyIndex || *onlyIndex < 0 || *onlyIndex >= int(heroBattles_.size()))) return;
    for (int i = 0; i < int(heroBattles_.size()); ++i)
        if (!onlyIndex || *onlyIndex == i) heroBattles_[i]->view->SetActive(false);
    // Closing some other seat's view isn't announced, as the open record remains. seat_ keeps its
    // value, so it names the record opened last, which may be hidden by now.
    if (!onlyIndex || *onlyIndex == seat_) Raise(LobbyEvent::SELECT_HERO_HERO_BATTLE_ONHIDE);
}

// The player may have another hero now.
void LobbyArenaHeroBattlePanel::OnRefreshSelectedChange() {
    const Ref<MobaRoom::Room> room = MobaRoom::RoomMgr::Instance().CurRoom();
    if (!room) return GameLogging::Error("Can't update a player's statistics: there is no room");
    const MobaRoom::SeatInfo* const seat = room->RoomInfo->GetSeatInfo(summonerId_);
    const Ref<Summoner> player = seat ? seat->Summoner() : nullptr;
    // Before the first record seat_ is -1, which OnHideHeroBattle rejects, so nothing is raised
    // then.
    if (player && player->SummonerInfo->HeroId() != heroId_) OnHideHeroBattle(seat_);
}

void LobbyArenaHeroBattlePanel::UIHeroBattle::Show(int hero, bool isOwn) {
    heroId = hero;
    isSelf = isOwn;
    // Cleared first, so that a hero without an entry shows 0% and no battles instead of the
    // previous hero's numbers.
    winRate = battleTimes = 0;
    if (const Ref<BattleStatisticsData> record = Statistics()) {
        for (const auto& entry : record->firstThreeInfo)
            if (entry.heroId == hero) {
                winRate = entry.WinRate();
                battleTimes = entry.totalTimes;
            }
    } else {
        GameLogging::Fatal(FatalDefine::LobbyArenaHeroBattlePanelNullException,
                           "The lobby hasn't sent the player's statistics");
    }
    view->SetActive(true);
    winRateText->SetText(Format("{0}%", winRate));
    battleTimesText->SetText(LocalText("SelectHero.BattleTimes", battleTimes));
    sendButtonText->SetText(LocalText(isOwn ? "Msg_Send" : "Msg_StriveFor"));
}

void LobbyArenaHeroBattlePanel::UIHeroBattle::OnSend() {
    // Sends the numbers stored by Show, so the message agrees with what the player sees even if
    // newer statistics have arrived since.
    RoomHeroTalkArgs talk{.summerId = SummonerMgr::Instance().PlayerUid,
                          .heroId = heroId,
                          .talkId = HeroIDDataMgr::Instance().RandomHeroTalkId(heroId),
                          .winRate = winRate,
                          .battleTimes = battleTimes,
                          .isSelf = isSelf};
    Raise(LobbyEvent::LOBBY_SELECT_HERO_SEND_HERO_TALK, talk);
}
}   // namespace GameUI
