#include "net/unused/own_pings.h"
#include "base/thread_pool.h"
#include "core/app/network_state.h"
#include "core/events/events.h"
#include "core/events/listen.h"
#include "net/recovery/events.h"
#include "net/recovery/reconnect_manager.h"
#include <cstring>
#include <netdb.h>
#include <netinet/in.h>
#include <sys/socket.h>

namespace {
using Addresses = std::unique_ptr<addrinfo, void (*)(addrinfo*)>;

Addresses Find(const std::string& host, int port, int family, int kind) {
    const addrinfo hints{.ai_family = family, .ai_socktype = kind};
    addrinfo* found = nullptr;
    if (getaddrinfo(host.c_str(), std::to_string(port).c_str(), &hints, &found) != 0) found = nullptr;
    return {found, freeaddrinfo};
}

template <class T> void AppendValue(std::string& bytes, T value) {   // everything is little-endian
    for (std::size_t i = 0; i < sizeof value; ++i) bytes += char(std::uint64_t(value) >> 8 * i & 0xFF);
}

std::uint32_t ReadUint32(const char* bytes) {
    std::uint32_t value = 0;
    for (int i = 3; i >= 0; --i) value = value << 8 | std::uint8_t(bytes[i]);
    return value;
}
}   // namespace

std::uint16_t ICMP::checksum(std::span<const std::uint16_t> words) {
    std::uint32_t sum = 0;
    for (const std::uint16_t word : words) sum += word;
    sum = (sum >> 16) + (sum & 0xFFFF);
    return std::uint16_t(~(sum + (sum >> 16)));
}

std::string ICMP::CreateICMPMsg() {
    constexpr std::uint8_t echo = 8;
    constexpr std::uint16_t identifier = 45;
    const auto message = [](std::uint16_t sum) {
        std::string bytes;
        AppendValue(bytes, echo);
        AppendValue(bytes, std::uint8_t(0));
        AppendValue(bytes, sum);
        AppendValue(bytes, identifier);
        AppendValue(bytes, std::uint16_t(0));   // the first one in its sequence
        return bytes + std::string(PingData, '#');
    };
    const std::string blank = message(0);
    std::uint16_t words[PacketSize / 2];
    for (std::size_t i = 0; i < std::size(words); ++i)
        words[i] = std::uint16_t(std::uint8_t(blank[2 * i]) | std::uint8_t(blank[2 * i + 1]) << 8);
    return message(checksum(words));
}

struct ICMPPing::Job {
    std::atomic<bool> isEnding = false;
    std::mutex mutex;
    std::vector<PingParam> pings;   // guarded by the mutex

    void Run(const std::string& host) {
        const Addresses to = Find(host, 0, AF_INET, 0);
        if (!to) return;
        Descriptor line(socket(AF_INET, SOCK_DGRAM | SOCK_CLOEXEC, IPPROTO_ICMP));
        if (!line) line = Descriptor(socket(AF_INET, SOCK_RAW | SOCK_CLOEXEC, IPPROTO_ICMP));
        if (!line) return;
        const timeval second{1, 0};
        setsockopt(line.Get(), SOL_SOCKET, SO_RCVTIMEO, &second, sizeof second);
        setsockopt(line.Get(), SOL_SOCKET, SO_SNDTIMEO, &second, sizeof second);
        const std::string echo = ICMP::CreateICMPMsg();
        char answer[256];
        for (int index = 1; index <= 5 && !isEnding; ++index) {
            const std::int64_t sentAt = NetTools::GetMillionSecond();
            if (sendto(line.Get(), echo.data(), echo.size(), 0, to->ai_addr, to->ai_addrlen) < 0) break;
            const bool isAnswered = recv(line.Get(), answer, sizeof answer, 0) > 0;
            const std::int64_t now = NetTools::GetMillionSecond();
            const std::lock_guard lock(mutex);
            pings.push_back({index, sentAt, isAnswered ? int(now - sentAt) : -1, now});
        }
    }
};

void ICMPPing::PingHost(const std::string& host) {
    Stop();
    if (host.empty()) return;
    job_ = std::make_shared<Job>();
    ThreadPoolMgr::Instance().DoJob([job = job_, host] { job->Run(host); });
}

void ICMPPing::Stop() {
    if (job_) job_->isEnding = true;
}

std::vector<PingParam> ICMPPing::LstPings() const {
    if (!job_) return {};
    const std::lock_guard lock(job_->mutex);
    return job_->pings;
}

void UDPAuxPingService::Start() {
    PingService::Start();
    Close();
    sendCount_ = 0;
    timer_ = 0;
    if (!ServerInfo) return;
    const Addresses to = Find(ServerInfo->Ip(), ServerInfo->Port(), AF_UNSPEC, SOCK_DGRAM);
    if (!to) return;
    socket_ = Descriptor(socket(to->ai_family, SOCK_DGRAM | SOCK_NONBLOCK | SOCK_CLOEXEC, 0));
    if (!socket_ || connect(socket_.Get(), to->ai_addr, to->ai_addrlen) != 0) return Close();
    run_ = true;
    ListenTo<&UDPAuxPingService::OnChangeNetwork>(listening_, this, LevelEventDefine::ELE_NET_CHANGE);
    ListenTo<&UDPAuxPingService::OnRemoteEvent>(listening_, this,
                                                LevelEventDefine::ELE_RECONNECT_REMOTE_EVENT);
}

void UDPAuxPingService::End() {
    if (socket_) PingService::End();
    Close();
}

void UDPAuxPingService::Close() {
    listening_.Clear();
    run_ = false;
    socket_.Close();
}

void UDPAuxPingService::OnChangeNetwork(NetworkState now) { run_ = now != NetworkState::UnConnectable; }

void UDPAuxPingService::OnRemoteEvent(const ReconnectRemoteArgs& args) {
    if (args.status) run_ = args.status->Status == ConnectStatus::Connected;
}

void UDPAuxPingService::OnUpdate(float elapse) {
    if (!socket_) return;
    Receive();
    if (!run_ || (timer_ += elapse) < 0.1f) return;
    timer_ = 0;
    Send();
}

void UDPAuxPingService::Send() {
    std::string ping;
    AppendValue(ping, std::int32_t(++sendCount_));
    AppendValue(ping, NetTools::GetMillionSecond() - PingArgs::M);
    send(socket_.Get(), ping.data(), ping.size(), MSG_NOSIGNAL);
}

void UDPAuxPingService::Receive() {
    char answer[1024];
    for (ssize_t size; (size = recv(socket_.Get(), answer, sizeof answer, 0)) > 0;) {
        if (size < 8) continue;
        const PingArgs ping =
            PingArgs::Of(ReadUint32(answer + 4), ReadUint32(answer), NetTools::GetMillionSecond());
        Add({ping.index, ping.sendTime, ping.deltaTime, ping.recvTime});
    }
}

void UDPAuxPingService::SaveInfo() {
    PingService::SaveInfo();
    const int answerCount = int(LstPing().size());
    if (answerCount == 0) return;
    AddInfo(PrefixedKey("_TotalCount"), std::to_string(sendCount_));
    AddInfo(PrefixedKey("_LostCount"), std::to_string(sendCount_ - answerCount));
}
