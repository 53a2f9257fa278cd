/*
 * Tests the name bar, the level-up panel, the three nameplate cards and the rolling number on a
 * stage without the rest of the lobby. A test builds its controls from a short layout text or
 * opens a registered panel, sets data on controls or on the shared managers, lets some frames or
 * seconds pass, and then reads texts, sizes and positions back by control name. The managers are
 * singletons, so the tests set the values they depend on before they open a panel or create a
 * card.
 */
#include "base/test_listener.h"
#include "core/app/user_info_manager.h"
#include "core/panels/panel_stage.h"
#include "core/ui/effects/ui_roll_text.h"
#include "lobby/common/game_ctr_mgr.h"
#include "lobby/lobby_module.h"
#include "lobby/mail/user_message_business.h"
#include "lobby/profile/nameplate_cards.h"
#include "lobby/profile/society.h"
#include "protocol/messages/named_goods.h"
#include <gtest/gtest.h>

namespace {
using namespace GameUI;

// SHOW=pictures ./test lobby Nameplates draws the cards.
struct Nameplates : testing::Test, PanelStage {
    // The stage runs in English, which the expected texts below rely on. The callback registers
    // the panels that the tests open by name.
    Nameplates()
        : PanelStage({1280, 720}, "en", [] {
              RegisterPanels();
              RegisterProfile();
          }) {}

    // The cast is to a reference, so a control that isn't a RectObject throws and fails the test
    // instead of giving a wrong width.
    float Width(const char* control) { return dynamic_cast<RectObject&>(Object(control)).Area().w; }
};

// The bar is 400 wide, but its content follows the name between minWide and maxWide: "Bo" gets the
// minimum of 100, and the long name stops at 200 and is cut with two dots.
TEST_F(Nameplates, FitTheirNames) {
    Show(R"(
        UIPanel Names
            UINameBar Bar size=400,34 mode=DynamicWide minWide=100 maxWide=200 SexImage.size=20,20 VipImage.size=20,20)");
    auto& bar = Find<UINameBar>("Bar");
    // Returns the text as displayed, which can be shorter than the name that was set. The widths
    // checked afterwards belong to the name shown last.
    const auto shown = [&](const std::string& name) {
        bar.SetPlayer({.name = name, .vipLevel = 3, .sex = SexType::Woman});
        Frames(2);
        return bar.NameText().text();
    };
    EXPECT_EQ(shown("Bo"), "Bo");
    EXPECT_EQ(Width("Content"), 100);
    EXPECT_EQ(Width("NameText"), 100 - 42 + 1);
    const std::string cut = shown("Bartholomew the Exceedingly Long");
    EXPECT_EQ(Width("Content"), 200);
    EXPECT_TRUE(cut.starts_with("Barth") && cut.ends_with("..")) << cut;

    bar.SetVip(6);
    EXPECT_EQ(bar.NameText().color(), (Color{1, 37 / 255.f, 1, 1}));
    // A bare name carries no VIP level or sex, so the 6 set above has to be gone and the sex sign
    // hidden.
    bar.SetRoleName("Somebody else");
    EXPECT_EQ(bar.Vip(), 0);
    EXPECT_FALSE(Find<UIImage>("SexImage").Active());
    // Stays at the end of the test, because from here on even SetVip(5) leaves the level at 0.
    GameCtrMgr::Instance().SetCtrData("0");   // recharging is closed
    bar.SetVip(5);
    EXPECT_EQ(bar.Vip(), 0);
}

// Three levels gained at once are announced together.
TEST_F(Nameplates, SeveralLevelUpsAreShownTogether) {
    // The panel takes its old level from announcedLevel and the new one from Level, hence "Lv. 1"
    // and "Lv. 4" below. Both must be set before it opens.
    UserMessageDataMgr::Instance().announcedLevel = 1;
    UserInfoManager::Instance().Level.SetValue(4);
    UserInfoManager::Instance().isUpgradeLevel = true;
    Open("LobbyUserUpgradePanel");
    EXPECT_FALSE(UserInfoManager::Instance().isUpgradeLevel) << "the main screen would announce them again";
    EXPECT_EQ(Find<UIText>("LevelText").text(), "Lv. 1");
    EXPECT_EQ(Find<UIText>("LevelUpgradeText").text(), "Lv. 4");
    std::string talents;
    // Joins name and description of the first two rewards into one string, so that a single
    // comparison checks texts and order.
    for (int row = 0; row < 2; ++row)
        for (const char* const text : {"SummonersSkillName", "DesText"})
            talents += Find<UIList>("RewardPanel")
                           .GetListItemAtIndex(row)
                           ->Owner()
                           .Find(text)
                           ->Get<UIText>()
                           ->text() +
                       "; ";
    EXPECT_EQ(talents, "Cold Water; You and nearby allies regain 35% mana; "
                       "Shoo; 400 damage + 40 per level to a soldier or creature; ");
    EXPECT_EQ(Find<UIText>("RuneOpenNumberText").text(), "1");
    EXPECT_EQ(Find<UIText>("RuneUpgradeOpenNumberText").text(), "4");

    Tap("CloseUIBtn");
    UserInfoManager::Instance().Level.SetValue(25);   // has more talents than fit on the screen
    Open("LobbyUserUpgradePanel");
    // The y of 0 is the bottom edge of the screen and y grows upwards, so a list that pushed the
    // button out would give a negative value.
    EXPECT_GT(Middle("CloseUIBtn").y, 0) << "the button is below the screen";
}

// In a room, players with VIP 8 also have their full name.
TEST_F(Nameplates, UseTheFullWidthOfASeat) {
    Show(R"(
        UIPanel Room
            SeatPlayer Seat anchor=topleft size=150,176)");
    auto& bar = Find<UINameBar>("NameBar");
    bar.SetPlayer({.name = "WonderWomen8", .vipLevel = 8, .headgear = 21, .sex = SexType::Man});
    Frames(2);
    EXPECT_EQ(bar.NameText().text(), "WonderWomen8");
    // The signs must lie higher than the name. In the same row they would take part of the seat's
    // 150 units from it.
    for (const char* const sign : {"SexImage", "VipImage", "GeneralCampImage"})
        EXPECT_GT(Object(sign).WorldPosition().y, Object("NameText").WorldPosition().y) << sign;
}

// Here the signs share the row with the name: 162 units at font size 20 have to hold both of them
// and twelve letters without a cut.
TEST_F(Nameplates, FitBesideTheIconsInARow) {
    Show(R"(
        UIPanel Friends
            UINameBar NameText anchor=topleft size=162,30 NameText.fontSize=20)");
    auto& bar = Find<UINameBar>("NameText");
    bar.SetPlayer({.name = "WonderWomen8", .vipLevel = 8, .sex = SexType::Man});
    Frames(2);
    EXPECT_EQ(bar.NameText().text(), "WonderWomen8");
}

TEST_F(Nameplates, ShowAPlayer) {
    // Makes society 7 the local player's own before the card is created.
    SocietyMgr::Instance().PlayerId = "7";
    const Ref<SocietyInfo> society = SocietyHelp::CreateSociety("7");
    society->Name() = "Wrenna of the Reeds";
    society->Level() = 17;
    society->VipLevel() = 5;
    society->Headgear() = 22;
    society->LookFace() = 1;
    society->Type = SocietyType::VoiceActor;
    society->Nameplate.Sex = SexType::Woman;
    society->Nameplate.FrameId = GoodsId::MeadowNameplate;
    society->Nameplate.Score.SetValue(1350);
    // Id 5 has no decoration, so place 2 must stay hidden while place 4 is shown. Likewise
    // interest 99 has no label and drops out, and the others keep their order.
    society->Nameplate.Decorate = {{5, 2}, {GoodsId::MoonDecoration, 4}};
    society->Nameplate.Interests = {1, 99, 2, 3};

    Show("UIPanel Profile\n    UIComponent Left at=-400,0\n    UIComponent Middle\n    UIComponent Right "
         "at=400,0");
    auto& panel = Find<UIPanel>("Profile");
    const NameplateInfo info = NameplateInfo::GetInfo(*society);
    EXPECT_EQ(info.DecorateList.size(), 1u);
    EXPECT_EQ(info.InterestList, (std::vector<std::string>{"Night owl", "Early bird", "Support"}));
    const Ref<UINamePlate> ownCard = UINamePlate::Create();
    ASSERT_TRUE(ownCard);
    panel.AddChild(ownCard.get(), "Left");
    ownCard->SetInfo(info);
    ownCard->SetBattleTeam("The Lanterns");
    ownCard->SetWeekPoint(120);
    ownCard->SetMonthPoint(480);
    EXPECT_EQ(ownCard->Score(), 1350);
    EXPECT_TRUE(ownCard->scoreButton->Interactable());
    EXPECT_TRUE(Find<UIImage>("DecorateImage4").Active());
    EXPECT_FALSE(Find<UIImage>("DecorateImage2").Active());

    NamePlateRefloatInfo mate;
    mate.name = "Odda";
    mate.auth = SocietyType::VoiceActor;
    mate.RecordLength = 12;
    mate.FocusCount = 31;
    const Ref<UINamePlateRefloat> caughtCard = UINamePlateRefloat::Create();
    panel.AddChild(caughtCard.get(), "Middle");
    caughtCard->SetInfo(mate);
    caughtCard->ShowBubble("First words", false);
    Seconds(2);
    // The second message must restart the time of the bubble. It is still up 2 seconds after this
    // call, 4 after the first, yet gone once 2 more seconds have passed.
    caughtCard->ShowBubble("Ready when you are!", false);
    Seconds(2);
    EXPECT_TRUE(caughtCard->BubblePlaying());
    EXPECT_EQ(Find<UIText>("TimeText").text(), "12”");

    NamePlateInviteInfo other;
    other.name = "Ilmari";
    const Ref<UINamePlateInvite> inviteCard = UINamePlateInvite::Create();
    panel.AddChild(inviteCard.get(), "Right");
    inviteCard->SetInfo(other);
    EXPECT_FALSE(inviteCard->photoButton->Active());
    // Draws before the last wait, while the bubble is still in the picture.
    if (const char* const folder = std::getenv("SHOW")) Draw(std::string(folder) + "/nameplates.png");
    Seconds(2);
    EXPECT_FALSE(caughtCard->BubblePlaying());
}

TEST_F(Nameplates, NumbersRollToTheNextValue) {
    Show(R"(
        UIPanel Result
            UIRollText Score lastText=Last curText=Now staticText=Plain duration=0.1 direction=Vertical minPos=0,-40 maxPos=0,40
                UIText Last
                UIText Now
                UIText Plain)");
    auto& score = Find<UIRollText>("Score");
    int ended = 0;
    const TestListener onFinished = [&] { ++ended; };
    score.Finished.Add(onFinished);
    score.SetInteger(5);
    // Last holds 4 and Now 5, although no number was set before. Now starts fully transparent.
    EXPECT_EQ(Find<UIText>("Last").text() + Find<UIText>("Now").text(), "45");
    EXPECT_EQ(Find<UIText>("Now").color().a, 0);
    Frames(10);
    EXPECT_EQ(ended, 1);
    // After the roll the new number rests in the centre and the old one at maxPos.
    EXPECT_EQ(Find<UIText>("Now").UiRect().PositionUi(), Vector2());
    EXPECT_EQ(Find<UIText>("Last").UiRect().PositionUi(), (Vector2{0, 40}));
    // Text that isn't set as a number doesn't roll, so Now is switched off.
    score.SetText("won");
    EXPECT_EQ(score.text(), "won");
    EXPECT_FALSE(Find<UIText>("Now").Active());
}
}   // namespace
