#pragma once
#include "native/voice/voice_protocol.h"
#include <cstdint>
#include <deque>
#include <memory>
#include <span>
#include <string_view>

// The voice of another member of the room. Playback starts after a short delay, so that a slow package causes
// no gap.
class MemberVoice {
public:
    MemberVoice();
    void Receive(int package, std::string_view sound);
    void MixInto(std::span<std::int16_t> out);

private:
    void DropUnneeded();
    void Decode(std::string_view sound);

    static constexpr std::size_t samplesToStart = 3 * Voice::frame, maxSamples = 20 * Voice::frame;
    std::unique_ptr<struct OpusDecoder, void (*)(struct OpusDecoder*)> decoder_;
    std::deque<std::int16_t> samples_;
    std::size_t unneeded_ = maxSamples;
    int frameCount_ = 0;
    int lastPackage_ = 0;
    bool isSpeaking_ = false;
};
