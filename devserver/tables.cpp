#include "devserver/tables.h"
#include "base/fields_json.h"
#include "base/files.h"

namespace DevServer {
std::string Asset(const std::string& name) {
    std::optional<std::string> text = ReadFile(AssetFolder() + '/' + name);
    if (!text) throw std::runtime_error("Missing file " + AssetFolder() + '/' + name);
    return std::move(*text);
}

void ReadTable(const std::string& name, const char* part, const Shape& shape, void* table) {
    const Field field{
        .key = part, .name = part, .shape = &shape, .at = 0, .keyLength = std::uint8_t(std::strlen(part))};
    ReadJson(Record{"Table", nullptr, {&field, 1}}, table, Asset(name), name);
}
}   // namespace DevServer
