#pragma once
#include "base/fields.h"
#include "core/assets/data_class.h"
#include <functional>

// Tables of a spreadsheet as binary data files: rows of texts, whose columns are the fields of a record. For
// tools; the client itself reads JSON.
//
// All numbers are little-endian. A file is the count of its rows as an int and a separator, the string
// "\r\n"; then each row, its fields one after the other, and another separator. A string is its length in
// 7-bit parts, the low ones first, and its bytes; an enumeration an int; vectors and colours are floats.
class DataTypeConvertManager {
public:
    using Row = std::vector<std::string>;

    // A row whose key is no value of that field is left out; any other wrong cell counts as 0. Throws
    // std::invalid_argument where an enumeration has no such name.
    static std::string Ser(const Record& fields, std::string_view keyProperty, std::span<const Row> rows);

    // The file for a class that has yet to be made, whose fields have their types by name.
    static std::string Ser(const DataClassConfig& config, std::span<const Row> rows);
    // "string", "int", "float", "long", and the enumerations that tables of items use. Null: it is unknown.
    struct FieldType {
        const char *name, *inCode;
        const Shape* shape;
    };
    static const FieldType* FindType(std::string_view typeName);

    // Gives each row to `read`, which returns the record to fill. Throws std::runtime_error at a file's
    // untimely end.
    static void ReadData(const Record& fields, std::string_view file, const std::function<void*()>& read);
    template <HasFields T> static std::vector<T> ReadData(std::string_view file) {
        std::vector<T> rows;
        ReadData(T::fields, file, [&] { return &rows.emplace_back(); });
        return rows;
    }
};
