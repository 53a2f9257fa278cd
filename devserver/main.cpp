/*
 * Fills the options from the command line and then does one of two things: it edits an account in
 * the database and exits, or it runs the server until a signal arrives or nobody needs it any
 * longer. RunProgram receives the table of options and a lambda that chooses the task. In Run, the
 * main thread only waits for signals and looks at the server's use every two seconds; it reaches
 * the world through functions handed to `server.Do`. The signals have to be blocked before the
 * server exists, and the tables have to be read before it too.
 */
#include "base/date_time.h"
#include "base/descriptor.h"
#include "base/format.h"
#include "base/game_logging.h"
#include "base/program.h"
#include "base/revision.h"
#include "devserver/calendar.h"
#include "devserver/server.h"
#include "devserver/tables.h"
#include <csignal>
#include <cstdio>
#include <cstring>
#include <ctime>
#include <fcntl.h>
#include <openssl/evp.h>
#include <sys/file.h>
#include <sys/socket.h>
#include <sys/un.h>
#include <unistd.h>

namespace {
constexpr const char* usage = R"(run_devserver [OPTION VALUE ...]
Runs a login server and a lobby on this machine until interrupted. Players register in the client.
  --database FILE     file for accounts and roles (default: in memory)
  --address ADDRESS   address to listen on (127.0.0.1)
  --login-port PORT   TCP, and UDP for pings (7001; 0: any free one)
  --lobby-port PORT   TCP (7002)
  --battle-port PORT  UDP (7003)
  --voice-port PORT   UDP (7004)
  --watch-port PORT   TCP (7005)
  --certificate FILE  encrypts the login and the lobby: the server's certificate (PEM) ...
  --key FILE          ... and its key
  --queue SECONDS     waiting time for each player in the queue (0)
  --storage ADDRESS   web server that stores players' photos (none)
  --while-held FILE   exits once nobody plays and no program holds a flock on this file
  --log FOLDER        writes its log there, into a file "log" (default: to standard error)
  --favours           lets all players use the developers' commands

With one of these, it changes the accounts in the --database instead, also while a server uses them:
  --ban PLAYER        the player with this name can't play for ...
  --days DAYS         ... so many days (10000)
  --unban PLAYER      the player can play again
  --ban-number NUMBER, --unban-number NUMBER
                      the same for the player who has this number in the log
  --password ACCOUNT  asks for a new password for this account
)";

// Whether another program has locked the file, as ./run does for each client.
bool Held(const std::string& file) {
    // The file is created if it is missing, so a file that nobody has locked yet simply counts as
    // not held. With LOCK_NB the attempt fails at once instead of waiting for the other program. A
    // lock gained here lasts only as long as the handle, so the test doesn't keep the file locked.
    // If the file can't be opened, the answer is false.
    const Descriptor handle(open(file.c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0600));
    return handle && flock(handle.Get(), LOCK_EX | LOCK_NB) != 0;
}

// Lines look like those of the client's log. In a folder, the log has up to three files of 2 MB: log, log.1
// and log.2.
void OpenLog(const std::string& folder) {
    // Both texts are literals, which live as long as the program, so the lambda below can keep a
    // copy of the pointer after this function has returned. The lambda ignores the name it is
    // asked for, as there is only this one configuration.
    const char* const target = folder.empty()
                                   ? "<log level='Info'><console/></log>"
                                   : "<log level='Info'><file name='log' maxKB='2048' keep='2'/></log>";
    GameLogging::Init({.readFile = [=](const std::string&) { return target; }, .folder = folder});
}

// Tells systemd, if it has started the server, that players can log in.
void NotifySystemd() {
    const char* const path = std::getenv("NOTIFY_SOCKET");
    if (!path) return;
    sockaddr_un address{.sun_family = AF_UNIX, .sun_path = {}};
    // The address starts zeroed and at most all but the last byte of the path is copied, so the
    // path stays terminated whatever its length.
    std::strncpy(address.sun_path, path, sizeof(address.sun_path) - 1);
    const Descriptor socket(::socket(AF_UNIX, SOCK_DGRAM | SOCK_CLOEXEC, 0));
    // A failure to send is ignored: the server runs on whether or not the message gets through.
    sendto(socket.Get(), "READY=1", 7, 0, reinterpret_cast<const sockaddr*>(&address), sizeof(address));
}

// By the name that everybody sees or, if it is empty, by the number in the log.
struct ChosenPlayer {
    std::string name;
    int number = 0;

    // A number of 0 means that none was given, so players are numbered from 1.
    bool IsChosen() const { return !name.empty() || number > 0; }

    // Throws rather than returning nothing, so Ban and Unban can go on with a role that exists.
    // Both the name and the number go to the search; the message speaks of the number only if
    // there is no name.
    DevServer::Role FindIn(const DevServer::Accounts& accounts) const {
        if (const auto role = accounts.Find(name, number)) return *role;
        throw std::runtime_error(name.empty() ? Format("There is no player {0}.", number)
                                              : Format("Nobody is called {0}.", name));
    }
};

int Ban(const std::string& file, const ChosenPlayer& player, int days) {
    DevServer::Database database(file);
    DevServer::Accounts accounts(database);
    const DevServer::Role role = player.FindIn(accounts);
    // Clients show two digits of the year.
    const DateTime end = std::min(DateTime::Now() + std::chrono::days(days), DateTime(2099, 12, 31));
    accounts.Ban(role, end.Stamp());
    std::printf("%s can't play until %s.\n", accounts.Describe(role).c_str(),
                end.ToString("yyyy-MM-dd HH:mm").c_str());
    return 0;
}

int Unban(const std::string& file, const ChosenPlayer& player) {
    DevServer::Database database(file);
    DevServer::Accounts accounts(database);
    const DevServer::Role role = player.FindIn(accounts);
    // Fetched once before the change, since both the error and the success message need it.
    const std::string description = accounts.Describe(role);
    if (!accounts.Unban(role)) throw std::runtime_error(description + " isn't banned.");
    std::printf("%s can play again.\n", description.c_str());
    return 0;
}

int SetPassword(const std::string& file, const std::string& name) {
    DevServer::Database database(file);
    DevServer::Accounts accounts(database);
    // Checked before the prompt, so nobody types a password twice for an account that doesn't
    // exist.
    if (!accounts.PasswordOf(name)) throw std::runtime_error("There is no account " + name + ".");
    char password[65];   // players can't type a longer one
    // The length passed is 64, which leaves the last of the 65 bytes for the terminator. The final
    // argument makes the function ask a second time. Any result but 0, such as two different
    // entries, ends here before the account is touched.
    if (EVP_read_pw_string_min(password, 1, sizeof password - 1, "New password: ", true) != 0)
        throw std::runtime_error("The password stays as it was: type one of up to 64 characters, twice.");
    accounts.SetPassword(name, password);
    std::printf("The account %s has a new password.\n", name.c_str());
    return 0;
}

int Run(const DevServer::Options& options, const DevServer::Certificate& certificate,
        const std::string& whileHeld) {
    // Signals must be blocked for sigtimedwait to fetch them; otherwise SIGINT or SIGTERM would
    // end the process on the spot, without the orderly end below. A new thread inherits the mask
    // of the thread that starts it, so this has to come before the server is created.
    sigset_t endSignals;
    sigemptyset(&endSignals);
    sigaddset(&endSignals, SIGINT);
    sigaddset(&endSignals, SIGTERM);
    pthread_sigmask(SIG_BLOCK, &endSignals, nullptr);   // also blocks them in the server's thread
    DevServer::ReadTables();                            // without them, the program ends here
    DevServer::Server server(options, certificate);
    GameLogging::Info("The server has started");
    const std::string fingerprint =
        certificate ? ", fingerprint " + DevServer::FingerprintOf(certificate) : "";
    // The ports come from the server, not from the options, because an option of 0 asks for any
    // free port and only the server knows which one it got.
    std::printf("login server on port %d of %s, lobby on port %d, version %d%s\n", server.LoginPort(),
                options.address.c_str(), server.LobbyPort(), revision, fingerprint.c_str());
    // Output to a pipe or a file is buffered, so without this a program that waits for the line
    // would not see it while the server runs.
    std::fflush(stdout);
    // Only now, after the server has been constructed, may other units that wait for it start.
    NotifySystemd();
    constexpr timespec pause{2, 0};
    constexpr int maxIdlePauses = 30;   // as players who have lost their connection may return
    // sigtimedwait returns the signal's number, which ends the loop, or -1 after two seconds
    // without one. Thirty idle rounds in a row, about a minute, end it as well.
    for (int idlePauses = 0; idlePauses < maxIdlePauses && sigtimedwait(&endSignals, nullptr, &pause) < 0;) {
        tzset();   // or a new time zone of this machine would only count from the next start
        // `exchange` stores the new offset and returns the old one in a single step, so each
        // change makes the clients reconnect once and later rounds find both values equal.
        if (const int zone = DevServer::LocalUtcOffsetHours();
            DevServer::lobbyUtcOffsetHours.exchange(zone) != zone)
            server.Do([](DevServer::World& world) { world.ReconnectAll(); });   // mostly twice a year
        // Without --while-held the server always counts as in use, so only a signal can end it.
        // With it, the world is asked only if no program holds the file.
        bool isInUse = whileHeld.empty() || Held(whileHeld);
        // `knownStates` has only players: strangers can't keep the server running.
        if (!isInUse) server.Do([&](DevServer::World& world) { isInUse = !world.knownStates.empty(); });
        // One round in use starts the count again: after 29 idle rounds, a single player who
        // returns sets it back to 0.
        idlePauses = isInUse ? 0 : idlePauses + 1;
    }
    GameLogging::Info("The server ends");
    return 0;
}
}   // namespace

int main(int count, char** arguments) {
    // Set before the server runs, so the first round in Run doesn't take the initial offset for a
    // change.
    DevServer::lobbyUtcOffsetHours = DevServer::LocalUtcOffsetHours();
    DevServer::Options options{.loginPort = 7001,
                               .lobbyPort = 7002,
                               .battlePort = 7003,
                               .cheatsAllowed = false,
                               .voicePort = 7004,
                               .watchPort = 7005,
                               .startAsBeginners = true,
                               .revision = revision};
    int queue = 0, banDays = 10'000;
    std::string whileHeld, log, certificate, key, account;
    ChosenPlayer banned, unbanned;
    return RunProgram(count, arguments, usage,
                      {{"--database", options.database},
                       {"--address", options.address},
                       {"--login-port", options.loginPort},
                       {"--lobby-port", options.lobbyPort},
                       {"--battle-port", options.battlePort},
                       {"--voice-port", options.voicePort},
                       {"--watch-port", options.watchPort},
                       {"--certificate", certificate},
                       {"--key", key},
                       {"--queue", queue},
                       {"--storage", options.storage},
                       {"--while-held", whileHeld},
                       {"--log", log},
                       {"--favours", options.cheatsAllowed},
                       {"--ban", banned.name},
                       {"--ban-number", banned.number, 1},
                       {"--days", banDays, 1},
                       {"--unban", unbanned.name},
                       {"--unban-number", unbanned.number, 1},
                       {"--password", account}},
                      [&] {
                          // The order decides if several tasks are given: a ban comes before an
                          // unban, and both before a password. These tasks return before a log is
                          // opened or a server is started.
                          if (banned.IsChosen()) return Ban(options.database, banned, banDays);
                          if (unbanned.IsChosen()) return Unban(options.database, unbanned);
                          if (!account.empty()) return SetPassword(options.database, account);
                          options.queueRate = float(queue);
                          OpenLog(log);
                          // The certificate is read as an argument, thus before Run blocks the
                          // signals, reads the tables or opens a port.
                          return Run(options, DevServer::ReadCertificate(certificate, key), whileHeld);
                      });
}
