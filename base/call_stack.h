#pragma once
#include <string>

// The callers, innermost first, one per line, in the format of the crash reports: "at MobaRoom.Room.Enter
// (int)". Where the program has no symbols, the address: "at client.0x1f3a ()".
std::string CallStack();
