/*
 * Checks that drafted layouts are usable, with four sample screens that declare their controls by
 * name and set no positions here. The first test opens each screen at three sizes, looks up the
 * middle of every declared control, checks that it lies on the screen and, for buttons, that a
 * touch there reaches them. The second taps a tab and reads the selection back from the radio
 * group. Both add the screen classes to the stage before they open a screen by its name.
 */
#include "core/panels/panel.h"
#include "core/panels/panel_draft.h"
#include "core/panels/panel_stage.h"
#include "core/ui/forms/ui_check_box.h"
#include "core/ui/forms/ui_radio.h"
#include "core/ui/lists/ui_list.h"
#include "core/ui/touch/ui_long_press_button.h"
#include <gtest/gtest.h>

namespace {
using namespace GameUI;

// BuyButton and CloseButton end in "Button" and so get the touch check below; BtnMore does not,
// and only its position is checked.
struct BattleServerWatchPlayPanel : UIPanelBusinessBase {
    Ctl<UIText> titleText{this, "TitleText"}, itemText{this, "ItemNameText"}, priceText{this, "PriceText"};
    Ctl<UIImage> icon{this, "ImgItem"};
    Ctl<UIButton> buyButton{this, "BuyButton"}, moreButton{this, "BtnMore"}, closeButton{this, "CloseButton"};
};

// A page whose buttons have their captions in separate texts.
struct LobbyFriendRequestPanel : UIPanelBusinessBase {
    struct Row : UIListItemBusiness {
        Ctl<UIImage> icon{this, "IconImage"};
        Ctl<UIText> senderText{this, "SenderText"}, dayText{this, "DayText"};
        Ctl<UIButton> openButton{this, "OpenButton"};

        void OnRefresh() override {
            senderText->SetText("Letter " + std::to_string(Index()));
            dayText->SetText("yesterday");
        }
    };

    Ctl<UIList> letterList{this, "LetterList", rows<Row>};
    Ctl<UIRadioGroup> kinds{this, "Kinds", keys("All", "Legion")};
    Ctl<UIText> titleText{this, "TitleText"}, fromText{this, "FromText"}, timeText{this, "TimeText"},
        contentText{this, "ContentText"}, getWordsText{this, "GetText"};
    // OnRead may be declared further down, because a default member initializer sees the whole
    // class.
    Ctl<UICheckBox> read{this, "ReadBox", click<&LobbyFriendRequestPanel::OnRead>};
    void OnRead() { readTicked = !readTicked; }
    bool readTicked = false;
    void OnInit(UIPanel&) override { letterList->SetCount(8); }
    CtlRow<UIImage> items{this, "ItemImage{0}", 5};
    Ctl<UIButton> getButton{this, "GetButton"}, removeButton{this, "DeleteButton"},
        backButton{this, "BackButton"};
    Ctl<UILongPressButton> report{this, "ReportButton"};
};

// A screen over a battle, whose center stays free.
struct BattleHeroBlured : UIPanelBusinessBase {
    Ctl<UIText> timeText{this, "TimeText"};
    CtlRow<UIImage> heads{this, "HeadImage{0}", 10};
    CtlRow<UIButton> skills{this, "Skill{0}Button", 6};
};

// 1 + 30 + 12 + 1 = 44 controls, the most of the four samples, must fit even 1024 by 768.
struct LobbySelectHeroPanel : UIPanelBusinessBase {
    Ctl<UIText> titleText{this, "TitleText"};
    CtlRow<UIText> texts{this, "Text{0}Value", 30};
    CtlRow<UIButton> buttons{this, "Menu{0}Button", 12};
    Ctl<UIButton> closeButton{this, "CloseButton"};
};

// Everything that a screen declares exists, is on the screen, is readable and can be touched.
TEST(PanelDrafts, ShowAllDeclaredControls) {
    // The shapes are 16:9, 4:3 and the wider 13:6; with four screens this makes 12 runs, each with
    // its own stage.
    for (const Vector2 size : {Vector2(1280, 720), Vector2(1024, 768), Vector2(1560, 720)})
        for (const char* name : {"BattleServerWatchPlayPanel", "LobbyFriendRequestPanel",
                                 "LobbySelectHeroPanel", "BattleHeroBlured"}) {
            PanelStage stage(size);
            PanelClasses::Add<BattleServerWatchPlayPanel, LobbyFriendRequestPanel, LobbySelectHeroPanel,
                              BattleHeroBlured>();
            const auto& logic = stage.Open(name);
            for (const CtlBase* control : logic.Declared()) {
                const Vector2 middle = stage.Middle(control->Name());
                EXPECT_TRUE(Rect(0, 0, size.x, size.y).Contains(middle)) << control->Name();
                if (!control->Name().ends_with("Button")) continue;
                // Only the first hit is compared, so a button fails if another control's area
                // comes before it.
                std::array<Ref<UIHotArea>, 4> hit;
                UIHotAreaRaycaster::RaycastHotAreaNonAlloc(UIRoot::Instance().Camera(), middle, hit);
                EXPECT_EQ(hit[0]->Owner().Name(), control->Name());
            }
            // The width keeps the pictures of one screen apart, as in BattleHeroBlured1024.png.
            stage.Draw("build/windows/" + std::string(name) + std::to_string(int(size.x)) + ".png");
        }
}

TEST(PanelDrafts, HaveTabsThatCanBeChosen) {
    PanelStage stage;
    PanelClasses::Add<LobbyFriendRequestPanel>();
    const auto& logic = stage.Open<LobbyFriendRequestPanel>("LobbyFriendRequestPanel");
    // The tab is found by its key, so the draft has to name each radio after the key declared in
    // Kinds.
    stage.Tap("Legion");
    EXPECT_EQ(logic.kinds->SelectedRadio()->Key, "Legion");
}
}   // namespace
