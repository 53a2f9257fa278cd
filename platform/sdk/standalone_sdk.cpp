#include "platform/sdk/standalone_sdk.h"
#include "core/events/ui_event_manager.h"
#include "core/panels/windows/window.h"
#include "engine/text/localization.h"
#include "native/base64.h"
#include "native/packages/file_manager.h"
#include "platform/device/device.h"
#include "platform/sdk/any_sdk.h"
#include "platform/sdk/any_sdk_mono.h"
#include "platform/sdk/events.h"
#include <glib.h>
#include <random>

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

void StandaloneAdSDK::ShowAd(AdType, const Map&) {
    AnySDKMono::Instance().Call("onAdResult",
                                Format(R"({{"code": {0}, "info": ""}})", int(AnySDKDefine::AdResult::NoAd)));
}

static std::string NewReceipt(const std::string& goods) {
    static std::random_device system;
    return LooseJson::Write(
        TextMap{{"package_id", goods}, {"receipt", Format("desktop-{0}-{1}", system(), system())}});
}

// `receipt` belongs to the SDK, which outlives all windows.
static void ConfirmFreePurchase(const char* answers, std::string& receipt, const std::string& goods,
                                const std::string& title) {
    receipt.clear();
    GameUI::Window::Confirm("Pay.NoMoney.Text", {.title = title, .okCallback = [=, &receipt](bool yes) {
                                                     if (yes) receipt = NewReceipt(goods);
                                                     AnySDKMono::Instance().Call(
                                                         answers, yes ? R"({"code": 0})" : R"({"code": -4})");
                                                 }});
}

void StandalonePaySDK::Pay(const PayOrder& payOrder) {
    ConfirmFreePurchase("onPayResult", receipt_, payOrder.PayOrderId,
                        LocalText("Pay.NoMoney.Order", payOrder.PayAmount));
}

void StandaloneShopSDK::OpenShop(const TextMap& params) {
    const auto goods = params.find("id"), diamonds = params.find("diamonds");
    if (goods == params.end()) return;
    ConfirmFreePurchase("onShopPayResult", receipt_, goods->second,
                        diamonds == params.end() ? "Pay.NoMoney.Title"
                                                 : LocalText("Pay.NoMoney.Order", diamonds->second));
}

static std::string PicturesFolder() {
    if (const char* const folder = std::getenv("XDG_PICTURES_DIR")) return folder;
    if (const char* const folder = g_get_user_special_dir(G_USER_DIRECTORY_PICTURES)) return folder;
    const char* const home = std::getenv("HOME");
    return std::string(home ? home : ".") + "/Pictures";
}

bool StandaloneShareSDK::ShareContent(SharePlatformType platform, const ::ShareContent& content) {
    if (!IsSupportPlatform(platform) ||
        content.ShareContentType != AnySDKDefine::SDK_SHARE_CONTENT_TYPE_IMAGE)
        return false;
    const std::string path =
        FileManager::CombinePath(PicturesFolder(), FileManager::GetFullName(content.ImagePath));
    FileManager& files = FileManager::Instance();
    if (!files.WriteFile(path, files.ReadFile(content.ImagePath))) return false;
    AnySDK::Browser("file://" + path);
    AnySDKMono::Instance().Call("onShareResult", R"({"code": "0", "sdkCode": "", "sdkMsg": ""})");
    return true;
}
