#pragma once
#include "base/multicast.h"
#include <atomic>
#include <memory>
#include <string>
#include <vector>

struct WebRequest {
    std::string url;                    // http, https, or file:/// and an unescaped path
    std::string method = "GET";         // or POST or PUT; files can only be read
    std::vector<std::string> headers;   // "Name: value"
    std::string body;
    std::string toFile;     // saves the response there instead of in memory, complete or not at all
    bool resumes = false;   // keeps a partial download beside the file, for the next try
    float seconds = 30;     // timeout without any progress
    std::size_t maxResponseBytes = 64 << 20;   // larger responses fail
};

// Escapes a text for use as a path or a value within a URL.
std::string UrlEscaped(std::string_view text);

// A response that is on its way. It arrives on the main thread, in the frame in which it is complete.
class WebTask : public Object {
public:
    bool Done() const { return done_; }
    float Progress() const { return *progress_; }   // 0 to 1, of what is sent and received
    bool Failed() const { return !error_.empty(); }
    const std::string& Error() const { return error_; }   // also set if the HTTP status isn't a success
    int Status() const { return status_; }
    // Why no response came: 5 and 6: the name of the proxy or the server is unknown; 7: it can't be reached;
    // 28: timeout; curl's other codes are rare. 0: a response came.
    int TransferError() const { return transferError_; }
    const std::string& Head() const { return head_; }   // of the response, unchanged
    const std::string& Body() const { return body_; }
    Multicast<WebTask&> OnDone;

private:
    friend class Web;
    bool done_ = false;
    std::shared_ptr<std::atomic<float>> progress_ = std::make_shared<std::atomic<float>>(0.f);
    int status_ = 0, transferError_ = 0;
    std::string error_, head_, body_;
    std::uint64_t id_ = 0;
};

// Runs any number of web requests at once, on a separate thread. Certificates are always checked.
class Web {
public:
    Web();
    ~Web();
    Ref<WebTask> Start(WebRequest request);
    void Cancel(WebTask& task);   // it never becomes done
    void OnFrame();               // called by the engine
    // Adds a trusted certificate authority, as PEM text, such as that of a company's own servers.
    void TrustAuthority(const std::string& pem);

private:
    struct Worker;
    std::unique_ptr<Worker> worker_;
    std::vector<Ref<WebTask>> tasks_;
    std::string authorities_;   // the system's and the added ones; empty if none were added
    std::uint64_t last_ = 0;
};
