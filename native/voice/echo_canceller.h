#pragma once
#include "native/voice/voice_protocol.h"
#include <cstdint>
#include <deque>
#include <memory>
#include <mutex>
#include <span>

// Removes the others' voices from what the microphone records. Otherwise, they would hear themselves if the
// player has no headphones. It needs a few seconds to learn how the room sounds.
class EchoCanceller {
public:
    EchoCanceller();
    void Play(std::span<const std::int16_t> samples);   // with what the loudspeaker is about to play
    void Clean(std::span<std::int16_t, Voice::frame> recorded);

private:
    void TakePlayed(std::span<std::int16_t, Voice::frame> played);

    static constexpr std::size_t maxSamples = 5 * Voice::frame;
    template <class T> using State = std::unique_ptr<T, void (*)(T*)>;
    State<struct SpeexEchoState_> echo_;
    State<struct SpeexPreprocessState_> rest_;   // removes what is left of the echo
    std::mutex mutex_;                           // protects all below
    std::deque<std::int16_t> played_;            // and not yet taken
    std::size_t unneeded_ = maxSamples;
    int frameCount_ = 0;
};
