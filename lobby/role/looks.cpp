/*
 * Turns the lobby's messages about looks into changes of shared client state, and into events that
 * tell the screens about them. LooksReceivers() hands out a constant table that names a message
 * type in each entry and, for most, a handler to call or an event to raise. Answers to queries and
 * later pushes write to the same shared lists, so handlers must cope with ids that are already
 * there or already gone. A list is changed before the event about it is raised, so listeners find
 * the new state.
 */
#include "protocol/messages/looks.h"
#include "core/app/user_info_manager.h"
#include "core/events/ui_event_manager.h"
#include "lobby/common/lobby_panel_manager.h"
#include "lobby/heroes/eye_skins.h"
#include "lobby/heropages/events.h"
#include "lobby/login/messages.h"
#include "lobby/profile/events.h"
#include "lobby/profile/nameplate/custom_manager.h"
#include "lobby/role/events.h"
#include "lobby/shop/events.h"
#include "net/receivers.h"

// Portraits, their frames, announcers and the skins of lamps: what the player owns and uses.
namespace {
using namespace GameMsg;

// The answer replaces the list of portraits: without the clear(), a second answer would add each
// id again.
void OnHeads(const QueryAllLookFacesResponse& answer) {
    LobbyPanelManager::UnlockHeadId.clear();
    for (const auto& head : answer.LookFaces) LobbyPanelManager::UnlockHeadId.push_back(head.Id);
    std::vector<std::string> photos;
    for (const auto& photo : answer.LastCustomLookFaces) photos.push_back(*photo.Url);
    CustomServerManager::Instance().SetCustomHeads(std::move(photos), true);
    Raise(LobbyEvent::REFRESH_HEAD);
    Raise(LobbyEvent::SAVE_CUSTOM_NP_LASTLOOKFACE);
}

void OnHeadAdd(const PushRoleOtherLookFaceAdd& push) {
    LobbyPanelManager::UnlockHeadId.push_back(push.Id);
    Raise(LobbyEvent::REFRESH_HEAD);
    CustomServerManager::Instance().AddNew(CustomType::Head, push.Id);
    CustomManager::Instance().OnRefresh(CustomType::Head);
    Raise(LobbyEvent::REFRESH_CUSTOM_REDPOS);
}

void OnHeadRemove(const PushRoleOtherLookFaceRemove& push) {
    // std::erase returns how many entries it removed, so an id that wasn't in the list raises
    // nothing. With {3, 5, 5} and a push for 5, both copies go, {3} remains, and the event is
    // raised once.
    if (std::erase(LobbyPanelManager::UnlockHeadId, push.Id)) Raise(LobbyEvent::REFRESH_HEAD);
    // The mark for new items is kept apart from the list, so it is removed even if the list had no
    // such id. The refreshes below are needed only if there was a mark.
    if (!CustomServerManager::Instance().RemoveNew(CustomType::Head, push.Id)) return;
    CustomManager::Instance().OnRefresh(CustomType::Head);
    Raise(LobbyEvent::REFRESH_CUSTOM_REDPOS);
}

// Keeps each id once, since both the full answer and the pushes add through here: adding 7 to {7}
// changes nothing.
void AddHeadBox(int id) {
    std::vector<int>& owned = UserInfoManager::Instance().lsHeadBoxId;
    if (!std::ranges::count(owned, id)) owned.push_back(id);
}

void OnHeadBoxes(const QueryAllLookHeadBoxResponse& answer) {
    // Merges into the list instead of replacing it: ids that the answer lacks stay.
    for (const auto& box : answer.PhotoBox) AddHeadBox(box.Id);
    Raise(LobbyEvent::CREATE_HEAD_BOX_LIST);
    Raise(LobbyEvent::REFRESH_HEAD_BOX_LIST);
}

void OnHeadBoxAdd(const PushRoleOtherPhotoAdd& push) {
    AddHeadBox(push.Id);
    CustomServerManager::Instance().AddNew(CustomType::HeadBox, push.Id);
    Raise(LobbyEvent::REFRESH_HEAD_BOX_LIST, push.Id);
    Raise(LobbyEvent::SHOP_REFRESH_HEADBOX);
}

// Unlike OnHeadRemove, this raises its events even if the id wasn't in the list.
void OnHeadBoxRemove(const PushRoleOtherPhotoRemove& push) {
    std::erase(UserInfoManager::Instance().lsHeadBoxId, push.Id);
    CustomServerManager::Instance().RemoveNew(CustomType::HeadBox, push.Id);
    Raise(LobbyEvent::REFRESH_HEAD_BOX_LIST, push.Id);
    Raise(LobbyEvent::SHOP_REFRESH_HEADBOX);
}

void OnEyeSkins(const EyeQuerySkinResponse& answer) { EyeSkinDataMgr::Instance().UpdateEyeSkinData(answer); }

void OnEyeSkinAdd(const PushEyeSkinAdd& push) {
    // ExpireTime counts only if HasExpireTime is set; otherwise -1 is passed in its place.
    EyeSkinDataMgr::Instance().AddHasEyeSkinData(push.Id, push.HasExpireTime ? push.ExpireTime : -1);
}

// Shared by the answer to a request and by the push. If both arrive for one change, the id stays
// the same and the event is raised twice.
void WearEyeSkin(int id) {
    EyeSkinDataMgr::Instance().OwnUsing = id;
    Raise(LobbyEvent::LOBBY_USE_EYE_SKIN);
}

void OnEyeSkinUse(const EyeUesSkinResponse& answer) { WearEyeSkin(answer.EyeSkinId); }
void OnEyeSkinUsing(const PushRoleOtherEyeSkinUsing& push) { WearEyeSkin(push.Id); }

constexpr Receiver receivers[] = {
    Receive<QueryAllLookFacesResponse>().Tip().Call<OnHeads>(),
    Receive<ChangeLookFaceResponse>(),   // the change itself arrives as PushRoleUpdate
    Receive<PushRoleOtherLookFaceAdd>().Call<OnHeadAdd>(),
    Receive<PushRoleOtherLookFaceRemove>().Call<OnHeadRemove>(),

    Receive<QueryAllLookHeadBoxResponse>().Tip().Call<OnHeadBoxes>(),
    Receive<ChangeHeadBoxResponse>().Tip(),
    Receive<PushRoleOtherPhotoAdd>().Call<OnHeadBoxAdd>(),
    Receive<PushRoleOtherPhotoRemove>().Call<OnHeadBoxRemove>(),

    Receive<QueryAllVoicePackagesResponse>().Tip().RaiseMessage(LobbyEvent::Lobby_QueryAllVoicePackages_Done),
    Receive<ChangeVoicePackageResponse>().Tip().Raise(LobbyEvent::Lobby_ChangeVoicePackages_Success),
    Receive<RoleOtherVoicePackageUpsertResponse>().RaiseMessage(LobbyEvent::Lobby_VoicePackages_Upsert),
    Receive<RoleOtherVoicePackageDelResponse>().RaiseMessage(LobbyEvent::Lobby_VoicePackages_Del),

    Receive<EyeQuerySkinResponse>().Tip().Call<OnEyeSkins>(),
    Receive<EyeUesSkinResponse>().Tip().Call<OnEyeSkinUse>(),
    Receive<PushEyeSkinAdd>().Call<OnEyeSkinAdd>(),
    Receive<PushRoleOtherEyeSkinUsing>().Call<OnEyeSkinUsing>(),
};
}   // namespace

// The table has static storage, so the span stays valid as long as the program runs.
std::span<const Receiver> LooksReceivers() { return receivers; }
