#include "base/program.h"
#include "devserver/server.h"
#include <csignal>
#include <cstdio>

namespace {
constexpr const char* usage = R"(run_devserver [OPTION VALUE ...]
A login server and a lobby on this machine, until it is interrupted. Players register in the client.
  --database FILE     where accounts and roles are kept (in memory)
  --address ADDRESS   (127.0.0.1)
  --login-port PORT   (7001; 0: any free one)
  --lobby-port PORT   (7002)
  --battle-port PORT  (7003)
  --voice-port PORT   (7004)
  --watch-port PORT   (7005)
  --queue SECONDS     that each player in the queue takes (0)
  --storage ADDRESS   of a web server that takes and shows players' photos (none)
)";

int Run(const DevServer::Options& options) {
    sigset_t ends;
    sigemptyset(&ends);
    sigaddset(&ends, SIGINT);
    sigaddset(&ends, SIGTERM);
    pthread_sigmask(SIG_BLOCK, &ends, nullptr);   // also in the server's thread
    const DevServer::Server server(options);
    std::printf("login server on port %d, lobby on port %d\n", server.LoginPort(), server.LobbyPort());
    std::fflush(stdout);
    int signal = 0;
    sigwait(&ends, &signal);
    return 0;
}
}   // namespace

int main(int count, char** arguments) {
    DevServer::Options options{
        .loginPort = 7001, .lobbyPort = 7002, .battlePort = 7003, .voicePort = 7004, .watchPort = 7005,
        .beginners = true};
    int queue = 0;
    return RunProgram(count, arguments, usage,
                      {{"--database", options.database},
                       {"--address", options.address},
                       {"--login-port", options.loginPort},
                       {"--lobby-port", options.lobbyPort},
                       {"--battle-port", options.battlePort},
                       {"--voice-port", options.voicePort},
                       {"--watch-port", options.watchPort},
                       {"--queue", queue},
                       {"--storage", options.storage}},
                      [&] {
                          options.queueRate = float(queue);
                          return Run(options);
                      });
}
