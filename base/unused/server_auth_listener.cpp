/*
 * Looks up a ready-made signature for a storage request: the method selects one of two maps, the
 * resource path gives the key, and the entry found supplies both the result and the headers. A
 * refused request is logged, gets an empty string and leaves the headers as they were.
 */
#include "base/unused/server_auth_listener.h"
#include "base/game_logging.h"

namespace {
// "/bucket/path/name" is the object "path/name".
std::string_view GetTaskKey(std::string_view resource) {
    // The search starts behind the leading slash: "/bucket/a/b" gives "a/b", and "/bucket" an
    // empty key.
    const std::size_t slash = resource.find('/', 1);
    return slash == std::string_view::npos ? std::string_view() : resource.substr(slash + 1);
}
}   // namespace

std::string ServerAuthListener::onCalAuthRequest(std::string_view method, std::string_view resource,
                                                 Headers& headers) const {
    const Signs* signs = GetSignCollect(method);
    if (!signs) return {};
    const std::string_view key = GetTaskKey(resource);
    if (const auto found = signs->find(key); found != signs->end()) {
        const StorageItemSign& item = found->second;
        if (!item.sign.empty()) {
            headers["Date"] = item.date;
            headers["Content-Type"] = item.ContentType();
            return item.sign;
        }
        GameLogging::Error("The signature for {0} of {1} ({2}) is empty", method, resource, key);
    }
    GameLogging::Error("No signature for {0} of {1} ({2})", method, resource, key);
    return {};
}

const ServerAuthListener::Signs* ServerAuthListener::GetSignCollect(std::string_view method) const {
    // The comparison is exact, so "put" finds no map.
    if (method == "PUT") return putSigns_.get();
    if (method == "Delete") return deleteSigns_.get();
    GameLogging::Error("No signatures for {0} requests", method);
    return nullptr;
}
