/*
 * Checks that a backlog of sound shrinks again although the speaker never falls silent.
 */
#include "native/voice/member_voice.h"
#include <algorithm>
#include <gtest/gtest.h>
#include <opus/opus.h>

TEST(MemberVoice, CatchesUpAfterAHiccupOfTheLine) {
    std::int16_t fan[Voice::frame];   // the microphone hears it all the time
    for (int i = 0; i < Voice::frame; ++i) fan[i] = i % 40 < 20 ? 500 : -500;
    const std::unique_ptr<OpusEncoder, void (*)(OpusEncoder*)> encoder(
        opus_encoder_create(Voice::rate, 1, OPUS_APPLICATION_VOIP, nullptr), opus_encoder_destroy);
    unsigned char bytes[Voice::maxSoundBytes];
    const int size = opus_encode(encoder.get(), fan, Voice::frame, bytes, sizeof bytes);
    const std::string_view sound(reinterpret_cast<const char*>(bytes), std::size_t(size));

    MemberVoice voice;
    const auto isHeard = [&] {
        std::int16_t samples[Voice::frame] = {};
        voice.MixInto(samples);
        return *std::ranges::max_element(samples) > 0;
    };
    int package = 0;
    while (package < 25) voice.Receive(++package, sound);   // the line has held back half a second
    // One frame comes and one is played, so the backlog can't shrink by itself: 19 frames stay
    // after each call, until the 250th drops 16 of them.
    while (package < 600) {
        voice.Receive(++package, sound);
        isHeard();
    }
    // Counts the frames that are left, now that nothing more comes; three are kept on purpose.
    int waiting = 0;
    while (isHeard()) ++waiting;
    EXPECT_LT(waiting, 5);
}
