/*
 * Opens a small bag panel that carries the top bar and checks the bar through its controls, as a
 * player would see and touch it. The fixture fills the UserInfoManager singleton before a panel is
 * opened; later changes to the player's values, the network state and the ping reach the bar
 * through values and events. The tests cover styles and title, connection icons, the back button
 * and the explanation of a number.
 */
#include "base/test_listener.h"
#include "core/app/user_info_manager.h"
#include "core/events/ui_event_manager.h"
#include "core/panels/panel.h"
#include "core/panels/panel_stage.h"
#include "lobby/common/top_bar.h"
#include "lobby/items/prop_item_data.h"
#include "net/events.h"
#include "net/net_manager.h"
#include "platform/device/device_module.h"
#include <gtest/gtest.h>

namespace {
using namespace GameUI;
using Style = UINavigationStyle;

struct LobbyBagPanel : UIPanelBusinessBase {
    Ref<UINavigation> bar;

    void OnInit(UIPanel& panel) override {
        bar = UINavigation::Create();
        bar->SetTitle("The bag");   // before it is shown
        panel.AddChild(bar.get(), "");
    }
};

struct TopBar : testing::Test, PanelStage {
    // Only the player's values are set here. Each test opens the panel itself, so the bar first
    // reads the numbers when they are already in place.
    explicit TopBar(Vector2 size = {1280, 720})
        : PanelStage(size, "en", [] {
              RegisterPanels();
              RegisterDevice();
              RegisterTopBar();
              PanelClasses::Add<LobbyBagPanel>();
          }) {
        player.Money.SetValue(12345678);
        player.EMoney.SetValue(90);
        player.PebbleNum.SetValue(1200);
    }

    std::string Number(const char* counter) { return Object(counter).GetBelow<UIText>()->text(); }
    bool Shown(const char* part) { return Object(part).Get<UIComponent>()->Visiable(); }
    // Goes through the event that delivers a measured ping, so no connection is needed.
    void Ping(int milliseconds) { Raise(LobbyEvent::REFRESH_PING, milliseconds); }
    UserInfoManager& player = UserInfoManager::Instance();
};

TEST_F(TopBar, AdaptsToItsScreen) {
    UINavigation& bar = *Open<LobbyBagPanel>("LobbyBagPanel").bar;
    EXPECT_EQ(Find<UIText>("TitleText").text(), "The bag");
    EXPECT_EQ(Number("Money"), "12345678");
    player.Money.SetValue(5);
    EXPECT_EQ(Number("Money"), "5");
    EXPECT_FALSE(Shown("GoldStore"));

    // Back, Title and GoldStore make 1 + 2 + 16 = 19. Money (32) is not in it, so the next change
    // of Money must leave the old "5" in the hidden counter.
    bar.SetStyle(Style::SmallStyle | Style::GoldStore);
    player.Money.SetValue(6);
    player.GoldStoreNumber.SetValue(7);
    EXPECT_EQ(Number("Money"), "5");   // no longer listening
    EXPECT_EQ(Number("GoldStore"), "7");
    for (const char* part : {"Money", "WifiButton", "Battery", "Background"})
        EXPECT_FALSE(Shown(part)) << part;
    bar.SetStyle(Style::Back);
    // The style has no title at this moment, so this text is dropped rather than kept for later:
    // the next NormalStyle still shows "The bag".
    bar.SetTitle("Without a title");
    bar.SetStyle(Style::NormalStyle);
    EXPECT_EQ(Find<UIText>("TitleText").text(), "The bag");
    // An empty title must also make the image behind it transparent, or an empty plate would stay
    // on the bar.
    bar.SetTitle("");
    EXPECT_EQ(Find<UIImage>("TitleBack").color().a, 0);
}

TEST_F(TopBar, ShowsTheConnectionQuality) {
    Open("LobbyBagPanel");
    const auto icon = [&] { return Find<UIImage>("WifiIcon").sprite(); };
    const auto& icons = Find<UISpriteSet>("UINavigation");
    const auto& text = Find<UIText>("PingText");
    NetManager::Instance().NetState.SetValue(NetState::NET_WIFI);
    // Each case is the ping, the text and the index of the icon. The text stops at 500ms, so 900
    // reads "500ms", and 5 reads "10ms".
    for (const auto& [ping, shown, color] :
         {std::tuple(5, "10ms", 0), {100, "100ms", 1}, {900, "500ms", 2}}) {
        Ping(ping);
        EXPECT_EQ(const_cast<UIText&>(text).text(), shown);
        EXPECT_EQ(icon(), icons.Get(color));
    }
    NetManager::Instance().NetState.SetValue(NetState::NET_4G);
    Ping(150);
    // The icons for mobile networks follow those for Wi-Fi in the same set, so 150 ms gives index
    // 4 here, past the Wi-Fi indices 0 to 2.
    EXPECT_EQ(icon(), icons.Get(4));
    Tap("WifiButton");
    EXPECT_TRUE(Shown("WifiPanel"));
}

TEST_F(TopBar, ItsBackButtonLeavesTheScreen) {
    UINavigation& bar = *Open<LobbyBagPanel>("LobbyBagPanel").bar;
    // MatchingStyle adds BackDark to the normal style: the button is there, but a tap must not
    // close the panel.
    bar.SetStyle(Style::MatchingStyle);
    Tap("BackButton");
    EXPECT_TRUE(panels.IsShow("LobbyBagPanel"));
    bar.SetStyle(Style::NormalStyle);
    int backs = 0;
    const TestListener onBack = [&] { ++backs; };
    bar.onBack = onBack;
    Tap("BackButton");
    EXPECT_EQ(backs, 1);
    // Without a callback the button falls back to leaving the page, which closes the panel.
    bar.onBack = {};
    Tap("BackButton");
    EXPECT_FALSE(panels.IsShow("LobbyBagPanel"));
}

TEST_F(TopBar, ExplainsItsNumbers) {
    PropItemDataMgr::Instance().Load();
    Open("LobbyBagPanel");
    // The finger stays down until Lift, because the explanation lasts only as long as the touch.
    // The frames after each step give the panel time to open or close.
    finger.Press(Middle("Money"));
    Frames(3);
    EXPECT_EQ(Find<UIText>("Description").text(),
              "<color=#D2691E><size=18>Gold</size></color>\nWon in battles. Buys heroes, and runes at "
              "the rune master.");
    Draw("build/windows/top_bar.png");
    finger.Lift();
    Frames(3);
    EXPECT_FALSE(panels.IsShow("LobbySmallDescriptionPanel"));
}
}   // namespace
