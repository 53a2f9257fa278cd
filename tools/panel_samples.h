#pragma once
#include "engine/scene_object.h"

// Fills what a screen shows nothing in, as nobody has told it anything: lists get rows, texts plausible
// words, pictures something of the kind. For those who look at a screen without playing up to it.
void FillWithSamples(SceneObject& screen);
