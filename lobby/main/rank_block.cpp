#include "lobby/main/rank_block.h"
#include "core/app/user_info_manager.h"
#include "lobby/ports/ranks.h"
#include "lobby/profile/rank_names.h"
#include "lobby/seasons/new_season.h"
#include "net/messages/lobby_msg_proto.h"
#include "net/messages/rank_lists.h"
#include "net/net_manager.h"

void RankBlock::OnStart() {
    Listen<&RankBlock::DisplayRankListMsg>(whileStarted, LobbyEvent::LOBBY_RANKLIST_MyDonInMain);
    Listen<&RankBlock::OnRankOpenTime>(whileStarted, LobbyEvent::LOBBY_RANK_OPEN_TIME);
}
void RankBlock::OnShow() {
    Listen<&RankBlock::OnRefreshShowNewseason>(whileShown, NewSeasonEvent::REFRESH_SHOW_NEWSEASON);
    DisplayRankListMsg();
    CheckGetSelfLadderRank();
    OnRefreshShowNewseason();
}

void RankBlock::DisplayRankListMsg() {
    constexpr int lowest = 1, lastShown = 100;
    const Ports::RankListUIDataMgr::SelfRank self = Ports::RankListUIDataMgr::GetSelfDonInMain();
    const RankNameIconData* const sign = UserRankNameIconDataMgr::Instance().GetData(lowest);
    const std::string icon =
        self.donRankIconPath.empty() && sign ? sign->smallSignPath : self.donRankIconPath;
    if (!icon.empty()) rnakIconImage->SetSpriteAsync(icon);
    const bool active = UserInfoManager::Instance().LadderStatusFlag.Value() & 1,
               hasPlace = self.rank >= 0 && self.rank <= lastShown;
    if (active && hasPlace) rankLevelText->SetText(std::to_string(self.rank));
    rankLevelText->SetActive(active && hasPlace);
    txtNoRank->SetActive(active && !hasPlace);
    noActiveImage->SetActive(!active);
    const bool friends = Ports::RankListUIDataMgr::selectedArea() == Ports::RankListUIDataMgr::friends;
    txtRankType->SetText(LocalText(friends ? "RankType.Friend" : "RankType.All"));
}
void RankBlock::CheckGetSelfLadderRank() {
    if (!Ports::RankListUIDataMgr::isDirtyMySelfRankInMain()) return;
    constexpr int threeMinutes = 180'000;
    GameMsg::RankListGetSelfLadderRankRequest request;
    request.Type = Ports::RankListUIDataMgr::selectedArea();
    NetManager::Instance().SendToServerLobbyProtocol(GameMsg::ELobbyMsgProto::GetSelfLadderRank, request);
    Core().Timer().RemoveTimer(dirtyRankInMainTimer_);
    dirtyRankInMainTimer_ =
        Core().Timer().AddTimer(threeMinutes, bind<&RankBlock::DirtyMySelfRankInMain>(this));
}
void RankBlock::DirtyMySelfRankInMain() { Ports::RankListUIDataMgr::DirtyMySelfRankInMain(); }

void RankBlock::OnRankOpenTime(const std::string& time) { rankOpenTimeTxt->SetText(time); }
void RankBlock::OnRefreshShowNewseason() { newseasonFlag->SetActive(NewSeasonMgr::Instance().IsNewSeason()); }
