#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <vector>

struct OpusDecoder;

// What an Ogg file with Opus has: its packets, and which of their samples count, at 48000 a second.
struct OpusSound {
    std::vector<std::string> packets;
    std::size_t first = 0, end = 0;
};
std::shared_ptr<const OpusSound> ReadOpus(std::string_view file);   // null: it is none

// Makes samples of it, piece by piece.
class OpusReader {
public:
    explicit OpusReader(std::shared_ptr<const OpusSound> sound);
    bool Next(std::vector<float>& piece);   // in stereo; false: that was all, and it begins anew

private:
    std::shared_ptr<const OpusSound> sound_;
    std::unique_ptr<OpusDecoder, void (*)(OpusDecoder*)> decoder_;
    std::size_t packet_ = 0, at_ = 0;
};
