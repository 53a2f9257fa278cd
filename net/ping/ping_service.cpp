/*
 * Turns raw ping times into statistics, levels and reports. A PingService is a series: Start notes
 * the time, pings collect in a Series guarded by a mutex, and End closes it once, lets SaveInfo
 * fill in the key-value rows and raises an event. Derived services extend SaveInfo and call the
 * base version first. ICMPPingService gets its pings from a system command on a worker thread,
 * which it ends through a shared flag.
 */
#include "net/ping/ping_service.h"
#include "base/string_helper.h"
#include "base/system_time.h"
#include "base/thread_pool.h"
#include "core/app/ports.h"
#include "core/events/game_event_manager.h"
#include "core/settings/setting_mgr.h"
#include "core/ui/ui_tools.h"
#include "native/packages/file_manager.h"
#include "net/net_manager.h"
#include "net/ping/events.h"
#include "net/ping/system_ping.h"
#include <fstream>

NetState NetTools::GetNetState() {
    const NetState state = NetManager::Instance().NetState.Value();
    // An unknown network is judged by the stricter Wi-Fi steps of GetICMPSuggestLevel.
    return state == NetState::NET_UNKNOWN ? NetState::NET_WIFI : state;
}

std::int64_t NetTools::GetMillionSecond() {
    const std::int64_t utc = SystemTime::Utc();
    const std::time_t seconds = utc / 1000;
    std::tm local{};
    localtime_r(&seconds, &local);
    // Shifts UTC to local time: at UTC+8 this adds 28,800,000 ms. Compare the result only with
    // times from this same function, not with SystemTime::Utc().
    return utc + local.tm_gmtoff * 1000;
}

std::string NetTools::DayTime() { return UIToolsOld::DayTime(); }
std::string NetTools::TimeNow() { return UIToolsOld::TimeNow(); }

int NetTools::GetICMPSuggestLevel(std::int64_t maxPing, bool isWifi) {
    const int step = isWifi ? 10 : 40;
    // Rounds up to whole steps: 25 ms is level 3 on Wi-Fi, (25 + 9) / 10, but level 1 elsewhere,
    // (25 + 39) / 40. The clamp lifts 0 ms to level 1.
    return int(std::clamp<std::int64_t>((maxPing + step - 1) / step, 1, 4));
}

int NetTools::GetGameSuggestLevel(std::int64_t maxPing) {
    return maxPing < 0 ? 0 : maxPing <= 80 ? 1 : maxPing <= 120 ? 2 : maxPing <= 200 ? 3 : 4;
}

int NetTools::GetPacketLevel(float packetLose) {
    // Written as a negation so that NaN gets level 0 along with negative values; Loss yields NaN
    // when nothing was sent.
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
    // The time fills both last fields, which gives these rows the same four columns as those of
    // PingParam.
    return StringHelper::Format("<{0}:{1}:{2}:{3}>\n", index, fps, time, time);
}

int PingServiceHelper::AvePing(const std::vector<PingParam>& pings) {
    // -1 marks "no pings", and GetGameSuggestLevel gives level 0 to negative values.
    if (pings.empty()) return -1;
    std::int64_t sum = 0;
    for (const PingParam& ping : pings) sum += ping.deltaTime;
    return int(sum / std::int64_t(pings.size()));
}

static int CountBetween(const std::vector<PingParam>& pings, int least, int most) {
    return int(std::ranges::count_if(
        pings, [&](const PingParam& ping) { return least <= ping.deltaTime && ping.deltaTime <= most; }));
}

int PingServiceHelper::BigThen100(const std::vector<PingParam>& pings) {
    // Stops at 199 so that a slow ping is counted either here or in BigThen200, never in both.
    return CountBetween(pings, 100, 199);
}

int PingServiceHelper::BigThen200(const std::vector<PingParam>& pings) {
    return CountBetween(pings, 200, INT32_MAX);
}

std::int64_t PingServiceHelper::MaxDelay(const std::vector<PingParam>& pings) {
    // Needs pings sorted by deltaTime. It skips the slowest tenth, so that a few outliers don't
    // decide the level: of 25 pings it reads index 22 and passes over the two above. An empty list
    // makes at() throw.
    return pings.at(std::size_t(float(pings.size()) * 0.9f)).deltaTime;
}

float PingServiceHelper::Loss(int answered, int sent) {
    // Duplicate replies can make "answered" exceed "sent"; the loss is then 0 instead of negative.
    return float(std::max(sent - answered, 0)) / float(sent);
}

int PingMgr::GetMaxDelay(int deltaTime) const {
    const std::int64_t now = NetTools::GetMillionSecond();
    std::int64_t maxDelay = deltaTime;
    // Pings listed in DicSendPing count with the time they have waited so far: with a delay of 60
    // ms and one sent 300 ms ago, the result is 300. The send times must come from
    // GetMillionSecond.
    for (const auto& [index, sent] : DicSendPing) maxDelay = std::max(maxDelay, now - sent);
    return int(maxDelay);
}

// ---- A series

void PingService::Start() {
    startTime_ = SystemTime::Utc();
    end_ = false;
}

void PingService::End() {
    // A second call returns here, so a series is saved and reported once per Start.
    if (std::exchange(end_, true)) return;
    // Must precede SaveInfo, because UserPingService computes the duration from it.
    endTime_ = SystemTime::Utc();
    infos_ = {};
    SaveInfo();
    PingServiceArgs args{this};
    Raise(LevelEventDefine::Remote_HeartBeatInfo_Ping, args);
}

void PingService::ToFile(const std::string& name) const {
    std::ofstream file(
        FileManager::Instance().GetCachePath(Format("{0}_{1}.txt", NetTools::TimeNow(), name)));
    for (const PingParam& ping : LstPing()) file << ping.ToString();
    for (const auto& [key, value] : infos_) file << key << ':' << value << '\n';
    // One check covers opening and writing, as a stream that has failed stays failed and ignores
    // further output.
    if (!file.flush()) GameLogging::Error("Can't write the pings to a file");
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
    // Returns a copy made under the lock, so callers can go through it while a worker keeps
    // adding.
    return pings_;
}

void PingService::Series::Clear() {
    const std::lock_guard lock(mutex_);
    pings_.clear();
}

std::string PingService::PrefixedKey(const char* key) const {
    // Indexed by EPingStyle, so the order must match its enumerators: style 2 turns "_ip" into
    // "SysUDP_ip".
    static constexpr const char* names[] = {"None",         "RakNet",  "SysUDP", "ICMP", "ICMP_CLOUD_STORAGE",
                                            "ICMP_TENGXUN", "ICMP_ALI"};
    return std::string(names[EPingStyle]) + key;
}

void PingService::SaveInfo() {
    if (ServerInfo) {
        AddInfo(PrefixedKey("_ip"), ServerInfo->Ip());
        AddInfo(PrefixedKey("_port"), std::to_string(ServerInfo->Port()));
    }
    const auto pings = LstPing();
    // The server's rows are kept without pings, but the averages are left out.
    if (pings.empty()) return;
    AddInfo(PrefixedKey("_AvePing"), std::to_string(PingServiceHelper::AvePing(pings)));
    AddInfo(PrefixedKey("_100ms"), std::to_string(PingServiceHelper::BigThen100(pings)));
    AddInfo(PrefixedKey("_200ms"), std::to_string(PingServiceHelper::BigThen200(pings)));
}

void UserPingService::SaveInfo() {
    PingService::SaveInfo();
    if (Ports::RoomMgr::CurRoomState()) AddInfo("roomid", std::to_string(Ports::RoomMgr::CurRoomId()));
    if (const auto player = Ports::SummonerMgr::Player()) {
        AddInfo("name", player->second);
        AddInfo("instance", player->first);
    }
    AddInfo("gameEndTime", std::to_string(endTime_ / 1000));
    // Whole seconds, rounded down: 61,900 ms gives "61".
    const std::string seconds = std::to_string((endTime_ - startTime_) / 1000);
    AddInfo("deltaTime", seconds);
    AddInfo("gameTime", seconds);
    AddInfo("version", std::to_string(SettingMgr::VersionConfig().SvnVersion));
    const AuxDataManager& aux = AuxDataManager::Instance();
    // Reversed, as the readers of the reports expect.
    AddInfo("IsProxyAcceleration", aux.IsProxyAcceleration ? "false" : "true");
    AddInfo("IsEnableAcceleration", aux.IsEnableAcceleration ? "true" : "false");
}

// ---- The system's pings

std::vector<PingParam> ICMPPingService::Lines::Read(const std::string& line, std::int64_t now) {
    const auto reply = SystemPing::ReadReply(line);
    if (!reply) return {};
    const auto [seq, delay] = *reply;
    std::vector<PingParam> pings;
    constexpr int maxMissing = 1000;   // pings recorded at once
    const int steps = seq - lastSeq_;
    // Fills gaps in the numbering with pings of delay -1, at evenly spread times: after number 4
    // at 1000 ms, number 7 at 4000 ms adds 5 at 2000 and 6 at 3000. Only the latest thousand are
    // added. The division by "steps" happens only inside the loop, where it is at least 2.
    for (int k = std::max(1, steps - maxMissing); k < steps; ++k)
        pings.push_back({lastSeq_ + k, 0, -1, now - (now - lastTime_) / steps * (steps - k)});
    pings.push_back({seq, 0, delay, now});
    lastSeq_ = seq;
    lastTime_ = now;
    return pings;
}

void ICMPPingService::Start() {
    PingService::Start();
    StopJob();
    series_->Clear();
    const std::string ip = ServerInfo ? ServerInfo->Ip() : "";
    if (ip.empty()) return;
    // Each job gets a new flag; setting the old one back to false could keep the previous job
    // running.
    jobEnds_ = std::make_shared<std::atomic<bool>>(false);
    // Captures shared pointers instead of "this", so the job can outlast the service. The reader
    // of lines belongs to the job, so its numbering starts afresh with each one.
    ThreadPoolMgr::Instance().DoJob([ip, series = series_, ends = jobEnds_] {
        Lines lines;
        SystemPing::Run({ip}, *ends, [&](const std::string& line) {
            for (const PingParam& ping : lines.Read(line, NetTools::GetMillionSecond())) series->Add(ping);
        });
    });
}

void ICMPPingService::End() {
    // The base version saves the series first; only then is the command told to end.
    PingService::End();
    StopJob();
}

void ICMPPingService::Dispose() {
    PingService::Dispose();
    StopJob();
}

void ICMPPingService::StopJob() {
    // Only signals and doesn't wait. Repeated calls do nothing, because the pointer is emptied.
    if (jobEnds_) *std::exchange(jobEnds_, nullptr) = true;
}

void ICMPPingService::SaveInfo() {
    PingService::SaveInfo();
    const auto pings = LstPing();
    if (pings.empty()) return;
    const int last = pings.back().index;
    AddInfo(PrefixedKey("_TotalCount"), std::to_string(last));
    AddInfo(PrefixedKey("_LostCount"), std::to_string(last - int(pings.size())));
}
