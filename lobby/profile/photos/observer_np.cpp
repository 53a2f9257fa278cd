/*
 * Asks the lobby for another player's profile and, when the answer comes, opens a nameplate panel
 * or merely announces that the player's photos have arrived. The request handler notes in
 * wantedPhotos_ whether only photos are wanted, and the response handler compares the answer's
 * RoleId with it. In both cases the shared record of the player is updated first, so whoever
 * reacts to the panel or the event finds the new data.
 */
#include "lobby/profile/photos/observer_np.h"
#include "core/app/core_util.h"
#include "core/events/ui_event_manager.h"
#include "lobby/profile/events.h"
#include "lobby/profile/photos/np_check_panels.h"
#include "lobby/profile/profile_records.h"
#include "lobby/rooms/events.h"
#include "lobby/rooms/mates/refloat_teammates_mgr.h"
#include "lobby/rooms/room_mgr.h"
#include "net/ask_lobby.h"
#include "protocol/messages/observe.h"

namespace Event = SocialityEventDefine;

void ObserverNpBusiness::OnStart() {
    Listen<&ObserverNpBusiness::OnObserverNpInfoRequest>(Event::ObserverNpInfoRequest);
    Listen<&ObserverNpBusiness::OnObserverNpInfoResponse>(Event::ObserverNpInfoResponse);
}

void ObserverNpBusiness::OnObserverNpInfoRequest(const std::string& uid) {
    // Reset at once, as the next request may be for a nameplate.
    const ObserverType type = std::exchange(SocietyMgr::Instance().CurObserverType, ObserverType::NpDetail);
    if (uid.empty()) return GameLogging::Error("Can't load a nameplate: no player id");
    if (uid == SocietyMgr::Instance().PlayerId)   // the player's own is in the profile
        return GameLogging::Error("Not loading the player's own nameplate: it is in their profile");
    // Each request that gets this far overwrites the mark, so asking for a nameplate right after
    // asking for the same player's photos does open the panel.
    wantedPhotos_ = type == ObserverType::Photos ? uid : "";
    AskLobbyInTurn<&GameMsg::ObserverUserSimpleNpInfoRequest::TargetId>(uid);
}

static void UpdatePlayer(const ObserverNpInfoArgs& info, SocietyInfo& player) {
    player.Name() = info.name;
    player.LookFace() = info.lookFace;
    player.HeadFrame() = info.headFrame;
    player.Level() = info.Level;
    player.VipLevel() = info.vipLevel;
    player.Headgear() = info.headgear;
    player.Type = info.auth;
    Nameplate& card = player.Nameplate;
    card.FrameId = info.NpFrame;
    card.Score.SetValue(info.NpScore);
    card.Signature = info.Signature;
    card.Sex = info.sex;
    card.Interests = info.Interests;
    card.Decorate = info.Decorates;
    // Emptied first, so that medals already in the record don't appear twice.
    card.Medal.clear();
    for (const int id : info.Medals) card.Medal.push_back({id, "", ""});
    player.VoiceActor.Popularity = info.Popularity;
    player.VoiceActor.FocusCount = info.VaFansNum;
    player.VoiceActor.Voice = SocietyHelp::DeserializeVoice(info.Voice);
    player.VoiceActor.Photos = info.Photos;
}

// Whether this is a voice actor whose photos a screen shows: the player who invites, or the mate in a room
// for two.
static bool IsMate(const std::string& uid) {
    RefloatTeammatesMgr& mates = RefloatTeammatesMgr::Instance();
    const auto room = MobaRoom::RoomMgr::Instance().CurRoom();
    const bool isSocialRoom = room && room->RoomInfo->RoomTarget == MobaRoom::RoomTarget::Soclial;
    // May be null, which is why the pointer is tested before IsVoiceActor is called.
    const RefloatTeammatesData* const mate = mates.TryGetCaughtMate(uid);
    return (uid == mates.CurInviterUid || isSocialRoom) && mate && mate->IsVoiceActor();
}

void ObserverNpBusiness::OnObserverNpInfoResponse(const ObserverNpInfoArgs& info) {
    const Ref<SocietyInfo> player = SocietyHelp::CreateSociety(info.RoleId);
    UpdatePlayer(info, *player);
    // An answer for photos ends here without a panel, whether or not the event is raised. Clearing
    // the mark lets the next nameplate answer through.
    if (info.RoleId == wantedPhotos_) {
        wantedPhotos_.clear();
        if (IsMate(info.RoleId)) Raise(Event::RequestRefloaterPhotoWallData);
        return;
    }
    const bool isVoiceActor = player->Type == SocietyType::VoiceActor;
    if (!isVoiceActor && player->Type != SocietyType::Normal && player->Type != SocietyType::Verifying)
        return;
    const char* const panel = isVoiceActor ? "LobbyNpPictureWallPanel_Other" : "LobbyNpCheckPanel";
    // Closed first, so that Show opens it anew with the intent of this player.
    if (Core().UI().IsShow(panel)) Core().UI().Hide(panel);
    // The key must fit the panel chosen above: LobbyNpPictureWallPanel_Other is built with
    // voiceActorUid, LobbyNpCheckPanel with playerUid.
    Intent intent{(isVoiceActor ? voiceActorUid : playerUid) = info.RoleId, playerTeam = info.SimpleTeamData};
    if (info.punishData) intent.Add(playerPunishment = *info.punishData);
    Core().UI().Show(panel, intent);
}
