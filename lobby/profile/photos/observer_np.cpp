#include "lobby/profile/photos/observer_np.h"
#include "core/app/core_util.h"
#include "core/events/ui_event_manager.h"
#include "lobby/profile/events.h"
#include "lobby/profile/profile_records.h"
#include "lobby/rooms/events.h"
#include "lobby/rooms/mates/refloat_teammates_mgr.h"
#include "lobby/rooms/room_mgr.h"
#include "net/ask_lobby.h"
#include "protocol/messages/observe.h"

namespace Social = SocialityEventDefine;

void ObserverNpBusiness::OnStart() {
    Listen<&ObserverNpBusiness::OnObserverNpInfoRequest>(Social::ObserverNpInfoRequest);
    Listen<&ObserverNpBusiness::OnObserverNpInfoResponse>(Social::ObserverNpInfoResponse);
}

void ObserverNpBusiness::OnObserverNpInfoRequest(const std::string& uid) {
    if (uid.empty()) return GameLogging::Error("Can't load a nameplate: no player id");
    if (uid == SocietyMgr::Instance().PlayerId)   // the player's own is in the profile
        return GameLogging::Error("Not loading the player's own nameplate: it is in their profile");
    GameMsg::ObserverUserSimpleNpInfoRequest request;
    request.TargetId = uid;
    if (!AskLobby(request)) SocietyMgr::Instance().CurObserverType = ObserverType::NpDetail;
}

static void UpdatePlayer(const ObserverNpInfoArgs& told, SocietyInfo& player) {
    player.Name() = told.Name;
    player.LookFace() = told.LookFace;
    player.HeadFrame() = told.HeadFrame;
    player.Level() = told.Level;
    player.VipLevel() = told.VipLevel;
    player.Headgear() = told.Headgear;
    player.Type = SocietyType(told.Auth);
    Nameplate& card = player.Nameplate;
    card.FrameId = told.NpFrame;
    card.Score.SetValue(told.NpScore);
    card.Signature = told.Signature;
    card.Sex = told.Sex;
    card.Interests = told.Interests;
    card.Decorate = told.Decorates;
    card.Medal.clear();
    for (const int id : told.Medals) card.Medal.push_back({id, "", ""});
    player.VoiceActor.Popularity = told.Popularity;
    player.VoiceActor.FocusCount = told.VaFansNum;
    player.VoiceActor.Voice = SocietyHelp::DeserializeVoice(told.Voice);
    player.VoiceActor.Photos = told.Photos;
}

// Whether this is a voice actor whose photos a screen shows: the player who invites, or the mate in a room
// for two.
static bool IsMate(const std::string& uid) {
    RefloatTeammatesMgr& mates = RefloatTeammatesMgr::Instance();
    const auto room = MobaRoom::RoomMgr::Instance().CurRoom();
    const bool isSocialRoom = room && room->RoomInfo->RoomTarget == MobaRoom::RoomTarget::Soclial;
    const RefloatTeammatesData* const mate = mates.TryGetCaughtMate(uid);
    return (uid == mates.CurInviterUid || isSocialRoom) && mate &&
           SocietyType(mate->Auth) == SocietyType::VoiceActor;
}

void ObserverNpBusiness::OnObserverNpInfoResponse(const ObserverNpInfoArgs& told) {
    const Ref<SocietyInfo> player = SocietyHelp::CreateSociety(told.RoleId);
    UpdatePlayer(told, *player);
    // Reset at once, as the next request may be for a nameplate.
    if (std::exchange(SocietyMgr::Instance().CurObserverType, ObserverType::NpDetail) ==
        ObserverType::Photos) {
        if (IsMate(told.RoleId)) Raise(Social::RequestRefloaterPhotoWallData);
        return;
    }
    const bool isVoiceActor = player->Type == SocietyType::VoiceActor;
    if (!isVoiceActor && player->Type != SocietyType::Normal && player->Type != SocietyType::Verifying)
        return;
    const char* const panel = isVoiceActor ? "LobbyNpPictureWallPanel_Other" : "LobbyNpCheckPanel";
    if (Core().UI().IsShow(panel)) Core().UI().Hide(panel);
    Intent intent{{isVoiceActor ? "OpenVaNpPanel" : "OpenNormalNpPanel", told.RoleId},
                  {"BattleTeam", told.SimpleTeamData}};
    if (told.punishData) intent.Add({"PunishData", *told.punishData});
    Core().UI().Show(panel, intent);
}
