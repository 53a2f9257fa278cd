/*
 * Checks what surrounds a connection: how answers are written, accounts and their tokens, limits
 * on guessing and registering, the login queue, crowds from one address and requests that come
 * before the login. The tests call the server's classes directly instead of going through a
 * network. Where a limit depends on time, FakeTime is moved by hand, so hours pass at once and the
 * results don't depend on the machine.
 */
#include "base/fake_zone.h"
#include "base/files.h"
#include "base/fuzz.h"
#include "base/log.h"
#include "base/system_time.h"
#include "devserver/calendar.h"
#include "devserver/connection.h"
#include "devserver/digests.h"
#include "devserver/test_lobby.h"
#include "protocol/messages/entry.h"
#include "protocol/messages/login.h"
#include "protocol/server_style.h"
#include <filesystem>
#include <gtest/gtest.h>
#include <list>

namespace {
using namespace DevServer;
using namespace std::literals;

TEST(DevServer, OmitsEmptyFields) {
    GameMsg::GateQueryEnterResponse answer;
    EXPECT_EQ(SerializeAsServer(answer), R"({"code":0})");
    // An empty list is left out, whereas an empty string is written once its Has flag is set,
    // except in brief style. The code is written even if it is 0.
    answer.HasVersion = true;
    answer.Port.push_back(5);
    EXPECT_EQ(SerializeAsServer(answer), R"({"code":0,"port":[5],"version":""})");
    {
        const GameMsg::ScopedServerStyle brief(GameMsg::ServerStyle::Brief);
        EXPECT_EQ(SerializeAsServer(answer), R"({"code":0,"port":[5]})");
    }

    GameMsg::EnterEnterResponse refusal;
    EXPECT_EQ(SerializeAsServer(refusal), R"({"code":0,"res":{"created":0}})");
    // With this error code the empty res disappears, and a structure with one field set is written
    // in full, including its zero hms.
    refusal.Code = 1009;
    refusal.FrozenTime.Ymd = 180512;
    EXPECT_EQ(SerializeAsServer(refusal), R"({"code":1009,"frozenTime":{"ymd":180512,"hms":0}})");
}

TEST(DevServer, TokensExpireAndBelongToOneRole) {
    FakeTime time(1'000'000);
    Database database(":memory:");
    Accounts accounts(database);
    EXPECT_TRUE(accounts.Register("ann", "secret"));
    EXPECT_FALSE(accounts.Register("ann", "other"));
    // The quote has to reach the database as part of the name. Pasted into the statement, it would
    // end the string there and turn the rest into a comment, and ann would be found.
    EXPECT_FALSE(accounts.PasswordOf("ann' --"));

    const Role role = accounts.RoleOf("ann");
    const std::string id = std::to_string(role), token = accounts.IssueToken(role);
    EXPECT_EQ(accounts.CheckToken(id, token), role);
    EXPECT_FALSE(accounts.CheckToken(id, "guess"));
    EXPECT_FALSE(accounts.CheckToken(std::to_string(role + 1), token));
    EXPECT_FALSE(Accounts(database).IsNew(role));   // the token was issued before that server's start
    EXPECT_FALSE(Accounts(database, false, 1).CheckToken(id, token)) << "the server has been updated";
    constexpr std::int64_t hour = 60 * 60'000;
    // A token lasts between 23 and 25 hours after its last extension. This one still works 46
    // hours after it was issued, thanks to the extension after 23, but not after 48. The check at
    // 46 hours must not extend it, or the last one would succeed.
    time.Pass(23 * hour);
    accounts.ExtendToken(role);
    time.Pass(23 * hour);
    EXPECT_TRUE(accounts.CheckToken(id, token));
    time.Pass(2 * hour);
    EXPECT_FALSE(accounts.CheckToken(id, token));
    const std::string next = accounts.IssueToken(role);
    EXPECT_NE(next, token);
    // Neither secret may be readable in the database: the first condition looks for the token
    // within the salt and both digests, the second for the password within the account's digest.
    Rows leaks = database.Query("SELECT count(*) FROM accounts, tokens WHERE salt || accounts.digest || "
                                "tokens.digest LIKE '%' || ? || '%' OR accounts.digest LIKE '%secret%'",
                                token);
    ASSERT_TRUE(leaks.Next());
    EXPECT_EQ(leaks.Number(0), 0);

    EXPECT_TRUE(accounts.CheckToken(id, next));
    EXPECT_TRUE(accounts.SetPassword("ann", "new"));
    EXPECT_FALSE(accounts.CheckToken(id, next)) << "whoever knew the old password may have it";
}

TEST(DevServer, HostsTellPlayersApartWhoseNamesLookAlike) {
    Database database(":memory:");
    Accounts accounts(database);
    for (const auto& [account, name] :
         {std::pair("bill", "Bill"), {"eve\x1B[2J", "BiIl"}, {"dan", "1001"}, {"new", ""}}) {
        accounts.Register(account, "secret");
        // nullif stores NULL for the empty name, the case for which Describe needs words of its
        // own.
        database.Do("UPDATE roles SET name = nullif(?, '') WHERE id = ?", name, accounts.RoleOf(account));
    }
    // Numbers start at 1001, in the order of registration. Dan's name equals Bill's number, and a
    // search by name has to find dan. The escape character in eve's account comes out as a
    // question mark, so that it can't control a terminal.
    static constexpr struct {
        const char* name;
        int number;
        const char* found;
    } cases[] = {{"Bill", 0, "Bill (player 1001, account bill)"},
                 {"BiIl", 0, "BiIl (player 1002, account eve?[2J)"},
                 {"1001", 0, "1001 (player 1003, account dan)"},
                 {"", 1001, "Bill (player 1001, account bill)"},
                 {"", 1004, "Somebody without a name (player 1004, account new)"}};
    for (const auto& [name, number, found] : cases) {
        const auto player = accounts.Find(name, number);
        ASSERT_TRUE(player) << found;
        EXPECT_EQ(accounts.Describe(*player), found);
    }
    // The account bill exists, but its player is called Bill, and only that name counts here.
    EXPECT_FALSE(accounts.Find("bill", 0));
    EXPECT_FALSE(accounts.Find("", 1005));
}

TEST(DevServer, GuessingPasswordsIsThrottled) {
    FakeTime time;
    Passwords passwords;
    const auto guess = [&](const char* account, int times) {
        for (int i = 0; i < times; ++i) passwords.NoteFailure(account, "far away");
    };
    // Four failures have no effect yet. Seven close the account for a moment, even to an address
    // that had no part in them, and two seconds later it is open again.
    guess("ann", 4);
    EXPECT_TRUE(passwords.MayTry("ann", "here"));
    guess("ann", 3);
    EXPECT_FALSE(passwords.MayTry("ann", "here"));
    EXPECT_TRUE(passwords.MayTry("bob", "far away"));
    time.Pass(2000);
    EXPECT_TRUE(passwords.MayTry("ann", "here"));
    // With these and the next one, 38 failures have come from far away, yet an account without
    // failures stays open to that address.
    guess("bob", 30);
    guess("ann", 1);
    EXPECT_FALSE(passwords.MayTry("bob", "far away"));
    EXPECT_TRUE(passwords.MayTry("eve", "far away"));   // eve lives there, too
    time.Pass(2000);
    EXPECT_TRUE(passwords.MayTry("ann", "here"));   // the account isn't closed

    // Somebody who tries to get into the account from several places lets its owner go first, wherever they
    // are.
    guess("ann", 1);
    // Ann's failures all came from far away, so that place has to wait longer than one without
    // failures.
    time.Pass(2000);
    EXPECT_TRUE(passwords.MayTry("ann", "here"));
    EXPECT_FALSE(passwords.MayTry("ann", "far away"));
}

TEST(DevServer, AStrangerCantFillTheDiskWithAccounts) {
    FakeTime time;
    Passwords passwords;
    int accountCount = 0;
    // The inner loop registers until it is refused, so NoteRegistered has to use up what
    // MayRegister grants, or the loop wouldn't end.
    for (int second = 0; second < 3600; ++second, time.Pass(1000))
        for (; passwords.MayRegister("a stranger's"); ++accountCount)
            passwords.NoteRegistered("a stranger's");
    EXPECT_NEAR(accountCount, 80, 5);
    EXPECT_TRUE(passwords.MayRegister("ann's"));
}

TEST(DevServer, PasswordDigestsAreNeverMixedUp) {
    World world({});
    const Connection client(world, Connection::Port::Login);
    const auto make = [&](const char* password) {
        std::optional<Passwords::Digest> digest;
        while (!(digest = world.passwords.ComputeDigest(client, password))) std::this_thread::yield();
        return *digest;
    };
    // This digest is now being computed, and nobody fetches it. The next request of the same
    // connection must not receive it as its own, or an account would get the digest of another
    // password.
    EXPECT_FALSE(world.passwords.ComputeDigest(client, "first"));   // somebody else took the name first
    const Passwords::Digest second = make("second");
    EXPECT_EQ(second.text, PasswordDigest("second", second.salt));
}

TEST(DevServer, LeavingTheQueueFreesThePlace) {
    FakeTime time;
    World world({});
    Queue queue(1, 0);
    Connection ann(world, Connection::Port::Login), bob(world, Connection::Port::Login),
        eve(world, Connection::Port::Login);
    // Entering again doesn't take another place: after a thousand calls eve still counts once, so
    // bob is third, and second when she leaves.
    for (int i = 0; i < 1000; ++i) queue.Enter(eve, "eve");
    queue.Enter(ann, "ann");
    EXPECT_EQ(queue.Order(queue.Enter(bob, "bob")), 3);
    queue.Leave(eve);
    EXPECT_EQ(queue.Order(*queue.Find(bob)), 2);
}

// Ann comes from the network of somebody who has a crowd of accounts.
TEST(DevServer, OneHouseholdCantFillTheLobby) {
    World world({});
    // A list, because enter returns references that have to stay valid while more clients are
    // added.
    std::list<Connection> clients;
    const auto enter = [&](const std::string& name) -> const Connection& {
        const Role role = world.accounts.RoleOf(name);
        world.database.Do("UPDATE roles SET name = ? WHERE id = ?", name, role);
        Connection& client = clients.emplace_back(world, Connection::Port::Lobby, "a household");
        LobbyServicesTest::Ask(client, EntryRequest(role, world.accounts.IssueToken(role)));
        EXPECT_EQ(client.role, role);
        return client;
    };
    std::vector<std::string> crowd;
    for (int i = 0; i < 70; ++i) crowd.push_back(std::to_string(i));
    // The digests may stay empty, since these people enter with tokens instead of passwords.
    for (const std::string& name : crowd) world.accounts.Register(name, Passwords::Digest{});
    for (const std::string& name : crowd) enter(name);
    world.accounts.Register("ann", Passwords::Digest{});
    // There are 70 + 2 + 69 = 141 connections in the end, of which 64 stay open. These two have to
    // be among them, although 69 others come after them.
    const Connection &newest = enter("ann"), &first = enter(crowd[0]);
    for (const std::string& name : crowd)
        if (name != crowd[0]) enter(name);   // includes those that had to leave
    EXPECT_FALSE(newest.closed || first.closed);
    EXPECT_EQ(std::ranges::count(clients, false, &Connection::closed), 64);
}

// A change would disconnect everybody.
TEST(DevServer, HalfHourTimeZonesStayTheSame) {
    // In this notation the sign counts westwards: IRS-4:30 is four and a half hours ahead of UTC.
    // Such an offset has to be turned into whole hours in the same way at any moment, so half a
    // second must make no difference.
    FakeTime time(1'790'000'000'000);
    for (const char* const zone : {"IRS-4:30", "MMT-6:30", "ACS-10:30", "NST3:30"}) {
        const FakeZone fakeZone(zone);
        const int hours = LocalUtcOffsetHours();
        time.Pass(500);
        EXPECT_EQ(LocalUtcOffsetHours(), hours) << zone;
        time.Pass(500);
    }
}

TEST(DevServer, RefusesRequestsBeforeLogin) {
    const LogCapture log;
    World world({});
    Connection connection(world, Connection::Port::Lobby);
    EXPECT_EQ(connection.Answer(2253, "{}"), R"({"code":1})");
    EXPECT_EQ(connection.Answer(
                  2302, R"({"roleId":"1001","token":"","isReConnect":0,"ua":"","netMode":"","os":""})"),
              R"({"code":3001})");
    EXPECT_EQ(connection.Answer(2302, "no JSON"), R"({"code":1})");
    // The sv suffix keeps the zero bytes; a plain C string would end after the first byte.
    connection.Receive("\4\0\0\2{}"sv);   // too early, before the handshake
    connection.Next();
    EXPECT_TRUE(connection.closed);
}
}   // namespace
