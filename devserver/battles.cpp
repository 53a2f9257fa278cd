#include "devserver/battles.h"
#include "base/fields_json.h"
#include "base/game_logging.h"
#include "base/numbers.h"
#include "base/system_time.h"
#include "devserver/connection.h"
#include "devserver/digests.h"
#include "devserver/player.h"
#include "engine/files.h"
#include "net/messages/lobby_msg_proto.h"
#include "net/messages/room_pushes.h"

namespace DevServer {
namespace {
using namespace GameMsg;
using Id = ELobbyMsgProto;

// Of the client's table of maps, what the server needs.
struct Terrain {
    int BattleMapId = 0;
    std::string MaskPath;
    HAS_FIELDS;
};
struct Terrains {
    std::vector<Terrain> staticData;
    HAS_FIELDS;
};
FIELDS(Terrain, FIELD(BattleMapId), FIELD(MaskPath))
FIELDS(Terrains, FIELD(staticData))

std::string MapOf(int instance) {
    Terrains terrains;
    ReadJson(terrains, Asset("configs/Terrain/terrains.json"), "terrains.json");
    for (const Terrain& terrain : terrains.staticData)
        if (terrain.BattleMapId == instance) return Asset(terrain.MaskPath);
    throw std::runtime_error("No map has the id " + std::to_string(instance));
}
std::string UidOf(const Room::Seat& member, int seat) {
    return member.player ? std::to_string(member.player) : "computer" + std::to_string(seat);
}
}   // namespace

std::string Asset(const std::string& name) {
    std::optional<std::string> text = ReadFile(AssetFolder() + '/' + name);
    if (!text) throw std::runtime_error("There is no " + name);
    return std::move(*text);
}

bool Battles::Begin(const Room& room) try {
    Combat::Session::Setup setup;
    setup.id = std::uint64_t(room.id);
    setup.random = std::uint64_t(SystemTime::Utc());
    setup.favours = world_.options.favours;
    constexpr int kept = 20;   // battles that have ended: those who watch are minutes late
    std::erase_if(chronicles_,
                  [&](const auto& old) { return old.first < room.id - kept && old.second->HasEnded(); });
    setup.chronicle = chronicles_[room.id] = std::make_shared<Combat::Chronicle>();
    for (int i = 0; i < Room::players; ++i) {
        const Room::Seat& member = room.seats[std::size_t(i)];
        if (!member.player && !member.computer) continue;
        const auto player = FindPlayer(world_.database, member.player);
        setup.players.push_back({.uid = UidOf(member, i),
                                 .name = player ? player->name : "Computer",
                                 .hero = member.hero ? member.hero : 1001 + i,   // who chose none
                                 .skin = member.skin % 100,
                                 .talent = member.talent,
                                 .pet = member.pet,
                                 .camp = i < Room::players / 2 ? 0 : 1,
                                 .computer = member.computer});
        setup.tokens.push_back(member.player ? RandomText(32) : "");
        if (member.player) tokens_[{room.id, member.player}] = setup.tokens.back();
    }
    if (!server_) {
        server_ = std::make_unique<Combat::BattleServer>(world_.options.address, world_.options.battlePort);
        server_->Run();
    }
    server_->Open(Asset("configs/Battle/world.json"), MapOf(room.instance), setup,
                  [this, id = room.id](Combat::Session& session) {
                      const std::lock_guard lock(mutex_);
                      ended_.push_back({id, session.TakeResult()});
                  });
    for (const Room::Seat& member : room.seats)
        if (Connection* const client = member.player ? world_.Find(member.player) : nullptr) {
            RoomEnterBsResponse where;
            where.RoomId = room.id;
            Describe(room, member.player, where);
            client->Push(Id::PushRoomEnterBs, where);
        }
    return true;
} catch (const std::exception& error) {
    GameLogging::Error("The battle can't begin: {0}", error.what());
    return false;
}

std::optional<std::string> Battles::Watch(std::string_view target) const {
    const auto after = [&](std::string_view key) {
        const std::size_t at = target.find(key);
        const std::string_view value = at == std::string_view::npos ? "" : target.substr(at + key.size());
        return parseNumber<std::int64_t>(value.substr(0, value.find_first_of("&.")));
    };
    const auto chronicle = chronicles_.find(after("sid=").value_or(0));
    const std::string_view file = target.substr(0, target.find('?'));
    const auto number = after("name=");
    if (chronicle == chronicles_.end()) return std::nullopt;
    if (file == "/loadingInfo") return chronicle->second->LoadingInfo();
    if (file == "/warInfo") return chronicle->second->WarInfo();
    if (!number || *number < 0 || *number > std::numeric_limits<int>::max()) return std::nullopt;
    if (file == "/snapshot") return chronicle->second->Snapshot(int(*number));
    if (file == "/frame") return chronicle->second->Frames(int(*number));
    return std::nullopt;
}

const std::string& Battles::Address() const { return world_.options.address; }
void Battles::BreakConnections() {
    if (server_) server_->BreakConnections();
}
void Battles::EndAll() {
    if (server_) server_->EndAll();
}
void Battles::Hurry(int frames) {
    if (server_) server_->Hurry(frames);
}
std::vector<Battles::Ended> Battles::TakeEnded() {
    const std::lock_guard lock(mutex_);
    for (const Ended& battle : ended_)
        std::erase_if(tokens_, [&](const auto& token) { return token.first.first == battle.room; });
    return std::exchange(ended_, {});
}
}   // namespace DevServer
