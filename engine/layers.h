#pragma once
#include <span>
#include <string>
#include <string_view>

// Objects stand on layers, by which cameras and lights choose what they see. The program names up to 32 of
// them at its start; the first is that of new objects.
void NameLayers(std::span<const std::string> names);
int LayerByName(std::string_view name);   // -1: there is none
