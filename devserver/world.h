#pragma once
#include "devserver/accounts.h"
#include "devserver/battles.h"
#include "devserver/cups.h"
#include "devserver/invitations.h"
#include "devserver/queue.h"
#include "devserver/rooms.h"
#include "native/voice/voice_relay.h"
#include <functional>
#include <map>
#include <set>

namespace DevServer {

class Connection;

struct Options {
    std::string database = ":memory:";   // a file
    std::string address = "127.0.0.1";
    int loginPort = 0, lobbyPort = 0, battlePort = 0;   // 0: any free one
    int heartbeat = 10;                                 // seconds between those of a client in the lobby
    float queueRate = 0;                                // seconds that each player in the queue takes
    bool favours = true;                                // developers' commands; see developers_services.cpp
    int voicePort = 0;                                  // of live voices
    int watchPort = 0;                                  // where battles can be watched
    int queueAhead = 0;                                 // how many seem to stand there before the first
    bool beginners = false;   // the guide leads new players; else they have been through it
    std::string storage;      // address of a web server that keeps players' photos; empty: there is none
};

struct Place {
    double longitude, latitude;   // in degrees
    std::int64_t since;           // by SystemTime::Steady()
};

struct Day {
    int number = 0;          // 20261224
    std::int64_t told = 0;   // by SystemTime::Steady(); 0: the player has asked for all of it himself
};
struct News {
    Role to;
    std::int64_t told;   // by SystemTime::Steady()
    int id;
    std::string text;
};

// All that the server knows and who is there. One thread at a time.
struct World {
    explicit World(const Options&);

    const Options options;
    Database database;
    Accounts accounts{database, options.beginners};
    Passwords passwords;
    Queue queue;
    Invitations invitations;
    Rooms rooms{*this};
    Battles battles{*this};
    Cups cups{*this};
    VoiceRelay voices{options.address, options.voicePort};
    std::set<Connection*> connections;
    std::map<std::string, std::int64_t> strangers;   // by their network; see Connection::Busy
    std::map<Role, int> known;                       // what those in the lobby do, as their friends were told
    std::map<Role, std::string> looks;               // how their friends know players
    std::map<Role, int> channels;                    // in which public one each player talks
    std::map<Role, Place> places;                    // where players are, as they have told
    int betsUntil = 0;                               // the day before which all matches are over
    int lobbyPort = 0;                               // where the login server sends players
    std::map<Role, Day> days;                        // on which players have last heard how far they are
    std::map<Role, std::int64_t> spoke;              // when they last said something
    std::vector<News> news;                          // that nobody is told twice, of the last minutes
    int season = 0;                                  // of the ladder, that has begun for everybody
    int told = 0;                                    // messages that nobody had asked for
    std::string watchUrl;                            // where those who watch get their battles

    // For tests: instead of its own answers to these ids, the server says this.
    std::map<int, std::string> scripted;
    std::function<bool(int id, std::string_view body)> withholds;   // the answers to these
    std::string storage = options.storage;
    // What players have paid with, by the proof that the platform gives them. Nothing else is credited.
    std::set<std::string, std::less<>> payments;

    Connection* Find(Role role) const;   // with which he is in the lobby; null: he isn't
    void Update();                       // what happens by itself, several times a second
    // All players come in once more, as they hear only then what time it is here.
    void CallAllIn();

    // Does a part of the world's work whole or not at all: when it returns false or throws, what it has
    // changed in the database is undone, and nobody hears of it. The log has what was thrown.
    bool Do(std::string_view name, const std::function<bool()>& part);

private:
    // By SystemTime::Steady(): until then it rests; and the last second in which it looked at what needn't be
    // at once.
    std::int64_t resting_ = 0, second_ = 0;
    std::int64_t ahead_;   // milliseconds from SystemTime::Steady() to Utc(), as the players know it
};
}   // namespace DevServer
