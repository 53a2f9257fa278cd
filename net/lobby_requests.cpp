/*
 * Keeps open requests in open_ in the order they were made, with id 0 for those that still wait
 * their turn. Find decides whether a new request is the same as an open one, for SameRequestId as
 * well as for AddInTurn. Responses take requests out again, and a lost connection moves the rest
 * to lost_.
 */
#include "net/lobby_requests.h"
#include <ranges>

using GameMsg::MessageRow;

const LobbyRequests::Request* LobbyRequests::Find(const Outgoing& message, std::uint32_t awaited) const {
    const auto markOf = [&](const Outgoing& request) { return channel_->Find(request.id)->mark; };
    const MessageRow::Mark mark = markOf(message);
    if (mark == MessageRow::Says) return nullptr;
    const bool isQuestion = mark == MessageRow::Asks || mark == MessageRow::Repeats;
    for (const Request& request : open_ | std::views::reverse) {
        const bool same = request.message.id == message.id && request.message.body == message.body;
        // A question that was already sent doesn't count as the same unless it is the awaited one;
        // other requests match whatever their id is.
        if (same && (!isQuestion || request.id == queuedId || request.id == awaited)) return &request;
        // A later change may undo an earlier one. With "on" and then "off" open, a new "on" meets
        // "off" first and has to be sent.
        if (mark == MessageRow::Changes && markOf(request.message) == MessageRow::Changes) return nullptr;
    }
    return nullptr;
}

std::uint32_t LobbyRequests::SameRequestId(const Outgoing& message) const {
    // A queued match has id 0 as well, so it gives the same result as no match.
    const Request* const same = Find(message, queuedId);
    return same ? same->id : 0;
}

std::optional<Outgoing> LobbyRequests::Take(std::uint32_t id) {
    // Queued requests share one id, so the search from the front makes TakeNext return the oldest.
    const auto found = std::ranges::find(open_, id, &Request::id);
    if (found == open_.end()) return std::nullopt;
    Outgoing message = std::move(found->message);
    open_.erase(found);
    return message;
}

std::optional<Outgoing> LobbyRequests::TakePlayed(int message, bool isLast) {
    std::optional<Outgoing> answered;
    // With isLast, all requests for this message are removed and the last one is returned;
    // otherwise the first is taken and later ones stay open.
    std::erase_if(open_, [&](const Request& request) {
        if (request.message.id != message || (answered && !isLast)) return false;
        answered = request.message;
        return true;
    });
    return answered;
}

bool LobbyRequests::TakeLatest(const Outgoing& answered) {
    const auto latest = latest_.find(answered.id);
    // When the player has since asked with another body, the answer to the older request leaves
    // the newer entry in place.
    if (latest == latest_.end() || latest->second != answered.body) return false;
    latest_.erase(latest);
    return true;
}

void LobbyRequests::AddInTurn(Outgoing message, std::uint32_t awaited) {
    if (!Find(message, awaited)) open_.push_back({std::move(message), queuedId});
}

std::vector<int> LobbyRequests::QueuedMessages() const {
    std::vector<int> messages;
    for (const Request& request : open_)
        if (request.id == queuedId) messages.push_back(request.message.id);
    return messages;
}

bool LobbyRequests::MayHavePaid() const {
    return std::ranges::any_of(lost_, [this](const Outgoing& request) {
        return channel_->Find(request.id)->mark == MessageRow::Pays;
    });
}

void LobbyRequests::OnLost(Outgoing message) {
    // The first loss after OnBack starts a new list; further ones add to it.
    if (std::exchange(isBack_, false)) lost_.clear();
    lost_.push_back(std::move(message));
}

void LobbyRequests::OnConnectionLost() {
    if (std::exchange(isBack_, false)) lost_.clear();
    // Queued requests go to lost_, too, and open_ ends up empty.
    for (Request& request : std::exchange(open_, {})) lost_.push_back(std::move(request.message));
}
