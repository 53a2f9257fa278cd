#include "native/voice/echo_canceller.h"
#include <algorithm>
#include <speex/speex_echo.h>
#include <speex/speex_preprocess.h>

using Voice::frame, Voice::rate;

static constexpr int maxDelay = 15 * frame;   // of the echo

EchoCanceller::EchoCanceller()
    : echo_(speex_echo_state_init(frame, maxDelay), speex_echo_state_destroy),
      rest_(speex_preprocess_state_init(frame, rate), speex_preprocess_state_destroy) {
    int hertz = rate, noiseSuppression = 0;
    speex_echo_ctl(echo_.get(), SPEEX_ECHO_SET_SAMPLING_RATE, &hertz);
    speex_preprocess_ctl(rest_.get(), SPEEX_PREPROCESS_SET_ECHO_STATE, echo_.get());
    speex_preprocess_ctl(rest_.get(), SPEEX_PREPROCESS_SET_NOISE_SUPPRESS, &noiseSuppression);
}

void EchoCanceller::Play(std::span<const std::int16_t> samples) {
    const std::lock_guard lock(mutex_);
    played_.insert(played_.end(), samples.begin(), samples.end());
    while (played_.size() > maxSamples) played_.pop_front();
}

void EchoCanceller::Clean(std::span<std::int16_t, frame> recorded) {
    std::int16_t played[frame] = {}, cleaned[frame];
    TakePlayed(played);
    speex_echo_cancellation(echo_.get(), recorded.data(), played, cleaned);
    speex_preprocess_run(rest_.get(), cleaned);
    std::ranges::copy(cleaned, recorded.begin());
}

// The loudspeaker and the microphone call unevenly, so some samples have to wait. But they must be taken
// before their echo arrives: of those that nobody has needed for a second, only one frame is kept. Without
// it, the next late call of the loudspeaker would shift all samples, and the room would have to be learnt
// anew.
void EchoCanceller::TakePlayed(std::span<std::int16_t, frame> played) {
    const std::lock_guard lock(mutex_);
    if (played_.size() >= frame) {
        std::copy_n(played_.begin(), frame, played.begin());
        played_.erase(played_.begin(), played_.begin() + frame);
    }
    unneeded_ = std::min(unneeded_, played_.size());
    if (++frameCount_ % 50) return;
    if (unneeded_ > frame)
        played_.erase(played_.begin(), played_.begin() + std::ptrdiff_t(unneeded_ - frame));
    unneeded_ = maxSamples;
}
