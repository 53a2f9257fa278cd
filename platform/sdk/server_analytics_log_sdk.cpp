/*
 * Reports an event by putting its category and key, with details of the player, device and client,
 * into the query of one web request. Events with a value or count go only to the debug log.
 */
#include "platform/sdk/server_analytics_log_sdk.h"
#include "core/app/ports.h"
#include "native/packages/file_manager.h"
#include "net/recovery/server_info_manager.h"
#include "platform/device/device.h"
#include "platform/sdk/any_sdk.h"

void ServerAnalyticsLogSDK::SetValue(const Text& category, const Text& key) {
    const Ref<ServerInfo> server = ServerInfoManager::Instance().GetAnalyticsServer("default");
    // An event that comes too early is dropped, not queued.
    if (!server || server->Domain().empty()) return;           // its address may still be looked up
    // Made by the first call that gets this far, then reused until the program ends.
    static const std::string runId = FileManager::GetGuid();   // identifies the reports of one run
    const auto player = Ports::SummonerMgr::Player();
    std::string url = Format("http://{0}:{1}/recordCountEvent", server->Domain(), server->Port());
    const std::pair<const char*, std::string> values[] = {
        {"?category=", category},
        {"&key=", key},
        {"&uid=", player ? player->first : ""},
        {"&deviceID=", Device::GetDeviceUniqueIdentifier()},
        {"&platform=", std::to_string(AnySDK::Instance().GetChannelID())},
        {"&clientVer=", Device::Instance().GetVersionName()},
        {"&mobileType=", Device::GetDeviceName()},
        {"&rnd=", runId},
    };
    // Names bring their own separators and only values are escaped: category `login` and key
    // `start` begin the query as `?category=login&key=start`.
    for (const auto& [name, value] : values) url += name + UrlEscaped(value);
    Engine::Get().Web().Start({.url = url});
}

void ServerAnalyticsLogSDK::AddValue(const Text& category, const Text& key) {
    GameLogging::Debug("Counted: {0} {1}", category, key);
}

void ServerAnalyticsLogSDK::AddValue(const Text& category, const Text& key, const Text& value,
                                     std::int64_t count) {
    GameLogging::Debug("Counted: {0} {1} {2} {3}", category, key, value, count);
}
