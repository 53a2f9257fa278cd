#include "core/app/scene_type.h"
#include "base/fields.h"

std::string ToString(SceneType type) { return PrintField(shapeOf<SceneType>, &type); }
