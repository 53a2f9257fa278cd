/*
 * Runs voice clients against a relay on the loopback address and checks who hears whom. The
 * fixture holds one relay and three clients, the third of which presents a wrong key. Clients
 * report their results from within Poll(), so a test starts an action and then keeps polling, up
 * to a time limit, until the effect shows in a log, a member list or a played tone. The last test
 * uses no RoomVoices: it sends the relay's messages itself, with one sender behind a line of
 * varying delay.
 */
#include "native/lossy_line.h"
#include "native/reliable_udp.h"
#include "native/voice/room_voices.h"
#include "native/voice/voice_protocol.h"
#include "native/voice/voice_relay.h"
#include <cmath>
#include <gtest/gtest.h>
#include <numbers>
#include <thread>

namespace {
constexpr int frame = 320;

// A client that logs its results as text. The relay admits the name with "key of " and the name,
// while the client presents the key passed in, so a test can make the two differ.
struct Person {
    Person(VoiceRelay& relay, const std::string& name, const std::string& key) {
        relay.Admit(name, "key of " + name);
        voices.OnJoined = [this](int code, const std::string& room, int) {
            log += "in " + room + " " + std::to_string(code) + ". ";
        };
        voices.OnQuit = [this](int code, const std::string& room, int) {
            log += "out of " + room + " " + std::to_string(code) + ". ";
        };
        EXPECT_EQ(voices.Init("app", key, name, relay.Url()), 0);
    }

    // The volume of what this person hears.
    int Hears() {
        std::int16_t samples[frame];
        voices.Play(samples);
        return *std::ranges::max_element(samples);
    }

    RoomVoices voices;
    std::string log;
};
}   // namespace

struct RoomVoicesThreadsTest : testing::Test {
    // Gives up after 2000 rounds of at least 5 ms, about 10 seconds. A condition that ends the
    // loop early is evaluated once more for the result, so one with side effects, like hearsAnn,
    // has to succeed twice in a row.
    template <class Condition> bool Until(const Condition& condition) {
        for (int i = 0; i < 2000 && !condition(); ++i) {
            for (Person* const person : {&ann, &bob, &eve}) person->voices.Poll();
            std::this_thread::sleep_for(std::chrono::milliseconds(5));
        }
        return condition();
    }

    // Records one frame, 20 ms at 16000 samples per second. The time runs on between calls because
    // a frame holds 440 * 320 / 16000 = 8.8 periods: starting each frame at zero would make the
    // tone jump at every seam.
    void Speak(Person& person) {
        std::int16_t tone[frame];
        for (int i = 0; i < frame; ++i, ++time)
            tone[i] = std::int16_t(9000 * std::sin(2 * std::numbers::pi * 440 * time / 16000));
        person.voices.Record(tone);
    }

    int time = 0;
    // Declared before the clients, since they take its address when they are constructed, and so
    // that it outlives them.
    VoiceRelay relay{"127.0.0.1"};
    Person ann{relay, "ann", "key of ann"}, bob{relay, "bob", "key of bob"}, eve{relay, "eve", "key of ann"};
};

TEST_F(RoomVoicesThreadsTest, AreHeardByThoseInTheRoom) {
    for (const char* name : {"ann", "bob", "eve"}) relay.SetMember(name, "r", true);
    // Zero only means that the attempt has begun. Eve gets it too, and learns of the refusal
    // through OnJoined.
    for (Person* const person : {&ann, &bob, &eve}) EXPECT_EQ(person->voices.JoinTeamRoom("r", 9000), 0);
    ASSERT_TRUE(Until([&] { return !ann.log.empty() && !bob.log.empty() && !eve.log.empty(); }));
    EXPECT_EQ(ann.log + bob.log, "in r 0. in r 0. ");
    EXPECT_EQ(eve.log, "in r 5. ");   // she used another player's key, and isn't admitted
    ASSERT_TRUE(Until([&] { return bob.voices.Members("r").size() == 2; }));

    // The tone's peak is 9000; a third of it is enough, as Opus doesn't reproduce samples exactly.
    const auto hearsAnn = [&](Person& person) {
        Speak(ann);
        return person.Hears() > 3000;
    };
    EXPECT_TRUE(Until([&] { return hearsAnn(bob); }));
    // The relay doesn't send a sound back to its speaker, and Eve is in no room.
    EXPECT_EQ(ann.Hears() + eve.Hears(), 0);

    const auto members = bob.voices.Members("r");
    const auto whoIsAnn = std::ranges::find(members, "ann", &VoiceEngine::Member::openId);
    EXPECT_EQ(bob.voices.ForbidMemberVoice(whoIsAnn->id, true, "r"), 0);
    EXPECT_NE(bob.voices.ForbidMemberVoice(-1, true, "r"), 0);
    // The first check follows directly, so sounds of Ann that came before the ban mustn't be
    // played either.
    for (int i = 0; i < 20; ++i) EXPECT_FALSE(hearsAnn(bob));
    EXPECT_EQ(bob.voices.ForbidMemberVoice(whoIsAnn->id, false, "r"), 0);
    EXPECT_TRUE(Until([&] { return hearsAnn(bob); }));

    EXPECT_EQ(ann.voices.QuitRoom("r", 9000), 0);
    EXPECT_TRUE(Until([&] { return ann.log.ends_with("out of r 0. "); }));
    EXPECT_TRUE(Until([&] { return bob.voices.Members("r").size() == 1; }));
}

TEST_F(RoomVoicesThreadsTest, ANewConnectionReplacesTheOldOne) {
    for (const char* name : {"ann", "bob"}) relay.SetMember(name, "r", true);
    for (Person* const person : {&ann, &bob}) person->voices.JoinTeamRoom("r", 9000);
    ASSERT_TRUE(Until([&] { return bob.voices.Members("r").size() == 2; }));
    const auto members = bob.voices.Members("r");
    // The id is the number that the relay gave to Ann's connection, not to her name, so a second
    // connection has another one.
    const int first = std::ranges::find(members, "ann", &VoiceEngine::Member::openId)->id;
    Person again(relay, "ann", "key of ann");
    again.voices.JoinTeamRoom("r", 9000);
    // The size alone would prove nothing, as it is 2 before and after; the old number must be gone
    // as well.
    const auto replaced = [&] {
        const auto members = bob.voices.Members("r");
        return members.size() == 2 && std::ranges::count(members, first, &VoiceEngine::Member::id) == 0;
    };
    // Until() can't be used here: it would poll the first client and not the new one.
    for (int i = 0; i < 2000 && !replaced(); ++i) {   // Ann's first client no longer responds
        for (Person* const person : {&again, &bob}) person->voices.Poll();
        std::this_thread::sleep_for(std::chrono::milliseconds(5));
    }
    EXPECT_TRUE(replaced());
}

TEST_F(RoomVoicesThreadsTest, ExcludeRemovedMembers) {
    for (const char* name : {"ann", "bob"}) relay.SetMember(name, "r", true);
    for (Person* const person : {&ann, &bob}) person->voices.JoinTeamRoom("r", 9000);
    ASSERT_TRUE(Until([&] { return ann.voices.Members("r").size() == 2; }));
    relay.SetMember("bob", "r", false);   // Bob is removed, but still knows the name
    EXPECT_TRUE(Until([&] { return ann.voices.Members("r").size() == 1; }));
    // Removes the earlier "in r 0. ", so that the log can be compared as a whole.
    bob.log.clear();
    bob.voices.JoinTeamRoom("r", 9000);
    EXPECT_TRUE(Until([&] { return bob.log == "in r 5. "; }));
    for (int i = 0; i < 20; ++i) {
        Speak(ann);
        EXPECT_EQ(bob.Hears(), 0);
    }
}

// The line's delay varies, but it loses nothing.
TEST(VoicesThreads, HaveNoGapsDespiteJitter) {
    using namespace Voice;
    VoiceRelay relay("127.0.0.1");
    const int port = std::atoi(relay.Url().c_str() + relay.Url().rfind(':') + 1);
    LossyLine line(port, {0, 0, 10, 100});
    // Atomic because this test only sleeps while the handlers count. They are declared before the
    // connections, whose handlers refer to them.
    std::atomic<int> joined = 0, heard = 0;
    ReliableUdp ann, bob;
    const auto join = [&](ReliableUdp& udp, int serverPort, const std::string& name) {
        relay.Admit(name, "key");
        relay.SetMember(name, "r", true);
        // Copies the name, since this runs after join() has returned. Hello must arrive before
        // Join, or the relay would refuse the room, hence the ordered delivery.
        const auto greet = [&udp, name] {
            udp.Send(Writer(Kind::Hello) << std::string("app") << std::string("key") << name,
                     PacketReliability::RELIABLE_ORDERED);
            udp.Send(Writer(Kind::Join) << std::string("r"), PacketReliability::RELIABLE_ORDERED);
        };
        const auto hear = [&](std::string_view bytes) {
            joined += Reader(bytes).kind == Kind::Join;
            heard += Reader(bytes).kind == Kind::Sound;
        };
        const auto lose = [] { ADD_FAILURE(); };
        udp.Connect("127.0.0.1", serverPort,
                    {.onConnect = greet, .onConnectFail = lose, .onDisconnect = lose, .onRead = hear});
    };
    join(ann, line.Port(), "ann");
    join(bob, port, "bob");
    const auto wait = [](int milliseconds) {
        std::this_thread::sleep_for(std::chrono::milliseconds(milliseconds));
    };
    for (int i = 0; i < 5000 && joined < 2; ++i) wait(1);
    constexpr int sounds = 400;
    // The relay's limiter counts 15 ms per message, so 400 sounds make 6000 ms but take at least
    // 4000 ms to send. That is about 2000 ms ahead, within the 3000 that it allows.
    for (int i = 1; i <= sounds; ++i) {
        ann.Send((Writer(Kind::Sound) << i).Append("a sound"), PacketReliability::UNRELIABLE_SEQUENCED);
        wait(10);
    }
    for (int i = 0; i < 1000 && heard < sounds; ++i) wait(1);
    EXPECT_EQ(heard, sounds);
}
