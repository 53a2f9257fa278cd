#pragma once
#include "base/vector.h"

// One decoration of a player's nameplate.
struct DecorateData {
    int Index = 0;   // its place on the card
    std::string Path;
};

struct TreasureBoxStruct {
    int boxId = 0, count = 0;
};

// Where a layout made by hand puts one of its elements.
struct CustomElementProperty {
    Vector2 anchor, position, size;
};
