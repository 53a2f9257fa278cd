/*
 * Runs the network test: system pings to a nearby router or server, and a separate connection for
 * the game's own pings. NetDetect is a small state machine moved on by OnUpdate: it waits for the
 * server's address, has a worker look for the router, starts ping commands at intervals and
 * finally sums up. Workers touch only the shared Findings, under its mutex, while events are
 * raised from the updating side. NetDetectBusiness translates events into these steps and waits
 * for the address of its own server in the same way.
 */
#include "net/ping/net_detect.h"
#include "base/regex.h"
#include "base/thread_pool.h"
#include "core/events/events.h"
#include "core/events/game_event_manager.h"
#include "core/events/ui_event_manager.h"
#include "net/battle/aux_heart_beat.h"
#include "net/net_manager.h"
#include "net/ping/events.h"
#include "net/ping/system_ping.h"
#include "net/recovery/server_info_manager.h"

namespace {
namespace Event = NetDetectEventDefine;
// Done divides by the product of these two, so the share of lost pings stays right if either
// changes.
constexpr int commandCount = 10, pingsPerCommand = 5;
constexpr float pauseSeconds = 0.1f, timeoutSeconds = 15;

void RaiseResult(NetDetectArgs result) { Raise(Event::NetDetect_Result, result); }

bool OnMobileNet() {
    const NetState state = NetManager::Instance().NetState.Value();
    // A range test that relies on the enumerators' order: a value inserted between these two would
    // count as mobile too.
    return state >= NetState::NET_2G && state <= NetState::NET_4G;
}

// The address of a router that reports that the ping's hop limit was reached, or of the server itself. Their
// names may come first: "From router (fe80::1%eth0): icmp_seq=1 Time exceeded: Hop limit"
std::string ReplyAddress(const std::string& line) {
    static const Regex reply(R"([Ff]rom (?:\S+ \()?([0-9a-f.:]*[0-9a-f](?:%[^\s:)]+)?)\)?:? icmp_seq)");
    const auto found = reply.Matches(line);
    return found.empty() ? "" : *found[0].groups[1];
}
}   // namespace

void NetDetect::Trace(const Shared& found, const std::string& host) {
    std::string router;
    // The hop limit grows from 1 to 3, so the nearest router that answers wins. Each command sends
    // one ping and is told to wait two seconds for it.
    for (int steps = 1; steps <= 3 && router.empty() && !found->isEnding; ++steps)
        SystemPing::Run({"-t", std::to_string(steps), "-c", "1", "-W", "2", host}, found->isEnding,
                        [&](const std::string& line) {
                            if (router.empty()) router = ReplyAddress(line);
                        });
    // Locked only after the slow commands, because OnUpdate takes the same mutex every frame.
    // "traced" is set even if no router answered; otherwise the measurement would sit until the
    // timeout.
    const std::lock_guard lock(found->mutex);
    found->router = router;
    found->traced = true;
}

void NetDetect::Ping(const Shared& found, int id) {
    std::string router;
    {
        const std::lock_guard lock(found->mutex);
        router = found->router;
    }
    std::vector<PingParam> pings;
    SystemPing::Run({"-c", std::to_string(pingsPerCommand), router}, found->isEnding,
                    [&](const std::string& line) {
                        // Each command numbers its own pings, so the id shifts them apart: reply 3
                        // of command 2 gets index 2 * 5 + 3 = 13.
                        if (const auto reply = SystemPing::ReadReply(line))
                            pings.push_back({reply->seq + id * pingsPerCommand, 0, reply->delayMs, 0});
                    });
    const std::lock_guard lock(found->mutex);
    found->pings.insert(found->pings.end(), pings.begin(), pings.end());
    // Counted even when no reply came, since OnUpdate finishes only when all ten commands are
    // back.
    ++found->finishedCommands;
}

void NetDetect::Start() {
    Cancel();
    server_ = ServerInfoManager::Instance().GetAnalyticsServer("icmp");
    if (!server_) return RaiseResult({.action = NetDetectArgs::Error, .type = NetDetectArgs::ICMP});
    server_->CheckOK(true);
    // The fifteen seconds cover everything from the address lookup to the last ping.
    timeOut_ = timeoutSeconds;
}

void NetDetect::Begin(const std::string& ip) {
    found_ = std::make_shared<Findings>();
    // Done finds no pings in the fresh Findings and so reports an error.
    if (ip.empty()) return Done();
    started_ = 0;
    secondsUntilNext_ = pauseSeconds;
    if (OnMobileNet()) {
        // No lock is needed yet, as no worker knows these Findings. With the router already set,
        // the search is skipped and the server itself is pinged.
        found_->router = ip;
        found_->traced = true;
    } else
        ThreadPoolMgr::Instance().DoJob([found = found_, ip] { Trace(found, ip); });
}

void NetDetect::Stop() {
    server_ = nullptr;
    // Workers aren't waited for: they own a share of the Findings, see the flag and write their
    // last results where nobody reads them.
    if (const Shared last = std::exchange(found_, nullptr)) last->isEnding = true;
}

void NetDetect::OnUpdate(float elapse) {
    if (timeOut_ > 0 && (timeOut_ -= elapse) <= 0) {
        Stop();
        return RaiseResult({.action = NetDetectArgs::TimeOut, .type = NetDetectArgs::ICMP});
    }
    // server_ is emptied in the same step, so Begin runs once per lookup, whether that succeeded
    // or failed.
    if (server_ && (server_->IsOk() || server_->IsFail())) Begin(std::exchange(server_, nullptr)->Ip());
    if (!found_) return;
    std::unique_lock lock(found_->mutex);
    if (!found_->traced) return;
    if (found_->router.empty() || found_->finishedCommands == commandCount) {
        // Done may release the last share of the Findings, and the mutex must not be destroyed
        // while it is locked.
        lock.unlock();
        return Done();
    }
    // Starts at most one command per update, even after a long frame. Commands may overlap,
    // because none waits for the one before it.
    if (started_ == commandCount || (secondsUntilNext_ -= elapse) > 0) return;
    secondsUntilNext_ = pauseSeconds;
    ThreadPoolMgr::Instance().DoJob([found = found_, id = started_++] { Ping(found, id); });
}

void NetDetect::Done() {
    timeOut_ = 0;
    const Shared found = std::exchange(found_, nullptr);
    auto& pings = found->pings;   // no worker uses them anymore
    NetDetectArgs result{.action = NetDetectArgs::Error, .type = NetDetectArgs::ICMP};
    if (!pings.empty()) {
        // MaxDelay and front() below both depend on this ascending order.
        std::ranges::sort(pings, {}, &PingParam::deltaTime);
        result.action = NetDetectArgs::DetectDone;
        result.avePing = PingServiceHelper::AvePing(pings);
        result.maxPing = PingServiceHelper::MaxDelay(pings);
        result.minPing = pings.front().deltaTime;
        result.packetLose = PingServiceHelper::Loss(int(pings.size()), commandCount * pingsPerCommand);
        result.suggestPingLevel =
            NetTools::GetICMPSuggestLevel(result.maxPing, NetTools::GetNetState() == NetState::NET_WIFI);
        result.suggestPacketLevel = NetTools::GetPacketLevel(result.packetLose);
    }
    RaiseResult(result);
}

void NetDetectBusiness::OnStart() {
    Listen<&NetDetectBusiness::OnDetectStart>(Event::NetDetect_Start);
    Listen<&NetDetectBusiness::OnNetDetectStop>(Event::NetDetect_Stop);
    Listen<&NetDetectBusiness::OnChangeNetwork>(LevelEventDefine::ELE_NET_CHANGE);
}

void NetDetectBusiness::OnDetectStart() {
    detect_.Start();
    server_ = ServerInfoManager::Instance().GetAnalyticsServer("udp");
    if (!server_) return RaiseResult({.action = NetDetectArgs::Error, .type = NetDetectArgs::Game});
    server_->CheckOK(true);
    // The address may be known already, in which case there is no need to wait for the next
    // update.
    PingServer();
}

void NetDetectBusiness::OnUpdate(float elapse) {
    detect_.OnUpdate(elapse);
    PingServer();
}

void NetDetectBusiness::PingServer() {
    if (!server_ || (!server_->IsOk() && !server_->IsFail())) return;
    const Ref<ServerInfo> server = std::exchange(server_, nullptr);
    if (!server->IsOk()) return RaiseResult({.action = NetDetectArgs::Error, .type = NetDetectArgs::Game});
    NetManager& net = NetManager::Instance();
    if (!net.IsConnect(RemoteType::NETTEST, true)) net.ConnectServer(server, RemoteType::NETTEST);
    Raise(Event::NetDetectPingStart);
}

// Uses Cancel, not Stop, so that no timeout is reported after the user's side has ended the test.
void NetDetectBusiness::OnNetDetectStop() {
    detect_.Cancel();
    server_ = nullptr;
    NetManager::Instance().DisconnectServer(RemoteType::NETTEST);
}
