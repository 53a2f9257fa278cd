#pragma once
#include <cstdint>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>

// Whether a relative path means something below the folder it is joined to: no "..", no absolute path, and
// not the folder itself. Asked of every path that comes from an archive, a manifest or an update.
bool StaysInside(std::string_view path);

// One file that holds a tree of others, each compressed by itself: NAME.pkg in the application package.
//
//     package 1 INDEX-OFFSET INDEX-LENGTH      a line of text, filled up with blanks to 64 bytes
//     the files, each a Zstandard frame with its checksum
//     the index, such a frame too: for each file a line OFFSET LENGTH SIZE PATH
class PackageFile {
public:
    // Throws std::runtime_error, which names the package and what is wrong with it.
    explicit PackageFile(std::string path);
    ~PackageFile();
    PackageFile(const PackageFile&) = delete;

    bool Contains(std::string_view name) const { return files_.find(name) != files_.end(); }
    // Throws as the constructor does. Any thread may read.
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
    int file_;
    std::uint64_t length_ = 0;
    std::map<std::string, Place, std::less<>> files_;
};

// Packs files under the names they shall have, as they come. Throws std::runtime_error.
class PackageWriter {
public:
    explicit PackageWriter(std::string path);
    ~PackageWriter();   // without Finish() there is no package
    void Add(std::string_view name, std::string_view content);
    void Finish();

private:
    void Write(std::string_view bytes);
    const std::string path_;
    int file_;
    std::uint64_t end_;
    std::string index_;
};
