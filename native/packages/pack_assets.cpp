#include "native/packages/pack_assets.h"
#include "native/packages/ifs.h"
#include "native/packages/manifest.h"
#include "native/packages/package_file.h"
#include <filesystem>
#include <fstream>
#include <set>

namespace fs = std::filesystem;

namespace {
constexpr std::string_view manifestHead = "assets 1\n", dependencies = "dependencies.txt";
const std::set<std::string> ofTheEngine = {"Audio", "fonts", "shaders", "texts"};

std::string Content(const fs::path& path) {
    if (auto content = IFS_LoadFileContent(fs::absolute(path).string())) return *std::move(content);
    throw std::runtime_error("can't be read: " + path.string());
}
void Write(const fs::path& path, const std::string& content) {
    fs::create_directories(path.parent_path());
    if (!(std::ofstream(path, std::ios::binary) << content).flush())
        throw std::runtime_error("can't be written: " + path.string());
}

}   // namespace

void PackAssets(const std::string& source, const std::string& target) {
    const fs::path from = source, to = target;
    std::set<std::string> files;
    for (const auto& entry : fs::recursive_directory_iterator(from))
        if (entry.is_regular_file()) files.insert(entry.path().lexically_relative(from).string());
    std::map<std::string, std::string> needs;   // by file: the rest of its line
    if (files.erase(std::string(dependencies))) {
        std::ifstream lines(from / dependencies);
        for (std::string line; std::getline(lines, line);) {
            const std::string file = line.substr(0, line.find('\t'));
            if (!files.contains(file))
                throw std::runtime_error(std::string(dependencies) + " names no file: " + file);
            needs[file] = line.substr(file.size());
        }
    }

    std::string manifest(manifestHead);
    std::map<std::string, std::unique_ptr<PackageWriter>> packages;
    fs::create_directories(to);
    for (const std::string& file : files) {
        manifest += file + needs[file] + '\n';
        const std::string folder = file.substr(0, file.find('/'));
        if (folder == file || ofTheEngine.contains(folder)) {
            Write(to / file, Content(from / file));
            continue;
        }
        auto& package = packages[folder];
        if (!package) package = std::make_unique<PackageWriter>((to / (folder + ".pkg")).string());
        package->Add(file, Content(from / file));
    }
    Manifest::Parse(manifest);   // no two files have the same key
    for (const auto& [name, package] : packages) package->Finish();
    Write(to / "Android/manifest.dat", manifest);
    Write(to / "ResManifest.dat", manifest);
}
