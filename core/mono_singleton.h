#pragma once
#include "base/class_name.h"
#include "base/singleton.h"
#include "engine/engine.h"

// A component with a single instance: the first one created or, if there is none on first use, a new one on
// an object named after the class.
template <class T> class MonoSingleton : public Component {
public:
    static T& Instance() {
        if (T* existing = Reference()) return *existing;
        instance = Engine::Get().Find<T>();
        if (!instance) {
            created = true;
            KeepSingleton(nullptr, [](void*) { created = false; });
            T& component = SceneObject::Create(ClassName(typeid(T))).template Add<T>();
            instance = &component;
            component.Init();
        }
        return *instance;
    }

    static T& GetInstance() { return Instance(); }
    // Null if there is none; doesn't create one.
    static T* Reference() { return instance ? instance.get() : nullptr; }

    virtual void Init() {}

    void WhenCreated() override {
        if (!instance) instance = static_cast<T*>(this);
        if (!created) instance->Init();
    }

    void WhenQuitting() override { instance = {}; }

private:
    static inline Weak<T> instance;
    static inline bool created = false;   // set by Instance(), which calls Init() itself
};
