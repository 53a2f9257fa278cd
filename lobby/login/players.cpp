#include "net/messages/players.h"
#include "core/app/scene_universe_mgr.h"
#include "core/events/ui_event_manager.h"
#include "core/panels/windows/window.h"
#include "engine/text/localization.h"
#include "lobby/chat/events.h"
#include "lobby/friends/events.h"
#include "lobby/items/reward_items.h"
#include "lobby/login/events.h"
#include "lobby/login/messages.h"
#include "lobby/mail/events.h"
#include "lobby/mail/user_report.h"
#include "lobby/share/events.h"
#include "lobby/signin/events.h"
#include "net/messages/ad_rewards.h"
#include "net/messages/broadcasts.h"
#include "net/messages/invite_codes.h"
#include "net/receivers.h"

// Invited, near, heard and reported players; and the rewards for advertisements.
namespace {
using namespace GameMsg;
using GameUI::Window;

void OnInviteInfo(UserGetInviteInfoResponse& answer) {
    Raise(LobbyEvent::LOBBY_FRIEND_HAS_INVITE, &answer);
    Raise(LobbyEvent::LOBBY_FRIEND_TO_INVITE, &answer);
}

void OnPosition(const UpdatePosinfoResponse& answer) {
    if (answer.Code != 0) GameLogging::Debug("The lobby doesn't take where the player is: {0}", answer.Code);
}

void OnBroadcast(const UserBroadcastResponse&) {
    Window::Hint("LobbyBrBroadcastOkHint");
    Raise(LobbyEvent::LOBBY_REFRSH_BROADCAST_NUMBER);
}

void OnReport(const UserReportBadActionResponse& answer) {
    UserReportArgs args{UserReportArgs::MSG_RESPONSE, ReportType(answer.SubmitType), *answer.TargetId,
                        answer.WarningTimes};
    Raise(LobbyEvent::USER_REPORT_ACTION, EventArg::Record(args));
}
void OnProblemSubmitted(const UserSubmitBugReceive& answer) {
    if (answer.Code != 0) return;   // the panel stays, with what the player has written
    Window::Hint("UserSubmitResponse");
    if (SceneUniverse* const scene = SceneUniverseMgr::Instance().FocusScene())
        scene->Core().UI().Hide("LobbyComplainPanel");
}

void OnAdReward(GetAdRewardResponse& answer) {
    Window::Hint("Tip.GetSuccess");
    const GameUI::ItemWindowStruct won{.title = LocalText("WindowGetItem.Title.CongratulationGet"),
                                       .itemData = ItemHelper::CreateItems(answer.RewardArr)};
    if (!won.itemData.empty()) Window::GetItemHint(won);
    Raise(LobbyEvent::LOBBY_AD_VIEW_UPDATE, &answer);
}

constexpr Receiver rows[] = {
    Receive<UserGetInviteCodeResponse>().Tip().RaiseMessage(LobbyEvent::LOBBY_FRIEND_INVITE_SHARE_DATA),
    Receive<UserGetInviteInfoResponse>().Tip().Call<OnInviteInfo>(),
    Receive<UserGetUserSimpleInfobyCodeResponse>().Tip().RaiseMessage(
        LobbyEvent::LOBBY_FRIEND_INVITE_INFO_DATA),
    Receive<UserReportInviteUidAndCodeResponse>().Tip(),

    Receive<GetNearbyPeopleResponse>().Tip().RaiseMessage(LobbyEvent::LOBBY_CREATE_NEARBY_FRIEND),
    Receive<UpdatePosinfoResponse>().Call<OnPosition>(),
    Receive<UserBroadcastResponse>().Tip().Call<OnBroadcast>(),
    Receive<PushBroadcastWroldChannel>().RaiseMessage(LobbyEvent::LOBBY_GET_BROADCAST_DATA),
    Receive<PushBroadcastGroupChannel>().RaiseMessage(LobbyEvent::LOBBY_GET_BROADCAST_DATA),
    Receive<PushBroadcastItemChannel>().RaiseMessage(LobbyEvent::LOBBY_GET_BROADCAST_DATA),
    Receive<GetChatRoleDocResponse>().Tip().RaiseMessage(LobbyEvent::LOBBY_REFRSH_WORLDCHANNEL_DATA),
    Receive<UserReportBadActionResponse>().Tip().Call<OnReport>(),
    Receive<UserSubmitBugReceive>().Call<OnProblemSubmitted>(),

    Receive<GetAdRewardDataResponse>().Tip().RaiseMessage(LobbyEvent::LOBBY_AD_VIEW),
    Receive<GetAdRewardResponse>().Tip().Call<OnAdReward>(),
};
}   // namespace

std::span<const Receiver> PlayersReceivers() { return rows; }
