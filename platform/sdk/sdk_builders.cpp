/*
 * Fills an SDK bundle with the classes that serve one platform; the PlatformSDKBuilder alias picks
 * the builder at compile time. Each call makes new objects, which the returned bundle owns.
 */
#include "platform/sdk/sdk_builders.h"
#include "platform/sdk/official_user_sdk.h"
#include "platform/sdk/sdk_plugin_factory.h"
#include "platform/sdk/server_analytics_log_sdk.h"
#include "platform/sdk/standalone_files.h"
#include "platform/sdk/standalone_sdk.h"
#include "platform/sdk/standalone_voice.h"

SDK StandaloneSDKBuilder::GetSDK() {
    SDK sdk;
    sdk.ChannelSDK = std::make_unique<StandaloneChannelSDK>();
    sdk.UserSDK = std::make_unique<OfficialUserSDK>();
    sdk.AnalyticsLogSDK = std::make_unique<ServerAnalyticsLogSDK>();
    sdk.CrashLogSDK = std::make_unique<StandaloneCrashLogSDK>();
    sdk.PaySDK = std::make_unique<StandalonePaySDK>();
    sdk.ShopSDK = std::make_unique<StandaloneShopSDK>();
    sdk.ShareSDK = std::make_unique<StandaloneShareSDK>();
    sdk.AdSDK = std::make_unique<StandaloneAdSDK>();
    sdk.PhotographSDK = std::make_unique<StandalonePhotographSDK>();
    sdk.FileExploreSDK = std::make_unique<StandaloneFileExploreSDK>();
    sdk.MediaRecordSDK = std::make_unique<StandaloneMediaRecordSDK>();
    sdk.MediaPlaySDK = std::make_unique<StandaloneMediaPlaySDK>();
    return sdk;
}

SDK AndroidReleaseSDKBuilder::GetSDK() {
    SDK sdk;
    sdk.AnalyticsLogSDK = std::make_unique<ServerAnalyticsLogSDK>();
    // The plug-in list decides this class, so RegisterSDK must have registered it before. Without
    // an entry for the type, or with a name that isn't registered, InitPlugin returns null.
    sdk.CrashLogSDK =
        SDKPluginFactory::Instance().InitPlugin<ICrashLogSDK>(AnySDKDefine::SDK_PLUGIN_TYPE_CRASHLOG);
    return sdk;
}
