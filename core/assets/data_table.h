#pragma once
#include "base/fields.h"
#include "core/assets/data_class.h"
#include <functional>

// Converts spreadsheet tables to binary data files: rows of texts, whose columns are the fields of a record.
// For tools; the client itself reads JSON.
//
// All numbers are little-endian. A file starts with the row count as an int and a separator, a string of CR
// and LF; each row follows with its fields in order and another separator. A string is its length in groups
// of 7 bits, low ones first, and its bytes; an enumeration is an int; vectors and colors are floats.
class DataTypeConvertManager {
public:
    using Row = std::vector<std::string>;

    // Omits rows whose key isn't a valid value; any other invalid cell becomes 0. Throws
    // std::invalid_argument for an unknown name of an enumeration.
    static std::string Ser(const FieldTable& fields, std::string_view keyProperty, std::span<const Row> rows);

    // For a class that isn't generated yet: `config` names the types of its fields.
    static std::string Ser(const DataClassConfig& config, std::span<const Row> rows);

    // "string", "int", "float", "long", and the enumerations that item tables use. Null if it is unknown.
    struct FieldType {
        const char *name, *inCode;
        const Shape* shape;
    };

    static const FieldType* FindType(std::string_view typeName);

    // Calls `read` for each row to get the record to fill. Throws std::runtime_error if the file is too
    // short.
    static void ReadData(const FieldTable& fields, std::string_view file, const std::function<void*()>& read);

    template <HasFields T> static std::vector<T> ReadData(std::string_view file) {
        std::vector<T> rows;
        ReadData(T::fields, file, [&] { return &rows.emplace_back(); });
        return rows;
    }
};
