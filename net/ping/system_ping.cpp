#include "net/ping/system_ping.h"
#include "base/numbers.h"
#include "base/regex.h"
#include <csignal>
#include <fcntl.h>
#include <poll.h>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

std::optional<SystemPing::Reply> SystemPing::ReadReply(const std::string& line) {
    static const Regex answer(R"(: icmp_seq=(\d+) ttl=\d+ time=(\d+))");
    const auto found = answer.Matches(line);
    if (found.empty()) return {};
    return Reply{parseNumber<int>(*found[0].groups[1]).value_or(0),
                 parseNumber<int>(*found[0].groups[2]).value_or(0)};
}

void SystemPing::Run(const std::vector<std::string>& arguments, const std::atomic<bool>& isEnding,
                     const std::function<void(const std::string& line)>& read) {
    int out[2];
    if (pipe2(out, O_CLOEXEC) != 0) return;
    posix_spawn_file_actions_t files;
    posix_spawn_file_actions_init(&files);
    posix_spawn_file_actions_adddup2(&files, out[1], STDOUT_FILENO);
    std::vector<const char*> words{"ping"};
    for (const std::string& argument : arguments) words.push_back(argument.c_str());
    words.push_back(nullptr);
    pid_t command = 0;
    const int errorCode =
        posix_spawnp(&command, "ping", &files, nullptr, const_cast<char* const*>(words.data()), environ);
    posix_spawn_file_actions_destroy(&files);
    close(out[1]);
    if (errorCode) {
        close(out[0]);
        return;
    }
    std::string text;
    for (pollfd wait{out[0], POLLIN, 0}; !isEnding;) {
        constexpr int checkIntervalMs = 100;   // between checks of `isEnding`
        if (poll(&wait, 1, checkIntervalMs) == 0) continue;
        char bytes[1024];
        const ssize_t count = ::read(out[0], bytes, sizeof bytes);
        if (count <= 0) break;
        text.append(bytes, count);
        for (std::size_t end; (end = text.find('\n')) != text.npos; text.erase(0, end + 1))
            read(text.substr(0, end));
    }
    kill(command, SIGKILL);
    waitpid(command, nullptr, 0);
    close(out[0]);
}
