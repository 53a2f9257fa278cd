#pragma once
#include "base/ordered_map.h"
#include "base/singleton.h"
#include "net/server_info.h"
#include <atomic>
#include <mutex>
#include <unordered_map>

// How the network does, measured by the pings of heartbeats.

enum class NetState;

struct NetTools {
    // A device that can't tell how it is connected has no phone's net: it counts as WiFi.
    static NetState GetNetState();
    // The device's local clock in milliseconds since 1970, as pings carry it.
    static std::int64_t GetMillionSecond();
    // Parts of the names of reports: the day, and the moment with a random number.
    static std::string DayTime();
    static std::string TimeNow();
    // How good it is: from 1, the best, to 4; 0 without a measurement.
    static int GetGameSuggestLevel(std::int64_t maxPing);              // milliseconds
    static int GetICMPSuggestLevel(std::int64_t maxPing, bool wifi);   // to the next router, or base station
    static int GetPacketLevel(float packetLose);                       // 0.05: 5 % are lost
};

// The answer to a ping; of the events UILogicEvent_Heart, UILogicEvent_AuxHeart and UILogicEvent_Ping.
struct PingArgs {
    int index = 0, deltaTime = 0;   // which ping, and its round trip in milliseconds
    std::int64_t sendTime = 0, recvTime = 0;

    // On the wire a time has 32 bits, counted from a day in 2016; they may run over between ping and answer.
    static constexpr std::int64_t M = 1'472'300'000'000;
    static std::uint32_t Time(std::int64_t now) { return std::uint32_t(now - M); }
    static PingArgs Of(std::uint32_t time, std::uint32_t index, std::int64_t received) {
        return {int(index), int(Time(received) - time), time + M, received};
    }
};

struct PingParam {
    int index = 0;
    std::int64_t sendTime = 0;
    int deltaTime = 0;   // -1: it is lost
    std::int64_t recvTime = 0;
    std::string ToString() const;   // as reports have it
};

// A series of pings to one server during a battle, with a summary at its end for the report on the network.
class PingService : public Object {
public:
    enum PingStyle { None, RakNet, SysUDP, ICMP, ICMP_CLOUD_STORAGE, ICMP_TENGXUN, ICMP_ALI };
    explicit PingService(PingStyle style, Ref<::ServerInfo> server = {})
        : EPingStyle(style), ServerInfo(std::move(server)) {}

    const PingStyle EPingStyle;
    Ref<::ServerInfo> ServerInfo;   // that is measured

    virtual void Start();
    virtual void End();   // once: raises Remote_HeartBeatInfo_Ping
    void Clear();
    virtual void Dispose() { Clear(); }

    void Add(const PingParam& ping) { series_->Add(ping); }
    std::vector<PingParam> LstPing() const { return series_->All(); }   // in the order in which they came
    const OrderedMap<std::string, std::string>& Infos() const { return infos_; }   // the summary
    std::string Named(const char* key) const;                                      // with the style in front
    void ToFile(const std::string& name) const;   // the series and the summary, in the client's cache

protected:
    virtual void SaveInfo();
    void AddInfo(const std::string& key, std::string value) { infos_.try_emplace(key, std::move(value)); }
    std::int64_t startTime_ = 0, endTime_ = 0;   // SystemTime::Utc()

    // Workers may add to it, and have it for as long as they need it.
    class Series {
    public:
        void Add(const PingParam& ping);
        std::vector<PingParam> All() const;
        void Clear();

    private:
        mutable std::mutex mutex_;
        std::vector<PingParam> pings_;   // under the mutex
    };
    const std::shared_ptr<Series> series_ = std::make_shared<Series>();

private:
    OrderedMap<std::string, std::string> infos_;
    bool end_ = false;
};
struct PingServiceArgs {
    Ref<PingService> pingService;
};

// A service that also tells who played, and when.
class UserPingService final : public PingService {
public:
    using PingService::PingService;

private:
    void SaveInfo() override;
};

// Asks the system's ping command, on a worker thread.
class ICMPPingService final : public PingService {
public:
    using PingService::PingService;
    void Start() override;
    void End() override;
    void Dispose() override;
    ~ICMPPingService() override { StopJob(); }

    // Takes a line of the command's output: also those between it and the last one are known then, as lost.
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
    std::shared_ptr<std::atomic<bool>> jobEnds_;   // what the job looks at
};

struct PingServiceHelper {
    static int AvePing(const std::vector<PingParam>& pings);      // -1 without any
    static int BigThen100(const std::vector<PingParam>& pings);   // how many took 100 to 199 ms
    static int BigThen200(const std::vector<PingParam>& pings);
    // What nine tenths stay below; they are sorted, and there is one.
    static std::int64_t MaxDelay(const std::vector<PingParam>& pings);
};

// The battle's pings that nobody has answered yet, for the signal that the player sees.
class PingMgr : public TDataSingleton<PingMgr> {
public:
    std::unordered_map<int, std::int64_t>
        DicSendPing;                        // when each was sent, by NetTools::GetMillionSecond()
    int GetMaxDelay(int deltaTime) const;   // at least this

private:
    void OnUnload() override { DicSendPing.clear(); }
};

// Of the lobby's scene; it keeps nothing so far.
struct NetDataManager : TDataSingleton<NetDataManager> {};

// Whether the platform speeds the connection up.
struct AuxDataManager : TDataSingleton<AuxDataManager> {
    bool IsProxyAcceleration = false, IsEnableAcceleration = false;
    void OnLoad() override { IsProxyAcceleration = IsEnableAcceleration = false; }
};

// The frame rate during a battle, measured with each of its pings.
struct FPSParam {
    int index;   // of the ping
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
