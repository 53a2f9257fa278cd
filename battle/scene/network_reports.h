#pragma once
#include "core/app/universe_parts.h"
#include "net/ping/ping_service.h"

// A form with texts and files, as web servers take it.
class WebForm {
public:
    WebForm();
    void AddField(std::string_view name, std::string_view value);
    void AddFile(std::string_view name, std::string_view fileName, std::string_view text);
    std::string ContentType() const { return "multipart/form-data; boundary=" + boundary_; }
    std::string Body() const { return parts_ + "--" + boundary_ + "--\r\n"; }

private:
    void Begin(std::string_view name);
    const std::string boundary_;
    std::string parts_;
};

// How the network did during a battle, for those who run the servers: each series of pings and frame rates
// goes into cloud storage, and at the end all of it to the server "feedback". Only when the server wants it.
class PingWriteBusiness final : public BaseSceneBusiness {
    void OnStart() override;
    void OnHeartBeatInfoPing(const PingServiceArgs& args);
    void OnHeartBeatInfoFPS(const FPSServiceArgs& args);
    void OnMemoryKey(const std::string& key) { form_.AddField("memory", key); }
    void SendToServer();
    std::string AddSeries(const std::string& name, const std::string& fileName, const std::string& lines);
    WebForm form_;
};

// Lets the platform watch the way to the battle's server from the battle's start to its end.
class CloudMonitorBusiness final : public BaseSceneBusiness {
    void OnStart() override;
    void OnBattleBegun();
    void OnBattleOver();
};
