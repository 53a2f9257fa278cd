/*
 * Brings the player from the account's login into the lobby, and back. Connecting is asynchronous:
 * a step is stored, the handshake runs it, and the end of the connection discards it. The requests
 * are filled from AnySDK and UserInfoManager. The answer to SendEnterMsg arrives in
 * OnEnterLobbyEvent, which reports a refusal or lets EnterLobby spread the role's data over the
 * managers and choose between role creation and the lobby. BackReLogin is the way back: it
 * destroys windows, changes the scene and clears the account's data.
 */
#include "lobby/login/user_enter_mgr.h"
#include "base/fatal_define.h"
#include "core/app/core_util.h"
#include "core/app/scene_universe_mgr.h"
#include "core/app/universe_classes.h"
#include "core/app/user_info_manager.h"
#include "core/events/ui_event_manager.h"
#include "core/panels/events.h"
#include "core/panels/ui_info.h"
#include "core/panels/ui_universe_manager.h"
#include "core/panels/windows/window.h"
#include "core/settings/define_config_mgr.h"
#include "core/settings/setting_mgr.h"
#include "core/settings/time_helper.h"
#include "core/start/game_app.h"
#include "engine/text/localization.h"
#include "lobby/chat/events.h"
#include "lobby/chat/voice_rooms.h"
#include "lobby/guide/novice_guide_manager.h"
#include "lobby/login/events.h"
#include "lobby/login/lobby_gate_api.h"
#include "lobby/login/user_login_business.h"
#include "lobby/lottery/events.h"
#include "lobby/lottery/gold_store.h"
#include "lobby/players/summoner_mgr.h"
#include "lobby/ports/offline.h"
#include "lobby/profile/heads.h"
#include "lobby/profile/nameplate/custom_manager.h"
#include "lobby/profile/society.h"
#include "lobby/role/events.h"
#include "lobby/rooms/room_mgr.h"
#include "lobby/shop/shop_items.h"
#include "lobby/signin/weekly_login.h"
#include "net/ask_lobby.h"
#include "net/net_manager.h"
#include "net/recovery/events.h"
#include "net/recovery/server_info_manager.h"
#include "platform/device/device.h"
#include "platform/sdk/any_sdk.h"
#include "protocol/limits.h"
#include "protocol/messages/answer_codes.h"
#include "protocol/messages/entry.h"
#include "protocol/messages/login.h"

using namespace GameMsg;
using Info = UserInfoManager;

namespace {
using Step = UserEnterMgr::Step;

// Clears the slot first, as the step may request the next connection.
void Do(Step& slot) {
    // An empty slot does nothing, so a repeated handshake can't run a step twice. The local copy
    // also keeps the callback alive while it runs, even if it fills the slot again.
    if (const Step step = std::exchange(slot, {})) step();
}
}   // namespace

bool UserEnterMgr::ConnectLoginServer(const Step& step) {
    // Stored even if the connection exists, so that an older step still waiting is replaced and
    // never runs. Do takes the new one out again at once.
    nextLoginStep_ = step;
    if (NetManager::Instance().IsConnect(RemoteType::LOGIN, true)) {
        Do(nextLoginStep_);
        return true;
    }
    // Without a known login server no connection is started. The step then waits until a handshake
    // runs it, a later call replaces it or OnDisabled drops it.
    if (const auto server = Info::Instance().LoginServerInfo)
        NetManager::Instance().ConnectServer(server, RemoteType::LOGIN);
    return false;
}

bool UserEnterMgr::ConnectLobbyServer(const Step& step) {
    nextLobbyStep_ = step;
    if (NetManager::Instance().IsConnect(RemoteType::LOBBY, true)) {
        Do(nextLobbyStep_);
        return true;
    }
    Info& user = Info::Instance();
    // Changed before the connection is up. Players who are past the login keep their state, for
    // example when they reconnect from a battle.
    if (user.IsInLogin()) user.UserState.SetValue(UIEnum::UserState::Lobby);
    NetManager::Instance().ConnectServer(user.LobbyServerInfo, RemoteType::LOBBY);
    return false;
}

void UserEnterMgr::OnHandShakeSynAck(RemoteType connection) {
    if (connection == RemoteType::LOBBY) Do(nextLobbyStep_);
    if (connection == RemoteType::LOGIN) Do(nextLoginStep_);
}

void UserEnterMgr::OnDisabled(RemoteType connection) {
    // A step left behind would otherwise run at the next handshake, though it was meant for the
    // connection that ended.
    if (connection == RemoteType::LOBBY) nextLobbyStep_ = {};
    if (connection == RemoteType::LOGIN) nextLoginStep_ = {};
}

bool UserEnterMgr::LoginAccountData::IsValidData() const {
    // Either one is enough: only when both are empty is the login refused.
    const bool valid = !uId.empty() || !sessionId.empty();
    if (!valid) GameLogging::Error("Can't log in: there is neither an account nor a session");
    return valid;
}

// Needs no LoginAccountData: a place in the queue is requested with just the account, the login
// type and the channel, without password or session.
void UserEnterMgr::SendQueueData() {
    EnQueueRequest request;
    request.Account = AnySDK::Instance().GetUid();
    request.LType = LobbyGateAPI::GetLTypeValue(false);
    request.Platform = AnySDK::Instance().GetChannelID();
    NetManager::Instance().SendToServerLoginProtocol(request, PackageType::PKG_DATA, true);
}

// ServerInfoBusiness sends the same data with its status query, so a change here affects both
// requests.
std::string UserEnterMgr::GetLoginExtData() {
    LoginExtData data;
    data.Clear();
    data.SessionUuid = Info::Instance().ClientGUID;
    return data.SerializeToBytes();
}

void UserEnterMgr::SendLoginData(const LoginAccountData& account) {
    // The session id travels in only one of two fields: Password for channels up to
    // lastOwnChannel, Session for higher ones. The other field is sent empty.
    const bool isOwnChannel = AnySDK::Instance().GetChannelID() <= lastOwnChannel;
    const Info& user = Info::Instance();
    GateQueryEnterRequest request;
    request.Account = account.uId;
    request.Password = isOwnChannel ? account.sessionId : "";
    request.LType = LobbyGateAPI::GetLTypeValue(account.isGuest);
    request.Platform = account.channelId;
    request.Session = isOwnChannel ? "" : account.sessionId;
    request.TicketId = user.ticketId;
    request.Token = account.token;
    request.WicketId = user.wicketId;
    request.JsonOpts = account.channelParams;
    request.ExtJson = GetLoginExtData();
    NetManager::Instance().SendToServerLoginProtocol(request, PackageType::PKG_DATA, false);
}

void UserEnterMgr::SendEnterMsg(int reconnect) {
    // GetNetState is the index into this table, so the entries must stay in the order of its
    // values: 4 gives NET_WIFI. A new state needs an entry here as well.
    static constexpr const char* netStates[] = {"NET_NO", "NET_2G",   "NET_3G",
                                                "NET_4G", "NET_WIFI", "NET_UNKNOWN"};
    const Info& user = Info::Instance();
    EnterEnterRequest request;
    // The role id and the token must be in UserInfoManager by now. If the lobby refuses the token,
    // OnEnterLobbyEvent receives BadToken and treats it as a kick.
    request.RoleId = user.RoleId;
    request.Token = user.AccountToken;
    request.IsReConnect = reconnect;
    request.Ua = Device::Instance().GetDeviceUA();
    request.NetMode = netStates[Device::Instance().GetNetState()];
    request.Os = Device::GetOperatingSystem();
    request.Statistics = AnySDK::Instance().GetChannelCustomParams();
    request.SessionUuid = user.ClientGUID;
    TellLobby(request);
}

void UserEnterMgr::SendCreateRoleMsg(const std::string& name, int lookFace, int sex) {
    Info& user = Info::Instance();
    EnterCreateRoleRequest request;
    request.RoleId = user.RoleId;
    request.Token = user.AccountToken;
    request.Name = name;
    request.LookFace = lookFace;
    request.Sex = sex;
    // The name is only taken over if AskLobby returns true. Otherwise the earlier one stays.
    if (AskLobby(request)) user.Name.SetValue(name);
}

void UserEnterMgr::BindQJChatAccount() { TellLobby(BindAccountRequest()); }
void UserEnterMgr::QueryUserToken() { TellLobby(QueryPersonalCenterTokenRequest()); }
void UserEnterMgr::LobbyQuerySceneTask() { TellLobby(UserQueryReconnectionInfoRequest()); }

// Only code 0 leads into the lobby. A bad token and a frozen account go out as the kick event, so
// UserLoginBusiness closes the connections and tells the player. Other codes show a tip and leave
// the player where they are.
void UserEnterMgr::OnEnterLobbyEvent(const EnterEnterResponse& answer) {
    using KickedInfo = UserLoginBusiness::KickedInfo;
    const auto kick = [](KickedInfo info) {
        Raise(UILogicEventDefine::UILogicEvent_BeKickedByServer, EventArg::Record(info));
    };
    switch (answer.Code) {
    case 0: return EnterLobby(answer);
    case AnswerCode::BadToken: return kick({UserLoginBusiness::Invaliduser});
    case AnswerCode::AccountFrozen: {
        // Both numbers pack their parts as decimal digits: 20310704 splits into 2031, 7 and 4, and
        // 183045 into 18 and 30. The seconds, 45, are left out of the text.
        const int ymd = answer.FrozenTime.Ymd, hms = answer.FrozenTime.Hms;
        return kick(
            {UserLoginBusiness::FrozenUser, LocalText("account.freezed", 20, ymd / 10000, ymd % 10000 / 100,
                                                      ymd % 100, hms / 10000, hms % 10000 / 100)});
    }
    default:
        // During a battle that hasn't ended, the refusal is neither logged nor shown, so it
        // doesn't interrupt the player.
        if (Info::Instance().IsInBattleWithoutEnd()) return;
        GameLogging::Fatal(FatalDefine::LoginFail, "The lobby rejected the login: {0}", answer.Code);
        GameUI::Window::ShowErrorCodeTip(answer.Code);
        Raise(LobbyEvent::LOBBY_LOGIN_REFRESH);   // the player may try again
    }
}

namespace {
using GameUI::Window;

void TakeRole(const EnterEnterResponse& answer) {
    const auto& role = answer.Res.RoleInfo;
    // Comes first, so that the events raised below find the new account's data in UserInfoManager.
    Info::Instance().InitUserData(answer);
    TimeHelper::Instance().SetLobbyUtcOffset(role.TimeZone);
    if (DefineConfigMgr::SupportVoip) {
        GVoiceInfoArgs voice{*role.Gvoice.AppId, *role.Gvoice.AppKey,
                             NetManager::Instance().FixAddress(*role.Gvoice.Url)};
        Raise(QJChatEventDefine::QJCHAT_LOGIN_INIT, EventArg::Record(voice));
    }
    UserEnterMgr::QueryUserToken();
    // Raised after the rest of this function, as it tells listeners such as UserLoginBusiness that
    // the account has entered.
    Raise(LobbyEvent::LOBBY_LOGIN_INIT);
}

void TakeStores(const EnterEnterResponse& answer) {
    const auto& role = answer.Res.RoleInfo;
    WeeklyLoginMgr::Instance().WeekLoginNum = role.WeekLoginNum;
    WeeklyLoginMgr::Instance().WeekLoginFlag = role.WeekLoginFlag;
    GoldStoreManager::Instance().Poison.skillPoint = role.SkillPoint;
    GoldStoreManager::Instance().Trainee.skillPoint = role.SkillPointCopy;
    Info::Instance().GoldStoreNumber.SetValue(role.GlodStone);
    SocietyHelp::CreateSocietyInfo(answer);
    // Emptied first, so that items missing from the answer don't keep an old count. Both lists
    // below fill this one map: for an item in both, the number from SpagirismSumbuyNum stays, as
    // it is written last.
    GoldStoreManager::Instance().goldStoreBought.clear();
    for (const auto& entry : role.SpagirismBuyNum)
        GoldStoreManager::Instance().goldStoreBought[entry.Itemid] = entry.Num;
    for (const auto& entry : role.SpagirismSumbuyNum)
        GoldStoreManager::Instance().goldStoreBought[entry.Itemid] = entry.Num;
    for (const auto& entry : role.DrawRewardDetail)
        ShopItemManager::Instance().DicShopRewardNumber[entry.RewardType] = entry.Num;
    for (const auto changed :   // the store may be open, after a lost connection
         {LobbyEvent::SHOP_GOLD_STORE_REFRESH_SKILLPOINT, LobbyEvent::SHOP_GOLD_STORE_REFRESH_SKILLPOINTCOPY,
          LobbyEvent::SHOP_GOLD_STORE_CREATE_FORGING_VIEW, LobbyEvent::SHOP_REFRESH_REWARD_NUMBER})
        Raise(changed);
}

// Creates the summoner that stands for the player and makes it known to SummonerMgr by its uid.
// The answer must contain Uid and Name, as both are dereferenced unchecked by a Has flag.
void MakePlayer(const EnterEnterResponse::_RoleInfo& role) {
    const Ref<Summoner> summoner = SummonerCreator::CreateSummoner(*role.Uid);
    summoner->SummonerType = SummonerType::RealPlayer;
    SummonerInfo& player = *summoner->SummonerInfo;
    player.Name = *role.Name;
    player.LookFace = HeadId(role);
    player.HeadBox = role.HeadFrame;
    player.Level = role.Level;
    player.VipLevel = role.VipLev;
    player.Experience = role.Exp;
    player.LadderLevel = role.LadderLevel;
    player.LadderStatusFlag = role.LadderStatusFlag;
    player.LatelyLadderLevel = role.LatelyLadderLevel;
    player.ReputationScore = role.Reputation;
    // Headgear and praise are optional: if absent, the summoner keeps the values it has.
    if (role.HasHeadgear) player.Headgear = role.Headgear;
    if (role.HasPraise) player.ClickGoodNum = role.Praise;
    SummonerMgr::Instance().PlayerUid = *role.Uid;
    // Only the unlocked headgear follows. Anything that has to happen for all players belongs
    // above this return.
    if (!role.HasUnlockGeneralCamp) return;
    CustomServerManager::Instance().lsHeadgear = role.UnlockGeneralCamp;
    Raise(LobbyEvent::LOBBY_OnPushLsHeadgearData);
}
}   // namespace

void UserEnterMgr::EnterLobby(const EnterEnterResponse& answer) {
    Info& user = Info::Instance();
    const auto& role = answer.Res.RoleInfo;
    user.IsOpenPM = answer.Res.IsOpenPM > 0;
    if (user.IsOpenPM) Raise(LobbyEvent::LOBBY_WATER_MARK_PM, true);
    if (answer.Res.HasRoleInfo) {
        TakeRole(answer);
        // An answer without role info leaves the last known scene in place.
        sceneState_ = role.Scenes;
        TakeStores(answer);
    }
    if (answer.Res.Created == 0) {
        // UserLoginBusiness goes by this state: it decides how a logout by the SDK and a HasRole
        // answer are handled.
        user.UserState.SetValue(UIEnum::UserState::Lobby_CreateRole);
        if (SceneUniverse* const scene = SceneUniverseMgr::Instance().FocusScene())
            scene->Core().UI().Show("LobbyCreateRolePanel");
        // Carries no error code, so UserLoginBusiness ignores it and shows no message.
        Raise(UILogicEventDefine::UILogicEvent_CreateRoleFailed);   // if requested, the request was lost
        return;
    }
    // Reached only when the role exists: the branch above returns for accounts that still have to
    // create one.
    MakePlayer(role);
    if (SettingMgr::Instance().ServerSetting().CloudNetMonitor)
        AnySDK::Instance().CloudSetUserInfo(*role.Uid, *role.Name,
                                            ServerInfoManager::GetName(user.LoginServerInfo));
    // After losing the connection in a battle, the player stays there, or with its results, even if it is
    // over by now.
    if (!user.SeesBattle() && !Ports::LocalServerMgr::Running()) {
        // The lobby scene and the login report to the SDK go together. Both are also skipped while
        // the local server is running.
        SceneUniverseMgr::Instance().RunWithScene(SceneType::Lobby);
        AnySDK::Instance().OnLogin(LogRoleInfo::AutoCreateInstance());
    }
    // Sent in either case, so the rooms are also requested for a player who stays in the battle.
    LobbyQuerySceneTask();
}

// Windows outlive their scene, and closed ones keep what was typed: the next player must not find it. The
// notice about the logout is still closing, and it and hints keep nothing.
static void DestroyWindows() {
    for (const UIUniverseInfo& panel : UIUniverseInfoMgr::Instance().Panels()) {
        // A panel without a logic name goes by its own name. The two exceptions are matched by
        // logic, so other panels that share it are spared, too.
        const std::string& logic = panel.logic.empty() ? panel.name : panel.logic;
        if (panel.type == EUIPanelType::Global && panel.layer == EUIPanelLayer::Message &&
            logic != "WindowConfirmPanel" && logic != "WindowHintPanel")
            UIUniverseManager::Instance().Destroy(panel.name);
    }
}

// The order counts: the account's data is cleared only after the windows are gone, the scene has
// changed and the local server has stopped, so whatever these set off still finds it.
void UserEnterMgr::BackReLogin() {
    Window::CloseAllTipPanel();
    DestroyWindows();
    SceneUniverseMgr::Instance().RunWithScene(SceneType::Login);
    Ports::LocalServerMgr::StopServer();
    ClearInfo();
    // Players who were creating a role were in this scene already.
    if (UIUniverseManager::Instance().IsShow("LobbyCreateRolePanel"))
        Raise(UILogicEventDefine::UILogicEvent_Return_LoginScene);
}

void UserEnterMgr::ClearInfo() {
    UniverseClasses::ForgetAccount();
    NoviceGuideManager::IsMaster = false;
    GameApp::Instance().SetLastBattleType(SceneType::Root);
    Info::Instance().Clear();
    SummonerMgr::Instance().Clear();
    MobaRoom::RoomMgr::Instance().Clear();
    // Lifts the block on reconnecting that UserLoginBusiness::BeServerKicked set, as the next
    // login needs connections again. It comes last, when the old account is already forgotten.
    Info::Instance().bKicked = false;
}
