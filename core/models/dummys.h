#pragma once
#include "core/models/dummy_type.h"
#include "engine/particles/trail_renderer.h"

// Sits on the root of every actor's model. It knows the points of the body, which are objects of the model
// with names such as "Dummy_head" and "Dummy_foot_0", and the model's renderers.
class Dummys : public Component {
public:
    struct Dummy {
        DummyType type;
        Weak<SceneObject> object;
    };

    std::vector<Dummy> LstDummy;
    std::vector<Weak<MeshRenderer>> AllRenderers;
    std::vector<Weak<TrailRenderer>> AllTrails;
    // Those of the body itself, which change with the actor's look.
    std::vector<Weak<MeshRenderer>> PartRenderers;

    void Reset();   // finds them all; called once after the model is loaded
    static DummyType GetDummyType(std::string_view name);
    // Returns the root if the model has no such point.
    SceneObject& GetDummyTransform(DummyType type) const;

    bool HasMissingTransform() const {
        return std::ranges::any_of(LstDummy, [](const Dummy& dummy) { return !dummy.object; });
    }

    Vector3 GetDummyPosition(DummyType type) const { return GetDummyTransform(type).WorldPosition(); }

    // Two separate switches, for the model's owner and for everything else: the model is drawn while both are
    // on.
    void Show(bool show);
    void EnableRenderer(bool enable);

private:
    void InitDummy(SceneObject& object);
    void AddRenderers(SceneObject& object);
    void ShowInner();
    bool objectActive_ = true, renderActive_ = true;
};
