#pragma once
#include <functional>
#include <string>
#include <string_view>

// Keys have names by their place: "w" is where a US keyboard has its W (engine/render/window.cpp). This is
// what the player's own keyboard has there, "Z" on a French one; the window knows it.
inline std::function<std::string(const std::string& letter)> KeyLabel;
// A text that names keys by capitals that stand alone, "W, A, S, D: walk", as it is right for the player.
std::string WithKeyLabels(std::string_view text);
