/*
 * Turns a room with chosen heroes into a battle session and keeps what the lobby needs to serve
 * it: login tokens, records for referees and results. Begin gathers fighters and tokens, makes
 * sure the server listens, opens the session and then tells the clients where to connect. When the
 * session ends, its callback queues the result; EndedBattles hands that out repeatedly until
 * Forget removes it. The mutex guards just that queue, so the methods that touch tokens, tickets
 * and watched battles have to be called from one thread.
 */
#include "devserver/battles.h"
#include "base/format.h"
#include "base/numbers.h"
#include "base/system_time.h"
#include "devserver/connection.h"
#include "devserver/digests.h"
#include "devserver/goods.h"
#include "devserver/heroes.h"
#include "devserver/items.h"
#include "devserver/player.h"
#include "devserver/runes.h"
#include "devserver/tables.h"
#include "protocol/messages/room_pushes.h"

namespace DevServer {
namespace {
using namespace GameMsg;

// A row of the table of maps.
struct Terrain {
    int BattleMapId = 0;
    std::string MaskPath;
    HAS_FIELDS;
};
FIELDS(Terrain, COLUMN(BattleMapId), FIELD(MaskPath))

const Table<Terrain> terrains("configs/Terrain/terrains.json");

std::string MapOf(int instance) {
    const auto terrain = std::ranges::find(*terrains, instance, &Terrain::BattleMapId);
    // Begin catches this, so a room with an unknown map gets a logged error instead of a battle.
    if (terrain == terrains->end()) throw std::runtime_error("Unknown map id " + std::to_string(instance));
    return Asset(terrain->MaskPath);
}

// What a seat brings into the battle: of everything chosen, only what the player owns.
Combat::Player Fighter(World& world, const Room::Seat& member, int seat) {
    // The seat number keeps the ids of computers distinct, as in "computer5"; players get their
    // role number further down.
    Combat::Player fighter{.uid = "computer" + std::to_string(seat),
                           .name = member.name.empty() ? "Computer" : member.name,
                           // Any hero if none was chosen.
                           .hero = member.hero ? member.hero : AllHeroes()[seat],
                           .skin = SkinNumber(member.skin),
                           .talent = member.talent,
                           .camp = Room::CampOf(Room::SideOf(seat)),
                           .isComputer = member.isComputer,
                           .isDisconnected = member.disconnectedAt != 0};
    const Role role = member.player;
    // Computers own nothing that could be looked up, so their choices stay as they are.
    if (!role) return fighter;
    fighter.uid = std::to_string(role);
    if (const auto player = FindPlayer(world.database, role)) fighter.name = player->name;
    // The skin is an offset from the hero's default one: 101201 for hero 1012 is checked as 101200
    // + 1. If the player lacks it, 0 selects the default skin.
    if (!MayWear(world, role, DefaultSkin(fighter.hero) + fighter.skin)) fighter.skin = 0;
    const auto now = SystemTime::UtcSeconds();
    // Without a valid row, the pet chosen in the room is ignored and the fighter keeps its default
    // pet. An expiry of 0 means that the pet doesn't expire.
    for (Rows pet =
             world.database.Query("SELECT level FROM pets WHERE role = ? AND pet = ? AND (expires = 0 OR "
                                  "expires > ?)",
                                  role, member.pet, now);
         pet.Next();) {
        fighter.pet = member.pet;
        // Levels count from 1 and the table from 0, so level 1 reads entry 0.
        if (const PetKind* const kind = PetKindOf(member.pet))
            fighter.petSpeed = ValueAtOrLast(kind->levels, int(pet.Number(0)) - 1).speed;
    }
    for (Rows lamp = world.database.Query("SELECT eyeSkin FROM roles WHERE id = ?", role); lamp.Next();)
        fighter.lampItem = lamp.Number(0) ? int(lamp.Number(0)) : int(HandLamp);
    for (Rows mastery = world.database.Query("SELECT points FROM mastery WHERE role = ? AND hero = ?", role,
                                             fighter.hero);
         mastery.Next();)
        fighter.mastery = int(mastery.Number(0));
    fighter.runes = RunesOf(world, role, member.runePage);
    return fighter;
}
}   // namespace

// The try block spans the whole function, so an unknown map or a taken port also ends in the
// handler below and yields false.
bool Battles::Begin(const Room& room) try {
    Combat::Session::Setup setup;
    setup.id = std::uint64_t(room.id);
    setup.random = std::uint64_t(SystemTime::Utc());
    setup.cheatsAllowed = world_.options.cheatsAllowed;
    setup.hasQuickSkills = IsFireMatch(room.type);
    constexpr std::int64_t retentionMs = 600'000;   // spectators lag minutes behind
    // Old records are dropped here, when another battle begins. Those with over == 0 are still
    // running and stay, however old they are.
    std::erase_if(watched_, [](const Watched& old) {
        return old.over && SystemTime::Steady() - old.over > retentionMs;
    });
    std::set<Role> judges;
    // Seats from Room::players on belong to referees. If none is taken, no chronicle is created.
    for (std::size_t seat = Room::players; seat < room.seats.size(); ++seat)
        if (const Role judge = room.seats[seat].player) judges.insert(judge);
    if (!judges.empty()) {
        setup.chronicle = std::make_shared<Combat::Chronicle>();
        watched_.push_back({room.id, setup.chronicle, std::move(judges)});
    }
    for (int i = 0; i < Room::players; ++i) {
        const Room::Seat& member = room.seats[i];
        // Empty seats are skipped, so positions in setup.players can differ from seat numbers:
        // with seats 0 and 5 taken, seat 5 becomes entry 1. Its camp still comes from the seat.
        if (!member.player && !member.isComputer) continue;
        setup.players.push_back(Fighter(world_, member, i));
        // Computers get an empty token, so that both lists keep the same length and order.
        setup.tokens.push_back(member.player ? RandomText(32) : "");
        if (member.player) tokens_[{room.id, member.player}] = setup.tokens.back();
    }
    // This has to precede Open, and also Describe, which would otherwise report port 0.
    Listen();
    // The callback outlives this call, so it copies the room's id instead of referring to the
    // room. It takes the lock because it runs on the battles' thread.
    server_->Open(Asset("configs/Battle/world.json"), MapOf(room.instance), setup,
                  [this, id = room.id](Combat::Session& session) {
                      const std::lock_guard lock(mutex_);
                      ended_.push_back({id, session.TakeResult()});
                  });
    // Clients hear of the battle after it has been opened, so that they find it when they connect.
    // Players who are offline are skipped.
    for (const Room::Seat& member : room.seats)
        if (Connection* const client = member.player ? world_.Find(member.player) : nullptr) {
            RoomEnterBsResponse push;
            push.RoomId = room.id;
            Describe(room, member.player, push);
            client->Push(push);
        }
    return true;
} catch (const std::exception& error) {
    world_.errors.Add("Battle start",
                      Format("Can't start the battle of player {0}: {1}", room.master, error.what()));
    return false;
}

void Battles::ChangeTokens(Role player) {
    // The keys are sorted by room first, so finding a player takes a pass over all tokens.
    for (auto& [key, token] : tokens_) {
        if (key.second != player) continue;
        const std::string old = std::exchange(token, RandomText(32));
        // The session has to change together with the map, or Describe would hand out a token that
        // the battle doesn't know.
        server_->Do([&](Combat::Session& session) { session.ChangeToken(old, token); });
    }
}

std::optional<std::string> Battles::SpectatorFile(std::string_view target) const {
    // Reads the number between a key and the next '&' or '.': "name=36.f" yields 36. A missing key
    // yields no number.
    const auto after = [&](std::string_view key) {
        const std::size_t at = target.find(key);
        const std::string_view value = at == std::string_view::npos ? "" : target.substr(at + key.size());
        return ParseNumber<std::int64_t>(value.substr(0, value.find_first_of("&.")));
    };
    const std::int64_t room = after("sid=").value_or(0);
    const auto number = after("name=");
    const std::string_view path = target.substr(0, target.find('?'));
    const std::size_t slash = path.rfind('/');
    if (slash == std::string_view::npos) return std::nullopt;
    const std::string_view file = path.substr(slash);
    const auto hasTicket = [&](Role judge) {
        // Uses find, as [] would create an empty ticket, which the path "//frame" would then
        // match.
        const auto ticket = tickets_.find(judge);
        return ticket != tickets_.end() && path.substr(0, slash) == '/' + ticket->second;
    };
    // The room may already have its next battle, with other referees.
    const auto battle = std::find_if(watched_.rbegin(), watched_.rend(), [&](const Watched& each) {
        return each.room == room && std::ranges::any_of(each.judges, hasTicket);
    });
    if (battle == watched_.rend()) return std::nullopt;
    const Combat::Chronicle& chronicle = *battle->chronicle;
    if (file == "/loadingInfo") return chronicle.LoadingInfo();
    if (file == "/warInfo") return chronicle.WarInfo();
    // The chronicle takes an int, so larger numbers are refused before the cast could change them.
    if (!number || *number < 0 || *number > std::numeric_limits<int>::max()) return std::nullopt;
    if (file == "/snapshot") return chronicle.Snapshot(int(*number));
    if (file == "/frame") return chronicle.Frames(int(*number));
    return std::nullopt;
}

const std::string& Battles::TicketOf(Role player) {
    // Created at the first request and then kept. The returned reference stays valid, as entries
    // of a std::map don't move and none is erased.
    std::string& ticket = tickets_[player];
    if (ticket.empty()) ticket = RandomText(32);
    return ticket;
}

const std::string& Battles::AddressFor(Role player) const {
    const Connection* const client = world_.Find(player);
    return client ? client->reachedAddress : world_.options.address;
}

// Needs a server, so Listen or Begin has to come first; the methods below do nothing without one.
void Battles::Update() { server_->Update(); }

void Battles::BreakConnections() {
    if (server_) server_->BreakConnections();
}

void Battles::EndAll() {
    if (server_) server_->EndAll();
}

void Battles::Do(const std::function<void(Combat::Session&)>& task) {
    if (server_) server_->Do(task);
}

void Battles::RunFramesAndStop(int frames) {
    if (server_) server_->RunFramesAndStop(frames);
}

void Battles::RunFrames(int frames) {
    if (server_) server_->RunFrames(frames);
}

std::vector<Battles::Ended> Battles::EndedBattles() {
    constexpr int retryPauseMs = 1000;
    const std::lock_guard lock(mutex_);
    std::vector<Ended> battles;
    for (Ended& battle : ended_) {
        if (battle.next > SystemTime::Steady()) continue;
        // Returned at 5000, a battle is skipped until 6000. The caller gets a copy, so a result
        // that couldn't be processed comes back with a higher count of tries.
        battle.next = SystemTime::Steady() + retryPauseMs;
        ++battle.tries;
        battles.push_back(battle);
    }
    return battles;
}

void Battles::Forget(std::int64_t room) {
    std::erase_if(tokens_, [=](const auto& token) { return token.first.first == room; });
    // The chronicle stays for referees who lag behind; this starts its retention time. A battle
    // already marked keeps its earlier time.
    for (Watched& battle : watched_)
        if (battle.room == room && !battle.over) battle.over = SystemTime::Steady();
    const std::lock_guard lock(mutex_);
    std::erase_if(ended_, [=](const Ended& battle) { return battle.room == room; });
}

void Battles::Listen() {
    if (server_) return;
    // If the constructor throws, server_ stays null and the next call tries again.
    server_ = std::make_unique<Combat::BattleServer>(world_.options.address, world_.options.battlePort);
    // Tests drive the frames themselves, so no thread starts for them.
    if (!world_.options.isUpdatedByTest) server_->Run();
}
}   // namespace DevServer
