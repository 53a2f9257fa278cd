/*
 * Drives voice chat through events and checks what reaches the engine and what state QJChatManager
 * ends in. Some tests plug in TestEngine, which logs its calls as text and answers joins and quits
 * at the next Poll; others run RoomVoices against the small server, one of them with a tone, to
 * check what another member really hears. The usual path is to raise an event, wait with Until for
 * the state that the engine's answer brings, then compare the log from Done(). VoiceEngine::Create
 * has to be set before the login, which initialises the engine.
 */
#include "core/app/app_universe.h"
#include "core/settings/define_config_mgr.h"
#include "lobby/chat/events.h"
#include "lobby/chat/voice_rooms.h"
#include "lobby/road_test.h"
#include "lobby/rooms/events.h"
#include "lobby/rooms/messages/args.h"
#include "lobby/rooms/room_mgr.h"
#include "native/voice/room_voices.h"
#include "platform/sdk/encryption.h"
#include "platform/sdk/events.h"

namespace {
namespace Event = QJChatEventDefine;

// Records what it is told to do.
struct TestEngine final : VoiceEngine {
    int Init(const std::string& id, const std::string& key, const std::string&,
             const std::string& url) override {
        done += "init " + id + " " + key + " " + url + ", ";
        return 0;
    }

    void Poll() override {
        // Answers come from here and not from the calls themselves, so the tests also cover the
        // time in between. The quit is answered before the join: after "quit r1, join r1, " one
        // Poll reports the end of the old stay, then the start of the new one. Each name is
        // emptied before its callback runs, so a request is answered once and a new one made in
        // the callback is kept.
        if (const std::string room = std::exchange(leaving, {}); !room.empty()) OnQuit(0, room, 1);
        if (const std::string room = std::exchange(joining, {}); !room.empty()) OnJoined(joinCode, room, 1);
    }

    void Pause() override {}
    void Resume() override {}

    int JoinTeamRoom(const std::string& room, int) override {
        done += "join " + (joining = room) + ", ";
        // A new stay starts with bob audible, so the client has to mute him again after it
        // rejoins. Without this, ForbidMemberVoice would see no change and log nothing.
        isBobMuted = false;
        return 0;
    }

    int QuitRoom(const std::string& room, int) override {
        done += "quit " + (leaving = room) + ", ";
        return 0;
    }

    int SetSpeaker(bool open) override {
        done += open ? "hear, " : "deaf, ";
        return speakerCode;
    }

    int SetMic(bool open) override {
        done += open ? "speak, " : "silent, ";
        return micCode;
    }

    int ForbidMemberVoice(int member, bool forbid, const std::string&) override {
        // Bob is member 2, as in the list that the fixture sets. Other numbers get an error code
        // and leave no trace in the log.
        if (member != 2) return 1;
        // Only a change is logged, so the checks don't depend on how often the client applies its
        // list.
        if (std::exchange(isBobMuted, forbid) != forbid) done += forbid ? "mute bob, " : "hear bob, ";
        return 0;
    }

    std::vector<Member> Members(const std::string&) override { return members; }
    // Static, so that a test can set it before the client has created its engine. An empty list
    // stands for a room whose members aren't known yet.
    static inline std::vector<Member> members;
    TestEngine() { last = this; }
    // The engine created last, through which a test calls OnMembers. This doesn't own it, so it
    // can be used only while that engine exists.
    static inline TestEngine* last;
    std::string joining, leaving;
    bool isBobMuted = false;
    static inline std::string done;
    static inline int joinCode, micCode, speakerCode;
};

// The real engine, with a tone in place of a microphone.
struct ToneEngine final : RoomVoices {
    // Reports success without opening a device, so the test also runs on a machine that has no
    // speaker.
    int SetSpeaker(bool) override { return 0; }

    int SetMic(bool open) override {
        isMicrophoneOpen = open;
        return 0;
    }

    int JoinTeamRoom(const std::string& room, int timeout) override {
        // With a timeout of 0, the join normally expires before the server's answer arrives.
        return RoomVoices::JoinTeamRoom(room, isLineSlow ? 0 : timeout);
    }

    void Poll() override {
        RoomVoices::Poll();
        std::int16_t tone[320];
        // A square wave with a period of 40 samples. A block of 320 holds 8 whole periods, so one
        // block follows the other without a break in the wave.
        for (int i = 0; i < 320; ++i) tone[i] = i % 40 < 20 ? 9000 : -9000;
        if (isMicrophoneOpen) Record(tone);
    }

    bool isMicrophoneOpen = false;
    static inline bool isLineSlow;   // answers come too late
};

// Sets up and cleans up what outlasts a test. TestEngine's log, codes and members are static, so
// the constructor resets them. The reader captures this and has to be removed before the fixture
// is gone. Create is cleared as well, because one test needs to begin without it.
struct VoiceRoomsThreadsTest : RoadTest {
    VoiceRoomsThreadsTest() {
        TestEngine::done.clear();
        TestEngine::joinCode = TestEngine::micCode = TestEngine::speakerCode = 0;
        TestEngine::members = {{1, "1"}, {2, "bob"}};
        GameUI::Window::reader = [this](const std::string& text) { hint = text; };
    }

    ~VoiceRoomsThreadsTest() override {
        GameUI::Window::reader = nullptr;
        VoiceEngine::Create = nullptr;
        DefineConfigMgr::SupportVoip = false;
    }

    // Adds the voice business only once the lobby is there. If SupportVoip was set before, the
    // voice service is initialised without a call to Login().
    void Start() {
        AwaitLobby();
        AppUniverse::Instance().BusinessSet().AddBusiness<QJChatBusiness>();
    }

    // Encrypts with the key that the client uses for decryption, so the engine should be given
    // plain "app" and "secret".
    static void Login() {
        const std::string key = GVoiceManager::GetKey();
        GVoiceInfoArgs service{AESEncryptionTools::AESEncrypt("app", key).value_or(""),
                               AESEncryptionTools::AESEncrypt("secret", key).value_or(""), "url"};
        Raise(Event::QJCHAT_LOGIN_INIT, EventArg::Record(service));
    }

    // Only names the room. The engine joins it when the player opens the speaker or the
    // microphone.
    static void EnterRoom(const char* name) {
        VoicedChatArgs room{name, 7};
        Raise(Event::QJCHAT_ENTER_VOIP_CONFERENCE, room);
    }

    // Hands over the log and empties it, so a check sees just the calls since the last one.
    // Entries end in ", ", which the expected strings have to include.
    static std::string Done() { return std::exchange(TestEngine::done, {}); }
    std::string hint;
};

TEST_F(VoiceRoomsThreadsTest, TalkInARoom) {
    const QJChatManager& voices = QJChatManager::Instance();
    Start();
    VoiceEngine::Create = [] { return std::make_unique<TestEngine>(); };
    Login();
    EXPECT_EQ(Done(), "init app secret url, ");
    EXPECT_FALSE(Logged("secret"));
    EnterRoom("r1");
    EXPECT_EQ(Done(), "");
    Raise(Event::QJCHAT_OPEN_MICROPHONE);
    ASSERT_TRUE(Until([&] { return voices.IsInConference() && voices.IsMicrophoneOpened; }));
    // Opening the microphone turns on the speaker as well, and both follow the join.
    EXPECT_EQ(Done(), "join r1, hear, speak, ");

    // Players can be muted and unmuted before they turn on the voices.
    const auto mute = [](bool isMute) {
        OperateMuteArgs bob{"bob", isMute};
        Raise(Event::QJCHAT_VOIP_MUTE_USER, bob);
    };
    // While no members are known, the engine can't be told whom to mute, so the choice is only
    // stored; OnMembers then applies it. The last round leaves bob muted for the next check.
    for (const bool isMute : {true, false, true}) {
        const auto members = std::exchange(TestEngine::members, {});
        mute(isMute);
        EXPECT_EQ(voices.IsMuteUser("bob"), isMute);
        EXPECT_EQ(Done(), "");
        TestEngine::members = members;
        TestEngine::last->OnMembers();
        EXPECT_EQ(Done(), isMute ? "mute bob, " : "hear bob, ");
    }
    // Now that bob is known to the engine, each change reaches it at once.
    mute(false);
    mute(true);
    EXPECT_EQ(Done(), "hear bob, mute bob, ");
    // After a lost connection, the player rejoins the room before its members are known.
    VoicedChatArgs room{"r1", 7};
    const auto members = std::exchange(TestEngine::members, {});
    Raise(Event::QJCHAT_RECONNECT_VOIP_CONFERENCE, room);
    Wait(3);
    // The speaker and the microphone stay on across the rejoin, so neither is switched again.
    EXPECT_EQ(Done(), "quit r1, join r1, ");
    TestEngine::members = members;
    TestEngine::last->OnMembers();
    EXPECT_EQ(Done(), "mute bob, ");

    Raise(Event::QJCHAT_EXIT_VOIP_CONFERENCE, room);
    ASSERT_TRUE(Until([&] { return voices.ConferenceState == QJCHatState::Leave; }));
    // Both devices are closed before the room is left. Leaving also forgets who was muted.
    EXPECT_EQ(Done(), "silent, deaf, quit r1, ");
    EXPECT_FALSE(voices.IsMuteUser("bob") || voices.IsVoipOpened);

    // Being removed from the room while disconnected closes the microphone and the speaker, and so does
    // logging out.
    for (const bool logsOut : {false, true}) {
        EnterRoom("r3");
        Raise(Event::QJCHAT_OPEN_MICROPHONE);
        ASSERT_TRUE(Until([&] { return voices.IsInConference() && voices.IsMicrophoneOpened; }));
        Done();
        if (logsOut)
            QJChatManager::Instance().Clear();
        else
            Raise(LobbyEvent::QUERY_CONNECTION_INFO, 0);
        Wait(3);
        EXPECT_EQ(Done(), "silent, deaf, quit r3, ");
        EXPECT_TRUE(voices.ConferenceID.empty());
        // After logging out, the checks below need a new login. This happens in the last round, so
        // its entry is still in the log after the loop.
        if (logsOut) Login();
    }
    EXPECT_EQ(Done(), "init app secret url, ");

    EnterRoom("r4");
    TestEngine::micCode = 2;   // there is no microphone
    Raise(Event::QJCHAT_OPEN_MICROPHONE);
    ASSERT_TRUE(Until([&] { return hint == "VoipSDK.NoMicrophone"; }));
    // A missing microphone only prevents speaking: the player stays in the room and goes on
    // hearing the others.
    EXPECT_TRUE(voices.IsVoipOpened && !voices.IsMicrophoneOpened);
    Raise(Event::QJCHAT_CLOSE_VOIP);
    ASSERT_TRUE(Until([&] { return voices.ConferenceState == QJCHatState::Leave; }));

    TestEngine::speakerCode = 2;   // nor a speaker
    Raise(Event::QJCHAT_OPEN_VOIP);
    ASSERT_TRUE(Until([&] { return voices.IsInConference(); }));
    EXPECT_EQ(hint, "VoipSDK.NoSpeaker");
    Raise(Event::QJCHAT_CLOSE_VOIP);
    ASSERT_TRUE(Until([&] { return voices.ConferenceState == QJCHatState::Leave; }));

    // Without a speaker, too, the others hear the player again after a lost connection.
    TestEngine::micCode = 0;
    Raise(Event::QJCHAT_OPEN_MICROPHONE);
    ASSERT_TRUE(Until([&] { return voices.IsInConference() && voices.IsMicrophoneOpened; }));
    Done();
    VoicedChatArgs other{"r5", 8};
    Raise(Event::QJCHAT_RECONNECT_VOIP_CONFERENCE, other);
    // There is no wait before this check: both requests go out while the event is handled, without
    // waiting for the answer to the quit.
    EXPECT_EQ(Done(), "quit r4, join r5, ");
    Raise(Event::QJCHAT_CLOSE_VOIP);
    ASSERT_TRUE(Until([&] { return voices.ConferenceState == QJCHatState::Leave; }));
    TestEngine::speakerCode = 0;

    EnterRoom("r2");
    TestEngine::joinCode = 5;   // a timeout
    Raise(Event::QJCHAT_OPEN_VOIP);
    ASSERT_TRUE(Until([&] { return voices.ConferenceState == QJCHatState::FAIL; }));
    EXPECT_EQ(hint, "VoipSDK.InitFail");
}

TEST_F(VoiceRoomsThreadsTest, WhoIsMutedStaysSoInThatRoomAfterARestart) {
    QJChatManager& voices = QJChatManager::Instance();
    VoiceEngine::Create = [] { return std::make_unique<TestEngine>(); };
    Start();
    Login();
    EnterRoom("r1");
    for (const char* const uid : {"bob", "cleo"}) {
        OperateMuteArgs player{uid, true};
        Raise(Event::QJCHAT_VOIP_MUTE_USER, player);
    }
    for (const bool isSameRoom : {true, false}) {
        // Clear empties the list in memory, so names found after reconnecting were read back from
        // the device. They belong to one room: r1 gets both back, r2 none.
        voices.Clear();   // a client that starts knows nothing
        VoicedChatArgs room{isSameRoom ? "r1" : "r2", 7};
        Raise(Event::QJCHAT_RECONNECT_VOIP_CONFERENCE, room);
        EXPECT_EQ(voices.Muted().size(), isSameRoom ? 2u : 0u);
        EXPECT_EQ(voices.IsMuteUser("bob"), isSameRoom);
    }
}

// The notice about it may wait for an answer all night.
TEST_F(VoiceRoomsThreadsTest, WhoeverIsKickedIsNoLongerHeard) {
    const QJChatManager& voices = QJChatManager::Instance();
    Start();
    VoiceEngine::Create = [] { return std::make_unique<TestEngine>(); };
    Login();
    // Each way of being kicked has to close the microphone by itself. The second round enters the
    // room without another login, so the first must leave the engine usable.
    for (const bool byPlatform : {false, true}) {
        EnterRoom("r1");
        Raise(Event::QJCHAT_OPEN_MICROPHONE);
        ASSERT_TRUE(Until([&] { return voices.IsInConference() && voices.IsMicrophoneOpened; }));
        Done();
        if (byPlatform)
            Raise(NormalEvent::SDK_LOGIN_STATE_CHANGE_CALLBACK, std::string("-2"));   // the login has expired
        else
            server.Do([](DevServer::World& world) {
                for (DevServer::Connection* const connection : world.connections)
                    connection->Kick("duplicate");
            });
        EXPECT_TRUE(Until([&] { return !voices.IsMicrophoneOpened; }));
        EXPECT_EQ(Done(), "silent, deaf, quit r1, ");
    }
}

// With the small server. Test machines have no speaker, so nothing is opened, but the player is in the room.
TEST_F(VoiceRoomsThreadsTest, PlayersJoinAndLeaveWithTheirRoom) {
    const QJChatManager& voices = QJChatManager::Instance();
    VoiceEngine::Create = [] { return std::make_unique<RoomVoices>(); };
    DefineConfigMgr::SupportVoip = true;
    Start();
    ASSERT_TRUE(voices.IsInited);
    server.Do([](DevServer::World& world) {
        world.rooms.Open({.type = MobaRoom::RoomType::Match5V5, .master = world.accounts.RoleOf("ann")});
    });
    // The name of the conference comes from the lobby once the room is open, so EnterRoom isn't
    // needed here.
    ASSERT_TRUE(Until([&] { return !voices.ConferenceID.empty(); }));
    Raise(Event::QJCHAT_OPEN_VOIP);
    ASSERT_TRUE(Until([&] { return voices.IsInConference(); }));
    Raise(Event::QJCHAT_CLOSE_VOIP);
    Raise(Event::QJCHAT_OPEN_VOIP);   // before the answer to leaving
    // Leave has to be seen first. Otherwise the next wait could be satisfied by the old stay,
    // before the second join.
    ASSERT_TRUE(Until([&] { return voices.ConferenceState == QJCHatState::Leave; }));
    ASSERT_TRUE(Until([&] { return voices.IsInConference(); }));
    server.Do([](DevServer::World& world) {
        const DevServer::Role ann = world.accounts.RoleOf("ann");
        world.rooms.Leave(*world.rooms.TeamRoomOf(ann), ann);
    });
    EXPECT_TRUE(Until([&] { return voices.ConferenceState == QJCHatState::Leave; }));
}

TEST_F(VoiceRoomsThreadsTest, NobodyIsHeardWithTheMicrophoneOffOrInARoomThatWasNotJoined) {
    const QJChatManager& voices = QJChatManager::Instance();
    VoiceEngine::Create = [] { return std::make_unique<ToneEngine>(); };
    DefineConfigMgr::SupportVoip = true;
    Start();
    server.Do([](DevServer::World& world) {
        world.rooms.Open({.type = MobaRoom::RoomType::Match5V5, .master = world.accounts.RoleOf("ann")});
    });
    ASSERT_TRUE(Until([&] { return !voices.ConferenceID.empty(); }));
    // A second member with an engine of its own, which the test polls itself. Its callbacks do
    // nothing, since only the sound matters.
    RoomVoices bob;
    bob.OnJoined = bob.OnQuit = [](int, const std::string&, int) {};
    bob.OnMembers = [] {};
    server.Do([&](DevServer::World& world) {
        // The server has to know bob's key and his place in the room before he joins. The key
        // given here has to match the one in Init.
        world.voices.Admit("bob", "key");
        world.voices.SetMember("bob", voices.ConferenceID, true);
        bob.Init("app", "key", "bob", world.voices.Url());
    });
    bob.JoinTeamRoom(voices.ConferenceID, 9000);
    // Takes one block of sound. The tone peaks at 9000, so a limit of 3000 still recognises it if
    // it arrives weaker. A single call may come too early, hence Until.
    const auto isHeard = [&] {
        std::int16_t samples[320];
        bob.Poll();
        bob.Play(samples);
        return std::ranges::max(samples) > 3000;
    };
    // One quiet block could be a mere gap, so 50 in a row are required.
    const auto isSilent = [&] {
        for (int i = 0; i < 50; ++i, Wait(1))
            if (isHeard()) return false;
        return true;
    };
    const auto left = [&] { return voices.ConferenceState == QJCHatState::Leave; };
    Raise(Event::QJCHAT_OPEN_MICROPHONE);
    EXPECT_TRUE(Until(isHeard));
    Raise(Event::QJCHAT_CLOSE_VOIP);
    ASSERT_TRUE(Until(left));
    // Sound that was under way when the room was left may still arrive, so this waits for the
    // first quiet block.
    ASSERT_TRUE(Until([&] { return !isHeard(); }));

    ToneEngine::isLineSlow = true;
    const auto hasFailed = [&] { return hint == "VoipSDK.InitFail"; };
    for (int i = 0; i < 10 && !hasFailed(); ++i) {   // on a busy machine, the answer may still come in time
        // Closing first ends a join that succeeded in the round before, so that each round makes a
        // new attempt.
        Raise(Event::QJCHAT_CLOSE_VOIP);
        Raise(Event::QJCHAT_OPEN_MICROPHONE);
        ASSERT_TRUE(Until([&] { return voices.IsInConference() || hasFailed(); }));
    }
    ASSERT_TRUE(hasFailed());
    EXPECT_FALSE(voices.IsMicrophoneOpened || voices.IsVoipOpened);
    ASSERT_TRUE(Until(left));
    EXPECT_TRUE(isSilent());
    ToneEngine::isLineSlow = false;

    Raise(Event::QJCHAT_OPEN_MICROPHONE);
    Raise(Event::QJCHAT_CLOSE_MICROPHONE);   // before the room is joined
    // Closing the microphone doesn't cancel the join: the player still enters the room, but sends
    // no sound.
    ASSERT_TRUE(Until([&] { return voices.IsInConference(); }));
    EXPECT_TRUE(isSilent());
    Raise(Event::QJCHAT_OPEN_MICROPHONE);
    EXPECT_TRUE(Until(isHeard));
}

// Create is left unset, so the login finds no engine to start. The hint is expected right after
// the event, since there is no answer to wait for.
TEST_F(VoiceRoomsThreadsTest, AMissingVoiceEngineIsReported) {
    Start();
    Login();
    EnterRoom("r1");
    Raise(Event::QJCHAT_OPEN_VOIP);
    EXPECT_EQ(hint, "VoipSDK.InitFail");
    EXPECT_FALSE(QJChatManager::Instance().IsVoipOpened);
}
}   // namespace
