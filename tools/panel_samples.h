#pragma once
#include "engine/scene_object.h"

// Fills the empty parts of a screen with samples: lists get rows, texts plausible words, pictures something
// of the right kind. For looking at a screen without playing until it has data.
void FillWithSamples(SceneObject& screen);
