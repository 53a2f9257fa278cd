#pragma once
#include <functional>
#include <string>

// URLs in the cloud storage that the game's signing service signs for this client. For players' files the
// lobby signs them instead, see HttpURLManifest and ServerSignUploadTool.
struct StorageHelper {
    static constexpr const char* Bucket = "Orvanta";
    static constexpr int OverTime = 1800;   // seconds for which a URL is valid

    using Signed = std::function<void(const std::string& address)>;   // empty if it couldn't be signed
    // For reading it. The URL has no scheme.
    static void QueryStorageFileURL(const std::string& key, const Signed& done);
    // For any method. The URL includes the scheme.
    static void SignURL(const std::string& method, const std::string& key, const Signed& done);

    static std::string Address(const std::string& key);   // without a scheme
    // The Unix time, that many seconds from now.
    static std::string GetTimeStamp(int seconds);
    // Makes the URL from the service's response, "STS account:signature=". Throws if the response has another
    // form.
    static std::string ParseStorageUrl(const std::string& key, const std::string& expires,
                                       const std::string& answer);
};
