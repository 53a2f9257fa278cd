/*
 * Checks that errors can't flood or forge the log, first with ErrorLog alone and then with a whole
 * server. The first tests capture the written lines, and two of them move a fake clock by hand, so
 * that the exact lines can be foretold. The last one runs a server on real time, sends nonsense
 * from three loopback addresses and reads the log file once the server has ended.
 */
#include "base/files.h"
#include "base/game_logging.h"
#include "base/log.h"
#include "base/system_time.h"
#include "base/text.h"
#include "devserver/server.h"
#include "devserver/test_caller.h"
#include "devserver/test_lobby.h"
#include "protocol/messages/entry.h"
#include <filesystem>
#include <gtest/gtest.h>

namespace {
using namespace DevServer;
using namespace std::literals;
namespace Id = GameMsg::ELobbyMsgProto;
using Lines = std::vector<std::string>;

TEST(ErrorLog, WritesLessTheLongerErrorsGoOn) {
    const LogCapture log;
    FakeTime time;
    ErrorLog errors;
    for (int i = 0; i < 200'000; ++i) {
        errors.Add("ann", "Ann is wrong");
        if (i == 500) errors.Add("bob", "Bob is wrong");
        errors.Update();
        time.Pass(1);
    }
    // The first error is written at once. The next line comes after 1000 ms and stands for the
    // errors at 1 to 1000; then the pause doubles to 2000, 4000 and so on, but 64,000 is cut to
    // 60,000. The eighth such line is due at 183,000 ms and a ninth would be at 243,000, after the
    // end. Bob's only error is written at once, so no line with a count follows.
    Lines expected{"Ann is wrong", "Bob is wrong"};
    for (const int count : {1000, 2000, 4000, 8000, 16'000, 32'000, 60'000, 60'000})
        expected.push_back(Format("Ann is wrong (the last of {0} errors)", count));
    EXPECT_EQ(log.Lines(), expected);
}

TEST(ErrorLog, CountsErrorsOfManyCausesTogether) {
    const LogCapture log;
    FakeTime time;
    ErrorLog errors;
    for (int i = 0; i < 1000; ++i) errors.Add(std::to_string(i), Format("{0} is wrong", i));
    time.Pass(1000);
    errors.Update();
    const Lines lines = log.Lines();
    ASSERT_EQ(lines.size(), 21u);
    EXPECT_EQ(lines.back(), "999 is wrong (the last of 980 errors)");
}

TEST(ErrorLog, ErrorsCantLookLikeOtherLines) {
    const LogCapture log;
    ErrorLog errors;
    errors.Add("eve", "no name: \x1B[2J\n2026-12-28 12:00:00.000 E Ann is wrong" + std::string(10'000, 'x'));
    const std::string line = log.Lines().at(0);
    EXPECT_EQ(line.substr(0, 60), "no name: ?[2J?2026-12-28 12:00:00.000 E Ann is wrongxxxxxxxx");
    EXPECT_EQ(line.size(), 300u);
}

// Strangers from three addresses send nonsense on hundreds of connections, while Ann plays.
TEST(ServerLogThreads, StrangersCantFillTheLog) {
    // The process id keeps test runs at the same time out of each other's folders.
    const std::string folder =
        Format("{0}/server_log{1}", std::filesystem::temp_directory_path().string(), getpid());
    GameLogging::Init(
        {.readFile = [](const std::string&) { return "<log><file name='log'/></log>"; }, .folder = folder});
    const auto begin = std::chrono::steady_clock::now();
    Role role = 0;
    std::string token;
    {
        // This block ends the server before the log is closed and read.
        Server server;
        server.Do([&](World& world) {
            world.accounts.Register("ann", "secret");
            role = world.accounts.RoleOf("ann");
            world.database.Do("UPDATE roles SET name = 'Ann'");
            token = world.accounts.IssueToken(role);
        });
        for (int i = 0; i < 300; ++i)
            for (const char* const from : {"127.0.0.2", "127.0.0.3", "127.0.0.4"})
                Caller(i % 2 ? server.LoginPort() : server.LobbyPort(), SOCK_STREAM, from)
                    .Send("GET / HTTP/1.1\r\n\r\n");
        const Caller ann(server.LobbyPort());
        ann.Send(Greeting() + Asked(Id::EnterEnter, EntryRequest(role, token).SerializeToBytes()));
        ASSERT_NE(ann.ReceiveUntil(R"("name":"Ann")"), "");
        // Puts the token where a flag belongs, so the request can't be read. The log must name the
        // player and the message, but not contain the token.
        ann.Send(Asked(Id::EnterEnter, Format(R"({{"roleId":"","token":"","isReConnect":"{0}"}})", token)));
        ASSERT_NE(ann.ReceiveUntil(R"({"code":1})"), "");
    }
    GameLogging::Close();
    const auto seconds = (std::chrono::steady_clock::now() - begin) / 1s;
    const std::string text = ReadFile(folder + "/log").value_or("");
    std::filesystem::remove_all(folder);
    const auto count = [&, lines = Split(text, "\n")](std::string_view part) {
        return std::ranges::count_if(lines,
                                     [&](const std::string& line) { return line.find(part) != line.npos; });
    };
    for (const char* const from : {"127.0.0.2", "127.0.0.3", "127.0.0.4"}) {
        EXPECT_GE(count(Format("Disconnecting {0}: ", from)), 1) << text;
        // One line at once and then at most one a second for each address, however many
        // connections it opens.
        EXPECT_LE(count(from), 1 + seconds) << text;
    }
    EXPECT_EQ(count(Format("Can't read EnterEnter->id:2302 of player {0} at 127.0.0.1", role)), 1) << text;
    EXPECT_EQ(count(token), 0);
}
}   // namespace
