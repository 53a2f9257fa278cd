#pragma once
#include <cstddef>
#include <string_view>

struct FieldTable;

// What clients may send at most.
namespace DevServer {

constexpr std::size_t maxRequestBytes = 16384;
// Throws MalformedMessage if the package that begins here is larger than any client's.
void CheckRequest(std::string_view bytes);

// Whether no text is longer than `maxTextSize` bytes, and no list longer than any client's.
bool IsWithinLimits(const FieldTable& table, const void* fields, std::size_t maxTextSize);
}   // namespace DevServer
