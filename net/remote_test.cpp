/*
 * Tests connections from the client's calls down to the bytes on the wire, with the fixture's
 * `peer` in the role of the server. A test scripts the peer's answers, or drops, silences or
 * refuses connections, and then checks the log of windows and messages as well as the requests
 * that the peer received. Packages arrive between frames, so tests poll with Until instead of
 * expecting results at once. Reading the log with Windows or Taken empties it, which is why tests
 * that wait for several entries add up what each poll returns. Timeouts are reached by passing
 * game time to Frame or Update, or by moving FakeTime.
 */
#include "base/test_listener.h"
#include "net/ask_lobby.h"
#include "net/events.h"
#include "net/lobby_heart_beat.h"
#include "net/lobby_requests.h"
#include "net/net_test.h"
#include "net/recovery/events.h"
#include "net/recovery/reconnect_policies.h"
#include "net/transport/tcp_listener.h"
#include "net/transport/transporter_tcp.h"
#include "protocol/messages/battle_teams.h"
#include "protocol/messages/chat.h"
#include "protocol/messages/connection.h"
#include "protocol/messages/goods.h"
#include "protocol/messages/heroes.h"
#include "protocol/messages/login.h"
#include "protocol/messages/lotteries.h"
#include "protocol/messages/nameplate_types.h"
#include "protocol/messages/nameplates.h"
#include "protocol/messages/room_requests.h"
#include "protocol/messages/server_config.h"

namespace {
using namespace GameMsg;
namespace Id = ELobbyMsgProto;
constexpr auto LOGIN = RemoteType::LOGIN, LOBBY = RemoteType::LOBBY;

// Adds nothing to the fixture; it gives these tests a suite name of their own.
class RemoteThreads : public Net {};

TEST_F(RemoteThreads, ShakesHandsAndExchangesMessages) {
    peer.Answer(Id::QueuePosition, R"({"code":0,"order":3,"rate":0.5})");
    // Before the connection exists a request is refused, not kept for later: the peer's list at
    // the end doesn't contain it.
    EXPECT_FALSE(net.SendToServerLoginProtocol(QueuePositionRequest()));
    Connect(LOGIN);
    ASSERT_TRUE(Until([&] { return Ready(LOGIN); }));
    EXPECT_EQ(Windows(), "ready3 ");
    EXPECT_TRUE(net.SendToServerLoginProtocol(QueuePositionRequest()));
    // The id and the message have to belong together, and the id has to be known on this
    // connection. A refused pair returns false and never reaches the peer.
    EXPECT_FALSE(net.SendToServerLoginProtocol(Id::QueuePosition, PushEnQueueTurn())) << "another message";
    EXPECT_FALSE(net.SendToServerLoginProtocol(1, QueuePositionRequest())) << "not on this connection";
    peer.Push(Id::PushEnQueueTurn, R"({"token":7})");
    std::string log;
    // The answer and the push may come in either order, so the test waits for the total length:
    // "position3 " has 10 characters and "turn7 " has 6, which makes 16.
    EXPECT_TRUE(Until([&] { return (log += Windows()).size() == 16; })) << log;
    EXPECT_THAT(log, testing::HasSubstr("position3 "));
    EXPECT_THAT(log, testing::HasSubstr("turn7 "));
    EXPECT_THAT(peer.Requests(), testing::ElementsAre("2651 {}"));
}

// Sends the same kind of packages in pieces of various sizes. Three packages are joined into one
// run of bytes, so a piece may end within a package, and a package may begin in the middle of a
// piece.
TEST_F(RemoteThreads, ReadsPackagesHoweverTheyAreSplit) {
    Connect(LOGIN);
    ASSERT_TRUE(Until([&] { return Ready(LOGIN); }));
    // Drops what the connect itself has logged, so that the comparison below sees the pushes
    // alone.
    Taken();
    std::string expected;
    // Counts on across the chunk sizes, from 1 to 18, so a package that is lost, doubled or out of
    // order shows up in the text.
    int token = 0;
    for (const std::size_t chunk : {1, 2, 3, 5, 7, 0}) {
        peer.SetChunkSize(chunk);
        std::string bytes;
        for (int i = 0; i < 3; ++i) {
            // The doubled braces stand for single ones in the format string: the first body is
            // {"token":1}.
            bytes += ServerProtocol::PackPush(Id::PushEnQueueTurn, Format(R"({{"token":{0}}})", ++token));
            expected += "turn" + std::to_string(token) + ' ';
        }
        peer.SendBytes(bytes);
    }
    std::string log;
    // Waits for the length and compares afterwards, so that a wrong text is printed in full. The
    // 18 entries have 9 * 6 + 9 * 7 = 117 characters.
    EXPECT_TRUE(Until([&] { return (log += Taken()).size() >= expected.size(); }));
    EXPECT_EQ(log, expected);
}

// Sends bodies that are empty, aren't JSON, or lack a field or have one of the wrong type, then an
// unknown package type and a second handshake. Each has to be dropped by itself: the valid push at
// the end must still arrive on the same connection.
TEST_F(RemoteThreads, InvalidMessagesDontAffectOthers) {
    Connect(LOGIN);
    ASSERT_TRUE(Until([&] { return Ready(LOGIN); }));
    Taken();
    for (const std::string& body :
         {std::string(), std::string("\x07\x2D\x51") + "not json", std::string("\x07\x2D\x51{}"),
          std::string("\x07\x2D\x51") + R"({"token":"secret-1234"})", std::string("\x04\xFF\xFF\xFF\xFF\xFF"),
          std::string("\x07\x27\x19") + R"({"packages":7})", std::string("\x07\x27\x19") + "{}"})
        peer.Send(PackageType::PKG_DATA, body);
    peer.Send(PackageType(9), "what");
    peer.Send(PackageType::PKG_HANDSHAKE, "{}");
    peer.Push(Id::PushEnQueueTurn, R"({"token":1})");
    EXPECT_TRUE(Until([&] { return Windows() == "turn1 "; }));
    EXPECT_TRUE(Logged("token: Required by proto specification."));
    EXPECT_TRUE(Logged("a package of unknown type 9"));
    // The log names the field that is wrong but must not repeat the contents of the message.
    EXPECT_FALSE(Logged("secret-1234"));
    EXPECT_TRUE(net.IsConnect(LOGIN, true));
}

// The peer pushes a message and hangs up right away. The message has to be handled before the loss
// is reported, or the last words of a server would be lost.
TEST_F(RemoteThreads, FinalMessagesArriveBeforeTheDisconnect) {
    std::string order;   // messages and lost connections, in order
    const TestListener onChange = [](const ReconnectRemoteArgs& change) {
        // Relies on the order of the enum, in which the states after a loss come behind Connected.
        // The entry goes into the same log as the messages, so a single string shows which came
        // first.
        if (change.status->Status > ConnectStatus::Connected) Say("end");
    };
    GameEventManager::Instance().AddEventListener(LevelEventDefine::ELE_RECONNECT_REMOTE_EVENT, onChange);
    // The order depends on how the network and the frames happen to interleave, so one round could
    // succeed by luck.
    for (int i = 0; i < 30; ++i) {
        Connect(LOGIN);
        ASSERT_TRUE(Until([&] { return Ready(LOGIN); }));
        Taken();
        peer.Push(Id::PushEnQueueTurn, R"({"token":1})");
        peer.Drop();
        order.clear();
        EXPECT_TRUE(Until([&] { return (order += Windows()).ends_with("end "); }));
        EXPECT_EQ(order, "turn1 end ");
        // The next round then begins with a new remote, not with one that has lost its connection.
        net.DisposeRemote(LOGIN);
    }
}

TEST_F(RemoteThreads, BatchesAreSplitIntoMessages) {
    Connect(LOGIN);
    ASSERT_TRUE(Until([&] { return Ready(LOGIN); }));
    Taken();
    // Route 10009 carries a batch. Its first and last entries show that `data` may be an object or
    // a text that contains JSON. The unknown route 5 and the batch within the batch yield nothing,
    // and they must not stop the entries behind them.
    peer.Push(10009, R"({"packages":[{"route":11601,"data":{"token":1}},{"route":5,"data":{}},)"
                     R"({"route":10009,"data":{"packages":[]}},{"route":11601,"data":"{\"token\":2}"}]})");
    std::string log;
    EXPECT_TRUE(Until([&] { return (log += Taken()) == "turn1 turn2 "; })) << log;
}

TEST_F(RemoteThreads, GroupsTravelAsOneRequest) {
    ASSERT_TRUE(ConnectLobby());
    const Ref<Remote> lobby = net.GetRemote(LOBBY);
    // From here until the end of the group, messages are collected. They then leave as one
    // request, in which each keeps its own route and has its body as text.
    net.BeginLobbyProtocolGroup();
    EXPECT_TRUE(lobby->SendMessage(HeartBeat(), PackageType::PKG_DATA, true));
    // Accepted although the first hasn't been answered. Outside a group, a second request that
    // awaits its answer would be refused.
    EXPECT_TRUE(lobby->SendMessage(HeartBeat(), PackageType::PKG_DATA, true));
    net.EndLobbyProtocolGroup(true);
    // The group as a whole now awaits one answer, so it blocks further requests like a single one.
    EXPECT_FALSE(lobby->IsCanSend());
    EXPECT_TRUE(Until([&] { return !peer.Requests().empty(); }));
    EXPECT_THAT(peer.Requests(),
                testing::ElementsAre(
                    R"(10008 {"loadRoutes":[{"route":10004,"msg":"{}"},{"route":10004,"msg":"{}"}]})"));
}

// Follows one request through its wait: a second is refused, a loading panel appears, and after
// the timeout the player may ask again.
TEST_F(RemoteThreads, OnlyOneRequestAtATimeAwaitsAnAnswer) {
    Connect(LOGIN);
    ASSERT_TRUE(Until([&] { return Ready(LOGIN); }));
    Taken();
    const auto ask = [&] {
        return net.SendToServerLoginProtocol(QueuePositionRequest(), PackageType::PKG_DATA, true);
    };
    EXPECT_TRUE(ask());
    EXPECT_FALSE(ask());
    EXPECT_TRUE(Logged("Can't send request 2651: still waiting for the response to 2651"));
    // After 1.4 seconds no panel is shown yet, so quick answers don't make it flicker. After 1.7
    // seconds it is there, and by 4.2 seconds the request has timed out.
    for (int i = 0; i < 14; ++i) Frame(0.1f);
    EXPECT_EQ(Taken(), "");
    for (int i = 0; i < 3; ++i) Frame(0.1f);
    EXPECT_EQ(Taken(), "+LoadingPanel ");
    for (int i = 0; i < 25; ++i) Frame(0.1f);
    EXPECT_EQ(Taken(), "+LoadingPanel -LoadingPanel Request.TimeOut ");
    // Scripts the peer's reply to later requests. An answer with another code than 0 ends the wait
    // as well.
    peer.Answer(Id::QueuePosition, R"({"code":1})");
    EXPECT_TRUE(ask());
    EXPECT_TRUE(Until([&] { return net.GetRemote(LOGIN)->IsCanSend(); }));
}

// AskLobby awaits the answer and is refused while another request does so; TellLobby doesn't wait
// and gets through meanwhile. Both fail without a connection.
TEST_F(RemoteThreads, AskLobbyAndTellLobbySendRequests) {
    EXPECT_FALSE(TellLobby(QueryNameplateDetailRequest()));   // not connected yet
    ASSERT_TRUE(ConnectLobby());
    using Request = HandlePhotoWallRequest;
    // The inner parentheses are needed because the macro would otherwise split its argument at the
    // comma between the template arguments. The members named there are filled with the values in
    // the same order.
    EXPECT_TRUE((AskLobby<&Request::Type, &Request::DelPos>(PhotoWallAction::Remove, {1, 3})));
    EXPECT_FALSE(AskLobby(QueryNameplateDetailRequest()));   // one at a time
    EXPECT_TRUE(TellLobby(QueryNameplateDetailRequest()));
    EXPECT_TRUE(TellLobby(Id::LadderCreateRoom, CreateRoomRequest()));
    // Five calls, of which two were refused: the one before the connect and the second AskLobby.
    ASSERT_TRUE(Until([&] { return peer.Requests().size() == 3; }));
    EXPECT_THAT(peer.Requests(),
                testing::ElementsAre(testing::AllOf(testing::HasSubstr(R"("type":2)"),
                                                    testing::HasSubstr(R"("delPos":[1,3])")),
                                     testing::StartsWith(std::to_string(Id::QueryNamePlateDetail)),
                                     testing::StartsWith(std::to_string(Id::LadderCreateRoom))));
}

TEST_F(RemoteThreads, RequestsTakeTurns) {
    ASSERT_TRUE(ConnectLobby());
    peer.Answer(Id::HandlePhotoWall, "{}");
    const auto turn = [](int type) { AskLobbyInTurn<&HandlePhotoWallRequest::Type>(PhotoWallAction(type)); };
    // Two taps count once, and if players change their mind the last request counts.
    for (const int type : {1, 1, 2, 2, 1}) turn(type);
    EXPECT_FALSE(AskLobby(QueryNameplateDetailRequest()));
    const Ref<Remote> lobby = net.GetRemote(LOBBY);
    // True once the whole queue has been answered, not after the first answer, so the peer has all
    // three requests by then.
    EXPECT_TRUE(Until([&] { return lobby->IsCanSend(); }));
    EXPECT_THAT(peer.Requests(),
                testing::ElementsAre(testing::HasSubstr(R"("type":1)"), testing::HasSubstr(R"("type":2)"),
                                     testing::HasSubstr(R"("type":1)")));
    // No frame runs before the connection is disabled, so 3 can't have been answered yet and 4 is
    // still waiting for its turn.
    turn(3);
    turn(4);
    lobby->OnDisable();
    EXPECT_TRUE(lobby->IsCanSend()) << "what waits is forgotten with the connection";
}

// The connection hangs, and the player goes on meanwhile.
TEST_F(RemoteThreads, PendingRequestsArentSentTwice) {
    using Request = HandlePhotoWallRequest;
    static constexpr Receiver receivers[] = {
        Receive<HandlePhotoWallResponse>().Call<[](HandlePhotoWallResponse&) {
            // Finds the request to which the current answer belongs, or null if there is none. The
            // entry in the log thus tells whether an answer was matched with the right request.
            const auto request = AnsweredRequest<Request>();
            Say(request ? "of" + std::to_string(int(request->Type)) : "unasked");
        }>()};
    Receivers::Add(receivers);
    ASSERT_TRUE(ConnectLobby());
    const Ref<Remote> lobby = net.GetRemote(LOBBY);
    const auto ask = [](int type) { return AskLobby<&Request::Type>(PhotoWallAction(type)); };
    // 42 frames of 0.1 seconds are 4.2 seconds, enough for a request to time out. The player can
    // then ask again, though the peer may still answer the old request.
    const auto giveUp = [&] {
        for (int i = 0; i < 42; ++i) Frame(0.1f);
        EXPECT_TRUE(lobby->IsCanSend());
    };
    const auto answer = [&](std::uint8_t request) {   // requests are numbered in the order sent
        peer.SendBytes(ServerProtocol::PackAnswer(request, R"({"code":0})"));
    };
    const auto count = [&] { return peer.Requests().size(); };
    EXPECT_TRUE(ask(1));
    giveUp();
    // Succeeds without sending anything, because request 1 is still open and asks for the same. To
    // the caller it looks like a new request.
    EXPECT_TRUE(ask(1));
    EXPECT_FALSE(lobby->IsCanSend()) << "the player sees that it is on its way";
    giveUp();
    EXPECT_TRUE(AskLobby(QueryNameplateDetailRequest()));
    // Has to wait behind the query, which is request 2. It isn't sent either: the count is still 2
    // when both answers have been handled.
    AskLobbyInTurn<&Request::Type>(PhotoWallAction::Add);
    Taken();
    // Comes long after the timeout and is nevertheless matched with its request.
    answer(1);
    EXPECT_TRUE(Until([&] { return Windows() == "of1 "; }));
    answer(2);
    ASSERT_TRUE(Until([&] { return lobby->IsCanSend(); }));
    EXPECT_EQ(count(), 2u);

    // Once answered, the same request is a new one; and if players change their mind the last request counts.
    for (const int type : {1, 2, 1}) {
        // The middle request is told, not asked, and still comes between the other two, so the
        // second 1 isn't taken for a repetition of the first.
        EXPECT_TRUE(type == 2 ? TellLobby<&Request::Type>(PhotoWallAction(type)) : ask(type));
        giveUp();
    }
    for (const char* const text : {"yes", "yes"}) {
        EXPECT_TRUE(AskLobby<&LegionChatRequest::Content>(text));
        giveUp();
    }
    for (int times = 0; times < 3; ++times) {   // questions are sent again
        EXPECT_TRUE(AskLobby(QueryNameplateDetailRequest()));
        // The same question again while the first is awaited; the lobby must still be free after
        // the usual time.
        AskLobbyInTurn(QueryNameplateDetailRequest());
        giveUp();
    }
    using enum RuneMasterBuyType;
    for (const auto draw :
         {GoldOne, GoldTen, GoldOne}) {   // another purchase in between doesn't repeat the first
        // Unlike the photo wall's requests above, the third call succeeds without a second GoldOne
        // being sent, so an unanswered purchase can't be paid for twice.
        EXPECT_TRUE((AskLobby<&StoreRuneLotteryRequest::Type>(draw)));
        giveUp();
    }
    for (const int id : {Id::SingleLadderRoll, Id::SingleLadderSelectHero, Id::SingleLadderRoll}) {
        EXPECT_TRUE(id == Id::SingleLadderRoll ? AskLobby(id, RoomRollRequest())
                                               : AskLobby(id, SelectHeroRequset()));
        giveUp();
    }
    for (int times = 0; times < 3; ++times) {   // a room is opened once, however often the player asks
        EXPECT_TRUE(AskLobby(Id::LadderCreateRoom, CreateRoomRequest()));
        giveUp();
    }
    for (const bool open : {true, false, true}) {   // also if the opposite is a different message
        EXPECT_TRUE(open ? AskLobby(OpenBattleVoiceRequest()) : AskLobby(CloseBattleVoiceRequest()));
        giveUp();
    }
    EXPECT_TRUE(Until([&] { return count() == 20; })) << count();
    AskLobbyInTurn<&LegionChatRequest::Content>("waits");
    lobby->OnDisable();
    // Of the 20 requests sent, the first two were answered, which leaves 18. The one asked just
    // before the connection ended makes 19.
    EXPECT_EQ(LostRequests().size(), 19u);
}

// A player who taps two cards sees the second one, and each of them once.
TEST_F(RemoteThreads, AnswersToOutdatedQueriesAreDropped) {
    using Request = QueryOtherBattleTeamRequest;
    static constexpr Receiver receivers[] = {
        Receive<QueryOtherBattleTeamResponse>().DropOutdated().Call<[](QueryOtherBattleTeamResponse&) {
            // Logs the team that was asked for, not one from the answer, since all answers here
            // have the same text.
            if (const auto request = AnsweredRequest<Request>()) Say(*request->BattleTeamId);
        }>(),
        Receive<PushModuleList>().Call<[](PushModuleList&) { Say("end"); }>()};
    Receivers::Add(receivers);
    ASSERT_TRUE(ConnectLobby());
    const auto ask = [&](const char* team) {
        EXPECT_TRUE(AskLobby<&Request::BattleTeamId>(team));
        for (int i = 0; i < 42; ++i) Frame(0.1f);   // until no request waits anymore
        Taken();
    };
    // Sends the answers in the given order and then a push that logs "end". Messages are handled
    // in order, so once "end" appears, an answer missing from the log has been dropped and isn't
    // merely late.
    const auto answers = [&](std::initializer_list<int> requests) {
        for (const int request : requests)
            peer.SendBytes(ServerProtocol::PackAnswer(request, R"({"code":0,"isHaveTeam":1})"));
        peer.Push(Id::PushModuleList, R"({"msg":""})");
        std::string log;
        EXPECT_TRUE(Until([&] { return (log += Windows()).ends_with("end "); })) << log;
        return log;
    };
    // Requests 1 and 2 ask for the same team. Both are answered, and one answer is shown.
    for (const char* const team : {"Owls", "Owls"}) ask(team);
    EXPECT_EQ(answers({1, 2}), "Owls end ");
    for (const char* const team : {"Owls", "Cats"}) ask(team);
    // Cats is request 4 and its answer comes first. The answer to 3 is then outdated, though it
    // arrives last.
    EXPECT_EQ(answers({4, 3}), "Cats end ");
    for (const char* const team : {"Owls", "Cats"}) AskLobbyInTurn<&Request::BattleTeamId>(team);
    // Owls is request 5. Cats is already waiting for its turn, so this answer is outdated on
    // arrival, but it still lets Cats go out as request 6.
    EXPECT_EQ(answers({5}), "end ");
    ASSERT_TRUE(Until([&] { return peer.Requests().size() == 6; }));
    EXPECT_EQ(answers({6}), "Cats end ");
    // The team wanted last is also second in the queue, so the answer to request 8 already shows
    // it. Those to 7 and 9 are dropped, and the second Cats adds no entry.
    for (const char* const team : {"Owls", "Cats", "Dogs", "Cats"})
        AskLobbyInTurn<&Request::BattleTeamId>(team);
    EXPECT_EQ(answers({7}), "end ");
    ASSERT_TRUE(Until([&] { return peer.Requests().size() == 8; }));
    EXPECT_EQ(answers({8}), "Cats end ");
    ASSERT_TRUE(Until([&] { return peer.Requests().size() == 9; }));
    EXPECT_EQ(answers({9}), "end ");
}

// Features that repeat lost requests do so once the player is back in the lobby.
TEST_F(RemoteThreads, LostRequestsAreKeptUntilThePlayerIsBack) {
    ASSERT_TRUE(ConnectLobby());
    const auto breaks = [&] {
        // Ready may still be true for the old connection just after the drop, so the helper also
        // waits for the peer to count a new one.
        const int before = peer.Connections();
        peer.Drop();
        return Until([&] { return peer.Connections() > before && Ready(LOBBY); });
    };
    EXPECT_TRUE(AskLobby<&LegionChatRequest::Content>("hello"));
    // Reconnecting alone doesn't clear the lost requests: without OnBack the message is still
    // there, once, after the second break.
    for (const char* const time : {"first", "second"}) {
        ASSERT_TRUE(breaks());
        EXPECT_EQ(LostRequests<LegionChatRequest>().size(), 1u) << time;
    }
    const auto mayHavePaid = [&] {
        LobbyRequests& requests = *net.GetRemote(LOBBY)->Requests();
        // Asked before OnBack, which marks the player's return: what was lost before it is gone
        // after the next break.
        const bool paid = requests.MayHavePaid();
        requests.OnBack();
        return paid;
    };
    // A chat message was lost, and that is no purchase.
    EXPECT_FALSE(mayHavePaid());
    ASSERT_TRUE(breaks());
    EXPECT_TRUE(LostRequests<LegionChatRequest>().empty());
    EXPECT_TRUE(AskLobby<&StoreRuneLotteryRequest::Type>(RuneMasterBuyType::GoldOne));
    // The purchase is lost in the first break. OnBack follows, so the second break no longer
    // reports it.
    for (const bool paid : {true, false}) {
        ASSERT_TRUE(breaks());
        EXPECT_EQ(mayHavePaid(), paid);
    }
    net.DisconnectServer(LOBBY);
    // Without a connection the request can't wait for its turn, so it counts as lost at once.
    AskLobbyInTurn<&LegionChatRequest::Content>("nobody is there");
    EXPECT_EQ(LostRequests<LegionChatRequest>().size(), 1u);
}

// The peer's handshake has a version that differs from the client's. AcceptPublic then disposes of
// all remotes and shows the alert, so afterwards there is no login remote at all.
TEST_F(RemoteThreads, AnotherProtocolEndsTheLogin) {
    peer.SetHandShake(R"({"code":200,"sys":{"heartbeat":0},"user":{"lv":1014}})");
    Connect(LOGIN);
    EXPECT_TRUE(Until([&] { return Windows() == "VersionNotMatch "; }));
    EXPECT_FALSE(net.GetRemote(LOGIN));
}

// After a bad ping, a good one is shown with the next reply, not most of a minute later.
TEST_F(RemoteThreads, ReportsARecoveredPingAtOnce) {
    peer.SetHandShake(R"({"code":200,"sys":{"heartbeat":0},"user":{"lv":1015}})");
    ASSERT_TRUE(ConnectLobby());
    std::vector<int> pings;
    const TestListener onPing = [&](int ping) { pings.push_back(ping); };
    UIEventManager::Instance().AddEventListener(LobbyEvent::REFRESH_PING, onPing);
    FakeTime time;
    LobbyHeartBeat beats(*net.GetRemote(LOBBY));
    // An interval of 1000 seconds, while the updates below add up to 5, so no regular beat falls
    // into the test.
    beats.OnHandShake(1000);
    const auto answered = [&](int delay) {
        // The reply is dated `delay` milliseconds ahead, which yields that ping without any
        // waiting.
        RemoteHeartbeatArgs heartbeat{LOBBY, SystemTime::Steady() + delay};
        Raise(LevelEventDefine::Remote_Hearbeat, heartbeat);
        beats.OnUpdate(1);
    };
    // 9000 is reported as the first ping and 40 as the recovery. 8950 is still bad, and neither 80
    // nor the new 9000 is reported at once, which leaves two reports.
    for (const int delay : {9000, 8950, 40, 80, 9000}) answered(delay);
    ASSERT_EQ(pings.size(), 2u);
    EXPECT_NEAR(pings[0], 9000, 10);
    EXPECT_NEAR(pings[1], 40, 10);
}

TEST_F(RemoteThreads, HeartbeatsKeepTheConnectionAlive) {
    ASSERT_TRUE(ConnectLobby());
    FakeTime time;
    // Moves the clock and the game by the same second. The short real sleep gives the network
    // threads time to work.
    const auto passSecond = [&] {
        time.Pass(1000);
        Frame(1);
        std::this_thread::sleep_for(std::chrono::milliseconds(2));
    };
    const Ref<Remote> lobby = net.GetRemote(LOBBY);
    // Ten minutes by the fake clock. At least 60 beats and a single connection show that the beats
    // went on and no reconnect was needed.
    for (int i = 0; i < 600; ++i) {
        passSecond();
        // The clock stands still until each answer has arrived, however busy this machine is.
        ASSERT_TRUE(Until([&] { return SystemTime::Steady() - lobby->LastPackageAt() <= 10'000; }));
    }
    EXPECT_GE(peer.HeartBeats(), 60);
    EXPECT_EQ(peer.Connections(), 1);
    EXPECT_TRUE(Ready(LOBBY));
    // The peer keeps accepting connections but no longer says anything, so the client can notice
    // the trouble by time alone.
    peer.SetSilent(true);
    int seconds = 0;
    while (!Logged("No response from the server; reconnecting") && ++seconds <= 40) passSecond();
    // If the line never appears in the log, the loop ends with `seconds` at 41 and this check
    // fails instead of the test hanging.
    EXPECT_LE(seconds, 40);
    std::string windows;
    EXPECT_TRUE(Until([&] {
        passSecond();
        return (windows += Windows()).ends_with("Socket.TimeOut ");
    })) << "it took the connection, and said nothing: "
        << windows;
    ASSERT_TRUE(answer);
    // The peer has to speak again before the player's choice to retry, or the new attempt would
    // run into the same silence.
    peer.SetSilent(false);
    answer(true);
    EXPECT_TRUE(Until([&] { return Ready(LOBBY); }));
    EXPECT_GE(peer.Connections(), 3);   // the second one was silent, too
}

TEST_F(RemoteThreads, ReconnectsOnceTheDeviceHasSlept) {
    FakeTime time;
    ASSERT_TRUE(ConnectLobby());
    UserInfoManager::Instance().UserState.SetValue(UIEnum::UserState::Lobby_Main);
    // The peer doesn't drop anything here; the sleep alone makes the client replace its
    // connection.
    time.Sleep(60'000);
    // With the second connection, the client only finds out whether the server can be reached.
    EXPECT_TRUE(Until([&] { return peer.Connections() == 3 && Ready(LOBBY); }));
}

// Otherwise the player would be asked what to do while the WLAN or a VPN comes back.
TEST_F(RemoteThreads, KeepsTheConnectionAfterASleepUntilTheServerAnswers) {
    // A bare listener: connections to it succeed before anyone accepts them, but no handshake
    // follows. That is why the checks here ask for a connection and not for Ready.
    TcpListener server;
    ASSERT_TRUE(server.Open());
    for (const RemoteType type : {LOBBY, LOGIN}) {
        net.ConnectServer("127.0.0.1", server.Port(), type);
        ASSERT_TRUE(Until([&] { return net.IsConnect(type, false); }));
    }
    // Both wait to be accepted, so this machine doesn't answer anybody else.
    FakeTime time;
    // Without a handshake the connection's own heart beat hasn't been started, so the test drives
    // one itself.
    LobbyHeartBeat beats(*net.GetRemote(LOBBY));
    beats.OnHandShake(10);
    time.Sleep(60'000);
    beats.OnUpdate(1);
    for (int i = 0; i < 100; ++i) {   // two seconds
        Frame();
        std::this_thread::sleep_for(std::chrono::milliseconds(20));
    }
    // The attempt to reach the server has had no answer so far, so the old connection must not be
    // given up.
    EXPECT_TRUE(net.IsConnect(LOBBY, false));
    // Accepting both makes room for the client's attempt. Now that the server is known to answer,
    // the old connection is let go.
    const auto lobby = server.Accept(), login = server.Accept();
    EXPECT_TRUE(Until([&] { return !net.IsConnect(LOBBY, false); }));
}

TEST_F(RemoteThreads, ReconnectsToTheLobby) {
    ASSERT_TRUE(ConnectLobby());
    UserInfoManager::Instance().UserState.SetValue(UIEnum::UserState::Lobby_Main);
    peer.Drop();
    EXPECT_TRUE(Until([&] { return peer.Connections() == 2 && Ready(LOBBY); }));

    Taken();
    peer.SetRefusing(true);   // accepts and hangs up: after five failures the player is asked
    peer.Drop();
    std::string windows;
    EXPECT_TRUE(Until([&] {
        // Passes game time at each poll, so that the waits between attempts run out.
        Frame(0.05f);
        return (windows += Windows()).ends_with("Socket.TimeOut ");
    })) << windows;
}

TEST_F(RemoteThreads, AnEarlyRequestDoesntSpoilTheConnection) {
    Connect(LOBBY);
    // Refused, since the connect isn't finished. The refused request must not count as awaited, or
    // IsCanSend would stay false after the handshake.
    EXPECT_FALSE(AskLobby(QueryNameplateDetailRequest()));
    std::this_thread::sleep_for(std::chrono::milliseconds(50));   // it is connected before the next frame
    EXPECT_TRUE(Until([&] { return Ready(LOBBY) && net.GetRemote(LOBBY)->IsCanSend(); }));
}

TEST_F(RemoteThreads, RetriesAHostnameUntilTheLobbyIsBack) {
    // Optional, so that the server can vanish and return in the middle of the test. Its port is
    // kept, because the client goes on trying the same address.
    std::optional<TestPeer> lobby(std::in_place);
    const int port = lobby->Port();
    const Ref<ServerInfo> server =
        make<ServerInfo>(std::vector<ServerIPort>{{"localhost", port, true, true}});
    net.ConnectServer(server, LOBBY);
    ASSERT_TRUE(Until([&] { return Ready(LOBBY); }));
    UserInfoManager::Instance().UserState.SetValue(UIEnum::UserState::Lobby_Main);
    lobby.reset();
    ASSERT_TRUE(Until([&] { return answer != nullptr; }));   // it refuses, and the player wants to try again
    answer(true);
    // A reference, so the condition below sees the current number at each poll. It is valid as
    // long as the remote keeps this reconnect object.
    const int& tries = net.GetRemote(LOBBY)->Reconnect()->ReconnectTimes;
    ASSERT_TRUE(Until([&] {
        Frame(0.05f);
        return tries == 3;
    }));
    // By now several attempts have failed, so success shows that the name is still tried after
    // failures.
    lobby.emplace(port);
    EXPECT_TRUE(Until([&] {
        Frame(0.05f);
        return Ready(LOBBY);
    }));
}

// Has no expectations: it passes if disposing neither hangs nor crashes. No frame runs after the
// pushes, so nothing empties the queue while more messages arrive.
TEST_F(RemoteThreads, CanBeDisposedWithMessagesPending) {
    ASSERT_TRUE(ConnectLobby());
    for (int i = 0; i < 3000; ++i) peer.Push(Id::PushEnQueueTurn, R"({"token":1})");
    for (int i = 0; i < 3000; ++i) peer.Push(Id::QueryBatchLoadInfo, R"({"code":0})");
    std::this_thread::sleep_for(std::chrono::milliseconds(50));   // more messages than the queue holds
    net.DisposeRemote(LOBBY);
    // A new connection of the same type must be possible right after the old one was disposed of
    // with its messages unread.
    Connect(LOBBY);
}

TEST_F(RemoteThreads, UnansweredQueriesAreRetried) {
    ASSERT_TRUE(ConnectLobby());
    const Ref<Remote> lobby = net.GetRemote(LOBBY);
    const auto requestCount = [&] { return int(peer.Requests().size()); };
    // Sent twice, but still one question.
    for (int i = 0; i < 2; ++i) lobby->Send({Id::HeroQueryHeroes, PackageType::PKG_DATA, "{}"}, false, 0);
    lobby->Send({Id::CustomExit, PackageType::PKG_DATA, "{}"}, false, 0);   // not a question
    ASSERT_TRUE(Until([&] { return requestCount() == 3; }));
    // 3.5 seconds are too short for a repeat, and the 0.6 after them, 4.1 in all, are enough. The
    // fourth request is the query for heroes; the exit isn't repeated.
    lobby->Update(3.5f);
    EXPECT_EQ(requestCount(), 3);
    lobby->Update(0.6f);
    ASSERT_TRUE(Until([&] { return requestCount() == 4; }));
    EXPECT_EQ(peer.Requests().back(), "506 {}");

    peer.Drop();   // the question is repeated after the reconnect, and answered
    ASSERT_TRUE(Until([&] { return peer.Connections() == 2 && Ready(LOBBY); }));
    // Set before time passes, so that the next repeat, the fifth request, gets an answer.
    peer.Answer(Id::HeroQueryHeroes, R"({"code":0})");
    lobby->Update(8);
    ASSERT_TRUE(Until([&] { return requestCount() == 5; }));
    // Frames without game time: the answer can arrive and be handled, while the next repeat comes
    // no nearer.
    for (int i = 0; i < 50; ++i) {
        Frame(0);
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    // Another 18 seconds, far more than the first repeat took. Nothing may be sent, since the
    // question has been answered.
    lobby->Update(9);
    lobby->Update(9);
    // Gives a wrongly repeated request time to reach the peer; without this wait the last check
    // could pass too early.
    for (int i = 0; i < 50; ++i) {
        Frame(0);
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    EXPECT_EQ(requestCount(), 5);
}
}   // namespace
