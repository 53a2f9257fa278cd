#pragma once
#include <functional>
#include <string>

// Addresses in cloud storage that the game's signing service signs for this client. Those of players' files
// come from the lobby instead, see HttpURLManifest and ServerSignUploadTool.
struct StorageHelper {
    static constexpr const char* Bucket = "Orvanta";
    static constexpr int OverTime = 1800;   // seconds that an address is good for

    using Signed = std::function<void(const std::string& address)>;   // empty: it couldn't be signed
    static void QueryStorageFileURL(const std::string& key,
                                    const Signed& done);   // to read it; has no scheme
    static void SignURL(const std::string& method, const std::string& key, const Signed& done);   // with one

    static std::string Address(const std::string& key);   // without a scheme
    // "2026" ... the Unix time so many seconds from now.
    static std::string GetTimeStamp(int seconds);
    // The address made of the service's answer, "STS account:signature=". Throws when it is another one.
    static std::string ParseStorageUrl(const std::string& key, const std::string& expires,
                                       const std::string& answer);
};
