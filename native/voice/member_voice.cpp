#include "native/voice/member_voice.h"
#include <algorithm>
#include <opus/opus.h>

using Voice::frame, Voice::rate;

MemberVoice::MemberVoice() : decoder_(opus_decoder_create(rate, 1, nullptr), opus_decoder_destroy) {}

void MemberVoice::Receive(int package, std::string_view sound) {
    constexpr int maxBridged = 3;   // lost packages in a row that are bridged
    const int lostCount = lastPackage_ ? package - lastPackage_ - 1 : 0;
    if (lostCount < 0) return;   // it is too late
    for (int i = 0; i < std::min(lostCount, maxBridged); ++i) Decode({});
    Decode(sound);
    lastPackage_ = package;
    while (samples_.size() > maxSamples) samples_.pop_front();
}

void MemberVoice::MixInto(std::span<std::int16_t> out) {
    if (!isSpeaking_ && samples_.size() < samplesToStart) return;
    isSpeaking_ = samples_.size() >= out.size();
    for (std::int16_t& sample : out) {
        if (samples_.empty()) break;
        sample = std::int16_t(std::clamp(sample + samples_.front(), -32768, 32767));
        samples_.pop_front();
    }
    DropUnneeded();
}

// What a hiccup of the line has held back arrives at once. It would delay the voice until the next silence,
// which a microphone beside a fan never hears. So what hasn't been needed for five seconds is dropped.
void MemberVoice::DropUnneeded() {
    unneeded_ = std::min(unneeded_, samples_.size());
    if (++frameCount_ % 250) return;
    if (unneeded_ > samplesToStart)
        samples_.erase(samples_.begin(), samples_.begin() + std::ptrdiff_t(unneeded_ - samplesToStart));
    unneeded_ = maxSamples;
}

void MemberVoice::Decode(std::string_view sound) {
    std::int16_t decoded[frame];
    const auto* const bytes = reinterpret_cast<const unsigned char*>(sound.data());
    const int count =
        opus_decode(decoder_.get(), sound.empty() ? nullptr : bytes, int(sound.size()), decoded, frame, 0);
    if (count > 0) samples_.insert(samples_.end(), decoded, decoded + count);
}
