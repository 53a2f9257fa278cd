#pragma once
#include <map>
#include <string>
#include <vector>

// A table as it stands in a spreadsheet: its columns, and what they become in the record class that is made
// of it.
struct DataFieldConfig {
    std::string m_propertyName,
        m_typeName;                        // "TypeID", "PropTypeID"; DataTypeConvertManager knows the types
    std::vector<std::string> attributes;   // stand before its declaration
    std::map<std::string, std::string> strMap;   // what texts of its cells mean

    std::string m_fieldName() const;   // "m_typeid"
    const std::string& GetMapString(const std::string& cell) const;
};
struct DataClassConfig {
    std::string className, keyProperty;
    std::vector<DataFieldConfig> fields;

    // Reads the first lines of a sheet, with tabs between their cells: the name of the class and its key
    // property; then each column's property and type, "ID int". Throws std::invalid_argument.
    static DataClassConfig Parse(std::string_view nameLine, std::string_view fieldLine);
    const DataFieldConfig* GetKey() const;   // null: no field bears that name
};

// The source of a C++ class: where it is declared, and the rest.
struct GeneratedCode {
    std::string header, source;
};
// The sources of the record and its manager, which reads the data file. They belong into one folder, `folder`
// as includes name it, as NAME.h and NAME.cpp.
GeneratedCode GenerateDataClass(const DataClassConfig& config, const std::string& folder);
std::string FileNameOf(const std::string& className);   // "prop_item_data"
