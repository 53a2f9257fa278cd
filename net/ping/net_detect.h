#pragma once
#include "core/app/universe_parts.h"
#include "net/ping/ping_service.h"

// Measures the way from the device to the nearest router that answers, or on the phone's net to the server
// "icmp": finds it with pings that may go one, two or three steps, then sends it fifty. The settings' page
// hears of the result by NetDetect_Result.
class NetDetect final {
public:
    ~NetDetect() { Stop(); }
    void Start();
    void Stop();   // nobody hears of it, until the time would have run out
    void Cancel() {
        Stop();
        timeOut_ = 0;
    }
    void OnUpdate(float elapse);

private:
    // What the workers have found. An older measurement's keep their own.
    struct Findings {
        std::atomic<bool> ends = false;
        std::mutex mutex;   // of all below
        bool traced = false;
        std::string router;   // empty: none has answered
        int commands = 0;     // that have ended
        std::vector<PingParam> pings;
    };
    using Shared = std::shared_ptr<Findings>;
    static void Trace(const Shared& found, const std::string& host);
    static void Ping(const Shared& found, int id);
    void Done();

    Shared found_;                        // null: nothing runs
    int started_ = 0;                     // ping commands
    float untilNext_ = 0, timeOut_ = 0;   // seconds; 0: it doesn't run
};

// The network test of the settings: this one, and the game's own pings to the server "udp".
class NetDetectBusiness final : public BaseSceneBusiness, public IUpdate {
    void OnStart() override;
    void OnEnd() override { detect_.Stop(); }
    void OnUpdate(float elapse) override { detect_.OnUpdate(elapse); }
    void OnDetectStart();
    void OnNetDetectStop();
    void OnChangeNetwork() { detect_.Stop(); }
    NetDetect detect_;
};
