#pragma once
#include "base/singleton.h"
#include "native/loose_json.h"
#include <functional>
#include <map>

// Passes the responses to requests that the platform sends back to whoever made the request.
class HttpSDKManager : public TSingleton<HttpSDKManager> {
public:
    using OnResponseCallBack =
        std::function<void(int code, const std::string& body, const std::string& headers)>;

    int AddCallback(const OnResponseCallBack& callBack);   // returns the request's id
    void RemoveCallback(int id) { callBacks_.erase(id); }
    void OnSDKResponseCallback(int id, int code, const std::string& body, const std::string& headers);

    // "name=value&name=value", without escaping. Parts that don't have exactly one = are left out.
    static std::string GetParamsString(const TextMap& paramsDict);
    static TextMap GetParamsDict(std::string_view params);

    int RecordId = 0;   // of the next request

private:
    std::map<int, OnResponseCallBack> callBacks_;
};
