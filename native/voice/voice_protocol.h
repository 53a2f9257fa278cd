#pragma once
#include <algorithm>
#include <string>
#include <string_view>

// The messages between voice clients and their relay. Each package begins with its kind; numbers have four
// bytes, and texts end with a zero.
namespace Voice {
enum class Kind : char {
    Hello = 'H',     // appId, appKey, openId
    Join = 'J',      // room; the response: room, code, member's number
    Quit = 'Q',      // like Join
    Members = 'M',   // room, then each one's number and openId
    Sound = 'S'      // package number, then 20 ms as Opus; the relay puts the member's number before it
};

enum Code { Done, BadAddress, NoDevice, NotThere, TimedOut, Refused };

constexpr int rate = 16'000, frame = rate / 50;   // samples
constexpr std::size_t maxTextBytes = 200, maxSoundBytes = 1200;

class Writer {
public:
    explicit Writer(Kind kind) : bytes_(1, char(kind)) {}

    Writer& operator<<(int number) {
        for (int shift = 0; shift < 32; shift += 8) bytes_ += char(unsigned(number) >> shift);
        return *this;
    }

    Writer& operator<<(const std::string& text) {
        bytes_.append(text.c_str(), text.find('\0') == text.npos ? text.size() + 1 : text.find('\0') + 1);
        return *this;
    }

    Writer& Append(std::string_view sound) {
        bytes_ += sound;
        return *this;
    }

    operator const std::string&() const { return bytes_; }

private:
    std::string bytes_;
};

// Missing values read as 0 or as an empty text.
class Reader {
public:
    explicit Reader(std::string_view bytes)
        : rest(bytes.substr(bytes.empty() ? 0 : 1)), kind(Kind(bytes.empty() ? '\0' : bytes[0])) {}

    int Number() {
        unsigned number = 0;
        if (rest.size() < 4) rest = {};
        for (std::size_t i = 0; i < 4 && i < rest.size(); ++i)
            number |= unsigned(static_cast<unsigned char>(rest[i])) << 8 * i;
        rest.remove_prefix(std::min<std::size_t>(4, rest.size()));
        return int(number);
    }

    std::string Text() {
        const std::string text(rest.substr(0, rest.find('\0')));
        rest.remove_prefix(std::min(text.size() + 1, rest.size()));
        return text.substr(0, maxTextBytes);
    }

    std::string_view rest;
    const Kind kind;
};
}   // namespace Voice
