#pragma once
#include <span>

namespace GameMsg {
// The meaning of one id on a kind of connection; a `channel` in a schema file lists these rows.
struct MessageRow {
    // What kind of request to the lobby this is; lobby_msg_proto.ids explains what follows from it.
    enum Mark { Changes, Asks, Repeats, Pays, Says };

    int id;
    const char *sent, *received;   // class names of what the client sends and receives; null if nothing
    Mark mark = Changes;
};
}   // namespace GameMsg
