/*
 * Looks for the first group, from the object upwards, that is disabled or ignores its parents, and
 * returns its setting; without one, touches are allowed.
 */
#include "core/ui/touch/touch_group.h"
#include "base/fields.h"
#include "engine/scene_object.h"

namespace GameUI {
FIELDS(TouchGroup, FIELD(interactable), FIELD(ignoreParentGroups))

bool TouchGroup::LetsInteract(const SceneObject& object) {
    for (const SceneObject* o = &object; o; o = o->Parent())
        if (const auto* const group = o->Get<TouchGroup>();
            group && (!group->interactable || group->ignoreParentGroups))
            return group->interactable;
    return true;
}
}   // namespace GameUI
