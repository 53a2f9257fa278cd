/*
 * Checks the text functions and the number formatting against fixed results. Tables of rows cover
 * the malformed bytes and the format patterns, and a failing row prints its bytes or pattern. The
 * expected hashes and role codes are literal values, so a change of algorithm shows up even if the
 * functions still agree with each other.
 */
#include "base/format.h"
#include <gtest/gtest.h>

namespace {
TEST(Text, CountsInUtf16Units) {
    const std::string text = "a\u00e9\u4e2d\U0001F600";
    // One unit each for the first three characters, and two for U+1F600, which needs a surrogate
    // pair.
    EXPECT_EQ(Utf16Length(text), 5u);
    EXPECT_EQ(ToUtf16(text), u"a\u00e9\u4e2d\U0001F600");
    EXPECT_EQ(ToUtf8(ToUtf16(text)), text);
}

TEST(Text, InvalidBytesBecomeReplacementCharacters) {
    // Covers a byte that can't start a character, a character that breaks off at the end or before
    // a z, an overlong form, a surrogate and a value above U+10FFFF.
    struct {
        const char* bytes;
        std::u16string units;
    } rows[] = {{"a\xff", u"a\uFFFD"},
                {"\xe4\xb8", u"\uFFFD"},
                {"\xc0\x80", u"\uFFFD\uFFFD"},
                {"\xed\xa0\x80", u"\uFFFD\uFFFD\uFFFD"},
                {"\xf4\x90\x80\x80", u"\uFFFD\uFFFD\uFFFD\uFFFD"},
                {"\xe4\xb8z", u"\uFFFDz"}};
    for (const auto& row : rows) EXPECT_EQ(ToUtf16(row.bytes), row.units) << row.bytes;
    // A high surrogate without its low half is replaced alone; the x after it must survive.
    EXPECT_EQ(ToUtf8(std::u16string_view(u"\xD83Dx", 2)), "\uFFFDx");
}

TEST(Text, HashesAreStable) {
    EXPECT_EQ(JavaHashCode(""), 0);
    // 31 * 97 + 98 = 3105. For the capitals it is 31 * 65 + 66 = 2081, unless the case is ignored.
    EXPECT_EQ(JavaHashCode("ab"), 3105);
    EXPECT_EQ(JavaHashCode("AB"), 2081);
    EXPECT_EQ(JavaHashCodeIgnoreCase("AB"), 3105);
    EXPECT_EQ(JavaHashCode("configs/hero.asset"), 1621102426);
    EXPECT_EQ(JavaHashCode("\U0001F600"), 0xD83D * 31 + 0xDE00);
}

TEST(Text, EncodesRoleIds) {
    EXPECT_EQ(EncodingString("abc"), "cab");
    // Swapping pairs gives badce, where the odd e stays in place; reversed, that is ecdab.
    EXPECT_EQ(EncodingString("abcde"), "ecdab");
    EXPECT_EQ(EncodingString(""), "");
    EXPECT_EQ(EncodingString("é"), "é");
    // E4 B8 AD becomes AD E4 B8: a stray continuation byte and a character that breaks off, so two
    // replacements.
    EXPECT_EQ(EncodingString("中"), "\uFFFD\uFFFD");
}

TEST(Text, ReplacedAndSplit) {
    // The first two letters are replaced, and the single a that remains no longer matches.
    EXPECT_EQ(Replaced("aaa", "aa", "b"), "ba");
    EXPECT_EQ(Replaced("a", "", "b"), "a");
    EXPECT_EQ(make_linux("a\\b/c"), "a/b/c");
    EXPECT_EQ(make_windows("a\\b/c"), "a\\b\\c");
    using Pieces = std::vector<std::string>;
    EXPECT_EQ(Split("a;;b,", ";,"), (Pieces{"a", "", "b", ""}));
    EXPECT_EQ(Split("", ";"), Pieces{""});
    EXPECT_EQ(SplitNonEmpty(";a;;b", ";"), (Pieces{"a", "b"}));
}

TEST(Format, Placeholders) {
    // Halves round away from zero as the decimal number reads: 1.005 gives 1.01, although its
    // binary value lies slightly below. A negative number that rounds to zero loses its sign. D2
    // counts digits without the sign, and widths count 中 as one, not as three bytes.
    struct {
        const char* pattern;
        FormatArg arg;
        const char* shown;
    } rows[] = {{"{0}", 5, "5"},
                {"{0:D2}", 5, "05"},
                {"{0:D2}", -5, "-05"},
                {"{0:D2}", 105, "105"},
                {"[{0,5}]", 42, "[   42]"},
                {"[{0,-5}]", "ab", "[ab   ]"},
                {"{0:F1}", 2.25, "2.3"},
                {"{0:F1}", 0.05f, "0.1"},
                {"{0:F1}", 0.1235f * 100, "12.4"},
                {"{0:F2}", 1.005, "1.01"},
                {"{0:F1}", 99.95, "100.0"},
                {"{0:F0}", 0.5, "1"},
                {"{0:F1}", 0.04, "0.0"},
                {"{0:F2}", 16777217.0, "16777217.00"},
                {"{0:F2}", -0.001, "0.00"},
                {"{0:X}", 255, "FF"},
                {"{0:x4}", 255, "00ff"},
                {"{0:X}", -1, "FFFFFFFF"},
                {"{0:0.00}", 3.14159, "3.14"},
                {"{0:0.##}", 3.10, "3.1"},
                {"{0:#,##0}", 1234567, "1,234,567"},
                {"{{{0}}}", true, "{True}"},
                {"{0:00.0}", 7, "07.0"},
                {"{0:0.0}", -0.04, "0.0"},
                {"{0:P0}", 0.125f, "13 %"},
                {"{0}", 0.1f, "0.1"},
                {"{0}", 0.1f + 0.7f, "0.8"},
                {"{0}", 0.1 + 0.2, "0.3"},
                {"{0}", 150.0f, "150"},
                {"{0}", 12345678.0f, "12345678"},
                {"{0}", -1.5e20, "-1.5E+20"},
                {"{0}", 0.00001, "1E-05"},
                {"{0}", std::numeric_limits<std::int64_t>::min(), "-9223372036854775808"},
                {"{0:D3}", std::numeric_limits<std::int64_t>::min(), "-9223372036854775808"},
                {"[{0 , 3 }]", "中", "[  中]"},
                {"{0:D2}", "text", "text"}};
    for (const auto& row : rows) EXPECT_EQ(Format(row.pattern, row.arg), row.shown) << row.pattern;
    // An argument may be used more than once, and a format applies just to its own placeholder.
    EXPECT_EQ(Format("{0:D2}:{1:D2}, {0}", 5, 7), "05:07, 5");
}

TEST(Format, RejectsInvalidPlaceholders) {
    for (const char* pattern : {"{1}", "{", "}", "{x}", "{0", "{0,}", "{ 0}", "{0,1x}", "{0:Q}"})
        EXPECT_THROW(Format(pattern, 1), FormatError) << pattern;
    std::string out;
    EXPECT_THROW(AppendFormat(out, "ab{1}", {1}), FormatError);
    // Text in front of the bad placeholder has already been appended and stays there.
    EXPECT_EQ(out, "ab");
}
}   // namespace
