/*
 * Keeps lists of assets as text files and finds an asset by the hash of its path. A sheet reads
 * its file on construction and is then changed in memory; a recorded asset reaches the disk with
 * the next Save(). The library makes sheets from the .txt files of a folder and searches them in
 * the order of their names. GetAssets() is independent of both and builds paths from a pattern.
 */
#include "core/unused/asset_sheet.h"
#include "base/files.h"
#include "base/game_logging.h"
#include "base/text.h"
#include <charconv>
#include <filesystem>

namespace {
// The number must fill the whole text, so "12a" is refused. Empty text is tested separately,
// because there the end pointer matches as well.
bool ReadInt(const std::string& text, int& value) {
    return std::from_chars(text.data(), text.data() + text.size(), value).ptr == text.data() + text.size() &&
           !text.empty();
}
}   // namespace

GameAssetSheet::GameAssetSheet(std::string path) : path_(std::move(path)) { Read(); }

void GameAssetSheet::Read() {
    // A file that can't be read counts as empty, so a new sheet can start without one.
    for (const std::string& line : SplitNonEmpty(ReadFile(path_).value_or(""), "\r\n")) {
        // Only the first two commas separate, so the path may contain more: "12,2,a,b.png" has the
        // path "a,b.png". If there is no comma at all, npos + 1 wraps to 0 and the second search
        // fails too.
        const auto first = line.find(','), second = line.find(',', first + 1);
        if (first == line.npos || second == line.npos) {
            GameLogging::Error("A line in an asset list doesn't have two commas: {0}", line);
            continue;
        }
        int hash = 0, type = 0;
        if (ReadInt(line.substr(0, first), hash) && ReadInt(line.substr(first + 1, second - first - 1), type))
            assets_[hash] = {hash, line.substr(second + 1), EgameAssetType(type)};
    }
}

bool GameAssetSheet::Save() const {
    std::string text;
    for (const auto& [hash, asset] : assets_) text += Format("{0},{1},{2}\n", hash, asset.Type, asset.Path);
    return WriteFile(path_, text);
}

const GameAsset* GameAssetSheet::GetAsset(int hash) const {
    const auto asset = assets_.find(hash);
    // The pointer leads into the map: it survives adding other assets, but not the removal of this
    // one.
    return asset == assets_.end() ? nullptr : &asset->second;
}

int GameAssetSheet::RecordAsset(const std::string& path, EgameAssetType type) {
    if (path.empty()) return 0;
    const int hash = JavaHashCode(path);
    // Recording a path again replaces its entry, which updates the type.
    assets_[hash] = {hash, path, type};
    return hash;
}

void GameAssetSheet::CleanUnusedAssets(const std::vector<int>& used) {
    // An empty `used` removes everything and leaves an empty file. Hashes that the sheet doesn't
    // contain have no effect.
    std::erase_if(assets_, [&](const auto& entry) {
        return std::find(used.begin(), used.end(), entry.first) == used.end();
    });
    Save();
}

void GameAssetSheet::Delete() {
    std::error_code ignored;
    // With an error code this doesn't throw, and the list in memory is emptied even if the file
    // can't be deleted.
    std::filesystem::remove(path_, ignored);
    assets_.clear();
}

GameAssetLibrary::GameAssetLibrary(const std::string& folder) {
    std::error_code error;
    // For a folder that can't be opened, the error code makes the loop end at once, and the
    // library stays empty.
    for (const auto& file : std::filesystem::directory_iterator(folder, error))
        if (file.path().extension() == ".txt")
            sheets_.try_emplace(file.path().stem().string(), file.path().string());
}

const GameAsset* GameAssetLibrary::GetAsset(const std::string& path) const {
    for (const auto& [name, sheet] : sheets_)
        if (const GameAsset* const asset = sheet.GetAsset(JavaHashCode(path))) return asset;
    return nullptr;
}

GameAssetSheet* GameAssetLibrary::Sheet(std::string_view name) {
    const auto sheet = sheets_.find(name);
    return sheet == sheets_.end() ? nullptr : &sheet->second;
}

std::vector<std::string> GetAssets(std::string_view format,
                                   const std::vector<std::vector<std::string>>& values) {
    // Starting from the first list avoids a minimum over nothing: without lists there are no
    // paths. "{0}/{1}.png" with the lists a, b and x, y, z gives a/x.png and b/y.png; z is left
    // over.
    std::size_t count = values.empty() ? 0 : values[0].size();
    for (const auto& list : values) count = std::min(count, list.size());
    std::vector<std::string> paths;
    for (std::size_t i = 0; i < count; ++i) {
        std::string path(format);
        for (std::size_t v = 0; v < values.size(); ++v)
            path = Replaced(path, "{" + std::to_string(v) + "}", values[v][i]);
        paths.push_back(std::move(path));
    }
    return paths;
}
