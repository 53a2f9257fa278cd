/*
 * Drives the friends screens by taps, typing and server messages, and checks what their controls
 * then show. A test usually fills the managers first, since the screens read players from these
 * singletons, then opens a panel and works on it through the fixture's helpers. Messages arrive as
 * JSON through ReactionTo, and the screen has to follow them without being opened again. Texts
 * shown to the player gather in shownTexts, so a test that reads them also empties them before the
 * next step.
 */
#include "core/assets/resources_mgr.h"
#include "core/settings/define_config_mgr.h"
#include "core/ui/forms/ui_input_field.h"
#include "core/ui/lists/ui_list.h"
#include "lobby/chat/private_chat.h"
#include "lobby/common/lobby_data.h"
#include "lobby/common/top_bar.h"
#include "lobby/friends/events.h"
#include "lobby/friends/friend_mgr.h"
#include "lobby/friends/friend_model.h"
#include "lobby/friends/friends_fixture.h"
#include "lobby/friends/nearby/nearby_friends.h"
#include "lobby/friends/partners_mgr.h"
#include "lobby/friends/screens/player_row.h"
#include "lobby/friends/summoner_friend_mgr.h"
#include "lobby/lobby_module.h"
#include "lobby/profile/name_bar.h"
#include "lobby/profile/society.h"
#include "native/packages/test_folder.h"
#include "platform/device/device_module.h"
#include "protocol/messages/friend_requests.h"
#include "protocol/messages/friend_search.h"
#include "protocol/messages/friends.h"
#include "protocol/messages/voice_actors.h"

namespace {
using namespace GameUI;

class FriendsScreens : public FriendsTest {
protected:
    FriendsScreens() {
        RegisterTopBar();
        RegisterDevice();
        RegisterProfile();
    }

    // Draws the screen into the folder given by SHOW.
    void Picture(const char* name) {
        // Without SHOW in the environment nothing is drawn, so an ordinary run writes no pictures.
        if (const char* const folder = std::getenv("SHOW")) Draw(std::string(folder) + '/' + name + ".png");
    }

    bool Seen(const char* control) { return Find<UIComponent>(control).Visiable(); }

    // A control in a row of a list.
    template <class T = UIText> T& InRow(const char* list, int row, std::string_view control) {
        // The row has to be in view: the item is dereferenced at once, and a list has no item for
        // a row that is scrolled out.
        return *Find<UIList>(list).GetListItemAtIndex(row)->Owner().Find(control)->template Get<T>();
    }

    void TapInRow(const char* list, int row, std::string_view control) {
        // Corners 0 and 2 lie diagonally opposite, so half their sum is the centre: (0, 0) and (4,
        // 2) give (2, 1). The tap goes to that point on the screen rather than to the control
        // itself, so it takes the same way as a finger.
        const auto corners = InRow<UIComponent>(list, row, control).rectTransform().WorldCorners();
        finger.Tap(UIRoot::Instance().Camera()->WorldToScreen((corners[0] + corners[2]) / 2).XY());
        Frames(2);
    }

    // Changes only the player. The friend list takes the new friend in when it is refreshed, which
    // a test does by RefreshFriendListData, by FRIEND_REFRESH_LISTDATA, or by opening a panel that
    // raises this event.
    static void AddFriend(const char* uid, const char* name, SummonerState state) {
        const Ref<Summoner> player = SummonerCreator::CreateSummoner(uid);
        player->SummonerInfo->Name = name;
        player->SummonerInfo->LookFace = 2;
        player->SummonerState = state;
        player->IsFriend = true;
    }
};

// Rows are reused for other players.
TEST_F(FriendsScreens, DontShowThePreviousPhotoWhileLoading) {
    // Two by two pixels of four bytes each, 16 zero bytes in all, make a small but valid picture.
    const auto bytes = EncodePng({2, 2, std::vector<std::uint8_t>(2 * 2 * 4)});
    const std::string png(bytes.begin(), bytes.end());
    TestFolder photos;
    photos.Write("ann.png", png);
    photos.Write("bob.png", png);
    // An empty file can't be decoded, so its loading ends without a photo.
    photos.Write("damaged.png", "");
    AddFriend("7", "Cid", SummonerState::Free);
    Open("LobbyFriendListPanel");
    UIImage& head = InRow<UIImage>("Content", 0, "ImageUserHead");
    // Loading goes on beside the frames, so this waits a millisecond and runs a frame until
    // nothing is left to load. After 1000 rounds it gives up, so that a stuck load fails a check
    // instead of hanging the test.
    const auto load = [&] {
        for (int i = 0; i < 1000 && !ResourcesMgr::Instance().Assets().Loading().empty(); ++i) {
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
            Frames(1);
        }
    };
    // The same image is used for each photo, as in a reused row. The override sprite covers the
    // old photo from the moment ShowHead is called and goes away only when the new one has come.
    // For the damaged file it has to stay, or Bob's photo would be seen under another name.
    for (const auto& [photo, comes] :
         {std::pair("ann.png", true), {"bob.png", true}, {"damaged.png", false}}) {
        PlayerRow::ShowHead(head, photos / photo);
        EXPECT_TRUE(head.OverrideSprite()) << photo;
        load();
        EXPECT_EQ(!head.OverrideSprite(), comes) << photo;
    }
    // There is no load() in this loop: a photo that is already loaded must appear at once, and an
    // empty path must bring the cover back at once.
    for (const std::string& path : {photos / "ann.png", std::string(), photos / "ann.png"}) {
        PlayerRow::ShowHead(head, path);   // the first photo is loaded by now
        EXPECT_EQ(!head.OverrideSprite(), !path.empty());
    }
    // The cover has to outlast load(), or Ann's photo would return for the new player.
    PlayerRow::ShowHead(head, 0);   // a computer player has taken the place
    load();
    EXPECT_TRUE(head.OverrideSprite());
}

// Follows a friend's row from its first drawing through a change of state to selection and
// deletion.
TEST_F(FriendsScreens, ShowWhatFriendsAreDoing) {
    AddFriend("7", "Cid", SummonerState::OutLine);
    AddFriend("8", "Dora", SummonerState::Free);
    Open("LobbyFriendListPanel");
    Picture("list");
    EXPECT_EQ(Find<UIText>("FriendText").text(), "Online 1 of 2");
    // Dora was added last but stands in row 0, because friends who are online come before those
    // who aren't.
    EXPECT_EQ(InRow<UINameBar>("Content", 0, "NameBar").RoleName(), "Dora");
    EXPECT_EQ(InRow("Content", 0, "StateText").text(), "Online");
    // Changes the state of player 8 while the list is open, so the row has to pick it up by
    // itself.
    ReactionTo(Id::PushFriendUpdate, R"({"uid":"8","state":2})");
    Frames(2);
    EXPECT_EQ(InRow("Content", 0, "StateText").text(), "Looking for a match");

    // The name bar has no click handler of its own in the row, so the tap selects the friend, here
    // Cid in row 1.
    TapInRow("Content", 1, "NameBar");
    EXPECT_EQ(LobbyFriendModel().CurSelectUid.Value(), "7");
    TapInRow("Content", 1, "DelButton");
    // The exchange returns the texts shown so far and leaves the string empty, so later checks see
    // only what came after.
    EXPECT_EQ(std::exchange(shownTexts, {}), "Remove Cid from your friends? ");
}

TEST_F(FriendsScreens, FindNewFriends) {
    FriendMgr& candidates = FriendMgr::Instance();
    // Player 1 gets dan 0, which means no rank, and the others get 1 to 7. Only Rival 2 gets a
    // uidType other than 0, so row 1 of LatelyList holds the one opponent who can't be added.
    for (int i = 1; i < 9; ++i) {
        FriendItemData player{{.name = "Player " + std::to_string(i), .lookFace = i}, std::to_string(i)};
        player.dan = i - 1;
        candidates.friendItemData.push_back(player);
        LatelyFriendItemData rival{{.name = "Rival " + std::to_string(i), .lookFace = i}, std::to_string(i)};
        rival.startTime = 1'700'000'000;
        rival.uidType = i == 2;
        candidates.latelyFriendItemData.push_back(rival);
    }
    Open("LobbyFriendRequestsListPanel");
    Picture("new");
    EXPECT_FALSE(InRow<UIComponent>("FriendList", 0, "DanImage").Visiable());
    // Row 1 isn't a real player, so OnAdd shows a hint instead of asking. Its index is odd, and 1
    // % 2 chooses "8110".
    TapInRow("LatelyList", 1, "AddBtn");
    EXPECT_EQ(std::exchange(shownTexts, {}), "\"8110\" ");

    // Search returns at an empty name before it switches the view or starts the countdown, so the
    // caption stays "Search".
    Tap("SeekBtn");   // nothing was typed
    EXPECT_FALSE(Seen("SearchList"));
    EXPECT_EQ(Find<UIText>("TimeText").text(), "Search");
    Find<UIInputField>("InputMessage").SetText("bo");
    Tap("SeekBtn");
    EXPECT_EQ(Find<UIText>("TimeText").text(), "10");
    Ask(Id::FriendFuzzySearchUsers, R"({"name":"bo","firstSearch":1})");
    Frames(3);
    Picture("search");
    EXPECT_EQ(InRow<UINameBar>("SearchList", 0, "NameText").RoleName(), "Bob");
    // The last row found resets this when it is drawn, through OnLastRowShown, so that a further
    // page wouldn't move the list back to its top.
    EXPECT_EQ(candidates.isSearchFriend, 0);
    // One second more than the 10 in the caption, so that the countdown has surely ended.
    Seconds(11);
    EXPECT_EQ(Find<UIText>("TimeText").text(), "Search");

    TapInRow("SearchList", 0, "AddBtn");
    Picture("ask");
    ASSERT_TRUE(panels.IsShow("LobbyFriendTipInfoPanel"));
    EXPECT_EQ(Find<UIText>("ContentText").text(), "Ask Bob to be your friend");
    UIInputField& input = Find<UIInputField>("InputMsg");
    EXPECT_EQ(input.Text(), "Hello! Shall we be friends?");
    Tap("DropButton");
    Picture("words");
    // Escape has to close just the list of ready phrases and leave the window with the message
    // open.
    engine.Input().PostKey({"escape"}, true);   // goes back one step
    engine.Input().PostKey({"escape"}, false);
    Frames(3);
    EXPECT_TRUE(panels.IsShow("LobbyFriendTipInfoPanel"));
    EXPECT_FALSE(Seen("MsgPanel"));
    Tap("DropButton");
    TapInRow("ListItem", 2, "SelectBtn");
    EXPECT_EQ(input.Text(), "Let's team up.");
    // Ten Chinese characters and eleven digits make 21 characters. The last digit is cut off,
    // which leaves 20, so the limit counts characters and not their bytes in UTF-8.
    input.OnEditChange("一二三四五六七八九十12345678901");
    EXPECT_EQ(input.Text(), "一二三四五六七八九十1234567890");
    EXPECT_EQ(std::exchange(shownTexts, {}), "\"Chat.ContentToLong\" ");
    Tap("OkButton");
    EXPECT_FALSE(panels.IsShow("LobbyFriendTipInfoPanel"));
}

TEST_F(FriendsScreens, AnswerRequests) {
    auto& waiting = SummonerFriendMgr::Instance();
    // The name serves as the uid too, so each request can be told apart.
    for (const char* const name : {"Cid", "Dora", "Eve"}) waiting.AddRequest({name, name, "Hi"});
    Open("LobbyMainFriendPanel");
    EXPECT_TRUE(Seen("RequestsRedPoint"));
    Tap("RequestsTab");
    Await("Grid");
    Picture("requests");
    TapInRow("Grid", 1, "OkBtn");
    ASSERT_EQ(waiting.MFriendMsnList.size(), 3u);   // the answer wasn't sent, so the request stays
    EXPECT_EQ(InRow("Grid", 1, "TitleText").text(), "Dora would like to be your friend");
    // This only asks the server. The list keeps its three requests until the response with code 0
    // arrives below.
    Tap("ButtonDelEmail");
    EXPECT_EQ(waiting.MFriendMsnList.size(), 3u);
    ReactionTo(Id::FriendRefuseAllMakeFriend, R"({"code":0})");
    EXPECT_TRUE(Seen("NotEmail"));
    EXPECT_FALSE(Seen("Grid"));
    EXPECT_FALSE(Seen("RequestsRedPoint"));
    // A request that comes back to the empty list has to bring back both the list and the red
    // point while the tab is open.
    waiting.KeepRequest({"7", "Finn", "Hi"});   // the player has just closed the request's window
    EXPECT_TRUE(Seen("Grid"));
    EXPECT_TRUE(Seen("RequestsRedPoint"));
}

TEST_F(FriendsScreens, SortSearchAndFilterFriends) {
    PushNotificationManager& notifications = PushNotificationManager::Instance();
    AddFriend("7", "Cid", SummonerState::OutLine);
    AddFriend("8", "Dora", SummonerState::Free);
    AddFriend("9", "Eve", SummonerState::Free);
    // One unread message from player 9 is enough to put Eve before Dora, although both are online.
    ChatData written;
    written.time = 1'700'000'000;
    PrivateChatDataMgr::Instance().AddChatData("9", written);
    SummonerMgr::Instance().RefreshFriendListData();
    Open("LobbyMainFriendPanel");
    Await("GameFriendList");
    Picture("circle");
    // Joins the names in the order of their rows, each followed by a space, so one comparison
    // checks both the filter and the sorting.
    const auto names = [this] {
        std::string all;
        for (int i = 0; i < Find<UIList>("GameFriendList").Count(); ++i)
            all += InRow<UINameBar>("GameFriendList", i, "NameBar").RoleName() + ' ';
        return all;
    };
    EXPECT_EQ(names(), "Eve Dora Cid ");   // friends with unread messages come first
    EXPECT_EQ(Find<UIText>("OnlineText").text(), "Online 2 of 3");
    // "or" is found inside "Dora" and in neither "Eve" nor "Cid", so a search matches any part of
    // a name. "ors" below matches nobody and brings up the tip.
    Find<UIInputField>("InputField").SetText("or");
    Tap("SearchBtn");
    EXPECT_EQ(names(), "Dora ");
    Find<UIInputField>("InputField").OnEditChange("ors");
    Tap("SearchBtn");
    EXPECT_TRUE(Seen("SearchTip"));
    Find<UIInputField>("InputField").OnEditChange("");   // as CleanBtn does
    EXPECT_EQ(names(), "Eve Dora Cid ");
    // Nobody is followed yet, so the filter leaves an empty list and its tip.
    Tap("FollowCheckBox");
    EXPECT_TRUE(Seen("FollowedTip"));
    Tap("FollowCheckBox");
    EXPECT_EQ(names(), "Eve Dora Cid ");

    // Notifications about friends are off. Where there are none at all, nobody is asked to turn them on.
    for (const bool hasNotifications : {false, true}) {
        DefineConfigMgr::PushSet = hasNotifications;
        TapInRow("GameFriendList", 0, "FollowFriendBtn");
        EXPECT_EQ(std::exchange(shownTexts, {}), hasNotifications ? "PushFriendFollowDes " : "");
    }
    notifications.Setting = 32;
    TapInRow("GameFriendList", 0, "FollowFriendBtn");
    // PushSet is static, so a value left here could carry over into later tests.
    DefineConfigMgr::PushSet = false;
    // The server's message makes Eve a followed friend, which is why she alone passes the filter
    // in the next step.
    EXPECT_EQ(ReactionTo(Id::PushFollowFriendAdd, R"({"uid":"9"})"), "\"FollowFriendAddSucc\" ");
    Tap("FollowCheckBox");
    EXPECT_EQ(names(), "Eve ");
    Tap("FollowCheckBox");
    // Eve is removed while the panel is open, and the remaining friends keep their order.
    ReactionTo(Id::PushFriendDel, R"({"uid":"9"})");
    EXPECT_EQ(names(), "Dora Cid ");
}

TEST_F(FriendsScreens, FindVoiceActorsToFollow) {
    Open("LobbySearchVaPanel");
    // Builds a response with actors numbered from first on. The number is uid, part of the name
    // and count of fans, so a row shows which actor it holds. Doubled braces are literal ones for
    // Format, and {2} puts a comma before each user but the first. The look runs from 1 to 8:
    // actor 11 gets 11 % 8 + 1 = 4.
    const auto actors = [](int first, int count) {
        std::string users;
        for (int i = first; i < first + count; ++i)
            users +=
                Format(R"({2}{{"uid":"{0}","name":"Voice {0}","lookFace":{1},"headFrame":0,"level":30,)"
                       R"("vipLev":0,"ladderLevel":0,"maxLadderLevel":0,"state":0,"time":0,)"
                       R"("ladderStatusFlag":0,"sex":2,"auth":10,"customLookFace":"",)"
                       R"("signCustomLookFace":"","headgear":0,"lastLogout":0,"voice":"","vaFansNum":{0}}})",
                       i, i % 8 + 1, i == first ? "" : ",");
        return R"({"code":0,"users":[)" + users + "]}";
    };
    const auto shown = [this] { return Find<UIList>("VoiceActorList").Count(); };
    EXPECT_FALSE(Seen("SeachTip"));   // there is no response yet
    // A response without users counts as an empty result, unlike no response at all, so the tip
    // appears only now.
    ReactionTo(Id::QueryRecommendVa, R"({"code":0})");
    EXPECT_TRUE(Seen("SeachTip"));
    EXPECT_EQ(Find<UIText>("Sentence").text(), LocalText("UI.Friend.NoOtherVoice"));   // no name was typed
    // Actors 11 to 14, so the first row has 11 fans.
    ReactionTo(Id::QueryRecommendVa, actors(11, 4));
    Frames(2);
    Picture("voices");
    EXPECT_EQ(shown(), 4);
    EXPECT_FALSE(Seen("SeachTip"));
    EXPECT_EQ(InRow("VoiceActorList", 0, "FansCountText").text(), "Fans: 11");

    Tap("SearchBtn");
    EXPECT_EQ(std::exchange(shownTexts, {}), "\"PleaseInputVaName\" ");
    Find<UIInputField>("InputField").SetText("Vo");
    Tap("SearchBtn");
    EXPECT_FALSE(Find<UIButton>("SearchBtn").Interactable());   // disabled for a while
    ReactionTo(Id::FuzzySearchVa, actors(20, 2));
    Frames(2);
    EXPECT_EQ(shown(), 2);
    EXPECT_TRUE(PartnersMgr::Instance().FocusPerson.FuzzyLastSearch);   // the last row has requested more
    // The second page is added to the first: actors 20 and 21 stay, 22 and 23 follow, which makes
    // 4 rows.
    ReactionTo(Id::FuzzySearchVa, actors(22, 2));
    Frames(2);
    EXPECT_EQ(shown(), 4);
    // The recommended actors return without a new response, beginning with number 11 again.
    Tap("CleanBtn");
    EXPECT_EQ(InRow<UINameBar>("VoiceActorList", 0, "NameBar").RoleName(), "Voice 11");
    Seconds(11);
    EXPECT_TRUE(Find<UIButton>("SearchBtn").Interactable());
}

TEST_F(FriendsScreens, HideTheAddButtonForNearbyFriends) {
    NearbyFriendData near;
    near.roleId = "8";
    near.name = "Dora";
    NearbyFriendDataMgr::Instance().NearByFriendList = {near};
    Open("LobbyNearbyPlayerPanel");
    EXPECT_TRUE(InRow<UIComponent>("Content", 0, "AddButton").Visiable());
    // The uid is the one of the nearby player, and this is what links the two: the open row must
    // find it among the friends after the event and hide its button.
    AddFriend("8", "Dora", SummonerState::Free);
    Raise(LobbyEvent::FRIEND_REFRESH_LISTDATA);
    EXPECT_FALSE(InRow<UIComponent>("Content", 0, "AddButton").Visiable());
}

TEST_F(FriendsScreens, FollowNearbyVoiceActors) {
    NearbyFriendData near;
    near.roleId = "8";
    near.auth = SocietyType::VoiceActor;
    near.vaFansNum = 4;
    NearbyFriendDataMgr::Instance().NearByFriendList = {near};
    SocietyHelp::CreateSociety("8");
    Open("LobbyNearbyPersonPanel");
    const auto followed = [this] { return InRow<UIComponent>("NearbyPersonList", 0, "Selected").Visiable(); };
    EXPECT_FALSE(followed());
    // The response carries the new count, 5 after the 4 set above, and the open row has to take
    // over both the mark and the number.
    ReactionTo(Id::FollowVa, R"({"code":0,"uid":"8","action":1,"vaFansNum":5})");
    EXPECT_TRUE(followed());
    EXPECT_EQ(InRow("NearbyPersonList", 0, "FansCountText").text(), "Fans: 5");
}
}   // namespace
