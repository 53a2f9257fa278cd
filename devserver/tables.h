#pragma once
#include "base/fields.h"
#include <string>

namespace DevServer {
std::string Asset(const std::string& name);   // the content of a file that the client also has

void ReadTable(const std::string& name, const char* part, const Shape& shape, void* table);

// Reads what the server needs from one of the client's tables: T is a row or a list of rows, called `part` in
// the file.
template <class T> T ReadTable(const std::string& name, const char* part = "staticData") {
    T table{};
    ReadTable(name, part, shapeOf<T>, &table);
    return table;
}
}   // namespace DevServer
