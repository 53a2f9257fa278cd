/*
 * Matches responses to requests by number: AddCallback hands out an id, and OnSDKResponseCallback
 * finds the callback by it and uses it up. Also converts parameters between a map and query text.
 */
#include "platform/sdk/http_sdk_manager.h"

int HttpSDKManager::AddCallback(const OnResponseCallBack& callBack) {
    // Starts again at 0 instead of overflowing, so the largest int is never an id.
    const int id = RecordId == std::numeric_limits<int>::max() ? 0 : RecordId;
    RecordId = id + 1;
    callBacks_[id] = callBack;
    return id;
}

void HttpSDKManager::OnSDKResponseCallback(int id, int code, const std::string& body,
                                           const std::string& headers) {
    const auto found = callBacks_.find(id);
    // The request was removed or has already been answered.
    if (found == callBacks_.end()) return;
    const OnResponseCallBack callBack = found->second;
    // Erased before the call, so that the callback may itself add or remove requests. The copy
    // keeps it alive meanwhile.
    callBacks_.erase(found);
    if (callBack) callBack(code, body, headers);
}

std::string HttpSDKManager::GetParamsString(const TextMap& paramsDict) {
    std::string params;
    for (const auto& [key, value] : paramsDict) params += (params.empty() ? "" : "&") + key + "=" + value;
    return params;
}

TextMap HttpSDKManager::GetParamsDict(std::string_view params) {
    TextMap dict;
    for (const std::string& piece : Split(params, "&"))
        if (const auto parts = Split(piece, "="); parts.size() == 2) dict[parts[0]] = parts[1];
    return dict;
}
