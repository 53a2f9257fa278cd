#pragma once
#include <span>

namespace GameMsg {
// The meaning of one id on a kind of connection: a line of `ids … on …` in a schema file.
struct MessageRow {
    // What a request to the lobby does. On a bad line, this decides what happens when a player makes the same
    // request again before the response has arrived.
    enum Mark {
        // It changes something. The player waits for the first response, unless something else was changed in
        // between: a player who switches on, off and on again wants it on.
        Changes,
        // A question, or something that has no further effect the second time. Once the first one's wait has
        // ended, the second one is sent, too, so the response may arrive twice. Where that matters, the
        // receiver takes only one, by DropOutdated().
        Asks,
        // Also a question. If nobody waits for the response, it is repeated automatically.
        Repeats,
        // It costs something or brings a reward. The player waits for the first response.
        Pays,
        // It speaks to others, and is sent again: a player who says "yes" twice means both.
        Says
    };

    int id;
    const char *sent, *received;   // class names of what the client sends and receives; null if nothing
    Mark mark = Changes;

    // `resent`: the small server sends it again to players whose connection was lost. Clients request it only
    // at the login or, like a question from another player, not at all.
    bool isResent = false;
};
}   // namespace GameMsg
