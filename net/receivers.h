#pragma once
#include "base/event_arg.h"
#include "net/message.h"
#include "net/message_row.h"
#include "net/remote_type.h"
#include <memory>
#include <unordered_map>

class Remote;

// Receivers: what happens on the main thread when a message has come. The feature that a message belongs to
// says it in one line, and its function is called from app/ before anything connects:
//
//     void RegisterRoleMessages() {
//         static constexpr Receiver rows[] = {
//             Receive<EnQueueResponse>().RaiseMessage(LobbyEvent::LOGIN_LINE_UP_RESULT),
//             Receive<ChangeVoicePackageResponse>().Tip().Raise(LobbyEvent::Lobby_ChangeVoicePackages_Success),
//             Receive<PushRefuseCaughtInvite>().Raise<&PushRefuseCaughtInvite::RoleId>(1234),
//             Receive<PushRoleUpdate>().Call<OnRoleUpdate>(),   // void OnRoleUpdate(PushRoleUpdate&)
//         };
//         Receivers::Add(rows);
//     }
//
// Which ids bring the message stands in the channels of net/messages/lobby_msg_proto.ids.
namespace GameMsg {

// How a message came.
struct Received {
    int id;
    Remote* remote;      // the connection; none in tests that only tell
    std::int64_t time;   // when it was read, by SystemTime::Steady()
};

struct Receiver {
    const ::Record* fields = nullptr;
    Ref<Message> (*make)() = nullptr;

    bool toLatest = false;   // see Receive::ToLatest

    // What a message does when it comes, in this order:
    bool tip = false;                           // an error code is shown to the player, and that is all
    int event = 0;                              // is raised on UIEventManager
    EventArg (*argument)(Message&) = nullptr;   // with this
    void (*call)(Message&, const Received&) = nullptr;

    std::int64_t (*frame)(const Message&) = nullptr;
    // The frame of the battle in which the message takes effect; 0: when it comes.
    std::int64_t GetFrame(const Message& message) const { return frame ? frame(message) : 0; }

    void Process(Message&, const Received&) const;

private:
    void Hand(Message&, const Received&) const;
};

template <class M> struct Receive : Receiver {
    constexpr Receive() : Receiver{&M::fields, []() -> Ref<Message> { return ::make<M>(); }} {}

    // An answer that is dropped if the player has asked for something else of the kind since, such as for
    // another card, or has the answer to the same question already.
    constexpr Receive ToLatest() const {
        return With([](Receive& row) { row.toLatest = true; });
    }
    constexpr Receive Tip() const {
        return With([](Receive& row) { row.tip = true; });
    }
    constexpr Receive Raise(int id) const {
        return With([&](Receive& row) { row.event = id; });
    }
    // Raises an event with the message. A listener that takes it may keep a Ref to it.
    constexpr Receive RaiseMessage(int id) const {
        return With([&](Receive& row) {
            row.event = id;
            row.argument = [](Message& message) { return EventArg(&message); };
        });
    }
    // Raises an event with one of its fields: a number or text by value, records and lists as they are in the
    // message.
    template <auto Field> constexpr Receive Raise(int id) const {
        return With([&](Receive& row) {
            row.event = id;
            row.argument = [](Message& message) { return Argument(static_cast<M&>(message).*Field); };
        });
    }
    // The message takes effect in the battle's frame that this field tells.
    template <auto Field> constexpr Receive AtFrame() const {
        return With([](Receive& row) {
            row.frame = [](const Message& message) -> std::int64_t {
                return static_cast<const M&>(message).*Field;
            };
        });
    }
    // void Function(M&) or void Function(M&, const Received&)
    template <auto Function> constexpr Receive Call() const {
        return With([](Receive& row) {
            row.call = [](Message& message, const Received& received) {
                if constexpr (std::is_invocable_v<decltype(Function), M&, const Received&>)
                    Function(static_cast<M&>(message), received);
                else
                    Function(static_cast<M&>(message));
            };
        });
    }

private:
    template <class Change> constexpr Receive With(Change change) const {
        Receive row = *this;
        change(row);
        return row;
    }
    template <class T> static EventArg Argument(T& field) {
        if constexpr (std::is_same_v<T, MaybeText>)
            return field ? EventArg(*field) : EventArg();
        else if constexpr (std::is_arithmetic_v<T> || std::is_enum_v<T>)
            return field;
        else
            return EventArg::Record(field);
    }
};

// All receivers, by the names of their messages. On the main thread.
struct Receivers {
    // The rows live as long as the program. A message has one receiver: a second one throws.
    static void Add(std::span<const Receiver> rows);
    static const Receiver* Find(std::string_view message);
    // Who else hears a message: after its receiver, and nothing of an error code that this has shown.
    static void AddListeners(std::span<const Receiver> rows);
    static void Clear();   // for tests
};

// What travels on a kind of connection, with the receivers that there are. It never changes, so that the
// socket's thread may read it.
class Channel {
public:
    struct Row {
        const char* sent = nullptr;           // the message's class
        const Receiver* receiver = nullptr;   // none: what comes is dropped
        MessageRow::Mark mark{};
    };
    explicit Channel(std::span<const MessageRow> rows);
    const Row* Find(int id) const {
        const auto row = rows_.find(id);
        return row == rows_.end() ? nullptr : &row->second;
    }

    // The channel of a kind of connection; none for kinds that have none.
    static std::shared_ptr<const Channel> Of(RemoteType);
    // The messages that would be dropped, because nobody has written their receivers yet.
    static std::vector<std::string_view> Missing(std::span<const MessageRow> rows);

private:
    std::unordered_map<int, Row> rows_;
};
}   // namespace GameMsg

// A family of messages: a function that gives its rows.
using ReceiverTable = std::span<const GameMsg::Receiver>();
