#pragma once
#include "engine/component.h"

class SceneObject;

namespace GameUI {
// Says whether the links of its object and of all below it take touches:
//
//     UIComponent Notices
//         + TouchGroup interactable=false
class TouchGroup : public Component {
public:
    HAS_FIELDS;
    bool interactable = true, ignoreParentGroups = false;   // the latter: whatever those above it say
    static bool LetsInteract(const SceneObject& object);    // all of them, from the object upwards
};
}   // namespace GameUI
