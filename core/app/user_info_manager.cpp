/*
 * Takes over what the lobby sends about the player and resets the session on the way back to the
 * login. InitUserData copies the role into notifiers and sets the lobby clock. SetLimitConfig and
 * SetModuleOpenData store the chat limits and the opening times; GetChatCd later reads the limits
 * by the current Level. Links from outside arrive through a listener that exists between OnLoad
 * and OnUnload.
 */
#include "core/app/user_info_manager.h"
#include "base/game_time.h"
#include "core/app/events.h"
#include "core/app/ports.h"
#include "core/events/game_event_manager.h"
#include "core/events/ui_event_manager.h"
#include "native/packages/file_manager.h"
#include "protocol/messages/entry.h"
#include "protocol/messages/named_goods.h"
#include "protocol/messages/server_config.h"

namespace {
// A red point, and the server that decides about it.
constexpr int firstRechargeRed = 10, businessServer = 3;
}   // namespace

// Defined here, as otherwise every file that calls Instance() compiles it.
UserInfoManager::UserInfoManager() = default;

void UserInfoManager::OnLoad() {
    ClientGUID = FileManager::GetGuid();
    GameEventManager::Instance().AddEventListener(LevelEventDefine::DEVICE_RECEIVE_URI,
                                                  bind<&UserInfoManager::OnReceiveUri>(this));
}

void UserInfoManager::OnUnload() {
    // Event and binding must match those in OnLoad, or the listener would stay registered.
    GameEventManager::Instance().RemoveEventListener(LevelEventDefine::DEVICE_RECEIVE_URI,
                                                     bind<&UserInfoManager::OnReceiveUri>(this));
}

void UserInfoManager::InitUserData(const GameMsg::EnterEnterResponse& answer) {
    const auto& role = answer.Res.RoleInfo;
    Money.SetValue(role.Money);
    EMoney.SetValue(role.Emoney);
    ServerTime.SetValue(role.ServerTime);
    TimeZone.SetValue(role.TimeZone);
    RankLevel.SetValue(role.LadderLevel);
    RankScore.SetValue(role.LadderScore);
    Reputation.SetValue(role.Reputation);
    // Without its flag, a power value wasn't sent, and the notifier keeps what it had: -1 at the
    // start, which means unknown.
    if (role.HasWeekPower) WeekActPoint.SetValue(role.WeekPower);
    if (role.HasMonthPower) MonthActPoint.SetValue(role.MonthPower);
    maxRankLevel.SetValue(role.MaxLadderLevel);
    maxRankScore.SetValue(role.MaxLadderScore);
    CurrSeasonId = role.CurrSeasonId;
    GuideStep = role.TeachStep;
    TrainingId.SetValue(role.TrainingId);
    TrainingFlag.SetValue(role.TrainingFlag);
    UID.SetValue(*role.Uid);
    Name.SetValue(*role.Name);
    Level.SetValue(role.Level);
    Exp.SetValue(role.Exp);
    vipLevel.SetValue(role.VipLev);
    payRewardState.SetValue(role.PayRewardState);
    InitFirstRechargeRedPoint();
    // Sets the lowest bit and keeps the others: 4 becomes 5.
    vipLevRewardFlag.SetValue(role.VipLevRewardFlag | 1);   // VIP level 1 has no reward to claim
    HeadBox.SetValue(role.HeadFrame);
    // 0 means that no package was chosen, so the default one is used.
    voicePackage.SetValue(role.VoicePackage == 0 ? GoodsId::Herald : role.VoicePackage);
    switchFlag.SetValue(role.SwitchFlag);
    WatcherServerUrl = *role.WatcherServerUrl;
    accountid = *role.AccountId;
    freezeLadderScore.SetValue(role.FreezeLadderScore);
    // The server sends seconds, the clock takes milliseconds. The cast comes before the
    // multiplication, as from 2,147,484 seconds on the product no longer fits into 32 bits.
    Clocks::Lobby().Calibration(std::int64_t(role.ServerTime) * 1000);
    platform = PlatFormType(role.Platform);
    PebbleNum.SetValue(role.Cmoney);
    LadderStatusFlag.SetValue(role.LadderStatusFlag);
    LatelyLadderLevel.SetValue(role.LatelyLadderLevel);
    Realm = *role.Realm;
    RealmVer = *role.RealmVer;
    RealmGroup = *role.RealmGroup;
    catchFlag.SetValue(role.CatchSwitch == 1);
    if (role.HasCreateTime) CreateTime = role.CreateTime;
}

void UserInfoManager::SetLimitConfig(const GameMsg::QueryServerConfigResponse& config) {
    // An answer without a chat part leaves the limits as they are.
    if (!config.HasChat) return;
    limitSpeak = config.Chat.LimitSpeak + 1;
    // The bands keep the server's order, which matters if they overlap: GetChatCd takes the first
    // match.
    for (const auto& cd : config.Chat.Cd) limitConfigData.push_back({cd.Level1, cd.Level2, cd.Sec});
}

void UserInfoManager::SetModuleOpenData(const GameMsg::QueryServerConfigResponse& config) {
    for (const auto& limit : config.GameLimitlist) {
        ModuleOpenData* const data = FindOpenData(limit.GameType, limit.PlayerNum);
        // Modes that have no data object here are skipped.
        if (!data) continue;
        data->Clear();
        data->SetIsMsgResponse(true);
        data->ParseLimitData(EModuleLimitType(limit.LimitType), *limit.LimitTime, limit.Time);
        data->SetOpenTip(*limit.Describe);
        // Started last, when the new rule and its tip are in place.
        data->StartCheckTimer();
    }
}

// Resets the session's flags, ids, texts and lists, but not the role's notifiers: Money, for
// example, keeps its value until the next InitUserData.
void UserInfoManager::Clear() {
    IsInCombat = bKicked = isLoggedIn = isLoginMsgReceiveFinish = false;
    battleNum = CurrSeasonId = token = 0;
    ticketId = CreateTime = 0;
    for (std::string* const text : {&WatcherServerUrl, &accountid, &Realm, &RealmVer, &RealmGroup, &RoleId,
                                    &AccountToken, &BSToken, &NetToken})
        text->clear();
    lsHeadBoxId.clear();
    limitConfigData.clear();
    isUpgradeLevel = CanEvaluate = false;
    // Set before the event is raised, so that its listeners already find IsInLogin() true.
    UserState.SetValue(UIEnum::UserState::Login);
    Raise(LobbyEvent::LOBBY_LOGIN_RESET);
}

// Both ends of a band belong to it: with 1 to 10 and 11 to 20, level 10 is in the first. A level
// outside all bands has no pause.
int UserInfoManager::GetChatCd() const {
    const int level = Level.Value();
    for (const LimitConfigData& limit : limitConfigData)
        if (limit.level1 <= level && level <= limit.level2) return limit.sec;
    return 0;
}

// If there is no entry for the level, the result is the player's current level.
int UserInfoManager::LevelExp(int level) const {
    return Ports::PlayerExpMgr::GetExp(level).value_or(Level.Value());
}

// Only Rank looks at the number of players: 5, 2 and 1 have their own data, and another number
// gives null. The other modes ignore it.
ModuleOpenData* UserInfoManager::FindOpenData(int gameType, int playerNum) const {
    switch (EModuleType(gameType)) {
    case EModuleType::Rank:
        return playerNum == 5   ? fiveRankDate.get()
               : playerNum == 2 ? RankOpenData.get()
               : playerNum == 1 ? SingleRankOpenData.get()
                                : nullptr;
    case EModuleType::Single: return SingleOpenData.get();
    case EModuleType::Match1V1: return Match1V1OpenData.get();
    case EModuleType::FireMatch5V5: return FireMatchOpenData.get();
    default: return nullptr;
    }
}

void UserInfoManager::InitFirstRechargeRedPoint() {
    Ports::RedPointMgr::SetInitSourceRedData(firstRechargeRed, businessServer);
}

// Handles a link to a room from outside the client.
void UserInfoManager::OnReceiveUri(const std::string& link) {
    // A link that arrives before the guide is finished is dropped here, not kept for later.
    if (!link.empty() && Ports::NoviceGuideManager::IsGuideFinished())
        Raise(RoomEventDefine::ROOM_ENTER_ROOM_BY_OUT_LINK, link);
}
