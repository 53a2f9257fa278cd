/*
 * Plays random noise as the others' voices and feeds it back as a delayed echo. Once the canceller
 * has had time to learn, the echo must be nearly gone, while the player's own noise must mostly
 * remain.
 */
#include "native/voice/echo_canceller.h"
#include <gtest/gtest.h>
#include <numeric>
#include <random>
#include <vector>

TEST(EchoCanceller, KeepsOnlyThePlayersOwnVoice) {
    std::minstd_rand random;
    const auto speak = [&] {
        std::vector<std::int16_t> voice(Voice::frame);
        for (std::int16_t& sample : voice) sample = std::int16_t(int(random() % 8000) - 4000);
        return voice;
    };
    const auto energy = [](const std::vector<std::int16_t>& voice) {
        return std::inner_product(voice.begin(), voice.end(), voice.begin(), 0.0);
    };
    EchoCanceller canceller;
    // A queue that starts with silence: each round appends a frame and takes the oldest one.
    std::vector<std::int16_t> air(Voice::rate * 6 / 100);          // the echo takes 60 ms
    canceller.Play(std::vector<std::int16_t>(4 * Voice::frame));   // the loudspeaker was opened first
    for (int i = 0; i < 300; ++i) {
        const auto others = speak();
        // True for rounds 60 and 180.
        const bool isLate = i % 120 == 60;   // now and then, the microphone calls first
        if (!isLate) canceller.Play(others);
        air.insert(air.end(), others.begin(), others.end());
        std::vector<std::int16_t> recorded(air.begin(), air.begin() + Voice::frame);
        air.erase(air.begin(), air.begin() + Voice::frame);
        canceller.Clean(std::span<std::int16_t, Voice::frame>(recorded));
        if (isLate) canceller.Play(others);
        // Earlier rounds are for learning and don't count.
        if (i > 250) EXPECT_LT(energy(recorded), energy(others) / 100);
    }
    // Nothing is played any more, so what is recorded is no echo.
    for (int i = 0; i < 50; ++i) {
        const auto own = speak();
        auto recorded = own;
        canceller.Clean(std::span<std::int16_t, Voice::frame>(recorded));
        if (i > 10) EXPECT_GT(energy(recorded), energy(own) / 2);
    }
}
