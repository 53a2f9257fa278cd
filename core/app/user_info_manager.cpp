#include "core/app/user_info_manager.h"
#include "core/app/events.h"
#include "core/app/ports.h"
#include "core/events/game_event_manager.h"
#include "core/events/ui_event_manager.h"
#include "native/packages/file_manager.h"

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
    GameEventManager::Instance().RemoveEventListener(LevelEventDefine::DEVICE_RECEIVE_URI,
                                                     bind<&UserInfoManager::OnReceiveUri>(this));
}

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
    UserState.SetValue(UIEnum::UserState::Login);
    Raise(LobbyEvent::LOBBY_LOGIN_RESET);
}

int UserInfoManager::GetChatCd() const {
    const int level = Level.Value();
    for (const LimitConfigData& limit : limitConfigData)
        if (limit.level1 <= level && level <= limit.level2) return limit.sec;
    return 0;
}

int UserInfoManager::LevelExp(int level) const {
    return Ports::PlayerExpMgr::GetExp(level).value_or(Level.Value());
}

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
    if (!link.empty() && Ports::NoviceGuideManager::IsGuideFinished())
        Raise(RoomEventDefine::ROOM_ENTER_ROOM_BY_OUT_LINK, link);
}
