#include "lobby/main/lobby_msg_business.h"
#include "core/app/app_universe.h"
#include "core/app/core_util.h"
#include "core/app/events.h"
#include "core/app/user_info_manager.h"
#include "core/events/ui_event_manager.h"
#include "core/panels/ui_universe_manager.h"
#include "core/settings/setting_mgr.h"
#include "lobby/buttons/button_layouts.h"
#include "lobby/home/game_ctr_mgr.h"
#include "lobby/login/events.h"
#include "lobby/role/settings.h"
#include "lobby/runes/events.h"
#include "net/events.h"
#include "net/messages/activities.h"
#include "net/messages/battle_teams.h"
#include "net/messages/bet_game.h"
#include "net/messages/chat.h"
#include "net/messages/dice_board.h"
#include "net/messages/events.h"
#include "net/messages/friends.h"
#include "net/messages/heroes.h"
#include "net/messages/invite_codes.h"
#include "net/messages/items.h"
#include "net/messages/legions.h"
#include "net/messages/lobby_msg_proto.h"
#include "net/messages/looks.h"
#include "net/messages/mail.h"
#include "net/messages/nameplates.h"
#include "net/messages/role.h"
#include "net/messages/runes.h"
#include "net/messages/server_config.h"
#include "net/messages/settings.h"
#include "net/messages/store.h"
#include "net/messages/tasks.h"
#include "net/messages/tournaments.h"
#include "net/messages/voice_actors.h"
#include "net/net_manager.h"
#include "net/recovery/events.h"

namespace {
using namespace GameMsg;
using Id = ELobbyMsgProto;

void Send(int id, const Message& request, bool wait = true) {
    NetManager::Instance().SendToServerLobbyProtocol(id, request, PackageType::PKG_DATA, wait);
}
template <int id, class Request> void Ask() { Send(id, Request()); }

// Several at once, as one message.
template <LobbyMsgBusiness::Query... asked> void AskTogether() {
    NetManager::Instance().BeginLobbyProtocalGroup();
    (asked(), ...);
    NetManager::Instance().EndLobbyProtocalGroup(true);
}

enum Store { HeroStore = 3, SkinStore = 4, EyeSkinStore = 16 };
template <Store store> void QueryStore() {
    StoreQueryStoreItemsRequest request;
    request.StoreType = store;
    Send(Id::StoreQueryStoreItems, request);
}

// What the lobby keeps of the player's settings, if it has a newer copy than this device. Nobody waits.
void QueryDiyData() {
    using Kept = UserSaveSettingDefine;
    UserQuerySettingInfoRequest request;
    const auto add = [&](int type, int version) {
        auto& setting = request.Setting.emplace_back();
        setting.Type = type;
        setting.Version = version;
    };
    for (int page = 0; page < Kept::DiySkillSettingCount; ++page) add(Kept::DiySkillPage_1 + page, 0);
    add(Kept::ShoppingParam, SettingMgr::Instance().CurrentSetting().SettingVersion.Value());
    for (int bind = Kept::SkillPosition_1; bind <= Kept::SkillPosition_4; ++bind)
        add(bind, SkillPositionDataMgr::Instance().SkillPositionVersion(bind));
    Send(Id::UserQuerySettingInfo, request, false);
}

constexpr LobbyMsgBusiness::Query QueryActivityData =
                                      Ask<Id::ActivityQueryAllActivity, QueryAllActivityRequest>,
                                  GetAllHerosAllSkins =
                                      Ask<Id::GetAllHerosAllSkinsAct, GetAllHerosAllSkinsActRequest>,
                                  QueryAllFriend = Ask<Id::FriendQueryAll, FriendQueryAllFeiendsRequest>,
                                  QueryAllUnreadData = Ask<Id::FriendUnreadMessage, ChatUnreadMessageRequest>,
                                  QueryNamePlateDetailData =
                                      Ask<Id::QueryNamePlateDetail, QueryNameplateDetailRequest>;

// Only the lobby's scene takes these answers. Who comes back into a battle asks once he is there.
constexpr LobbyMsgBusiness::Query PreSale = Ask<Id::GetPresaleGoodsActivity, GetPresaleGoodsActivityRequest>,
                                  WorldTask = Ask<Id::GetWorIdTaskInfo, GetWorldTaskInfoRequest>,
                                  InviteCode = Ask<Id::UserGetInviteCode, UserGetInviteCodeRequest>;
bool IsForLobby(LobbyMsgBusiness::Query query) {
    return query == PreSale || query == WorldTask || query == InviteCode;
}

constexpr LobbyMsgBusiness::Query atStart[] = {
    Ask<Id::QueryServerConfig, QueryServerConfigRequest>,
    Ask<Id::TaskQueryAllNewBirdTasks, TaskQueryAllNewBirdTasksRequest>,
    QueryActivityData,
    GetAllHerosAllSkins,
    AskTogether<Ask<Id::HeroQueryHeroes, HeroQueryHeroesRequest>,
                Ask<Id::HeroQuerySkins, HeroQuerySkinsRequest>,
                Ask<Id::HeroQueryExtensions, HeroQueryExtensionsRequest>,
                Ask<Id::HeroQuerySelectData, HeroQuerySelectDataRequest>,
                Ask<Id::HeroQueryLimitedFreeHeroList, HeroQueryLimitedFreeHeroListRequest>>,
    AskTogether<Ask<Id::QueryAllLookFaces, QueryAllLookFacesRequest>,
                Ask<Id::QueryAllLookHeadBox, QueryAllLookHeadBoxRequest>>,
    QueryStore<HeroStore>,
    QueryStore<SkinStore>,
    QueryStore<EyeSkinStore>,
    Ask<Id::QueryAllEyeSkins, EyeQuerySkinRequest>,
    Ask<Id::ItemQuery, ItemQueryRequest>,
    QueryAllFriend,
    QueryAllUnreadData,
    Ask<Id::TaskQueryAllAchievements, TaskQueryAllAchievmentsRequest>,
    Ask<Id::TaskQueryAllDailyTasks, TaskQueryAllDailyTasksRequest>,
    Ask<Id::TaskQueryAllMainTasks, TaskQueryAllMainTasksRequest>,
    Ask<Id::EmailQueryEmails, EmailQueryEmailsRequest>,
    Ask<Id::StoreQueryStoreDetail, StoreQueryStoreDetailRequest>,
    QueryDiyData,
    QueryNamePlateDetailData,
    PreSale,
    WorldTask,
    Ask<Id::ChatQuicklyEnterPubChannel, ChatQuicklyEnterPubChannelRequest>,
    Ask<Id::RuneQueryRunePages, RuneQueryRunesPagesRequest>,
    Ask<Id::RuneQueryRunes, RuneQueryRunesRequest>,
    Ask<Id::QueryEasterEggInfo, QueryEasterEggInfoRequest>,
    Ask<Id::GetPushSetting, GetPushSettingRequest>,
    Ask<Id::QueryAllFocusVa, QueryAllFocusVaRequest>,
    Ask<Id::GetReputationAwardInfo, GetReputationAwardInfoRequest>,
    Ask<Id::StoreQueryRecommendStoreItems, StoreQueryRecommendItemsRequest>,
    Ask<Id::QuerySelfBattleTeamInfo, QueryBattleTeamRequest>,
    Ask<Id::QueryMyBattleTeamMember, QueryMyBattleTeamMembersRequest>,
    Ask<Id::QueryAllCompetition, QueryAllCompetitionRequest>,
    InviteCode,
    Ask<Id::QueryBetGameActivity, QueryBetGameActivityRequest>,
    Ask<Id::QueryBetGameExchangeShopGoods, QueryBetGameExchangeShopRequest>,
    Ask<Id::QueryBetGameTask, QueryBetGameTaskRequest>,
    Ask<Id::QueryRichManInfo, QueryRichManInfoRequest>,
};

// What may have changed while the connection was lost.
constexpr LobbyMsgBusiness::Query afterReconnect[] = {
    Ask<Id::ItemQuery, ItemQueryRequest>,
    Ask<Id::UserQueryStatuses, UserQueryStatusesRequest>,
    QueryAllFriend,
    QueryNamePlateDetailData,
    QueryAllUnreadData,
    Ask<Id::LegionQueryMyLegionInfo, LegionQueryMyLegionInfoRequest>,
    Ask<Id::LegionLoginLegionServer, LegionLoginLegionServerRequest>,
    Ask<Id::QueryRichManInfo, QueryRichManInfoRequest>,
    QueryActivityData,
    GetAllHerosAllSkins,
};

bool InBattle() { return UserInfoManager::Instance().IsInBattleWithoutEnd(); }
}   // namespace

void LobbyMsgBusiness::OnStart() {
    Listen<&LobbyMsgBusiness::OnLobbyLoginInit>(LobbyEvent::LOBBY_LOGIN_INIT);
    Listen<&LobbyMsgBusiness::OnMsgReconnect>(LobbyEvent::LOBBY_LOGIN_Reconnect);
    Listen<&LobbyMsgBusiness::RecvInitMsgTimeOut>(LobbyEvent::LOBBY_MESSAGE_RECV_TIMEOUT);
    Listen<&LobbyMsgBusiness::OnLobbyLoginReset>(LobbyEvent::LOBBY_LOGIN_RESET);
}

void LobbyMsgBusiness::OnLobbyLoginInit() {
    if (init_) return;
    init_ = true;
    requestAction_.assign(std::begin(atStart), std::end(atStart));
    curRetryTimes_ = 0;
}
void LobbyMsgBusiness::OnLobbyLoginReset() {
    init_ = false;
    requestAction_.clear();
    forLobby_.clear();
}
void LobbyMsgBusiness::OnMsgReconnect() {
    curRetryTimes_ = 0;
    for (const Query failed : std::exchange(lsFailActions_, {})) AddAction(failed);
    GameCtrMgr::Instance().ResetCounter();
    for (const Query query : afterReconnect) AddAction(query);
    Raise(LobbyEvent::RUNE_QueryRune);
    UserInfoManager::Instance().isLoginMsgReceiveFinish = false;
}
void LobbyMsgBusiness::AddAction(Query query) {
    if (std::find(requestAction_.begin(), requestAction_.end(), query) == requestAction_.end())
        requestAction_.push_back(query);
}

void LobbyMsgBusiness::OnUpdate(float) {
    if (UserInfoManager& user = UserInfoManager::Instance(); !forLobby_.empty() && user.IsInLobby()) {
        for (const Query waiting : std::exchange(forLobby_, {})) AddAction(waiting);
        user.isLoginMsgReceiveFinish = false;
    }
    if (requestAction_.empty()) return FinishMessage();
    const Ref<Remote> lobby = NetManager::Instance().GetRemote(RemoteType::LOBBY);
    if (lobby && lobby->IsCanSend()) SendMessage();
}
void LobbyMsgBusiness::SendMessage() {
    if ((InBattle() || UserInfoManager::Instance().IsInBattleDetail()) && IsForLobby(requestAction_.front())) {
        forLobby_.push_back(requestAction_.front());
        return requestAction_.pop_front();
    }
    if (!InBattle()) {
        Raise(LobbyEvent::LOADING_REFRESH_START_TIME);
        UIUniverseManager::Instance().Show("LoadingPanel", &AppUniverse::Instance());
    }
    curAction_ = requestAction_.front();
    requestAction_.pop_front();
    curAction_();
}
// Once all are sent; the last answer may still be on its way.
void LobbyMsgBusiness::FinishMessage() {
    UserInfoManager& user = UserInfoManager::Instance();
    if (!init_ || user.isLoginMsgReceiveFinish) return;
    curAction_ = nullptr;
    user.isLoginMsgReceiveFinish = true;
    Raise(LobbyEvent::Lobby_AllMsg_Done);
    if (!InBattle()) Core().UI().Hide("LoadingPanel");
}

void LobbyMsgBusiness::RecvInitMsgTimeOut() {
    if (!curAction_) return;
    if (curRetryTimes_++ < MAX_RETRY_TIMES) {
        requestAction_.push_front(curAction_);
        return;
    }
    lsFailActions_.push_back(curAction_);
    curRetryTimes_ = 0;
    GameLogging::Error("The lobby doesn't answer what the client asks at its start; it goes on without");
}
