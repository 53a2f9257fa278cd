/*
 * Gets signed storage URLs from the web server. Both public queries go through Ask, which posts
 * the method, the resource and an expiry time, and leaves an Answer waiting for the response. The
 * expiry is kept there, because the URL must carry the same one that was signed. Failures are
 * logged and reach the caller as an empty address.
 */
#include "platform/uploads/storage_helper.h"
#include "base/format.h"
#include "base/game_logging.h"
#include "base/system_time.h"
#include "base/text.h"
#include "core/assets/storage_sign_args.h"
#include "core/settings/setting_mgr.h"
#include "engine/engine.h"

namespace {
// Waits for the service's response.
struct Answer : Object {
    StorageHelper::Signed done;
    std::string key, expires;
    Ref<Answer> self;   // keeps this object alive until then

    void OnDone(WebTask& task) {
        // Moving the reference out ends the object's hold on itself, while the local one keeps it
        // alive until this method returns.
        const Ref<Answer> alive = std::move(self);
        std::string address;
        try {
            if (task.Failed()) throw std::runtime_error(task.Error());
            address = StorageHelper::ParseStorageUrl(key, expires, task.Body());
        } catch (const std::exception& error) {
            GameLogging::Error("Can't get a file's storage address: {0}", error.what());
        }
        // Outside the try block, so it is called once on success and on failure alike, and
        // exceptions from the callback aren't taken for signing errors.
        done(address);
    }
};

void Ask(const std::string& method, const std::string& key, const std::string& type,
         const StorageHelper::Signed& done) {
    const ServerConfig& servers = SettingMgr::Instance().ServerSetting();
    // Without a storage host, the callback runs before Ask returns.
    if (servers.StorageHost.empty()) return done("");
    const std::string expires = StorageHelper::GetTimeStamp(StorageHelper::OverTime),
                      request = "\n" + type + "\n" + expires + "\n";
    const std::string form =
        Format("method={0}&resource={1}&request={2}", method,
               UrlEscaped(Format("/{0}/{1}", StorageHelper::Bucket, key)), UrlEscaped(request));
    const Ref<Answer> answer = make<Answer>();
    answer->done = done;
    answer->key = key;
    answer->expires = expires;
    // The handler below gets a bare pointer, so without this reference the object would be gone
    // when Ask returns.
    answer->self = answer;
    Engine::Get()
        .Web()
        .Start({.url = servers.WebServer + "storagesign.php", .method = "POST", .body = form})
        ->OnDone.Add(bind<&Answer::OnDone>(answer.get()));
}
}   // namespace

std::string StorageHelper::GetTimeStamp(int seconds) {
    // Rounds to whole seconds: 1700000000600 ms and 1800 s give 1700000001 + 1800 = 1700001801.
    return std::to_string(std::llrint(double(SystemTime::Utc()) / 1000) + seconds);
}

void StorageHelper::QueryStorageFileURL(const std::string& key, const Signed& done) {
    Ask(StorageSignArgs::MethodGet, key, "", done);
}

void StorageHelper::SignURL(const std::string& method, const std::string& key, const Signed& done) {
    const bool isUpload = method == StorageSignArgs::MethodPut;
    Ask(method, key, isUpload ? "application/octet-stream" : "",
        [done](const std::string& address) { done(address.empty() ? address : "https://" + address); });
}

std::string StorageHelper::Address(const std::string& key) {
    return Format("{0}.{1}/{2}", Bucket, SettingMgr::Instance().ServerSetting().StorageHost, key);
}

std::string StorageHelper::ParseStorageUrl(const std::string& key, const std::string& expires,
                                           const std::string& answer) {
    // For "STS ab:cd=", sts is 0, colon 6 and end 9, which gives the account "ab" and the
    // signature "cd". The final "=" is cut off and returns escaped, as %3D.
    const std::size_t sts = answer.find("STS "), colon = answer.find(':'), end = answer.rfind('=');
    if (sts == answer.npos || colon == answer.npos || colon < sts || end == answer.npos || end < colon)
        throw std::invalid_argument("unexpected response from the signing service");
    return Format("{0}?AccessKeyId={1}&Expires={2}&Signature={3}%3D", Address(key),
                  answer.substr(sts + 4, colon - sts - 4), expires,
                  answer.substr(colon + 1, end - colon - 1));
}
