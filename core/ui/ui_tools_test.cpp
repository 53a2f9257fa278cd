/*
 * Checks the shared screen helpers against small layouts written as text. Three of the tests show
 * such a layout on the stage, take controls from it by name, and compare materials, pointers or
 * sizes after a call. The test of players' names shows none: it replaces two static hooks, reads
 * the hint through one of them, and clears both before it ends.
 */
#include "base/test_listener.h"
#include "core/app/ports.h"
#include "core/panels/windows/window.h"
#include "core/ui/test_stage.h"
#include "core/ui/text/ui_text.h"
#include "core/ui/ui_button.h"
#include "core/ui/ui_tools.h"
#include "engine/text/localization.h"
#include <gtest/gtest.h>

namespace {
using namespace GameUI;
struct Tools : testing::Test, TestStage {};

TEST_F(Tools, GrayOutButtonsAndWholeTrees) {
    // One more space of indentation means one level deeper: Icon and Sell are below Frame, while
    // Buy stands outside the tree that is grayed later.
    Show("UIPanel P\n UIButton Buy\n UIImage Frame\n  UIImage Icon\n  UIButton Sell");
    auto &buy = Find<UIButton>("Buy"), &sell = Find<UIButton>("Sell");
    EXPECT_TRUE(UITools::SetButtonGray(&buy, true));
    EXPECT_FALSE(buy.Interactable());
    EXPECT_EQ(buy.targetGraphic()->material(), UITools::Gray());
    UITools::SetButtonGray(&buy, false);
    EXPECT_EQ(buy.targetGraphic()->material(), Material::DefaultUI());
    EXPECT_FALSE(UITools::SetButtonGray(nullptr, true));

    // The two flags are independent. Sell turns gray but can still be pressed, whereas
    // SetButtonGray() locks a button as it grays it.
    UITools::SetRootGray(Find<UIImage>("Frame"), true, true);
    EXPECT_EQ(Find<UIImage>("Icon").material(), UITools::Gray());
    EXPECT_EQ(sell.targetGraphic()->material(), UITools::Gray());
    EXPECT_TRUE(sell.Interactable());
}

TEST_F(Tools, FindControlsAndObjectsByName) {
    const auto panel = Show("UIPanel P\n UIImage Back\n  UIImage Icon\n   + UIRectMask2D\n UIText Icon2");
    const ComponentDictionary& controls = panel->DicComponent();
    EXPECT_EQ(UITools::FindUI<UIImage>("Icon", controls), &Find<UIImage>("Icon"));
    EXPECT_EQ(UITools::FindUI<UIImage>("Nobody", controls), nullptr);
    // The cast is to a reference, so a control of another class throws, while an unknown name
    // gives null.
    EXPECT_THROW(UITools::FindUI<UIText>("Icon", controls), std::bad_cast);
    SceneObject& root = panel->Owner();
    EXPECT_EQ(UIToolsOld::FindTransform("", root), &root);
    EXPECT_EQ(UIToolsOld::FindTransform("Back/Icon", root), &Object("Icon"));
    // A path starts directly below the root, and Icon is two levels down. The dictionary above is
    // flat and finds it by its bare name.
    EXPECT_EQ(UIToolsOld::FindTransform("Icon", root), nullptr);
    // Icon has a UIImage itself, but the search starts at its parent.
    EXPECT_EQ(UIToolsOld::GetNextParentComponent<UIImage>(Object("Icon")), &Find<UIImage>("Back"));
}

TEST_F(Tools, SayWhyANameCantBeTaken) {
    LoadTexts("en");
    std::string hint;
    Window::reader = [&](const std::string& text) { hint = text; };
    Ports::SensitiveWord::IsContainsFilterChar = [](const std::string& text) { return text == "rude"; };
    // The order of the checks shows here: the first name has 18 characters and contains blanks,
    // and the blanks are reported. With a limit of 8, five Chinese characters are too many but
    // three letters with two of them fit, which agrees with counting two for each: 10 against 3 +
    // 4 = 7.
    const std::pair<const char*, const char*> cases[] = {{"too long and blank", "Hint.NoInput"},
                                                         {"", "User.NameNotLegal"},
                                                         {"Old", "User.NewNameEqualsOldName"},
                                                         {"名字名字名", "That is too long: at"},
                                                         {"rude", "Login.RoleNameIllegal"},
                                                         {"a<b>", "Login.RoleNameIllegal"},
                                                         {"Ay_名字", ""}};
    for (const auto& [name, reason] : cases) {
        hint.clear();
        // An empty reason marks a name that is accepted; the hint, cleared before the call, must
        // then still be empty.
        EXPECT_EQ(UIToolsOld::IsConformInput(name, 8, "Old"), !*reason) << name;
        EXPECT_EQ(hint.substr(0, 20), std::string(reason).substr(0, 20)) << name;
    }
    // The hooks are static and would outlive the test, and the reader refers to the local `hint`.
    Window::reader = nullptr;
    Ports::SensitiveWord::IsContainsFilterChar = nullptr;
    EXPECT_EQ(UIToolsOld::GetValidFloat(1.23456f, 2), 1.23f);
    // 90,000 s are 86,400 + 3,600, and the whole day is dropped.
    for (const auto& [seconds, text] :
         {std::pair(59, "00:59"), std::pair(3600, "01:00:00"), std::pair(90'000, "01:00:00")})   // 25 hours
        EXPECT_EQ(UIToolsOld::GetTime(seconds), text);
}

TEST_F(Tools, AFrameFollowsItsText) {
    Show(
        "UIPanel P\n"
        " UIImage Bubble size=100,100\n"
        "  + ContentSizeFitter content=Words horizontalFit=PreferredSize margin=40,0 least=120,0 most=300,0\n"
        "  + ContentSizeFitterEvent\n"
        "  UIText Words anchor=fill margin=20,0,20,0 fontSize=20");
    Vector2 size;
    const TestListener onSize = [&](const Vector2& s) { size = s; };
    Find<ContentSizeFitterEvent>("Bubble").sizeDeltaEvent = onSize;
    auto& words = Find<UIText>("Words");
    words.SetFont(Font::Fixed());   // letters are half as wide as high
    // At font size 20 a letter is 10 wide, and the margin adds 40. 12 letters give 120 + 40 = 160;
    // 2 letters give 60, raised to the least width 120; 36 letters give 400, cut to the most, 300.
    // The height isn't fitted and stays 100.
    for (const auto& [text, width] :
         {std::pair("abcdefghijkl", 160), {"ab", 120}, {"abcdefghijklabcdefghijklabcdefghijkl", 300}}) {
        words.SetText(text);
        Frames();
        EXPECT_EQ(size, Vector2(float(width), 100)) << text;
    }
}
}   // namespace
