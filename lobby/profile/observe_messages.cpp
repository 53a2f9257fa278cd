/*
 * Turns the lobby's answers about other players into events for the screens. The table at the end
 * connects a response type to its handler, or raises the message itself as an event. Handlers copy
 * the fields that the screens need into a record of their own and raise it. Statistics and record
 * books are first checked against the profile that is open now, since answers can arrive after the
 * player has moved on.
 */
#include "core/events/ui_event_manager.h"
#include "core/panels/windows/window.h"
#include "lobby/legion/legion_tables.h"
#include "lobby/profile/events.h"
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
namespace Event = LobbyEvent;

// ---- Nameplates

void OnNameplate(const ObserverUserSimpleNpInfoResponse& answer) {
    // Without a result no event is raised, so listeners hear nothing about this request.
    if (!answer.HasRes) return;
    const auto& nameplate = answer.Res;
    ObserverNpInfoArgs player;
    player.SetLook(PlayerLook::Of(nameplate));
    player.RoleId = *nameplate.RoleId;
    player.NpScore = nameplate.NpScore;
    player.NpFrame = nameplate.NpFrame;
    player.Signature = *nameplate.Signature;
    // The voice is optional. Without one player.Voice keeps its default.
    if (nameplate.Voice) player.Voice = *nameplate.Voice;
    player.Popularity = nameplate.PhotoHotNum;
    player.Medals = nameplate.Medal;
    player.Interests = nameplate.Interest;
    player.Decorates = SocietyHelp::GetDecorateData(nameplate.Decorate);
    // Of a photo just the address of the large picture is passed on, in the order of the answer.
    for (const auto& photo : nameplate.Photos) player.Photos.push_back(*photo.BigUrl);
    player.Level = nameplate.Level;
    player.VaFansNum = nameplate.VaFansNum;
    // The list can be empty, and just its first entry is used. Without an entry punishData keeps
    // its default.
    if (!answer.StatusInfo.empty())
        player.punishData = PunishData{answer.StatusInfo[0].Status, answer.StatusInfo[0].Time};
    // An answer can have team info with an empty id, which counts as having no team.
    if (answer.HasBattleTeamInfo && !IsNullOrEmpty(answer.BattleTeamInfo.BattleTeamId))
        player.SimpleTeamData = {*answer.BattleTeamInfo.Name, *answer.BattleTeamInfo.NameAbbr};
    Raise(SocialityEventDefine::ObserverNpInfoResponse, player);
}

// Unlike OnNameplate, this raises its event even on failure, with an empty argument, so a listener
// must check for that before it reads the user.
void OnState(ObserverUserSimpleInfoAndStatusByUidResponse& answer) {
    const bool isKnown = answer.Code == 0 && answer.HasUser;
    Raise(Event::LOBBY_QUERYROLESTATEDATAEVENT, isKnown ? EventArg::Record(answer.User) : EventArg());
}

// ---- Profiles

void OnProfile(const ObserveUserInfoByUidResponse& answer) {
    const auto player = make<UserBaseInfoData>();
    player->uid = *answer.Uid;
    // Also supplies the sex and auth that are copied to the society below, as nothing else here
    // sets them.
    player->SetLook(PlayerLook::Of(answer));
    player->level = answer.Level;
    player->state = int(answer.State);
    player->ladderLevel = answer.LadderLevel;
    player->ladderStatusFlag = answer.LadderStatusFlag;
    player->heroNum = answer.HeroNum;
    player->skinNum = answer.SkinNum;
    player->petNum = answer.PetNum;
    player->ladderScore = answer.LadderScore;
    player->maxLadderScore = answer.MaxLadderScore;
    player->maxLadderLevel = answer.MaxLadderLevel;
    player->reputation = answer.Reputation;
    player->legionId = *answer.LegionId;
    player->legionLev = answer.LegionLev;
    player->legionName = *answer.LegionName;
    player->legionType = int(answer.LegionType);
    player->legionTitle = int(answer.LegionTitle);
    // Medal numbers below 1 are raised to 1, so a legion whose medal is 0 gets the picture of
    // medal 1. Without a medal the path stays unset.
    if (answer.HasLegionMedal)
        player->legionIconPath = LegionBadgeItemDataMgr::IconPath(std::max(1, answer.LegionMedal));
    player->clickGoodNum = answer.Praise;
    player->skinId = answer.SkinId;
    for (const auto& season : answer.LadderSeasons) {
        HistoryRankData& history = player->ladderSeasons.emplace_back();
        history.SeasonId = season.SeasonId;
        history.MaxLadderLevel = season.MaxLadderLevel;
        history.MaxLadderScore = season.MaxLadderScore;
    }
    // The sex and type go into the society entry before the event is raised, so listeners run
    // after both are set.
    const Ref<SocietyInfo> society = SocietyHelp::CreateSociety(player->uid);
    society->Nameplate.Sex = player->sex;
    society->Type = player->auth;
    Raise(Event::LOBBY_USER_SEARCH_DONE, player);
}

// The responses don't name the player, and another profile may be open by now.
template <class Request> bool IsForShownPlayer() {
    // The uid is taken from the request that was answered. If A's data was asked for and B's
    // profile is open when it arrives, A and B differ and the answer is dropped. The template
    // argument must be the request type that belongs to the response.
    const std::string shown = ObserveUserInfoMgr::Instance().UID();
    return *AnsweredRequest<&Request::Uid>(shown) == shown;
}

void OnStatistics(const ObserveBattleStatisticsResponse& answer) {
    if (!IsForShownPlayer<ObserveBattleStatisticsRequest>()) return;
    Raise(Event::LOBBY_ObserveBattleStatisticsResponse, ReadStatistics(answer.BattleStatistics));
}

void OnRecordBook(const ObserveBattleRecordBookResponse& answer) {
    // The answer names its game type, so that can be compared directly, while the player has to be
    // found through the request.
    if (answer.GameType != LobbyPersonalRecordsMgr::Instance().recordGameType ||
        !IsForShownPlayer<ObserveBattleRecordBookRequest>())
        return;   // the player or the kind has changed since
    Raise(Event::LOBBY_ObserveBattleRecordBookResponse, ReadBook(answer));
}

void OnReported(const ReportPhotoWallPhotoResponse&) { GameUI::Window::Hint("Nameplate_Report_Succ"); }

// The handlers are template arguments, so they have to be declared above the table.
constexpr Receiver receivers[] = {
    Receive<ObserverUserSimpleNpInfoResponse>().DropOutdated().Tip().Call<OnNameplate>(),
    Receive<ObserverUserSimpleInfoAndStatusByUidResponse>().Call<OnState>(),
    Receive<ObserveUserInfoByUidResponse>().Tip().Call<OnProfile>(),
    Receive<ObserveBattleStatisticsResponse>().Tip().Call<OnStatistics>(),
    Receive<ObserveBattleRecordBookResponse>().Tip().Call<OnRecordBook>(),

    Receive<HandlePhotoWallResponse>().Tip().RaiseMessage(SocialityEventDefine::HandlePhotoWallCallback),
    Receive<ReportPhotoWallPhotoResponse>().Tip().Call<OnReported>(),
    Receive<ApplyAuthResponse>().Tip().RaiseMessage(SocialityEventDefine::VaApproveSuccess),
};
}   // namespace

// The span points into the table, which is a constant of static lifetime, so callers may keep it.
std::span<const Receiver> ObserveReceivers() { return receivers; }
