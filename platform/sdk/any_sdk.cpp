/*
 * Connects the client to the SDKs of the platform it runs on. Init picks them and hooks this
 * object into image loading and the log, and Dispose undoes the hooks. The other functions here
 * are those that do more than pass a call on: they complete the data, check it, or handle a
 * missing feature. Where a feature is missing, payments and requests are answered through
 * AnySDKMono, the same way as real answers, so callers need no second path.
 */
#include "platform/sdk/any_sdk.h"
#include "base/call_stack.h"
#include "base/class_name.h"
#include "core/assets/resources_mgr.h"
#include "core/events/analytics_log_define.h"
#include "core/settings/define_config_mgr.h"
#include "engine/text/localization.h"
#include "platform/device/device.h"
#include "platform/sdk/any_sdk_mono.h"
#include "platform/sdk/sdk_builders.h"
#include "platform/sdk/sdk_plugin_factory.h"
#include <SDL2/SDL_misc.h>
#include <rapidjson/document.h>
#include <rapidjson/writer.h>

void AnySDK::Init() {
    // The result isn't used; the call makes sure that the factory exists before the SDKs are
    // built.
    SDKPluginFactory::Instance();
    sdk_ = PlatformSDKBuilder::GetSDK();
    SetLogLevel(LogLevel::Error);
    NativeImageMgr& photos = ResourcesMgr::Instance().NativeImages();
    // These two look the instance up at each call, while the reporter below holds `this` and so
    // must be removed before the object goes.
    photos.GetImageSize = [](const Text& path) { return Instance().GetImageSize(path); };
    photos.GetThumbImageDatas = [](const Text& path, int width, int height) {
        return Instance().GetThumbImageDatas(path, width, height);
    };
    GameLogging::SetReporter([this](const Text& name, const Text& text, const Text& stack) {
        ReportException(name, text, stack);
    });
}

// Cuts the hooks before giving up the singleton, so that neither images nor the log call into it
// afterwards.
void AnySDK::Dispose() {
    NativeImageMgr& photos = ResourcesMgr::Instance().NativeImages();
    photos.GetImageSize = nullptr;
    photos.GetThumbImageDatas = nullptr;
    GameLogging::SetReporter({});
    TSingleton::Dispose();
}

void (*AnySDK::Browser)(const Text&) = [](const Text& url) { SDL_OpenURL(url.c_str()); };

void AnySDK::OpenURL(const Text& url) {
    // Any other scheme, or a bare file path, is logged and goes no further.
    if (url.starts_with("https://") || url.starts_with("http://")) return Browser(url);
    GameLogging::Error("Can't open {0}: not a web address", url);
}

void AnySDK::SetURL(const Text& url) {
    if (!url.empty()) GameLogging::Info("The account's URL is {0}", url);
    sdk_.UserSDK->SetURL(url);
}

void AnySDK::Login() {
    SetValue(AnalyticsLogDefine::category_login, AnalyticsLogDefine::event_login_login_sdk_start);
    GameLogging::Info("Asking the platform to log the player in");
    if (GameApp* const app = GameApp::Reference())   // null if only screens are drawn
        Engine::Get().Routines().Start(*app, DelayLogin(), "DelayLogin");
}

Routine AnySDK::DelayLogin() {
    // Lets the current frame finish before the platform takes over.
    co_await EndOfFrame{};
    sdk_.UserSDK->Login();
}

void AnySDK::SaveUid(const Text& uid) {
    tmpUid_ = uid;
    sdk_.UserSDK->SaveUid(uid);
}

// Adds the device's id to the channel's JSON: {"a":1} becomes {"a":1,"deviceId":"..."}, and an
// empty text counts as {}. Text that isn't a JSON object, or that already has the id, is returned
// unchanged.
AnySDK::Text AnySDK::GetChannelCustomParams() {
    const Text params = sdk_.ChannelSDK->GetChannelCustomParams();
    rapidjson::Document json;
    json.Parse(params.empty() ? "{}" : params.c_str());
    if (json.HasParseError() || !json.IsObject() || json.HasMember("deviceId")) return params;
    const Text id = Device::GetDeviceUniqueIdentifier();
    // Passing the allocator makes the value copy the text instead of pointing into `id`.
    json.AddMember("deviceId", rapidjson::Value(id.c_str(), json.GetAllocator()), json.GetAllocator());
    rapidjson::StringBuffer buffer;
    rapidjson::Writer writer(buffer);
    json.Accept(writer);
    return buffer.GetString();
}

// Without recharging, the order fails with code "-1" and the SDK never sees it.
void AnySDK::Pay(const PayOrder& payOrder) {
    if (DefineConfigMgr::SupportRecharge) return sdk_.PaySDK->Pay(payOrder);
    AnySDKMono::Instance().Call("onPayResult",
                                R"({"code": "-1", "sdkCode": "-1", "sdkMsg": "Not Support Recharge!"})");
}

void AnySDK::ReportException(const std::exception& e, const Text& message) {
    ReportException(ClassName(typeid(e)), message, CallStack());
}

// The other overload and the log's reporter both end here.
void AnySDK::ReportException(const Text& name, const Text& message, const Text& stackTrace) {
    AddUserParam("ParamState", LocalText("Msg_IDontKnow"));
    sdk_.CrashLogSDK->ReportException(name, message, stackTrace);
}

bool AnySDK::TalkSendMessage(TalkContent& content) {
    const auto now = std::chrono::system_clock::now().time_since_epoch();
    content.SendTime = int(std::chrono::duration_cast<std::chrono::seconds>(now).count());
    return sdk_.TalkSDK->SendMessage(content);
}

bool AnySDK::WebLoadUrl(WebViewStyle style, WebUrlType type, Text url) {
    const bool isLink = type == WebUrlType::WebLink;
    if (isLink && !url.empty() && !url.starts_with("http")) url = "http://" + url;
    if (DefineConfigMgr::SupportH5 && sdk_.WebBrowserSDK->LoadUrl(style, type, url)) return true;
    if (isLink) OpenURL(url);
    return isLink;
}

bool AnySDK::WebHideView(WebViewStyle style) {
    return DefineConfigMgr::SupportH5 && sdk_.WebBrowserSDK->HideView(style);
}

bool AnySDK::WebHideAllViews() { return DefineConfigMgr::SupportH5 && sdk_.WebBrowserSDK->HideAllViews(); }

bool AnySDK::WebSetInnerViewMargins(int left, int top, int right, int bottom) {
    return DefineConfigMgr::SupportH5 && sdk_.WebBrowserSDK->SetInnerViewMargins(left, top, right, bottom);
}

Vector2 AnySDK::GetImageSize(const Text& path) {
    // The SDK answers in JSON; unless both sides are there, the size is 0, 0.
    const auto size = LooseJson::Object(sdk_.PhotographSDK->GetImageSize(path));
    if (!size || !size->Has("width") || !size->Has("height")) return {};
    return {size->Get<float>("width"), size->Get<float>("height")};
}

void AnySDK::PlayerServiceSetSex(Sex value) {
    constexpr const char* names[] = {"Unknown", "Male", "Female"};
    // A negative value becomes a huge index, so it fails the range check too and is sent as its
    // number: -1 gives "-1".
    const auto index = std::size_t(value);
    PlayerServiceSetUserInfo("sex", index < std::size(names) ? names[index] : std::to_string(int(value)));
}

namespace {
// Delivers an answer with code 2 to the callback registered under this id. The doubled braces are
// Format's escape for single ones.
void FailRequest(int id) {
    AnySDKMono::Instance().Call("onHttpResponse",
                                Format(R"({{"id": {0}, "code": 2, "body": "", "headers": ""}})", id));
}
}   // namespace

void AnySDK::HttpGet(const Text& url, const OnResponseCallBack& cb) {
    // Registered before sending, so that even an answer during the call finds its callback.
    const int id = HttpSDKManager::Instance().AddCallback(cb);
    if (!sdk_.HttpSDK->HttpGet(id, url)) FailRequest(id);
}

void AnySDK::HttpPost(const Text& url, const OnResponseCallBack& cb, const Text& body) {
    const int id = HttpSDKManager::Instance().AddCallback(cb);
    if (!sdk_.HttpSDK->HttpPost(id, url, body)) FailRequest(id);
}
