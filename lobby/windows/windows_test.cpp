/*
 * Drives the lobby's windows as a player would: tests open them through the app's own calls and
 * events, tap their controls at screen positions, and check the texts, the events raised and the
 * requests that reach a test peer. The fixture registers the modules, fills the bag and the
 * heroes, and listens to a thousand event numbers, which tests then look up with Heard. Windows
 * take much of their content from managers reached through Instance(), so tests fill those before
 * they open a window.
 */
#include "base/log.h"
#include "base/test_listener.h"
#include "core/app/user_info_manager.h"
#include "core/assets/test_assets.h"
#include "core/events/ui_event_manager.h"
#include "core/panels/panel.h"
#include "core/panels/panel_stage.h"
#include "core/panels/windows/window.h"
#include "core/settings/define_config_mgr.h"
#include "core/start/events.h"
#include "core/ui/forms/ui_input_field.h"
#include "core/ui/lists/ui_list.h"
#include "lobby/achievements/medals.h"
#include "lobby/chat/events.h"
#include "lobby/chat/sensitive_word.h"
#include "lobby/common/events.h"
#include "lobby/common/lobby_data.h"
#include "lobby/guide/novice_guide_manager.h"
#include "lobby/heroes/hero_tables.h"
#include "lobby/heroes/skin_tables.h"
#include "lobby/heroes/summoner_user_heroes.h"
#include "lobby/heropages/events.h"
#include "lobby/items/events.h"
#include "lobby/items/optional_reward.h"
#include "lobby/items/prop_manager.h"
#include "lobby/items/prop_status.h"
#include "lobby/lobby_module.h"
#include "lobby/login/events.h"
#include "lobby/mail/events.h"
#include "lobby/main/broadcasts/broadcast_mgr.h"
#include "lobby/profile/np_score_tables.h"
#include "lobby/profile/society.h"
#include "lobby/rooms/events.h"
#include "lobby/rooms/room_competition.h"
#include "lobby/seasons/ladder.h"
#include "lobby/share/events.h"
#include "lobby/share/friend_invites.h"
#include "lobby/shop/voices/voice_tables.h"
#include "lobby/signin/events.h"
#include "lobby/signin/weekly_login.h"
#include "lobby/tournaments/events.h"
#include "lobby/tournaments/tournament_model.h"
#include "lobby/windows/events.h"
#include "lobby/windows/message_show_consumable_gift_panel.h"
#include "lobby/windows/pop_wind_business.h"
#include "lobby/windows/rule_data.h"
#include "lobby/windows/window_friend_invite_code_panel.h"
#include "lobby/windows/window_get_gold_store_panel.h"
#include "net/net_manager.h"
#include "net/receivers.h"
#include "net/recovery/reconnect_manager.h"
#include "net/transport/test_peer.h"
#include "platform/device/device_module.h"
#include "protocol/messages/named_goods.h"
#include <gtest/gtest.h>

namespace {
using namespace GameUI;
using Goods = GetItemDataGoodsType;

// SHOW=pictures SIZE=1560x720 TEXTS=zh ./test lobby LobbyWindows
Vector2 Size() {
    // sscanf leaves alone what it can't read, so SIZE=1560 gives 1560x720.
    Vector2 size{1280, 720};
    if (const char* const wanted = std::getenv("SIZE")) std::sscanf(wanted, "%fx%f", &size.x, &size.y);
    return size;
}

const char* Language() {
    const char* const language = std::getenv("TEXTS");
    return language ? language : "en";
}

const std::string head = "Assets/EditorResources/ui/heads/";
// The dress belongs to hero 1002: the window for the skin names Wrenna beside it.
constexpr int wrenna = 1002, wrennasDress = 100201;

struct LobbyWindows : testing::Test, PanelStage {
    LobbyWindows()
        : PanelStage(Size(), Language(), [] {
              // Passed to PanelStage as a function, because the base is constructed before the
              // body below, which already uses managers of these modules.
              RegisterPanels();
              RegisterDevice();
              RegisterNet();
              RegisterWindows();
              RegisterItems();
          }) {
        // Static, so it outlives the fixture; the destructor sets it back to false.
        DefineConfigMgr::SupporSharePermission = true;
        PropItemDataMgr::Instance().Load();
        // Nine each of items 1, 2 and 4. In the bag, an item's id is 500 higher than in the
        // tables, so a check can tell which of the two was sent: 502 is the box in the bag, 2 its
        // entry in the tables. The key, item 3, isn't in the bag.
        for (const int id : {1, 2, 4})
            PropManager::Instance().PlayerLobbyBag().AddProp(id + 500, make<LobbyItem>(id + 500, id), 9);
        HeroItemDataMgr::Instance().Load();
        SkinItemDataMgr::Instance().Load();
        // The hero window's count of 4 in a later test comes from these.
        for (const int hero : {1001, 1002, 1003, 1004})
            SummonerUserHeroManager::Instance().AddOwnHero(hero, 0, 0);
        // One Ear for each number, as a listener isn't told which event called it. The bound
        // pointer stays right while the vector grows, since the vector holds references and not
        // the Ears themselves.
        for (int event = LobbyEvent::RESULT_CODE; event < LobbyEvent::RESULT_CODE + 1000; ++event) {
            ears.push_back(make<Ear>(event));
            UIEventManager::Instance().AddEventListener(event, bind<&Ear::Hear>(ears.back().get()));
        }
    }

    ~LobbyWindows() override {
        // A test's peer is a local variable and already gone here, while NetManager may still hold
        // the connection to it.
        NetManager::Instance().Dispose();
        DefineConfigMgr::SupporSharePermission = false;
        // Also static: events left here would satisfy the checks of the next test.
        heard.clear();
    }

    struct Ear : Object {
        explicit Ear(int event) : event(event) {}

        // Records the event with one number: an int argument as it is, a bag item as its id and
        // count in one, and 0 for anything else. Three of item 501 become 501 * 100 + 3 = 50103,
        // so counts have to stay below 100 to be told apart from the id.
        void Hear(const EventArg& arg) {
            heard.emplace_back(event, 0);
            if (const int* const number = arg.As<int>()) heard.back().second = *number;
            if (const auto* const item = arg.As<LobbyBagItemViewData>())
                heard.back().second = item->ItemId * 100 + item->GoingToUseNum;
        }

        const int event;
    };

    // Takes the matching events out of the record, so a second call asks about what was raised
    // since. Equal entries go together: this tells whether an event came, not how often. The
    // number must match too; an event that carried 30 isn't found with the default 0.
    static bool Heard(int event, int number = 0) { return std::erase(heard, std::pair(event, number)) > 0; }
    // Static because an Ear has no pointer to its fixture.
    static inline std::vector<std::pair<int, int>> heard;
    std::vector<Ref<Ear>> ears;

    bool Shown(const char* panel) { return panels.IsShow(panel); }

    // Searches below the panel, as several panels have buttons with the same name.
    SceneObject& In(const char* panel, const char* control) {
        // The results are used unchecked, so the panel must have been opened and must have a
        // control of this name.
        return *panels.FindUI(panel)->View()->Owner().Find(control);
    }

    std::string Text(const char* panel, const char* control) {
        return In(panel, control).Get<UIText>()->text();
    }

    bool Visible(const char* panel, const char* control) {
        return In(panel, control).Get<UIComponent>()->Visiable();
    }

    void Tap(const UIComponent& control) {
        // Corners 0 and 2 lie opposite each other, so half their sum is the centre. The tap goes
        // to that point of the screen rather than to the control, so the control has to be in
        // reach of a finger. The two frames afterwards let the window react before a test looks at
        // it.
        const auto corners = control.rectTransform().WorldCorners();
        finger.Tap(UIRoot::Instance().Camera()->WorldToScreen((corners[0] + corners[2]) / 2).XY());
        Frames(2);
    }

    void Press(const char* panel, const char* control) { Tap(*In(panel, control).Get<UIComponent>()); }

    void Picture(const char* name) {
        // Without SHOW nothing is drawn or checked. The file's name has the language and the width
        // but not the height, as in en1280_items.png, so sizes of equal width overwrite each
        // other's pictures.
        if (const char* const folder = std::getenv("SHOW")) {
            EXPECT_TRUE(Draw(std::string(folder) + "/" + Language() + std::to_string(int(Size().x)) + "_" +
                             name + ".png"));
        }
    }
};

TEST_F(LobbyWindows, OfferToUseItems) {
    const char* const panel = "WindowGetItemPanel";
    const GetItemData gold{Goods::Prop, 1, 3}, many{Goods::Prop, 1, 21}, box{Goods::Prop, 2, 1},
        key{Goods::Prop, 3, 1}, voice{Goods::VoicePackage, 1001, 1}, hero{Goods::Hero, wrenna, 1};
    // The fixture doesn't load the voices, and two of the cases offer one.
    VoiceItemDataMgr::Instance().Load();
    // Each case names the rewards, the single button that must be visible and the width of the
    // background. Two or three rewards need 760, four or six need 860. Which button appears
    // depends on the whole list: gold with a key and a hero can be used at once, gold listed twice
    // is merely confirmed, and a voice leads to GoToBtn unless a box comes with it.
    const struct {
        std::vector<GetItemData> rewards;
        const char* button;
        float width;
    } cases[] = {
        {{key, hero}, "BtnOk", 760},
        {{gold, key, hero}, "BtnCommit", 760},
        {{many, hero, key, gold}, "BtnCommit", 860},
        {{gold, many}, "BtnOk", 760},
        {{gold, gold, gold, gold, gold, gold}, "BtnOk", 860},
        {{gold, voice}, "GoToBtn", 760},
        {{voice, box}, "BtnCommit", 760},
    };
    for (const auto& [rewards, button, width] : cases) {
        Window::GetItemHint({"Congratulations!", "", rewards});
        Frames(2);
        // All three buttons are checked, so a second one left visible from an earlier case fails
        // as well.
        for (const char* const other : {"BtnOk", "BtnCommit", "GoToBtn"})
            EXPECT_EQ(Visible(panel, other), std::string(other) == button) << button << rewards.size();
        EXPECT_EQ(In(panel, "back").Get<UIComponent>()->UiRect().Size().x, width);
        // Lets the next case start with the window closed.
        Window::CloseGetItem();
        Frames(2);
    }
    Window::GetItemHint(
        {LocalText("WindowGetItem.Title.CongratulationGet"), "", {gold, key, hero, voice, many}});
    Frames(2);
    EXPECT_EQ(Text(panel, "TxtName"), "Bag of gold");
    EXPECT_EQ(Text(panel, "TxtNum"), "3");
    Picture("items");
    // Held down rather than tapped, since the tip stays just as long as the finger does.
    finger.Press(Middle("ImgIcon"));
    Frames(2);
    EXPECT_EQ(Text("TipsPanel", "DescriptionText"), "Holds 500 gold.");
    Picture("tip");
    finger.Lift();
    Frames(2);
    EXPECT_FALSE(Shown("TipsPanel"));
}

// The window keeps one callback: the opener's at first, which an event can replace or clear while
// the window is open. Each check empties the string through std::exchange, so a callback from one
// round can't be mistaken for one of the next.
TEST_F(LobbyWindows, NotifyTheirCallerWhenClosed) {
    std::string called;
    const auto show = [&] {
        Window::GetItemHint(
            {"Won", "", {{Goods::Prop, GoodsId::RenameCard, 1}}, [&] { called += "opener "; }});
        Frames(2);
    };
    show();
    Press("WindowGetItemPanel", "BtnOk");
    EXPECT_EQ(std::exchange(called, {}), "opener ");
    EXPECT_FALSE(Shown("WindowGetItemPanel"));
    show();
    Answer<> later = [&] { called += "later "; };
    Raise(LobbyEvent::WINDOW_GET_SET_OK_CALLBACK, EventArg::Record(later));
    // The close button runs the callback as OK does; only "later " is expected, so the new
    // callback replaces the opener's and isn't added to it.
    Press("WindowGetItemPanel", "CloseButton");
    EXPECT_EQ(std::exchange(called, {}), "later ");
    show();
    // The window stays open after this event, but its OK no longer calls anyone.
    Raise(LobbyEvent::LOBBY_USER_MESSAGE_CLEAR);
    Press("WindowGetItemPanel", "BtnOk");
    EXPECT_EQ(called, "");
}

// Using a single kind of item raises one event with the item and its count. With two kinds, a
// separate event gives the number of kinds and each item follows in its own event.
TEST_F(LobbyWindows, HandItemsToTheBag) {
    const auto use = [&](std::vector<GetItemData> rewards) {
        Window::GetItemHint({"Won", "", std::move(rewards)});
        Frames(2);
        Press("WindowGetItemPanel", "BtnCommit");
        EXPECT_FALSE(Shown("WindowGetItemPanel"));
        EXPECT_TRUE(Heard(LobbyEvent::LOBBY_SET_GETITEM_FINALOKCALLBACK));
    };
    use({{Goods::Prop, 1, 3}});
    EXPECT_TRUE(Heard(LobbyEvent::LOBBY_USEITEM_BEFORESEND, 50103));
    // Two kinds give a count of 2, then 50103 for three of item 501 and 50402 for two of item 504.
    use({{Goods::Prop, 1, 3}, {Goods::Prop, 4, 2}});
    EXPECT_TRUE(Heard(LobbyEvent::LOBBY_USEITEM_BEFORESEND_Multi_GetCount, 2));
    EXPECT_TRUE(Heard(LobbyEvent::LOBBY_USEITEM_BEFORESEND_Multi, 50103));
    EXPECT_TRUE(Heard(LobbyEvent::LOBBY_USEITEM_BEFORESEND_Multi, 50402));
}

TEST_F(LobbyWindows, CountDownActiveBonuses) {
    PropStatusManager& statuses = PropStatusManager::Instance();
    // Bonuses limited by time are given the second at which they end on the lobby's clock, while
    // those limited by battles are given the number of battles.
    const auto until = [](int seconds) { return int(Clocks::Lobby().NowSeconds()) + seconds; };
    statuses.AddPropStatus(PropStatusType::GoldTimes, 3, 100);
    statuses.AddPropStatus(PropStatusType::ExpTime, until(3), 200);
    const char* const strip = "LobbyPropStatusPanel_Match";
    panels.Show(strip);
    Frames(2);
    Picture("running");
    const auto text = [&](const char* card) { return In(strip, card).Find("Text")->Get<UIText>()->text(); };
    EXPECT_TRUE(Visible(strip, "Image_Gold") && Visible(strip, "Exp_3") && !Visible(strip, "Exp_2"));
    EXPECT_EQ(text("Gold_1"), "Battles: 3");
    EXPECT_TRUE(text("Item").starts_with("Next bonus in ")) << text("Item");
    statuses.AddPropStatus(PropStatusType::ExpTimes, 4, 100);
    Frames(2);
    const auto corners = [&](const char* card) {
        return In(strip, card).Get<UIComponent>()->rectTransform().WorldCorners();
    };
    // Corner 2 is on the right and corner 0 on the left: the first card has to end before the
    // second begins, now that two experience bonuses run at once.
    EXPECT_LT(corners("Exp_1")[2].x, corners("Exp_3")[0].x) << "one covers the other";
    statuses.DeletePropStatus(PropStatusType::ExpTimes);
    statuses.AddPropStatus(PropStatusType::FirstWin, 1, 100);
    // Adding a status that is already there replaces it: the card goes from 3 battles to 2, not to
    // 5.
    statuses.AddPropStatus(PropStatusType::GoldTimes, 2, 100);
    // Longer than the 3 seconds of the timed bonus. The one counted in battles was deleted above,
    // so no experience bonus is left and its picture has to go.
    Seconds(4);
    EXPECT_EQ(text("Gold_1") + ", " + text("Item"), "Battles: 2, First win bonus");
    EXPECT_FALSE(Visible(strip, "Image_Exp"));
}

// Follows choices all the way to the wire: after each window, the peer must have received a
// request with exactly the expected number and JSON. All steps share one connection, so each waits
// for its request before the next one starts.
TEST_F(LobbyWindows, SendThePlayersChoicesToTheLobby) {
    const TestListener openBox = [](const LobbyBagItemViewData& row) {   // as the bag does
        if (row.UseType != PropItemData::OptionalReward) return;
        // The choices and the box's id have to be set before the panel is shown, because its
        // OnShow sizes the list by them.
        PropOptionalRewardHelp::AddPropOptionalItems(row.SubTypeString, row.HeroAndSkinId, row.BuyNumber);
        PropOptionalRewardHelp::SetPropServerId(row.ItemId);
        UIHelper::ShowPanel("WindowOptionalRewardPanel");
    };
    UIEventManager::Instance().AddEventListener(LobbyEvent::LOBBY_USEITEM_BEFORESEND, openBox);
    TestPeer lobby;
    for (const int request : {605, 606, 3206, 2264}) lobby.Answer(request, R"({"code":0})");
    ReconnectManager::Instance();   // notices that the connection exists
    NetManager::Instance().ConnectServer("127.0.0.1", lobby.Port(), RemoteType::LOBBY);
    const auto awaitRequest = [&](const std::string& request) {
        // Waits for at least five seconds in steps of 10 ms before it fails with a list of what
        // did arrive. The frames in between are needed because the app runs on this same thread
        // and would stand still during a mere sleep.
        for (int i = 0; i < 500; ++i) {
            const std::vector<std::string> requests = lobby.Requests();
            // Before the response arrives, the next request would be refused.
            if (std::ranges::find(requests, request) != requests.end() &&
                NetManager::Instance().GetRemote(RemoteType::LOBBY)->IsCanSend())
                return;
            Frames();
            std::this_thread::sleep_for(std::chrono::milliseconds(10));
        }
        std::string all;
        for (const std::string& one : lobby.Requests()) all += one + "\n";
        ADD_FAILURE() << request << " isn't among\n" << all;
    };
    const auto isReady = [remote = NetManager::Instance().GetRemote(RemoteType::LOBBY)] {
        return remote->Ready();
    };
    // Gives up silently after 500 rounds; a connection that never got ready shows later as a
    // request that didn't arrive.
    for (int i = 0; i < 500 && !isReady(); ++i) {
        Frames();
        std::this_thread::sleep_for(std::chrono::milliseconds(10));
    }

    Window::GetItemHint({"Won", "", {{Goods::Prop, 2, 1}}});
    Frames(2);
    Press("WindowGetItemPanel", "BtnCommit");
    const char* const panel = "WindowOptionalRewardPanel";
    ASSERT_TRUE(Shown(panel));
    auto* const list = In(panel, "scrollView").Get<UIList>();
    const auto tap = [&](int row) {
        // Looks the row up for each tap, as a choice refreshes the whole list.
        Tap(*list->GetListItemAtIndex(row)->Owner().Find("HaveToggle")->Get<UIButton>());
    };
    UIButton& okButton = *In(panel, "BtnOk").Get<UIButton>();
    EXPECT_FALSE(okButton.Interactable());
    Picture("box");
    tap(1);
    EXPECT_TRUE(okButton.Interactable());
    tap(1);   // taken back
    EXPECT_FALSE(okButton.Interactable());
    // Row 0 is chosen first and row 2 then replaces it, so the request below must name 2 and
    // nothing of row 0.
    tap(0);
    tap(2);   // another choice
    Picture("box_chosen");
    Press(panel, "BtnOk");
    EXPECT_FALSE(Shown(panel));
    // The choices are shared data, so hiding the panel has to reset them, or the next box would
    // open with a reward already chosen.
    EXPECT_FALSE(PropOptionalRewardHelp::CheckIsSelectState());
    // 502 is the box's id in the bag, "2" the index of the chosen row as a string, and 1500 the
    // number that this row holds.
    awaitRequest(R"(605 {"itemId":502,"param":"2","num":1500})");

    Window::GetItemHint({"Won", "", {{Goods::Prop, 4, 2}}});
    Frames(2);
    Press("WindowGetItemPanel", "BtnCommit");
    // This request carries the item's id from the tables, 4, where 605 carries the one from the
    // bag.
    awaitRequest(R"(606 {"items":[{"itemId":4,"num":2}]})");

    UserInfoManager& user = UserInfoManager::Instance();
    const PropItemData* const sealed = PropItemDataMgr::Instance().GetPropItemById(5);
    ASSERT_TRUE(sealed);
    // One gold too little and then exactly the price: the first try brings a refusal and leaves
    // the gift open, the second closes it without a message.
    for (const int gold : {499, 500}) {
        std::string refused;
        Window::player = [&](const WindowConfirmStruct& window) { refused = window.content; };
        user.Money.SetValue(gold);
        const char* const gift = "MessageShowConsumableGiftPanel";
        panels.Show(gift, nullptr, {openedGift = {.ItemId = 505, .Data = sealed}});
        Frames(2);
        EXPECT_EQ(In(gift, "scrollView").Get<UIList>()->Count(), 3);
        EXPECT_EQ(Text(gift, "Text"), "Open it for 500 gold?");
        Picture("gift");
        Press(gift, "BtnCommit");
        EXPECT_EQ(refused, gold < 500 ? "Not enough gold" : "");
        EXPECT_EQ(Shown(gift), gold < 500);
        // The function refers to `refused`, which ends with this round of the loop.
        Window::player = nullptr;
    }
    awaitRequest(R"(605 {"itemId":505,"param":null,"num":1})");

    panels.Show("WindowCustomSignaturePanel");
    Frames(2);
    auto* const field = In("WindowCustomSignaturePanel", "UIInputField").Get<UIInputField>();
    // Returns the message that a signature brings up, or an empty string if it is accepted. A hint
    // may come as soon as the text is set; OK is pressed only if none did. Both functions refer to
    // the local string, so they are removed before it goes out of scope.
    const auto write = [&](const std::string& text) {
        std::string shownText;
        Window::reader = [&](const std::string& hint) { shownText = hint; };
        Window::player = [&](const WindowConfirmStruct& window) { shownText = window.content; };
        field->SetText(text);
        if (shownText.empty()) Press("WindowCustomSignaturePanel", "okBtn");
        Window::reader = nullptr;
        Window::player = nullptr;
        return shownText;
    };
    // "oo" is also part of "fool", so that one signature breaks two words and the message must
    // name both.
    for (const char* const word : {"fool", "oo"}) SensitiveWord::Instance().AddKey(word);
    EXPECT_EQ(write(""), "StringNullHint");
    // One character over the limit: the player gets a hint, and the field is left with 100.
    EXPECT_EQ(write(std::string(101, 'a')), LocalText("Login.RoleNameToLong", 50, 100));
    EXPECT_EQ(field->Text().size(), 100u);
    field->SetText(
        "I came, I saw, I was jungled, and I will be back with more friends than you have towers left.");
    Picture("long_signature");
    EXPECT_EQ(write("fool"), LocalText("WindowCustomSignaturePanelHint", "fool,oo"));
    EXPECT_TRUE(Shown("WindowCustomSignaturePanel"));
    Picture("signature");
    EXPECT_EQ(write("I never lose"), "");
    EXPECT_FALSE(Shown("WindowCustomSignaturePanel"));
    awaitRequest(R"(3206 {"signature":"I never lose"})");

    // Sets the invited friend directly, so the window has someone to show without asking the lobby
    // first.
    FriendInviteMgr::Instance().found = FriendInviteInfo{"u9", "Rolf", head + "4.png", "", 31};
    panels.Show("WindowFriendInviteCodePanel", nullptr, {enteredInviteCode = "K7"});
    Picture("invited");
    EXPECT_EQ(Text("WindowFriendInviteCodePanel", "NameText"), "Rolf");
    Press("WindowFriendInviteCodePanel", "OkButton");
    // The role comes from the friend found above, the code from the argument with which the panel
    // was shown.
    awaitRequest(R"(2264 {"roleId":"u9","inviteCode":"K7"})");
}

// One window goes through a list: OK moves on to the next entry, and only OK on the last one
// closes the window and runs the callback, once for the whole list.
TEST_F(LobbyWindows, CelebrateHeroesOneAfterTheOther) {
    const char* const panel = "WindowGetHeroPanel";
    int called = 0;
    UIHelper::ShowPanel(
        panel, {heroWindow = {.callBack = [&] { ++called; },
                              .dataList = {{wrenna, HeroType::Hero}, {wrennasDress, HeroType::Skin}}}});
    Frames(2);
    EXPECT_EQ(Text(panel, "TxtHeroName") + Text(panel, "TxtHeroPos"), "WrennaShooter/Far shots");
    EXPECT_EQ(Text(panel, "TxtHeroCount"), LocalText("WindowGetHero.Count.Hero", 4));
    Picture("hero");
    Press(panel, "OKButton");
    EXPECT_EQ(Text(panel, "TxtHeroName") + Text(panel, "TxtSubNameSkin"), "Lilac EveningWrenna");
    EXPECT_FALSE(Visible(panel, "SubNameLayer"));
    Picture("skin");
    // Sharing concerns the entry on show, the dress, and neither moves on nor closes, so the
    // callback still hasn't run.
    Press(panel, "ShareBtn");
    EXPECT_TRUE(Heard(LobbyEvent::SHARE_TYPE_GETSKIN_SHARE, wrennasDress));
    EXPECT_EQ(called, 0);
    Press(panel, "OKButton");
    EXPECT_FALSE(Shown(panel));
    EXPECT_EQ(called, 1);

    // The hero that opens ranked games.
    UserInfoManager::Instance().Level.SetValue(10);
    // Shown through the shortcut for a single hero, with no callback. Its OK passes the hero on by
    // an event and opens the rank window on its own.
    Window::GetHeroHint(wrenna);
    Frames(2);
    Press(panel, "OKButton");
    EXPECT_TRUE(Heard(LobbyEvent::SELECT_DYE_HERO, wrenna));
    EXPECT_TRUE(Shown("WindowGetRankUpgaredPanel"));
}

TEST_F(LobbyWindows, CelebrateDrawsMedalsAndScores) {
    UIHelper::ShowPanel("WindowGetGoldStorePanel", {drawnHero = {.id = wrenna, .type = HeroType::GoldStore}});
    Frames(2);
    EXPECT_EQ(Text("WindowGetGoldStorePanel", "HeroNameText"), "Wrenna");
    Picture("draw_hero");
    Press("WindowGetGoldStorePanel", "OKButton");
    EXPECT_TRUE(Heard(LobbyEvent::SHOP_REFRESH_GOLD_HERO_STATE));
    // With no hero id, the draw gave alchemy instead: the name is hidden, and sharing passes on
    // the number, 30.
    UIHelper::ShowPanel("WindowGetGoldStorePanel",
                        {drawnHero = {.type = HeroType::GoldStore, .alchemy = 2, .alchemyNumber = 30}});
    Frames(2);
    EXPECT_FALSE(Visible("WindowGetGoldStorePanel", "HeroNameText"));
    Picture("draw_alchemy");
    Press("WindowGetGoldStorePanel", "ShareBtn");
    EXPECT_TRUE(Heard(LobbyEvent::SHARE_TYPE_GETALCHEMY, 30));
    Press("WindowGetGoldStorePanel", "OKButton");

    // The window takes its medals from this queue. OK turns to the second one, and a tap on
    // OKImage at the last one closes the window.
    NamePlateMedalDataMgr::Instance().completeMedalShowQueue = {1001, 1003};
    UIHelper::ShowPanel("WindowGetMedalPanel");
    Frames(2);
    EXPECT_EQ(Text("WindowGetMedalPanel", "MedalName"), "Dry Socks");
    Picture("medal");
    Press("WindowGetMedalPanel", "OKButton");
    EXPECT_EQ(Text("WindowGetMedalPanel", "MedalName"), "Good Company");
    Press("WindowGetMedalPanel", "OKImage");
    EXPECT_FALSE(Shown("WindowGetMedalPanel"));

    SocietyMgr& society = SocietyMgr::Instance();
    society.PlayerId = "me";
    // Created for the same id as PlayerId, since the window shows the player's own score.
    SocietyHelp::CreateSociety("me")->Nameplate.Score.SetValue(812);
    UIHelper::ShowPanel("WindowGetNameplateUpgaredPanel");
    Frames(2);
    // Taken from the same table as the window's text, so changed scores in the table don't break
    // the test; the text shows two decimals.
    const float overtakenPercent = NpScoreIconDataMgr::Instance().GetOverTakeByScore(812, false);
    EXPECT_EQ(Text("WindowGetNameplateUpgaredPanel", "TxtDes"),
              LocalText("Share.Nameplate.Overtake", Format("{0:F2}", overtakenPercent)));
    Picture("score");
}

TEST_F(LobbyWindows, ShowANewRankAndItsReward) {
    const char* const panel = "WindowGetRankUpgaredPanel";
    UserInfoManager& user = UserInfoManager::Instance();
    user.RankLevel.SetValue(UserInfoManager::GreatKingLevel);
    // A reward for exactly the new rank, so the window opens with the button to collect it and
    // hides OK.
    LadderDataManager::Instance().rewardItems = {{.ladderLevel = UserInfoManager::GreatKingLevel}};
    Window::GetRankDataHint(0, UserInfoManager::GreatKingLevel);
    Frames(2);
    EXPECT_FALSE(Visible(panel, "OKButton"));
    EXPECT_EQ(In(panel, "RankLevelNameText").Get<UIImage>()->UiRect().PositionUi().x, -17);
    // The window is already open and is told by the event to read the place again. The value
    // counts from 0, so 6 appears as 7.
    user.ServerRank.SetValue(6);
    Raise(LobbyEvent::LOBBY_RANKLIST_GET_KINGRANK);
    EXPECT_EQ(Text(panel, "ServerRank"), "7");
    Seconds(2);
    Picture("rank");
    Press(panel, "ReceiveBtn");
    EXPECT_TRUE(Visible(panel, "ReceiveBtn"));   // no lobby has received it, so it can be collected later
    // Hidden when the window opened, but in reach now: a request that nobody answered doesn't keep
    // the player in the window.
    Press(panel, "OKButton");
    EXPECT_FALSE(Shown(panel));
}

TEST_F(LobbyWindows, InviteForAsLongAsTheRoomIsOpen) {
    // 75.9 seconds are left, shown as 01:15, as the fraction is cut off and not rounded up.
    MobaRoom::RoomCompetitionDataMgr::Instance().AddInvite(
        {.RoomId = 99, .CpRoomTime = MobaRoom::RunningTime(75'900)});
    const char* const panel = "WindowCpInvitePanel";
    UIHelper::ShowPanel(panel);
    Frames(2);
    EXPECT_EQ(Text(panel, "ContentText"), LocalText("Room_CpInviteWindowHint", "01:15"));
    Picture("competition");
    Press(panel, "OkButton");   // no lobby has received it, so it can be tapped again
    Seconds(30);
    EXPECT_TRUE(Shown(panel));
    // 30 + 50 = 80 seconds have now passed, more than the 75.9 of the room, so the window closes
    // by itself.
    Seconds(50);
    EXPECT_FALSE(Shown(panel));

    UIHelper::ShowPanel("WindowSendBroadCastHintPanel");
    Frames(2);
    // The box starts unticked, so this tap ticks it, and the panel stores the opposite in
    // IsOneControl.
    Press("WindowSendBroadCastHintPanel", "Toggle");
    Picture("broadcast");
    EXPECT_FALSE(BroadcastMgr::Instance().IsOneControl);
    Press("WindowSendBroadCastHintPanel", "OkButton");
    EXPECT_TRUE(Heard(LobbyEvent::LOBBY_REFRESH_SEND_BROAD_SERVER));
    EXPECT_FALSE(Shown("WindowSendBroadCastHintPanel"));
}

// The lobby raises LOBBY_POP_READY when it has room for a window, and each time at most one is
// offered. The test fixes when offers may begin, what holds them back, their order, and how a kick
// starts them over.
TEST_F(LobbyWindows, OpenAutomaticallyOneByOne) {
    int& guideStep = UserInfoManager::Instance().GuideStep;
    PopWindShowBusiness::IsLobbyMainNew = false;   // as before the first visit
    // The windows that want to open by themselves.
    std::string offered;
    const TestListener onOffer = [&](const std::string& panel) { offered += panel + " "; };
    UIEventManager::Instance().AddEventListener(LobbyEvent::LOBBY_POP_SHOWWIND, onOffer);
    WeeklyLoginMgr::Instance().PerWeekSignIn = WeeklyLoginMgr::SignIn;   // nothing is left to get today
    TournamentSettingMsg tournament;                                     // its next match has a window, too
    tournament.OpponentVersus = {.NextOpponent = TournamentTeam(), .OneSelf = TournamentTeam()};
    TournamentSettingMsgMgr::Instance().AddSettingMsg(tournament);
    GameIntroduceData::Instance().AllIntroduceDatas.resize(1);
    GameIntroduceData::Instance().IsNeedPop = true;
    GameBusinessSet businesses(AppUniverse::Instance());
    businesses.AddBusiness<PopWindBusiness>();
    businesses.Start();
    // Raises the event as often as asked and returns the windows offered since the last call,
    // emptying the record for the next check.
    const auto after = [&](EventWith<> event, int times = 1) {
        while (times-- > 0) Raise(event);
        Frames(2);
        return std::exchange(offered, {});
    };
    const std::string match = "LobbyBattleTeamTournamentPopPanel ";
    guideStep = NoviceGuideManager::GUIDE_FINISH_STEP;
    // Four active events aren't enough. Offers begin after the fifth, and only once some time has
    // passed, hence the three seconds below.
    EXPECT_EQ(after(LobbyEvent::LOBBY_POP_ACTIVE, 4) + after(LobbyEvent::LOBBY_POP_READY), "");
    EXPECT_EQ(after(LobbyEvent::LOBBY_POP_ACTIVE) + after(LobbyEvent::LOBBY_POP_READY), "");   // too early
    Seconds(3);
    // An unfinished guide holds back every window, even though the events and the wait are
    // complete. Nothing is lost by it: the first offer still comes once the guide is done.
    guideStep = 1;
    EXPECT_EQ(after(LobbyEvent::LOBBY_POP_READY), "");
    guideStep = NoviceGuideManager::GUIDE_FINISH_STEP;
    // The match comes before the introduction; the weekly sign-in is left out, as it was set to
    // done above.
    EXPECT_EQ(after(LobbyEvent::LOBBY_POP_READY), match);
    EXPECT_EQ(after(LobbyEvent::LOBBY_POP_READY), "LobbyIntroducePanel ");
    after(LobbyEvent::LOBBY_POP_CLEAR);
    EXPECT_EQ(after(LobbyEvent::LOBBY_POP_READY), "");
    // After a kick, five active events and the wait bring the windows again. The sign-in is open
    // this time and comes first, ahead of the match.
    after(LobbyEvent::LOBBY_USER_BE_KICKED);
    after(LobbyEvent::LOBBY_POP_ACTIVE, 5);
    Seconds(3);
    WeeklyLoginMgr::Instance().PerWeekSignIn = WeeklyLoginMgr::NotSignIn;
    EXPECT_EQ(after(LobbyEvent::LOBBY_POP_READY), "LobbyPerWeekOnPanel ");
    EXPECT_EQ(after(LobbyEvent::LOBBY_POP_READY), match);
    // One more active event in the middle doesn't start the order over: after the sign-in and the
    // match, the introduction is still next.
    after(LobbyEvent::LOBBY_POP_ACTIVE);   // a list has arrived again
    EXPECT_EQ(after(LobbyEvent::LOBBY_POP_READY), "LobbyIntroducePanel ");
    businesses.Stop();
    businesses.Dispose();
}

// Needs no stage, so it writes its own assets with the single rule for type 2, which is
// ERuleType::Ladder.
TEST(Rules, AreReadOnce) {
    TestAssets assets;
    assets.Write("configs/Item/Rule/RuleItem_2.json",
                 R"({"rule": {"type": 2, "title": "Ranked games", "content": "Win."}})");
    assets.Open();
    const LogCapture log;
    RuleDataManager& rules = RuleDataManager::Instance();
    const RuleData* const ladder = rules.GetRuleData(ERuleType::Ladder);
    ASSERT_TRUE(ladder);
    EXPECT_EQ(ladder->Title() + ": " + ladder->Content(), "Ranked games: Win.");
    // The same pointer as before shows that the second call returned the stored rule and didn't
    // read the file again.
    EXPECT_EQ(rules.GetRuleData(ERuleType::Ladder), ladder);
    EXPECT_TRUE(log.Lines().empty());
    // There is no file for this type, so the result is null. It is asked for after the log was
    // checked, so whatever this call may write there doesn't matter.
    EXPECT_FALSE(rules.GetRuleData(ERuleType::Unknown));
}
}   // namespace
