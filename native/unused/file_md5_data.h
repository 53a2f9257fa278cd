#pragma once
#include "base/fields.h"
#include <algorithm>

// Checksums of files by path, in a form that can be saved.
struct FileMD5Data {
    struct PathMd5 {
        std::string path, md5;
        HAS_FIELDS;
    };

    std::vector<PathMd5> pathMd5;
    HAS_FIELDS;

    const PathMd5* GetPathMd5(std::string_view path) const {   // null if it isn't listed
        const auto found = std::ranges::find(pathMd5, path, &PathMd5::path);
        return found == pathMd5.end() ? nullptr : &*found;
    }

    bool Contains(std::string_view path) const { return GetPathMd5(path); }
    void AddPathMd5(PathMd5 sum) { pathMd5.push_back(std::move(sum)); }
};
