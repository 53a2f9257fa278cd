#pragma once
#include "base/clear.h"
#include "base/fields.h"
#include "base/notifier.h"
#include "base/singleton.h"
#include "core/app/module_open_data.h"
#include "core/app/user_state.h"
#include "protocol/messages/player_states.h"

namespace GameMsg {
struct EnterEnterResponse;
struct QueryServerConfigResponse;
}   // namespace GameMsg

// What a battle server sends about the players while a battle loads.
struct AllUserInfo {
    struct UserInfo {
        std::uint32_t idUser = 0;
        int idHero = 0, idSkin = 0, idPet = 0, TalentSkill = 0, EyeSkin = 0;
    };

    std::uint32_t player = 0;   // the idUser of the local player
    std::vector<UserInfo> CampA, CampB;
};

// The player's account and role as the servers report them, and the state the client is in. Loaded for the
// whole run; login and lobby messages write it, and nearly everything reads it.
class UserInfoManager : public Object, public TDataSingleton<UserInfoManager>, public IClear {
public:
    // Ladder levels.
    static constexpr int NoActiveLevel = 0, BronzeLevel = 2, KingLevel = 26, GreatKingLevel = 27;

    UserInfoManager();

    using Number = TSimpleNotifier<int>;
    using Text = TSimpleNotifier<std::string>;

    Number Money, EMoney, PebbleNum;   // gold, diamonds, pebbles
    Number BagNums, GoldStoreNumber, HeroPiece, SkinPiece;
    TSimpleNotifierEnum<UIEnum::UserState> UserState;
    Number ServerTime;   // when the player entered the lobby, in seconds
    Number TimeZone, Level, Exp, LookFace;
    Text UID, Name;
    Number RankLevel, RankScore, ServerRank, Reputation, maxRankLevel, maxRankScore;   // ladder values
    Number freezeLadderScore, LadderStatusFlag, LatelyLadderLevel;
    Number WeekActPoint{-1}, MonthActPoint{-1};   // -1 until known
    Number payRewardState, vipLevRewardFlag, HeadBox, voicePackage, switchFlag;
    TSimpleNotifier<bool> catchFlag{true};
    Number vipLevel, vipExp;
    Number TrainingId, TrainingFlag;
    std::vector<int> lsHeadBoxId;

    // When the modes with matchmaking are open.
    Ref<ModuleOpenData> SingleRankOpenData = make<ModuleOpenData>(EModuleType::Rank),
                        RankOpenData = make<ModuleOpenData>(EModuleType::Rank),
                        fiveRankDate = make<ModuleOpenData>(EModuleType::FiveRank),
                        SingleOpenData = make<ModuleOpenData>(EModuleType::Single),
                        Match1V1OpenData = make<ModuleOpenData>(EModuleType::Match1V1),
                        FireMatchOpenData = make<ModuleOpenData>(EModuleType::FireMatch5V5);

    // The login queue: the ids of the player's place, the position, the seconds per position, and the token
    // for the login.
    std::int64_t ticketId = 0, order = 0;
    std::string wicketId;
    float rate = 0;
    int token = 0;

    // Data from the login. The tokens are never logged.
    std::string RoleId, AccountToken, BSToken, NetToken, accountid, Realm, RealmVer, RealmGroup,
        WatcherServerUrl;
    Ref<Object> LoginServerInfo, LobbyServerInfo;   // each a ServerInfo of net/
    bool isLoggedIn = false, isLoginMsgReceiveFinish = false;
    bool bKicked = false;   // by the server; the client must not reconnect
    bool IsGetRoomData = false;
    std::int64_t CreateTime = 0;
    PlatFormType platform = PlatFormType::Android;
    bool IsOpenPM = false;    // this account may use developer commands
    std::string ClientGUID;   // new for each run

    struct {
        std::string uri;
        bool IsRun() const { return !uri.empty(); }
    } RunAppInfo;   // the link that started the client, if any

    // Limits set by the server.
    int limitSpeak = 0, ReqRankReputation = 0, CanEnterBP_Score = 1950, CanEnterBP_LimitHeroCount = 0;

    struct LimitConfigData {
        int level1, level2, sec;
    };

    std::vector<LimitConfigData> limitConfigData;   // the pause between chat messages, by player level

    int GuideStep = 0, CurrSeasonId = 0, OriginalRankLevel = 0;
    int battleNum = 0;   // battles since the login
    bool IsInCombat = false, IsAllUser = false;
    AllUserInfo AllUser;
    // To be shown to the player: the new level, and the request for a rating.
    bool isUpgradeLevel = false, CanEvaluate = false;

    bool IsInLogin() const { return IsIn(UIEnum::UserState::Login); }
    bool IsInBattle() const { return IsInBattleWithoutEnd() || IsIn(UIEnum::UserState::BattleEnd); }

    bool IsInBattleWithoutLoading() const {
        return IsIn(UIEnum::UserState::Battle) || IsIn(UIEnum::UserState::BattleEnd);
    }

    bool IsInBattleWithoutEnd() const {
        return IsIn(UIEnum::UserState::BattleLoading) || IsIn(UIEnum::UserState::Battle);
    }

    bool IsInBattleDetail() const { return IsIn(UIEnum::UserState::BattleResult); }
    bool SeesBattle() const { return IsInBattle() || IsInBattleDetail(); }   // or its result
    bool IsInLobby() const { return !IsInLogin() && !SeesBattle(); }
    bool IsOpenRank() const { return OriginalRankLevel == NoActiveLevel && RankLevel.Value() == BronzeLevel; }

    // For a screen that closes: the player is back in the lobby, unless they have gone on to something else.
    void LeaveState(UIEnum::UserState state) {
        if (IsIn(state)) UserState.SetValue(UIEnum::UserState::Lobby_Main);
    }

    // These take over what the lobby sends: the role, the limits of chats, and when modes are open.
    void InitUserData(const GameMsg::EnterEnterResponse& answer);
    void SetLimitConfig(const GameMsg::QueryServerConfigResponse& config);
    void SetModuleOpenData(const GameMsg::QueryServerConfigResponse& config);

    void SetLoginData(Ref<Object> lobbyServer, std::string roleId, std::string accountToken) {
        LobbyServerInfo = std::move(lobbyServer);
        RoleId = std::move(roleId);
        AccountToken = std::move(accountToken);
    }

    void SetPowerData(int week, int month) {
        WeekActPoint.SetValue(week);
        MonthActPoint.SetValue(month);
    }

    int GetChatCd() const;   // seconds between two messages in the public chat
    int NextLevelExp() const { return LevelExp(Level.Value()); }
    int LastLevelExp() const { return LevelExp(Level.Value() - 1); }

    void Clear() override;   // called on the way back to the login

protected:
    void OnLoad() override;
    void OnUnload() override;

private:
    bool IsIn(UIEnum::UserState state) const { return UserState.Value() == state; }
    int LevelExp(int level) const;
    ModuleOpenData* FindOpenData(int gameType, int playerNum) const;
    void OnReceiveUri(const std::string& link);
    static void InitFirstRechargeRedPoint();
};
