#include "devserver/tables.h"
#include "base/files.h"
#include "base/format.h"
#include <filesystem>
#include <set>

namespace DevServer {
std::string Asset(const std::string& name) {
    std::optional<std::string> text = ReadFile(AssetFolder() + '/' + name);
    if (!text) throw std::runtime_error("Missing file " + AssetFolder() + '/' + name);
    return std::move(*text);
}

// All files with a number in place of {0}, in the order of their numbers.
static std::vector<std::string> FilesLike(const std::string& pattern) {
    const std::size_t slash = pattern.rfind('/') + 1;
    const std::string folder = pattern.substr(0, slash),
                      begin = pattern.substr(slash, pattern.find("{0}") - slash);
    std::set<int> numbers;
    std::error_code ignored;   // without the folder, there are no files
    for (const auto& file : std::filesystem::directory_iterator(AssetFolder() + '/' + folder, ignored))
        if (const std::string name = file.path().filename(); name.starts_with(begin))
            if (const int number = std::atoi(name.c_str() + begin.size())) numbers.insert(number);
    if (numbers.empty())
        throw std::runtime_error("Missing files " + AssetFolder() + '/' + Format(pattern, "*"));
    std::vector<std::string> files;
    for (const int number : numbers) files.push_back(Format(pattern, number));
    return files;
}

void ReadTable(const std::string& name, std::string_view part, const Shape& shape, void* table) {
    if (name.find("{0}") != name.npos) {
        for (const std::string& file : FilesLike(name))
            ReadTable(file, part, *shape.element, shape.list->add(table));
        return;
    }
    // Puts the table into a record for each name in `part`, from the last to the first, as in the file.
    const std::size_t dot = part.rfind('.');
    const std::string key(part.substr(dot + 1));   // all of it if there is no dot
    const Field field = Required({.key = key.c_str(),
                                  .name = key.c_str(),
                                  .shape = &shape,
                                  .at = 0,
                                  .keyLength = std::uint8_t(key.size())});
    const FieldTable record{"Table", nullptr, {&field, 1}};
    if (dot == part.npos) return ReadJson(record, table, Asset(name), name);
    ReadTable(name, part.substr(0, dot), Shape{.kind = Kind::Record, .record = &record}, table);
}

static std::vector<std::function<void()>>& Tables() {
    static std::vector<std::function<void()>> tables;
    return tables;
}

void AddTable(std::function<void()> read) { Tables().push_back(std::move(read)); }

void ReadTables() {
    for (const auto& read : Tables()) read();
}
}   // namespace DevServer
