#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <vector>

struct OpusDecoder;

// The content of an Ogg file with Opus: its packets, and which of their samples count, at 48000 per second.
struct OpusSound {
    std::vector<std::string> packets;
    std::size_t first = 0, end = 0;
};

std::shared_ptr<const OpusSound> ReadOpus(std::string_view file);   // null if it isn't one

// Decodes a sound, piece by piece.
class OpusReader {
public:
    explicit OpusReader(std::shared_ptr<const OpusSound> sound);
    bool Next(std::vector<float>& piece);   // in stereo; false at the end, after which it starts again

private:
    std::shared_ptr<const OpusSound> sound_;
    std::unique_ptr<OpusDecoder, void (*)(OpusDecoder*)> decoder_;
    std::size_t packet_ = 0, nextSample_ = 0;
};
