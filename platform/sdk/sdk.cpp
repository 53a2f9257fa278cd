#include "platform/sdk/sdk.h"
#include "base/fields_json.h"
#include "platform/sdk/http_sdk_manager.h"

bool ILogSDK::Log(std::string_view method, const LogRoleInfo& info) {
    return java.Ask(method, false, WriteJson(info));
}
void IPaySDK::Pay(const PayOrder& payOrder) { java.Tell("pay", WriteJson(payOrder)); }
bool IHttpSDK::HttpPost(int id, const Text& url, const Text& body) {
    return java.Ask("httpPost", false, id, url, Json(HttpSDKManager::GetParamsDict(body)), none);
}
