#pragma once
#include "base/descriptor.h"
#include <cstdint>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>

// Whether a relative path leads to something below the folder that it is joined to: no "..", no absolute
// path, and not the folder itself. Every path from an archive, a manifest or an update must be checked with
// it.
bool StaysInside(std::string_view path);

// A file that contains a tree of others, each compressed separately: NAME.pkg in the application package.
//
//     package 1 INDEX-OFFSET INDEX-LENGTH      a line of text, padded with blanks to 64 bytes
//     the files, each as a Zstandard frame with a checksum
//     the index, also such a frame: a line OFFSET LENGTH SIZE PATH for each file
class PackageFile {
public:
    // Throws std::runtime_error with the package and the error.
    explicit PackageFile(std::string path);

    bool Contains(std::string_view name) const { return files_.find(name) != files_.end(); }
    // Throws like the constructor. Any thread may read.
    std::string Read(std::string_view name) const;

    template <class Tell> void ForEachName(const Tell& tell) const {
        for (const auto& [name, place] : files_) tell(name);
    }

private:
    struct Place {
        std::uint64_t offset, length, size;
    };

    std::string ReadFrame(const Place& place) const;
    [[noreturn]] void Fail(const std::string& what) const;

    const std::string path_;
    const Descriptor file_;
    std::uint64_t length_ = 0;
    std::map<std::string, Place, std::less<>> files_;
};

// Writes a package, file by file, each under its path in the package. Throws std::runtime_error.
class PackageWriter {
public:
    explicit PackageWriter(std::string path);
    ~PackageWriter();   // without Finish(), an existing package stays as it is
    void Add(std::string_view name, std::string_view content);
    void Finish();

private:
    void Write(std::string_view bytes);
    const std::string path_;
    Descriptor file_;
    std::uint64_t end_;
    std::string index_;
};
