/*
 * Runs the ping command as a child process, passes its output on line by line, and extracts the
 * number and delay from a reply. Run blocks the calling thread and calls `read` on it. The output
 * comes through a pipe, whose end is also the sign that the command has finished; once started,
 * the command is waited for before Run returns.
 */
#include "net/ping/system_ping.h"
#include "base/descriptor.h"
#include "base/numbers.h"
#include "base/regex.h"
#include <csignal>
#include <fcntl.h>
#include <poll.h>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

std::optional<SystemPing::Reply> SystemPing::ReadReply(const std::string& line) {
    // The delay's fraction is left out: "time=23.4 ms" gives 23.
    static const Regex answer(R"(: icmp_seq=(\d+) ttl=\d+ time=(\d+))");
    const auto found = answer.Matches(line);
    if (found.empty()) return {};
    return Reply{ParseNumber<int>(*found[0].groups[1]).value_or(0),
                 ParseNumber<int>(*found[0].groups[2]).value_or(0)};
}

void SystemPing::Run(const std::vector<std::string>& arguments, const std::atomic<bool>& isEnding,
                     const std::function<void(const std::string& line)>& read) {
    int ends[2];
    // Close-on-exec keeps other child processes from inheriting the pipe; a copy of its writing
    // end there would hold the output open. The duplicate made for the command's stdout doesn't
    // have the flag.
    if (pipe2(ends, O_CLOEXEC) != 0) return;
    const Descriptor output(ends[0]);
    Descriptor commandsEnd(ends[1]);
    posix_spawn_file_actions_t files;
    posix_spawn_file_actions_init(&files);
    posix_spawn_file_actions_adddup2(&files, commandsEnd.Get(), STDOUT_FILENO);
    // `env` sets the language for this command alone, not for the whole client.
    std::vector<const char*> words{"env", "LC_ALL=C", "ping"};   // its output is read in English
    for (const std::string& argument : arguments) words.push_back(argument.c_str());
    words.push_back(nullptr);
    pid_t command = 0;
    const int errorCode =
        posix_spawnp(&command, words[0], &files, nullptr, const_cast<char* const*>(words.data()), environ);
    posix_spawn_file_actions_destroy(&files);
    commandsEnd.Close();   // only the command still has it, so that the output ends with the command
    if (errorCode) return;
    std::string text;
    for (pollfd wait{output.Get(), POLLIN, 0}; !isEnding;) {
        constexpr int checkIntervalMs = 100;   // between checks of `isEnding`
        // Only a timeout goes round again. When the writing end is closed, poll returns too, and
        // read then gives 0, which ends the loop.
        if (poll(&wait, 1, checkIntervalMs) == 0) continue;
        char bytes[1024];
        const ssize_t count = ::read(output.Get(), bytes, sizeof bytes);
        if (count <= 0) break;
        text.append(bytes, count);
        // One read may bring several lines or part of one; the unfinished rest waits in `text` for
        // the next.
        for (std::size_t end; (end = text.find('\n')) != text.npos; text.erase(0, end + 1))
            read(text.substr(0, end));
    }
    // The process id stays taken until waitpid collects the command, so the signal can't reach
    // another process even if the command has already ended.
    kill(command, SIGKILL);
    waitpid(command, nullptr, 0);
}
