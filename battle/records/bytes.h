#pragma once
#include <cstdint>
#include <cstring>
#include <stdexcept>
#include <string>
#include <string_view>

// Numbers in the format of records: fixed width, little-endian.

struct EndOfBytes : std::runtime_error {
    EndOfBytes() : runtime_error("unexpected end of data") {}
};

template <class T> void Put(std::string& out, T value) {
    char bytes[sizeof value];
    std::memcpy(bytes, &value, sizeof value);
    out.append(bytes, sizeof value);
}

// The following functions remove values from the front of `bytes`, and throw EndOfBytes if it is too short.
inline std::string_view Take(std::string_view& bytes, std::size_t count) {
    if (bytes.size() < count) throw EndOfBytes();
    const std::string_view taken = bytes.substr(0, count);
    bytes.remove_prefix(count);
    return taken;
}

template <class T> T Take(std::string_view& bytes) {
    const std::string_view taken = Take(bytes, sizeof(T));
    if constexpr (std::is_same_v<T, bool>) return taken[0] != 0;
    T value;
    std::memcpy(&value, taken.data(), sizeof value);
    return value;
}

inline std::string_view TakeText(std::string_view& bytes) {   // preceded by its length
    const auto length = Take<std::int32_t>(bytes);
    return Take(bytes, length < 0 ? bytes.size() + 1 : std::size_t(length));
}
