#pragma once
#include "base/ordered_map.h"
#include "base/singleton.h"
#include "net/server_info.h"
#include <atomic>
#include <mutex>
#include <unordered_map>

// Network quality, measured by the pings of heartbeats.

enum class NetState;

struct NetTools {
    // Returns NET_WIFI if the device can't tell how it is connected: it has no mobile network then.
    static NetState GetNetState();
    // The device's local clock in milliseconds since 1970, as pings carry it.
    static std::int64_t GetMillionSecond();
    // Parts of report names: the day, and the current time with a random number.
    static std::string DayTime();
    static std::string TimeNow();
    // Quality levels from 1 (best) to 4; 0: not measured.
    static int GetGameSuggestLevel(std::int64_t maxPing);   // milliseconds
    static int GetICMPSuggestLevel(std::int64_t maxPing,
                                   bool isWifi);   // to the next router, or base station
    static int GetPacketLevel(float packetLose);   // 0.05: 5 % are lost
};

// The reply to a ping; argument of the events UILogicEvent_Heart, UILogicEvent_AuxHeart and
// UILogicEvent_Ping.
struct PingArgs {
    int index = 0, deltaTime = 0;   // which ping, and its round trip in milliseconds
    std::int64_t sendTime = 0, recvTime = 0;

    // On the wire, times have 32 bits and count from a day in 2016 (M); they may overflow between ping and
    // reply.
    static constexpr std::int64_t M = 1'472'300'000'000;
    static std::uint32_t Time(std::int64_t now) { return std::uint32_t(now - M); }

    static PingArgs Of(std::uint32_t time, std::uint32_t index, std::int64_t received) {
        return {int(index), int(Time(received) - time), time + M, received};
    }
};

struct PingParam {
    int index = 0;
    std::int64_t sendTime = 0;
    int deltaTime = 0;   // -1: lost
    std::int64_t recvTime = 0;
    std::string ToString() const;   // in the format of the reports
};

// A series of pings to one server during a battle, with a summary at its end for the network report.
class PingService : public Object {
public:
    enum PingStyle { None, RakNet, SysUDP, ICMP, ICMP_CLOUD_STORAGE, ICMP_TENGXUN, ICMP_ALI };

    explicit PingService(PingStyle style, Ref<::ServerInfo> server = {})
        : EPingStyle(style), ServerInfo(std::move(server)) {}

    const PingStyle EPingStyle;
    Ref<::ServerInfo> ServerInfo;   // the server being measured

    virtual void Start();
    virtual void End();   // raises Remote_HeartBeatInfo_Ping, but only once
    void Clear();
    virtual void Dispose() { Clear(); }

    void Add(const PingParam& ping) { series_->Add(ping); }
    std::vector<PingParam> LstPing() const { return series_->All(); }              // in order of arrival
    const OrderedMap<std::string, std::string>& Infos() const { return infos_; }   // the summary
    std::string PrefixedKey(const char* key) const;   // with the style's name in front
    void ToFile(const std::string& name) const;       // the series and the summary, in the client's cache

protected:
    virtual void SaveInfo();
    void AddInfo(const std::string& key, std::string value) { infos_.try_emplace(key, std::move(value)); }
    std::int64_t startTime_ = 0, endTime_ = 0;   // SystemTime::Utc()

    // Shared with worker threads, which may add to it for as long as they run.
    class Series {
    public:
        void Add(const PingParam& ping);
        std::vector<PingParam> All() const;
        void Clear();

    private:
        mutable std::mutex mutex_;
        std::vector<PingParam> pings_;   // guarded by the mutex
    };

    const std::shared_ptr<Series> series_ = std::make_shared<Series>();

private:
    OrderedMap<std::string, std::string> infos_;
    bool end_ = false;
};

struct PingServiceArgs {
    Ref<PingService> pingService;
};

// Also reports who played, and when.
class UserPingService final : public PingService {
public:
    using PingService::PingService;

private:
    void SaveInfo() override;
};

// Runs the system's ping command on a worker thread.
class ICMPPingService final : public PingService {
public:
    using PingService::PingService;
    void Start() override;
    void End() override;
    void Dispose() override;
    ~ICMPPingService() override { StopJob(); }

    // Reads a line of the command's output. Pings missing since the previous reply are returned, too, as
    // lost.
    class Lines {
    public:
        std::vector<PingParam> Read(const std::string& line, std::int64_t now);

    private:
        int lastSeq_ = 0;
        std::int64_t lastTime_ = 0;
    };

private:
    void SaveInfo() override;
    void StopJob();
    std::shared_ptr<std::atomic<bool>> jobEnds_;   // set to end the job
};

struct PingServiceHelper {
    static int AvePing(const std::vector<PingParam>& pings);      // -1 if there are none
    static int BigThen100(const std::vector<PingParam>& pings);   // how many took 100 to 199 ms
    static int BigThen200(const std::vector<PingParam>& pings);
    // The delay that nine tenths of the pings stay below. `pings` must be sorted and not empty.
    static std::int64_t MaxDelay(const std::vector<PingParam>& pings);
    static float Loss(int answered, int sent);   // 0.05: 5 % are lost
};

// Unanswered pings of the battle, for the signal strength shown to the player.
class PingMgr : public TDataSingleton<PingMgr> {
public:
    std::unordered_map<int, std::int64_t> DicSendPing;   // send times, by NetTools::GetMillionSecond()
    int GetMaxDelay(int deltaTime) const;                // the longest delay, at least `deltaTime`

private:
    void OnUnload() override { DicSendPing.clear(); }
};

// Belongs to the lobby's scene; holds nothing so far.
struct NetDataManager : TDataSingleton<NetDataManager> {};

// Whether the platform accelerates the connection.
struct AuxDataManager : TDataSingleton<AuxDataManager> {
    bool IsProxyAcceleration = false, IsEnableAcceleration = false;
    void OnLoad() override { IsProxyAcceleration = IsEnableAcceleration = false; }
};

// The frame rate during a battle, measured with each ping.
struct FPSParam {
    int index;   // number of the ping
    std::int64_t time;
    int fps;
    std::string ToString() const;
};

struct FPSService : Object {
    std::vector<FPSParam> lstFPS;
};

struct FPSServiceArgs {
    Ref<FPSService> fpsService;
};
