/*
 * Connects the SDK code with the rest of the program. It registers the classes that are later
 * created by name, and fills the ports through which other code reaches AnySDK. It has to run
 * before the plug-in list is asked for a crash log class.
 */
#include "platform/sdk/sdk_module.h"
#include "core/app/ports.h"
#include "core/app/universe_classes.h"
#include "core/assets/id_manifest.h"
#include "core/panels/panel_classes.h"
#include "core/start/game_app.h"
#include "platform/sdk/android_back_business.h"
#include "platform/sdk/any_sdk.h"
#include "platform/sdk/global_sdk_data.h"
#include "platform/sdk/live_push.h"
#include "platform/sdk/lobby_aux_business.h"
#include "platform/sdk/sdk_plugin_factory.h"
#include "platform/sdk/standalone_sdk.h"

void RegisterSDK() {
    UniverseClasses::Add<AndroidBackBusiness, LobbyAuxBusiness, GlobalSDKDataMgr, GlobalSDKDataBusiness,
                         LivePushManager, LivePushBusiness>();
    PanelClasses::Add<GameUI::LobbyLivePushPanel>();
    SDKPluginFactory::Add<ICrashLogSDK, StandaloneCrashLogSDK>("GameUtil.SDK.StandaloneCrashLogSDK");

    // The singleton is looked up inside each call, so registering alone doesn't create AnySDK.
    const auto sdk = []() -> AnySDK& { return AnySDK::Instance(); };
    H5PathHelp::WebLoadUrl = [](const std::string& url) {
        AnySDK::Instance().WebLoadUrl(AnySDK::WebViewStyle::NewPageWebView, AnySDK::WebUrlType::WebLink, url);
    };

    // The bare call counts: the first access creates AnySDK, which then installs its functions
    // elsewhere.
    GameApp::AddPart({"AnySDK", [sdk] { sdk(); }, {}, [sdk] { sdk().Dispose(); }});
    namespace Port = Ports::AnySDK;
    Port::OpenURL = [](const std::string& url) { AnySDK::OpenURL(url); };
    Port::SetValue = [sdk](const std::string& category, const std::string& key) {
        sdk().SetValue(category, key);
    };
    Port::AddUserParam = [sdk](const std::string& key, const std::string& value) {
        sdk().AddUserParam(key, value);
    };
}
