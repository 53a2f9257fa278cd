#include "devserver/passwords.h"
#include "base/system_time.h"
#include "devserver/connection.h"
#include "devserver/digests.h"
#include <thread>

namespace DevServer {
namespace {
bool IsReady(const std::future<Passwords::Digest>& digest) {
    return digest.wait_for(std::chrono::seconds(0)) == std::future_status::ready;
}
}   // namespace

std::optional<Passwords::Digest> Passwords::Make(const Connection& who, const std::string& password,
                                                 const std::string& salt) {
    constexpr int atOnce = 2;   // for one network
    // For all together: battles and the lobby need the processor, too.
    static const auto most = std::max<std::size_t>(std::thread::hardware_concurrency() / 2, atOnce);
    const auto own = std::ranges::find_if(jobs_, [&](const Job& job) {
        return job.who == &who && job.password == password && job.salt == salt;
    });
    if (own == jobs_.end()) {
        Forget(who);   // he has asked for something else before
        std::erase_if(jobs_, [](const Job& job) { return !job.who && IsReady(job.digest); });
        const auto running =
            std::ranges::count_if(jobs_, [](const Job& job) { return !IsReady(job.digest); });
        if (std::size_t(running) < most && std::ranges::count(jobs_, who.network, &Job::network) < atOnce)
            jobs_.push_back({&who, who.network, password, salt, std::async(std::launch::async, [=] {
                                 const std::string used = salt.empty() ? RandomText(16) : salt;
                                 return Digest{used, PasswordDigest(password, used)};
                             })});
        return std::nullopt;
    }
    if (!IsReady(own->digest)) return std::nullopt;
    Digest digest = own->digest.get();
    jobs_.erase(own);
    return digest;
}
void Passwords::Forget(const Connection& who) {
    for (Job& job : jobs_)
        if (job.who == &who) job.who = nullptr;
}

bool Passwords::MayTry(const std::string& account, const std::string& network) const {
    const auto free = [](const auto& guessers, const auto& who, int later = 0) {
        const auto guesser = guessers.find(who);
        return guesser == guessers.end() || SystemTime::Steady() >= guesser->second.until + later;
    };
    const Home home(account, network);
    if (homes_.contains(home)) return free(both_, home);
    constexpr int turn = 1000;   // milliseconds: those who were wrong here let others go first
    return free(accounts_, account, both_.contains(home) ? turn : 0) && free(networks_, network);
}
void Passwords::WasWrong(const std::string& account, const std::string& network) {
    // Whose account it is has to get in, too, and players behind one router share its address.
    if (!homes_.contains({account, network})) {
        Note(accounts_, account, 5, 8);
        Note(networks_, network, 20, 60);
    }
    Note(both_, {account, network}, 5, 8);
}
template <class Who>
void Passwords::Note(std::map<Who, Guesser>& guessers, const Who& who, int free, int longest) {
    constexpr int second = 1000, memory = 10 * 60 * second;
    const std::int64_t now = SystemTime::Steady();
    std::erase_if(guessers, [&](const auto& other) { return now - other.second.last > memory; });
    Guesser& guesser = guessers[who];
    guesser.last = now;
    const int over = ++guesser.times - free;
    if (over >= 0) guesser.until = now + std::min(1 << std::min(over, 10), longest) * second;
}
}   // namespace DevServer
