#pragma once
#include <cstdint>
#include <limits>
#include <list>
#include <string>

namespace DevServer {

class Connection;

// The queue where players wait for their turn to log in. One is let in every `rate` seconds; a turn is valid
// for one login within a minute.
class Queue {
public:
    Queue(float rate, int ahead) : rate_(rate), ahead_(ahead) {}

    struct Place {
        Connection* client;
        std::string account, wicket;
        std::int64_t ticket, due;   // by SystemTime::Steady()
        int turn = 0;               // the token for the login, once it is the player's turn
    };

    const Place& Enter(Connection& client, const std::string& account);   // moves to the end if already there
    Place* Find(const Connection& client);
    std::int64_t Order(const Place& place) const;   // how many players are let in before this one
    void Leave(const Connection& client);           // players further back move up

    Place* CallNext();   // the player to let in now; null: none
    // A login counts as in time if it arrives in time, however long its password takes to check.
    bool IsTurnOf(const Connection& client, const std::string& account, std::int64_t ticket,
                  const std::string& wicket, int turn);

private:
    const float rate_;
    const int ahead_;
    std::int64_t last_ = std::numeric_limits<int>::min();   // when the last player in line will be let in
    std::list<Place> places_;
};
}   // namespace DevServer
