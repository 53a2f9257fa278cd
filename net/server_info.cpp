/*
 * Finds out which address of a server to use, by looking names up and, if asked, connecting on
 * worker threads. CheckOK hands the candidates to the manager, a worker fills a Work object, and
 * the outcome returns through OnChecked: from Update, or from within Check for a blocking
 * candidate. Workers touch nothing but their Work, so asynchronous results don't arrive unless
 * Update keeps being called.
 */
#include "net/server_info.h"
#include "base/descriptor.h"
#include "base/log.h"
#include "base/numbers.h"
#include "base/regex.h"
#include "base/text.h"
#include "base/thread_pool.h"
#include <arpa/inet.h>
#include <chrono>
#include <future>
#include <netdb.h>

// Belongs to the worker until `done` is set.
struct IPortCheckManager::Work {
    explicit Work(const ServerIPort& port) : candidate(port) {}

    // `done` and `ended` publish the result, so `ok` and `candidate` must be final before either
    // is set. Update polls the flag; a blocking Check waits for the promise.
    void Process() {
        ok = Find();
        done = true;
        ended.set_value();
    }

    ServerIPort candidate;
    bool ok = false;
    std::atomic<bool> done = false;
    std::promise<void> ended;

private:
    // Finds the first address that answers; without a check, simply the first.
    bool Find() {
        const addrinfo hints{.ai_family = AF_UNSPEC, .ai_socktype = SOCK_STREAM};
        addrinfo* found = nullptr;
        if (getaddrinfo(candidate.Domain.c_str(), std::to_string(candidate.Port).c_str(), &hints, &found) !=
            0)
            return false;
        const std::unique_ptr<addrinfo, void (*)(addrinfo*)> all(found, freeaddrinfo);
        // Collected first because the time limit is split among them: with 3 usable addresses,
        // each connect gets 5000 / 3 = 1666 ms.
        std::vector<const addrinfo*> addresses;
        for (const addrinfo* address = found; address; address = address->ai_next)
            if (address->ai_family == AF_INET || address->ai_family == AF_INET6) addresses.push_back(address);
        for (const addrinfo* address : addresses) {
            if (candidate.bNeedCheckConnect && !Connects(*address, TimeMax / int(addresses.size()))) continue;
            char text[INET6_ADDRSTRLEN];
            if (getnameinfo(address->ai_addr, address->ai_addrlen, text, sizeof text, nullptr, 0,
                            NI_NUMERICHOST) != 0)
                continue;
            candidate.IpAddress = text;
            candidate.Ipv6 = address->ai_family == AF_INET6;
            return true;
        }
        return false;
    }

    static bool Connects(const addrinfo& address, int milliseconds) {
        const Descriptor socket(::socket(address.ai_family, SOCK_STREAM | SOCK_CLOEXEC, 0));
        if (!socket) return false;
        // 1666 ms become 1 s and 666000 microseconds. On Linux, the send timeout limits connect
        // too.
        const timeval timeout{.tv_sec = milliseconds / 1000, .tv_usec = milliseconds % 1000 * 1000};
        setsockopt(socket.Get(), SOL_SOCKET, SO_SNDTIMEO, &timeout, sizeof timeout);
        return ::connect(socket.Get(), address.ai_addr, address.ai_addrlen) == 0;
    }
};

bool IsIpAddress(const std::string& host) {
    in6_addr address;
    return inet_pton(AF_INET, host.c_str(), &address) == 1 ||
           inet_pton(AF_INET6, host.c_str(), &address) == 1;
}

bool IsInnerAddress(const std::string& host) {
    // The second number of the 172 range runs from 16 to 31. The tail allows digits and dots only,
    // so a host name that begins with "10." doesn't match.
    static const Regex inner(R"(^(10|192\.168|172\.(1[6-9]|2\d|3[01]))\.[\d.]+$)");
    return inner.IsMatch(host);
}

ServerIPort ServerIPortOf(const std::string& url, bool needCheckConnect, bool async) {
    static const Regex address(R"(http://([^:]+):(\d+))");
    const auto found = address.Matches(url);
    if (found.empty()) return {"", 0, needCheckConnect, async};
    const auto& groups = found.back().groups;
    return {*groups[1], ParseNumber<int>(*groups[2]).value_or(0), needCheckConnect, async};
}

ServerInfo::ServerInfo(ServerIPort candidate, bool needCheck) : candidates_{std::move(candidate)} {
    if (needCheck) return;
    // Chosen at once, with the name itself as IpAddress; by this equality ForgetAddress sees that
    // there is nothing else to try.
    chosen_ = candidates_.front();
    chosen_->IpAddress = chosen_->Domain;
}

const ServerIPort& ServerInfo::Chosen() {
    static const ServerIPort none("", 0);
    if (!chosen_ && !candidates_.empty() && candidates_.front().bAsync) CheckOK(false);
    return chosen_ ? *chosen_ : none;
}

std::string ServerInfo::FixAddress(const std::string& text) const {
    const bool hasInnerAddress = chosen_ && !chosen_->Inner.empty();
    return hasInnerAddress ? Replaced(text, chosen_->Inner, chosen_->IpAddress) : text;
}

void ServerInfo::ForgetAddress() {
    if (!chosen_ || (candidates_.size() == 1 && chosen_->IpAddress == chosen_->Domain)) return;
    chosen_ = std::nullopt;
    hasFailed_ = false;
}

bool ServerInfo::CheckOK(bool jumpQueue) {
    if (chosen_) return true;
    IPortCheckManager& manager = IPortCheckManager::Instance();
    if (pendingChecks_ == 0) {
        hasFailed_ = candidates_.empty();
        // Set before the loop, since Check calls OnChecked immediately for empty or blocking
        // candidates, and that counts down. After a complete failure it is 0 again, so the next
        // call retries.
        pendingChecks_ = candidates_.size();
        for (std::size_t i = 0; i < candidates_.size() && !chosen_; ++i)
            manager.Check(*this, candidates_[i], jumpQueue);
    } else if (jumpQueue) {
        manager.JumpQueue(*this);
    }
    return IsOk();
}

// With 3 candidates, two failures leave the server undecided and the third makes it failed. One
// success decides at once and sets the count to 0, so that Update ignores results still on their
// way.
void ServerInfo::OnChecked(const ServerIPort& candidate, bool ok) {
    if (ok) {
        chosen_ = candidate;
        pendingChecks_ = 0;
        IPortCheckManager::Instance().Stop(*this);
    } else if (--pendingChecks_ == 0) {
        hasFailed_ = true;
    }
}

void IPortCheckManager::Check(ServerInfo& server, const ServerIPort& candidate, bool jumpQueue) {
    if (candidate.Domain.empty()) return server.OnChecked(candidate, false);
    Check_ check{&server, std::make_shared<Work>(candidate)};
    if (candidate.bAsync) {
        checks_.push_back(std::move(check));
        if (jumpQueue || checks_.size() < MAX_TASK) Start(checks_.back());
        return;
    }
    auto ended = check.work->ended.get_future();
    Start(check);
    const bool inTime = ended.wait_for(std::chrono::milliseconds(TimeMax)) == std::future_status::ready;
    // After a timeout the worker may still be writing to its Work, so the untouched original is
    // passed on instead.
    server.OnChecked(inTime ? check.work->candidate : candidate, inTime && check.work->ok);
}

void IPortCheckManager::Start(Check_& check) {
    check.started = true;
    // The job shares ownership, so the Work survives when a blocking Check gives up and drops its
    // own reference.
    ThreadPoolMgr::Instance().DoJob([work = check.work] { work->Process(); });
}

void IPortCheckManager::JumpQueue(const ServerInfo& server) {
    for (Check_& check : checks_)
        if (check.server.get() == &server && !check.started) Start(check);
}

void IPortCheckManager::Stop(const ServerInfo& server) {
    std::erase_if(checks_, [&](const Check_& c) { return c.server.get() == &server && !c.started; });
    // A running worker isn't interrupted: its entry stays until it ends, but without a server it
    // no longer counts in Running.
    for (Check_& check : checks_)
        if (check.server.get() == &server) check.server = {};
}

void IPortCheckManager::Update() {
    // Finished entries are taken out before anything is reported, because OnChecked may call Stop,
    // which erases from checks_.
    std::vector<Check_> done;
    std::erase_if(checks_, [&](Check_& check) {
        if (!check.started) return !check.server;
        const bool ended = check.work->done.load();
        if (ended) done.push_back(std::move(check));
        return ended;
    });
    // If two addresses of one server finish in the same frame and the first passes, the count is
    // already 0 for the second; another decrement would wrap around.
    for (const Check_& check : done)
        if (const Ref<ServerInfo> server = check.server.get(); server && server->pendingChecks_ > 0)
            server->OnChecked(check.work->candidate, check.work->ok);
    // Checks that jumped the queue may exceed the limit: 10 running give -2, and nothing starts.
    // Otherwise the oldest waiting ones go first.
    int freeSlots = MAX_TASK - Running();
    for (Check_& check : checks_)
        if (!check.started && freeSlots-- > 0) Start(check);
}

int IPortCheckManager::Running() const {
    return int(std::count_if(checks_.begin(), checks_.end(),
                             [](const Check_& check) { return check.started && check.server; }));
}

void IPortCheckManager::DebugInfo() const {
    const auto waiting =
        std::count_if(checks_.begin(), checks_.end(), [](const Check_& check) { return !check.started; });
    const int all = int(checks_.size()), running = Running();
    EngineError("{0} addresses: {1} being checked, {2} waiting, {3} done", all, running, waiting,
                all - running - waiting);
}
