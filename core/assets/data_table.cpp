/*
 * Turns rows of text cells into the bytes of a data file and back into records. The file holds no
 * names or types, so ReadData needs the same fields in the same order as Ser had; both take the
 * sizes of numbers from SizeOf. The Ser for a DataClassConfig builds a temporary field table,
 * translates the cells and passes them to the other Ser. ReadData fetches a record from its
 * callback for each row and fills it field by field.
 */
#include "core/assets/data_table.h"
#include "base/format.h"
#include "base/text.h"
#include "base/vector.h"
#include "core/assets/prop_types.h"
#include <stdexcept>

namespace {
// Written as a string, so it takes three bytes: the length 2, then CR and LF. The reader skips it
// as a string without comparing its content.
constexpr std::string_view separator = "\r\n";

class DataBinaryWriter {
public:
    std::string bytes;

    // Copies the value's bytes as they lie in memory, so T must be trivially copyable.
    template <class T> void Write(T value) {
        bytes.append(reinterpret_cast<const char*>(&value), sizeof value);
    }

    void WriteString(std::string_view text) {
        std::size_t length = text.size();
        // The high bit marks that another length byte follows. A length of 300 gives 172 (the low
        // bits 44, plus 128) and then 2; the reader computes 44 + (2 << 7) = 300.
        for (; length > 127; length >>= 7) bytes += char(length | 128);
        bytes += char(length);
        bytes += text;
    }
};

class DataStreamReader {
public:
    explicit DataStreamReader(std::string_view bytes) : rest_(bytes) {}

    template <class T> T Read() {
        T value;
        // Copied instead of cast, because a value can start at any offset in the file.
        std::memcpy(&value, Take(sizeof value).data(), sizeof value);
        return value;
    }

    std::string_view ReadStr() {
        std::size_t length = 0;
        for (int shift = 0;; shift += 7) {
            const auto part = Read<std::uint8_t>();
            // Five bytes, with shifts from 0 to 28, are accepted. A sixth is an error, which keeps
            // damaged data from shifting further and further.
            if (shift > 28) throw std::runtime_error("invalid string length in a data file");
            length |= std::size_t(part & 127) << shift;
            if (part < 128) return Take(length);
        }
    }

private:
    std::string_view Take(std::size_t size) {
        // All reading goes through here, so a truncated file ends in an exception instead of a
        // read past its end. The returned view points into the caller's bytes and is valid only as
        // long as they are.
        if (size > rest_.size()) throw std::runtime_error("unexpected end of a data file");
        const std::string_view bytes = rest_.substr(0, size);
        rest_.remove_prefix(size);
        return bytes;
    }

    std::string_view rest_;
};

// Vectors and colors have the same layout in memory as in the file.
std::size_t SizeOf(const Field& field) {
    // Value types are told apart by the address of their shape. Strings have no fixed size and
    // would end in the exception, so callers must handle them before they ask for a size.
    const Shape& shape = *field.shape;
    switch (shape.kind) {
    case Kind::I32:
    case Kind::Enum:
    case Kind::F32: return 4;
    case Kind::I64: return 8;
    case Kind::Value:
        if (&shape == &shapeOf<Vector2>) return sizeof(Vector2);
        if (&shape == &shapeOf<Vector3>) return sizeof(Vector3);
        if (&shape == &shapeOf<Vector4> || &shape == &shapeOf<Color>) return sizeof(Vector4);
        [[fallthrough]];
    default: throw std::invalid_argument(std::string("unsupported field type in a data file: ") + field.name);
    }
}

// "Gift | Vip" sets both bits.
std::int32_t ParseEnum(const Field& field, std::string_view text) {
    std::int32_t value = 0;
    for (const std::string& name : Split(Replaced(text, " ", ""), "|")) {
        // An enumeration without a list of texts gets an empty span, so every name is rejected for
        // it.
        const auto texts = field.shape->texts ? field.shape->texts() : std::span<const EnumText>();
        const auto found =
            std::find_if(texts.begin(), texts.end(), [&](const EnumText& t) { return name == t.name; });
        if (found == texts.end())
            throw std::invalid_argument(Format("'{0}' isn't a value of {1}", name, field.name));
        value |= found->value;
    }
    return value;
}

// Appends one cell and returns whether it could be parsed. Even an invalid cell takes up its full
// size, or the reader would find the later fields at the wrong place. Strings and enumerations
// don't return false.
bool Write(DataBinaryWriter& writer, const Field& field, std::string_view text) {
    if (field.shape->kind == Kind::String) {
        writer.WriteString(text);
        return true;
    }
    if (field.shape->kind == Kind::Enum) {
        writer.Write(ParseEnum(field, text));
        return true;
    }
    alignas(8) char value[sizeof(Vector4)] = {};
    // Must come before ParseField: it throws for types that aren't supported, before anything is
    // written to the fixed buffer.
    const std::size_t size = SizeOf(field);
    const bool isValid = ParseField(*field.shape, text, value);
    writer.bytes.append(value, size);
    return isValid;
}
}   // namespace

std::string DataTypeConvertManager::Ser(const FieldTable& fields, std::string_view keyProperty,
                                        std::span<const Row> rows) {
    DataBinaryWriter kept;
    std::int32_t count = 0;
    for (const Row& cells : rows) {
        // The row gets its own writer, so that it can be dropped as a whole if its key turns out
        // to be invalid.
        DataBinaryWriter row;
        bool isValid = true;
        // Cells missing at the end of a row count as empty texts, and surplus ones are ignored.
        for (std::size_t i = 0; i < fields.fields.size(); ++i)
            if (!Write(row, fields.fields[i], i < cells.size() ? cells[i] : "") &&
                fields.fields[i].key == keyProperty)
                isValid = false;
        if (!isValid) continue;
        ++count;
        kept.bytes += row.bytes;
        kept.WriteString(separator);
    }
    // The count stands first in the file but is known only now, since omitted rows aren't counted.
    DataBinaryWriter file;
    file.Write(count);
    file.WriteString(separator);
    return file.bytes + kept.bytes;
}

const DataTypeConvertManager::FieldType* DataTypeConvertManager::FindType(std::string_view typeName) {
    // One entry serves both uses of a type: `inCode` goes into generated code, and `shape`
    // controls the conversion. The array is static, so pointers to its entries stay valid.
    static constexpr FieldType types[] = {
        {"string", "std::string", &shapeOf<std::string>},
        {"int", "int", &shapeOf<int>},
        {"float", "float", &shapeOf<float>},
        {"long", "std::int64_t", &shapeOf<std::int64_t>},
        {"PropTypeID", "::PropTypeID", &shapeOf<PropTypeID>},
        {"PropItemType", "::PropItemType", &shapeOf<PropItemType>},
        {"SpecialShowType", "::SpecialShowType", &shapeOf<SpecialShowType>},
        {"SailMoneyType", "::SailMoneyType", &shapeOf<SailMoneyType>},
    };
    for (const FieldType& type : types)
        if (type.name == typeName) return &type;
    return nullptr;
}

std::string DataTypeConvertManager::Ser(const DataClassConfig& config, std::span<const Row> rows) {
    std::vector<Field> fields;
    for (const DataFieldConfig& field : config.fields) {
        const FieldType* const type = FindType(field.m_typeName);
        if (!type) throw std::invalid_argument("unsupported column type " + field.m_typeName);
        // These pointers lead into `config`, which outlives the call. No member location is given,
        // because writing works on texts and doesn't touch a record.
        fields.push_back({.key = field.m_propertyName.c_str(),
                          .name = field.m_propertyName.c_str(),
                          .shape = type->shape});
    }
    // The caller's rows are read-only, so the cells are translated in a copy. This comes before
    // parsing: a cell "Yes" that strMap maps to "1" can thus fill an int column.
    std::vector<Row> mappedRows(rows.begin(), rows.end());
    for (Row& row : mappedRows)
        for (std::size_t i = 0; i < std::min(row.size(), fields.size()); ++i)
            row[i] = config.fields[i].GetMapString(row[i]);
    return Ser(FieldTable{config.className.c_str(), nullptr, fields}, config.keyProperty, mappedRows);
}

void DataTypeConvertManager::ReadData(const FieldTable& fields, std::string_view file,
                                      const std::function<void*()>& read) {
    DataStreamReader reader(file);
    const auto count = reader.Read<std::int32_t>();
    reader.ReadStr();
    // The separator after each row is skipped in the loop's increment. A count of zero or less
    // reads no rows.
    for (std::int32_t i = 0; i < count; ++i, reader.ReadStr()) {
        // The pointer is used only until the next call of `read`, so a callback may return
        // elements of a growing vector, whose earlier elements move.
        void* const record = read();
        for (const Field& field : fields.fields)
            if (field.shape->kind == Kind::String)
                *static_cast<std::string*>(At(record, field)) = reader.ReadStr();
            else
                for (std::size_t offset = 0, size = SizeOf(field); offset < size; offset += 4) {
                    const auto part = reader.Read<std::uint32_t>();
                    std::memcpy(static_cast<char*>(At(record, field)) + offset, &part, sizeof part);
                }
    }
}
