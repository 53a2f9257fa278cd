#pragma once
#include "base/fields.h"
#include <string>

namespace DevServer {
std::string Asset(const std::string& name);   // a file that the client has, too

void ReadTable(const std::string& name, const char* part, const Shape& shape, void* table);
// What the server needs of one of the client's tables: T is a row or a list of rows, and the file has it as
// `part`.
template <class T> T ReadTable(const std::string& name, const char* part = "staticData") {
    T table{};
    ReadTable(name, part, shapeOf<T>, &table);
    return table;
}
}   // namespace DevServer
