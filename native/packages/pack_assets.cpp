/*
 * Turns a folder of source assets into what players get, and computes the difference between two
 * such folders as an update. ShippedFiles does the shared part: it reads the whole folder into
 * memory, adds fonts and generates the manifests. PackAssets then spreads the result over packages
 * and single files, while MakeUpdate compares two results and writes the changed files into a 7z
 * archive. Source files are read and checked before anything is written, so bad input leaves
 * existing output alone.
 */
#include "native/packages/pack_assets.h"
#include "base/regex.h"
#include "base/text.h"
#include "native/packages/ifs.h"
#include "native/packages/manifest.h"
#include "native/packages/package_file.h"
#include <archive.h>
#include <archive_entry.h>
#include <filesystem>
#include <fmt/format.h>
#include <fstream>
#include <set>
#include <sstream>

namespace fs = std::filesystem;

namespace {
using Files = std::map<std::string, std::string>;   // contents by name

// Must be the line that Manifest::Parse expects, because ManifestOf passes its result to it.
constexpr std::string_view manifestHead = "assets 1\n";
constexpr const char* dependencies = "dependencies.txt";
constexpr const char* fontList = "fonts/fonts.txt";
constexpr const char* resources = "ResManifest.dat";
constexpr const char* resVersion = "XML/ResVersionConfig.xml";
const std::set<std::string> ofTheEngine = {"Audio", "fonts", "shaders", "texts"};

std::string Content(const fs::path& path) {
    if (auto content = IFS_LoadFileContent(fs::absolute(path).string())) return *std::move(content);
    throw std::runtime_error("can't read " + path.string());
}

void Write(const fs::path& path, const std::string& content) {
    fs::create_directories(path.parent_path());
    // Flushing before the test brings out errors of bytes that are still buffered.
    if (!(std::ofstream(path, std::ios::binary) << content).flush())
        throw std::runtime_error("can't write " + path.string());
}

// "configs/sub/b.json" gives "configs"; a name without a slash is returned whole, by which
// PackAssets recognizes single files.
std::string FolderOf(const std::string& file) { return file.substr(0, file.find('/')); }

std::string ManifestOf(const Files& files, const std::string& dependencyList) {
    Files dependenciesOf;   // by file: the rest of its line in the list
    std::istringstream lines(dependencyList);
    for (std::string line; std::getline(lines, line);) {
        const std::string file = line.substr(0, line.find('\t'));
        if (!files.contains(file))
            throw std::runtime_error(std::string(dependencies) + " names a missing file: " + file);
        // For "a\tb" this keeps "\tb", with the tab, so the manifest line is just the name and
        // this rest.
        dependenciesOf[file] = line.substr(file.size());
    }
    std::string manifest(manifestHead);
    for (const auto& [file, content] : files) manifest += file + dependenciesOf[file] + '\n';
    Manifest::Parse(manifest);   // throws if two files have the same key
    return manifest;
}

// Includes the fonts of this machine, and names them in the list by their new place beside it.
void AddSystemFonts(Files& files) {
    std::string list;
    std::istringstream lines(files.at(fontList));
    for (std::string line; std::getline(lines, line);) {
        if (line.starts_with('#')) continue;
        for (const std::string& word : SplitNonEmpty(line, " ")) {
            const fs::path font = word;
            // A line "/usr/share/fonts/a.ttf b.ttf" becomes "a.ttf b.ttf ", and the first font is
            // added as "fonts/a.ttf". For a relative name nothing is loaded.
            if (font.is_absolute()) files["fonts/" + font.filename().string()] = Content(font);
            list += font.filename().string() + ' ';
        }
        list += '\n';
    }
    files[fontList] = list;
}

// What players get from a folder of assets.
Files ShippedFiles(const fs::path& from) {
    Files files;
    for (const auto& entry : fs::recursive_directory_iterator(from))
        if (entry.is_regular_file())
            files[entry.path().lexically_relative(from).string()] = Content(entry.path());
    files.erase("README.md");
    // Taken out before the manifest is made, so the list is neither an asset nor shipped.
    const auto dependencyList = files.extract(dependencies);
    const std::string manifest = ManifestOf(files, dependencyList ? dependencyList.mapped() : "");
    // The manifest is complete by now, so these fonts are shipped without being listed in it.
    if (files.contains(fontList)) AddSystemFonts(files);
    files["Android/manifest.dat"] = files[resources] = manifest;
    return files;
}

void WriteArchive(const Files& files, const std::string& path) {
    const std::unique_ptr<archive, decltype(&archive_write_free)> out(archive_write_new(),
                                                                      &archive_write_free);
    const std::unique_ptr<archive_entry, decltype(&archive_entry_free)> entry(archive_entry_new(),
                                                                              &archive_entry_free);
    const auto check = [&](la_ssize_t result) {
        // Stricter than unpacking: warnings are negative too, so they also end the writing.
        if (result < ARCHIVE_OK) throw std::runtime_error(path + ": " + archive_error_string(out.get()));
    };
    check(archive_write_set_format_7zip(out.get()));
    check(archive_write_open_filename(out.get(), path.c_str()));
    for (const auto& [name, content] : files) {
        archive_entry_clear(entry.get());
        archive_entry_set_pathname(entry.get(), name.c_str());
        archive_entry_set_filetype(entry.get(), AE_IFREG);
        archive_entry_set_perm(entry.get(), 0644);
        archive_entry_set_size(entry.get(), la_int64_t(content.size()));
        check(archive_write_header(out.get(), entry.get()));
        // Returns the number of bytes or a negative error, hence the signed size in `check`.
        check(archive_write_data(out.get(), content.data(), content.size()));
    }
    // A 7z archive gets its list of contents on closing, so this must be checked and not be left
    // to the deleter.
    check(archive_write_close(out.get()));
}
}   // namespace

void PackAssets(const std::string& source, const std::string& target) {
    const fs::path to = target;
    const Files files = ShippedFiles(source);
    // Collects what an earlier call left; whatever is written again is taken off this list.
    // Without ResManifest.dat the folder may hold other things, so nothing in it is removed.
    std::set<fs::path> old;
    if (fs::exists(to / resources))   // the folder was made by this function
        for (const auto& entry : fs::recursive_directory_iterator(to))
            if (entry.is_regular_file()) old.insert(entry.path());
    std::map<std::string, std::unique_ptr<PackageWriter>> packages;
    fs::create_directories(to);
    for (const auto& [file, content] : files) {
        const std::string folder = FolderOf(file);
        if (folder == file || folder == "Android" || ofTheEngine.contains(folder) ||
            file == "ui/style.layout") {
            Write(to / file, content);
            old.erase(to / file);
            continue;
        }
        const fs::path package = to / (folder + ".pkg");
        auto& writer = packages[folder];
        if (!writer) writer = std::make_unique<PackageWriter>(package.string());
        writer->Add(file, content);
        old.erase(package);
    }
    // Existing packages stay in place until the new ones have all their files, and outdated files
    // go last.
    for (const auto& [name, package] : packages) package->Finish();
    for (const fs::path& package : old) fs::remove(package);
}

void MakeUpdate(const std::string& older, const std::string& newer, int version, const std::string& url,
                const std::string& to) {
    const Files before = ShippedFiles(older);
    Files update = ShippedFiles(newer);
    std::string removedFiles;
    // Old texts are not listed here because they are replaced by empty files below.
    for (const auto& [file, content] : before)
        if (!update.contains(file) && FolderOf(file) != "texts")
            removedFiles += fmt::format("  <define path=\"{}\" type=\"File\"/>\n", file);
    // With version 12, "versionCode" value="11" becomes "versionCode" value="12". If the file is
    // missing, the text is empty and the search below fails.
    const std::string code = fmt::format(R"("versionCode" value="{}")", version),
                      versions = Regex(R"("versionCode" value="\d+")").Replace(update[resVersion], code);
    if (versions.find(code) == versions.npos)
        throw std::runtime_error(std::string(resVersion) + " has no versionCode");
    // Drops files that are the same in both folders. From here on, a file absent from `update` may
    // just be unchanged, which is why the texts below are looked up in the newer folder instead.
    std::erase_if(update, [&](const auto& file) {
        const auto found = before.find(file.first);
        return found != before.end() && found->second == file.second;
    });
    // All texts in the folder are read, so old ones must be emptied.
    for (const auto& [file, content] : before)
        if (FolderOf(file) == "texts" && !fs::exists(fs::path(newer) / file)) update[file] = "";
    update.erase("XML/VersionConfig.xml");   // belongs to the program
    update.erase(resVersion);
    // These files are only read at the start.
    const bool restart = std::ranges::any_of(update, [](const auto& file) {
        return file.first.starts_with("fonts/") || file.first.starts_with("shaders/");
    });
    update["XML/TempResVersionConfig.xml"] = versions;
    // Needed even if it is empty: it replaces the list of an earlier update that is downloaded together with
    // this one.
    update["XML/DeleteUpdateList.xml"] = "<list>\n" + removedFiles + "</list>\n";

    const std::string name = fmt::format("{}.7z", version), path = (fs::path(to) / name).string();
    fs::create_directories(to);
    WriteArchive(update, path);
    // Comes after the archive, because it states the size and MD5 of the finished file.
    Write(fs::path(to) / "answer.json",
          fmt::format(R"({{"code": 1, "sutype": 4, "restartApp": {},
 "patch": [{{"urls": ["{}/{}"], "size": {}, "version": {}, "md5": "{}"}}]}}
)",
                      int(restart), url, name, fs::file_size(path), version, IFS_MD5_File(path)));
}
