/*
 * Checks receivers from their declaration to the delivery of a message. The first test processes
 * single receivers directly, without the table; the second registers them, finds them through a
 * Channel and replays recorded messages through the socket's handler. Windows and hints are
 * diverted into a text that the test compares.
 */
#include "base/test_listener.h"
#include "core/events/ui_event_manager.h"
#include "core/start/app_fixture.h"
#include "net/message_args.h"
#include "net/receivers.h"
#include "net/transport/public_socket_event_handler.h"
#include "protocol/messages.h"
#include "protocol/messages/connection.h"
#include "protocol/messages/login.h"
#include <gmock/gmock.h>

namespace {
using namespace GameMsg;

// Writes the id into the message, so that the test can see that `Received` was passed on.
void OnPosition(QueuePositionResponse& answer, const Received& received) { answer.Order = received.id; }

class ReceiversTest : public App {
protected:
    ReceiversTest() {
        GameUI::Window::player = [](const auto& window) { Say("window " + window.content); };
        GameUI::Window::reader = [](const std::string& text) { Say("hint " + text); };
    }

    // The hooks are static and would otherwise stay in place after the fixture is gone.
    ~ReceiversTest() override {
        GameUI::Window::player = nullptr;
        GameUI::Window::reader = nullptr;
    }

    void Process(const Receiver& row, Message& message) {
        row.Process(message, {.id = 7, .remote = nullptr});
    }
};

TEST_F(ReceiversTest, HandleMessagesAsDeclared) {
    EventArg heard;
    int times = 0;
    const TestListener onEvent = [&](const EventArg& arg) {
        heard = arg;
        ++times;
    };
    UIEventManager::Instance().AddEventListener(5, onEvent);

    const Ref<EnQueueResponse> answer = make<EnQueueResponse>();
    answer->WicketId = "w";
    Process(Receive<EnQueueResponse>().RaiseMessage(EventWith<EnQueueResponse>{5}), *answer);
    // The same address: the event carries the message itself, not a copy.
    EXPECT_EQ(heard.As<EnQueueResponse>(), answer.get());
    Process(Receive<EnQueueResponse>().Raise<&EnQueueResponse::WicketId>(EventWith<std::string>{5}), *answer);
    EXPECT_EQ(*heard.As<std::string>(), "w");
    Process(Receive<EnQueueResponse>().Raise(EventWith<>{5}), *answer);
    // The event without an argument has replaced the text heard before with an empty one.
    EXPECT_FALSE(heard);

    constexpr auto tipped = Receive<EnQueueResponse>().Tip().Raise(EventWith<>{5});
    Process(tipped, *answer);
    // Three events came from above, and the fourth shows that Tip() lets an answer without an
    // error code through.
    EXPECT_EQ(times, 4);
    answer->Code = 1007;
    Process(tipped, *answer);
    Process(Receive<EnQueueResponse>().Hint().Raise(EventWith<>{5}), *answer);
    // Both refusals showed their text and stopped before the event, so the count hasn't moved.
    EXPECT_EQ(times, 4);
    EXPECT_EQ(Taken(), "window 1007 hint 1007 ");

    const Ref<QueuePositionResponse> position = make<QueuePositionResponse>();
    Process(Receive<QueuePositionResponse>().Call<OnPosition>(), *position);
    EXPECT_EQ(position->Order, 7);
}

TEST_F(ReceiversTest, AreFoundByTheIdOfTheirMessage) {
    // Static, because the table keeps pointers to the rows. `again` declares the same receiver at
    // another address, and it is the address that decides whether Add throws.
    static constexpr Receiver receivers[] = {Receive<EnQueueResponse>(), Receive<PushEnQueueTurn>()};
    static constexpr Receiver again[] = {Receive<EnQueueResponse>()};
    Receivers::Add(receivers);
    Receivers::Add(receivers);   // the same ones again
    EXPECT_THROW(Receivers::Add(again), std::logic_error);

    // Made after Add, since a channel doesn't notice receivers that are added later.
    const auto login = Channel::Of(RemoteType::SEVER_STATUS);
    ASSERT_TRUE(login->Find(ELobbyMsgProto::Enqueue));
    EXPECT_EQ(login->Find(ELobbyMsgProto::Enqueue)->receiver, &receivers[0]);
    EXPECT_STREQ(login->Find(ELobbyMsgProto::Enqueue)->sent, "EnQueueRequest");
    // This id is listed but has no receiver, so its row exists with a null pointer; id 1 below has
    // no row at all.
    EXPECT_FALSE(login->Find(ELobbyMsgProto::QueuePosition)->receiver);
    EXPECT_FALSE(login->Find(1));
    EXPECT_FALSE(Channel::Of(RemoteType::UNKNOWN));
    EXPECT_THAT(Channel::Missing(LoginMessages()), testing::Contains("QueuePositionResponse"));
    EXPECT_THAT(Channel::Missing(LoginMessages()), testing::Not(testing::Contains("EnQueueResponse")));

    PublicSocketEventHandler replay(login);   // for a record being played
    replay.SimulateProcessNetMsg(ELobbyMsgProto::PushEnQueueTurn, R"({"token":7})");
    // Without a receiver, the message is logged and not queued, which is why the second TryDequeue
    // finds nothing.
    replay.SimulateProcessNetMsg(ELobbyMsgProto::QueuePosition, "{}");
    EXPECT_TRUE(Logged("Can't replay message"));
    ReceiverMeta meta;
    ASSERT_TRUE(replay.TryDequeue(meta));
    EXPECT_EQ(static_cast<PushEnQueueTurn&>(*meta.message).Token, 7);
    EXPECT_FALSE(replay.TryDequeue(meta));
}
}   // namespace
