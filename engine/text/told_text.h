#pragma once
#include <string>
#include <string_view>

// A text from a server for its players: a key that begins with "Told." and, separated by tabs, the values of
// its placeholders; a value in <angle brackets> is a key, too. Anything else is returned as it is, even if it
// is a key, since players have written it.
std::string ToldText(std::string_view serverText);
