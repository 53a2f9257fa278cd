/*
 * Shows the player's ladder place and decides when to ask the lobby server for it again. OnShow
 * first draws what the rank data already holds, then sends a request if the place is marked dirty;
 * an event redraws the block later. The mark lives in the shared rank data, where a timer or a
 * reconnect sets it.
 */
#include "lobby/main/rank_block.h"
#include "core/app/user_info_manager.h"
#include "lobby/login/events.h"
#include "lobby/profile/rank_names.h"
#include "lobby/ranks/events.h"
#include "lobby/ranks/rank_lists.h"
#include "lobby/rooms/events.h"
#include "lobby/seasons/new_season.h"
#include "net/ask_lobby.h"
#include "net/recovery/events.h"
#include "protocol/limits.h"
#include "protocol/messages/rank_lists.h"

using namespace GameUI;

static RankListUIDataMgr& Ranks() { return RankListUIDataMgr::Instance(); }

void RankBlock::OnStart() {
    Listen<&RankBlock::DisplayRankListMsg>(whileStarted, LobbyEvent::LOBBY_RANKLIST_MyDonInMain);
    Listen<&RankBlock::OnRankOpenTime>(whileStarted, LobbyEvent::LOBBY_RANK_OPEN_TIME);
    Listen<&RankBlock::OnReconnect>(whileStarted, LobbyEvent::LOBBY_LOGIN_Reconnect);
}

void RankBlock::OnShow() {
    Listen<&RankBlock::OnRefreshShowNewseason>(whileShown, NewSeasonEvent::REFRESH_SHOW_NEWSEASON);
    DisplayRankListMsg();
    CheckGetSelfLadderRank();
    OnRefreshShowNewseason();
}

void RankBlock::DisplayRankListMsg() {
    constexpr int lowestLevel = 1;
    const RankListUIData& self = Ranks().GetSelfDonInMain();
    const RankNameIconData* const sign = UserRankNameIconDataMgr::Instance().GetData(lowestLevel);
    // Without an icon path of its own, the rank gets the sign of the lowest level; if that is
    // missing too, the image stays as it was.
    const std::string icon =
        self.donRankIconPath.empty() && sign ? sign->smallSignPath : self.donRankIconPath;
    if (!icon.empty()) rankIconImage->SetSpriteAsync(icon);
    // Only the lowest bit of the status flag counts, so 3 passes and 2 doesn't. When active, ranks
    // from 1 to rankedPlaces show as a number; 0 or anything larger shows the no-rank text.
    const bool active = UserInfoManager::Instance().LadderStatusFlag.Value() & 1 && !self.outSideRank,
               hasPlace = self.rank > 0 && self.rank <= rankedPlaces;
    if (active && hasPlace) rankLevelText->SetText(std::to_string(self.rank));
    rankLevelText->SetActive(active && hasPlace);
    noRankText->SetActive(active && !hasPlace);
    noActiveImage->SetActive(!active);
    const bool showsFriends = Ranks().selectedArea == RankAreaType::friends;
    rankTypeText->SetText(LocalText(showsFriends ? "RankType.Friend" : "RankType.All"));
}

void RankBlock::CheckGetSelfLadderRank() {
    if (!Ranks().isDirtyMySelfRankInMain) return;
    constexpr int refreshIntervalMs = 180'000;
    TellLobby<&GameMsg::RankListGetSelfLadderRankRequest::Type>(Ranks().selectedArea);
    // Drops the earlier timer so that the three minutes count from the latest request. The new one
    // only sets the dirty mark; the next request waits for OnShow or a reconnect.
    Core().Timer().RemoveTimer(dirtyRankInMainTimer_);
    dirtyRankInMainTimer_ =
        Core().Timer().AddTimer(refreshIntervalMs, bind<&RankBlock::DirtyMySelfRankInMain>(this));
}

void RankBlock::OnReconnect() {   // a new season may have begun
    DirtyMySelfRankInMain();
    CheckGetSelfLadderRank();
}

void RankBlock::DirtyMySelfRankInMain() { Ranks().isDirtyMySelfRankInMain = true; }

void RankBlock::OnRankOpenTime(const std::string& time) { rankOpenTimeText->SetText(time); }
void RankBlock::OnRefreshShowNewseason() { newseasonFlag->SetActive(NewSeasonMgr::Instance().IsNewSeason()); }
