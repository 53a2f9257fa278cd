#pragma once
#include <functional>
#include <string>
#include <string_view>

// Keys are named by their position: "w" is where a US keyboard has its W (engine/input/keyboard.cpp). This
// returns what the player's own keyboard has there, such as "Z" on a French one. The window sets it.
inline std::function<std::string(const std::string& letter)> KeyLabel;
// Replaces the names of keys in a text, single capitals as in "W, A, S, D: walk", with the labels on the
// player's keyboard.
std::string WithKeyLabels(std::string_view text);
