/*
 * Checks loading, lookup and filling of texts, partly with the program's own languages and partly
 * with small files written to a temporary folder. The loaded texts are global and outlast a test,
 * so each test loads the language it needs first. Log lines are captured and compared, since
 * errors are reported only there.
 */
#include "base/log.h"
#include "engine/test_asset_folder.h"
#include "engine/text/told_text.h"
#include <filesystem>
#include <gtest/gtest.h>

namespace {
TEST(Localization, TextsAreFoundByKey) {
    LogCapture log;
    LoadTexts("zh");
    EXPECT_EQ(LocalText("Message.Cancel"), "取消");
    LoadTexts("en");
    EXPECT_EQ(LocalText("Message.Cancel"), "Cancel");
    EXPECT_EQ(LocalText("Message.Nothing"), "");
    LoadTexts("nowhere");
    EXPECT_EQ(LocalText("Message.Cancel"), "Cancel");   // the previous texts stay
    // The one line is for "nowhere": loading "zh" and "en" and looking up an unknown key must log
    // nothing.
    EXPECT_EQ(log.Lines().size(), 1u);
}

TEST(Localization, BadLinesAreLoggedAndSkipped) {
    const std::string folder = testing::TempDir() + "localization";
    std::filesystem::create_directories(folder + "/texts/xx");
    // Covers a byte order mark, an escaped new line, a trailing blank before "\r\n", a comment, a
    // key without text, a leading blank, a repeated key and an empty line.
    WriteFile(folder + "/texts/xx/a.txt", "\xEF\xBB\xBF"
                                          "A  one\\ntwo three \r\n#B no\nB\n C x\nA again\n\nD {0}, 你好");
    WriteFile(folder + "/texts/xx/b.txt", "E  of another file\nD  again");
    const TestAssetFolder assets(folder);
    LogCapture log;
    LoadTexts("xx");
    EXPECT_EQ(LocalText("A"), "one\ntwo three ");
    EXPECT_EQ(LocalText("D"), "{0}, 你好");
    EXPECT_EQ(LocalText("C"), "");
    EXPECT_EQ(LocalText("E"), "of another file");
    const std::string path = folder + "/texts/xx/a.txt:";
    EXPECT_EQ(log.Lines(), (std::vector<std::string>{path + "3: 'B' isn't a key followed by a text",
                                                     path + "4: ' C x' isn't a key followed by a text",
                                                     path + "5: 'A' appears twice",
                                                     folder + "/texts/xx/b.txt:2: 'D' appears twice"}));
    std::filesystem::remove_all(folder);
}

TEST(Localization, TextsWithBadPlaceholdersAreLoggedAndShownAsIs) {
    const std::string folder = testing::TempDir() + "placeholders";
    std::filesystem::create_directories(folder + "/texts/xx");
    WriteFile(folder + "/texts/xx/a.txt", "Right {1} of {0:D2}\nMissing {0} of {2}\nOpen {0} of {1\n");
    const TestAssetFolder assets(folder);
    LoadTexts("xx");
    // Captured after loading, so that only errors from filling are counted.
    LogCapture log;
    // Values are chosen by number, not by order, and D2 pads 7 to 07.
    EXPECT_EQ(LocalText("Right", 7, "Ann"), "Ann of 07");
    EXPECT_TRUE(log.Lines().empty());
    // Only {0} and {1} have values. The {0} before the bad placeholder must stay unfilled too.
    EXPECT_EQ(LocalText("Missing", 7, "Ann"), "{0} of {2}");
    EXPECT_EQ(LocalText("Open", 7, "Ann"), "{0} of {1");
    ASSERT_EQ(log.Lines().size(), 2u);
    EXPECT_TRUE(log.Lines()[0].starts_with("Can't fill in text Missing: ")) << log.Lines()[0];
    EXPECT_TRUE(log.Lines()[1].starts_with("Can't fill in text Open: ")) << log.Lines()[1];
    std::filesystem::remove_all(folder);
}

TEST(Localization, ServerMessagesUseThePlayersLanguage) {
    LoadTexts("zh");
    EXPECT_EQ(ToldText("Told.Legion.Gave\tAnn\t10"), "Ann捐献了10颗钻石。");
    // The part before the tab isn't a key, so the whole message comes back, tab included.
    EXPECT_EQ(ToldText("A letter\tof somebody"), "A letter\tof somebody");
    LoadTexts("en");
    EXPECT_EQ(ToldText("Told.Hunt"), "Defeat heroes");
    // A value that looks like a placeholder must not be filled in again.
    EXPECT_EQ(ToldText("Told.Mail.TeamWants\t{1}"), "{1} would like to have you in this battle team.\n");
    for (const char* const name : {"1", "Fail", "Title.Shop", ""}) EXPECT_EQ(ToldText(name), name);
}
}   // namespace
