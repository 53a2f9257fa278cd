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

struct BattleServerWatchPlayPanel : UIPanelBusinessBase {
    Ctl<UIText> title{this, "TitleText"}, item{this, "ItemNameText"}, price{this, "PriceText"};
    Ctl<UIImage> icon{this, "ImgItem"};
    Ctl<UIButton> buy{this, "BuyButton"}, more{this, "BtnMore"}, close{this, "CloseButton"};
};

// A page whose buttons have their captions in separate texts.
struct LobbyFriendRequestPanel : UIPanelBusinessBase {
    struct Row : UIListItemBusiness {
        Ctl<UIImage> icon{this, "IconImage"};
        Ctl<UIText> sender{this, "SenderText"}, day{this, "DayText"};
        Ctl<UIButton> open{this, "OpenButton"};

        void OnRefresh() override {
            sender->SetText("Letter " + std::to_string(Index()));
            day->SetText("yesterday");
        }
    };

    Ctl<UIList> letters{this, "LetterList", rows<Row>};
    Ctl<UIRadioGroup> kinds{this, "Kinds", keys("All", "Legion")};
    Ctl<UIText> title{this, "TitleText"}, from{this, "FromText"}, time{this, "TimeText"},
        content{this, "ContentText"}, getWords{this, "GetText"};
    Ctl<UICheckBox> read{this, "ReadBox", click<&LobbyFriendRequestPanel::OnRead>};
    void OnRead() { readTicked = !readTicked; }
    bool readTicked = false;
    void OnInit(UIPanel&) override { letters->SetCount(8); }
    CtlRow<UIImage> items{this, "ItemImage{0}", 5};
    Ctl<UIButton> get{this, "GetButton"}, remove{this, "DeleteButton"}, back{this, "BackButton"};
    Ctl<UILongPressButton> report{this, "ReportButton"};
};

// A screen over a battle, whose center stays free.
struct BattleHeroBlured : UIPanelBusinessBase {
    Ctl<UIText> time{this, "TimeText"};
    CtlRow<UIImage> heads{this, "HeadImage{0}", 10};
    CtlRow<UIButton> skills{this, "Skill{0}Button", 6};
};

struct LobbySelectHeroPanel : UIPanelBusinessBase {
    Ctl<UIText> title{this, "TitleText"};
    CtlRow<UIText> texts{this, "Text{0}Value", 30};
    CtlRow<UIButton> buttons{this, "Menu{0}Button", 12};
    Ctl<UIButton> close{this, "CloseButton"};
};

// Everything that a screen declares exists, is on the screen, is readable and can be touched.
TEST(PanelDrafts, ShowAllDeclaredControls) {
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
                std::array<Ref<UIHotArea>, 4> hit;
                UIHotAreaRaycaster::RaycastHotAreaNonAlloc(UIRoot::Instance().Camera(), middle, hit);
                EXPECT_EQ(hit[0]->Owner().Name(), control->Name());
            }
            stage.Draw("build/windows/" + std::string(name) + std::to_string(int(size.x)) + ".png");
        }
}

TEST(PanelDrafts, HaveTabsThatCanBeChosen) {
    PanelStage stage;
    PanelClasses::Add<LobbyFriendRequestPanel>();
    const auto& logic = stage.Open<LobbyFriendRequestPanel>("LobbyFriendRequestPanel");
    stage.Tap("Legion");
    EXPECT_EQ(logic.kinds->SelectedRadio()->Key, "Legion");
}
}   // namespace
