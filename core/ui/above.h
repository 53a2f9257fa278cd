#pragma once
#include "engine/scene_object.h"

// The object and those it stands in, as far as they are active, from the nearest to the outermost: calls
// `use` for each component of that class until it returns true, and returns that one.
template <class T, class Use> T* FindAbove(const SceneObject& object, const Use& use) {
    for (const SceneObject* o = &object; o; o = o->Parent()) {
        if (!o->Active()) continue;
        for (const Ref<Component>& c : o->Components())
            if (T* found = dynamic_cast<T*>(c.get()); found && c && use(*found)) return found;
    }
    return nullptr;
}
template <class T> T* FindAbove(const SceneObject& object) {
    return FindAbove<T>(object, [](T&) { return true; });
}
template <class T> T* FindOutermost(const SceneObject& object) {
    T* outermost = nullptr;
    FindAbove<T>(object, [&](T& t) {
        outermost = &t;
        return false;
    });
    return outermost;
}
