#pragma once
#include <string>

// Who called, the nearest first, a line each, as crash reports read it: "at MobaRoom.Room.Enter (int)". Where
// the program carries no names, the place in it: "at client.0x1f3a ()".
std::string CallStack();
