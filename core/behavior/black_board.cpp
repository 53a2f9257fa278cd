/*
 * Keeps a separate queue of unread texts for each listener of an event, so that one reader can't
 * take what another still has to read; writing appends to the queues that exist at that moment.
 */
#include "core/behavior/black_board.h"
#include "base/fields.h"
#include "base/game_logging.h"

void BehaviorEventMgr::AddListener(BehaviorEventDef event, const std::string& listenerId) {
    // A duplicate is only logged: try_emplace leaves the existing queue and its unread texts as
    // they are.
    if (!events_[event].try_emplace(listenerId).second)
        GameLogging::Error("{0} is already listening to guide event {1}", listenerId,
                           IdString(EnumTexts(event), int(event)));
}

void BehaviorEventMgr::RemoveListener(BehaviorEventDef event, const std::string& listenerId) {
    if (!events_[event].erase(listenerId))
        GameLogging::Error("{0} isn't listening to guide event {1}", listenerId,
                           IdString(EnumTexts(event), int(event)));
}

void BehaviorEventMgr::WriteData(BehaviorEventDef event, const std::string& data) {
    for (auto& [listener, unread] : events_[event]) unread.push_back(data);
}

std::optional<std::string> BehaviorEventMgr::ReadData(BehaviorEventDef event, const std::string& listenerId) {
    Listeners& listeners = events_[event];
    const auto listener = listeners.find(listenerId);
    // An unknown listener gets the same answer as one that has read everything.
    if (listener == listeners.end() || listener->second.empty()) return std::nullopt;
    std::string data = std::move(listener->second.front());
    listener->second.pop_front();
    return data;
}
