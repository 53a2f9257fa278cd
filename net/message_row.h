#pragma once
#include <span>

namespace GameMsg {
// What one id means on a kind of connection; a `channel` of a schema file lists them.
struct MessageRow {
    int id;
    const char *sent, *received;   // the classes of what the client sends and gets, null: nothing
};
}   // namespace GameMsg
