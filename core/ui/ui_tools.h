#pragma once
#include "engine/render/material.h"

// What screens do with their controls all the time.
struct UITools {
    // Makes a control look switched off: image.SetMaterial(UITools::Gray()). An image whose transparency lies
    // in a second texture takes the other one by itself.
    static const Ref<Material>& Gray();
    static const Ref<Material>& Gray_AlphaSplit();
};
