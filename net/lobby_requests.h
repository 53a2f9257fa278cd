#pragma once
#include "net/receivers.h"
#include "net/transport/socket_event_handler.h"
#include <map>
#include <optional>

// The requests to the lobby that have no answer yet. On a bad line the player is told that nobody answers,
// and goes on, but the request stays open: its answer may still come. If he asks for the same again
// meanwhile, that answer may do for both, and nothing is sent. The marks in lobby_msg_proto.ids tell when.
class LobbyRequests {
public:
    explicit LobbyRequests(std::shared_ptr<const GameMsg::Channel> channel) : channel_(std::move(channel)) {}

    // The id of an open one whose answer does for this one, too; 0: it has to be sent.
    std::uint32_t SameAs(const Outgoing& message) const;
    void OnSent(Outgoing message, std::uint32_t id) { open_.push_back({std::move(message), id}); }
    std::optional<Outgoing> TakeAnswered(std::uint32_t id) { return Take(id); }
    // The player asks, whether it goes out now, in turn or not at all, as the same one is open.
    void OnAsked(const Outgoing& message) { latest_[message.id] = message.body; }
    // Whether it was what has been asked for last with this kind of message, and that had no answer yet.
    bool TakeLatest(const Outgoing& answered);

    // Those that others keep from going out. A question isn't added while the same one is `awaited`.
    void AddInTurn(Outgoing message, std::uint32_t awaited);
    std::optional<Outgoing> TakeNext() { return Take(inTurn); }
    std::vector<int> InTurn() const;   // the ids of their messages

    // What the lobby may not have got, as connections were lost since the player was there last.
    const std::vector<Outgoing>& Lost() const { return lost_; }
    bool MayHavePaid() const;   // one of them costs something or brings a reward
    void OnLost(Outgoing message);
    void OnConnectionLost();
    void OnBack() { isBack_ = true; }   // and everybody has asked for his again

private:
    static constexpr std::uint32_t inTurn = 0;
    struct Request {
        Outgoing message;
        std::uint32_t id;
    };
    const Request* Find(const Outgoing& message, std::uint32_t awaited) const;
    std::optional<Outgoing> Take(std::uint32_t id);

    const std::shared_ptr<const GameMsg::Channel> channel_;
    std::vector<Request> open_;           // as they were asked for
    std::map<int, std::string> latest_;   // of each message that was asked for and isn't answered yet
    std::vector<Outgoing> lost_;
    bool isBack_ = false;
};
