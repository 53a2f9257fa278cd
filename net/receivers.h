#pragma once
#include "core/events/event_with.h"
#include "core/panels/windows/window.h"
#include "net/remote_type.h"
#include "protocol/message.h"
#include "protocol/message_row.h"
#include <memory>
#include <unordered_map>

class Remote;

// Receivers say what happens on the main thread when a message arrives. The feature that a message belongs to
// declares this in one line, in a function that app/ calls before anything connects:
//
//     void RegisterRoleMessages() {
//         static constexpr Receiver receivers[] = {
//             Receive<EnQueueResponse>().RaiseMessage(LobbyEvent::LOGIN_LINE_UP_RESULT),
//             Receive<ChangeVoicePackageResponse>().Tip().Raise(LobbyEvent::Lobby_ChangeVoicePackages_Success),
//             Receive<PushRefuseCaughtInvite>()
//                 .Raise<&PushRefuseCaughtInvite::RoleId>(RefloatMateEventDefine::RefuseInviteCallBack),
//             Receive<PushRoleUpdate>().Call<OnRoleUpdate>(),   // void OnRoleUpdate(PushRoleUpdate&)
//         };
//         Receivers::Add(receivers);
//     }
//
// The files in protocol/messages/ list which ids carry the message.
namespace GameMsg {

// How a message arrived.
struct Received {
    int id;
    Remote* remote;      // the connection; null in tests without one
    std::int64_t time;   // when it was read, by SystemTime::Steady()
};

struct Receiver {
    const FieldTable* fields = nullptr;
    Ref<Message> (*make)() = nullptr;

    bool dropsOutdated = false;   // see Receive::DropOutdated

    // What happens when the message arrives, in this order:
    bool (*refusal)(int code) = nullptr;        // shows an error code to the player, and stops there
    int event = 0;                              // raised on UIEventManager; 0: none
    EventArg (*argument)(Message&) = nullptr;   // the event's argument
    void (*call)(Message&, const Received&) = nullptr;

    std::int64_t (*frame)(const Message&) = nullptr;
    // The battle frame in which the message takes effect; 0: on arrival.
    std::int64_t GetFrame(const Message& message) const { return frame ? frame(message) : 0; }

    void Process(Message&, const Received&) const;

private:
    void Deliver(Message&, const Received&) const;
};

template <class M> struct Receive : Receiver {
    constexpr Receive() : Receiver{&M::fields, []() -> Ref<Message> { return ::make<M>(); }} {}

    // Drops a response if the player has since requested something else of the kind, such as another card, or
    // has already received the response to the same request.
    constexpr Receive DropOutdated() const {
        return With([](Receive& row) { row.dropsOutdated = true; });
    }

    // Shows the text of an error code to the player, and nothing else happens: Tip() in a window, or only in
    // a hint if the code has a star in answer_codes.ids, Hint() always in a hint.
    constexpr Receive Tip() const {
        return With([](Receive& row) { row.refusal = ShowIfRefused; });
    }

    constexpr Receive Hint() const {
        return With([](Receive& row) { row.refusal = HintIfRefused; });
    }

    // Raises an event without an argument.
    template <class T> constexpr Receive Raise(EventWith<Maybe<T>> event) const {
        return With([&](Receive& row) { row.event = event; });
    }

    // Raises an event with the message. Listeners may keep a Ref to it.
    template <class T> constexpr Receive RaiseMessage(EventWith<T> event) const {
        return With([&](Receive& row) {
            row.event = event;
            row.argument = [](Message& message) { return EventWith<T>::Argument(static_cast<M*>(&message)); };
        });
    }

    // Raises an event with one field of the message: numbers and texts by value, records and lists by
    // reference into the message.
    template <auto Field, class T> constexpr Receive Raise(EventWith<T> event) const {
        return With([&](Receive& row) {
            row.event = event;
            row.argument = [](Message& message) {
                auto& field = static_cast<M&>(message).*Field;
                if constexpr (std::is_same_v<decltype(field), MaybeText&>)
                    return EventWith<T>::Argument(*field);
                else
                    return EventWith<T>::Argument(field);
            };
        });
    }

    // The message takes effect in the battle frame that this field names.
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
};

// All receivers, by message name. For the main thread.
struct Receivers {
    // `rows` must live as long as the program. Each message has one receiver: a second one throws.
    static void Add(std::span<const Receiver> rows);
    static const Receiver* Find(std::string_view message);
    // Adds listeners to messages that already have a receiver. They are called after it, but not for an error
    // code that it has shown.
    static void AddListeners(std::span<const Receiver> rows);
    static void Clear();   // for tests
};

// The messages of a kind of connection, with their receivers. It is immutable, so the socket's thread may
// read it.
class Channel {
public:
    struct Row {
        const char* sent = nullptr;           // the message's class
        const Receiver* receiver = nullptr;   // null: the message is dropped on arrival
        MessageRow::Mark mark{};
    };

    explicit Channel(std::span<const MessageRow> rows);

    const Row* Find(int id) const {
        const auto row = rows_.find(id);
        return row == rows_.end() ? nullptr : &row->second;
    }

    // The channel of a kind of connection; null for kinds without one.
    static std::shared_ptr<const Channel> Of(RemoteType);
    // The messages that would be dropped because they have no receiver yet.
    static std::vector<std::string_view> Missing(std::span<const MessageRow> rows);

private:
    std::unordered_map<int, Row> rows_;
};
}   // namespace GameMsg

// A function that returns the receivers of a family of messages.
using ReceiverTable = std::span<const GameMsg::Receiver>();
