/*
 * Keeps the data behind the new-season screens in NewSeasonMgr and fills it from the lobby's
 * answers. A UI event reaches ReqNewSeasonAllInfo, which asks only for what is still empty; the
 * answers come back as events, are copied into the manager's optionals, and further events tell
 * the screens to redraw. Begin sets the current season and drops what belonged to another one, so
 * the next request asks again.
 */
#include "lobby/seasons/new_season.h"
#include "core/app/user_info_manager.h"
#include "core/events/ui_event_manager.h"
#include "core/settings/time_helper.h"
#include "lobby/rooms/events.h"
#include "lobby/seasons/events.h"
#include "lobby/seasons/ladder_seasons.h"
#include "net/ask_lobby.h"
#include "protocol/messages/role.h"
#include "protocol/messages/seasons.h"

using namespace GameMsg;
static NewSeasonMgr& Seasons() { return NewSeasonMgr::Instance(); }

bool NewSeasonMgr::IsNewSeason(int showDay) const {
    // Splits the decimal date: 20261231 gives year 2026, month 202612 % 100 = 12 and day 31.
    const int year = SeasonBeginTime / 10000, month = SeasonBeginTime / 100 % 100,
              day = SeasonBeginTime % 100;
    // Until Begin has run the date is 0, so month and day are 0 and ok() fails; no DateTime is
    // built from it.
    if (!std::chrono::year_month_day(std::chrono::year(year), std::chrono::month(unsigned(month)),
                                     std::chrono::day(unsigned(day)))
             .ok())
        return false;
    const DateTime now = TimeHelper::LobbyNow();
    const auto passed = now - DateTime(year, month, day);
    // Both ends count: with showDay 7 the answer is true from the first day's DateTime until
    // exactly 168 hours later. A season still to come gives a negative span and false.
    return passed >= passed.zero() && passed <= std::chrono::days(showDay);
}

bool NewSeasonMgr::IsNewSeason() const {
    const LadderSeasonData* const season = LadderSeasonDataMgr::Instance().GetData(CurSeasonId);
    return season && IsNewSeason(season->m_ShowDays);
}

void NewSeasonMgr::Begin(int seasonId, int beginTime) {
    // The ids must be compared before CurSeasonId is overwritten. A repeated call with the same id
    // keeps the data and only updates the date.
    if (CurSeasonId != seasonId) OnUnload();   // the data belongs to the previous season
    CurSeasonId = UserInfoManager::Instance().CurrSeasonId = seasonId;
    SeasonBeginTime = beginTime;
    Raise(NewSeasonEvent::REFRESH_SHOW_NEWSEASON);
}

void NewSeasonMgr::OnUnload() {
    LastSeasonBaseInfo.reset();
    LastSeasonDetailInfo.reset();
    AdvertiseInfo.reset();
    LastSeasonId = 0;
}

void NewSeasonBusiness::OnStart() {
    using This = NewSeasonBusiness;
    Listen<&This::ReqNewSeasonAllInfo>(NewSeasonEvent::UI_REQ_NEWSEASON_ALL_INFO);
    Listen<&This::OnMsgBaseInfoReceive>(NewSeasonEvent::MSG_LAST_SEASON_INFO_RECEIVE);
    Listen<&This::OnMsgNewseasonAdvertiseReceive>(NewSeasonEvent::MSG_NEWSEASON_ADVERTISE_RECEIVE);
}

void NewSeasonBusiness::ReqNewSeasonAllInfo() {
    if (!Seasons().LastSeasonBaseInfo || !Seasons().LastSeasonDetailInfo)
        TellLobby(QueryLastSeasonHonorRequest());
    if (!Seasons().AdvertiseInfo) TellLobby(QueryPrimaryLadderRequest());
}

void NewSeasonBusiness::OnMsgBaseInfoReceive(const QueryLastSeasonHonorResponse& answer) {
    // Stored even when 0, and before the events below, because the page count is worked out from
    // it.
    Seasons().LastSeasonId = answer.LastSeasonId;
    if (answer.LastSeasonId) {
        // emplace() starts from a fresh object, so a second answer doesn't add its heroes to the
        // earlier list.
        LastSeasonBaseInfo& last = Seasons().LastSeasonBaseInfo.emplace();
        last.SeasonInfo = {{answer.SeasonInfo.TotalTimes, answer.SeasonInfo.WinTimes},
                           answer.SeasonInfo.MaxRanking,
                           answer.SeasonInfo.MaxLadderLevel,
                           answer.SeasonInfo.MaxLadderScore,
                           answer.SeasonInfo.MaxStreakTimes};
        const auto& partner = answer.BestPartner;
        last.BestPartner = {PlayerLook::Of(partner), *partner.FriendId, partner.PlayTimes};
        for (const auto& hero : answer.OftenUseHero)
            last.OftenUseHeroes.push_back({hero.HeroId, hero.TotalTimes});
    } else {
        GameLogging::Warn("There is no previous season: {0}", int(answer.LastSeasonId));
    }
    if (answer.HasBattleAna) {
        const auto& all = answer.BattleAna;
        // Filled by position: the order must match the fields of LastSeasonDetailInfo. They are
        // all int, so the compiler accepts a swapped pair.
        Seasons().LastSeasonDetailInfo = {
            all.TotalKill,    all.KillSoldiers,    all.WildMonster,  all.LittleDragon, all.BigDragon,
            all.DestroyTower, all.DestroyBarracks, all.TotalAssists, all.TotalDamage,  all.BeHurtAmount,
            all.Mvp,          all.MvpOfFailSide,   all.Legendary,    all.PentaKill,    all.QuadraKill,
            all.TripleKill,   all.OftenUseSkinId};
    }
    // The page count is set first, then the open pages redraw.
    Raise(NewSeasonEvent::CREATE_PAGE_VIEW);
    Raise(NewSeasonEvent::REFRESH_NEWSEASON_ALL_VIEW);
}

void NewSeasonBusiness::OnMsgNewseasonAdvertiseReceive(const QueryPrimaryLadderResponse& answer) {
    Seasons().AdvertiseInfo = {answer.SeasonId, answer.PrimaryLadderScore, answer.PrimaryLadderLevel};
    Raise(NewSeasonEvent::REFRESH_NEWSEASON_ALL_VIEW);
}
