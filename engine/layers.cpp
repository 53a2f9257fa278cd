/*
 * Keeps one list of layer names for the whole program, in which a name's index is the number of
 * its layer.
 */
#include "engine/layers.h"
#include <algorithm>
#include <stdexcept>
#include <vector>

namespace {
std::vector<std::string> layers{"Default"};
}

void NameLayers(std::span<const std::string> names) {
    // Checked before the assignment, so a list that is too long leaves the old names in place.
    if (names.size() > 32) throw std::length_error("more than 32 layers");
    layers.assign(names.begin(), names.end());
}

int LayerByName(std::string_view name) {
    const auto found = std::find(layers.begin(), layers.end(), name);
    return found == layers.end() ? -1 : int(found - layers.begin());
}
