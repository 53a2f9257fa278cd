#pragma once
#include "base/callback.h"
#include "base/vector.h"

// Records that several screens hand to one another.
struct HintWindowStruct {
    std::string msg;
    float time = 0;   // seconds shown
    std::string panelName;
    Callback<void()> timeCallBack;
};

// One decoration of a player's nameplate.
struct DecorateData {
    int Index = 0;   // its place on the card
    std::string Path;
};

// Where a layout made by hand puts one of its elements.
struct CustomElementProperty {
    Vector2 anchor, position, size;
};
