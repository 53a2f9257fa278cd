#pragma once
#include <map>
#include <memory>
#include <string>
#include <string_view>

// Not used yet: each upload asks for an address that is signed already (platform/uploads/upload_tools.h).
// The server's permission for one request to the cloud storage.
struct StorageItemSign {
    std::string key, sign, date;
    std::string_view ContentType() const { return "application/octet-stream"; }
};

// Signs uploads to and deletions from the cloud storage with signatures that the server sent beforehand: the
// client has no key of its own.
class ServerAuthListener {
public:
    using Signs = std::map<std::string, StorageItemSign, std::less<>>;   // by the object's key
    using Headers = std::map<std::string, std::string>;

    // The owner may go on adding signatures.
    ServerAuthListener(std::shared_ptr<const Signs> putSigns, std::shared_ptr<const Signs> deleteSigns)
        : putSigns_(std::move(putSigns)), deleteSigns_(std::move(deleteSigns)) {}

    // Returns the signature for the request, and completes its headers. Empty if there is none.
    std::string onCalAuthRequest(std::string_view method, std::string_view resource, Headers& headers) const;

private:
    const Signs* GetSignCollect(std::string_view method) const;

    const std::shared_ptr<const Signs> putSigns_, deleteSigns_;
};
