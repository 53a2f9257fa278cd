/*
 * Handles a client's traffic from received bytes to outgoing packages, and limits how far its
 * requests can keep the server busy. Next() takes one package from the input, Handle() acts on its
 * type, and Answer() runs the service for a request inside World::Do(). Requests push a busy time
 * into the future, kept by the connection or, before login, by the world for the whole network; a
 * client too far ahead has to wait. Answers, pushes and repeated messages all leave through `out`.
 */
#include "devserver/connection.h"
#include "base/format.h"
#include "base/system_time.h"
#include "devserver/player.h"
#include "devserver/service.h"
#include "protocol/messages.h"
#include "protocol/messages/entry.h"

namespace DevServer {
namespace {
namespace ELobbyMsgProto = GameMsg::ELobbyMsgProto;
constexpr int minute = 60 * 1000;
// A request counts as so many times the processor time that it takes, which leaves time for others.
constexpr int costFactor = 5;

// Searches only the tables of this port, so a lobby request sent to the login port finds nothing
// and is refused.
const Service* FindService(Connection::Port port, int id) {
    for (ServiceTable* const table : ServicesOf(port))
        for (const Service& service : table())
            if (service.id == id) return &service;
    return nullptr;
}
}   // namespace

std::span<ServiceTable* const> ServicesOf(Connection::Port port) {
    static constexpr ServiceTable* login[] = {LoginServices};
    static constexpr ServiceTable* lobby[] = {
        EntryServices,         SettingsServices,    LooksServices,     PlayersServices,    BattlesServices,
        RoomsServices,         FriendsServices,     ItemsServices,     HeroesServices,     StoreServices,
        PaymentsServices,      RunesServices,       MatesServices,     LotteriesServices,  PresaleServices,
        ChatServices,          MailServices,        LadderServices,    RanksServices,      NameplatesServices,
        AchievementsServices,  TasksServices,       TeamsServices,     RecruitingServices, DevelopersServices,
        ActivitiesServices,    DailyGiftsServices,  ExchangesServices, SigninServices,     LegionServices,
        LegionMembersServices, LegionGoodsServices, GamesServices,     BetsServices,       GuideServices,
        CupsServices,          VoiceActorsServices};
    if (port == Connection::Port::Login) return login;
    return lobby;
}

Connection::Connection(World& world, Port port, std::string from)
    : network(std::move(from)),
      reachedAddress(world.options.address),
      world_(world),
      port_(port),
      heartbeatMs_(world.options.heartbeat * 1000),
      begin_(SystemTime::Steady()),
      lastPackageAt_(begin_),
      lastRequestAt_(begin_),
      lastHeartbeatAt_(begin_),
      steadySince_(begin_) {
    world_.connections.insert(this);
    // Removes networks whose busy time is over, or the map would keep an entry for each one that
    // ever connected. Nothing is lost: a missing entry counts as not busy.
    std::erase_if(world_.strangersBusyUntil, [this](const auto& other) { return other.second < begin_; });
}

Connection::~Connection() {
    // The world holds a plain pointer to this connection, which must not outlive it.
    world_.connections.erase(this);
    world_.queue.Leave(*this);
    world_.passwords.Forget(*this);
}

bool Connection::Next() {
    if (closed) return false;
    try {
        CheckRequest(in_);
        std::string_view rest = in_;
        const auto package = PackageProtocol::Take(rest);
        if (!package) return false;
        RecordPackageArrival();
        // The package is still in `in_` at this point. If it has to wait, it stays there and the
        // next call handles it from the start.
        if (!Handle(*package)) return false;
        // Removes what Take() has consumed: of 30 bytes with 12 left in `rest`, the first 18.
        in_.erase(0, in_.size() - rest.size());
    } catch (const std::exception& error) {
        world_.errors.Add(network, Format("Disconnecting {0}: {1}", Name(), error.what()));
        // An error ends only this connection. The result is still true, and the next call returns
        // false because of `closed`.
        closed = true;
    }
    return true;
}

// Packages that arrive after a long pause may have been under way since the connection broke: they don't
// prove that the player has received anything since.
void Connection::RecordPackageArrival() {
    constexpr int lateMs = 2000, inTransitMs = 1000;
    const std::int64_t now = SystemTime::Steady(), silentMs = now - std::exchange(lastPackageAt_, now);
    // With a heartbeat of 30 seconds, a silence of more than 32 restarts the steady period.
    // lastHeardAt then stays as it is until a package arrives at least a second later. It is set
    // one second back, since messages sent within the last second may not have arrived.
    if (heartbeatMs_ > 0 && silentMs > heartbeatMs_ + lateMs) steadySince_ = now;
    if (role && now - steadySince_ >= inTransitMs) world_.lastHeardAt[*role] = now - inTransitMs;
}

bool Connection::Handle(const PackageProtocol::Package& package) {
    // Both sides are equal in two cases: another package comes before the handshake, or a second
    // handshake comes after it.
    if (isHandshakeDone_ == (package.type == PackageType::PKG_HANDSHAKE))
        throw GameMsg::MalformedMessage("unexpected package");
    switch (package.type) {
    case PackageType::PKG_HANDSHAKE:
        out.ready +=
            PackageProtocol::encode(PackageType::PKG_HANDSHAKE,
                                    Format(R"({{"code":200,"sys":{{"heartbeat":{0}}},"user":{{"lv":{1}}}}})",
                                           world_.options.heartbeat, PackageProtocol::LobbyVersion));
        isHandshakeDone_ = true;
        return true;
    case PackageType::PKG_HANDSHAKE_ACK: return true;   // a heartbeat may arrive before it
    case PackageType::PKG_HEARTBEAT:
        out.ready += PackageProtocol::encode(PackageType::PKG_HEARTBEAT, "{}");
        // Heartbeats come often, so the token is extended at most once a minute.
        if (role && lastPackageAt_ - tokenExtendedAt_ > minute) {
            tokenExtendedAt_ = lastPackageAt_;
            const auto renew = [&] {
                world_.accounts.ExtendToken(*role);
                return true;
            };
            world_.Do("Token renewal", renew, this);
        }
        return true;
    case PackageType::PKG_DATA: {
        // HasSentRequest() compares this with `begin_`. Adding 1 makes a request count even if it
        // arrives in the millisecond in which the connection was made.
        lastRequestAt_ = std::max(lastPackageAt_, begin_ + 1);
        if (IsOverBudget()) return false;
        const std::int64_t begin = ProcessorTimeMs();
        // Selected before Answer() runs: if the role is set during the request, its time still
        // counts for the network.
        std::int64_t& busyUntil = role ? busyUntil_ : world_.strangersBusyUntil[network];
        const auto request = ServerProtocol::ReadRequest(package.body);
        const std::string answer = Answer(request.route, request.body);
        // Idle time isn't saved up, as counting starts no earlier than this package. If it arrives
        // at 100,000 with a busy time of 98,000, then 4 ms of processor time and an extra cost of
        // 50 lead to 100,000 + 50 + 20 = 100,070. Requests that have to be tried again pay for
        // their processor time too, since the check for an empty answer comes later.
        busyUntil = std::max(busyUntil, lastPackageAt_) + std::exchange(extraCostMs_, 0) +
                    costFactor * (ProcessorTimeMs() - begin);
        if (answer.empty()) return false;
        lastAnswerAt_ = lastPackageAt_;
        if (!world_.withholdsAnswer || !world_.withholdsAnswer(request.route, request.body))
            out.Answer(ServerProtocol::PackAnswer(request.id, answer));
        return true;
    }
    default: throw GameMsg::MalformedMessage("unknown package type");
    }
}

std::int64_t ProcessorTimeMs() {
    timespec time{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    // Cut to whole milliseconds, so a request that runs from 6.1 to 6.8 counts as 0 and one from
    // 5.9 to 6.1 as 1.
    return time.tv_sec * 1000 + time.tv_nsec / 1'000'000;
}

std::string Connection::Name() const { return role ? Format("player {0} at {1}", *role, address) : address; }

void Connection::CountTime(std::int64_t milliseconds) {
    busyUntil_ = std::max(busyUntil_, SystemTime::Steady()) + costFactor * milliseconds;
}

std::int64_t Connection::BusyUntil() const {
    const auto strangers = world_.strangersBusyUntil.find(network);
    return role ? busyUntil_ : strangers == world_.strangersBusyUntil.end() ? begin_ : strangers->second;
}

bool Connection::IsOverBudget() const {
    constexpr int maxAheadMs = 10'000;
    // At five times the processor time, an idle client gets this far ahead after about 2 seconds
    // of work.
    return BusyUntil() > SystemTime::Steady() + maxAheadMs;
}

void Connection::Replace(Connection& older) {
    // The new connection inherits the busy time, so connecting again doesn't clear it.
    busyUntil_ = std::max(busyUntil_, older.busyUntil_);
    older.Kick("duplicate");
}

bool Connection::HasPlayer() const { return role && FindPlayer(world_.database, *role); }

std::string Connection::Answer(int id, std::string_view body) {
    static const std::string refused = R"({"code":1})";   // with this code, required fields may be missing
    if (const auto scripted = world_.scriptedAnswers.find(id); scripted != world_.scriptedAnswers.end())
        return scripted->second;
    const Service* const service = FindService(port_, id);
    if (!service) return refused;
    Reply reply{AnswerCode::Refused, refused};
    // Push() raises both counters, so messages to this client cancel out. With 10 in the world and
    // 4 here, the difference is 6. Two pushes to this client give 12 - 6, still 6, while one to
    // somebody else gives 11 - 4 = 7.
    const int changesBefore = world_.database.ChangedRowCount(),
              pushesToOthers = world_.pushCount - pushCount_;
    const auto answer = [&] {
        const bool isEntering = id == ELobbyMsgProto::EnterEnter || id == ELobbyMsgProto::EntryCreateRole;
        // Entering and creating a role must work without a player. Other lobby requests keep the
        // refusal that `reply` started with.
        if (port_ == Port::Lobby && !isEntering && !HasPlayer()) return false;
        reply = service->answer(world_, *this, body);
        return reply.code == AnswerCode::Done;
    };
    const bool done = world_.Do(ELobbyMsgProto::GetIdString(id), answer, this);
    // The empty answer makes Handle() return false, which leaves the request in the input for
    // another attempt.
    if (reply.code == Later) return {};
    // Requests that cause messages to others or changes in the database, or that fail, cost the client extra
    // time: Next() lets it get only so far ahead.
    constexpr int tellingCostMs = 200, storingCostMs = 50;
    // The costs add up: a request that fails after a push to somebody else costs 200 + 50 = 250
    // ms.
    extraCostMs_ += (world_.pushCount - pushCount_ == pushesToOthers ? 0 : tellingCostMs) +
                    (done && world_.database.ChangedRowCount() == changesBefore ? 0 : storingCostMs);
    hasChanges |= world_.database.ChangedRowCount() != changesBefore;
    // If the service reported success but Do() didn't, the client must not read the text of a
    // success.
    return done || reply.code != AnswerCode::Done ? reply.text : refused;
}

void Connection::Push(int id, std::string_view text) {
    out.Push(ServerProtocol::PackPush(id, text));
    ++pushCount_;
    ++world_.pushCount;
}

void Connection::Push(const GameMsg::LobbyPush& push) { Push(push.id, SerializeAsServer(push.message)); }

void Connection::PushAnswer(int id) {
    if (!HasPlayer()) return;   // as if the client had requested it
    // The id has to belong to a service of this port. The service gets an empty request, and if it
    // doesn't succeed, nothing is sent.
    const Reply reply = FindService(port_, id)->answer(world_, *this, "{}");
    if (reply.code == AnswerCode::Done) Push(id, reply.text);
}

// Whether players whose connection was lost get this message again.
static bool IsResent(int id) {
    return std::ranges::any_of(GameMsg::LobbyMessages(),
                               [=](const GameMsg::MessageRow& row) { return row.id == id && row.isResent; });
}

void Connection::Resend() {
    // In the order of the services: clients need some answers to understand later ones, such as the runes
    // before the pages that contain them.
    for (ServiceTable* const table : ServicesOf(port_))
        for (const Service& service : table())
            if (IsResent(service.id)) PushAnswer(service.id);
    for (News& news : world_.news)
        if (news.to == role && news.sentAt > newsMissingSince) {
            Push(news.id, news.text);
            // Counts as sent now, so that it is repeated again if this connection breaks before
            // the message arrives.
            news.sentAt = SystemTime::Steady();
        }
}

void Connection::PushNews(const GameMsg::LobbyPush& push, int which) {
    std::string text = SerializeAsServer(push.message);
    std::string& lastText = lastNews_[{push.id, which}];
    // The text is remembered even while the client is requesting its progress and nothing is
    // pushed. A later push with the same text is then skipped.
    if (std::exchange(lastText, text) != text && !isRequestingProgress) Push(push.id, lastText);
}

void Connection::Kick(std::string_view reason) {
    out.ready += PackageProtocol::encode(PackageType::PKG_KICK, Format(R"({{"reason":"{0}"}})", reason));
    closed = true;
}

void Connection::Update() {
    const std::int64_t now = SystemTime::Steady();
    if (closed) return;
    out.Update(now);
    if (port_ == Port::Lobby) {
        if (!role && now - begin_ > minute) return Kick("not login within given time");
        // With a heartbeat of 30 seconds, this allows 3 * 30 + 60 = 150 seconds of silence.
        if (heartbeatMs_ > 0 && now - lastPackageAt_ > 3 * heartbeatMs_ + minute) closed = true;
    } else if (now - lastRequestAt_ > minute && !world_.queue.Find(*this)) {
        closed = true;
    } else if (isHandshakeDone_ && heartbeatMs_ > 0 && now - lastHeartbeatAt_ > heartbeatMs_) {
        // Players in the queue send nothing, but need to know that the server is still there.
        lastHeartbeatAt_ = now;
        out.ready += PackageProtocol::encode(PackageType::PKG_HEARTBEAT, "{}");
    }
}

void Push(World& world, Role to, const GameMsg::LobbyPush& push) {
    // Stored even if the player isn't connected, so that Resend() can deliver it later.
    if (IsResent(push.id))
        world.news.push_back({to, SystemTime::Steady(), push.id, SerializeAsServer(push.message)});
    if (Connection* const player = world.Find(to)) player->Push(push);
}

void PushNews(World& world, Role to, const GameMsg::LobbyPush& push, int which) {
    // Unlike Push(), this stores nothing for players who are away.
    if (Connection* const player = world.Find(to)) player->PushNews(push, which);
}
}   // namespace DevServer
