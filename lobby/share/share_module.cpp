/*
 * Connects sharing and friend invitations to the rest of the game. Server answers become lobby
 * events through a table of receivers, so the panels and businesses can listen without handling
 * the network themselves. RegisterShare adds that table together with the classes, the camera
 * component and the panels.
 */
#include "core/app/universe_classes.h"
#include "core/panels/panel_classes.h"
#include "engine/template.h"
#include "lobby/lobby_module.h"
#include "lobby/share/events.h"
#include "lobby/share/friend_invite_panels.h"
#include "lobby/share/friend_invites.h"
#include "lobby/share/lobby_share_panel.h"
#include "lobby/share/share_business.h"
#include "net/receivers.h"
#include "protocol/messages/invite_codes.h"
#include "protocol/messages/tasks.h"

using namespace GameMsg;

// Raises two events, one after the other, from a single answer. Both carry a pointer to the same
// object, which belongs to the caller, so a listener that changed it would change it for the next
// one too.
static void OnInviteInfo(UserGetInviteInfoResponse& answer) {
    Raise(LobbyEvent::LOBBY_FRIEND_HAS_INVITE, &answer);
    Raise(LobbyEvent::LOBBY_FRIEND_TO_INVITE, &answer);
}

// UserGetInviteInfoResponse goes through a function because it raises two events. The answer to
// the invite report raises none.
static constexpr Receiver receivers[] = {
    Receive<UserGetInviteCodeResponse>().Tip().RaiseMessage(LobbyEvent::LOBBY_FRIEND_INVITE_SHARE_DATA),
    Receive<UserGetInviteInfoResponse>().Tip().Call<OnInviteInfo>(),
    Receive<UserGetUserSimpleInfobyCodeResponse>().DropOutdated().Tip().RaiseMessage(
        LobbyEvent::LOBBY_FRIEND_INVITE_INFO_DATA),
    Receive<UserReportInviteUidAndCodeResponse>().Tip(),

    Receive<QueryAllInviteRewardTasksResponse>().Tip().RaiseMessage(
        LobbyEvent::LOBBY_QUERY_ALLINVITE_REWARD_TASKS),
    Receive<TaskRewardInviteRewardTaskResponse>().Tip().Raise(
        LobbyEvent::LOBBY_TASK_REWARD_INVITE_REWARD_TASK),
    Receive<PushInviteRewardTaskUpsert>().RaiseMessage(LobbyEvent::LOBBY_PUSH_INVITE_REWARD_TASK_UPSERT),
};

void RegisterShare() {
    Receivers::Add(receivers);
    UniverseClasses::Add<FriendInviteMgr, FriendInviteTaskDataMgr, ShareBusiness, FriendInviteBusiness>();
    using namespace GameUI;
    RegisterComponents<UIQRCameraScanner>();
    PanelClasses::Add<LobbySharePanel, LobbyFriendToInvitePanel, LobbyFriendHasInvitePanel,
                      LobbyFriendInviteRwardPanel, LobbyFriendInviteTabPanel, LobbySaoIniviteCodePanel,
                      LobbyIniviteCodePanel, LobbyShowShareHeroEquipPanel>();
}
