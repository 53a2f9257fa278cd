#include "devserver/connection.h"
#include "base/format.h"
#include "base/system_time.h"
#include "devserver/player.h"
#include "devserver/service.h"
#include "protocol/messages/lobby_msg_proto.h"

namespace DevServer {
namespace {
using GameMsg::ELobbyMsgProto;
constexpr int protocolVersion = 1015, minute = 60 * 1000;
constexpr int times = 5;   // a request counts as so many times its duration, which leaves time for others

const Service* FindService(Connection::Port port, int id) {
    for (ServiceTable* const table : ServicesOf(port))
        for (const Service& service : table())
            if (service.id == id) return &service;
    return nullptr;
}
}   // namespace

std::span<ServiceTable* const> ServicesOf(Connection::Port port) {
    static constexpr ServiceTable *login[] = {LoginServices},
                                  *lobby[] = {EntryServices,      SettingsServices,      LooksServices,
                                              PlayersServices,    BattlesServices,       RoomsServices,
                                              FriendsServices,    ItemsServices,         HeroesServices,
                                              StoreServices,      PaymentsServices,      RunesServices,
                                              MatesServices,      LotteriesServices,     PresaleServices,
                                              ChatServices,       MailServices,          LadderServices,
                                              RanksServices,      NameplatesServices,    AchievementsServices,
                                              TasksServices,      TeamsServices,         RecruitingServices,
                                              DevelopersServices, ActivitiesServices,    SigninServices,
                                              LegionServices,     LegionMembersServices, LegionGoodsServices,
                                              GamesServices,      BetsServices,          GuideServices,
                                              CupsServices,       VoiceActorsServices};
    if (port == Connection::Port::Login) return login;
    return lobby;
}

Connection::Connection(World& world, Port port, std::string from)
    : network(std::move(from)),
      reached(world.options.address),
      world_(world),
      port_(port),
      beat_(world.options.heartbeat * 1000),
      begin_(SystemTime::Steady()),
      heard_(begin_),
      asked_(begin_),
      spoke_(begin_),
      talks_(begin_) {
    world_.connections.insert(this);
    std::erase_if(world_.strangers, [this](const auto& other) { return other.second < begin_; });
}
Connection::~Connection() {
    world_.connections.erase(this);
    world_.queue.Leave(*this);
    world_.passwords.Forget(*this);
}

bool Connection::Next() {
    if (closed) return false;
    try {
        CheckRequest(in_);
        std::string_view rest = in_;
        const auto package = TakePackage(rest);
        if (!package) return false;
        Hear();
        if (!Handle(*package)) return false;
        in_.erase(0, in_.size() - rest.size());
    } catch (const std::exception& error) {
        world_.errors.Add(network, Format("Disconnecting {0}: {1}", Name(), error.what()));
        closed = true;
    }
    return true;
}

// Packages that arrive after a long pause may have been under way since the connection broke: they don't
// prove that the player has received anything since.
void Connection::Hear() {
    constexpr int late = 2000, onItsWay = 1000;   // milliseconds
    const std::int64_t now = SystemTime::Steady(), silent = now - std::exchange(heard_, now);
    if (beat_ > 0 && silent > beat_ + late) talks_ = now;
    if (role && now - talks_ >= onItsWay) world_.spoke[*role] = now - onItsWay;
}

bool Connection::Handle(const Package& package) {
    if (greeted_ == (package.type == PackageType::Handshake))
        throw GameMsg::MalformedMessage("unexpected package");
    switch (package.type) {
    case PackageType::Handshake:
        out.ready += Pack(PackageType::Handshake,
                          Format(R"({{"code":200,"sys":{{"heartbeat":{0}}},"user":{{"lv":{1}}}}})",
                                 world_.options.heartbeat, protocolVersion));
        greeted_ = true;
        return true;
    case PackageType::HandshakeAck: return true;   // a heartbeat may arrive before it
    case PackageType::Heartbeat:
        out.ready += Pack(PackageType::Heartbeat);
        if (role && heard_ - kept_ > minute) {
            kept_ = heard_;
            const auto renew = [&] {
                world_.accounts.KeepToken(*role);
                return true;
            };
            world_.Do("Token renewal", renew, this);
        }
        return true;
    case PackageType::Data: {
        asked_ = std::max(heard_, begin_ + 1);
        if (IsOverBudget()) return false;
        std::int64_t& busy = role ? busy_ : world_.strangers[network];
        const Request request = ReadRequest(package.body);
        const std::string answer = Answer(request.route, request.body);
        busy = std::max(busy, heard_) + std::exchange(costs_, 0) + times * (SystemTime::Steady() - heard_);
        if (answer.empty()) return false;
        answered_ = heard_;
        if (!world_.withholds || !world_.withholds(request.route, request.body))
            out.Answer(PackAnswer(request.id, answer));
        return true;
    }
    default: throw GameMsg::MalformedMessage("unknown package type");
    }
}

std::string Connection::Name() const { return role ? Format("player {0} at {1}", *role, address) : address; }
void Connection::CountTime(std::int64_t milliseconds) {
    busy_ = std::max(busy_, SystemTime::Steady()) + times * milliseconds;
}
std::int64_t Connection::Busy() const {
    const auto strangers = world_.strangers.find(network);
    return role ? busy_ : strangers == world_.strangers.end() ? begin_ : strangers->second;
}
bool Connection::IsOverBudget() const {
    constexpr int most = 10'000;   // milliseconds
    return Busy() > SystemTime::Steady() + most;
}
void Connection::Replace(Connection& older) {
    busy_ = std::max(busy_, older.busy_);
    older.Kick("duplicate");
}
std::string Connection::Answer(int id, std::string_view body) {
    static const std::string refused = R"({"code":1})";   // with this code, required fields may be missing
    if (const auto scripted = world_.scripted.find(id); scripted != world_.scripted.end())
        return scripted->second;
    const Service* const service = FindService(port_, id);
    if (!service) return refused;
    Reply reply{AnswerCode::Refused, refused};
    const int changed = world_.database.Changed(), told = world_.told - told_;
    const auto answer = [&] {
        const bool enters = id == ELobbyMsgProto::EnterEnter || id == ELobbyMsgProto::EntryCreateRole;
        if (port_ == Port::Lobby && !enters && !(role && FindPlayer(world_.database, *role))) return false;
        reply = service->answer(world_, *this, body);
        return reply.code == AnswerCode::Done;
    };
    const bool done = world_.Do(ELobbyMsgProto::GetIdString(id), answer, this);
    if (reply.code == Later) return {};
    // Requests that cause messages to others or changes in the database, or that fail, cost the client extra
    // time: Next() lets it get only so far ahead.
    constexpr int telling = 200, storing = 50;   // milliseconds
    costs_ += (world_.told - told_ == told ? 0 : telling) +
              (done && world_.database.Changed() == changed ? 0 : storing);
    moved |= world_.database.Changed() != changed;
    return done || reply.code != AnswerCode::Done ? reply.text : refused;
}

void Connection::Push(int id, std::string_view text) {
    out.Push(PackPush(id, text));
    ++told_, ++world_.told;
}
void Connection::Push(int id, const GameMsg::JsonMessage& message) { Push(id, Spoken(message)); }
void Connection::TellAnswer(int id) {
    const Reply reply = FindService(port_, id)->answer(world_, *this, "{}");
    if (reply.code == AnswerCode::Done) Push(id, reply.text);
}
void Connection::TellNewsAgain() {
    for (News& news : world_.news)
        if (news.to == role && news.told > knows) {
            Push(news.id, news.text);
            news.told = SystemTime::Steady();
        }
}
void Connection::PushNews(int id, const GameMsg::JsonMessage& message, int which) {
    std::string text = Spoken(message);
    std::string& known = news_[{id, which}];
    if (std::exchange(known, text) != text && !learns) Push(id, known);
}
void Connection::Kick(std::string_view reason) {
    out.ready += Pack(PackageType::Kick, Format(R"({{"reason":"{0}"}})", reason));
    closed = true;
}

void Connection::Update() {
    const std::int64_t now = SystemTime::Steady();
    if (closed) return;
    out.Update(now);
    if (port_ == Port::Lobby) {
        if (!role && now - begin_ > minute) return Kick("not login within given time");
        if (beat_ > 0 && now - heard_ > 3 * beat_ + minute) closed = true;
    } else if (now - asked_ > minute && !world_.queue.Find(*this)) {
        closed = true;
    } else if (greeted_ && beat_ > 0 && now - spoke_ > beat_) {
        spoke_ = now;   // players in the queue send nothing, but need to know that the server is still there
        out.ready += Pack(PackageType::Heartbeat);
    }
}

// Questions from other players, and results of battles: clients can't request these again.
constexpr int toldOnce[] = {ELobbyMsgProto::InstanceSettle, ELobbyMsgProto::PushLegionInviteAdd,
                            ELobbyMsgProto::PushJoinTeamInvitation, ELobbyMsgProto::PushRoomInviteGame};
void Push(World& world, Role to, int id, const GameMsg::JsonMessage& message) {
    if (std::ranges::count(toldOnce, id))
        world.news.push_back({to, SystemTime::Steady(), id, Spoken(message)});
    if (Connection* const player = world.Find(to)) player->Push(id, message);
}
void PushNews(World& world, Role to, int id, const GameMsg::JsonMessage& message, int which) {
    if (Connection* const player = world.Find(to)) player->PushNews(id, message, which);
}
}   // namespace DevServer
