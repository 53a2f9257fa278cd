#pragma once
#include <future>
#include <memory>
#include <string>

// Writes a run's record on a thread of its own, once a second: a part up to the end of each battle, and the
// contents.
class RecordWriter {
public:
    explicit RecordWriter(std::string folder);
    ~RecordWriter();   // everything is written

    void WritePackage(std::string bytes);
    void WriteContents(std::string bytes);
    void NextPart();   // the one that is complete is compressed

private:
    struct Job;
    const std::shared_ptr<Job> job_;
    std::future<void> ended_;
};
