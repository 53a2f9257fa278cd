#include "platform/sdk/sdk_module.h"
#include "core/app/ports.h"
#include "core/app/universe_classes.h"
#include "platform/sdk/android_back_business.h"
#include "platform/sdk/any_sdk.h"
#include "platform/sdk/sdk_plugin_factory.h"
#include "platform/sdk/standalone_sdk.h"

void RegisterSDK() {
    UniverseClasses::AddBusiness<AndroidBackBusiness>("AndroidBackBusiness");
    SDKPluginFactory::Add<ICrashLogSDK, StandaloneCrashLogSDK>("GameUtil.SDK.StandaloneCrashLogSDK");

    using Port = Ports::AnySDK;
    const auto sdk = []() -> AnySDK& { return AnySDK::Instance(); };
    Port::Create = [sdk] { sdk(); };
    Port::Dispose = [sdk] { sdk().Dispose(); };
    Port::SetValue = [sdk](const std::string& category, const std::string& key) {
        sdk().SetValue(category, key);
    };
    Port::AddUserParam = [sdk](const std::string& key, const std::string& value) {
        sdk().AddUserParam(key, value);
    };
    Port::GetChannelID = [sdk] { return sdk().GetChannelID(); };
}
