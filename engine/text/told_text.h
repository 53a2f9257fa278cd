#pragma once
#include <string>
#include <string_view>

// What a server says to its players: a key of the language's texts and, behind tabs, what goes into its
// places; <such> is a key, too. Anything else is a text of its own, and stays as it is.
std::string ToldText(std::string_view told);
