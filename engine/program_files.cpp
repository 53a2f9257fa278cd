/*
 * Looks up the program's files in two folders, where a file in the update folder takes precedence
 * over one with the same name in the assets.
 */
#include "engine/program_files.h"
#include "base/files.h"
#include <filesystem>

namespace fs = std::filesystem;

static std::string updates;

void SetUpdateFolder(std::string folder) { updates = std::move(folder); }

std::string ProgramFile(const std::string& name) {
    std::error_code error;
    const std::string newer = updates + '/' + name;
    return !updates.empty() && fs::is_regular_file(newer, error) ? newer : AssetFolder() + '/' + name;
}

std::vector<std::string> ProgramFiles(const std::string& folder) {
    // The set sorts the names and lists a file once even if both folders have it.
    std::set<std::string> names;
    std::error_code error;
    for (const std::string& place : {AssetFolder(), updates})
        for (fs::directory_iterator entry(place + '/' + folder, error), end; !error && entry != end;
             entry.increment(error))
            if (entry->is_regular_file(error)) names.insert(entry->path().filename().string());
    std::vector<std::string> paths;
    // ProgramFile chooses the folder again, so a newer version wins here too.
    for (const std::string& name : names) paths.push_back(ProgramFile(folder + '/' + name));
    return paths;
}
