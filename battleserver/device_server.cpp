/*
 * Connects a lobby on this device with the battles that run here. Packages from a loopback socket
 * go through Read to the handlers, which have to be reached in order: OnApply creates the room,
 * OnTokens adds the tokens, and OnAttributes calls Begin once enough players are complete. A
 * battle that ends only puts its result in a queue, on the thread of the battle server. Update
 * empties that queue on its own thread, so the room, the socket and the count of running battles
 * need no lock.
 */
#include "battleserver/device_server.h"
#include "base/game_logging.h"
#include "base/system_time.h"
#include "native/battle/skin_ids.h"
#include "protocol/copy_alike.h"
#include "protocol/messages/room_types.h"
#include "protocol/package.h"
#include <arpa/inet.h>
#include <poll.h>
#include <sys/socket.h>

namespace Combat {
using namespace GameMsg;

namespace {
constexpr const char* localAddress = "127.0.0.1";
constexpr int maxBattles = 4;   // at once; an abandoned one takes a while to end

}   // namespace

DeviceServer::DeviceServer(Files files, int lobby) : files_(std::move(files)) {
    Content::Read(files_.content);   // throws here rather than in a battle
    server_.Run();
    // The lobby may be on another port by now; Connect is then called again.
    if (!Connect(lobby)) GameLogging::Error("No lobby is listening on port {0}", lobby);
}

// ---- The lobby

void DeviceServer::Disconnect() {
    socket_.Close();
    // The rest of a package from the old connection would otherwise be joined to the first bytes
    // of the next one. Running battles and waiting results are kept.
    left_.clear();
}

bool DeviceServer::Connect(int lobby) {
    Disconnect();
    sockaddr_in address{
        .sin_family = AF_INET, .sin_port = htons(std::uint16_t(lobby)), .sin_addr = {}, .sin_zero = {}};
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    // If no socket can be made, connect fails on the invalid descriptor, so one check covers both
    // cases.
    socket_ = Descriptor(::socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0));
    if (::connect(socket_.Get(), reinterpret_cast<const sockaddr*>(&address), sizeof address) != 0) {
        Disconnect();
        return false;
    }
    ReportLoad();
    return true;
}

void DeviceServer::Update(int milliseconds) {
    // A result that arrives during the wait below is told at the next call, so a long wait also
    // delays results.
    TellResults();
    pollfd ready{socket_.Get(), POLLIN, 0};   // without a socket, poll only waits
    if (::poll(&ready, 1, milliseconds) <= 0) return;
    char buffer[4096];
    const ssize_t count = ::recv(socket_.Get(), buffer, sizeof buffer, 0);
    // Zero means that the lobby has closed the connection, a negative count that reading failed.
    // Nothing reconnects by itself; that takes another call of Connect.
    if (count <= 0) return Disconnect();
    left_.append(buffer, count);
    // The bytes are moved out of left_ because a handler may fail to send and disconnect, which
    // clears left_ while Read still looks at them. The temporary string lives until Read returns.
    Read(std::exchange(left_, {}));
}

void DeviceServer::Read(std::string_view bytes) {
    while (const auto package = CombatPackage::Take(bytes)) {
        // The message type follows from the handler's parameter. A package is decoded only if its
        // id belongs to that type, so packages with other ids are passed over.
        const auto take = [&]<class M>(void (DeviceServer::*use)(const M&)) {
            if (package->id != sentId<M>) return;
            M message;
            message.Deserialize(package->Body());
            (this->*use)(message);
        };
        // Caught for each package, so that one unreadable message doesn't cost the ones behind it.
        try {
            take(&DeviceServer::OnApply);
            take(&DeviceServer::OnTokens);
            take(&DeviceServer::OnAttributes);
        } catch (const std::exception& error) {
            GameLogging::Error("The local battle server can't read message {0}: {1}", package->id,
                               error.what());
        }
    }
    // If a handler has disconnected, this keeps bytes of the old connection, but Connect clears
    // them before it opens a new one.
    left_ = bytes;
}

void DeviceServer::Send(const MessageToClient<FixedMessage>& push) {
    if (!socket_) return;
    const std::string package = CombatPackage::encode(push.id, push.message.SerializeToBytes());
    for (std::size_t sent = 0; sent < package.size();) {
        // The system may accept only a part, so the loop goes on from there. Without MSG_NOSIGNAL,
        // writing to a connection that the lobby has closed would raise SIGPIPE, which by default
        // ends the process.
        const ssize_t count =
            ::send(socket_.Get(), package.data() + sent, package.size() - sent, MSG_NOSIGNAL);
        if (count <= 0) return Disconnect();
        sent += count;
    }
}

// Sent after connecting and whenever the number of running battles may have changed, so that the
// lobby's figure stays current.
void DeviceServer::ReportLoad() {
    MsgReportGSLoad load;
    load.SzSession = "device";
    load.UsCount = 1;
    auto& gate = load.StLoadInfo.emplace_back();
    gate.SzGateIP = localAddress;
    gate.UsGatePort = std::uint16_t(server_.Port());
    gate.UsCurLoad = std::uint16_t(running_);
    gate.UsMaxLoad = maxBattles;
    Send(load);
}

// ---- A battle, from its players to its result

void DeviceServer::OnApply(const MsgPSApplyIns& message) {
    MsgPSApplyInsRet answer;
    answer.IdPSBattle = message.IdPSBattle;
    // The first reason that applies is the answer. Only battles that have started count as
    // running, not the one still being prepared.
    answer.UsResult = running_ >= maxBattles      ? MsgPSApplyInsRet::PS_APPLY_INS_RET_LOAD_FULL
                      : message.AUserInfo.empty() ? MsgPSApplyInsRet::PS_APPLY_INS_RET_NOT_HAVE_USER
                      : !files_.maps.contains(int(message.UnInsType))
                          ? MsgPSApplyInsRet::PS_APPLY_INS_RET_APPLY_INS_FAILED
                          : MsgPSApplyInsRet::PS_APPLY_INS_RET_SUCCESS;
    if (answer.UsResult == MsgPSApplyInsRet::PS_APPLY_INS_RET_SUCCESS) {
        // There is one room, so an accepted request discards a battle that is still being
        // prepared; a refused one leaves it alone.
        room_ = {.setup = {}, .map = int(message.UnInsType)};
        room_.setup.id = message.IdPSBattle;
        room_.setup.random = std::uint64_t(SystemTime::Utc());
        room_.setup.cheatsAllowed = true;   // always granted in trainings
        room_.setup.hasPracticeDummy = room_.map == MobaRoom::MapId::HeroPractice;
        for (const auto& user : message.AUserInfo)
            room_.setup.players.push_back({.uid = *user.SzUserId,
                                           .name = *user.SzName,
                                           .hero = int(user.UnHeroId),
                                           .camp = user.UcCamp,
                                           .isComputer = user.UcPlayerAIType != 0 || user.UcMandateAI != 0,
                                           .mastery = int(user.UnHeroMastery)});
    }
    Send(answer);
}

void DeviceServer::OnTokens(const MsgPSUserToken& message) {
    if (message.IdPSBattle != room_.setup.id) return;
    room_.setup.tokens.clear();
    for (const Player& player : room_.setup.players) {
        // Each player gets an entry, so that tokens and players have the same indexes. It stays
        // empty for computers and for players the message doesn't name.
        std::string& token = room_.setup.tokens.emplace_back();
        for (const auto& user : message.PTokenInfo)
            if (!player.isComputer && *user.SzUserID == player.uid) token = *user.SzToken;
    }
}

// These are the last data needed, so the battle starts here.
void DeviceServer::OnAttributes(const MsgPSUserAttrib& message) {
    for (const auto& user : message.AUserAttrib)
        for (Player& player : room_.setup.players)
            if (player.uid == *user.SzUserId) {
                player.skin = SkinNumber(user.UnSkinId);
                player.talent = int(user.UnTalentSkillType);
                player.lampItem = int(user.UnEyeSkinId);
                if (!user.StPetInfo.empty()) {
                    player.pet = int(user.StPetInfo[0].UnType);
                    player.petSpeed = user.StPetInfo[0].UsSpeed;
                }
                player.runes = {.attack = user.UsAttack,
                                .armourPenetration = user.UsArmorThroughIns,
                                .attackSpeed = user.UsAttackSpeed,
                                .lifeSteal = user.UsVampire,
                                .life = user.UsHealth,
                                .lifeRegeneration = user.UsRestoreHealth,
                                .armour = user.UsDefence,
                                .magicResistance = user.UsMagicDefence,
                                .manaRegeneration = user.UsRestoreMana,
                                .magicPenetration = user.UsMagicArmorThroughIns,
                                .magic = user.UsMagicAttack,
                                .cooldownReduction = user.UsDecCDModulus,
                                .criticalHits = user.UsAttackCri,
                                .speed = user.UsSpeedModulus,
                                .mana = user.UsMana,
                                .skills = {user.UnPassiveSkillTypes.begin(), user.UnPassiveSkillTypes.end()}};
            }
    // The attributes may be spread over messages: with ten players and five in each message, the
    // second one starts the battle.
    room_.playersWithAttributes += message.AUserAttrib.size();
    // Begin leaves an empty room behind. Without the second condition, a late message would start
    // a battle without players.
    if (room_.playersWithAttributes >= room_.setup.players.size() && !room_.setup.players.empty()) Begin();
}

void DeviceServer::Begin() {
    // The room is emptied before the battle opens, so that the lobby can apply for the next one
    // whether this one starts or fails.
    const Room room = std::exchange(room_, {});
    MsgPSUserTokenRet answer;
    answer.IdPSBattle = room.setup.id;
    try {
        // The callback has its own copy of the id, because the room is gone when the battle ends.
        // It runs on the other thread and may touch only the results.
        server_.Open(files_.content, files_.maps.at(room.map), room.setup,
                     [this, id = room.setup.id](Session& session) {
                         const std::lock_guard lock(mutex_);
                         results_.push_back({id, session.TakeResult()});
                     });
        // Not reached if Open throws. Even a battle that ends at once is counted here first, as
        // TellResults runs on this same thread.
        ++running_;
    } catch (const std::exception& error) {
        GameLogging::Error("Can't start the battle: {0}", error.what());
        answer.UsRes = 1;
    }
    Send(answer);
    ReportLoad();
}

void DeviceServer::TellResults() {
    if (!socket_) return;   // they wait until it has connected again
    std::vector<Result> results;
    {
        const std::lock_guard lock(mutex_);
        // Swapped out, so that the mutex isn't held while sending, which can block, and the battle
        // server needn't wait for the lobby.
        results.swap(results_);
    }
    for (const Result& end : results) {
        --running_;
        TellResult(end);
    }
    if (!results.empty()) ReportLoad();
}

void DeviceServer::TellResult(const Result& end) {
    if (!end.result) {
        MsgPSInsAction message;
        message.IdPSBattle = end.battle;
        message.UsActionType = MsgPSInsAction::ACTION_TYPE_USER_EXIT_INS_CLOSE;
        return Send(message);
    }
    using Info = MsgPSPvpBattleResult::PsPvpBattleResultInfo;
    constexpr std::size_t playersPerPackage = 5;
    const auto& users = end.result->UserData;
    // Twelve users are sent as packages of 5, 5 and 2. The message about the end of the battle
    // follows after the last of them.
    for (std::size_t from = 0; from < users.size(); from += playersPerPackage) {
        MsgPSPvpBattleResult message;
        message.IdPSBattle = end.battle;
        for (std::size_t i = from; i < std::min(from + playersPerPackage, users.size()); ++i) {
            Info& info = message.StInfo.emplace_back();
            CopyAlike(info, users[i]);
            // These two fields are named differently in the two types, so they are set by hand.
            info.SzPSID = users[i].Psid;
            info.AItemType = users[i].Itemtype;
        }
        message.UsAmount = std::int16_t(message.StInfo.size());
        Send(message);
    }
    // The result names the best players by the number of their hero, but the lobby gets their own
    // ids. A number that no user has gives an empty text.
    const auto uidOf = [&](std::uint32_t hero) -> MaybeText {
        for (const auto& user : users)
            if (user.UserId == hero) return user.Psid;
        return "";
    };
    const MsgPvpBattleResult& result = *end.result;
    MsgPSPvpInsEnd message;
    message.IdPSBattle = end.battle;
    PSInsEndInfo& info = message.StPSInsEndInfo;
    info.UcWinCamp = std::uint8_t(result.WinCamp);
    info.UnBattleTime = result.BattleTime;
    info.SzMvpUser = uidOf(result.MvpUser);
    info.SzLoseMvpUser = uidOf(result.LoseMvpUser);
    info.SzKillMaxUser = uidOf(result.KillMaxUser);
    info.SzAssistMaxUser = uidOf(result.AssistMaxUser);
    info.SzDestroyBuildMaxUser = uidOf(result.DetroyBuildMaxUser);
    info.SzMoneyMaxUser = uidOf(result.MoneyMaxUser);
    info.SzBeHurtMaxUser = uidOf(result.BeHurtMaxUser);
    info.SzKillMonsterMaxUser = uidOf(result.KillMonsterMaxUser);
    info.SzDpsMaxUser = uidOf(result.DpsMaxUser);
    Send(message);
}
}   // namespace Combat
