/*
 * Tests views through a small letter model: its title is copied into a text when the context is
 * set, and a farewell replaces it when the context is removed.
 */
#include "base/log.h"
#include "core/ui/base_view.h"
#include "core/ui/test_stage.h"
#include "core/ui/text/ui_text.h"
#include <gtest/gtest.h>

namespace {
using namespace GameUI;

struct Letter : Object {
    explicit Letter(std::string t) : title(std::move(t)) {}
    const std::string title;
};

struct LetterView : GameData::BaseView<Letter> {
    Ctl<UIText> titleText{this, "TitleText"};
    void OnSetContext(Letter* letter) override { titleText->SetText(letter->title); }
    void OnRemoveContext(Letter* letter) override { titleText->SetText("no more " + letter->title); }
};

struct Views : testing::Test, TestStage {};

TEST_F(Views, ShowTheirModelInTheirPartOfTheScreen) {
    for (const std::string kind : {"UIImage", "UIContainer"}) {
        const auto view = make<LetterView>();
        const auto panel = Show("UIPanel Mail\n " + kind + " LetterView\n  UIText TitleText");
        view->Init(*panel, "LetterView");
        view->model().SetContext(make<Letter>("Welcome"));
        EXPECT_EQ(view->titleText->text(), "Welcome");
        view->SetActive(false);
        EXPECT_FALSE(view->titleText->Visiable());
        // The view is still hidden here, so this also shows that removing a context reaches the
        // controls of an inactive view.
        view->model().SetContext(nullptr);
        EXPECT_EQ(view->titleText->text(), "no more Welcome");
        panel->Owner().Destroy();
    }
}

TEST_F(Views, LogAMissingPanel) {
    const auto view = make<LetterView>();
    view->Init(*Show("UIPanel Mail\n UIText TitleText"), "LetterView");
    // Capturing starts after Init, so the comparison covers just what SetActive logs. The view
    // still counts as active, although it has nothing to show.
    const LogCapture log;
    view->SetActive(true);
    EXPECT_TRUE(view->Active());
    EXPECT_EQ(log.Lines(), std::vector<std::string>{"A view has no panel to show or hide"});
}
}   // namespace
