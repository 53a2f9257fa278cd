#pragma once
#include "net/receivers.h"
#include "net/transport/socket_event_handler.h"
#include <map>
#include <optional>

// The requests to the lobby that have no response yet. On a bad line the player is told that nobody answers
// and can go on, but the request stays open: its response may still come. If the player asks for the same
// thing again meanwhile, that response may serve both, and nothing is sent. MessageRow::Mark says when.
class LobbyRequests {
public:
    explicit LobbyRequests(std::shared_ptr<const GameMsg::Channel> channel) : channel_(std::move(channel)) {}

    // The id of an open request whose response serves this one, too; 0: this one has to be sent.
    std::uint32_t SameRequestId(const Outgoing& message) const;
    void OnSent(Outgoing message, std::uint32_t id) { open_.push_back({std::move(message), id}); }
    std::optional<Outgoing> TakeAnswered(std::uint32_t id) { return Take(id); }
    // Records don't say which request a response belongs to. In a replay it is the first one for this
    // message, or the last one if the record only has the response to that.
    std::optional<Outgoing> TakePlayed(int message, bool isLast);
    // Called for each request of the player, whether it is sent now, waits its turn, or isn't sent because
    // the same one is open.
    void OnAsked(const Outgoing& message) { latest_[message.id] = message.body; }
    // Whether this was the latest request of its kind, and had no response yet.
    bool TakeLatest(const Outgoing& answered);

    // Queues a request that can't be sent yet. A question isn't added while the same one is `awaited`.
    void AddInTurn(Outgoing message, std::uint32_t awaited);
    std::optional<Outgoing> TakeNext() { return Take(queuedId); }
    std::vector<int> QueuedMessages() const;   // message ids of the queued requests
    bool IsEmpty() const { return open_.empty(); }

    // Requests that the lobby may not have received, because the connection was lost since the player was
    // last in the lobby.
    const std::vector<Outgoing>& Lost() const { return lost_; }
    bool MayHavePaid() const;   // whether a lost request costs something or brings a reward
    void OnLost(Outgoing message);
    void OnConnectionLost();
    void OnBack() { isBack_ = true; }   // called once all features have requested their data again

private:
    static constexpr std::uint32_t queuedId = 0;

    struct Request {
        Outgoing message;
        std::uint32_t id;
    };

    const Request* Find(const Outgoing& message, std::uint32_t awaited) const;
    std::optional<Outgoing> Take(std::uint32_t id);

    const std::shared_ptr<const GameMsg::Channel> channel_;
    std::vector<Request> open_;           // in the order in which they were requested
    std::map<int, std::string> latest_;   // the body of the latest unanswered request, by message id
    std::vector<Outgoing> lost_;
    bool isBack_ = false;
};
