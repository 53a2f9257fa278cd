#pragma once
#include <map>
#include <string>
#include <vector>

// A table of a spreadsheet: its columns, and the fields they become in the generated record class.
struct DataFieldConfig {
    // "TypeID", "PropTypeID"; see DataTypeConvertManager for the types.
    std::string m_propertyName, m_typeName;
    std::vector<std::string> attributes;         // written before its declaration
    std::map<std::string, std::string> strMap;   // the values that texts in its cells stand for

    std::string m_fieldName() const;   // "m_typeid"
    const std::string& GetMapString(const std::string& cell) const;
};

struct DataClassConfig {
    std::string className, keyProperty;
    std::vector<DataFieldConfig> fields;

    // Parses the first lines of a sheet, with cells separated by tabs: the name of the class and its key
    // property; then the property and type of each column, "ID int". Throws std::invalid_argument.
    static DataClassConfig Parse(std::string_view nameLine, std::string_view fieldLine);
    const DataFieldConfig* GetKey() const;   // null if no field has that name
};

// The source code of a C++ class.
struct GeneratedCode {
    std::string header, source;
};

// Generates the record and its manager, which reads the data file. Save them as NAME.h and NAME.cpp in
// `folder`, which is written as in #include lines.
GeneratedCode GenerateDataClass(const DataClassConfig& config, const std::string& folder);
std::string FileNameOf(const std::string& className);   // "prop_item_data"
