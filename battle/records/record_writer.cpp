/*
 * Writes packages and contents to files on a pool thread, so that the write methods don't wait for
 * the disk. Each call adds a task to a list, which the thread takes over as a whole about once a
 * second and works through in order. End must be the last task; the destructor adds it and waits.
 * After an error the thread stops and further tasks are dropped.
 */
#include "battle/records/record_writer.h"
#include "base/fatal_define.h"
#include "base/game_logging.h"
#include "base/thread_pool.h"
#include "battle/records/record_info.h"
#include "native/packages/file_manager.h"
#include <condition_variable>
#include <fstream>

struct RecordWriter::Job {
    enum Kind { Package, Contents, Part, End };

    struct Task {
        Kind kind;
        std::string bytes;
    };

    void Add(Kind kind, std::string bytes = {}) {
        {
            const std::lock_guard lock(mutex);
            if (failed) return;
            tasks.push_back({kind, std::move(bytes)});
        }
        // Other tasks don't wake the thread; they wait for its one-second timeout and are written
        // together.
        if (kind == End) wake.notify_one();
    }

    void Run() try {
        // Makes a failed open or write throw, which leads to the handler below.
        part.exceptions(std::ios::failbit | std::ios::badbit);
        contents.exceptions(std::ios::failbit | std::ios::badbit);
        Open(part, RecordDefine::PartName(index));
        Open(contents, RecordDefine::cacheContentsName);
        for (std::vector<Task> now; now.empty() || now.back().kind != End;) {
            {
                std::unique_lock lock(mutex);
                wake.wait_for(lock, std::chrono::seconds(1),
                              [&] { return !tasks.empty() && tasks.back().kind == End; });
                // The lock covers just this swap; files are written without it, so Add() isn't
                // held up by the disk.
                now = std::exchange(tasks, {});
            }
            for (const Task& task : now) Do(task);
            part.flush();
            contents.flush();
        }
    } catch (const std::exception& error) {
        GameLogging::Fatal(FatalDefine::WriterThreadError, "Can't write the recording: {0}", error.what());
        const std::lock_guard lock(mutex);
        failed = true;
        tasks.clear();
    }

    void Open(std::ofstream& file, const std::string& name) {
        file.open(FileManager::CombinePath(folder, name), std::ios::binary | std::ios::app);
    }

    void Do(const Task& task) {
        if (task.kind == Package) part << task.bytes;
        if (task.kind == Contents) contents << task.bytes;
        if (task.kind != Part) return;
        // Closing brings buffered bytes into the file before it is compressed. As tasks run in
        // order, packages added after NextPart() go to the new file: Part_0.rec is followed by
        // Part_1.rec.
        part.close();
        RecordFileTools::TryCompressFile(FileManager::CombinePath(folder, RecordDefine::PartName(index)));
        Open(part, RecordDefine::PartName(++index));
    }

    std::string folder;
    std::ofstream part, contents;   // used only by the thread, like `index`
    int index = 0;
    std::mutex mutex;
    std::condition_variable wake;
    std::vector<Task> tasks;   // guarded by the mutex
    bool failed = false;       // guarded by the mutex; true: stop writing
};

RecordWriter::RecordWriter(std::string folder) : job_(std::make_shared<Job>()) {
    job_->folder = std::move(folder);
    std::promise<void> ended;
    ended_ = ended.get_future();
    // The job shares ownership of its data, so it can go on after the destructor gives up waiting
    // at five seconds.
    ThreadPoolMgr::Instance().DoJob([job = job_, ended = std::move(ended)]() mutable {
        job->Run();
        ended.set_value();
    });
}

RecordWriter::~RecordWriter() {
    job_->Add(Job::End);
    if (ended_.wait_for(std::chrono::seconds(5)) != std::future_status::ready)
        GameLogging::Error("Can't finish writing the recording");
}

void RecordWriter::WritePackage(std::string bytes) { job_->Add(Job::Package, std::move(bytes)); }
void RecordWriter::WriteContents(std::string bytes) { job_->Add(Job::Contents, std::move(bytes)); }
void RecordWriter::NextPart() { job_->Add(Job::Part); }
