#pragma once
#include "devserver/accounts.h"
#include "devserver/battles.h"
#include "devserver/cups.h"
#include "devserver/error_log.h"
#include "devserver/invitations.h"
#include "devserver/queue.h"
#include "devserver/rooms.h"
#include "native/voice/voice_relay.h"
#include "protocol/messages/player_states.h"
#include <functional>
#include <map>
#include <set>

namespace DevServer {

class Connection;

struct Options {
    std::string database = ":memory:";   // file name
    std::string address = "127.0.0.1";
    int loginPort = 0, lobbyPort = 0, battlePort = 0;   // 0: any free one
    int heartbeat = 10;                                 // seconds between heartbeats of a client in the lobby
    float queueRate = 0;                                // seconds for each player in the queue
    bool cheatsAllowed = true;                          // developers' commands; see developers_services.cpp
    int voicePort = 0;                                  // for live voice chat
    int watchPort = 0;                                  // where battles can be watched
    int queueAhead = 0;                                 // players that seem to be ahead of the first one
    bool startAsBeginners = false;   // the guide leads new players; otherwise they have already finished it
    std::string storage;             // address of a web server for players' photos; empty: none
    int revision = 0;                // by which versions are compared; 0: unknown
    bool isUpdatedByTest = false;    // a test calls Server::Update, in place of the server's threads
};

struct Place {
    double longitude, latitude;   // in degrees
    std::int64_t since;           // by SystemTime::Steady()
};

struct Day {
    int number = 0;            // 20261224
    std::int64_t toldAt = 0;   // by SystemTime::Steady(); 0: the player has requested everything themselves
};

struct News {
    Role to;
    std::int64_t sentAt;   // by SystemTime::Steady()
    int id;
    std::string text;
};

// The whole state of the server. Only one thread may use it at a time.
struct World {
    explicit World(const Options&);

    const Options options;
    ErrorLog errors;
    Database database;
    Accounts accounts{database, options.startAsBeginners, options.revision};
    Passwords passwords{!options.isUpdatedByTest};
    Queue queue;
    Invitations invitations;
    Rooms rooms{*this};
    Battles battles{*this};
    Cups cups{*this};
    VoiceRelay voices{options.address, options.voicePort};
    std::set<Connection*> connections;
    int lobbyPort = 0;      // where the login server sends players
    std::string watchUrl;   // address from which spectators load their battles

    // ---- What it remembers of players, until it ends
    std::map<Role, SummonerState> knownStates;   // of players in the lobby, as their friends were last told
    std::map<Role, std::string> knownLooks;      // as their friends were last told
    std::map<Role, int> channels;                // the public channel of each player
    std::map<Role, Place> places;                // where players are, as reported by them
    std::map<Role, Day> days;                    // the day for which each player last got their progress
    std::map<Role, std::int64_t> lastHeardAt;
    std::map<std::string, std::int64_t> strangersBusyUntil;   // by network; see Connection::BusyUntil
    // When each red envelope may be shown again, by SystemTime::Steady().
    std::map<std::int64_t, std::int64_t> nextReminderAt;
    std::vector<News> news;   // recent pushes that can't be requested, for players who reconnect
    int pushCount = 0;

    // ---- For tests
    std::map<int, std::string> scriptedAnswers;   // responses to send instead of the server's own, by id
    std::function<bool(int id, std::string_view body)> withholdsAnswer;
    std::string storage = options.storage;   // replaced by a test's own
    // Proofs of payments that a test has made and that haven't been credited yet. A server that only
    // this device can reach also credits the desktop shop's receipts.
    std::set<std::string, std::less<>> payments;

    // ---- What it does
    Connection* Find(Role role) const;   // the player's connection to the lobby; null: not there
    void Update();                       // scheduled events; called several times a second
    // Makes all players enter the lobby again, as only then do they learn the server's time.
    void ReconnectAll();

    // Runs a task completely or not at all: if it returns false or throws, its changes to the database are
    // undone, and nobody is told about them. Exceptions are logged, with the client who has caused the task.
    bool Do(std::string_view name, const std::function<bool()>& part, const Connection* client = nullptr);

private:
    // By SystemTime::Steady(): until when the server pauses, and the last second in which it did its less
    // urgent work.
    std::int64_t pausedUntil_ = 0, second_ = 0;
    int betsUntil_ = 0;          // the day before which all matches are over
    int season_ = 0;             // the ladder's season that has begun for everybody
    std::int64_t clockOffset_;   // milliseconds from SystemTime::Steady() to Utc(), as the players know it
};
}   // namespace DevServer
