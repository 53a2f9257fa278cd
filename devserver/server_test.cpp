/*
 * Checks that the game server keeps its promises when it is killed, restarted, refused by the disk
 * or flooded by one client. The KeptWorldTest cases share one player and a database file. Apart
 * from one that starts whole servers, they drive a World and its Connections directly, and open
 * the file a second time to see what has really been saved. Where time matters, a FakeTime is
 * moved by hand and World::Update does what has become due. The DevServerPorts cases start a whole
 * Server, talk to it through real sockets, and reach its world only through Server::Do.
 */
#include "base/descriptor.h"
#include "base/files.h"
#include "base/format.h"
#include "base/log.h"
#include "base/regex.h"
#include "devserver/connection.h"
#include "devserver/goods.h"
#include "devserver/server.h"
#include "devserver/test_caller.h"
#include "devserver/test_lobby.h"
#include "protocol/messages/battle_results.h"
#include "protocol/messages/battle_teams.h"
#include "protocol/messages/entry.h"
#include "protocol/messages/login.h"
#include "protocol/messages/room_requests.h"
#include "protocol/messages/settings.h"
#include "protocol/messages/store.h"
#include "protocol/messages/tournaments.h"
#include <csignal>
#include <filesystem>
#include <gtest/gtest.h>
#include <netinet/in.h>
#include <netinet/tcp.h>
#include <optional>
#include <poll.h>
#include <sys/resource.h>
#include <sys/socket.h>
#include <sys/wait.h>
#include <unistd.h>

namespace {
using namespace DevServer;
namespace Id = GameMsg::ELobbyMsgProto;

// A player with a lot of gold, stored in a file.
struct KeptWorldTest : testing::Test {
    // The process id keeps test programs that run at the same time apart. This must be declared
    // before `options`, which uses it.
    const std::string folder =
        Format("{0}/devserver{1}", std::filesystem::temp_directory_path().string(), getpid());
    const Options options{.database = folder + "/accounts"};
    Role ann = 0;

    // The database is closed again at the end, before a test opens the file through its own World.
    // The UPDATE and Gold() need no WHERE because only Ann is registered.
    KeptWorldTest() {
        std::filesystem::create_directories(folder);
        Database database(options.database);
        Accounts accounts(database);
        accounts.Register("ann", "secret");
        ann = accounts.RoleOf("ann");
        database.Do("UPDATE roles SET name = 'Ann', money = 1000000");
    }

    ~KeptWorldTest() override { std::filesystem::remove_all(folder); }

    // Opens a connection of its own for each call, so it sees what has been committed to the file
    // and not what a World merely has in memory.
    int Count(const char* query) const {
        Database database(options.database);
        return Number(database.Query(query));
    }

    int Gold() const { return Count("SELECT money FROM roles"); }
    int Stones() const { return Count("SELECT count FROM items WHERE item = 103010"); }

    // Waits until the result of a battle couldn't be saved.
    static void AwaitFailedResult(World& world, const LogCapture& log) {
        const auto hasFailed = [&] {
            return std::ranges::any_of(log.Lines(), [](const std::string& line) {
                return line.find("Battle result rolled back") != std::string::npos;
            });
        };
        // Gives up silently after about five seconds of real time, so callers must check the
        // outcome themselves. A FakeTime doesn't move here.
        for (int i = 0; i < 1000 && !hasFailed(); ++i) {
            usleep(5000);
            world.Update();
        }
    }

    static constexpr int price = 40;
    static inline const std::string buy =
        Asked(Id::StoreBuyPreferentialStoreItem, R"({"itemId":103010,"num":1,"buyType":1,"storeType":12})");
};

// The server is killed a hundred times while Ann buys things: she has paid for everything she has, and has
// everything she was told about.
TEST_F(KeptWorldTest, PurchasesSurviveACrash) {
    // Neither count starts afresh after a kill: each round goes on with the file that the last one
    // left.
    const int gold = Gold(), before = Stones();
    int answerCount = 0;
    for (int kill = 0; kill < 100; ++kill) {
        int ends[2];
        ASSERT_EQ(pipe(ends), 0);
        const Descriptor answers(ends[0]);
        Descriptor toAnswer(ends[1]);
        const pid_t server = fork();
        if (server == 0) {
            World world(options);
            Connection client(world, Connection::Port::Lobby);
            client.role = ann;
            client.Receive(Greeting());
            client.Next();
            // Writes one byte into the pipe per successful answer, and only once the answer is
            // there. So the parent's count is what Ann has been told.
            do {
                client.out.ready.clear();
                client.Receive(buy);
                client.Next();
            } while (client.out.ready.find(R"({"code":0})") != std::string::npos &&
                     write(toAnswer.Get(), "!", 1) == 1);
            // Reached if a purchase or the write fails. Leaves without running destructors, as the
            // fixture's would delete the folder that the parent still uses.
            _exit(1);
        }
        // Without this, the parent would itself hold the pipe open for writing, and the reading
        // loop after the kill would never come to an end.
        toAnswer.Close();
        char answer;
        // Waits for the first purchase, so that each round has at least one. If the child fails
        // before that, the pipe closes and read returns 0 instead of hanging.
        ASSERT_EQ(read(answers.Get(), &answer, 1), 1);
        ++answerCount;
        // Spreads the kills over the course of a purchase. As 37 and 100 have no common factor,
        // each delay from 0 to 1980 microseconds in steps of 20 occurs once: kill 1 waits 740,
        // kill 3 waits 220.
        usleep(useconds_t(kill * 37 % 100 * 20));
        ::kill(server, SIGKILL);
        // The process must be gone, and its locks on the file with it, before the file is
        // examined. Bytes it wrote before its death are still in the pipe and are counted next.
        waitpid(server, nullptr, 0);
        while (read(answers.Get(), &answer, 1) == 1) ++answerCount;
        const int boughtCount = Stones() - before;
        ASSERT_EQ(Gold(), gold - boughtCount * price);
        ASSERT_GE(boughtCount, answerCount);
        ASSERT_LE(boughtCount, answerCount + 1);   // killed before it sent the response
        // Takes over a purchase that was saved but not reported, so that the tolerance stays at
        // one per round. If 5 were answered and 6 bought, the next round starts from 6.
        answerCount = boughtCount;
    }
    EXPECT_GE(answerCount, 100);
}

// While the file can't be written, requests are refused and everything else goes on.
TEST_F(KeptWorldTest, RequestsFailIfTheyCantBeSaved) {
    const LogCapture log;
    const int gold = Gold();
    World world(options);
    Connection client(world, Connection::Port::Lobby);
    client.role = ann;
    client.Receive(Greeting());
    client.Next();
    const auto buys = [&] {
        client.out.ready.clear();
        client.Receive(buy);
        client.Next();
        world.Update();
        return client.out.ready;
    };
    {
        Database other(options.database);
        const Transaction transaction(other);
        // The open transaction with this change holds SQLite's only write lock until the block
        // ends, so the world's own writes fail. The value itself doesn't matter.
        other.Do("UPDATE roles SET sex = 1");
        // Compares all the output: the refusal is the only thing sent.
        EXPECT_EQ(buys(), ServerProtocol::PackAnswer(1, R"({"code":1})"));
    }
    EXPECT_NE(buys().find(R"({"code":0})"), std::string::npos);
    // One price is missing, not two: the refused purchase cost nothing.
    EXPECT_EQ(Gold(), gold - price);
    EXPECT_FALSE(client.closed);
}

// While this exists, changes fail when they are written to the file, as on a full disk.
struct FullDisk {
    // Beyond the limit, a write raises SIGXFSZ, which would end the process. With the signal
    // ignored, the write fails with an error instead. The limit holds for all regular files of the
    // process. Only the soft limit is lowered, as an ordinary process couldn't raise the hard one
    // again.
    FullDisk() {
        signal(SIGXFSZ, SIG_IGN);
        getrlimit(RLIMIT_FSIZE, &before);
        const rlimit none{0, before.rlim_max};
        setrlimit(RLIMIT_FSIZE, &none);
    }

    ~FullDisk() { setrlimit(RLIMIT_FSIZE, &before); }
    rlimit before{};
};

// Ann stays away from a ranked battle against the computer. That counts as a defeat, even if the disk is full
// or another program is writing to the file at that moment.
TEST_F(KeptWorldTest, AMissedBattleIsLostAndSavedOnceTheFileCanBeWritten) {
    for (const bool isFull : {true, false}) {
        const LogCapture log;
        FakeTime time(1'790'000'000'000);
        World world(options);
        Connection client(world, Connection::Port::Lobby);
        client.role = ann;
        // The second pass opens the file of the first, which already has a defeat in it.
        world.database.Do("DELETE FROM ladder");
        Room& room = *world.rooms.Find(
            world.rooms.Open({.type = RoomType::MatchRank, .instance = 100000003, .master = ann}));
        world.rooms.ChooseHeroes(room);
        world.rooms.Confirm(room, 0);
        time.Pass(11'000);
        world.Update();
        ASSERT_TRUE(room.isInBattle);
        {
            // Declared before the transaction, so that it is destroyed after it, and filled only
            // now, so that the battle could still be prepared normally.
            std::optional<FullDisk> disk;
            Database other(options.database);
            const Transaction transaction(other);
            if (isFull)
                disk.emplace();
            else
                other.Do("UPDATE roles SET sex = 1");
            world.battles.RunFrames(5000);
            AwaitFailedResult(world, log);
            // The battle isn't over for the room until its result has been saved.
            EXPECT_TRUE(room.isInBattle);
        }
        // Until now only real time went by in AwaitFailedResult. After two seconds of made-up
        // time, a single update has to save the result.
        time.Pass(2000);
        world.Update();
        EXPECT_EQ(Count("SELECT count(*) FROM ladder WHERE score < 1000"), 1);
    }
}

// Ann's team wins the final while another program is writing to the file: it still gets the first prize.
// After a restart, the server reports the same result.
TEST_F(KeptWorldTest, ACupResultIsSavedOnceTheFileIsFree) {
    const LogCapture log;
    FakeTime time(1'790'000'000'000);
    World world(options);
    Connection client(world, Connection::Port::Lobby);
    client.role = ann;
    for (int hero = 1001; hero <= 1010; ++hero) Give(world, ann, {GoodsKind::Hero, hero});
    Give(world, ann, {GoodsKind::Diamonds, 0, 5000});
    client.Answer(Id::CreateBattleTeam, R"({"name":"Owls","nameAbbr":"OWL","medal":1})");
    client.Answer(Id::SignCompetition, R"({"battleTeamId":"1","cpId":1,"flag":1})");
    // Goes second by second, so that whatever falls due on the way happens in its order and not
    // all in one update.
    const auto pass = [&](int seconds) {
        for (int i = 0; i < seconds; ++i) {
            time.Pass(1000);
            world.Update();
        }
    };
    // Looks the match up anew at each call, since every round brings another one. The result may
    // be null.
    const auto match = [&] { return world.cups.All().back().Last(1); };
    pass(181);
    // Wins two rounds without fighting, by handing the cup a made-up result. Only the third match,
    // the final, is really played.
    for (int round = 0; round < 2; ++round) {
        ASSERT_TRUE(match() && match()->winner < 0);
        GameMsg::MsgPvpBattleResult result;
        result.WinCamp = std::uint32_t(Room::CampOf(0));
        const Room& room = *world.rooms.Find(match()->room);
        world.cups.End(room, &result);
        world.rooms.Close(room, Rooms::Reason::BATTLE_END);
        pass(41);
    }
    Room& room = *world.rooms.Find(match()->room);
    // Doubled braces are how Format writes single ones; only the room's number and password are
    // filled in.
    client.Answer(
        Id::CpRoom_Enter,
        Format(R"({{"roomId":{0},"password":"{1}","roomsid":"","extention":{{"from":0,"ladderLevel":0}}}})",
               room.id, room.password));
    for (int i = 0; i < 200 && !room.isInBattle; ++i) pass(1);
    ASSERT_TRUE(room.isInBattle);
    const auto place = [&] { return world.cups.All().back().PlaceOf(1); };
    {
        Database other(options.database);
        const Transaction transaction(other);
        other.Do("UPDATE roles SET sex = 1");
        world.battles.EndAll();
        world.battles.RunFrames(100);
        AwaitFailedResult(world, log);
        // A win that isn't saved yet must not show: 0 means no place.
        EXPECT_EQ(place(), 0);
    }
    for (int i = 0; i < 200 && !place(); ++i) pass(1);
    EXPECT_EQ(place(), 1);
    // There is one mail although the result took more than one attempt to save.
    EXPECT_EQ(Count("SELECT count(*) FROM mails WHERE title = 'Told.Mail.Cup'"), 1);

    // Knows only what is in the file, while the old world still has everything in memory. Both
    // must give the same answers below.
    World newWorld(options);
    Connection newClient(newWorld, Connection::Port::Lobby);
    newClient.role = ann;
    client.closed = false;   // still connected, though it has been silent for long
    const struct {
        int id;
        const char *request, *part;
    } pages[] = {
        {Id::QueryCpRecords, R"({"battleTeamId":"1","offset":0,"count":20})", R"("rank":1)"},
        {Id::QueryCpVersuses, R"({"battleTeamId":"1","cpId":1})", R"("winTeamId":"1","battleRecordId":"1")"},
        {Id::QueryCpVersusList, R"({"cpId":1,"lookTopStep":8})", R"({"flag":4,"teamId":"1","score":1)"},
        {Id::QueryBattleteamRaceRanks, "{}", R"("list":[{"battleTeamId":"1","name":"Owls")"},
        {Id::QueryMyBattleTeamMember, "{}", R"("totalTimes":1,"winTimes":1)"}};
    for (const auto& [id, request, part] : pages) {
        const std::string answer = newClient.Answer(id, request);
        EXPECT_EQ(answer, client.Answer(id, request));
        // Without this, two equal error messages would pass as well.
        EXPECT_NE(answer.find(part), answer.npos) << answer;
    }
    EXPECT_EQ(newWorld.cups.All().back().id, 2);
}

// The server is stopped after the sign-up, during a match, and between two matches.
TEST_F(KeptWorldTest, ACupContinuesAfterAServerRestart) {
    FakeTime time(1'790'000'000'000);
    // The lambdas refer to the optional and so outlive a restart. Pointers to rooms and matches
    // don't, and must be looked up again.
    std::optional<World> world(std::in_place, options);
    const auto restart = [&] {
        // Destroys the world before the hour passes, so that no server is running in that time.
        world.reset();
        time.Pass(3'600'000);
        world.emplace(options);
    };
    const auto pass = [&](int seconds) {
        for (int i = 0; i < seconds; ++i) {
            time.Pass(1000);
            world->Update();
        }
    };
    const auto match = [&] { return world->cups.All().back().Last(1); };
    {
        // The connection belongs to this world, so the block ends it before the restart.
        Connection client(*world, Connection::Port::Lobby);
        client.role = ann;
        for (int hero = 1001; hero <= 1010; ++hero) Give(*world, ann, {GoodsKind::Hero, hero});
        Give(*world, ann, {GoodsKind::Diamonds, 0, 5000});
        client.Answer(Id::CreateBattleTeam, R"({"name":"Owls","nameAbbr":"OWL","medal":1})");
        client.Answer(Id::SignCompetition, R"({"battleTeamId":"1","cpId":1,"flag":1})");
        pass(100);
    }
    restart();
    // Together with the 100 seconds before the restart this makes 270, more than the sign-up's
    // 180. There is still no match, so the wait has begun again; it ends within the next 20
    // seconds.
    pass(170);   // three minutes again
    EXPECT_FALSE(match());
    pass(20);
    ASSERT_TRUE(match());

    restart();
    pass(1);
    const Room* const room = world->rooms.Find(match()->room);
    ASSERT_TRUE(room);
    // The interrupted match is given a room that waits for its players once more.
    EXPECT_TRUE(room->IsGathering());
    GameMsg::MsgPvpBattleResult result;
    result.WinCamp = std::uint32_t(Room::CampOf(0));
    world->cups.End(*room, &result);
    world->rooms.Close(*room, Rooms::Reason::BATTLE_END);
    pass(1);

    restart();
    EXPECT_EQ(match()->winner, 0);
    pass(41);
    EXPECT_EQ(match()->step, 4);
    // The restarts continued the same cup and didn't add others.
    EXPECT_EQ(Count("SELECT count(*) FROM cups"), 1);
}

// The file survives an older server, and a second one that finds its ports taken.
TEST_F(KeptWorldTest, OlderOrSecondServersLeaveTheFileAlone) {
    const Server server;
    // Marks the file as that of a far newer server, which Database refuses to open.
    Database(options.database).Do("PRAGMA user_version = 1000");
    Options second = options;
    EXPECT_THROW(Server{second}, DatabaseError);
    second.loginPort = server.LoginPort();
    // The file would still cause a DatabaseError. That the taken port is reported instead shows
    // that the listeners are opened before the file is touched.
    EXPECT_THROW(Server{second}, std::system_error);
}

// Compares in both directions: each statement of the database is cut out of the description, and
// nothing may be left over. Comments and white space don't count. The path is relative, so the
// test must run in the folder that contains devserver.
TEST(DevServerDatabase, IsAsDatabaseSqlDescribesIt) {
    const Regex ignored(R"(--[^\n]*|\s+)");
    std::string described = ignored.Replace(ReadFile("devserver/database.sql").value(), "");
    Database database(":memory:");
    for (Rows part = database.Query("SELECT sql FROM sqlite_schema WHERE name NOT LIKE 'sqlite%'");
         part.Next();) {
        // SQLite stores statements without their semicolon. Adding it prevents a match with the
        // mere beginning of a longer statement.
        const std::string sql = ignored.Replace(part.Text(0), "") + ";";
        const std::size_t place = described.find(sql);
        EXPECT_NE(place, described.npos) << "database.sql lacks " << part.Text(0);
        if (place != described.npos) described.erase(place, sql.size());
    }
    EXPECT_EQ(described, "");   // what the database lacks
}

TEST(DevServerPorts, OneBadClientDoesntAffectTheOthers) {
    const LogCapture log;
    Server server;
    std::string enter;
    server.Do([&](World& world) {
        world.accounts.Register("ann", "secret");
        const Role ann = world.accounts.RoleOf("ann");
        world.database.Do("UPDATE roles SET name = 'Ann'");
        enter = EntryRequest(ann, world.accounts.IssueToken(ann)).SerializeToBytes();
    });
    const Caller ann(server.LobbyPort());
    ann.Send(Greeting() + Asked(Id::EnterEnter, enter));
    ASSERT_NE(ann.ReceiveUntil(R"("name":"Ann")"), "");

    // Ann has more to read than fits into one request.
    const std::string text(15'000, 'x');
    for (const int type : {7, 8})
        ann.Send(Asked(Id::UserSaveSettionInfo, Format(R"({{"type":{0},"data":"{1}"}})", type, text)));
    const std::string request =
        Asked(Id::UserQuerySettingInfo, R"({"setting":[{"type":7,"version":0},{"type":8,"version":0}]})");
    ann.Send(request);
    EXPECT_GT(ann.ReceiveUntil(text + R"("}]})").size(), 30'000u);

    // Silent strangers make room for others.
    std::vector<std::unique_ptr<Caller>> silent;
    // The server keeps at most 200 clients per network that haven't logged in. For each further
    // one it drops a client without requests that has been silent longest, so the first has to go.
    for (int i = 0; i < 300; ++i) silent.push_back(std::make_unique<Caller>(server.LoginPort()));
    EXPECT_EQ(silent.front()->ReceiveUntil("?"), "");
    silent.back()->Send(Greeting());
    EXPECT_NE(silent.back()->ReceiveUntil(R"("code":200)"), "");

    // Ann sends requests but reads nothing for a while: no responses pile up, and all of them arrive later.
    std::string requests;
    // The responses come to 9 million bytes, more than the 8 MiB at which the server drops a
    // client. It gets by because it takes no more requests while 256 KiB are unsent, after about
    // nine responses.
    for (int i = 0; i < 300; ++i) requests += request;
    ann.Send(requests + Asked(Id::UserSaveSettionInfo, R"({"type":9,"data":"the last one"})"));
    usleep(1'000'000);
    server.Do([](World& world) {
        // The last request is still waiting behind the others.
        EXPECT_FALSE(world.database.Query("SELECT 1 FROM settings WHERE type = 9").Next());
    });
    EXPECT_NE(ann.ReceiveUntil("the last one"), "");
    silent.back()->Send(Asked(Id::QueuePosition, "{}"));
    EXPECT_NE(silent.back()->ReceiveUntil(R"("code":1)"), "");
}

TEST(DevServerPorts, ClientsThatHaveLeftTakeNobodysPlace) {
    Server server;
    const Caller ann(server.LoginPort());
    // The task occupies the server's thread, so nobody is accepted until all 300 have connected
    // and left again.
    server.Do([&](World&) {   // before the server sees them
        for (int i = 0; i < 300; ++i) Caller(server.LoginPort());
    });
    // A turn runs one task at most and accepts up to 100 clients per port, so five tasks are
    // enough for all 300. Ann, silent for longest, would be the first to go if those who left were
    // counted.
    for (int turn = 0; turn < 5; ++turn) server.Do([](World&) {});
    ann.Send(Greeting());
    EXPECT_NE(ann.ReceiveUntil(R"("code":200)"), "");
}

// A VPN that carries 1280 bytes at once has 1220 for what is sent.
TEST(DevServerPorts, ClientsAreReachedThroughNarrowLines) {
    Server server;
    const Caller client(server.LobbyPort());
    int maxSegment = 0;
    socklen_t size = sizeof maxSegment;
    // The handshake has told the client's socket of the server's limit. 1220 is 1280 less 40 bytes
    // for an IPv6 header and 20 for TCP's.
    getsockopt(client.Socket(), IPPROTO_TCP, TCP_MAXSEG, &maxSegment, &size);
    EXPECT_LE(maxSegment, 1220);
}

TEST(DevServerPorts, OnlyPingsAreAnswered) {
    Server server;
    const Caller client(server.LoginPort(), SOCK_DGRAM);
    // The length is given because the string has a zero byte in it, where it would otherwise end.
    const std::string body = "\x08\5\x10\1", ping = std::string("\x08\0\xC5\x5D", 4) + body;
    client.Send(ping);
    const std::string answer = client.ReceiveUntil(body);
    ASSERT_NE(answer, "");
    // The server's own answer ends with its mark and is ignored, or two servers could answer each
    // other forever. Of the four packets sent, just the two pings get a reply, and the poll at the
    // end finds nothing more.
    client.Send(answer);
    client.Send("something else");
    client.Send(ping);
    EXPECT_EQ(client.ReceiveUntil(body), answer);
    pollfd event{client.Socket(), POLLIN, 0};
    EXPECT_EQ(poll(&event, 1, 50), 0);
}
}   // namespace
