/*
 * Queues the lobby's startup queries at login and sends them from OnUpdate, at most one per
 * update, whenever the connection can send. No response is handled here: being able to send again
 * counts as the answer to curAction_. A timeout puts that query back at the front or, after too
 * many attempts, sets it aside until a reconnect. Once the queue is empty, Lobby_AllMsg_Done is
 * raised; a reconnect or a return to the lobby queues more queries and lets it be raised again.
 */
#include "lobby/main/lobby_msg_business.h"
#include "core/app/core_util.h"
#include "core/app/events.h"
#include "core/app/user_info_manager.h"
#include "core/events/ui_event_manager.h"
#include "core/settings/setting_mgr.h"
#include "lobby/common/game_ctr_mgr.h"
#include "lobby/login/events.h"
#include "lobby/prepare/buttons/button_layouts.h"
#include "lobby/role/settings.h"
#include "lobby/runes/events.h"
#include "net/ask_lobby.h"
#include "net/events.h"
#include "net/net_manager.h"
#include "net/recovery/events.h"
#include "protocol/limits.h"
#include "protocol/messages/activities.h"
#include "protocol/messages/battle_teams.h"
#include "protocol/messages/bet_game.h"
#include "protocol/messages/chat.h"
#include "protocol/messages/dice_board.h"
#include "protocol/messages/events.h"
#include "protocol/messages/friends.h"
#include "protocol/messages/gifts.h"
#include "protocol/messages/heroes.h"
#include "protocol/messages/invite_codes.h"
#include "protocol/messages/items.h"
#include "protocol/messages/legion_welfare.h"
#include "protocol/messages/legions.h"
#include "protocol/messages/looks.h"
#include "protocol/messages/mail.h"
#include "protocol/messages/nameplates.h"
#include "protocol/messages/pets.h"
#include "protocol/messages/role.h"
#include "protocol/messages/runes.h"
#include "protocol/messages/server_config.h"
#include "protocol/messages/settings.h"
#include "protocol/messages/store.h"
#include "protocol/messages/tasks.h"
#include "protocol/messages/tournaments.h"
#include "protocol/messages/voice_actors.h"

namespace {
using namespace GameMsg;

// Each request type gives a separate function, so a query can be stored as a plain pointer and
// recognised by comparing addresses. AddAction and IsForLobby depend on this.
template <class Request> void Ask() { AskLobbyInTurn(Request()); }

// Sends several requests as one message.
template <LobbyMsgBusiness::Query... asked> void AskTogether() {
    // The requests are made in the order of the template arguments, and must lie between begin and
    // end to be grouped. To the queue the whole group is a single query, so a timeout repeats all
    // of it.
    NetManager::Instance().BeginLobbyProtocolGroup();
    (asked(), ...);
    NetManager::Instance().EndLobbyProtocolGroup(true);
}

enum Store { HeroStore = 3, SkinStore = 4, EyeSkinStore = 16 };
// The store is a template argument and not a parameter, so that each store has its own Query
// without arguments and the queue doesn't take two stores for duplicates.
template <Store store> void QueryStore() { AskLobbyInTurn<&StoreQueryStoreItemsRequest::StoreType>(store); }

// Requests the player's settings that the lobby keeps, if its copy is newer than this device's. Nothing waits
// for it.
void QueryDiyData() {
    using Kept = UserSaveSettingDefine;
    UserQuerySettingInfoRequest request;
    const auto add = [&](int type, int version) {
        auto& setting = request.Setting.emplace_back();
        setting.Type = type;
        setting.Version = version;
    };
    // Version 0 is sent whatever this device holds, while the settings below send their real
    // versions. The page types must have consecutive values, as they are computed from the first.
    for (int page = 0; page < diySkillSettingCount; ++page) add(Kept::DiySkillPage_1 + page, 0);
    add(Kept::ShoppingParam, SettingMgr::Instance().CurrentSetting().SettingVersion.Value());
    for (int bind = Kept::SkillPosition_1; bind <= Kept::SkillPosition_4; ++bind)
        add(bind, SkillPositionDataMgr::Instance().SkillPositionVersion(bind));
    TellLobby(request);
}

// Queries that stand in more than one list below. Because the pointer is the same, AddAction can
// drop repeats: if Heroes is still queued from the start when a reconnect adds afterPaying, it is
// sent once.
constexpr LobbyMsgBusiness::Query
    QueryActivityData = Ask<QueryAllActivityRequest>,
    GetAllHeroesAllSkins = Ask<GetAllHerosAllSkinsActRequest>,
    QueryAllFriend = Ask<FriendQueryAllFeiendsRequest>, QueryAllUnreadData = Ask<ChatUnreadMessageRequest>,
    QueryNamePlateDetailData = Ask<QueryNameplateDetailRequest>,
    Heroes =
        AskTogether<Ask<HeroQueryHeroesRequest>, Ask<HeroQuerySkinsRequest>, Ask<HeroQueryExtensionsRequest>,
                    Ask<HeroQuerySelectDataRequest>, Ask<HeroQueryLimitedFreeHeroListRequest>>,
    Heads = AskTogether<Ask<QueryAllLookFacesRequest>, Ask<QueryAllLookHeadBoxRequest>>,
    Wards = Ask<EyeQuerySkinRequest>, RunePages = Ask<RuneQueryRunesPagesRequest>,
    Runes = Ask<RuneQueryRunesRequest>;

// Only the lobby's scene handles these responses. After a return into a battle, they are requested once the
// player is in the lobby.
constexpr LobbyMsgBusiness::Query PreSale = Ask<GetPresaleGoodsActivityRequest>,
                                  WorldTask = Ask<GetWorldTaskInfoRequest>,
                                  InviteCode = Ask<UserGetInviteCodeRequest>;

bool IsForLobby(LobbyMsgBusiness::Query query) {
    return query == PreSale || query == WorldTask || query == InviteCode;
}

// Sent from top to bottom.
constexpr LobbyMsgBusiness::Query atStart[] = {
    Ask<QueryServerConfigRequest>,
    Ask<TaskQueryAllNewBirdTasksRequest>,
    QueryActivityData,
    GetAllHeroesAllSkins,
    Heroes,
    Heads,
    QueryStore<HeroStore>,
    QueryStore<SkinStore>,
    QueryStore<EyeSkinStore>,
    Wards,
    Ask<ItemQueryRequest>,
    QueryAllFriend,
    QueryAllUnreadData,
    Ask<TaskQueryAllAchievmentsRequest>,
    Ask<TaskQueryAllDailyTasksRequest>,
    Ask<TaskQueryAllMainTasksRequest>,
    Ask<EmailQueryEmailsRequest>,
    Ask<StoreQueryStoreDetailRequest>,
    QueryDiyData,
    QueryNamePlateDetailData,
    PreSale,
    WorldTask,
    Ask<ChatQuicklyEnterPubChannelRequest>,
    RunePages,
    Runes,
    Ask<QueryEasterEggInfoRequest>,
    Ask<GetPushSettingRequest>,
    Ask<QueryAllFocusVaRequest>,
    Ask<GetReputationAwardInfoRequest>,
    Ask<StoreQueryRecommendItemsRequest>,
    Ask<QueryBattleTeamRequest>,
    Ask<QueryMyBattleTeamMembersRequest>,
    Ask<QueryAllCompetitionRequest>,
    InviteCode,
    Ask<QueryBetGameActivityRequest>,
    Ask<QueryBetGameExchangeShopRequest>,
    Ask<QueryBetGameTaskRequest>,
    Ask<QueryRichManInfoRequest>,
};

// What may have changed while the connection was lost.
constexpr LobbyMsgBusiness::Query afterReconnect[] = {
    Ask<ItemQueryRequest>,
    Ask<UserQueryStatusesRequest>,
    QueryAllFriend,
    QueryNamePlateDetailData,
    QueryAllUnreadData,
    Ask<LegionQueryMyLegionInfoRequest>,
    Ask<LegionLoginLegionServerRequest>,
    Ask<QueryRichManInfoRequest>,
    QueryActivityData,
    GetAllHeroesAllSkins,
    PreSale,
};
// What the player may have bought just then, and is told to look for. The runes come before the pages that
// contain them.
constexpr LobbyMsgBusiness::Query afterPaying[] = {
    Heroes, Heads, Wards, Ask<PetQueryRequest>, Ask<QueryAllVoicePackagesRequest>, Runes, RunePages};

// Windows for payments, which are closed after a lost connection: if only the response was lost, the player
// has paid already, and would pay again there. The result is visible elsewhere.
constexpr std::pair<int, const char*> payingWindows[] = {
    {ELobbyMsgProto::LegionDonate, "LobbyLegionDonatePanel"},
    {ELobbyMsgProto::StoreHandlerGiveFriendStoreItem, "LobbyGiveFriendsPanel"},
    {ELobbyMsgProto::BetOperation, "LobbyBetOpearationPanel"},
    {ELobbyMsgProto::QueryBuyRichManDice, "LobbyRichBossBuyDicePanel"},
};

// Keeps the waiting state and the loading time refresh out of a battle. It doesn't hold back
// queries, which are sent during a battle too, except those for the lobby's scene.
bool InBattle() { return UserInfoManager::Instance().IsInBattleWithoutEnd(); }
}   // namespace

void LobbyMsgBusiness::OnStart() {
    Listen<&LobbyMsgBusiness::OnLobbyLoginInit>(LobbyEvent::LOBBY_LOGIN_INIT);
    Listen<&LobbyMsgBusiness::OnMsgReconnect>(LobbyEvent::LOBBY_LOGIN_Reconnect);
    Listen<&LobbyMsgBusiness::RecvInitMsgTimeOut>(LobbyEvent::LOBBY_MESSAGE_RECV_TIMEOUT);
    Listen<&LobbyMsgBusiness::OnLobbyLoginReset>(LobbyEvent::LOBBY_LOGIN_RESET);
}

void LobbyMsgBusiness::OnLobbyLoginInit() {
    // A repeated login event must not refill a queue that is already being worked through; only a
    // reset allows the next start.
    if (init_) return;
    init_ = true;
    requestAction_.assign(std::begin(atStart), std::end(atStart));
    curRetryTimes_ = 0;
}

void LobbyMsgBusiness::OnLobbyLoginReset() {
    // With init_ false, FinishMessage stays silent, although the queue is now empty.
    init_ = false;
    requestAction_.clear();
    queriesForLobby_.clear();
}

void LobbyMsgBusiness::OnMsgReconnect() {
    for (const Outgoing& lost : LostRequests())
        for (const auto& [request, window] : payingWindows)
            if (lost.id == request) Core().UI().Hide(window);
    curRetryTimes_ = 0;
    // Queries given up earlier get a new set of attempts, ahead of the reconnect list. The
    // exchange empties the list first, so one that fails again can be recorded again.
    for (const Query failed : std::exchange(failedQueries_, {})) AddAction(failed);
    GameCtrMgr::Instance().ResetCounter();
    for (const Query query : afterReconnect) AddAction(query);
    if (MayHavePaid())
        for (const Query query : afterPaying) AddAction(query);
    Raise(LobbyEvent::RUNE_QueryRune);
    // Lets FinishMessage raise its event once more when the queries added here have been sent.
    UserInfoManager::Instance().isLoginMsgReceiveFinish = false;
}

void LobbyMsgBusiness::AddAction(Query query) {
    // A query that is already waiting keeps its earlier place. The one in curAction_ has left the
    // queue, so it can be added again.
    if (std::find(requestAction_.begin(), requestAction_.end(), query) == requestAction_.end())
        requestAction_.push_back(query);
}

void LobbyMsgBusiness::OnUpdate(float) {
    // Queries put aside during a battle rejoin the queue here, and the cleared flag makes their
    // completion be announced as well.
    if (UserInfoManager& user = UserInfoManager::Instance(); !queriesForLobby_.empty() && user.IsInLobby()) {
        for (const Query waiting : std::exchange(queriesForLobby_, {})) AddAction(waiting);
        user.isLoginMsgReceiveFinish = false;
    }
    if (requestAction_.empty() || InBattle()) waiting_.End();
    const Ref<Remote> lobby = NetManager::Instance().GetRemote(RemoteType::LOBBY);
    const bool canSend = lobby && lobby->Ready() && lobby->IsCanSend();
    if (requestAction_.empty()) {
        // Without this, a later timeout would find the last query still in curAction_ and send it
        // again despite its answer.
        if (canSend) curAction_ = nullptr;   // it has been answered
        return FinishMessage();
    }
    if (canSend) SendMessage();
}

void LobbyMsgBusiness::SendMessage() {
    // Putting a query aside uses up this update; the next one looks at the query behind it. If
    // none is left, completion is announced without it, and again after the return to the lobby.
    if (UserInfoManager::Instance().SeesBattle() && IsForLobby(requestAction_.front())) {
        queriesForLobby_.push_back(requestAction_.front());
        return requestAction_.pop_front();
    }
    if (!InBattle()) {
        Raise(LobbyEvent::LOADING_REFRESH_START_TIME);
        waiting_.Begin();
    }
    // A timeout clears curAction_, so the count survives from one attempt to the next and restarts
    // only after an answer.
    if (curAction_) curRetryTimes_ = 0;   // it has been answered
    curAction_ = requestAction_.front();
    requestAction_.pop_front();
    curAction_();
}

// Called once all are sent; the last response may still be on its way.
void LobbyMsgBusiness::FinishMessage() {
    UserInfoManager& user = UserInfoManager::Instance();
    if (!init_ || user.isLoginMsgReceiveFinish) return;
    // OnUpdate calls this on every update with an empty queue; the flag limits the event to one
    // for each run of queries.
    user.isLoginMsgReceiveFinish = true;
    Raise(LobbyEvent::Lobby_AllMsg_Done);
}

void LobbyMsgBusiness::RecvInitMsgTimeOut() {
    // Taking the query out means that a second timeout event can't queue it twice, and that
    // SendMessage won't count it as answered.
    const Query unanswered = std::exchange(curAction_, nullptr);
    if (!unanswered) return;
    // The old count is compared: with a limit of 3, the counts 0, 1 and 2 lead to another attempt
    // and the fourth timeout gives up. The front position keeps the order of the queries.
    if (curRetryTimes_++ < MAX_RETRY_TIMES) return requestAction_.push_front(unanswered);
    failedQueries_.push_back(unanswered);
    // SendMessage won't reset the count here, since curAction_ is null; without this line the next
    // query would start with no attempts left.
    curRetryTimes_ = 0;
    GameLogging::Error("No response from the lobby to a startup query; continuing without it");
}
