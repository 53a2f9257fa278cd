#pragma once
#include "base/vector.h"

// A decoration on a player's nameplate.
struct DecorateData {
    int Index = 0;   // its place on the nameplate
    std::string Path;
};

// Not used yet.
struct TreasureBoxStruct {
    int boxId = 0, count = 0;
};

// The place of one element in a manual layout.
struct CustomElementProperty {
    Vector2 anchor, position, size;
};
