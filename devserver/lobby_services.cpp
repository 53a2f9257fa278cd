/*
 * Answers the lobby's requests: the table at the end ties each route to a handler, which reads the
 * request, works on the database or the connection and fills in the answer. Enter and CreateRole
 * exchange a token for a role and store it in client.role. The handlers for settings, heads and
 * invite codes dereference that role, so one of the two has to come first. A batch runs several
 * requests through the same connection and collects their answers.
 */
#include "base/system_time.h"
#include "devserver/connection.h"
#include "net/messages/ad_rewards.h"
#include "net/messages/battle_records.h"
#include "net/messages/connection.h"
#include "net/messages/entry.h"
#include "net/messages/hero_equipment.h"
#include "net/messages/invite_codes.h"
#include "net/messages/lobby_msg_proto.h"
#include "net/messages/looks.h"
#include "net/messages/players.h"
#include "net/messages/role.h"
#include "net/messages/server_config.h"
#include "net/messages/settings.h"

// What the lobby answers: the player's role and what belongs to it. What has no line at the end is refused.
namespace DevServer {
namespace {
using namespace GameMsg;

// These numbers go to the client as they are, so they are part of the protocol.
enum Code { Done = 0, Refused = 1, BadToken = 3001, NameTaken = 3007 };
// Heads are numbered from 1 to this count, both when they are listed and when one is chosen. The
// season appears in the role, the configuration and the ladder, which have to agree.
constexpr int heads = 8, voicePackage = 1001, season = 1, seasonBegin = 20260101;

// ---- Into the lobby

void Describe(World& world, Role id, EnterEnterResponse::_Res& answer) {
    // A role has no name until CreateRole gives it one. Until then no row is found, and the answer
    // keeps its defaults, with Created not set to 1.
    Rows role =
        world.database.Query("SELECT name, lookFace, sex, headFrame, voicePackage, switchFlag, createTime "
                             "FROM roles WHERE id = ? AND name NOT NULL",
                             id);
    if (!role.Next()) return;
    // Utc() counts milliseconds, while the client and the createTime column use seconds: 5000
    // becomes 5.
    const std::int64_t now = SystemTime::Utc() / 1000;
    answer.Created = 1;
    EnterEnterResponse::_RoleInfo& info = answer.RoleInfo;
    info.Uid = std::to_string(id);
    info.Name = role.Text(0);
    info.LookFace = int(role.Number(1));
    info.Sex = int(role.Number(2));
    info.HeadFrame = int(role.Number(3));
    info.VoicePackage = int(role.Number(4));
    info.SwitchFlag = int(role.Number(5));
    info.CreateTime = role.Number(6);
    info.AccountId = info.Uid;
    info.Level = 30;       // so that all of the lobby is open,
    info.TeachStep = 99;   // and the novice guide done: it leads into battles
    info.Platform = 1001;
    info.Reputation = 100;
    info.CurrSeasonId = season;
    info.ServerTime = int(now);
    info.Realm = "dev";
    info.CatchSwitch = 1;
}

void Enter(World& world, Connection& client, const EnterEnterRequest& request, EnterEnterResponse& answer) {
    // If the token isn't accepted, client.role stays as it was and nobody is kicked.
    const auto role = world.accounts.TakeToken(*request.RoleId, *request.Token);
    if (!role) {
        answer.Code = BadToken;
        return;
    }
    // Keeps a role to one connection: a player who enters again replaces the earlier one. The
    // client itself is skipped, as it may already have this role from an earlier request.
    for (Connection* const other : world.connections)
        if (other != &client && other->role == role) other->Kick("duplicate");
    client.role = role;
    Describe(world, *role, answer.Res);
}

void CreateRole(World& world, Connection& client, const EnterCreateRoleRequest& request,
                EnterCreateRoleResponse& answer) {
    const auto role = world.accounts.TakeToken(*request.RoleId, *request.Token);
    if (!role) {
        answer.Code = BadToken;
        return;
    }
    // Set before the name is checked, so the connection has its role even if the name is refused.
    client.role = role;
    // Counts UTF-16 units, not characters or bytes: most emoji take two, so seven of those fill
    // the 14.
    const bool fits = !request.Name->empty() && Utf16Length(*request.Name) <= 14;
    // One statement both checks and writes. OR IGNORE turns a conflict with a constraint into zero
    // changed rows, and "name IS NULL" keeps a role that has a name from being created again. An
    // empty or overlong name never reaches the database. All of these cases end in NameTaken.
    const bool made = fits && world.database.Do("UPDATE OR IGNORE roles SET name = ?, lookFace = ?, sex = ?, "
                                                "createTime = ? WHERE id = ? AND name IS NULL",
                                                *request.Name, request.LookFace, request.Sex,
                                                SystemTime::Utc() / 1000, *role) > 0;
    answer.Code = made ? Done : NameTaken;
}

void QueryToken(World&, Connection&, const QueryPersonalCenterTokenRequest&,
                QueryPersonalCenterTokenResponse& answer) {
    // Made anew for each request and not recorded here.
    answer.Token = RandomText(16);
}
void BindAccount(World&, Connection&, const BindAccountRequest&, BindAccountResponse& answer) {
    constexpr int nothingToDo = 8010;
    answer.Code = nothingToDo;
}

void Batch(World&, Connection& client, const QueryBatchLoadInfoRequest& request,
           QueryBatchLoadInfoResponse& answer) {
    // The packages keep the order of the requests, and each inner request is answered as if it had
    // come alone. A batch inside a batch gets code 1 instead, since answering it would lead back
    // here and could nest without end.
    for (const auto& asked : request.LoadRoutes) {
        auto& package = answer.Packages.emplace_back();
        package.Route = asked.Route;
        package.Data = asked.Route == ELobbyMsgProto::QueryBatchLoadInfo
                           ? R"({"code":1})"
                           : client.Answer(asked.Route, *asked.Msg);
    }
}

void QueryConfig(World&, Connection&, const QueryServerConfigRequest&, QueryServerConfigResponse& answer) {
    constexpr int open = 1, modules = 25;
    // One character for each module. The parentheses matter: braces would make a text of just two
    // characters, 25 and '1'.
    answer.ModuleList = std::string(modules, '1');
    const auto limit = [&](int mode, int players) {
        auto& rule = answer.GameLimitlist.emplace_back();
        rule.GameType = mode;
        rule.LimitType = open;
        rule.LimitTime = rule.Describe = "";
        rule.PlayerNum = players;
    };
    // Mode 900 gets a rule for each size of team, the others a single one with 0 players: six
    // rules in all.
    for (const int players : {1, 2, 5}) limit(900, players);
    for (const int mode : {800, 1200, 1400}) limit(mode, 0);
    answer.SeasonInfo.SeasonId = season;
    answer.SeasonInfo.BeginTime = seasonBegin;
}

// ---- Settings

void QuerySettings(World& world, Connection& client, const UserQuerySettingInfoRequest& request,
                   UserQuerySettingInfoResponse& answer) {
    // The values are sent to the client, so their order counts: 0 means that the server's data
    // follows, 1 that the client keeps its own.
    enum Flag { ServersCopy, ClientsCopy };
    for (const auto& asked : request.Setting) {
        auto& setting = answer.Setting.emplace_back();
        setting.Type = asked.Type;
        // Finds a row only if the server's version is newer. With version 3 stored, a client that
        // has 2 gets the data, and one that has 3 keeps its own. A setting that was never saved
        // has no row and counts as the client's too.
        Rows known = world.database.Query(
            "SELECT version, data FROM settings WHERE role = ? AND type = ? AND version > ?", *client.role,
            asked.Type, asked.Version);
        setting.Flag = known.Next() ? ServersCopy : ClientsCopy;
        // There is no row to read in this case, so version and data stay unset.
        if (setting.Flag == ClientsCopy) continue;
        setting.Version = int(known.Number(0));
        setting.Data = known.Text(1);
    }
}
void SaveSetting(World& world, Connection& client, const UserSaveSettingRequest& request,
                 UserSaveSettingResponse& answer) {
    // The first save gets version 1, and each later one adds 1 and replaces the data, whatever
    // version the client had. RETURNING reads the version in the same statement, so no other save
    // can come between.
    Rows saved = world.database.Query(
        "INSERT INTO settings (role, type, version, data) VALUES (?, ?, 1, ?) ON CONFLICT DO UPDATE "
        "SET version = version + 1, data = excluded.data RETURNING version",
        *client.role, request.Type, *request.Data);
    // Inserting and updating both return the row, so there is one to read.
    saved.Next();
    answer.Type = request.Type;
    answer.Version = int(saved.Number(0));
    answer.Param = request.Param;
    answer.Data = request.Data;
}

// The query must have a single parameter, the role, and a number in its first column. A missing
// role gives 0.
int Value(World& world, const Connection& client, const char* sql) {
    Rows role = world.database.Query(sql, *client.role);
    return role.Next() ? int(role.Number(0)) : 0;
}
void SwitchFlag(World& world, Connection& client, const SetSwitchFlagRequest& request,
                SetSwitchFlagResponse& answer) {
    constexpr int off = 1;   // which sets the flag's bit
    // Flags 1 to 31 become bits 0 to 30. Anything else would shift by an invalid amount or reach
    // the sign of an int.
    if (request.Flag < 1 || request.Flag > 31) {
        answer.Code = Refused;
        return;
    }
    const int bit = int(1u << (request.Flag - 1));
    // Clears the bit and then sets it if asked, so repeating a request changes nothing. With 5
    // stored, flag 2 has the bit 2: switching it off gives 7, and any other action gives 5 again.
    world.database.Do("UPDATE roles SET switchFlag = (switchFlag & ~?) | ? WHERE id = ?", bit,
                      request.Action == off ? bit : 0, *client.role);
    // Read back from the database, as the new value was computed there.
    answer.SwitchFlag = Value(world, client, "SELECT switchFlag FROM roles WHERE id = ?");
}
void GetPushSetting(World& world, Connection& client, const GetPushSettingRequest&,
                    GetPushSettingResponse& answer) {
    answer.Setting = Value(world, client, "SELECT pushSetting FROM roles WHERE id = ?");
}
void SetPushSetting(World& world, Connection& client, const SetPushSettingRequest& request,
                    SetPushSettingResponse& answer) {
    world.database.Do("UPDATE roles SET pushSetting = ? WHERE id = ?", request.Setting, *client.role);
    answer.Setting = request.Setting;
}

// ---- Looks

void QueryHeads(World&, Connection&, const QueryAllLookFacesRequest&, QueryAllLookFacesResponse& answer) {
    for (int head = 1; head <= heads; ++head) answer.LookFaces.emplace_back().Id = head;
}
void ChangeHead(World& world, Connection& client, const ChangeLookFaceRequest& request,
                ChangeLookFaceResponse& answer) {
    // The same range that QueryHeads lists, so only heads on offer can be chosen.
    if (request.LookFace < 1 || request.LookFace > heads) {
        answer.Code = Refused;
        return;
    }
    world.database.Do("UPDATE roles SET lookFace = ? WHERE id = ?", request.LookFace, *client.role);
    // The answer itself doesn't carry the new head; the client learns of it through this push,
    // sent after the database has it.
    PushRoleUpdate change;
    change.LookFace = request.LookFace;
    client.Push(ELobbyMsgProto::PushRoleUpdate, change);
}
void QueryVoices(World&, Connection&, const QueryAllVoicePackagesRequest&,
                 QueryAllVoicePackagesResponse& answer) {
    answer.VoicePackages.emplace_back().Id = voicePackage;
}
void ChangeVoice(World&, Connection&, const ChangeVoicePackageRequest& request,
                 ChangeVoicePackageResponse& answer) {
    // There is just one package to choose, so nothing has to be stored.
    answer.Code = request.Id == voicePackage ? Done : Refused;
}

// ---- Battles and other players, of which there are none yet

void QueryRecords(World&, Connection&, const UserQueryBattleRecordBookRequest& request,
                  UserQueryBattleRecordBookResponse& answer) {
    // Page and mode are those of the request, and the records stay empty.
    answer.PageId = request.PageId;
    answer.GameType = request.GameType;
}
void QueryStatistics(World&, Connection&, const UserQueryBattleStatisticsRequest& request,
                     UserQueryBattleStatisticsResponse& answer) {
    using Statistics = UserQueryBattleStatisticsResponse::_BattleStatistics;
    answer.BattleStatistics.SType = Statistics::StatisticsType(request.SType);
}
void QueryEquipment(World&, Connection&, const UserQueryHeroSuperiorityEquipRequest& request,
                    UserQueryHeroSuperiorityEquipResponse& answer) {
    answer.HeroId = request.HeroId;
}
void QueryInviteCode(World&, Connection& client, const UserGetInviteCodeRequest&,
                     UserGetInviteCodeResponse& answer) {
    // The role's number in decimal, so it is the same each time and needs no storage.
    answer.InviteCode = std::to_string(*client.role);
}
void QueryLadder(World&, Connection&, const QueryPrimaryLadderRequest&, QueryPrimaryLadderResponse& answer) {
    answer.SeasonId = season;
}

using Id = ELobbyMsgProto;
// On ties a handler to its route; Nothing answers with a response that no handler has filled in. A
// new handler has no effect until it has a line here. The routes are spelled as in the protocol's
// enumeration, including odd ones such as GetNeadByPeople.
constexpr Service services[] = {
    On<Enter>(Id::EnterEnter),
    On<CreateRole>(Id::EntryCreateRole),
    On<QueryToken>(Id::QueryUserToken),
    On<BindAccount>(Id::BindAccount),
    On<Batch>(Id::QueryBatchLoadInfo),
    On<QueryConfig>(Id::QueryServerConfig),
    Nothing<UserQueryReconnectionInfoResponse>(Id::UserQueryReconnectionInfo),
    Nothing<ReadIntroduceResponse>(Id::ReadIntroduce),

    On<QuerySettings>(Id::UserQuerySettingInfo),
    On<SaveSetting>(Id::UserSaveSettionInfo),
    On<SwitchFlag>(Id::SetSwitchFlag),
    On<GetPushSetting>(Id::GetPushSetting),
    On<SetPushSetting>(Id::SetPushSetting),

    On<QueryHeads>(Id::QueryAllLookFaces),
    On<ChangeHead>(Id::ChangeLookFace),
    Nothing<QueryAllLookHeadBoxResponse>(Id::QueryAllLookHeadBox),
    On<QueryVoices>(Id::queryAllVoicePackages),
    On<ChangeVoice>(Id::changeVoicePackage),
    Nothing<EyeQuerySkinResponse>(Id::QueryAllEyeSkins),

    Nothing<UserQueryStatusesResponse>(Id::UserQueryStatuses),
    Nothing<QueryRedInfoResponse>(Id::QueryRedInfo),
    Nothing<QueryReputationRecordResponse>(Id::QueryReputationRecord),
    Nothing<GetReputationAwardInfoResponse>(Id::GetReputationAwardInfo),
    Nothing<UserGetRoleDetailResponse>(Id::getRoleInfoDetail),
    On<QueryLadder>(Id::QueryPrimaryLadder),
    Nothing<GetAdRewardDataResponse>(Id::GetAdRewardData),

    On<QueryRecords>(Id::UserQueryBattleRecordBook),
    On<QueryStatistics>(Id::UserQueryBattleStatistics),
    On<QueryEquipment>(Id::UserQueryHeroSuperiorityEquip),
    On<QueryInviteCode>(Id::UserGetInviteCode),
    Nothing<UserGetInviteInfoResponse>(Id::UserGetInviteInfo),
    Nothing<UpdatePosinfoResponse>(Id::UpdatePosInfo),
    Nothing<GetNearbyPeopleResponse>(Id::GetNeadByPeople),
    Nothing<GetChatRoleDocResponse>(Id::GetChatRoleDoc),
};
}   // namespace

// The span only points to the table, which lasts as long as the program, so callers may keep it.
std::span<const Service> LobbyServices() { return services; }
}   // namespace DevServer
