/*
 * Turns the lobby's messages about friends into changes of the shared player records and into
 * events for the screens. The table at the end pairs message types with a handler, an event or no
 * reaction, and FriendReceivers hands that table out. A handler that changes data writes to the
 * singletons such as SummonerMgr, SettingMgr or FriendMgr, sorts the list of friends if the change
 * concerns it, and then raises events, so that listeners read the new values. Several messages
 * need a known player, and their handlers skip the steps that depend on the record if there is
 * none.
 */
#include "core/app/user_info_manager.h"
#include "core/events/game_event_manager.h"
#include "core/panels/windows/window.h"
#include "core/settings/setting_mgr.h"
#include "engine/text/localization.h"
#include "lobby/common/events.h"
#include "lobby/friends/events.h"
#include "lobby/friends/friend_records.h"
#include "lobby/friends/friends_module.h"
#include "lobby/friends/partner_args.h"
#include "lobby/friends/summoner_friend_mgr.h"
#include "lobby/mail/events.h"
#include "lobby/mail/user_message_business.h"
#include "lobby/players/summoner_helper.h"
#include "lobby/players/summoner_mgr.h"
#include "lobby/rooms/events.h"
#include "lobby/rooms/mates/refloat_teammates_mgr.h"
#include "net/receivers.h"
#include "protocol/messages/friend_requests.h"
#include "protocol/messages/friend_search.h"
#include "protocol/messages/friends.h"
#include "protocol/messages/players.h"

// Handles the lobby's messages about friends.
namespace {
using namespace GameMsg;
using GameUI::Window;

// Sorts the list here, as nobody listens to the event during a battle.
void RefreshList() {
    // The data is refreshed before the event goes out, so a listener that redraws at once finds
    // the new order.
    SummonerMgr::Instance().RefreshFriendListData();
    Raise(LobbyEvent::FRIEND_REFRESH_LISTDATA);
}

// ---- Friends and their states

// Also called in battles, where FriendBusiness doesn't run: the lobby reports replies only once.
void OnAll(FriendQueryAllFeiendsResponse& answer) {
    SummonerFriendMgr& requests = SummonerFriendMgr::Instance();
    requests.hasResponseAllFriendData = true;
    // Friends who ended the friendship while the connection was lost aren't in the list.
    SummonerMgr& players = SummonerMgr::Instance();
    players.RefreshFriendListData();
    // The flags are cleared for the old list and set again by TakeFriend for the players in the
    // answer. With A, B and C known and just A and C in the answer, B ends up with IsFriend false,
    // and the second refresh below works with these flags.
    for (const Ref<Summoner>& player : players.FriendList) player->IsFriend = false;
    for (const auto& record : answer.Friends) {
        SummonerInfo& info = *FriendRecords::TakeFriend(record)->SummonerInfo;
        // TakeFriend also serves PushFriendAdd and doesn't copy these fields, so they are taken
        // here.
        info.LastLogout = record.LastLogout;
        info.Follow = record.Focus == 1;
        VoiceActor& actor = SocietyHelp::CreateSociety(*record.Uid)->VoiceActor;
        actor.FocusCount = record.VaFansNum;
        actor.Voice = SocietyHelp::DeserializeVoice(record.Voice);
    }
    players.RefreshFriendListData();
    // The same answer carries open requests and replies. They are handed over after the friends
    // are recorded and sorted, and an empty list is skipped.
    if (!answer.ReqList.empty()) requests.GetOffLineReqInfoFriend(answer);
    if (!answer.ReqReply.empty()) requests.GetOfflineReqInfoFriendMe(answer);
    SettingMgr::Instance().FriendFlag = answer.FriendFlag;
    // Listeners get a pointer to the message itself, which this function doesn't own. One that
    // needs the data later has to copy it.
    Raise(LobbyEvent::FRIEND_RESPONSE_ALLDATA, &answer);
}

// Updates the server data, state and fan count of the friends listed. It creates no players: for
// an unknown uid the state is logged and dropped, and the loop goes on with the next entry.
void OnStates(const QueryAllFriendsStateResponse& answer) {
    // The player's own realm group is optional in this message. Without it, the value known so far
    // stays.
    if (answer.HasSelfRealmGroup) UserInfoManager::Instance().RealmGroup = *answer.SelfRealmGroup;
    for (const auto& state : answer.FriendInfos) {
        CrossServerDataMgr::Instance().SetServerData({*state.Uid, "", *state.RealmVer, *state.RealmGroup});
        if (const Ref<Summoner> player = SummonerMgr::Instance().GetSummoner(*state.Uid))
            player->SummonerState = state.State;
        else
            GameLogging::Error("The lobby sent the state of unknown player {0}", *state.Uid);
        if (const Ref<SocietyInfo> society = SocietyMgr::Instance().GetSociety(*state.Uid))
            society->VoiceActor.FocusCount = state.VaFansNum;
    }
    // One sort after the loop is enough for the whole answer, and the two events after it find the
    // server data of the listed friends in place.
    RefreshList();
    Raise(LobbyEvent::CrossServer_FriendServerDataOK);
    Raise(LobbyEvent::LOBBY_SEND_LATELY_SERVER);
}

void OnState(const FriendQueryFeiendStateResponse& answer) {
    const Ref<Summoner> player = SummonerMgr::Instance().GetSummoner(*answer.FriState.Uid);
    if (!player) return;
    SummonerStatesArgs args{SummonerState(answer.FriState.State), answer.FriState.Time};
    // Compared before the event, which hands the new state to the player's listeners. If one of
    // them stores it, a later comparison would see two equal states and miss the change.
    const bool listChanged = SummonerHelper::IsOnSummonerStateFriendList(player->SummonerState, args.state);
    player->RaiseEvent(SummonerEventDefine::SUMMONER_UPDATE_STATES, args);
    Raise(LobbyEvent::FRIEND_REFRESH);
    // A change that matters to the list concerns the list's screens as a whole. Otherwise it is
    // enough to notify the views of this one player.
    if (listChanged)
        Raise(LobbyEvent::FRIEND_REFRESH_LISTDATA);
    else
        player->SummonerViewNotifier.Notify();
}

void OnAdded(const PushFriendAdd& push) {
    // The friend is recorded first, because the sort and the success event below rely on the
    // record and its IsFriend flag.
    FriendRecords::TakeFriend(push);
    SummonerFriendMgr::Instance().ForgetRequest(*push.Uid);
    // Both may have sent a request. Then the friend's is still open.
    for (const auto& question : UserMessageDataMgr::Instance().GetDataForType(IUserMessageData::MakeFriend)) {
        // Comparing the message id with the friend's uid works because OnRequest builds these
        // messages from the sender's uid.
        if (question->MsgID() != *push.Uid) continue;
        Raise(LobbyEvent::LOBBY_USER_MESSAGE_REMOVE, question);
        Raise(LobbyEvent::LOBBY_MESSAGE_REFRESH, false);
    }
    RefreshList();
    Raise(LobbyEvent::FRIEND_ADD_SUCCESS, *push.Name);
}

// The player's record stays in SummonerMgr and just loses its friend flag, while the server data
// is removed. For an unknown uid the first step is skipped, but the list is still sorted and the
// event raised.
void OnRemoved(const PushFriendDel& push) {
    if (const Ref<Summoner> player = SummonerMgr::Instance().GetSummoner(*push.Uid)) player->IsFriend = false;
    CrossServerDataMgr::Instance().RemoveServerData(*push.Uid);
    RefreshList();
    Raise(LobbyEvent::FRIEND_DEL_REFRESH_DATA, *push.Uid);
}

// Applies a partial update: a field counts if its Has flag is set, and the rest of the record
// keeps its values. A push with HasLevel and Level 30 and no other flag changes the level and
// leaves the name, state and ladder data alone.
void OnUpdated(PushFriendUpdate& push) {
    const Ref<Summoner> player = SummonerMgr::Instance().GetSummoner(*push.Uid);
    // Raised before the check for a known player, so its listeners also hear of players without a
    // record. At this point the record still holds its old values.
    Raise(LobbyEvent::LOBBY_REFRESH_FRIEND_INVITE_STATE, &push);
    if (!player) return;
    SummonerInfo& info = *player->SummonerInfo;
    // Without the flag, the value in the message carries no information and would overwrite what
    // is known.
    const auto take = [](bool has, int value, int& kept) {
        if (has) kept = value;
    };
    if (push.HasName) info.Name = *push.Name;
    if (push.HasLookFace) info.LookFace = HeadId(push);
    take(push.HasLevel, push.Level, info.Level);
    take(push.HasVipLev, push.VipLev, info.VipLevel);
    take(push.HasHeadgear, push.Headgear, info.Headgear);

    bool listChanged = false;
    if (push.HasState) {
        // The old state is taken out as the new one goes in, because both tests below need the
        // pair.
        const SummonerState now = push.State, before = std::exchange(player->SummonerState, now);
        listChanged = SummonerHelper::IsOnSummonerStateFriendList(before, now);
        // The step from OutLine to another state counts as coming online. A push that repeats an
        // online state, or moves between two of them, announces nothing.
        const bool cameOnline = before == SummonerState::OutLine && now != SummonerState::OutLine;
        // Battles aren't interrupted.
        if (cameOnline && !UserMessageBusiness::IsEnteringBattle()) Raise(LobbyEvent::FRIEND_ONLINE, player);
    }
    take(push.HasTime, push.Time, info.Time);
    take(push.HasLastLogout, push.LastLogout, info.LastLogout);
    take(push.HasLadderLevel, push.LadderLevel, info.LadderLevel);
    take(push.HasMaxLadderLevel, push.MaxLadderLevel, info.MaxLadderLevel);
    take(push.HasLadderStatusFlag, push.LadderStatusFlag, info.LadderStatusFlag);
    take(push.HasPunishTime, push.PunishTime, info.PunishTime);
    take(push.HasHeadFrame, push.HeadFrame, info.HeadBox);
    take(push.HasForbidTime, push.ForbidTime, info.ForbidTime);
    // Sex and Auth belong to the society record of the same uid and not to SummonerInfo, just as
    // in FriendRecords::TakeSociety.
    if (push.HasSex) SocietyHelp::CreateSociety(*push.Uid)->Nameplate.Sex = SexType(push.Sex);
    if (push.HasAuth) SocietyHelp::CreateSociety(*push.Uid)->Type = SocietyType(push.Auth);
    // The player's views are notified after the last field is written, so they draw complete data.
    // The list is sorted just when the change of state concerns it.
    player->SummonerViewNotifier.Notify();
    if (listChanged) RefreshList();
    Raise(LobbyEvent::FRIEND_REFRESH);
}

// ---- Requests

void OnRequest(const PushReqMakeFriend& push) {
    // During a battle the request is stored in SummonerFriendMgr, as the event would be lost.
    // Otherwise it becomes a message for the player right away.
    if (UserInfoManager::Instance().IsInBattle())   // nobody listens while it loads
        return SummonerFriendMgr::Instance().KeepRequest({*push.Uid, *push.Name, *push.Content});
    Raise(LobbyEvent::LOBBY_USER_MESSAGE_ADD, make<MakeFriendData>(*push.Uid, *push.Name, *push.Content));
}

void OnAsked(FriendRequestMakeFriendResponse& answer) {
    // The flag is read and cleared before the result is checked, so a refused request doesn't
    // leave it set for the next one. If it was set, a success shows the combined hint and the
    // event below is skipped.
    const bool praised = std::exchange(RefloatTeammatesMgr::Instance().AppraiseAndFriend, false);
    if (ShowIfRefused(int(answer.Code))) return;
    if (praised) return Window::Hint("RefloatTeammates_AppraiseSubAndFriend");
    Window::Hint("Friend.SendRequest");
    Raise(LobbyEvent::LOBBY_FRIEND_REQUESTMAKERESPONSE, &answer);
}

// Tells the player about the success but changes no records. The friend flag is cleared in
// OnRemoved.
void OnDeleted(const FriendDelFriendResponse&) {
    Window::Hint("Friend.Delete");
    Raise(SocialityEventDefine::DeleteFriendSuccToCloseNp);
}

void OnFlag(const SetFriendFlagResponse& answer) {
    if (!ShowIfRefused(answer.Code)) SettingMgr::Instance().FriendFlag = answer.FriendFlag;
    // Raised after a refusal too, so the switch that waits for this message gets its answer either
    // way. FriendFlag then still has its old value.
    Raise(LobbyEvent::SWITCH_ANSWERED, int(ELobbyMsgProto::SetFriendFlag));
}

// ---- Possible friends

void OnFound(FriendFuzzySearchUsersResponse& answer) {
    // The results aren't stored here: listeners get the message itself. Other codes are dropped
    // without a hint.
    if (answer.Code == 0) Raise(LobbyEvent::FRIEND_FUZZY_SEARCH_USERS, &answer);
}

void OnFoundPrecisely(const UserPreciseFindResponse& answer) {
    // Raised before the code is checked, so the view is told to drop earlier results even if this
    // search is refused.
    Raise(LobbyEvent::CLEAR_SEARCH_FRIEND_VIEW);
    if (HintIfRefused(answer.Code)) return;
    // AddSearchFriendItemData appends, so the stored results must be emptied first. Otherwise a
    // second search would also list the players found by the first.
    FriendMgr::Instance().StartSearch();
    FriendMgr::Instance().AddSearchFriendItemData(answer.Users);
    Raise(LobbyEvent::FRIEND_SEARCH_USERS);
}

void OnRecommended(const QueryRecommendFriendsResponse& answer) {
    // FriendMgr replaces its list and raises the event. With another code, the earlier
    // recommendations stay.
    if (answer.Code == 0) FriendMgr::Instance().AddFriendItemData(answer);
}

void OnRecentlyMet(const QueryLatelyArmsFriendsResponse& answer) {
    // This also stores the number of the next page, so after a failed answer the same page is
    // requested again.
    if (answer.Code == 0) FriendMgr::Instance().AddLatelyArmsFriendItemData(answer);
}

// ---- Followed friends

bool RaiseFollowing(const MaybeText& uid, FollowFriendArgs::FollowAction action, const char* message) {
    // The id is dereferenced below and again by the callers. A message without one ends here: it
    // is logged, no event is raised, and false makes the caller stop.
    if (IsNullOrEmpty(uid)) {
        GameLogging::Error("{0} has no player id", message);
        return false;
    }
    FollowFriendArgs args{*uid, action};
    Raise(PartnerEventDefine::FOLLOW_FRIEND_ACTION, args);
    return true;
}

void OnFollowed(const PushFollowFriendAdd& push) {
    if (!RaiseFollowing(push.Uid, FollowFriendArgs::Follow, "PushFollowFriendAdd")) return;
    Window::Hint("FollowFriendAddSucc");
    Raise(LobbyEvent::LOBBY_REFRESH_FRIEND_ADD_FOLLOW_STATE, *push.Uid);
}

void OnUnfollowed(const PushFollowFriendDel& push) {
    if (!RaiseFollowing(push.Uid, FollowFriendArgs::Cancel, "PushFollowFriendDel")) return;
    // Without a record there is no name to put into the hint, so the hint is left out. The event
    // is raised regardless.
    if (const Ref<Summoner> player = SummonerMgr::Instance().GetSummoner(*push.Uid))
        Window::Hint(LocalText("FollowFriendDelSucc", player->SummonerInfo->Name));
    Raise(LobbyEvent::LOBBY_REFRESH_FRIEND_DEL_FOLLOW_STATE, *push.Uid);
}

// Success needs no reaction, and a rejection goes to the log without disturbing the player.
void OnPosition(const UpdatePosinfoResponse& answer) {
    if (answer.Code != 0) GameLogging::Debug("The lobby rejected the player's position: {0}", answer.Code);
}

// Call names the handler for a message, Raise sends an event without a handler, and RaiseMessage
// passes the message on with the event. OnAsked, OnFlag and the search handlers look at the code
// themselves, so their entries have neither Tip nor Hint. A new message about friends needs an
// entry here to reach its handler.
constexpr Receiver receivers[] = {
    Receive<FriendQueryAllFeiendsResponse>().Tip().Call<OnAll>(),
    Receive<QueryAllFriendsStateResponse>().Hint().Call<OnStates>(),
    Receive<FriendQueryFeiendStateResponse>().Tip().Call<OnState>(),
    Receive<PushFriendAdd>().Call<OnAdded>(),
    Receive<PushFriendDel>().Call<OnRemoved>(),
    Receive<PushFriendUpdate>().Call<OnUpdated>(),

    Receive<PushReqMakeFriend>().Call<OnRequest>(),
    Receive<PushRefuseMakeFriend>().Raise<&PushRefuseMakeFriend::Name>(
        LobbyEvent::FRIEND_REFUSED_MAKE_FRIEND),
    Receive<FriendRequestMakeFriendResponse>().Call<OnAsked>(),
    Receive<FriendAcceptMakeFriendResponse>().Tip(),
    Receive<FriendRefuseMakeFriendResponse>().Tip(),
    Receive<FriendRefuseAllMakeFriendResponse>().Tip().Raise(LobbyEvent::REFRESH_FRIENDMSN_ALL_VIEW),
    Receive<FriendDelFriendResponse>().Tip().Call<OnDeleted>(),
    Receive<SetFriendFlagResponse>().Call<OnFlag>(),

    Receive<FriendFuzzySearchUsersResponse>().Call<OnFound>(),
    Receive<UserPreciseFindResponse>().Call<OnFoundPrecisely>(),
    Receive<QueryRecommendFriendsResponse>().Call<OnRecommended>(),
    Receive<QueryLatelyArmsFriendsResponse>().Call<OnRecentlyMet>(),
    Receive<QueryOfflineReqInfoResponse>(),   // already part of the list of friends
    Receive<GetNearbyPeopleResponse>().Tip().RaiseMessage(LobbyEvent::LOBBY_CREATE_NEARBY_FRIEND),
    Receive<UpdatePosinfoResponse>().Call<OnPosition>(),

    Receive<FollowFriendResponse>().Tip(),
    Receive<PushFollowFriendAdd>().Call<OnFollowed>(),
    Receive<PushFollowFriendDel>().Call<OnUnfollowed>(),
    Receive<PushAddFriendInvite>().RaiseMessage(LobbyEvent::LOBBY_PUSH_FRIEND_ADD_INVITE),
    Receive<PushSetFriendInvite>().RaiseMessage(LobbyEvent::LOBBY_PUSH_FRIEND_SET_INVITE),
};
}   // namespace

// The span refers to a constant table with static storage, so it stays valid for the whole run.
std::span<const Receiver> FriendReceivers() { return receivers; }
