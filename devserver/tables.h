#pragma once
#include "base/fields_json.h"
#include <functional>
#include <mutex>

// The client's tables. What they tell players, such as rewards, prices and limits, the server reads from the
// same files.
namespace DevServer {
std::string Asset(const std::string& name);   // the content of a file that the client also has

// In the FIELDS of a row: a column that each row must have. A FIELD may be missing, and keeps its value then.
#define COLUMN(member) Required(FIELD(member))
#define COLUMN_AS(column, member) Required(FIELD_AS(column, member))

// Reads what the server needs from a table. The rows, or a value in place of them, are called `part` in the
// file; the part "a.b" is within "a". If each row has its own file, the name has {0} in place of its number.
void ReadTable(const std::string& name, std::string_view part, const Shape& shape, void* value);

template <class T> T ReadValue(const std::string& name, std::string_view part = "staticData") {
    T value{};
    ReadTable(name, part, shapeOf<T>, &value);
    return value;
}

template <class Row>
std::vector<Row> ReadTable(const std::string& name, std::string_view part = "staticData") {
    return ReadValue<std::vector<Row>>(name, part);
}

// For prices that rise a few times: the last one applies to all further steps.
template <class T> const T& ValueAtOrLast(const std::vector<T>& values, int index) {
    return values.at(std::min(std::size_t(index), values.size() - 1));
}

void AddTable(std::function<void()> read);
void ReadTables();   // all of them; throws if one is missing or broken

// Something from a table, which is read once: before the server starts, or when a test first needs it.
template <class T> class TableValue {
public:
    explicit TableValue(std::function<T()> read) : read_(std::move(read)) {
        AddTable([this] { **this; });
    }

    explicit TableValue(const char* name, const char* part = "staticData")
        : TableValue([=] { return ReadValue<T>(name, part); }) {}

    const T& operator*() const {
        std::call_once(isRead_, [this] { value_ = read_(); });
        return value_;
    }

    const T* operator->() const { return &**this; }

private:
    const std::function<T()> read_;
    mutable std::once_flag isRead_;
    mutable T value_{};
};

template <class Row> using Table = TableValue<std::vector<Row>>;
}   // namespace DevServer
