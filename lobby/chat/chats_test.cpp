/*
 * Plays the lobby's chats from the outside: a test presses buttons and types on Ann's panels,
 * while Bob talks to the same development server over a connection of his own. What one side sends
 * is checked on the other, and also in the rows, unread numbers and hints that Ann sees. Answers
 * come later than the press that caused them, so steps wait with Await or Until, and the ones that
 * later steps build on are asserted. The first test needs no server and opens a single panel on a
 * stage.
 */
#include "core/app/scene_universe.h"
#include "core/events/game_event_manager.h"
#include "core/panels/page_universe.h"
#include "core/panels/panel_stage.h"
#include "core/panels/windows/window.h"
#include "devserver/connection.h"
#include "lobby/chat/chat_manager.h"
#include "lobby/chat/events.h"
#include "lobby/chat/private_chat.h"
#include "lobby/chat/public_chat.h"
#include "lobby/chat/voice_messages.h"
#include "lobby/friends/friend_model.h"
#include "lobby/items/prop_status.h"
#include "lobby/legion/legion_ui_data_mgr.h"
#include "lobby/lobby_module.h"
#include "lobby/main/broadcasts/broadcast_mgr.h"
#include "lobby/main/events.h"
#include "lobby/players/summoner_mgr.h"
#include "lobby/road_test.h"
#include "lobby/rooms/events.h"
#include "lobby/rooms/room_helper.h"
#include "lobby/rooms/room_mgr.h"
#include "platform/sdk/any_sdk_mono.h"
#include "platform/sdk/events.h"
#include "protocol/messages/answer_codes.h"
#include "protocol/messages/chat.h"
#include "protocol/messages/friend_requests.h"
#include "protocol/messages/players.h"
#include "protocol/messages/room_pushes.h"
#include "protocol/messages/settings.h"

namespace {
namespace Id = GameMsg::ELobbyMsgProto;

// Needs just the panels, the chat and the legion registered. The end of the ban is placed in the
// member data before the panel opens, and the input field's hint has to show the time that
// remains.
TEST(LegionChat, TellsASilencedPlayerWhenTheyCanWriteAgain) {
    GameUI::PanelStage stage({1280, 720}, "en", [] {
        RegisterPanels();
        RegisterChat();
        RegisterLegion();
    });
    const std::int64_t now = Clocks::Lobby().NowSeconds();
    // The ban is stored as a moment in the lobby clock's seconds, not as a duration. 25 * 3600 + 5
    // * 60 + 3 is 90303 seconds ahead; the hours aren't split into days, so the hint reads
    // 25:05:03.
    LegionUIDataMgr::Instance().myMemberInfoData.BanTalkTime = int(now) + 25 * 3600 + 5 * 60 + 3;
    stage.Open("LobbyLegionChatPanel");
    EXPECT_EQ(stage.Find<GameUI::UIInputField>("InputMessage").Hint(), "You can write again in 25:05:03");
}

// A phone's microphone.
struct Recorder : ITalkSDK {
    // The assigned value is also the result: starting returns true and stopping returns false.
    bool StartRecord() override { return isRecording = true; }
    bool StopRecord() override { return isRecording = false; }

    // Keeps just the recipient, which is what the test compares after the selected friend has
    // changed.
    bool SendMessage(const TalkContent& message) override {
        recipient = message.To;
        return true;
    }

    // Static, because the test gives its Recorder away to the SDK's features and keeps no pointer
    // to it. The values therefore outlive the object.
    static inline bool isRecording;
    static inline std::string recipient;
};

// Ann is in the client's lobby, and Bob is connected separately.
class ChatsThreadsTest : public RoadTest {
protected:
    // Hints pass through one reader shared by the windows. The lambda holds this fixture's
    // address, so the destructor has to take it out again, or a later hint would write into a
    // destroyed string.
    ChatsThreadsTest() {
        GameUI::Window::reader = [this](const std::string& text) { hint = text; };
    }

    ~ChatsThreadsTest() override { GameUI::Window::reader = nullptr; }

    // Returns the text of the list's last row as shown by the given side of it: ChatSelfView for
    // Ann's own messages, ChatOhterView for those of others. An empty list, a row without an item
    // or a missing view gives "", so the function can be polled before the message has arrived.
    std::string Newest(const std::string& panel, const char* view) {
        const auto& list = *In(panel, "ChatList")->Get<GameUI::UIList>();
        GameUI::UIListItem* const row = list.Count() ? list.GetListItemAtIndex(list.Count() - 1) : nullptr;
        SceneObject* const side = row ? row->Owner().Find(view) : nullptr;
        return side ? side->Find("Text_Chat")->Get<GameUI::UIText>()->text() : "";
    }

    std::string hint;   // the last one shown
};

// Follows one visit from the first channel to another one and on to the broadcasts. Bob enters
// before Ann does, and both have to end up in channel 1 to hear each other.
TEST_F(ChatsThreadsTest, TalkInAPublicChannel) {
    const std::string chat = "LobbyChatPanel", channel = "LobbyPublicChatPanel";
    BobComes();
    EXPECT_EQ(BobSays(Id::ChatQuicklyEnterPubChannel, "{}"), R"({"code":0,"channelId":1})");
    BobSays(Id::UpdatePosInfo, R"({"longitude":0,"latitude":0,"roleId":""})");
    AwaitLobby();
    ASSERT_TRUE(Until([] { return PublicChatDataMgr::Instance().CurChannelId() == 1; }));
    Press("LobbyMainNewPanel", "ChatButton");
    Await(channel, "InputMessage");
    Await("LobbyNearbyPlayerPanel", "StateText");
    EXPECT_FALSE(Visible("LobbyNearbyPlayerPanel", "DistanceText"));   // desktops don't know where they are
    // The tags are gone from what Bob receives as well as from Ann's own row, so both checks
    // expect the plain words.
    Type(channel, "InputMessage", "Hello <b>you</b>");
    Press(channel, "SendBtn");
    EXPECT_TRUE(BobHears(R"("content":"Hello you")"));
    ASSERT_TRUE(Until([&] { return Newest(channel, "ChatSelfView") == "Hello you"; }));

    // Markup in other players' messages has no effect.
    BobSays(Id::ChatPubChannelChat,
            R"({"content":"<size=90>Look</size> <co<b>lor=#f00>here</color>","flag":0,"chnId":1})");
    // Removing the tags <size=90>, </size>, <b> and </color> joins "<co" and "lor=#f00>" into a
    // new tag. The zero-width space after its "<" keeps that one from working, so it appears as
    // ordinary text.
    const std::string shown = "Look <\u200Bcolor=#f00>here";
    ASSERT_TRUE(Until([&] { return Newest(channel, "ChatOhterView") == shown; }))
        << Newest(channel, "ChatOhterView");
    Picture("channel");
    Press(channel, "MoreChannelBtn");
    Picture("channels");
    // Rows count from 0, so row 2 is the third one, and it leads to channel 3. Messages of channel
    // 1 must not come along, hence the count of 0 below.
    PressRow("LobbyMoreChannelPanel", "ChannelList", 2);
    ASSERT_TRUE(Until([] { return PublicChatDataMgr::Instance().CurChannelId() == 3; }));
    EXPECT_EQ(PublicChatDataMgr::Instance().GetCurPubChatCount(), 0);
    Press(chat, "WorldChannel");
    Await("LobbyWorldChannelPanel", "InputMessage");
    Picture("world");
    // Nothing has been typed here, so the button must answer with a hint.
    Press("LobbyWorldChannelPanel", "ButtonSendMessage");
    EXPECT_EQ(hint, "LobbyBroadcastInput");

    // The nameplate of a broadcast's sender can be opened, also while another request is under way.
    const auto broadcast = make<Content>();
    // The broadcast goes straight into the manager instead of through the server. Adding it is
    // followed by the event that makes the panel show it; the role id is what the head button
    // needs to find Bob.
    broadcast->type = BroadcastType::Prop;
    broadcast->name = "Bob";
    broadcast->content = "Who comes along?";
    broadcast->playRoleId = std::to_string(*bob->role);
    BroadcastWorldChannelMgr::Instance().AddWorldChannelBroad(broadcast);
    Raise(LobbyEvent::LOBBY_RESET_WORLDCHANNEL_VIEW);
    Picture("world_said");
    Await("LobbyWorldChannelPanel", "ButtonHead");
    // The delay keeps the settings request unanswered while the head button is pressed. The
    // nameplate has to appear although its own request starts behind that one.
    server.Set({.delayMs = 500});
    AskLobbyInTurn(GameMsg::GetPushSettingRequest());
    Press("LobbyWorldChannelPanel", "ButtonHead");
    EXPECT_TRUE(Until([] { return Shown("LobbyNpCheckPanel"); }));
}

// Goes through the same steps twice, with a new room each time. If the first room's "Hello"
// survived, the second round would find it in the small chat panel, where the text must be empty.
TEST_F(ChatsThreadsTest, MessagesStayInTheirRoom) {
    using MobaRoom::RoomMgr;
    const std::string chat = "LobbyRoomChatPanel";
    AwaitLobby();
    for (const char* const line : {"Hello", "Here we are"}) {
        MobaRoom::RoomHelper::CreateNewRoom(MobaRoom::RoomType::Custom5V5);
        Await("LobbyMiniRoomChatPanel", "ButtonChat");
        // Gives a leftover message time to appear; without the pause the check could pass too
        // early.
        Wait(20);
        EXPECT_EQ(Text("LobbyMiniRoomChatPanel", "ChatContent"), "");
        Press("LobbyMiniRoomChatPanel", "ButtonChat");
        Type(chat, "InputMessage", line);
        Press(chat, "SendBtn");
        ASSERT_TRUE(Until([&] { return Newest(chat, "ChatSelfView") == line; }));
        Type(chat, "InputMessage", "Anybody?");   // too soon: the text stays in the field
        Press(chat, "SendBtn");
        EXPECT_EQ(hint, "Chat.TalkToQuick");
        EXPECT_EQ(In(chat, "InputMessage")->Get<GameUI::UIInputField>()->Text(), "Anybody?");
        // This makes the client alone forget the room. The server still counts Ann as a member, so
        // she is also taken out there before the next round creates another room.
        RoomMgr::Instance().Clear();   // as after a long absence
        EXPECT_FALSE(ChatManager::Instance().TeamingRoomChannel());
        server.Do([](DevServer::World& world) {
            const DevServer::Role ann = world.accounts.RoleOf("ann");
            world.rooms.Leave(*world.rooms.TeamRoomOf(ann), ann);
        });
        // The second round starts from the main panel again, as the first one did.
        GameUI::UIHelper::ShowPanel("LobbyMainNewPanel");
        Wait(30);
    }
}

// The party is created while the chat is open, so leaving the room's chat must lead to the party's
// page and not to the page from which the chat was first opened.
TEST_F(ChatsThreadsTest, BackReturnsToAPartyOpenedFromTheChat) {
    const std::string chat = "LobbyChatPanel", room = "LobbyRoomChatPanel";
    // Names the page in front at the time of the call, so it can be compared before and after the
    // way back.
    const auto page = [] { return SceneUniverseMgr::Instance().FocusScene()->FocusPage()->Name(); };
    AwaitLobby();
    ASSERT_TRUE(Until([] { return PublicChatDataMgr::Instance().CurChannelId() == 1; }));
    Press("LobbyMainNewPanel", "ChatButton");
    Await(chat, "BackButton");
    MobaRoom::RoomHelper::CreateNewRoom(MobaRoom::RoomType::Custom5V5);   // as a link in the chat does
    Await("LobbyMiniRoomChatPanel", "ButtonChat");
    const std::string party = page();
    Press("LobbyMiniRoomChatPanel", "ButtonChat");
    Await(room, "InputMessage");
    Press(chat, "BackButton");
    ASSERT_TRUE(Until([&] { return page() == party; })) << page();

    // A message that arrives meanwhile stays unread, though the chat opens with the room's tab for a moment.
    const auto push = make<GameMsg::PushRoomChat>();
    // The push carries Ann's own id and is raised as an event, without the server. It has to count
    // as unread all the same.
    push->Uid = SummonerMgr::Instance().PlayerUid;
    push->Content = "Anybody?";
    Raise(LobbyEvent::LOBBY_ROOMCHAT_ADDCHATDATA, push);
    ChatTools::Open(SceneUniverseMgr::Instance().FocusScene()->Core(), EChatTabType::Friend,
                    eChatOpenFromType::Public);
    Await("LobbyFriendPanel", "InputMessage");
    EXPECT_TRUE(Until([&] { return Text(chat, "RoomUnreadNumber") == "1"; }));
    // Choosing the tab is what marks the message as read: the number goes from "1" to an empty
    // text.
    Press(chat, "Room");
    EXPECT_TRUE(Until([&] { return Text(chat, "RoomUnreadNumber").empty(); }));
}

// A share for everybody waits for the public chat, though the chat opens with another tab first, whose field
// is too short for it.
TEST_F(ChatsThreadsTest, APartyLinkIsSharedInThePublicChannel) {
    using namespace MobaRoom;
    const std::string chat = "LobbyChatPanel", party = "LobbyArenaRankRoomPanel";
    BobComes();
    BobSays(Id::ChatQuicklyEnterPubChannel, "{}");
    AwaitLobby();
    ASSERT_TRUE(Until([] { return PublicChatDataMgr::Instance().CurChannelId() == 1; }));
    Press("LobbyMainNewPanel", "ChatButton");
    // Visiting the friends' tab and going back makes the chat open with that tab next time, which
    // is the situation this test needs.
    Press(chat, "Friend");
    Await("LobbyFriendPanel", "InputMessage");
    Press(chat, "BackButton");
    Await("LobbyMainNewPanel", "5V5Button");
    RoomHelper::CreateNewRoom(RoomType::MatchRank, {.maxPlayerNum = 2});
    Await(party, "BtnShareRoomLink");
    // Forgets earlier hints, so that the check below sees just what the sharing causes. The short
    // wait after the panel has appeared leaves room for a late one.
    hint.clear();
    Press(party, "BtnShareRoomLink");
    Press("LobbyShareRoomPanel", "BtnChat");
    Await("LobbyPublicChatPanel", "InputMessage");
    Wait(10);
    EXPECT_EQ(hint, "");
    // Works in another channel, too.
    BobSays(Id::ChatEnterPubChannel, R"({"channelId":3})");
    // The link is in the field but not sent yet. Ann moves to channel 3, where Bob already is, and
    // her link must have moved with her for him to hear it.
    Press("LobbyPublicChatPanel", "MoreChannelBtn");
    PressRow("LobbyMoreChannelPanel", "ChannelList", 2);
    ASSERT_TRUE(Until([] { return PublicChatDataMgr::Instance().CurChannelId() == 3; }));
    Press("LobbyPublicChatPanel", "SendBtn");
    EXPECT_TRUE(BobHears("<RoomId>"));
    // If something takes the player away from the list of channels, the next chat doesn't get it.
    Press(chat, "BackButton");
    Press(party, "BtnShareRoomLink");
    Press("LobbyShareRoomPanel", "BtnChat");
    Press("LobbyPublicChatPanel", "MoreChannelBtn");
    Await("LobbyMoreChannelPanel");
    // Shows the main panel directly instead of going back through the list, so the list never
    // hands a channel over to the chat. The field must then be empty when the chat opens again.
    UIUniverseManager::Instance().Show("LobbyMainNewPanel", nullptr);
    Press("LobbyMainNewPanel", "ChatButton");
    Await("LobbyPublicChatPanel", "InputMessage");
    EXPECT_EQ(In("LobbyPublicChatPanel", "InputMessage")->Get<GameUI::UIInputField>()->Text(), "");
}

// Follows a friendship's messages from a letter left in the database to a voice recording and a
// ban. The steps build on each other: the unread counts, the selected friend and the text in the
// field carry over from one to the next.
TEST_F(ChatsThreadsTest, WriteToFriends) {
    const std::string chat = "LobbyChatPanel", friends = "LobbyFriendPanel";
    BobComes();
    BefriendBob();
    server.Do([&](DevServer::World& world) {   // Bob wrote while Ann was away
        // Written before Ann's lobby is ready, so that she finds the letter on arrival.
        world.database.Do("INSERT INTO letters (role, sender, content, flag, time) VALUES (?, ?, ?, 0, 1)",
                          world.accounts.RoleOf("ann"), *bob->role, std::string("Are you there?"));
    });
    AwaitLobby();
    const std::string annUid = SummonerMgr::Instance().PlayerUid, bobUid = std::to_string(*bob->role);
    ASSERT_TRUE(Until([&] { return PrivateChatDataMgr::Instance().GetFriendMessageSum() == 1; }));
    // Ending the friendship takes the letter out of the unread sum but leaves it on the server.
    // Once they are friends again it counts as before, and Bob's new "Ann?" makes the sum 2.
    BobSays(Id::FriendDelFriend, R"({"targetId":")" + annUid + "\"}");
    ASSERT_TRUE(Until([&] { return PrivateChatDataMgr::Instance().GetFriendMessageSum() == 0; }));
    server.Do([&](DevServer::World& world) {   // they are friends again, and Ann still hasn't read it
        world.Find(world.accounts.RoleOf("ann"))
            ->Answer(Id::FriendRequestMakeFriend, R"({"targetId":")" + bobUid + R"(","content":""})");
    });
    BobSays(Id::FriendAcceptMakeFriend, R"({"targetId":")" + annUid + "\"}");
    ASSERT_TRUE(Until([&] { return PrivateChatDataMgr::Instance().GetFriendMessageSum() == 1; }));
    BobSays(Id::ChatPrivateChat, R"({"targetId":")" + annUid + R"(","content":"Ann?","flag":0,"type":0})");
    ASSERT_TRUE(Until([&] { return PrivateChatDataMgr::Instance().GetFriendMessageSum() == 2; }));
    Press("LobbyMainNewPanel", "ChatButton");
    Await(chat, "Friend");
    EXPECT_EQ(Text(chat, "FriendUnreadNumber"), "2");
    Press(chat, "Friend");
    Await("LobbyFriendListPanel", "Content");
    // No friend is selected yet, so there is nobody to write to and the hint asks for a choice.
    Press(friends, "HintBtn");
    EXPECT_EQ(hint, "QJTalk_PleaseChoiceFriend");
    PressRow("LobbyFriendListPanel", "Content", 0);
    ASSERT_TRUE(Until([&] { return Newest(friends, "ChatOhterView") == "Ann?"; }));
    ASSERT_TRUE(Until([&] { return PrivateChatDataMgr::Instance().GetFriendMessageSum() == 0; }));
    Type(friends, "InputMessage", "I am here");
    Press(friends, "ButtonSendMessage");
    EXPECT_TRUE(BobHears(R"("content":"I am here")"));
    ASSERT_TRUE(Until([&] { return Newest(friends, "ChatSelfView") == "I am here"; }));
    Picture("friend");
    // Starts at 1 so that nothing but a count from the database can end the waiting. Opening Bob's
    // messages has to remove Ann's letters there, not just her unread number.
    std::int64_t waiting = 1;
    ASSERT_TRUE(Until([&] {
        server.Do([&](DevServer::World& world) {
            auto letters = world.database.Query("SELECT count(*) FROM letters WHERE role = ?",
                                                world.accounts.RoleOf("ann"));
            // A count gives exactly one row, and Next steps onto it before the number is read.
            letters.Next();
            waiting = letters.Number(0);
        });
        return waiting == 0;   // Bob was told that Ann has read them
    }));
    server.Do([&](DevServer::World& world) {
        // Thirty unread letters from Ann now wait for Bob, enough for the server to refuse
        // another. The refusal arrives as the answer code's number, and the text must be back in
        // the field.
        for (int i = 0; i < 30; ++i)
            world.database.Do(
                "INSERT INTO letters (role, sender, content, flag, time) VALUES (?, ?, 'Bob?', 0, 1)",
                *bob->role, world.accounts.RoleOf("ann"));
    });
    Type(friends, "InputMessage", "Where are you?");
    Press(friends, "ButtonSendMessage");
    EXPECT_TRUE(Until([&] { return hint == std::to_string(int(AnswerCode::LettersWait)); })) << hint;
    EXPECT_EQ(In(friends, "InputMessage")->Get<GameUI::UIInputField>()->Text(), "Where are you?");
    const auto request = make<GameMsg::ChatPrivateChatRequest>();   // the player has typed more meanwhile
    request->TargetId = bobUid;
    request->Content = "Bob?";
    // The refused "Bob?" is put before what the field already holds, separated by a space, so
    // neither text is lost.
    Raise(LobbyEvent::LOBBY_CHAT_REFUSED, request);
    EXPECT_EQ(In(friends, "InputMessage")->Get<GameUI::UIInputField>()->Text(), "Bob? Where are you?");
    Press(friends, "MicroBtn");
    EXPECT_EQ(hint, "QJTalk_InitError");
    QJFriendTalkMgr::Instance().BInit = true;   // as on a phone
    AnySDK::Instance().Features().TalkSDK = std::make_unique<Recorder>();
    Press(friends, "MicroBtn");
    ASSERT_TRUE(Visible(friends, "RecordGesture"));
    Picture("friend_voice");
    const Vector2 speakButton = MiddleOf(*In(friends, "RecordGesture")->Get<GameUI::UIComponent>());
    // The finger is pressed and lifted separately because the recording lasts as long as the
    // button is held.
    finger.Press(speakButton);
    Wait(20);
    EXPECT_TRUE(Recorder::isRecording);
    finger.Lift();
    Wait(4);
    EXPECT_FALSE(Recorder::isRecording);
    // She selects the next friend before the recording is ready.
    auto& selectedFriend = LobbyFriendModel().CurSelectUid;
    // Selecting somebody else empties the field. The recording finished for Bob must still go to
    // him, so the recipient has to be remembered from its beginning and not taken from the
    // selection when the result arrives.
    selectedFriend.SetValue("7");
    EXPECT_EQ(In(friends, "InputMessage")->Get<GameUI::UIInputField>()->Text(), "") << "it was for Bob";
    TalkSDKRecordArgs recording{"0", "voice.amr", 2000};
    GameEventManager::Instance().RaiseEvent(LevelEventDefine::SDK_TALK_RECORD_RESULT, {}, recording);
    EXPECT_EQ(Recorder::recipient, bobUid);
    selectedFriend.SetValue(bobUid);
    // A match is found just as she begins to speak.
    finger.Press(speakButton);
    // Much shorter than the wait before the first recording was checked, so the panel disappears
    // while the press is still fresh. Although the finger stays down, nothing may be recording
    // afterwards.
    Wait(4);
    GameUI::UIHelper::HidePanel("LobbyChatPanel");
    Wait(20);
    EXPECT_FALSE(Recorder::isRecording);
    finger.Lift();

    Press("LobbyMainNewPanel", "ChatButton");
    Press(chat, "Friend");
    PressRow("LobbyFriendListPanel", "Content", 0);
    // With the ban in place, the send button must open a window with an alert button.
    PropStatusManager::Instance().AddPropStatus(PropStatusType::ChatBan, INT_MAX, 0);
    Press(friends, "ButtonSendMessage");
    EXPECT_TRUE(Visible("WindowConfirmPanel", "AlertButton"));   // says when the ban ends
}
}   // namespace
