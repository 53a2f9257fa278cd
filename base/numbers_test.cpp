/*
 * Checks the number helpers where they are easiest to get wrong: at the limits of a type, at exact
 * halves, with a zero or overflowing divisor, and with text that is only partly a number.
 */
#include "base/numbers.h"
#include <gtest/gtest.h>

namespace {
constexpr int least = std::numeric_limits<int>::min(), most = std::numeric_limits<int>::max();

TEST(Numbers, SaturateClampsToTheTargetType) {
    EXPECT_EQ(Saturate<int>(-2.9f), -2);
    EXPECT_EQ(Saturate<int>(2147483647.0), most);
    // A float can't hold 2147483647. 2^31 reaches the upper bound in Saturate and is clamped,
    // while the double above stays below that bound and is simply cast.
    EXPECT_EQ(Saturate<int>(2147483648.0f), most);
    EXPECT_EQ(Saturate<int>(-1e30), least);
    EXPECT_EQ(Saturate<int>(std::nan("")), 0);
    EXPECT_EQ(Saturate<std::int64_t>(9.3e18), std::numeric_limits<std::int64_t>::max());
    EXPECT_EQ(Saturate<std::uint8_t>(-1), 0);
    EXPECT_EQ(Saturate<std::uint8_t>(300.0), 255);
    EXPECT_EQ(Saturate<int>(std::uint32_t(-1)), most);
    // Widened before the subtraction, which would overflow in an int.
    EXPECT_EQ(Saturate<int>(std::int64_t(least) - 1), least);
}

TEST(Numbers, RoundsHalvesToEven) {
    const double values[] = {0.5, 1.5, 2.5, -0.5, -1.5, 2.4999, 1e10};
    const int rounded[] = {0, 2, 2, 0, -2, 2, most};
    for (int i = 0; i < 7; ++i) EXPECT_EQ(RoundHalfEven(values[i]), rounded[i]) << values[i];
}

TEST(Numbers, TruncDivHandlesOverflowAndZero) {
    EXPECT_EQ(TruncDiv(-7, 2), -3);
    EXPECT_EQ(TruncDiv(least, -1), most);
    EXPECT_EQ(TruncDiv(7u, 2), 3u);
    EXPECT_THROW(TruncDiv(1, 0), std::domain_error);
}

TEST(Numbers, ParseNumberRejectsInvalidText) {
    EXPECT_EQ(ParseNumber<int>(" +12\n"), 12);
    EXPECT_EQ(ParseNumber<int>("-12"), -12);
    for (const char* text : {"", " ", "+", "+-1", "--1", "1 2", "12a", "0x1", "2147483648"})
        EXPECT_EQ(ParseNumber<int>(text), std::nullopt) << text;
    EXPECT_EQ(ParseNumber<float>("1.25"), 1.25f);
    EXPECT_EQ(ParseNumber<std::int64_t>("2147483648"), 2147483648);
}

TEST(Numbers, IsSetMatchesAnyBit) {
    enum class Roles { None = 0, Hero = 1, Tower = 2, Monster = 4 };
    // 6 is 2 + 4 and 3 is 1 + 2, so they share bit 2. Monster, 4, shares no bit with 3.
    EXPECT_TRUE(IsSet(Roles(6), Roles(3)));
    EXPECT_FALSE(IsSet(Roles::Monster, Roles(3)));
}
}   // namespace
