/*
 * Checks the regular expression class and the text tools built on it. Tables of rows pair an input
 * with the exact output wanted, so a change in dialect, UTF-8 handling or character width shows up
 * as a differing string. The tools keep their white list in static state, which the width test
 * sets and clears again.
 */
#include "base/log.h"
#include "base/regex_tools.h"
#include <gtest/gtest.h>

namespace {
// Puts each match in brackets, so that empty matches show up as [] and count, too.
std::string All(const char* pattern, const char* text) {
    std::string all;
    for (const RegexMatch& match : Regex(pattern).Matches(text)) all += '[' + match.Value() + ']';
    return all;
}

TEST(Regex, FindsEveryMatch) {
    // In the second row the empty matches lie before b, before 中 and at the end, so none falls
    // between the bytes of 中. Braces without a repeat count and a leading ] in a class are
    // literal, and $ also matches before a final line break.
    struct {
        const char *pattern, *text, *found;
    } rows[] = {{"\\d+", "a12 b3", "[12][3]"},
                {"a*", "baa中", "[][aa][][]"},
                {"(?<=<Id>).*(?=</Id>)", "<Id>5</Id>", "[5]"},
                {"{size}", "a{size}", "[{size}]"},
                {"[\\w+]+", "a+é_ ٣中|", "[a+é_][٣中]"},
                {"[]a]+", "x]a", "[]a]"},
                {"\\W", "é-", "[-]"},
                {"b$", "ab\n", "[b]"}};
    for (const auto& row : rows) EXPECT_EQ(All(row.pattern, row.text), row.found) << row.pattern;
}

TEST(Regex, ReturnsNamedGroups) {
    // The class is greedy and gives back only the last dot and the method after it.
    const Regex frame("(?<class>[^\\s]+)\\.(?<method>[^\\s\\.]+)\\s?\\(.*\\)( in (?<file>.+))?");
    const std::vector<RegexMatch> matches = frame.Matches("at Room.Seat.Take (int)");
    ASSERT_EQ(matches.size(), 1u);
    EXPECT_EQ(matches[0].Group("class"), "Room.Seat");
    EXPECT_EQ(matches[0].Group("method"), "Take");
    EXPECT_EQ(matches[0].Group("file"), std::nullopt);
    EXPECT_EQ(matches[0].Group("none"), std::nullopt);
}

TEST(Regex, RefusesABadPatternEachTime) {
    for (int i = 0; i < 2; ++i) EXPECT_THROW(Regex("(a"), RegexError);
}

TEST(Regex, GivesUpRatherThanHang) {
    const LogCapture log;
    // The letters split into ones and twos in exponentially many ways, and the b makes $ fail for
    // each of them.
    EXPECT_FALSE(Regex("(a|aa)+$").IsMatch(std::string(60, 'a') + "b"));
    EXPECT_EQ(log.Lines().size(), 1u);
}

TEST(RegexTools, ChecksNames) {
    EXPECT_TRUE(RegexTools::CheckSpecialChar("a_1|"));
    EXPECT_TRUE(RegexTools::CheckSpecialChar("中文"));
    EXPECT_TRUE(RegexTools::CheckSpecialChar("น้ำ"));   // written with marks above the letters
    // The pattern needs at least one character, \xff never occurs in UTF-8, and an emoji is a
    // symbol, not a letter.
    for (const char* name : {"", "a b", "a@", "a\xff", "\xff", "\U0001F600"})
        EXPECT_FALSE(RegexTools::CheckSpecialChar(name)) << name;
    EXPECT_TRUE(RegexTools::CheckEnCharIsUpper("AZ"));
    EXPECT_FALSE(RegexTools::CheckEnCharIsUpper("Az"));
    EXPECT_EQ(RegexTools::MatchValue("a1b2", "[0-9]"), "1");
    EXPECT_EQ(RegexTools::MatchValue("ab", "[0-9]"), "");
}

TEST(RegexTools, MeasuresAndCutsByWidth) {
    EXPECT_TRUE(RegexTools::CheckCharLen("中文中文", 8));
    EXPECT_FALSE(RegexTools::CheckCharLen("中文中文", 7));
    // 1 + 1 + 2 places are taken, and the next ideograph would make it 6.
    EXPECT_EQ(RegexTools::TrimString("a1中文中", 5), "a1中");
    EXPECT_EQ(RegexTools::TrimString("a中b", 2), "a");
    EXPECT_EQ(RegexTools::TrimString("a\U0001F600", 2), "a");   // never cuts a character in half
    RegexTools::SetWhiteList([](char32_t c) { return c == U'Ａ'; });
    EXPECT_EQ(RegexTools::TrimStr("ＡＡ", 3), "Ａ");
    EXPECT_FALSE(RegexTools::CheckStrLen("ＡＡ", 3));
    EXPECT_TRUE(RegexTools::CheckCharLen("ＡＡ", 2));
    RegexTools::SetWhiteList(nullptr);
}

TEST(RegexTools, FilterRichText) {
    struct {
        std::string text;
        const char* left;
    } rows[] = {{"<color=#ff0000>word</color>", "word"},
                {"<b><i>a</i></b><size=20>b</size>", "ab"},
                {"<bi>x<b/>", "x"},
                {"<quad><a href=b>", "<quad><a href=b>"},
                {"1 < 2 > b", "1 < 2 > b"},
                {"<color\n=red>x", "x"},
                {"<color=a\n>", "<color=a\n>"}};
    for (auto& row : rows) {
        RegexTools::FilterRichText(row.text);
        EXPECT_EQ(row.text, row.left);
    }
    std::string open;
    for (int i = 0; i < 40; ++i) open += "<color";
    // The line break ends each attempt at a color tag, so the > after it must not close one.
    std::string text = open + "x\n><b>";
    RegexTools::FilterRichText(text);
    EXPECT_EQ(text, open + "x\n>");
}

TEST(RegexTools, ReplaceSpecialKeyRepeatsForEqualMatches) {
    std::string text = "a</t>b</t>";
    RegexTools::ReplaceSpecialKey("</t>", text, "</t>\n");
    // Both matches have the same text, and each of them replaces both places, so two line breaks
    // follow each tag.
    EXPECT_EQ(text, "a</t>\n\nb</t>\n\n");
    RegexTools::ReplaceSpecialKey("x*", text, "y");   // empty matches replace nothing
    RegexTools::ReplaceSpecialKey("", text, "y");
    EXPECT_EQ(text, "a</t>\n\nb</t>\n\n");
    EXPECT_EQ(RegexTools::ReplaceHalfSpaceToEntireSpace("a b"), "a\u00A0b");
}
}   // namespace
