#pragma once
#include <cstdint>
#include <limits>
#include <list>
#include <string>

namespace DevServer {

class Connection;

// Where players wait for their turn to log in. One is let in every `rate` seconds; his turn is good for one
// login within a minute.
class Queue {
public:
    Queue(float rate, int ahead) : rate_(rate), ahead_(ahead) {}

    struct Place {
        Connection* who;
        std::string account, wicket;
        std::int64_t ticket, due;   // by SystemTime::Steady()
        int turn = 0;               // what lets him in, once it is his turn
    };
    const Place& Enter(Connection& who, const std::string& account);   // anew, if he stands there already
    Place* Find(const Connection& who);
    std::int64_t Order(const Place& place) const;   // how many are let in before him
    void Leave(const Connection& who);              // those behind him move up

    Place* CallNext();   // who is to be let in now, if somebody is
    // Who comes in time is in time, however long his password is looked at.
    bool IsTurnOf(const Connection& who, const std::string& account, std::int64_t ticket,
                  const std::string& wicket, int turn);

private:
    const float rate_;
    const int ahead_;
    std::int64_t last_ = std::numeric_limits<int>::min();   // when the last of them is let in
    std::list<Place> places_;
};
}   // namespace DevServer
