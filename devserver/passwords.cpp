/*
 * A caller asks for a digest again and again until a job in jobs_ has finished it, while maps of
 * recent attempts decide who has to pause. MayTry and MayRegister only read these maps; the Note
 * methods change them, so each outcome has to be reported. The jobs and maps have no lock and
 * belong to one thread; the background tasks work on copies of the password and salt.
 */
#include "devserver/passwords.h"
#include "base/system_time.h"
#include "devserver/connection.h"
#include "devserver/digests.h"
#include <thread>

namespace DevServer {
namespace {
// A deferred task reports deferred, not timeout, so it counts as ready, and get() then computes it
// in the calling thread.
bool IsReady(const std::future<Passwords::Digest>& digest) {
    return digest.wait_for(std::chrono::seconds(0)) != std::future_status::timeout;
}
}   // namespace

std::optional<Passwords::Digest>
Passwords::ComputeDigest(const Connection& client, const std::string& password, const std::string& salt) {
    constexpr std::size_t maxPerNetwork = 2;
    // For all networks together, as battles and the lobby need the processor, too.
    static const auto maxJobs = std::max<std::size_t>(std::thread::hardware_concurrency() / 2, maxPerNetwork);
    const auto ownJob = std::ranges::find_if(jobs_, [&](const Job& job) {
        return job.client == &client && job.password == password && job.salt == salt;
    });
    if (ownJob == jobs_.end()) {
        Forget(client);   // drops an earlier request of this client
        std::erase_if(jobs_, [](const Job& job) { return !job.client && IsReady(job.digest); });
        std::size_t running = 0, runningHere = 0;   // finished ones only wait to be fetched, and don't count
        // Forgotten jobs still count while they run, so changing the password again and again
        // doesn't get a network past its limit.
        for (const Job& job : jobs_) {
            if (IsReady(job.digest)) continue;
            ++running;
            runningHere += job.network == client.network;
        }
        // At a limit no job is started; the caller gets none as usual, and its next call tries
        // again.
        if (running < maxJobs && runningHere < maxPerNetwork)
            jobs_.push_back({&client, client.network, password, salt,
                             std::async(inBackground_ ? std::launch::async : std::launch::deferred, [=] {
                                 const std::string usedSalt = salt.empty() ? RandomText(16) : salt;
                                 return Digest{usedSalt, PasswordDigest(password, usedSalt)};
                             })});
        return std::nullopt;
    }
    if (!IsReady(ownJob->digest)) return std::nullopt;
    // As the job is erased before get(), a failed one is gone, too, and the next call starts
    // afresh.
    std::future<Digest> digest = std::move(ownJob->digest);
    jobs_.erase(ownJob);
    return digest.get();   // throws if the memory was full
}

void Passwords::Forget(const Connection& client) {
    // The job stays in the list, as destroying a future from std::async would block until its task
    // ends. ComputeDigest erases it once it is ready.
    for (Job& job : jobs_)
        if (job.client == &client) job.client = nullptr;
}

bool Passwords::MayTry(const std::string& account, const std::string& network) const {
    const Home home(account, network);
    if (IsHome(account, network)) return IsFree(byAccountAndNetwork_, home);
    // Clients that were wrong before let others go first.
    constexpr int waitMs = 1000;
    const bool hasFailedBefore = byAccountAndNetwork_.contains(home);
    // Someone who hasn't failed at this account from this network isn't held up by the network's
    // pause, only by the account's.
    return IsFree(accounts_, account, hasFailedBefore ? waitMs : 0) &&
           (!hasFailedBefore || IsFree(networks_, network));
}

void Passwords::NoteFailure(const std::string& account, const std::string& network) {
    // The account's owner has to get in, too, and players behind one router share its address. So the pause
    // stays short: long enough for everybody in line to have one guess.
    constexpr int maxPauseSeconds = 2;
    if (!IsHome(account, network)) {
        CountAttempt(accounts_, account, 5, maxPauseSeconds);
        CountAttempt(networks_, network, 20, maxPauseSeconds);
    }
    CountAttempt(byAccountAndNetwork_, {account, network}, 5, maxPauseSeconds);
}

void Passwords::NoteSuccess(const std::string& account, const std::string& network) {
    constexpr std::size_t maxHomes = 10;
    std::vector<std::string>& homes = homes_[account];
    // Moves a known network to the end, so the one dropped below is the one unused for longest.
    std::erase(homes, network);
    homes.push_back(network);
    if (homes.size() > maxHomes) homes.erase(homes.begin());
}

bool Passwords::MayRegister(const std::string& network) const { return IsFree(registered_, network); }

void Passwords::NoteRegistered(const std::string& network) {
    constexpr int pauseSeconds = 60;
    CountAttempt(registered_, network, 20, pauseSeconds);
}

bool Passwords::IsHome(const std::string& account, const std::string& network) const {
    const auto homes = homes_.find(account);
    return homes != homes_.end() && std::ranges::count(homes->second, network) > 0;
}

template <class Key>
bool Passwords::IsFree(const std::map<Key, Guesser>& guessers, const Key& key, int waitMs) {
    const auto guesser = guessers.find(key);
    return guesser == guessers.end() || SystemTime::Steady() >= guesser->second.until + waitMs;
}

template <class Key>
void Passwords::CountAttempt(std::map<Key, Guesser>& guessers, const Key& key, int freeAttempts,
                             int maxPauseSeconds) {
    constexpr int second = 1000, forgetAfterMs = 10 * 60 * second;
    const std::int64_t now = SystemTime::Steady();
    // This may drop the key's own old entry, too, so that its count starts again.
    std::erase_if(guessers, [&](const auto& other) { return now - other.second.last > forgetAfterMs; });
    Guesser& guesser = guessers[key];
    guesser.last = now;
    // With 5 free attempts, the fifth gives 1 << 0 = 1 second and the sixth 2; a maximum of 2 then
    // holds for later ones. The inner limit of 10 keeps the shift from overflowing.
    const int excess = ++guesser.times - freeAttempts;
    if (excess >= 0) guesser.until = now + std::min(1 << std::min(excess, 10), maxPauseSeconds) * second;
}
}   // namespace DevServer
