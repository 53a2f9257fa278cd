/*
 * Sends random but well-formed requests to the lobby services for 20 rounds and checks that the
 * server keeps its rules. Askers builds each request from the service's field table and learns
 * values from the answers and pushed messages, so later requests can refer to things that really
 * exist. Four connections differ in how far they have logged in, and a fake clock moves on after
 * each service. Afterwards no balance or item count may be negative, and the codes that were
 * collected need a text in both languages.
 */
#include "base/fields.h"
#include "base/files.h"
#include "base/format.h"
#include "base/log.h"
#include "base/numbers.h"
#include "base/system_time.h"
#include "devserver/battles.h"
#include "devserver/service.h"
#include "devserver/tables.h"
#include "protocol/json.h"
#include "protocol/messages/entry.h"
#include "protocol/messages/teammate_catching.h"
#include <filesystem>
#include <gtest/gtest.h>
#include <map>
#include <random>

namespace {
using namespace DevServer;
using namespace AnswerCode;
namespace Id = GameMsg::ELobbyMsgProto;

// Requests built like a client's own messages, but with any values, often ones the server has sent.
class Askers {
public:
    // Without a seed of its own, the generator starts with the same numbers in every run, which
    // helps to repeat a failure. It is public because the test also shuffles the services with it.
    std::minstd_rand dice;

    // Values at the top level that belong to no field are stored under the empty key.
    void Hear(std::string_view message) { Learn("", GameMsg::JsonBody(std::string(message))); }

    // Required fields are always present, optional ones in about three of four cases. Value calls
    // this again for nested records.
    std::string Request(const FieldTable& table) {
        std::string text;
        for (const ::Field& field : table.fields)
            if (field.required || dice() % 4)
                text += Format("{0}\"{1}\":{2}", text.empty() ? "" : ",", field.key,
                               Value(field.key, *field.shape));
        return '{' + text + '}';
    }

private:
    template <class T, std::size_t N> const T& One(const T (&values)[N]) { return values[dice() % N]; }

    // Walks through the whole message. Elements of a list are stored under the key of the list
    // itself, which is where Value looks when it fills such a list. Booleans, fractions and nulls
    // are not kept.
    void Learn(const std::string& key, const rapidjson::Value& value) {
        if (value.IsObject())
            for (const auto& member : value.GetObject()) Learn(member.name.GetString(), member.value);
        if (value.IsArray())
            for (const auto& element : value.GetArray()) Learn(key, element);
        auto& values = known_[key];
        // Limits the memory per key: the 52nd value first empties the list, so it never holds more
        // than 51, and recent values get their turn.
        if (values.size() > 50) values.clear();
        if (value.IsInt64()) values.push_back(std::to_string(value.GetInt64()));
        if (value.IsString()) values.push_back(value.GetString());
    }

    // Makes a value of the right kind, so that requests get past parsing and reach the service's
    // own checks.
    std::string Value(const std::string& key, const ::Shape& shape) {
        // Small numbers, ids, negative ones and the limits of int. The instance that Bob fights
        // in, 100000003, is among them.
        static constexpr std::int64_t numbers[] = {
            0,      1,      2,      3,      5,  7,  12, 100,     900,     1001,      1002,         5000,
            100101, 103010, 600110, 183030, -1, 20, 99, INT_MAX, INT_MIN, 100000003, 1'000'000'000};
        // These include a quote that would end an SQL literal, a tag, a number too large for 64
        // bits and bytes outside ASCII. They are put between quotes as they are, so an entry here
        // must not need JSON escapes.
        static constexpr const char* texts[] = {"",
                                                "1",
                                                "1001",
                                                "1002",
                                                "Ann",
                                                "Bob",
                                                "computer1",
                                                "a'b",
                                                "1,2",
                                                "-1",
                                                "99999999999999999999",
                                                "<quad size=99>",
                                                "\xE4\xBD\xA0\xE5\xA5\xBD"};
        const auto& values = known_[key];
        // One time in four a learned value is ignored, so unexpected values also turn up for
        // well-known keys. Empty means that a default has to be chosen below.
        const std::string value = values.empty() || dice() % 4 == 0 ? "" : values[dice() % values.size()];
        switch (shape.kind) {
        case Kind::Bool: return dice() % 2 ? "true" : "false";
        case Kind::String:
        case Kind::MaybeText: return Format("\"{0}\"", value.empty() ? One(texts) : value);
        case Kind::Record: return Request(*shape.record);
        case Kind::List: {
            std::string list;
            // Gives 0 to 3 elements, so empty lists are tried as well.
            for (unsigned i = dice() % 4; i > 0; --i)
                list += (list.empty() ? "" : ",") + Value(key, *shape.element);
            return '[' + list + ']';
        }
        default:
            // Learned values are texts, so only those that read as a whole number fit here. For a
            // learned "Ann", the result is either 0 to 11 or one of the numbers above.
            return ParseNumber<std::int64_t>(value)
                       ? value
                       : std::to_string(dice() % 2 ? std::int64_t(dice() % 12) : One(numbers));
        }
    }

    // Numbers are kept as text too, so an id seen as a number can be sent as a string and the
    // other way round.
    std::map<std::string, std::vector<std::string>> known_;   // by field key
};

TEST(DevServer, SurvivesAnyRequest) {
    const LogCapture log;
    FakeTime time(1'790'000'000'000);
    World world({});
    const auto create = [&](const char* name) {
        world.accounts.Register(name, "secret");
        const Role role = world.accounts.RoleOf(name);
        world.database.Do("UPDATE roles SET name = ?, money = 1000000, emoney = 1000000 WHERE id = ?", name,
                          role);
        return role;
    };
    // Ann goes wherever her requests lead, Bob fights, Eve has no name yet, and the stranger isn't logged in.
    Connection ann(world, Connection::Port::Lobby), bob(world, Connection::Port::Lobby),
        eve(world, Connection::Port::Lobby), stranger(world, Connection::Port::Lobby);
    ann.role = create("Ann");
    bob.role = create("Bob");
    eve.role = create("Eve");
    // Only possible after create, which gives everyone a name.
    world.database.Do("UPDATE roles SET name = NULL WHERE id = ?", *eve.role);
    // Brings Bob into a battle again unless he still has a team room. The clock has to pass 11
    // seconds before Update, which then starts the battle.
    const auto fight = [&] {
        if (world.rooms.TeamRoomOf(*bob.role)) return;
        Room& room = *world.rooms.Find(
            world.rooms.Open({.type = RoomType::Custom5V5, .instance = 100000003, .master = *bob.role}));
        room.seats[5].isComputer = true;
        world.rooms.ChooseHeroes(room);
        world.rooms.Confirm(room, 0);
        time.Pass(11'000);
        world.Update();
        EXPECT_TRUE(world.rooms.RoomsOf(*bob.role).back()->isInBattle);
    };

    std::vector<Service> services;
    // Each family is called twice here, so it must return the same table both times for the
    // iterators to match.
    for (ServiceTable* const family : ServicesOf(Connection::Port::Lobby))
        services.insert(services.end(), family().begin(), family().end());
    Askers askers;
    // Only the first service that got a code is kept, as emplace leaves existing entries alone.
    std::map<int, int> codes;   // all codes in responses, and the request that got each
    constexpr std::string_view code = R"({"code":)";
    // The fight comes after each round, so Bob spends the first round without a battle.
    for (int round = 0; round < 20; ++round, fight()) {
        std::ranges::shuffle(services, askers.dice);
        for (const Service& service : services) {
            const std::string request = service.request ? askers.Request(service.request()) : "{}";
            for (Connection* const client : {&ann, &bob}) {
                const std::string answer = client->Answer(service.id, request);
                // When a mate is invited, the code says what the mate is doing.
                if (answer.starts_with(code) && service.id != Id::InviteCaughtRole)
                    codes.emplace(std::atoi(answer.c_str() + code.size()), service.id);
                askers.Hear(answer);
                // Messages pushed to the client are learned from as well. The JSON starts after
                // the first 3 bytes of a data package.
                for (std::string_view rest = client->out.ready;
                     const auto package = PackageProtocol::Take(rest);)
                    if (package->type == PackageType::PKG_DATA) askers.Hear(package->body.substr(3));
                // Otherwise the same messages would be heard again after the next request. The
                // flag is reset because a request may close the connection, and the client has to
                // go on.
                client->out.ready.clear();
                client->closed = false;
            }
            const bool isEntering = service.id == Id::EnterEnter || service.id == Id::EntryCreateRole;
            // Without a name or a login, every request except the two for entering must be refused
            // with code 1.
            for (Connection* const client : {&eve, &stranger}) {
                const std::string answer = client->Answer(service.id, request);
                EXPECT_TRUE(isEntering || answer == R"({"code":1})") << service.id << answer;
            }
            time.Pass(100);
            world.Update();
        }
    }
    // One row is enough to fail: it names a role that spent more than it had.
    Rows broken =
        world.database.Query("SELECT id FROM roles WHERE money < 0 OR emoney < 0 OR cmoney < 0 UNION "
                             "SELECT role FROM items WHERE count < 0");
    EXPECT_FALSE(broken.Next());

    // Each code needs a text for refused players. The client refers to the texts about gift codes by name.
    for (const int code : {CodeExpired, CodeUsed, CodeInvalid}) codes.erase(code);
    for (const char* const language : {"en", "zh"}) {
        std::string texts;
        for (const auto& file :
             std::filesystem::directory_iterator(Format("{0}/texts/{1}", AssetFolder(), language)))
            texts += '\n' + Asset(Format("texts/{0}/{1}", language, file.path().filename().string()));
        for (const auto& [code, service] : codes)
            EXPECT_TRUE(code == Done || texts.find(Format("\n{0} ", code)) != texts.npos)
                << language << ' ' << code << " of " << service;
    }
}
}   // namespace
