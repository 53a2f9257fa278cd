/*
 * Turns the first two lines of a tab-separated sheet into a description of its columns, and that
 * description into the text of a C++ header and source. Parse rejects unknown types and a missing
 * key, and GenerateDataClass relies on that: it dereferences the results of FindType and GetKey
 * without testing them. A config put together by hand has to meet the same conditions. Both texts
 * are returned, and saving them is up to the caller.
 */
#include "core/assets/data_class.h"
#include "base/ascii.h"
#include "base/format.h"
#include "base/text.h"
#include "core/assets/data_table.h"
#include <stdexcept>

std::string DataFieldConfig::m_fieldName() const {
    std::string name = m_propertyName.empty() ? "" : "m_" + m_propertyName;
    for (char& c : name) c = ToLower(c);
    return name;
}
// The result refers either to an entry of strMap or to `cell` itself, so it must not outlive the
// argument.
const std::string& DataFieldConfig::GetMapString(const std::string& cell) const {
    const auto meaning = strMap.find(cell);
    return meaning == strMap.end() ? cell : meaning->second;
}

DataClassConfig DataClassConfig::Parse(std::string_view nameLine, std::string_view fieldLine) {
    const std::vector<std::string> names = Split(nameLine, "\t");
    if (names.size() < 2) throw std::invalid_argument("the first line names no class and its key");
    DataClassConfig config{names[0], names[1], {}};
    for (const std::string& column : Split(fieldLine, "\t")) {
        const std::vector<std::string> parts = SplitNonEmpty(column, " ");
        if (parts.size() != 2 || !DataTypeConvertManager::FindType(parts[1]))
            throw std::invalid_argument("'" + column + "' is no property and its type");
        config.fields.push_back({.m_propertyName = parts[0], .m_typeName = parts[1]});
    }
    // This has to wait until all columns are read, because the key may be any of them.
    if (!config.GetKey()) throw std::invalid_argument("no column is called " + config.keyProperty);
    return config;
}
// The pointer leads into `fields` and becomes invalid when that vector changes.
const DataFieldConfig* DataClassConfig::GetKey() const {
    for (const DataFieldConfig& field : fields)
        if (field.m_propertyName == keyProperty) return &field;
    return nullptr;
}

std::string FileNameOf(const std::string& className) {
    std::string name;
    for (const char c : className) {
        // A capital is a character that ToLower changes. Each one after the first character gets
        // its own underscore, so "ItemID" becomes "item_i_d".
        if (c != ToLower(c) && !name.empty()) name += '_';
        name += ToLower(c);
    }
    return name;
}

GeneratedCode GenerateDataClass(const DataClassConfig& config, const std::string& folder) {
    const std::string& name = config.className;
    std::string members, properties, list;
    for (const DataFieldConfig& field : config.fields) {
        const std::string member = field.m_fieldName(), property = field.m_propertyName;
        const std::string type = DataTypeConvertManager::FindType(field.m_typeName)->inCode;
        // Numbers and enumerations need "{}" to start at zero, while a string starts empty by
        // itself. Texts are also returned by reference, which saves a copy per call.
        const bool isText = type == "std::string";
        members += "    ";
        for (const std::string& attribute : field.attributes) members += attribute + ' ';
        members += type + ' ' + member + (isText ? ";\n" : "{};\n");
        properties += "    " + (isText ? "const " + type + '&' : type) + ' ' + property +
                      "() const { return " + member + "; }\n";
        // Ties the property's name in the sheet to the member: "ID int" yields FIELD_AS("ID",
        // m_id). The comma comes before every entry but the first.
        list += (list.empty() ? "" : ",") + ("\n       FIELD_AS(\"" + property + "\", " + member + ")");
    }
    const std::string head = "// make_table has made this of a spreadsheet.\n// clang-format off\n";
    GeneratedCode code;
    code.header = head +
                  "#pragma once\n"
                  "#include \"core/assets/data_file_mgr.h\"\n"
                  "#include \"core/assets/prop_types.h\"\n"
                  "\n"
                  "namespace GameData {\n"
                  "struct " +
                  name + " {\n" + members + "\n" + properties +
                  "    HAS_FIELDS;\n"
                  "};\n"
                  "struct " +
                  name + "Manager : DataFileMgr<" + name + "Manager, &" + name +
                  "::" + config.GetKey()->m_fieldName() +
                  "> {\n"
                  "    static constexpr const char* path = \"configs/Data/" +
                  name +
                  ".data\";\n"
                  "};\n"
                  "}   // namespace GameData\n";
    // The source includes its header by the name from FileNameOf, so the header must be saved
    // under exactly that name.
    code.source = head + "#include \"" + folder + "/" + FileNameOf(name) +
                  ".h\"\n"
                  "\n"
                  "namespace GameData {\n"
                  "FIELDS(" +
                  name + "," + list +
                  ")\n"
                  "}   // namespace GameData\n";
    return code;
}
