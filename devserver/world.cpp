#include "devserver/world.h"
#include "base/format.h"
#include "base/system_time.h"
#include "devserver/bets.h"
#include "devserver/calendar.h"
#include "devserver/connection.h"
#include "devserver/friends.h"
#include "devserver/games.h"
#include "devserver/ladder.h"
#include "devserver/legions.h"
#include "devserver/progress.h"
#include "protocol/messages/login.h"

namespace DevServer {
World::World(const Options& chosen)
    : options(chosen),
      database(chosen.database),
      queue(chosen.queueRate, chosen.queueAhead),
      clockOffset_(SystemTime::Utc() - SystemTime::Steady()) {}

Connection* World::Find(Role role) const {
    const auto found = std::find_if(connections.begin(), connections.end(), [&](const Connection* other) {
        return other->role == role && !other->closed;
    });
    return found == connections.end() ? nullptr : *found;
}

void World::ReconnectAll() {
    for (Connection* const client : connections) {
        if (!client->role) continue;
        accounts.ExtendToken(*client->role);   // it may have expired by the new time
        client->closed = true;
    }
}

void World::Update() {
    errors.Update();
    const std::int64_t now = SystemTime::Steady();
    if (now < pausedUntil_) return;
    const auto update = [&](const char* name, const auto& part) {
        constexpr int retryPauseMs = 1000;   // after a failure, such as a full disk
        const bool done = Do(name, [&] {
            part();
            return true;
        });
        if (!done) pausedUntil_ = now + retryPauseMs;
        return done;
    };
    // If this machine was asleep, so were the clocks of players on it. Clocks that are set in small steps, as
    // on virtual machines, disconnect nobody.
    constexpr int maxClockStepMs = 60'000;
    const std::int64_t clockOffset = SystemTime::Utc() - now;
    if (std::abs(clockOffset - clockOffset_) > maxClockStepMs &&
        update("Clock change", [&] { ReconnectAll(); }))
        clockOffset_ = clockOffset;
    while (const Queue::Place* const place = queue.CallNext()) {
        GameMsg::PushEnQueueTurn turn;
        turn.Token = place->turn;
        place->client->Push(turn);
    }
    // Runs once for each new day or season, and is repeated if it couldn't be stored.
    const auto begin = [&](int& last, int now, const char* name, const auto& part) {
        if (last != now && update(name, part)) last = now;
    };
    for (Connection* const connection : connections) connection->Update();
    constexpr int newsLifetimeMs = 600'000;
    std::erase_if(news, [now](const News& each) { return now - each.sentAt > newsLifetimeMs; });
    // Before any match is counted in the new season.
    begin(season_, Seasons().back().id, "New season", [&] { BeginSeason(*this); });
    rooms.EndBattles();
    update("Room update", [&] { rooms.Update(); });
    update("Cup update", [&] { cups.Update(); });
    if (cups.OwesPrizes() && update("Tournament prizes", [&] { cups.SendPrizes(); })) cups.MarkRewarded();
    begin(betsUntil_, Today(), "Betting update", [&] { EndPastMatches(*this); });
    update("Friend status update", [&] { TellFriends(*this); });
    if (std::exchange(second_, now / 1000) != now / 1000) {
        // Players read why they had to leave when their clients try to return.
        update("Ban update", [&] {
            const auto disconnect = [&](Role role) {
                if (Connection* const player = Find(role)) player->closed = true;
            };
            for (const auto& [role, until] : accounts.Bans()) disconnect(role);
            for (const Role role : accounts.WithNewPassword()) disconnect(role);
        });
        update("Legion update", [&] { UpdateLegions(*this); });
        update("Monthly shooter rewards", [&] { RewardShooters(*this); });
    }
    update("Progress update", [&] { TellProgress(*this); });
}

bool World::Do(std::string_view name, const std::function<bool()>& part, const Connection* client) {
    const bool isNested = database.InTransaction();
    const std::size_t touchedBefore = database.touched.size(), newsBefore = news.size();
    std::vector<std::pair<Connection*, Outbox::Mark>> outboxEnds;
    for (Connection* const connection : connections)
        outboxEnds.emplace_back(connection, connection->out.End());
    const auto report = [&](const char* pattern, const char* reason = "") {
        const std::string task = client ? Format("{0} of {1}", name, client->Name()) : std::string(name);
        errors.Add(client ? client->network : task, Format(pattern, task, reason));
    };
    try {
        Transaction transaction(database);
        const int changesBefore = database.ChangedRowCount();
        if (part()) {
            transaction.Commit();
            return true;
        }
        if (database.ChangedRowCount() == changesBefore)
            return false;                          // nothing was changed, so sent messages stay valid
    } catch (const GameMsg::MalformedMessage&) {   // the error's text may contain a password
        report("Can't read {0}");
    } catch (const std::exception& error) {
        report("{0} rolled back: {1}", error.what());
    }
    for (const auto& [connection, end] : outboxEnds) connection->out.Undo(end);
    database.touched.resize(std::min(touchedBefore, database.touched.size()));
    news.resize(std::min(newsBefore, news.size()));
    if (isNested && !database.InTransaction()) throw DatabaseError("the whole transaction was rolled back");
    return false;
}
}   // namespace DevServer
