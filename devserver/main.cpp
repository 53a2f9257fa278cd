#include "base/numbers.h"
#include "devserver/server.h"
#include <csignal>
#include <cstdio>
#include <map>

namespace {
constexpr const char* usage = R"(run_devserver [OPTION VALUE ...]
A login server and a lobby on this machine, until it is interrupted. Players register in the client.
  --database FILE     where accounts and roles are kept (in memory)
  --address ADDRESS   (127.0.0.1)
  --login-port PORT   (7001; 0: any free one)
  --lobby-port PORT   (7002)
  --queue SECONDS     that each player in the queue takes (0)
)";

DevServer::Options Read(std::span<char* const> arguments) {
    DevServer::Options options{.loginPort = 7001, .lobbyPort = 7002};
    const auto number = [](int& value) {
        return [&](std::string_view text) {
            const auto given = parseNumber<int>(text);
            if (!given || *given < 0) throw std::invalid_argument("'" + std::string(text) + "' is no number");
            value = *given;
        };
    };
    int queue = 0;
    const std::map<std::string_view, std::function<void(std::string_view)>> known{
        {"--database", [&](std::string_view text) { options.database = text; }},
        {"--address", [&](std::string_view text) { options.address = text; }},
        {"--login-port", number(options.loginPort)},
        {"--lobby-port", number(options.lobbyPort)},
        {"--queue", number(queue)},
    };
    for (std::size_t i = 0; i < arguments.size(); i += 2) {
        const auto option = known.find(arguments[i]);
        if (option == known.end()) throw std::invalid_argument("unknown option " + std::string(arguments[i]));
        if (i + 1 == arguments.size())
            throw std::invalid_argument(std::string(arguments[i]) + " needs a value");
        option->second(arguments[i + 1]);
    }
    options.queueRate = float(queue);
    return options;
}
}   // namespace

int main(int count, char** arguments) {
    sigset_t ends;
    sigemptyset(&ends);
    sigaddset(&ends, SIGINT);
    sigaddset(&ends, SIGTERM);
    pthread_sigmask(SIG_BLOCK, &ends, nullptr);   // also in the server's thread
    try {
        const DevServer::Server server(Read({arguments + 1, std::size_t(count - 1)}));
        std::printf("login server on port %d, lobby on port %d\n", server.LoginPort(), server.LobbyPort());
        std::fflush(stdout);
        int signal = 0;
        sigwait(&ends, &signal);
        return 0;
    } catch (const std::invalid_argument& error) {
        std::fprintf(stderr, "%s\n%s", error.what(), usage);
        return 2;
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return 1;
    }
}
