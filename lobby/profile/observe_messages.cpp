#include "core/events/ui_event_manager.h"
#include "core/panels/windows/window.h"
#include "lobby/legion/legion_tables.h"
#include "lobby/profile/events.h"
#include "lobby/profile/heads.h"
#include "lobby/profile/observe_user_info.h"
#include "lobby/profile/profile_records.h"
#include "lobby/records/battle_record_rows.h"
#include "lobby/records/personal_records.h"
#include "net/ask_lobby.h"
#include "net/receivers.h"
#include "protocol/messages/nameplates.h"
#include "protocol/messages/observe.h"

// Receives the lobby's messages about other players, and about photos.
namespace {
using namespace GameMsg;
namespace E = LobbyEvent;
namespace Social = SocialityEventDefine;

// ---- Nameplates

void OnNameplate(const ObserverUserSimpleNpInfoResponse& answer) {
    if (!answer.HasRes) return;
    const auto& told = answer.Res;
    ObserverNpInfoArgs player;
    player.RoleId = *told.RoleId;
    player.Name = *told.Name;
    player.LookFace = HeadId(told);
    player.HeadFrame = told.HeadFrame;
    player.NpScore = told.NpScore;
    player.NpFrame = told.NpFrame;
    player.Signature = *told.Signature;
    player.Sex = told.Sex;
    player.Auth = told.Auth;
    if (told.Voice) player.Voice = *told.Voice;
    player.Popularity = told.PhotoHotNum;
    player.Medals = told.Medal;
    player.Interests = told.Interest;
    player.Decorates = SocietyHelp::GetDecorateData(told.Decorate);
    for (const auto& photo : told.Photos) player.Photos.push_back(*photo.BigUrl);
    player.Level = told.Level;
    player.VipLevel = told.VipLev;
    player.Headgear = told.Headgear;
    player.VaFansNum = told.VaFansNum;
    if (!answer.StatusInfo.empty())
        player.punishData = PunishData{answer.StatusInfo[0].Status, answer.StatusInfo[0].Time};
    if (answer.HasBattleTeamInfo && !IsNullOrEmpty(answer.BattleTeamInfo.BattleTeamId))
        player.SimpleTeamData = {*answer.BattleTeamInfo.Name, *answer.BattleTeamInfo.NameAbbr};
    Raise(Social::ObserverNpInfoResponse, player);
}

void OnState(ObserverUserSimpleInfoAndStatusByUidResponse& answer) {
    const bool known = answer.Code == 0 && answer.HasUser;
    Raise(E::LOBBY_QUERYROLESTATEDATAEVENT, known ? EventArg::Record(answer.User) : EventArg());
}

// ---- Profiles

void OnProfile(const ObserveUserInfoByUidResponse& told) {
    const auto player = make<UserBaseInfoData>();
    player->uid = *told.Uid;
    player->name = *told.Name;
    player->level = told.Level;
    player->vipLev = told.VipLev;
    player->headgear = told.Headgear;
    player->lookFace = HeadId(told);
    player->headBox = told.HeadFrame;
    player->state = told.State;
    player->ladderLevel = told.LadderLevel;
    player->ladderStatusFlag = told.LadderStatusFlag;
    player->heroNum = told.HeroNum;
    player->skinNum = told.SkinNum;
    player->petNum = told.PetNum;
    player->ladderScore = told.LadderScore;
    player->maxLadderScore = told.MaxLadderScore;
    player->maxLadderLevel = told.MaxLadderLevel;
    player->reputation = told.Reputation;
    player->legionId = *told.LegionId;
    player->legionLev = told.LegionLev;
    player->legionName = *told.LegionName;
    player->legionType = told.LegionType;
    player->legionTitle = told.LegionTitle;
    if (told.HasLegionMedal)
        player->legionIconPath = LegionBadgeItemDataMgr::IconPath(std::max(1, told.LegionMedal));
    player->clickGoodNum = told.Praise;
    player->skinId = told.SkinId;
    for (const auto& season : told.LadderSeasons) {
        HistoryRankData& history = player->ladderSeasons.emplace_back();
        history.SeasonId = season.SeasonId;
        history.MaxLadderLevel = season.MaxLadderLevel;
        history.MaxLadderScore = season.MaxLadderScore;
    }
    const Ref<SocietyInfo> society = SocietyHelp::CreateSociety(player->uid);
    society->Nameplate.Sex = told.Sex;
    society->Type = SocietyType(told.Auth);
    Raise(E::LOBBY_USER_SEARCH_DONE, player);
}

// The responses don't name the player, and another profile may be open by now.
template <class Request> bool IsForShownPlayer() {
    Request asked;
    return !AnsweredRequest(asked) || *asked.Uid == ObserveUserInfoMgr::Instance().UID();
}

void OnStatistics(const ObserveBattleStatisticsResponse& answer) {
    if (!IsForShownPlayer<ObserveBattleStatisticsRequest>()) return;
    Raise(E::LOBBY_ObserveBattleStatisticsResponse, ReadStatistics(answer.BattleStatistics));
}

void OnRecordBook(const ObserveBattleRecordBookResponse& answer) {
    if (answer.GameType != LobbyPersonalRecordsMgr::Instance().recordGameType ||
        !IsForShownPlayer<ObserveBattleRecordBookRequest>())
        return;   // the player or the kind has changed since
    Raise(E::LOBBY_ObserveBattleRecordBookResponse, ReadBook(answer));
}

void OnReported(const ReportPhotoWallPhotoResponse&) { GameUI::Window::Hint("Nameplate_Report_Succ"); }

constexpr Receiver receivers[] = {
    Receive<ObserverUserSimpleNpInfoResponse>().Tip().Call<OnNameplate>(),
    Receive<ObserverUserSimpleInfoAndStatusByUidResponse>().Call<OnState>(),
    Receive<ObserveUserInfoByUidResponse>().Tip().Call<OnProfile>(),
    Receive<ObserveBattleStatisticsResponse>().Tip().Call<OnStatistics>(),
    Receive<ObserveBattleRecordBookResponse>().Tip().Call<OnRecordBook>(),

    Receive<HandlePhotoWallResponse>().Tip().RaiseMessage(Social::HandlePhotoWallCallback),
    Receive<ReportPhotoWallPhotoResponse>().Tip().Call<OnReported>(),
    Receive<ApplyAuthResponse>().Tip().RaiseMessage(Social::VaApproveSuccess),
};
}   // namespace

std::span<const Receiver> ObserveReceivers() { return receivers; }
