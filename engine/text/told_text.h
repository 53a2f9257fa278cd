#pragma once
#include <string>
#include <string_view>

// What a server says to its players: a key that begins with "Told." and, behind tabs, what goes into its
// places; <such> is a key, too. Anything else stays as it is, also where it is a key: players have written
// it.
std::string ToldText(std::string_view told);
