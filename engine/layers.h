#pragma once
#include <span>
#include <string>
#include <string_view>

// Every object is on a layer; cameras and lights use it to select what they see. The program names up to 32
// layers at its start, and new objects are on the first one.
void NameLayers(std::span<const std::string> names);
int LayerByName(std::string_view name);   // -1 if there is none
