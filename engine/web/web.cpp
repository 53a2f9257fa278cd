#include "engine/web/web.h"
#include "engine/files.h"
#include <atomic>
#include <cstdio>
#include <curl/curl.h>
#include <mutex>
#include <thread>

namespace {
struct Job {
    std::uint64_t id;
    WebRequest request;
    std::string authorities;
    std::string body, error;
    long status = 0;
    std::FILE* file = nullptr;
    curl_slist* headers = nullptr;
    CURL* curl = nullptr;
    std::size_t received = 0;
    bool tooLarge = false, cancelled = false;

    ~Job() {
        if (file) std::fclose(file);
        curl_slist_free_all(headers);
        curl_easy_cleanup(curl);
    }
};
struct Answer {
    std::uint64_t id;
    float progress;
    bool done;
    int status;
    std::string error, body;
};

std::size_t Receive(char* data, std::size_t, std::size_t size, void* user) {
    Job& job = *static_cast<Job*>(user);
    job.received += size;
    if (job.received > job.request.largest) {
        job.tooLarge = true;
        return 0;
    }
    if (job.file) return std::fwrite(data, 1, size, job.file);
    job.body.append(data, size);
    return size;
}
const std::string& SystemAuthorities() {
    static const std::string all = ReadFile("/etc/ssl/certs/ca-certificates.crt").value_or("");
    return all;
}
}   // namespace

struct Web::Worker {
    std::mutex mutex;   // over what follows
    std::vector<std::unique_ptr<Job>> added;
    std::vector<std::uint64_t> cancelled;
    std::vector<Answer> answers;
    std::string extraAuthority;

    std::atomic<bool> ends = false;
    CURLM* multi = curl_multi_init();
    std::vector<std::unique_ptr<Job>> running;
    std::thread thread{[this] { Run(); }};

    ~Worker() {
        ends = true;
        curl_multi_wakeup(multi);
        thread.join();
        for (const auto& job : running) curl_multi_remove_handle(multi, job->curl);
        running.clear();
        curl_multi_cleanup(multi);
    }

    void Begin(std::unique_ptr<Job> job) {
        CURL* curl = job->curl = curl_easy_init();
        const WebRequest& r = job->request;
        if (!r.toFile.empty() && !(job->file = std::fopen((r.toFile + ".part").c_str(), "wb"))) {
            job->error = "the file can't be written: " + r.toFile;
            return End(*job);
        }
        for (const std::string& header : r.headers)
            job->headers = curl_slist_append(job->headers, header.c_str());
        const bool secure = r.url.starts_with("https:");
        curl_easy_setopt(curl, CURLOPT_URL, r.url.c_str());
        curl_easy_setopt(curl, CURLOPT_PROTOCOLS_STR, "http,https,file");
        curl_easy_setopt(curl, CURLOPT_REDIR_PROTOCOLS_STR, secure ? "https" : "http,https");
        curl_easy_setopt(curl, CURLOPT_FOLLOWLOCATION, 1L);
        curl_easy_setopt(curl, CURLOPT_MAXREDIRS, 5L);
        curl_easy_setopt(curl, CURLOPT_SSL_VERIFYPEER, 1L);
        curl_easy_setopt(curl, CURLOPT_SSL_VERIFYHOST, 2L);
        if (!job->authorities.empty()) {
            curl_blob blob{job->authorities.data(), job->authorities.size(), CURL_BLOB_NOCOPY};
            curl_easy_setopt(curl, CURLOPT_CAINFO_BLOB, &blob);
        }
        curl_easy_setopt(curl, CURLOPT_NOSIGNAL, 1L);
        curl_easy_setopt(curl, CURLOPT_CONNECTTIMEOUT_MS, long(r.seconds * 1000));
        curl_easy_setopt(curl, CURLOPT_LOW_SPEED_LIMIT, 1L);
        curl_easy_setopt(curl, CURLOPT_LOW_SPEED_TIME, std::max(1L, long(r.seconds)));
        curl_easy_setopt(curl, CURLOPT_HTTPHEADER, job->headers);
        if (r.method != "GET") {
            curl_easy_setopt(curl, CURLOPT_CUSTOMREQUEST, r.method.c_str());
            curl_easy_setopt(curl, CURLOPT_POSTFIELDSIZE_LARGE, curl_off_t(r.body.size()));
            curl_easy_setopt(curl, CURLOPT_POSTFIELDS, r.body.data());
        }
        curl_easy_setopt(curl, CURLOPT_WRITEFUNCTION, &Receive);
        curl_easy_setopt(curl, CURLOPT_WRITEDATA, job.get());
        curl_multi_add_handle(multi, curl);
        running.push_back(std::move(job));
    }

    void End(Job& job) {
        if (job.file) {
            const bool whole =
                std::fflush(job.file) == 0 && std::fclose(std::exchange(job.file, nullptr)) == 0;
            const std::string part = job.request.toFile + ".part";
            if (job.error.empty() && (!whole || std::rename(part.c_str(), job.request.toFile.c_str())))
                job.error = "the file can't be written: " + job.request.toFile;
            if (!job.error.empty()) std::remove(part.c_str());
        }
        if (job.cancelled) return;
        const std::lock_guard lock(mutex);
        answers.push_back({job.id, 1, true, int(job.status), std::move(job.error), std::move(job.body)});
    }

    void Finish(CURL* curl, CURLcode code) {
        const auto at =
            std::find_if(running.begin(), running.end(), [&](auto& j) { return j->curl == curl; });
        const std::unique_ptr<Job> job = std::move(*at);
        running.erase(at);
        curl_multi_remove_handle(multi, curl);
        curl_easy_getinfo(curl, CURLINFO_RESPONSE_CODE, &job->status);
        if (job->tooLarge)
            job->error = "the answer is too large";
        else if (code != CURLE_OK)
            job->error = curl_easy_strerror(code);
        else if (job->status >= 400)
            job->error = "HTTP status " + std::to_string(job->status);
        End(*job);
    }

    void Run() {
        while (!ends) {
            std::vector<std::unique_ptr<Job>> fresh;
            std::vector<std::uint64_t> stop;
            {
                const std::lock_guard lock(mutex);
                fresh = std::exchange(added, {});
                stop = std::exchange(cancelled, {});
            }
            for (auto& job : fresh) Begin(std::move(job));
            for (const std::uint64_t id : stop)
                for (const auto& job : running)
                    if (job->id == id) {
                        job->cancelled = true;
                        Finish(job->curl, CURLE_ABORTED_BY_CALLBACK);
                        break;
                    }
            int active = 0, left = 0;
            curl_multi_perform(multi, &active);
            while (const CURLMsg* message = curl_multi_info_read(multi, &left))
                if (message->msg == CURLMSG_DONE) Finish(message->easy_handle, message->data.result);
            for (const auto& job : running) {
                curl_off_t whole = 0;
                curl_easy_getinfo(job->curl, CURLINFO_CONTENT_LENGTH_DOWNLOAD_T, &whole);
                if (whole <= 0) continue;
                const std::lock_guard lock(mutex);
                answers.push_back({job->id, float(double(job->received) / double(whole)), false, 0, {}, {}});
            }
            curl_multi_poll(multi, nullptr, 0, 1000, nullptr);
        }
    }
};

Web::Web() = default;
Web::~Web() = default;

Ref<WebTask> Web::Start(WebRequest request) {
    if (!worker_) {
        static const CURLcode started = curl_global_init(CURL_GLOBAL_DEFAULT);
        (void)started;
        worker_ = std::make_unique<Worker>();
    }
    auto task = make<WebTask>();
    task->id_ = ++last_;
    tasks_.push_back(task);
    auto job = std::make_unique<Job>();
    job->id = last_;
    job->request = std::move(request);
    const std::lock_guard lock(worker_->mutex);
    if (!worker_->extraAuthority.empty()) job->authorities = SystemAuthorities() + worker_->extraAuthority;
    worker_->added.push_back(std::move(job));
    curl_multi_wakeup(worker_->multi);
    return task;
}

void Web::Cancel(WebTask& task) {
    if (!std::erase_if(tasks_, [&](auto& t) { return t.get() == &task; })) return;
    const std::lock_guard lock(worker_->mutex);
    worker_->cancelled.push_back(task.id_);
    curl_multi_wakeup(worker_->multi);
}

void Web::TrustAuthority(const std::string& pem) {
    if (!worker_) worker_ = std::make_unique<Worker>();
    const std::lock_guard lock(worker_->mutex);
    worker_->extraAuthority += "\n" + pem;
}

void Web::OnFrame() {
    if (tasks_.empty()) return;
    std::vector<Answer> answers;
    {
        const std::lock_guard lock(worker_->mutex);
        answers = std::exchange(worker_->answers, {});
    }
    for (Answer& answer : answers) {
        const auto at =
            std::find_if(tasks_.begin(), tasks_.end(), [&](auto& t) { return t->id_ == answer.id; });
        if (at == tasks_.end()) continue;
        const Ref<WebTask> task = *at;
        task->progress_ = answer.progress;
        if (!answer.done) continue;
        tasks_.erase(at);
        task->done_ = true;
        task->status_ = answer.status;
        task->error_ = std::move(answer.error);
        task->body_ = std::move(answer.body);
        task->OnDone(*task);
    }
}
