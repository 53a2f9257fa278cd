#pragma once
#include <span>

namespace GameMsg {
// What one id means on a kind of connection; a `channel` of a schema file lists them.
struct MessageRow {
    // What a request to the lobby does; lobby_msg_proto.ids says what follows from it.
    enum Mark { Changes, Asks, Repeats, Pays, Says };

    int id;
    const char *sent, *received;   // the classes of what the client sends and gets, null: nothing
    Mark mark = Changes;
};
}   // namespace GameMsg
