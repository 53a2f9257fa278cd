/*
 * Handles a client's way into the lobby and answers the first things it asks for there. Enter and
 * CreateRole both check the token and then call LetIn, which ties the role to the connection;
 * Enter goes on to fill in a full description of the player. The order matters, because Describe
 * and DescribeVoices look up the role's connection and use it without a check. Later requests,
 * such as those for rooms, rely on the role that LetIn has stored in the connection. The table at
 * the end lists the handlers and is what EntryServices hands out.
 */
#include "base/system_time.h"
#include "devserver/calendar.h"
#include "devserver/digests.h"
#include "devserver/heroes.h"
#include "devserver/ladder.h"
#include "devserver/lotteries.h"
#include "devserver/nameplates.h"
#include "devserver/player.h"
#include "devserver/service.h"
#include "devserver/signin.h"
#include "native/aes.h"
#include "native/base64.h"
#include "protocol/limits.h"
#include "protocol/messages/connection.h"
#include "protocol/messages/entry.h"
#include "protocol/messages/notices.h"
#include "protocol/messages/player_states.h"
#include "protocol/messages/server_config.h"
#include "protocol/messages/setting_flags.h"

// Entering the lobby, and the client's first requests there.
namespace DevServer {
namespace {
using namespace AnswerCode;
using namespace GameMsg;

// Access to the voice chat of the player's rooms, with a new key each time.
void DescribeVoices(World& world, Role role, EnterEnterResponse::_RoleInfo& info) {
    const std::string appKey = RandomText(16);
    // The voice service gets the key as plain text, while the client gets it enciphered below.
    // Admit comes first, so the key is known there before any client can use it.
    world.voices.Admit(*info.Uid, appKey);
    std::string key = std::to_string(role);
    // The AES key has 32 bytes: the role's decimal digits, filled up with the character '0'. Role
    // 1234 gives "1234" and 28 zeros, so a client that knows its role can build the same key.
    key.resize(32, '0');
    const auto enciphered = [&](const std::string& text) {
        return ToBase64(Aes(AesMode::ECB, AesDirection::Encipher, text, key).value());
    };
    info.Gvoice.AppId = enciphered("dev");
    info.Gvoice.AppKey = enciphered(appKey);
    // Puts the address by which this client has reached the server in place of the configured one,
    // so that the URL works from the client's network. The role must be connected, since the
    // result of Find is used as it is.
    info.Gvoice.Url = Replaced(world.voices.Url(), world.options.address, world.Find(role)->reachedAddress);
}

void Describe(World& world, Role id, EnterEnterResponse::_Res& answer) {
    const auto player = FindPlayer(world.database, id);
    if (!player) return;   // the player still has to create a role
    answer.Created = 1;
    EnterEnterResponse::_RoleInfo& info = answer.RoleInfo;
    Describe(*player, info);
    // The columns and the arguments of Into below match by position, fifteen of each. A new column
    // has to go to the same place in both lists.
    Rows role =
        world.database.Query("SELECT voicePackage, switchFlag, createTime, money, emoney, cmoney, "
                             "goldStone, exp, (SELECT count(*) FROM praises WHERE target = id), "
                             "payRewardState, vipRewards, catchSwitch, training, trainingFlag, teachStep "
                             "FROM roles WHERE id = ?",
                             id);
    role.Next();
    role.Into(info.VoicePackage, info.SwitchFlag, info.CreateTime, info.Money, info.Emoney, info.Cmoney,
              info.GlodStone, info.Exp, info.Praise, info.PayRewardState, info.VipLevRewardFlag,
              info.CatchSwitch, info.TrainingId, info.TrainingFlag, info.TeachStep);
    // Uid isn't set in this function itself: Describe(*player, info) must have run before this
    // line, and before DescribeVoices, which reads Uid too.
    info.AccountId = info.Uid;
    info.Platform = int(PlatFormType::Android);
    info.Reputation = 100;
    // The last season in the list is the current one, here as in QueryConfig. The list must not be
    // empty.
    info.CurrSeasonId = Seasons().back().id;
    info.WeekLoginNum = SignInsThisWeek(world, id);
    info.ServerTime = int(SystemTime::UtcSeconds());
    // An offset of 0 hours is sent as utcMarker, any other as it is.
    info.TimeZone = lobbyUtcOffsetHours ? lobbyUtcOffsetHours.load() : utcMarker;
    info.Realm = "dev";
    // The player's ticket becomes the last part of the path. The address is replaced as in
    // DescribeVoices, so this line needs a connected role as well.
    info.WatcherServerUrl = Replaced(world.watchUrl, world.options.address, world.Find(id)->reachedAddress) +
                            '/' + world.battles.TicketOf(id);
    // During a battle, the client stays where it is.
    info.Scenes = std::ranges::any_of(world.rooms.RoomsOf(id), &Room::isInBattle);
    DescribeVoices(world, id, info);
    Describe(LadderOf(world.database, id), info);
    DescribeLotteries(world, id, info);
    DescribeNameplate(world, id, info);
}

// From now on the player is connected by this client, and by no other.
void LetIn(World& world, Connection& client, Role role) {
    // If a client enters a second time on the same connection, Find(role) below must not find this
    // very client, or it would replace itself. So the role is cleared first and set again only
    // after the older connection has been dealt with.
    client.role = std::nullopt;
    client.newsMissingSince = world.lastHeardAt[role];
    if (Connection* const other = world.Find(role)) client.Replace(*other);
    client.role = role;
    // If a network has too many players, one of them has to wait: neither the one with the oldest role nor
    // the one with the newest, however many accounts one person creates there.
    constexpr std::ptrdiff_t maxPerNetwork = 64;
    // Only open connections that have a role count. This client is among them, because its role
    // was set above: with 64 others from its network it is the 65th, and one has to go.
    std::vector<Connection*> clients;
    std::ranges::copy_if(world.connections, std::back_inserter(clients), [&](const Connection* other) {
        return other->role && !other->closed && other->network == client.network;
    });
    if (std::ssize(clients) <= maxPerNetwork) return;
    // nth_element puts in the middle the connection that would be there if all were sorted by
    // role, without sorting the rest. Of 65 clients, the one at index 32 is chosen, with 32 lower
    // roles and 32 higher ones around it.
    const auto middle = clients.begin() + maxPerNetwork / 2;
    std::ranges::nth_element(clients, middle, {}, [](const Connection* each) { return *each->role; });
    (*middle)->Kick("closeServer");
}

// Checks the token, then bans, and only then touches the connection, so a refused client leaves an
// older connection of the same role as it was. A frozen account is told when its ban ends.
Code Enter(World& world, Connection& client, const EnterEnterRequest& request, EnterEnterResponse& answer) {
    const auto role = world.accounts.CheckToken(*request.RoleId, *request.Token);
    if (!role) return BadToken;
    // Kept in a variable of its own because `ban` is an iterator into it and is still read below.
    const auto bans = world.accounts.Bans();
    if (const auto ban = bans.find(*role); ban != bans.end()) {
        const DateTime end = DateTime::FromStamp(ban->second);
        // A ban that ends on 2026-12-28 at 14:05 gives 20261228 - 20000000 = 261228 here, and
        // (1400 + 5) * 100 = 140500 in the next line. The seconds are always sent as 00.
        answer.FrozenTime.Ymd = DateNumber(end) - 20'000'000;   // without the century
        answer.FrozenTime.Hms = (end.Hour() * 100 + end.Minute()) * 100;
        return AccountFrozen;
    }
    LetIn(world, client, *role);
    if (client.closed) return Refused;   // this client is the one that has to wait
    // Done only once the client has its place, so a client that has to wait doesn't prolong its
    // token.
    world.accounts.ExtendToken(*role);
    // Both flags get the same value. A new role counts as starting afresh even if its client says
    // that it reconnects.
    client.isReturning = client.hasProgress = !world.accounts.IsNew(*role) && request.IsReConnect;
    // Comes before Describe, which puts a ticket from world.battles into the answer: that ticket
    // is taken after the change.
    if (!client.isReturning)
        world.battles.ChangeTokens(*role);   // the player may be using another device now
    Describe(world, *role, answer.Res);
    return Done;
}

// Players who aren't guided count as having seen everything, including the short guides for single features.
void SetGuides(Database& database, Role role, bool isBeginner) {
    // Beginners start at the first step and get no settings. For the others, teachStep stays as it
    // is in the row, and the settings below mark the guides as seen. The cast to void drops the
    // number of changed rows.
    if (isBeginner) return void(database.Do("UPDATE roles SET teachStep = 0 WHERE id = ?", role));
    using Setting = UserSaveSettingDefine;
    // The first pair is spelled out because the compiler takes the list's type from it; it can't
    // deduce a type from the plain braces that follow. The rows are simply inserted, which suits a
    // function that runs once per role: CreateRole turns away roles that already have a player.
    for (const auto& [type, shown] : {std::pair(Setting::NoticeGuides, "1"),
                                      {Setting::RuneGuide, "finished"},
                                      {Setting::RuneShopGuide, "finished"},
                                      {Setting::MainFriendGuide, "finished"}})
        database.Do("INSERT INTO settings (role, type, version, data) VALUES (?, ?, 1, ?)", role, type,
                    shown);
}

// The role's row exists before this request, so creating a role means giving that row a name, a
// face and a time. Whoever already has a player gets HasRole and keeps everything.
Code CreateRole(World& world, Connection& client, const EnterCreateRoleRequest& request,
                EnterCreateRoleResponse&) {
    const auto role = world.accounts.CheckToken(*request.RoleId, *request.Token);
    if (!role) return BadToken;
    if (FindPlayer(world.database, *role)) return HasRole;
    if (request.LookFace < 1 || request.LookFace > Player::heads) return Refused;
    const bool isValidName = IsName(*request.Name, 14);
    // OR IGNORE leaves the row alone if the new values break a constraint, such as that of a name
    // in use; then no row is changed and the count is 0. Invalid names never reach the database,
    // but get the same answer.
    const bool isCreated =
        isValidName &&
        world.database.Do("UPDATE OR IGNORE roles SET name = ?, lookFace = ?, sex = ?, "
                          "createTime = ? WHERE id = ?",
                          *request.Name, request.LookFace, request.Sex, SystemTime::UtcSeconds(), *role) > 0;
    if (!isCreated) return NameTaken;
    SetGuides(world.database, *role, world.options.startAsBeginners);
    LetIn(world, client, *role);
    return Done;
}

Code QueryToken(World&, Connection&, const QueryPersonalCenterTokenRequest&,
                QueryPersonalCenterTokenResponse& answer) {
    // The token isn't kept here, and each request gets another.
    answer.Token = RandomText(16);
    return Done;
}

Code BindAccount(World&, Connection&, const BindAccountRequest&, BindAccountResponse&) { return NothingToDo; }

// Clients of returning players request the rooms that these are still in, one by one.
Code QueryRooms(World& world, Connection& client, const UserQueryReconnectionInfoRequest&,
                UserQueryReconnectionInfoResponse& answer) {
    // A client without a role isn't refused here: RoomNum just keeps its default value.
    if (client.role) answer.RoomNum = int(world.rooms.RoomsOf(*client.role).size());
    return Done;
}

Code QueryRoom(World& world, Connection& client, const UserQueryRoomInfoRequest& request,
               UserQueryRoomInfoResponse&) {
    if (!client.role) return Refused;
    const auto rooms = world.rooms.RoomsOf(*client.role);
    // Steps count from 1 up to the RoomNum that QueryRooms has told: step 1 is rooms[0]. If a room
    // has closed since then, the last step lies beyond the end and the client learns that the room
    // is gone.
    if (request.Step < 1 || request.Step > int(rooms.size())) return RoomGone;
    // The answer itself stays empty, as the room's state goes out through SendTo.
    world.rooms.SendTo(*client.role, *rooms[request.Step - 1], true);
    return Done;
}

Code Batch(World&, Connection& client, const QueryBatchLoadInfoRequest& request,
           QueryBatchLoadInfoResponse& answer) {
    constexpr std::size_t maxRoutes = 20;
    // A batch that is too long is refused as a whole, before any of its requests has run.
    if (request.LoadRoutes.size() > maxRoutes) return Refused;
    for (const auto& entry : request.LoadRoutes) {
        // Packages come in the order of the requests, and each is answered as if it had been sent
        // alone. A batch within a batch isn't run but gets a fixed answer; otherwise batches could
        // nest without end.
        auto& package = answer.Packages.emplace_back();
        package.Route = entry.Route;
        package.Data = entry.Route == ELobbyMsgProto::QueryBatchLoadInfo
                           ? R"({"code":1})"
                           : client.Answer(entry.Route, *entry.Msg);
    }
    return Done;
}

// ---- The server's settings for the client

std::string Md5Of(const Rows& notice) { return Md5(notice.Text(2) + '\n' + notice.Text(3)); }

Code QueryConfig(World& world, Connection& client, const QueryServerConfigRequest&,
                 QueryServerConfigResponse& answer) {
    constexpr int open = 1, moduleCount = 25;
    // One '1' for each of the 25 modules, sent both in the answer and in the push below.
    answer.ModuleList = std::string(moduleCount, '1');
    PushModuleList push;   // makes the client request its legion
    push.Msg = answer.ModuleList;
    client.Push(push);
    answer.Broadcast = {"Told.Welcome", "Told.Hint"};
    const auto limit = [&](RoomType mode, int players) {
        auto& rule = answer.GameLimitlist.emplace_back();
        rule.GameType = int(mode);
        rule.LimitType = open;
        rule.PlayerNum = players;
    };
    // Makes three rules for ranked matches, for 1, 2 and 5 players, and then one rule with 0
    // players for each of three other modes: six in all.
    for (const int players : {1, 2, 5}) limit(RoomType::MatchRank, players);
    for (const auto mode : {RoomType::MatchSingle, RoomType::Match1V1, RoomType::FireMatch5V5})
        limit(mode, 0);
    // Md5Of reads columns 2 and 3, so title and content must stay in these places, here and in
    // DownloadNotice.
    for (Rows notice = world.database.Query("SELECT id, name, title, content FROM notices"); notice.Next();) {
        auto& part = answer.NoticeParts.emplace_back();
        part.Id = int(notice.Number(0));
        part.Name = notice.Text(1);
        part.Md5 = Md5Of(notice);
    }
    answer.TrainingTargetUseHeroes = answer.TrainingSelfUseHeroes = AllHeroes();
    answer.ReqBpLimitScore = 1001;   // players who have won a ranked match ban heroes in the next
    answer.Chat.LimitSpeak = 4;      // the public chat opens at level 5
    answer.HasChat = true;
    answer.SeasonInfo.SeasonId = Seasons().back().id;
    answer.SeasonInfo.BeginTime = Seasons().back().begin;
    return Done;
}

Code DownloadNotice(World& world, Connection&, const NoticeDownloadRequest& request,
                    NoticeDownloadResponse& answer) {
    Rows notice =
        world.database.Query("SELECT id, name, title, content FROM notices WHERE id = ?", request.Id);
    if (!notice.Next()) return Refused;
    notice.Into(answer.Notice.Id, answer.Notice.Name, answer.Notice.Title, answer.Notice.Content);
    // Computed from the same columns as in QueryConfig, so both answers have the same checksum as
    // long as the notice hasn't changed.
    answer.Notice.Md5 = Md5Of(notice);
    return Done;
}

// A handler is reachable only through its entry here. Batch has a size limit of its own because it
// carries other requests, and the entries with Nothing name a response type but no handler.
constexpr Service services[] = {
    On<Enter>(),
    On<CreateRole>(),
    Nothing<EntryPingResponse>(),
    On<QueryToken>(),
    On<BindAccount>(),
    On<QueryRooms>(),
    On<QueryRoom>(),
    On<Batch, maxRequestBytes>(),

    On<QueryConfig>(),
    On<DownloadNotice>(),
    Nothing<ReadIntroduceResponse>(),
};
}   // namespace

// The span stays valid, since the table lives as long as the program.
std::span<const Service> EntryServices() { return services; }
}   // namespace DevServer
