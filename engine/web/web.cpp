/*
 * Carries out web requests with libcurl on a thread of their own and delivers the results on the
 * main thread. Web::Start and Web::Cancel put jobs and ids into lists protected by a mutex and
 * wake the thread. Its loop, Worker::Run, takes them over, drives the transfers and passes what is
 * finished to End, which stores an Answer. Web::OnFrame collects the answers, fills in the tasks
 * and calls their listeners. A canceled task is forgotten at once, and an answer that still
 * arrives for it is dropped.
 */
#include "engine/web/web.h"
#include "base/ascii.h"
#include "base/files.h"
#include "base/log.h"
#include <cstdio>
#include <curl/curl.h>
#include <fmt/format.h>
#include <mutex>
#include <thread>
#include <unistd.h>

namespace {
// A response for the main thread.
struct Answer {
    std::uint64_t id = 0;
    // The status stays 0 without an HTTP response, as with files. transferError is libcurl's code,
    // 0 if the transfer succeeded or never began.
    int status = 0, transferError = 0;
    std::string error, head, body;
};

// A running request, on the transfer thread.
struct Job {
    WebRequest request;
    Answer answer;
    // Shared with the task: the transfer thread writes it while the main thread may read it.
    std::shared_ptr<std::atomic<float>> progress;
    std::string authorities;   // replace the system's, unless empty
    std::unique_ptr<std::FILE, int (*)(std::FILE*)> file{nullptr, std::fclose};
    curl_slist* headers = nullptr;
    CURL* curl = nullptr;
    // Bytes of the response so far, including the resumeOffset bytes that an earlier request has
    // left in the file.
    std::size_t received = 0, resumeOffset = 0;

    // Both calls accept null, which is what a job has that failed early in Prepare. A handle that
    // is in use must have been taken out of `multi` before, see TakeOut.
    ~Job() {
        curl_slist_free_all(headers);
        curl_easy_cleanup(curl);
    }

    // A request that resumes has to find its part again, so the name is fixed. Others include
    // their id, so that two downloads to the same file don't mix.
    std::string PartPath() const {
        return request.resumes ? request.toFile + ".part"
                               : fmt::format("{}.part{}", request.toFile, answer.id);
    }
};

// Called by libcurl for each piece of the body. Returning less than `size`, here or through
// fwrite, makes it stop with CURLE_WRITE_ERROR.
std::size_t Receive(char* data, std::size_t, std::size_t size, void* user) {
    Job& job = *static_cast<Job*>(user);
    job.received += size;
    if (job.received > job.request.maxResponseBytes) {
        job.answer.error = "the response is too large";
        return 0;
    }
    if (job.file) return std::fwrite(data, 1, size, job.file.get());
    job.answer.body.append(data, size);
    return size;
}

std::size_t ReceiveHead(char* data, std::size_t, std::size_t size, void* user) {
    std::string& head = static_cast<Job*>(user)->answer.head;
    const std::string_view line(data, size);
    if (line.starts_with("HTTP/")) head.clear();   // the header belonged to a redirect
    // Beyond 1048576 bytes, lines are dropped, but the transfer goes on, since the full size is
    // returned.
    if (head.size() + size <= 1 << 20) head += line;
    return size;
}

// The protocol of a URL, or nothing if it isn't supported.
std::string Protocol(const std::string& url) {
    const std::string protocol = ToLower(url.substr(0, url.find("://")));
    const bool isSupported =
        protocol == "http" || protocol == "https" || (protocol == "file" && url[7] == '/');
    // Without "://", `protocol` is the whole URL. Comparing the sizes rejects a bare "https".
    return isSupported && protocol.size() < url.size() ? protocol : "";
}
}   // namespace

// Works on bytes, so é in UTF-8 becomes %C3%A9. Slashes stay, which keeps paths intact.
std::string UrlEscaped(std::string_view text) {
    std::string out;
    for (const char c : text)
        if (std::isalnum(static_cast<unsigned char>(c)) || std::string_view("/-_.~").find(c) != text.npos)
            out += c;
        else
            out += fmt::format("%{:02X}", static_cast<unsigned char>(c));
    return out;
}

struct Web::Worker {
    std::mutex mutex;   // protects the next three members
    std::vector<std::unique_ptr<Job>> added;
    std::vector<std::uint64_t> cancelled;
    std::vector<Answer> answers;

    std::atomic<bool> isEnding = false;
    // While the thread runs, others may use this for curl_multi_wakeup only.
    CURLM* multi;
    // Belongs to the transfer thread. The destructor touches it after the thread has ended.
    std::vector<std::unique_ptr<Job>> running;
    std::thread thread;

    Worker() {
        // Static, so libcurl is initialized once, however many workers there are.
        static const CURLcode started = curl_global_init(CURL_GLOBAL_DEFAULT);
        multi = curl_multi_init();
        if (started != CURLE_OK || !multi) throw std::runtime_error("can't initialize web requests");
        // Started last, when everything that Run uses exists.
        thread = std::thread([this] { Run(); });
    }

    ~Worker() {
        // Must be set before the wakeup, or the thread could see the old value and go back to
        // sleep.
        isEnding = true;
        curl_multi_wakeup(multi);
        thread.join();
        while (!running.empty()) Cancel(running.back()->answer.id);
        // libcurl wants the transfers removed first, which the calls of Cancel have done.
        curl_multi_cleanup(multi);
    }

    // Returns why the request can't start, or an empty text.
    std::string Prepare(Job& job) {
        const WebRequest& r = job.request;
        const std::string protocol = Protocol(r.url);
        if (protocol.empty()) return "not a web address";
        const bool isGet = r.method == "GET", isPost = r.method == "POST", isPut = r.method == "PUT";
        // Apart from GET there are only POST and PUT, and local files can only be read.
        if (!isGet && (protocol == "file" || !(isPost || isPut))) return "unsupported method: " + r.method;
        if (!r.toFile.empty()) {
            job.file.reset(std::fopen(job.PartPath().c_str(), r.resumes ? "ab" : "wb"));
            if (!job.file) return "can't write the file: " + r.toFile;
        }
        // The transfer continues where the part ends. These bytes also count towards
        // maxResponseBytes and the progress.
        if (r.resumes) job.received = job.resumeOffset = std::ftell(job.file.get());
        // A name with nothing after the colon makes libcurl leave that header out.
        job.headers = curl_slist_append(nullptr, "Expect:");   // large bodies needn't wait for permission
        for (const std::string& header : r.headers) {
            // The rest of the line would be sent as a header of its own.
            if (header.find_first_of("\r\n") != header.npos) return "a header contains a line break";
            job.headers = curl_slist_append(job.headers, header.c_str());
        }

        // The request's seconds limit the connecting and any later standstill, not the whole
        // transfer, so a long download may go on while bytes arrive. Redirects can lead from http
        // to https, but not back.
        CURL* const curl = job.curl = curl_easy_init();
        // libcurl copies strings like the URL, which may therefore be local. It doesn't copy the
        // body, the header list, the certificates or the job itself: they must stay in place until
        // the transfer ends. Moving the unique_ptr of a job doesn't move the job.
        const auto set = [curl](CURLoption option, auto value) { curl_easy_setopt(curl, option, value); };
        const std::string url = protocol == "file" ? "file://" + UrlEscaped(r.url.substr(7)) : r.url;
        set(CURLOPT_URL, url.c_str());
        set(CURLOPT_PROTOCOLS_STR, protocol.c_str());
        set(CURLOPT_REDIR_PROTOCOLS_STR, protocol == "http" ? "http,https" : "https");
        set(CURLOPT_FOLLOWLOCATION, 1L);
        set(CURLOPT_MAXREDIRS, 5L);
        set(CURLOPT_SSL_VERIFYPEER, 1L);
        set(CURLOPT_SSL_VERIFYHOST, 2L);
        if (!job.authorities.empty()) {
            curl_blob blob{job.authorities.data(), job.authorities.size(), CURL_BLOB_NOCOPY};
            set(CURLOPT_CAINFO_BLOB, &blob);
        }
        set(CURLOPT_NOSIGNAL, 1L);
        set(CURLOPT_QUICK_EXIT, 1L);   // the program can end without waiting for name lookups
        set(CURLOPT_CONNECTTIMEOUT_MS, long(r.seconds * 1000));
        set(CURLOPT_LOW_SPEED_LIMIT, 1L);
        set(CURLOPT_LOW_SPEED_TIME, std::max(1L, std::lround(r.seconds)));
        set(CURLOPT_HTTPHEADER, job.headers);
        // Giving libcurl a body makes the request a POST. The explicit size allows zero bytes in
        // it.
        if (!isGet) {
            set(CURLOPT_POSTFIELDSIZE_LARGE, curl_off_t(r.body.size()));
            set(CURLOPT_POSTFIELDS, r.body.data());
        }
        // Replaces just the name of the method; the body is sent as for a POST.
        if (isPut) {
            set(CURLOPT_CUSTOMREQUEST, "PUT");
            set(CURLOPT_POSTREDIR, long(CURL_REDIR_POST_ALL));   // redirects keep the method and the body
        }
        set(CURLOPT_RESUME_FROM_LARGE, curl_off_t(job.resumeOffset));
        set(CURLOPT_FAILONERROR, long(r.resumes));   // an error page isn't part of the file
        set(CURLOPT_WRITEFUNCTION, &Receive);
        set(CURLOPT_WRITEDATA, &job);
        set(CURLOPT_HEADERFUNCTION, &ReceiveHead);
        set(CURLOPT_HEADERDATA, &job);
        return "";
    }

    void Begin(std::unique_ptr<Job> job) {
        job->answer.error = Prepare(*job);
        // Such a job never reaches `multi`, but the task still gets its answer.
        if (!job->answer.error.empty()) return End(*job);
        curl_multi_add_handle(multi, job->curl);
        running.push_back(std::move(job));
    }

    // The last step of a request that wasn't canceled: puts the file in its place and stores the
    // answer. The job's answer is moved away, so it can't be used afterwards.
    void End(Job& job) {
        Answer& answer = job.answer;
        if (job.file) {
            const std::string part = job.PartPath();
            // The content must be on the disk before the file gets its final name.
            const bool isSaved = std::fflush(job.file.get()) == 0 && fsync(fileno(job.file.get())) == 0;
            job.file.reset();
            // toFile is replaced in one step and only after success; until then, an existing file
            // stays as it was.
            if (answer.error.empty() && (!isSaved || std::rename(part.c_str(), job.request.toFile.c_str())))
                answer.error = "can't write the file: " + job.request.toFile;
            // After a broken connection, the part is kept for the next attempt. It is removed if
            // the server can't continue from its end (416 or a range error) or if writing failed,
            // which includes a response that is too large.
            const bool isPartUseful = job.request.resumes && answer.status != 416 &&
                                      answer.transferError != CURLE_RANGE_ERROR &&
                                      answer.transferError != CURLE_WRITE_ERROR;
            if (!answer.error.empty() && !isPartUseful) std::remove(part.c_str());
        }
        // Locked only now, so that the main thread doesn't wait for the disk.
        const std::lock_guard lock(mutex);
        answers.push_back(std::move(answer));
    }

    // The handle must belong to a running job, since the result of the search isn't checked.
    std::unique_ptr<Job> TakeOut(const CURL* curl) {
        const auto found =
            std::find_if(running.begin(), running.end(), [&](auto& j) { return j->curl == curl; });
        std::unique_ptr<Job> job = std::move(*found);
        running.erase(found);
        curl_multi_remove_handle(multi, job->curl);
        return job;
    }

    void Finish(CURL* curl, CURLcode code) {
        const std::unique_ptr<Job> job = TakeOut(curl);
        Answer& answer = job->answer;
        long status = 0;
        curl_easy_getinfo(curl, CURLINFO_RESPONSE_CODE, &status);
        answer.status = int(status);
        answer.transferError = code;
        if (code != CURLE_OK) answer.body.clear();   // it is incomplete
        // A reason that Receive has stored takes precedence over libcurl's general one. Unless the
        // request resumes, an HTTP error counts as a successful transfer, so the status has to be
        // checked, too; the body then still has the server's error page.
        if (answer.error.empty() && code != CURLE_OK)
            answer.error = curl_easy_strerror(code);
        else if (answer.error.empty() && status >= 300)   // redirects have been followed already
            answer.error = "HTTP status " + std::to_string(status);
        End(*job);
    }

    // Ignores ids of requests that have ended in the meantime. No answer is stored, and the part
    // of a request that resumes stays for later.
    void Cancel(std::uint64_t id) {
        const auto found =
            std::find_if(running.begin(), running.end(), [&](auto& j) { return j->answer.id == id; });
        if (found == running.end()) return;
        const std::unique_ptr<Job> job = TakeOut((*found)->curl);
        if (job->file && !job->request.resumes) std::remove(job->PartPath().c_str());
    }

    void Run() {
        while (!isEnding) {
            std::vector<std::unique_ptr<Job>> newJobs;
            std::vector<std::uint64_t> cancelledIds;
            {
                // The lists are emptied under the lock but processed without it, so that Start and
                // Cancel hardly wait.
                const std::lock_guard lock(mutex);
                newJobs = std::exchange(added, {});
                cancelledIds = std::exchange(cancelled, {});
            }
            for (auto& job : newJobs) Begin(std::move(job));
            // After the new jobs, since a request may have been started and canceled since the
            // last round. Its id wouldn't be found before Begin.
            for (const std::uint64_t id : cancelledIds) Cancel(id);
            int active = 0, left = 0;
            curl_multi_perform(multi, &active);
            // Finishing a request removes its handle, which invalidates the message. So Finish
            // gets the values, not the message.
            while (const CURLMsg* message = curl_multi_info_read(multi, &left))
                if (message->msg == CURLMSG_DONE) Finish(message->easy_handle, message->data.result);
            for (const auto& job : running) {
                curl_off_t sent = 0, expected = 0;
                curl_easy_getinfo(job->curl, CURLINFO_SIZE_UPLOAD_T, &sent);
                curl_easy_getinfo(job->curl, CURLINFO_CONTENT_LENGTH_DOWNLOAD_T, &expected);
                // Counts both directions. `expected` is what is still to come after resumeOffset,
                // or not positive if unknown: with 600 bytes from before, 400 expected and 700
                // received, the progress is 700 / 1000.
                const double all = double(job->request.body.size()) +
                                   (expected > 0 ? double(expected) + double(job->resumeOffset) : 0);
                if (all > 0)
                    *job->progress = float(std::min(1., (double(sent) + double(job->received)) / all));
            }
            // Sleeps until there is network activity or a wakeup, for at most a second. A wakeup
            // that came before this call isn't lost: it makes the call return at once.
            curl_multi_poll(multi, nullptr, 0, 1000, nullptr);
        }
    }
};

Web::Web() = default;
Web::~Web() = default;

Ref<WebTask> Web::Start(WebRequest request) {
    // The thread is started by the first request.
    if (!worker_) worker_ = std::make_unique<Worker>();
    auto task = make<WebTask>();
    task->id_ = ++last_;
    tasks_.push_back(task);
    auto job = std::make_unique<Job>();
    job->answer.id = last_;
    job->progress = task->progress_;
    job->request = std::move(request);
    // A copy, so TrustAuthority affects later requests but not this one.
    job->authorities = authorities_;
    const std::lock_guard lock(worker_->mutex);
    worker_->added.push_back(std::move(job));
    curl_multi_wakeup(worker_->multi);
    return task;
}

void Web::Cancel(WebTask& task) {
    // Tasks that are done or already canceled aren't in the list. Past this line, worker_ exists,
    // since only Start adds tasks.
    if (!std::erase_if(tasks_, [&](auto& t) { return t.get() == &task; })) return;
    const std::lock_guard lock(worker_->mutex);
    worker_->cancelled.push_back(task.id_);
    curl_multi_wakeup(worker_->multi);
}

void Web::TrustAuthority(const std::string& pem) {
    // The added certificates replace the system's, so those are loaded in front of the first one.
    // The line break separates them if the file doesn't end with one.
    if (authorities_.empty())
        if (const char* system = curl_version_info(CURLVERSION_NOW)->cainfo)
            authorities_ = ReadFile(system).value_or("");
    authorities_ += "\n" + pem;
}

void Web::OnFrame() {
    if (tasks_.empty()) return;
    std::vector<Answer> answers;
    {
        const std::lock_guard lock(worker_->mutex);
        answers = std::exchange(worker_->answers, {});
    }
    for (Answer& answer : answers) {
        const auto found =
            std::find_if(tasks_.begin(), tasks_.end(), [&](auto& t) { return t->id_ == answer.id; });
        if (found == tasks_.end()) continue;   // canceled
        // Kept by its own reference and removed from the list before the listeners run, so they
        // may start or cancel requests.
        const Ref<WebTask> task = *found;
        tasks_.erase(found);
        *task->progress_ = 1;
        task->done_ = true;
        task->status_ = answer.status;
        task->transferError_ = answer.transferError;
        task->error_ = std::move(answer.error);
        task->head_ = std::move(answer.head);
        task->body_ = std::move(answer.body);
        // The other answers have already left the worker's list and would be lost if an exception
        // ended the loop.
        try {
            task->OnDone(*task);
        } catch (const std::exception& e) {
            EngineError("A web request listener failed: {0}", e.what());
        }
    }
}
