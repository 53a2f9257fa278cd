/*
 * Keeps the local state of invitations in step with the lobby. FriendInviteBusiness listens for
 * answers and pushes, writes them into the FriendInviteMgr singleton, and then raises a refresh
 * event, so that views read the new state from there. The tasks must have been created by
 * AddFriendInviteTaskItem before their progress arrives, since messages only update tasks that are
 * already in the list. FriendInviteHelp turns the player's code into a QR picture and splits
 * scanned text into its parts. The last section opens the scanner, after asking for the camera
 * permission if necessary.
 */
#include "lobby/share/friend_invites.h"
#include "core/app/core_util.h"
#include "core/app/user_info_manager.h"
#include "core/assets/id_manifest.h"
#include "core/events/ui_event_manager.h"
#include "core/panels/windows/window.h"
#include "lobby/friends/events.h"
#include "lobby/main/broadcasts/broadcast_mgr.h"
#include "lobby/profile/heads.h"
#include "lobby/profile/society.h"
#include "lobby/share/events.h"
#include "lobby/share/friend_invite_panels.h"
#include "lobby/share/qr_helper.h"
#include "lobby/windows/window_friend_invite_code_panel.h"
#include "platform/device/device.h"
#include "platform/device/events.h"
#include "protocol/messages/friends.h"
#include "protocol/messages/invite_codes.h"
#include "protocol/messages/tasks.h"

FIELDS(FriendInviteTaskData, FIELD(id), FIELD(iconPath), FIELD(des), FIELD(progress), FIELD(rewardIcon),
       FIELD(rewardNum), FIELD(type))
FIELDS(FriendInviteTaskDataObject, FIELD(staticData))

using GameUI::Window;
static FriendInviteMgr& Invites() { return FriendInviteMgr::Instance(); }

// ---- Who invited whom

std::vector<Ref<FriendInviteData>> FriendInviteMgr::GetFriendInviteData(const std::string& uid) const {
    // Finds at most two entries, as TakePlayer keeps one for each uid and type. They refer to the
    // same objects as the list, so callers such as SetFollow change the list's players through
    // them.
    std::vector<Ref<FriendInviteData>> players;
    std::ranges::copy_if(invites, std::back_inserter(players),
                         [&](const auto& other) { return other->Uid == uid; });
    return players;
}

// Returns the first entry of this type in order of arrival, or null if nobody has invited the
// player.
Ref<FriendInviteData> FriendInviteMgr::GetHasFriendInviteData() const {
    const auto invite = std::ranges::find(invites, FriendInviteType::HasInviteFriend,
                                          [](const auto& other) { return other->type; });
    return invite == invites.end() ? nullptr : *invite;
}

std::vector<Ref<FriendInviteData>> FriendInviteMgr::GetInvited() const {
    std::vector<Ref<FriendInviteData>> invited;
    std::ranges::copy_if(invites, std::back_inserter(invited),
                         [](const auto& other) { return other->type == FriendInviteType::ToInviteFriend; });
    return invited;
}

// Starts over with new objects, so calling it again gives no duplicates but drops the progress
// received so far. Ids from the manifest that have no data are skipped.
void FriendInviteMgr::AddFriendInviteTaskItem() {
    tasks.clear();
    for (const int id : IdManifestHelper::LoadIds(FriendInviteTaskDataMgr::manifest))
        if (const FriendInviteTaskData* const data = FriendInviteTaskDataMgr::Instance().Get(id)) {
            const Ref<FriendInviteTaskItem> task = make<FriendInviteTaskItem>();
            task->data = *data;
            tasks.push_back(task);
        }
}

void FriendInviteMgr::OnUnload() {
    invites.clear();
    tasks.clear();
    found.reset();   // the player's own code stays, as not every screen that shows it requests it
}

// Goes further than OnUnload and also forgets the player's own code and the last one entered.
// Picture then returns null until OnOwnCode has stored a new code.
void FriendInviteMgr::Clear() {
    OnUnload();
    share.reset();
    InviteCode.clear();
}

// ---- QR codes

std::string FriendInviteHelp::Write(const std::string& uid, const std::string& code,
                                    const std::string& name) {
    // For uid 12, code AB and name Bo this gives "12+AB*Bo". Read depends on this order and on
    // both separators, so the two must change together.
    return Format("{0}+{1}*{2}", uid, code, name);
}

// Splits at the first plus, and then at the first star after it. As the name comes last, it may
// contain both characters: "12+AB*B*o+" gives uid 12, code AB and name "B*o+".
std::optional<FriendInviteHelp::Invitation> FriendInviteHelp::Read(const std::string& text) {
    // Only the name may contain these characters.
    const std::size_t plus = text.find('+');
    // Without a plus, or with nothing before it, there is no uid: "hello" and "+AB*Bo" are both
    // rejected.
    if (plus == 0 || plus == text.npos) return {};
    const std::string uid = text.substr(0, plus), rest = text.substr(plus + 1);
    const std::size_t star = rest.find('*');
    // A text with a uid but no star still counts as an invitation, with an empty code and name:
    // "12+AB" gives just uid 12. Callers must therefore expect an empty code.
    return star == rest.npos ? Invitation{uid, "", ""}
                             : Invitation{uid, rest.substr(0, star), rest.substr(star + 1)};
}

Ref<Texture> FriendInviteHelp::Picture() {
    const auto& share = Invites().share;
    // An empty code from the lobby counts as none, so nobody gets a picture that leads to no code.
    if (!share || share->inviteCode.empty()) return nullptr;
    const UserInfoManager& player = UserInfoManager::Instance();
    constexpr int size = 200;
    // Uses the player's name at the time of the call. The picture that OnOwnCode stores in
    // inviteImgCode keeps the name from when it was made.
    return QRHelper::Encode(Write(player.UID.Value(), share->inviteCode, player.Name.Value()), size, size);
}

// ---- Messages from the lobby

namespace {
// Takes over a player's data. A known player keeps their place in the list.
template <class Role> void TakePlayer(const Role& role, FriendInviteType type) {
    // Looks for the type as well as the uid. If two players have invited each other, the other one
    // has two entries, and only the one for this role may be overwritten.
    Ref<FriendInviteData> player;
    for (const auto& invite : Invites().GetFriendInviteData(*role.Uid))
        if (invite->type == type) player = invite;
    if (!player) {
        player = make<FriendInviteData>();
        player->Uid = *role.Uid;
        player->type = type;
        // Must exist before the lines below and Change write into it, as neither checks it for
        // null.
        player->SummonerInfo = make<SummonerInfo>();
        Invites().invites.push_back(player);
    }
    // From here on everything is overwritten, for new and known players alike, because role is a
    // complete record and not a set of changes.
    player->SetLook(PlayerLook::Of(role));
    player->Level = role.Level;
    player->LadderLevel = role.LadderLevel;
    player->LadderMaxLevel = role.MaxLadderLevel;
    player->LadderStatusFlag = role.LadderStatusFlag;
    player->Focus = role.Focus == 1;
    player->FocusCount = role.VaFansNum;
    // The path and the length of the voice message arrive packed into one value.
    const VaVoiceData voice = SocietyHelp::DeserializeVoice(role.Voice);
    player->VoicePath = voice.Path;
    player->VoiceLength = voice.Length;
    player->State = SummonerState(role.State);
    SummonerInfo& info = *player->SummonerInfo;
    info.Time = role.Time;
    info.LastLogout = role.LastLogout;
    info.PunishTime = role.PunishTime;
    info.ForbidTime = role.ForbidTime;
}

// Takes over what has changed about a player.
void Change(FriendInviteData& player, const GameMsg::PushFriendUpdate& push) {
    SummonerInfo& info = *player.SummonerInfo;
    // Copies a value only if the push contains it. Without HasLevel, for example, a player of
    // level 20 stays at 20, whatever push.Level holds.
    const auto take = [](bool has, int value, int& kept) {
        if (has) kept = value;
    };
    player.Update(push);
    if (push.HasState) player.State = push.State;
    take(push.HasTime, push.Time, info.Time);
    take(push.HasLastLogout, push.LastLogout, info.LastLogout);
    take(push.HasPunishTime, push.PunishTime, info.PunishTime);
    take(push.HasForbidTime, push.ForbidTime, info.ForbidTime);
    take(push.HasLevel, push.Level, player.Level);
    take(push.HasLadderLevel, push.LadderLevel, player.LadderLevel);
    take(push.HasMaxLadderLevel, push.MaxLadderLevel, player.LadderMaxLevel);
    take(push.HasLadderStatusFlag, push.LadderStatusFlag, player.LadderStatusFlag);
}

// Serves both the full answer and the push of single changes: tasks that entries doesn't mention
// keep their progress, and entries without a matching task are ignored. With an empty task list
// nothing is stored, but the refresh event is still raised.
template <class List> void TakeTasks(const List& entries) {
    for (const auto& entry : entries)
        for (const Ref<FriendInviteTaskItem>& task : Invites().tasks)
            if (task->data.id == entry.Id) {
                // Num is the number reached so far, not an increase: after entries with 2 and then
                // 3, completed is 3.
                task->completed = entry.Num;
                task->state = entry.Flag;
            }
    Raise(LobbyEvent::LOBBY_REFRESH_INVITE_REWARD_VIEW);
}
}   // namespace

// The first two events bring the same type of answer, from which OnInviter reads the inviter and
// OnInvited the list of invited players.
void FriendInviteBusiness::OnStart() {
    Listen<&This::OnInviter>(LobbyEvent::LOBBY_FRIEND_HAS_INVITE);
    Listen<&This::OnInvited>(LobbyEvent::LOBBY_FRIEND_TO_INVITE);
    Listen<&This::OnOwnCode>(LobbyEvent::LOBBY_FRIEND_INVITE_SHARE_DATA);
    Listen<&This::OnNewInvited>(LobbyEvent::LOBBY_PUSH_FRIEND_ADD_INVITE);
    Listen<&This::OnNewInviter>(LobbyEvent::LOBBY_PUSH_FRIEND_SET_INVITE);
    Listen<&This::OnTaskUpdate>(LobbyEvent::LOBBY_PUSH_INVITE_REWARD_TASK_UPSERT);
    Listen<&This::OnTasks>(LobbyEvent::LOBBY_QUERY_ALLINVITE_REWARD_TASKS);
    Listen<&This::OnTaskReward>(LobbyEvent::LOBBY_TASK_REWARD_INVITE_REWARD_TASK);
    Listen<&This::OnCodeOwner>(LobbyEvent::LOBBY_FRIEND_INVITE_INFO_DATA);
    Listen<&This::OnFriendUpdate>(LobbyEvent::LOBBY_REFRESH_FRIEND_INVITE_STATE);
    Listen<&This::OnFollowed>(LobbyEvent::LOBBY_REFRESH_FRIEND_ADD_FOLLOW_STATE);
    Listen<&This::OnUnfollowed>(LobbyEvent::LOBBY_REFRESH_FRIEND_DEL_FOLLOW_STATE);
    Listen<&This::OnShowQrScanner>(LobbyEvent::LOBBY_OPEN_QR_SCANNER);
    Listen<&This::OnPermissionUpdate>(NormalEvent::PERMISSION_UPDATED);
}

void FriendInviteBusiness::OnInviter(const GameMsg::UserGetInviteInfoResponse& answer) {
    // Without an inviter the list stays as it is, and views aren't asked to refresh.
    if (!answer.HasInvitor) return;
    TakePlayer(answer.Invitor, FriendInviteType::HasInviteFriend);
    Raise(LobbyEvent::LOBBY_REFRESH_INVITE_HAS_VIEW);
}

void FriendInviteBusiness::OnInvited(const GameMsg::UserGetInviteInfoResponse& answer) {
    if (!answer.HasInvites) return;
    // Adds or updates players but removes none: somebody who is missing from a later answer stays
    // in the list until OnUnload or Clear.
    for (const auto& role : answer.Invites) TakePlayer(role, FriendInviteType::ToInviteFriend);
    Raise(LobbyEvent::LOBBY_REFRESH_INVITE_TO_VIEW);
}

void FriendInviteBusiness::OnNewInvited(const GameMsg::PushAddFriendInvite& push) {
    TakePlayer(push.InviteRoleInfo, FriendInviteType::ToInviteFriend);
    Raise(LobbyEvent::LOBBY_REFRESH_INVITE_TO_VIEW);
}

void FriendInviteBusiness::OnNewInviter(const GameMsg::PushSetFriendInvite& push) {
    TakePlayer(push.InvitorRoleInfo, FriendInviteType::HasInviteFriend);
    Raise(LobbyEvent::LOBBY_REFRESH_INVITE_HAS_VIEW);
}

void FriendInviteBusiness::OnOwnCode(const GameMsg::UserGetInviteCodeResponse& answer) {
    // The code has to be stored before the picture is made, because Picture reads it from share.
    // The picture is therefore null for one line and filled in by the next.
    Invites().share = FriendInviteShareData{*answer.InviteCode, nullptr, FriendInviteHelp::level};
    Invites().share->inviteImgCode = FriendInviteHelp::Picture();
    Raise(LobbyEvent::LOBBY_REFRESH_INVITE_TO_SHARE_VIEW);
}

void FriendInviteBusiness::OnFriendUpdate(const GameMsg::PushFriendUpdate& push) {
    // A friend who has nothing to do with invitations yields an empty list here, and nothing
    // changes. Both refresh events follow in any case, since the player may be in either list or
    // in both.
    for (const auto& player : Invites().GetFriendInviteData(*push.Uid)) Change(*player, push);
    Raise(LobbyEvent::LOBBY_REFRESH_INVITE_HAS_VIEW);
    Raise(LobbyEvent::LOBBY_REFRESH_INVITE_TO_VIEW);
}

// Sets the flag in each entry of this player, so that the two lists can't disagree about someone
// who is in both.
void FriendInviteBusiness::SetFollow(const std::string& uid, bool follow) {
    for (const auto& player : Invites().GetFriendInviteData(uid)) player->Follow = follow;
    Raise(LobbyEvent::LOBBY_REFRESH_INVITE_TO_VIEW);
    Raise(LobbyEvent::LOBBY_REFRESH_INVITE_HAS_VIEW);
}

void FriendInviteBusiness::OnTaskUpdate(const GameMsg::PushInviteRewardTaskUpsert& push) {
    TakeTasks(push.InviteRewardTasks);
}

void FriendInviteBusiness::OnTasks(const GameMsg::QueryAllInviteRewardTasksResponse& answer) {
    TakeTasks(answer.InviteRewardTasks);
}

void FriendInviteBusiness::OnTaskReward() { Raise(LobbyEvent::LOBBY_SHOW_INVITE_REWARD_DATA); }

// The owner of the entered code: the player confirms that it is the right one.
void FriendInviteBusiness::OnCodeOwner(const GameMsg::UserGetUserSimpleInfobyCodeResponse& answer) {
    const auto& role = answer.Res;
    // Stored before the window is opened, so that the owner is there for it to show. A later
    // answer replaces the previous owner.
    Invites().found =
        FriendInviteInfo{*role.RoleId, *role.Name, BroadcastHelpTools::SetHeadPath(HeadId(role)),
                         BroadcastHelpTools::SetHeadBoxPath(role.HeadFrame), role.Level};
    // The answer isn't asked for the code. The window gets the last one entered, so InviteCode has
    // to be set by the time this answer arrives.
    Core().UI().Show("WindowFriendInviteCodePanel", {enteredInviteCode = Invites().InviteCode});
}

// ---- The camera

static bool MayScan() {
    return Device::Instance().CheckPermission(DeviceDefine::DevicePermissionType::Camera);
}

void FriendInviteBusiness::OnShowQrScanner(bool isInviteFriend) {
    // Remembered in a field because the answer about the permission arrives later and carries only
    // a code. If the scanner is requested again in the meantime, the last purpose counts.
    isInviteFriend_ = isInviteFriend;
    if (MayScan()) return OpenScanner();
    // Asks only once while a request is open: a second tap finds the flag set and just updates the
    // purpose above.
    if (!std::exchange(isRequestingCamera_, true))
        Device::Instance().RequestPermission(DeviceDefine::DevicePermissionType::Camera,
                                             DeviceDefine::DevicePermissionCode::ScanQrCode);
}

void FriendInviteBusiness::OnPermissionUpdate(int code) {
    // The event also reports other permission requests. Their codes end the condition before the
    // exchange, so the flag stays set until the answer to this request arrives.
    if (code != int(DeviceDefine::DevicePermissionCode::ScanQrCode) ||
        !std::exchange(isRequestingCamera_, false))
        return;
    // The event doesn't say whether the player agreed, so the permission is checked again.
    if (MayScan())
        OpenScanner();
    else
        Window::Hint("VaApprove_PermissionConfirm");
}

void FriendInviteBusiness::OpenScanner() {
    Core().UI().Show("LobbySaoIniviteCodePanel", {isInvitation = isInviteFriend_});
}
