/*
 * Holds the SDK methods that turn records into JSON before they hand them to the Java side.
 */
#include "platform/sdk/sdk.h"
#include "base/fields_json.h"
#include "platform/sdk/http_sdk_manager.h"

bool ILogSDK::Log(std::string_view method, const LogRoleInfo& info) {
    return java.Ask(method, false, WriteJson(info));
}

// Shared content is a text, picture, music or page, with a comment.
std::string IShareSDK::ConvertShareContent(const ::ShareContent& content) {
    Text shared, comment = content.Text;
    switch (content.ShareContentType) {
    // The text is itself the content, so it moves there and the comment becomes empty instead of
    // repeating it.
    case SDK_SHARE_CONTENT_TYPE_TEXT: shared = std::exchange(comment, ""); break;
    case SDK_SHARE_CONTENT_TYPE_IMAGE:
        // A local file takes precedence over an address.
        shared = content.ImagePath.empty() ? content.ImageUrl : content.ImagePath;
        break;
    case SDK_SHARE_CONTENT_TYPE_MUSIC: shared = content.MusicUrl; break;
    case SDK_SHARE_CONTENT_TYPE_WEB: shared = content.Url; break;
    // An unknown type is still sent with its number, but without content or comment.
    default: comment = "";
    }
    return Json(
        {{"type", std::to_string(content.ShareContentType)}, {"content", shared}, {"comment", comment}});
}

bool ITalkSDK::SendMessage(const TalkContent& content) { return Talk("talkSendMessage", WriteJson(content)); }
void IPaySDK::Pay(const PayOrder& payOrder) { java.Tell("pay", WriteJson(payOrder)); }

bool IHttpSDK::HttpPost(int id, const Text& url, const Text& body) {
    // The Java side receives the parameters as a JSON object: "a=1&b=2" becomes an object with a
    // and b. The last argument is left empty.
    return java.Ask("httpPost", false, id, url, Json(HttpSDKManager::GetParamsDict(body)), none);
}
