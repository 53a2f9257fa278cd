#pragma once
#include <future>
#include <memory>
#include <string>

// Writes a run's record in its own thread, once a second: a new part after each battle, and the contents
// file.
class RecordWriter {
public:
    explicit RecordWriter(std::string folder);
    ~RecordWriter();   // waits until everything is written, 5 seconds at most

    void WritePackage(std::string bytes);
    void WriteContents(std::string bytes);
    void NextPart();   // also compresses the finished part

private:
    struct Job;
    const std::shared_ptr<Job> job_;
    std::future<void> ended_;
};
