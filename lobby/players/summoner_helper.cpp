/*
 * Builds the texts that screens show for a player's state and for the number of friends, and tells
 * which side the local player is on. A state text is chosen by priority: a running punishment,
 * then a ban from battles, then the plain state from StateText. Durations are measured in seconds
 * against the lobby's clock. The friend counts are those of the last RefreshFriendListData.
 */
#include "lobby/players/summoner_helper.h"
#include "base/game_logging.h"
#include "base/game_time.h"
#include "core/settings/lobby_timer_format.h"
#include "engine/text/localization.h"
#include "lobby/players/summoner_mgr.h"

namespace {
using enum SummonerState;
using Time = LobbyTimerFormat;

std::string StateText(SummonerState state, int since, int lastLogout) {
    switch (state) {
    case Free: return LocalText("FriendState.Free");
    case Teaming: return LocalText("FriendState.Team");
    case Matching: return LocalText("FriendState.Match");
    case Battle:
        // With the clock at 10000 and a battle that began at 9935, 65 seconds have passed and the
        // text shows 01:05.
        return LocalText("FriendState.Battle",
                         Time::SetClockMMSSFormat(int(Clocks::Lobby().NowSeconds()) - since));
    case SoonPlay: return LocalText("Friend.Fighting");
    case OutLine: break;
    default: return "";
    }
    if (lastLogout == 0) return LocalText("FriendState.OutLine");
    const int offlineSeconds = int(Clocks::Lobby().NowSeconds()) - lastLogout;
    // With the default limit, a friend who left 1199 seconds ago has just gone; from 1200 on, the
    // elapsed time is shown.
    if (offlineSeconds < SummonerHelper::JustOutlineTime) return LocalText("FriendState_JustOutLine");
    return LocalText("FriendState.OutLine") + Time::SetElapsedTimeFormat(offlineSeconds);
}
}   // namespace

std::string SummonerHelper::GetSummonStateString(SummonerState state, const SummonerInfo& info) {
    if (const std::string punishment = GetSummonerPunishTime(state, info.PunishTime); !punishment.empty())
        return punishment;
    if (const int left = info.ForbidTime - int(Clocks::Lobby().NowSeconds()); state != OutLine && left > 0)
        return LocalText("FriendState.BanWar", Time::SetElapsedTimeFormat(left));
    return StateText(state, info.Time, info.LastLogout);
}

std::string SummonerHelper::GetSummonStateString(SummonerState state, int since) {
    // StateText reads the first time only for battles and the second only for offline players, so
    // one value can serve as both.
    return StateText(state, since, since);
}

std::string SummonerHelper::GetSummonerPunishTime(SummonerState state, int PunishTime) {
    // At 10000, a punishment until 10061 leaves 61 seconds, shown as 01:01; one that ends at 10000
    // is already over.
    const int left = PunishTime - int(Clocks::Lobby().NowSeconds());
    return state == OutLine || left <= 0
               ? ""
               : LocalText("FriendState.PunisHment", Time::SetClockMMSSFormat(left));
}

std::string SummonerHelper::GetFriendStateCountString() {
    const SummonerMgr& players = SummonerMgr::Instance();
    return Format("{0}/{1}", players.FriendOnLineCount, players.FriendList.size());
}

std::string SummonerHelper::GetFriendTitleListInfoString() {
    return LocalText("Title.FriendList", GetFriendStateCountString());
}

std::string SummonerHelper::GetFriendListInfoCountString() {
    const SummonerMgr& players = SummonerMgr::Instance();
    return LocalText("Friend.List", players.FriendOnLineCount, players.FriendList.size());
}

bool SummonerHelper::IsOnSummonerStateFriendList(SummonerState old, SummonerState now) {
    return old != now && (old == OutLine || now == OutLine);
}

MobaRoom::Camp SummonerHelper::GetMainPlayerCamp() {
    if (const Ref<Summoner> player = SummonerMgr::Instance().Player()) return player->Camp;
    GameLogging::Error("The local player is unknown; assuming side A");
    return MobaRoom::Camp::CampA;
}

MobaRoom::Camp SummonerHelper::GetAllyCamp() {
    const MobaRoom::Camp camp = GetMainPlayerCamp();
    return camp == MobaRoom::Camp::Referee ? MobaRoom::Camp::CampA : camp;
}
