#include "platform/sdk/standalone_sdk.h"
#include "core/events/frame.h"
#include "core/events/ui_event_manager.h"
#include "native/base64.h"
#include "platform/device/device.h"
#include "platform/sdk/any_sdk_mono.h"

std::string StandaloneChannelSDK::PdDataEncode(const std::string& source) {
    return Replaced(ToBase64(source), "=", ".");
}
std::string StandaloneChannelSDK::GetChannelCustomParams() {
    const auto encoded = [](const char* key, const std::string& value) {
        return PdDataEncode(LooseJson::Write(TextMap{{key, value}}));
    };
    return LooseJson::Write(TextMap{{"phoneId", encoded("i", Device::GetDeviceUniqueIdentifier())},
                                    {"channel", encoded("ch", "velmar-pc")}});
}
bool StandaloneChannelSDK::ReqExitGame() {
    AnySDKMono::Instance().Call("onReqExitGameResult", R"({"code": "1", "sdkCode": "1", "sdkMsg": ""})");
    return false;
}

void StandaloneCrashLogSDK::ReportException(const std::string& name, const std::string& message,
                                            const std::string& stackTrace) {
    const std::string text = name + ":" + message + "\r\nstacktrace:" + stackTrace;
    GameLogging::Error(text);
    UIEventManager::Instance().RaiseAsyncEvent(ReportDefine::REPORT_EXCEPTION,
                                               ReportExceptionArgs{.message = text});
}
