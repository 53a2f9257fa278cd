/*
 * Runs a real server under load, with many threads that connect to it over the loopback network,
 * and checks that ordinary players are still served. The fixture fills the database, prepares a
 * login for twenty people and offers the building blocks: Pour and Scatter make trouble, Fight and
 * Talk keep a battle and its voice chat going. The flag over ends the threads' loops, so it has to
 * be set before they are joined. Work on the world goes through Server::Do, which runs it on the
 * server's thread and has finished when it returns.
 */
#include "base/format.h"
#include "base/log.h"
#include "devserver/server.h"
#include "devserver/service.h"
#include "devserver/test_caller.h"
#include "devserver/test_lobby.h"
#include "native/reliable_udp.h"
#include "native/voice/voice_protocol.h"
#include "protocol/messages/battle_login.h"
#include "protocol/messages/battle_msg_proto.h"
#include "protocol/messages/bet_game.h"
#include "protocol/messages/chat.h"
#include "protocol/messages/connection.h"
#include "protocol/messages/entry.h"
#include "protocol/messages/friends.h"
#include "protocol/messages/login.h"
#include "protocol/messages/mail.h"
#include "protocol/messages/players.h"
#include "protocol/messages/rank_lists.h"
#include "protocol/messages/room_pushes.h"
#include "protocol/messages/room_requests.h"
#include "protocol/package.h"
#include <chrono>
#include <gtest/gtest.h>
#include <list>

namespace {
using namespace DevServer;
using namespace AnswerCode;
namespace Id = GameMsg::ELobbyMsgProto;

// Measures waits by how long the server's thread works meanwhile: on a busy machine, it also has to wait
// itself.
struct ServerClock {
    explicit ServerClock(Server& server) {
        // pthread_self() has to be called on the server's thread, since it names the thread whose
        // processor time Ms reads later, from whatever thread calls it. The clock is valid as long
        // as that thread lives.
        server.Do([this](World&) { pthread_getcpuclockid(pthread_self(), &id_); });
    }

    // This time stands still while the server's thread sleeps or waits for a processor. 2 s and
    // 345,000,000 ns make 2345.
    std::int64_t Ms() const {
        timespec time{};
        clock_gettime(id_, &time);
        return time.tv_sec * 1000 + time.tv_nsec / 1'000'000;
    }

private:
    clockid_t id_{};
};

// A connection to a battle or its voice chat, and the longest pause in received data.
struct Line {
    // The callbacks run after Open has returned, so the greeting is copied into them. They keep
    // the address of this line and of the clock, so neither may move or be destroyed while the
    // connection exists.
    void Open(int port, const std::vector<std::string>& greeting, const ServerClock& clock) {
        const auto lose = [this] { lost = true; };
        const auto greet = [this, greeting] {
            for (const std::string& package : greeting)
                udp.Send(package, PacketReliability::RELIABLE_ORDERED);
        };
        const auto hear = [this, &clock](std::string_view) {
            const std::int64_t now = clock.Ms();
            // The first package has no predecessor to measure from; packageCount++ still yields 0
            // for it.
            if (packageCount++) longestPauseMs = std::max(longestPauseMs, now - last);
            last = now;
        };
        udp.Connect("127.0.0.1", port,
                    {.onConnect = greet, .onConnectFail = lose, .onDisconnect = lose, .onRead = hear});
    }

    // These two are atomic because the connection's thread writes them while the test waits for
    // them.
    std::atomic<bool> lost = false;
    std::atomic<int> packageCount = 0;
    std::int64_t last = 0, longestPauseMs = 0;   // used by the connection's thread until it is closed
    // The last member is destroyed first, while the fields that its callbacks write still exist.
    ReliableUdp udp;
};

// Lets a test's threads finish before they are joined, also if the test ends early.
struct Ends {
    std::atomic<bool>& over;
    ~Ends() { over = true; }
};

// Ten people play and talk. Ten others, with accounts of their own, send the most expensive requests.
struct CrowdThreadsTest : testing::Test {
    static constexpr int people = 10;
    const LogCapture log;
    Server server{{.heartbeat = 0}};   // nobody sends any here, and an answer may take long
    // Has to come after the server, whose thread it asks for its clock.
    const ServerClock clock{server};
    std::vector<std::string> entryRequests;   // of each, to enter the lobby; the polite people come first
    std::vector<Role> roles;
    std::atomic<bool> over = false;

    CrowdThreadsTest() {
        // Each statement builds on the rows of an earlier one: 3000 accounts, a role for each,
        // then a ladder entry, a bet and a possession for each role. This gives the expensive
        // requests something to search.
        server.Do([&](World& world) {
            for (const char* const statement :
                 {"WITH RECURSIVE n(i) AS (SELECT 1 UNION ALL SELECT i + 1 FROM n WHERE i < 3000) "
                  "INSERT INTO accounts (name, salt, digest) SELECT 'old' || i, '', 'any' FROM n",
                  "INSERT INTO roles (account, name) SELECT id, name FROM accounts",
                  "INSERT INTO ladder (role, season, score, highest) SELECT id, 4, id, id FROM roles",
                  "INSERT INTO bets (role, playing, guess, jeton, odds) SELECT id, 20240101, 2, 3, 4 FROM "
                  "roles",
                  "INSERT INTO owned (role, kind, id, created) SELECT id, 5, 1001, 0 FROM roles"})
                world.database.Do(statement);
            // Account 0 is registered first, with a real password, and the insertion below ignores
            // it because its name exists. The other nineteen have no usable password and enter
            // with tokens.
            world.accounts.Register("0", "secret");
            for (int i = 0; i < 2 * people; ++i) {
                const std::string name = std::to_string(i);
                world.database.Do("INSERT OR IGNORE INTO accounts (name, salt, digest) VALUES (?, '', '')",
                                  name);
                roles.push_back(world.accounts.RoleOf(name));
                world.database.Do("UPDATE roles SET name = ? WHERE id = ?", name, roles.back());
                // The greeting and the entry form one string, so whoever sends it is in the lobby
                // without another step.
                entryRequests.push_back(
                    Greeting() +
                    Asked(Id::EnterEnter, EntryRequest(roles.back(), world.accounts.IssueToken(roles.back()))
                                              .SerializeToBytes()));
            }
        });
    }

    // Repeats the same packages as fast as the server accepts them, and reconnects when disconnected.
    void Pour(int port, const std::string& greeting, const std::string& request, bool reads,
              const std::string& from = "127.0.0.2") {
        // Old connections stay open in this list, up to 51 of them, so the server also has to cope
        // with those that nobody uses anymore. The default address keeps these clients apart from
        // those at 127.0.0.1.
        std::vector<std::unique_ptr<Caller>> callers;
        while (!over) {
            if (callers.size() > 50) callers.erase(callers.begin());
            callers.push_back(std::make_unique<Caller>(port, SOCK_STREAM, from));
            const int socket = callers.back()->Socket();
            callers.back()->Send(greeting);
            for (std::vector<char> bytes(65536); !over;) {
                const ssize_t sent =
                                  send(socket, request.data(), request.size(), MSG_NOSIGNAL | MSG_DONTWAIT),
                              received = reads ? recv(socket, bytes.data(), bytes.size(), MSG_DONTWAIT) : -1;
                // Receiving 0 bytes means that the server has closed the connection, so a new one
                // is made. Without reading, received stays at -1 and this never applies.
                if ((sent < 0 && errno != EAGAIN) || received == 0) break;
                // The buffers are full because the server has stopped taking data. Somebody who
                // reads nothing then starts over with a new connection and leaves the full one
                // behind.
                if (sent < 0 && !reads) break;
                usleep(1000);
            }
        }
    }

    void Scatter(int port) {   // sends nonsense from new ports all the time
        while (!over) {
            Caller(port, SOCK_DGRAM, "127.0.0.2").Send(std::string(1000, 'x'));
            usleep(100);
        }
    }

    // Some of the polite people fight, two on each side, and talk.
    void Fight() {
        using namespace GameMsg;
        namespace Game = EGameMsgProto;
        server.Do([&](World& world) {
            const auto portIn = [](const std::string& url) {
                // Takes the number after the last colon and stops at the first character that
                // isn't a digit, so a URL ending in ":7001/x" gives 7001.
                return std::atoi(url.c_str() + url.rfind(':') + 1);
            };
            Room room{.id = 1, .type = MobaRoom::RoomType::Custom5V5, .instance = 100000003};
            // Computers take all seats first, then seats 0, 3, 6 and 9 are overwritten with
            // people, which puts two on each side.
            for (int seat = 0; seat < Room::players; ++seat) room.seats[seat].isComputer = true;
            for (int i = 0; i < fighters; ++i) room.seats[3 * i] = {.player = roles[i]};
            ASSERT_TRUE(world.battles.Begin(room));
            watchPort = portIn(world.watchUrl);
            voicePort = portIn(world.voices.Url());
            for (int i = 0; i < fighters; ++i) {
                const std::string uid = std::to_string(roles[i]);
                RoomEnterBsResponse address;
                world.battles.Describe(room, roles[i], address);
                battlePort = address.GatePort;
                MsgUserToken login;
                login.Action = MsgUserToken::ACTION_REQUEST;
                login.PsUser = uid;
                login.Token = address.Token;
                // The greeting holds the login and both reports about loading, as if the map had
                // been loaded at once.
                std::string greeting = CombatPackage::encode(Game::_MSG_USERTOKEN, login.SerializeToBytes());
                MsgLoginBSRate rate;
                for (const auto step :
                     {MsgLoginBSRate::ACTION_RATE_MAP_OK, MsgLoginBSRate::ACTION_RATE_DONE}) {
                    rate.Action = step;
                    greeting += CombatPackage::encode(Game::_MSG_LOGIN_BS, rate.SerializeToBytes());
                }
                battles[i].Open(battlePort, {greeting}, clock);
                // The voice server has to know the key and the member before the line opens,
                // because the greeting presents this key and joins this room.
                world.voices.Admit(uid, "key");
                world.voices.SetMember(uid, "room", true);
                voices[i].Open(
                    voicePort,
                    {Voice::Writer(Voice::Kind::Hello) << std::string("dev") << std::string("key") << uid,
                     Voice::Writer(Voice::Kind::Join) << std::string("room")},
                    clock);
            }
        });
        // Waits until each line has received something. A lost line ends the wait, too, and is
        // reported at the end of the test.
        for (Line* const lines : {battles, voices})
            for (int i = 0; i < fighters; ++i)
                while (!lines[i].packageCount && !lines[i].lost) usleep(1000);
    }

    // Counts rounds, not packages: in each round all four fighters send one sound, so each of them
    // can hear three.
    int Talk() {   // for as long as the others send; returns how often
        constexpr auto pause = std::chrono::milliseconds(20);
        int soundCount = 0;
        for (; !over; std::this_thread::sleep_for(pause), ++soundCount)
            for (Line& voice : voices)
                voice.udp.Send((Voice::Writer(Voice::Kind::Sound) << soundCount).Append("a sound"),
                               PacketReliability::UNRELIABLE_SEQUENCED);
        return soundCount;
    }

    static constexpr int fighters = 4;
    // Declared after server and clock, so the lines are destroyed before the clock that their
    // callbacks read.
    Line battles[fighters], voices[fighters];
    int battlePort = 0, voicePort = 0, watchPort = 0;

    // Builds a JSON array of equal elements: Many(3, "1") is "[1,1,1]".
    static std::string Many(int count, const std::string& element) {
        std::string list;
        for (int i = 0; i < count; ++i) list += (list.empty() ? "" : ",") + element;
        return '[' + list + ']';
    }
};

TEST_F(CrowdThreadsTest, AbusiveClientsDontSlowDownOthers) {
    const std::string text(3000, 'x'), first = Format("\"{0}\"", roles[0]);
    // Eight of the ten rude people repeat one of these each. The last two strings stay empty,
    // because those two guess passwords instead.
    const std::string requests[people] = {
        Asked(Id::QueryBatchLoadInfo,
              Format(R"({{"loadRoutes":{0}}})",
                     Many(20, Format(R"({{"route":{0},"msg":"{{}}"}})",
                                     int(Id::RankListGetWorldUnlockHeroRankTop100))))),
        Asked(Id::QueryBetGameGussingByPlayingId, Format(R"({{"playingIds":{0}}})", Many(7000, "1"))),
        Asked(Id::QueryBetGameGussingByPlayingId, Format(R"({{"playingIds":{0}}})", Many(300, "1"))),
        Asked(Id::ChatPrivateChat, Format(R"({{"targetId":{0},"content":"{1}","flag":0,"type":0}})", first,
                                          std::string(900, 'x'))),
        Asked(Id::GetChatRoleDoc, Format(R"({{"roleIds":{0}}})", Many(300, first))),
        Asked(Id::LadderCreateRoom, R"({"instanceType":100000003,"type":1,"maxPlayerNum":0})") +
            Asked(Id::LadderInvite,
                  Format(R"({{"roomId":1,"ladderLevel":0,"friends":{0}}})", Many(300, first))),
        Asked(Id::GetWorldLadderRankTop100, "{}"),
        Asked(Id::UserReportBadAction, Format(R"({{"targetId":{0},"battleRecordId":"","option":"",)"
                                              R"("content":"{1}","submitType":0}})",
                                              first, text)),
    };
    const auto enter = [&](const char* password) {
        return Asked(
            Id::QueryServerLoadInfo,
            Format(R"({{"account":"0","lType":0,"password":"{0}","platform":0,"session":""}})", password));
    };
    Fight();
    int soundCount = 0;
    std::vector<std::jthread> rude;
    std::jthread talk([&] { soundCount = Talk(); });
    // Declared after the threads, so it is destroyed before them. If an assertion ends the test
    // early, over is set first and joining the threads doesn't wait forever.
    const Ends guard{over};
    for (const int port : {battlePort, voicePort}) rude.emplace_back([this, port] { Scatter(port); });
    // The line never ends, so the watch port gets a request that doesn't become complete.
    rude.emplace_back([this] { Pour(watchPort, "", "GET ", true); });
    // Numbers 3 and 7, the private chat and the report, never read their answers.
    for (int i = 0; i < people - 2; ++i)
        rude.emplace_back(
            [&, i] { Pour(server.LobbyPort(), entryRequests[people + i], requests[i], i % 4 != 3); });
    // They guess the password of account 0, with which the newcomer logs in below from another
    // address.
    for (int i = 0; i < 2; ++i)
        rude.emplace_back([&] { Pour(server.LoginPort(), Greeting(), enter("guess"), true); });

    std::vector<std::unique_ptr<Caller>> polite;
    std::int64_t longestWaitMs = 0;
    // An answer counts only if its code is 0. The wait is measured in the server's processor time,
    // from sending to the arrival of the answer.
    const auto ask = [&](const Caller& caller, const std::string& request) {
        const std::int64_t begin = clock.Ms();
        caller.Send(request);
        const bool isAnswered = !caller.ReceiveUntil("\4\1{\"code\":0").empty();
        longestWaitMs = std::max(longestWaitMs, clock.Ms() - begin);
        return isAnswered;
    };
    for (int i = 0; i < people; ++i) {
        polite.push_back(std::make_unique<Caller>(server.LobbyPort()));
        ASSERT_TRUE(ask(*polite.back(), entryRequests[i]));
        ASSERT_TRUE(ask(*polite.back(), Asked(Id::ChatQuicklyEnterPubChannel, "{}")));
    }
    for (int round = 0; round < 2; ++round)
        for (const auto& player : polite) {
            for (const int route :
                 {int(Id::FriendQueryAll), int(Id::EmailQueryEmails), int(Id::FriendUnreadMessage)})
                ASSERT_TRUE(ask(*player, Asked(route, "{}"))) << round;
            ASSERT_TRUE(
                ask(*player, Asked(Id::ChatPubChannelChat, R"({"content":"Hi","flag":0,"chnId":1})")));
        }
    // Taken before the newcomer logs in, as ask would add that wait to the longest one, and the
    // limit is meant for the lobby.
    const std::int64_t slowestMs = longestWaitMs;
    const Caller newcomer(server.LoginPort());
    newcomer.Send(Greeting());
    EXPECT_TRUE(ask(newcomer, enter("secret")));
    // On a busy machine, it takes a moment until those are dropped who read nothing.
    constexpr std::size_t maxConnections = 100;   // about 25 on a quiet machine
    // Starts at the limit so that the loop looks at least once. It gives the server 100 tries,
    // with a tenth of a second before each.
    std::size_t connectionCount = maxConnections;
    for (int tries = 100; connectionCount >= maxConnections && tries > 0; --tries) {
        std::this_thread::sleep_for(std::chrono::milliseconds(100));
        server.Do([&](World& world) { connectionCount = world.connections.size(); });
    }
    EXPECT_LT(connectionCount, maxConnections);
    over = true;
    // soundCount is an ordinary integer written by this thread, so it may be read only after the
    // join. Clearing rude joins the others.
    talk.join();
    rude.clear();
    EXPECT_LT(slowestMs, 10'000);   // about 100 in an optimized build
    RecordProperty("slowest", std::to_string(slowestMs));
    int frameCount = 0;
    server.Do([&](World& world) {
        world.battles.Do([&](const Combat::Session& battle) { frameCount = battle.GetBattle().Frame(); });
    });
    // Half the usual speed is enough: 500 sounds take about ten seconds, in which 200 frames are
    // due and more than 100 have to come.
    EXPECT_GT(frameCount, soundCount / 5);   // one per 2.5 sounds
    for (int i = 0; i < fighters; ++i) {
        for (Line* const line : {&battles[i], &voices[i]}) {
            EXPECT_FALSE(line->lost) << "after " << line->packageCount << " packages";
            // The connection's thread writes longestPauseMs without a lock, so the line has to be
            // closed before it is read below.
            line->udp.Disconnect();
        }
        // With 500 sounds, three others make 1500 packages, of which more than 750 have to arrive.
        // For the battle, more than ten packages are enough.
        EXPECT_GT(voices[i].packageCount, soundCount * (fighters - 1) / 2);   // nearly all on a quiet machine
        EXPECT_GT(battles[i].packageCount, soundCount / 50);                  // one may have ten frames
        EXPECT_LT(battles[i].longestPauseMs, 2000);                           // 60 on a quiet machine
    }
}

// One player reconnects all the time, guesses passwords and wants names that somebody else is just getting.
// Ann is behind the same router.
TEST_F(CrowdThreadsTest, AttacksDontLockOutOthersBehindTheSameRouter) {
    const std::string hello = Greeting(), address = "127.0.0.1";
    const auto registers = [](const char* name) {
        return Asked(Id::OfficialOfficialRegister,
                     Format(R"({{"account":"{0}","password":"secret"}})", name));
    };
    const auto logsIn = [](const char* name, const char* password) {
        return Asked(Id::QueryServerLoadInfo,
                     Format(R"({{"account":"{0}","lType":0,"password":"{1}","platform":0,"session":""}})",
                            name, password));
    };
    const auto ask = [](const Caller& caller, const std::string& request) {
        caller.Send(request);
        return caller.ReceiveUntil("\4\1{\"code\":");
    };
    // Both ask for the same name, and a third party gets it while their requests are under way.
    // Neither may win it then, and both have to be told that it is taken.
    const Caller callers[] = {Caller(server.LoginPort()), Caller(server.LoginPort())};
    for (const Caller& caller : callers) caller.Send(hello + registers("wanted"));
    for (int turn = 0; turn < 5; ++turn) server.Do([](World&) {});   // until both passwords have been checked
    server.Do([](World& world) { world.accounts.Register("wanted", Passwords::Digest{}); });
    for (const Caller& caller : callers) EXPECT_NE(caller.ReceiveUntil(Format("{0}", int(NameTaken))), "");
    // The failures are noted for the address that the clients of this test share, so guessing is
    // already being slowed down when ann arrives.
    server.Do([](World& world) {
        for (int i = 0; i < 50; ++i) world.passwords.NoteFailure("0", {127, 0, 0, 1});
    });
    std::jthread guesses([&] { Pour(server.LoginPort(), hello, logsIn("0", "guess"), true, address); });
    std::jthread reconnects([&] {
        // Opens a connection about every millisecond and keeps the latest 30, none of which says
        // anything.
        for (std::list<Caller> all; !over; usleep(1000)) {
            all.emplace_back(server.LoginPort());
            if (all.size() > 30) all.pop_front();
        }
    });
    const Ends guard{over};

    // Ann says nothing for 50 ms, while dozens of newer connections arrive from her address. The
    // server must not drop her as the older silent one.
    const Caller ann(server.LoginPort());
    usleep(50'000);   // Ann's connection isn't the fastest
    ann.Send(hello);
    EXPECT_NE(ask(ann, registers("ann")).find("{\"code\":0"), std::string::npos);
    EXPECT_NE(ask(ann, logsIn("ann", "secret")).find("{\"code\":0"), std::string::npos);
    const Caller bob(server.LoginPort());   // who was never here before
    // The account is made directly on the server, so this address has no earlier success with it,
    // unlike ann's, which was registered from here.
    server.Do([](World& world) { world.accounts.Register("bob", "secret"); });
    bob.Send(hello);
    EXPECT_NE(ask(bob, logsIn("bob", "secret")).find("{\"code\":0"), std::string::npos);
    // This is the player of account 0, whose password is being guessed. Entering the lobby with a
    // token has to work regardless.
    const Caller player(server.LobbyPort());
    EXPECT_NE(ask(player, entryRequests[0]).find("{\"code\":0"), std::string::npos);
}
}   // namespace
