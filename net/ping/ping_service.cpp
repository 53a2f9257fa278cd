#include "net/ping/ping_service.h"
#include "base/numbers.h"
#include "base/regex.h"
#include "base/string_helper.h"
#include "base/system_time.h"
#include "base/thread_pool.h"
#include "core/app/ports.h"
#include "core/events/game_event_manager.h"
#include "core/events/level.h"
#include "core/settings/setting_mgr.h"
#include <csignal>
#include <fcntl.h>
#include <poll.h>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

std::int64_t NetTools::GetMillionSecond() {
    const std::int64_t utc = SystemTime::Utc();
    const std::time_t seconds = utc / 1000;
    std::tm local{};
    localtime_r(&seconds, &local);
    return utc + local.tm_gmtoff * 1000;
}
int NetTools::GetGameSuggestLevel(std::int64_t maxPing) {
    return maxPing < 0 ? 0 : maxPing <= 80 ? 1 : maxPing <= 120 ? 2 : maxPing <= 200 ? 3 : 4;
}
int NetTools::GetPacketLevel(float packetLose) {
    return !(packetLose >= 0)    ? 0
           : packetLose <= 0.01f ? 1
           : packetLose <= 0.05f ? 2
           : packetLose <= 0.1f  ? 3
                                 : 4;
}

std::string PingParam::ToString() const {
    return StringHelper::Format("<{0}:{1}:{2}:{3}>\n", index, deltaTime, sendTime, recvTime);
}
std::string FPSParam::ToString() const {
    return StringHelper::Format("<{0}:{1}:{2}:{3}>\n", index, fps, time, time);
}

int PingServiceHelper::AvePing(const std::vector<PingParam>& pings) {
    if (pings.empty()) return -1;
    std::int64_t sum = 0;
    for (const PingParam& ping : pings) sum += ping.deltaTime;
    return int(sum / std::int64_t(pings.size()));
}
static int Between(const std::vector<PingParam>& pings, int least, int most) {
    return int(std::ranges::count_if(
        pings, [&](const PingParam& ping) { return least <= ping.deltaTime && ping.deltaTime <= most; }));
}
int PingServiceHelper::BigThen100(const std::vector<PingParam>& pings) { return Between(pings, 100, 199); }
int PingServiceHelper::BigThen200(const std::vector<PingParam>& pings) {
    return Between(pings, 200, INT32_MAX);
}
std::int64_t PingServiceHelper::MaxDelay(const std::vector<PingParam>& pings) {
    return pings.at(std::size_t(float(pings.size()) * 0.9f)).deltaTime;
}

int PingMgr::GetMaxDelay(int deltaTime) const {
    const std::int64_t now = NetTools::GetMillionSecond();
    std::int64_t most = deltaTime;
    for (const auto& [index, sent] : DicSendPing) most = std::max(most, now - sent);
    return int(most);
}

// ---- A series

void PingService::Start() {
    startTime_ = SystemTime::Utc();
    end_ = false;
}
void PingService::End() {
    if (std::exchange(end_, true)) return;
    endTime_ = SystemTime::Utc();
    infos_ = {};
    SaveInfo();
    PingServiceArgs args{this};
    GameEventManager::Instance().RaiseEvent(LevelEventDefine::Remote_HeartBeatInfo_Ping, {},
                                            EventArg::Record(args));
}
void PingService::Clear() {
    infos_ = {};
    series_->Clear();
}
void PingService::Series::Add(const PingParam& ping) {
    const std::lock_guard lock(mutex_);
    pings_.push_back(ping);
}
std::vector<PingParam> PingService::Series::All() const {
    const std::lock_guard lock(mutex_);
    return pings_;
}
void PingService::Series::Clear() {
    const std::lock_guard lock(mutex_);
    pings_.clear();
}

std::string PingService::Named(const char* key) const {
    static constexpr const char* names[] = {"None",         "RakNet",  "SysUDP", "ICMP", "ICMP_CLOUD_STORAGE",
                                            "ICMP_TENGXUN", "ICMP_ALI"};
    return std::string(names[EPingStyle]) + key;
}
void PingService::SaveInfo() {
    if (ServerInfo) {
        AddInfo(Named("_ip"), ServerInfo->Ip());
        AddInfo(Named("_port"), std::to_string(ServerInfo->Port()));
    }
    const auto pings = LstPing();
    if (pings.empty()) return;
    AddInfo(Named("_AvePing"), std::to_string(PingServiceHelper::AvePing(pings)));
    AddInfo(Named("_100ms"), std::to_string(PingServiceHelper::BigThen100(pings)));
    AddInfo(Named("_200ms"), std::to_string(PingServiceHelper::BigThen200(pings)));
}

void UserPingService::SaveInfo() {
    PingService::SaveInfo();
    if (Ports::RoomMgr::CurRoomState()) AddInfo("roomid", std::to_string(Ports::RoomMgr::CurRoomId()));
    if (const auto player = Ports::SummonerMgr::Player()) {
        AddInfo("name", player->second);
        AddInfo("instance", player->first);
    }
    AddInfo("gameEndTime", std::to_string(endTime_ / 1000));
    const std::string seconds = std::to_string((endTime_ - startTime_) / 1000);
    AddInfo("deltaTime", seconds);
    AddInfo("gameTime", seconds);
    AddInfo("version", std::to_string(SettingMgr::VersionConfig().SvnVersion));
    const AuxDataManager& aux = AuxDataManager::Instance();
    AddInfo("IsProxyAcceleration",
            aux.IsProxyAcceleration ? "false" : "true");   // as the reports' readers know it
    AddInfo("IsEnableAcceleration", aux.IsEnableAcceleration ? "true" : "false");
}

// ---- The system's pings

std::vector<PingParam> ICMPPingService::Lines::Read(const std::string& line, std::int64_t now) {
    static const Regex answer(R"(: icmp_seq=(\d+) ttl=\d+ time=(\d+))");
    const auto found = answer.Matches(line);
    if (found.empty()) return {};
    const int seq = parseNumber<int>(*found[0].groups[1]).value_or(0);
    const int delay = parseNumber<int>(*found[0].groups[2]).value_or(0);
    std::vector<PingParam> pings;
    constexpr int most = 1000;   // that may be missing at once
    const int steps = seq - lastSeq_;
    for (int k = std::max(1, steps - most); k < steps; ++k)
        pings.push_back({lastSeq_ + k, 0, -1, now - (now - lastTime_) / steps * (steps - k)});
    pings.push_back({seq, 0, delay, now});
    lastSeq_ = seq;
    lastTime_ = now;
    return pings;
}

// Lets the command run until `ends`, and hands on each line of its output.
static void Ping(const std::string& ip, const std::atomic<bool>& ends,
                 const std::function<void(const std::string& line)>& read) {
    int out[2];
    if (pipe2(out, O_CLOEXEC) != 0) return;
    posix_spawn_file_actions_t files;
    posix_spawn_file_actions_init(&files);
    posix_spawn_file_actions_adddup2(&files, out[1], STDOUT_FILENO);
    const char* const arguments[] = {"ping", ip.c_str(), nullptr};
    pid_t command = 0;
    const int failed =
        posix_spawnp(&command, "ping", &files, nullptr, const_cast<char* const*>(arguments), environ);
    posix_spawn_file_actions_destroy(&files);
    close(out[1]);
    if (failed) {
        close(out[0]);
        return;
    }
    std::string text;
    for (pollfd wait{out[0], POLLIN, 0}; !ends;) {
        constexpr int patience = 100;   // milliseconds until it looks whether to end
        if (poll(&wait, 1, patience) == 0) continue;
        char bytes[1024];
        const ssize_t count = ::read(out[0], bytes, sizeof bytes);
        if (count <= 0) break;
        text.append(bytes, std::size_t(count));
        for (std::size_t end; (end = text.find('\n')) != text.npos; text.erase(0, end + 1))
            read(text.substr(0, end));
    }
    kill(command, SIGKILL);
    waitpid(command, nullptr, 0);
    close(out[0]);
}

void ICMPPingService::Start() {
    PingService::Start();
    StopJob();
    series_->Clear();
    const std::string ip = ServerInfo ? ServerInfo->Ip() : "";
    if (ip.empty()) return;
    jobEnds_ = std::make_shared<std::atomic<bool>>(false);
    ThreadPoolMgr::Instance().DoJob([ip, series = series_, ends = jobEnds_] {
        Lines lines;
        Ping(ip, *ends, [&](const std::string& line) {
            for (const PingParam& ping : lines.Read(line, NetTools::GetMillionSecond())) series->Add(ping);
        });
    });
}
void ICMPPingService::End() {
    PingService::End();
    StopJob();
}
void ICMPPingService::Dispose() {
    PingService::Dispose();
    StopJob();
}
void ICMPPingService::StopJob() {
    if (jobEnds_) *std::exchange(jobEnds_, nullptr) = true;
}
void ICMPPingService::SaveInfo() {
    PingService::SaveInfo();
    const auto pings = LstPing();
    if (pings.empty()) return;
    const int last = pings.back().index;
    AddInfo(Named("_TotalCount"), std::to_string(last));
    AddInfo(Named("_LostCount"), std::to_string(last - int(pings.size())));
}
