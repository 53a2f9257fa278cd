#pragma once
#include "engine/scene_object.h"

// Goes through an object and its parents, nearest first and without inactive ones. Calls `use` for each
// component of class T until it returns true, and returns that component.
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
