/*
 * Gives a test its own directory below the system's temporary one, with helpers to fill it, read
 * it back and pack it into 7z archives. Names are relative to that directory. Packing a folder
 * first reads its files into a map, which the other overload then writes.
 */
#pragma once
#include "native/packages/ifs.h"
#include <archive.h>
#include <archive_entry.h>
#include <filesystem>
#include <fstream>
#include <map>
#include <unistd.h>

// A folder for a test's files, which is deleted afterwards.
class TestFolder {
public:
    TestFolder(std::initializer_list<const char*> folders = {}) {
        // mkdtemp replaces the six X in place, so it needs a writable string, and path holds the
        // real name only afterwards.
        std::string path = std::filesystem::temp_directory_path() / "clientXXXXXX";
        if (!mkdtemp(path.data())) throw std::runtime_error("can't create the test's folder");
        path_ = path;
        for (const char* folder : folders) std::filesystem::create_directories(path_ / folder);
    }

    ~TestFolder() { std::filesystem::remove_all(path_); }
    std::string operator/(const std::string& name) const { return (path_ / name).string(); }

    void Write(const std::string& name, std::string_view content) const {
        std::filesystem::create_directories((path_ / name).parent_path());
        // The temporary stream closes with this statement, so the file's data is handed over
        // before Write returns.
        std::ofstream(path_ / name, std::ios::binary) << content;
    }

    // A file that can't be loaded reads as an empty text, just like an empty file.
    std::string Read(const std::string& name) const { return IFS_LoadFileContent(*this / name).value_or(""); }

    // Makes a 7z archive of these files; one named "link" becomes a symbolic link.
    void Archive(const std::map<std::string, std::string>& files, const std::string& name) const {
        archive* const out = archive_write_new();
        archive_write_set_format_7zip(out);
        archive_write_set_options(out, "7zip:compression=deflate,7zip:compression-level=1");   // fast
        archive_write_open_filename(out, (*this / name).c_str());
        for (const auto& [path, content] : files) {
            archive_entry* const entry = archive_entry_new();
            archive_entry_set_pathname(entry, path.c_str());
            archive_entry_set_filetype(entry, path == "link" ? AE_IFLNK : AE_IFREG);
            if (path == "link") archive_entry_set_symlink(entry, "/etc");
            archive_entry_set_perm(entry, 0644);
            // The size belongs to the header, so it is set before that is written. A link has no
            // data; the content given for it is ignored.
            archive_entry_set_size(entry, path == "link" ? 0 : la_int64_t(content.size()));
            archive_write_header(out, entry);
            if (path != "link") archive_write_data(out, content.data(), content.size());
            archive_entry_free(entry);
        }
        // This also closes the archive, which writes the index that a 7z reader needs.
        archive_write_free(out);
    }

    void Archive(const std::string& folder, const std::string& name) const {
        std::map<std::string, std::string> files;
        // For the folder "in", the file in/a/b.txt is read as "in/a/b.txt" but stored as
        // "a/b.txt". Empty folders are left out.
        for (const auto& entry : std::filesystem::recursive_directory_iterator(path_ / folder))
            if (entry.is_regular_file())
                files[entry.path().lexically_relative(path_ / folder)] =
                    Read(entry.path().lexically_relative(path_));
        Archive(files, name);
    }

private:
    std::filesystem::path path_;
};
