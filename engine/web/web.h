#pragma once
#include "base/multicast.h"
#include <atomic>
#include <memory>
#include <string>
#include <vector>

struct WebRequest {
    std::string url;                    // http, https, or file:/// and a path as it is
    std::string method = "GET";         // or POST or PUT; files are only read
    std::vector<std::string> headers;   // "Name: value"
    std::string body;
    std::string toFile;               // the answer goes there instead of into memory; whole or not at all
    bool resumes = false;             // what came of a broken one waits beside it for the next try
    float seconds = 30;               // without progress until it fails
    std::size_t largest = 64 << 20;   // answers beyond that fail
};

// A text as a path or a value within an address.
std::string UrlEscaped(std::string_view text);

// An answer on its way. It is told on the main thread, in the frame in which it is complete.
class WebTask : public Object {
public:
    bool Done() const { return done_; }
    float Progress() const { return *progress_; }   // 0 to 1, of what is sent and received
    bool Failed() const { return !error_.empty(); }
    const std::string& Error() const { return error_; }   // also for an HTTP status that isn't one of success
    int Status() const { return status_; }
    // Why nothing came: 5 and 6 the proxy's or the server's name is unknown, 7 it can't be reached, 28 it
    // took too long; others, of curl, are rare. 0: something came.
    int TransferError() const { return transferError_; }
    const std::string& Head() const { return head_; }   // the answer's, as it came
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

// Web requests, any number at once, on a thread of their own. Certificates are always checked.
class Web {
public:
    Web();
    ~Web();
    Ref<WebTask> Start(WebRequest request);
    void Cancel(WebTask& task);   // it is never done
    void OnFrame();               // by the engine
    // One more certificate authority to trust, as PEM text: that of a company's own servers.
    void TrustAuthority(const std::string& pem);

private:
    struct Worker;
    std::unique_ptr<Worker> worker_;
    std::vector<Ref<WebTask>> tasks_;
    std::string authorities_;   // when some were added: with the system's
    std::uint64_t last_ = 0;
};
