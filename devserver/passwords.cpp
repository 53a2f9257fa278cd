#include "devserver/passwords.h"
#include "base/system_time.h"
#include "devserver/connection.h"
#include "devserver/digests.h"

namespace DevServer {
namespace {
bool IsReady(const std::future<Passwords::Digest>& digest) {
    return digest.wait_for(std::chrono::seconds(0)) == std::future_status::ready;
}
}   // namespace

std::optional<Passwords::Digest> Passwords::Make(const Connection& who, const std::string& password,
                                                 const std::string& salt) {
    constexpr int atOnce = 2;   // for one network
    const auto own = std::ranges::find(jobs_, &who, &Job::who);
    if (own == jobs_.end()) {
        std::erase_if(jobs_, [](const Job& job) { return !job.who && IsReady(job.digest); });
        if (std::ranges::count(jobs_, who.network, &Job::network) < atOnce)
            jobs_.push_back({&who, who.network, std::async(std::launch::async, [=] {
                                 return Digest{salt, PasswordDigest(password, salt)};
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
    const auto free = [](const auto& guessers, const std::string& who) {
        const auto guesser = guessers.find(who);
        return guesser == guessers.end() || SystemTime::Steady() >= guesser->second.until;
    };
    return free(accounts_, account) && free(networks_, network);
}
void Passwords::WasWrong(const std::string& account, const std::string& network) {
    // Whose account it is has to get in, too, and players behind one router share its address.
    Note(accounts_, account, 5, 8);
    Note(networks_, network, 20, 60);
}
void Passwords::Note(std::map<std::string, Guesser>& guessers, const std::string& who, int free,
                     int longest) {
    constexpr int second = 1000, memory = 10 * 60 * second;
    const std::int64_t now = SystemTime::Steady();
    std::erase_if(guessers, [&](const auto& other) { return now - other.second.last > memory; });
    Guesser& guesser = guessers[who];
    guesser.last = now;
    const int over = ++guesser.times - free;
    if (over >= 0) guesser.until = now + std::min(1 << std::min(over, 10), longest) * second;
}
}   // namespace DevServer
