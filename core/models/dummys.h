#pragma once
#include "core/models/dummy_type.h"
#include "engine/particles/trail_renderer.h"

// Stands on the root of every model of an actor. It knows the points of the body, which are objects of the
// model with names such as "Dummy_head" and "Dummy_foot_0", and what of the model is drawn.
class Dummys : public Component {
public:
    struct Dummy {
        DummyType type;
        Weak<SceneObject> object;
    };
    std::vector<Dummy> LstDummy;
    std::vector<Weak<MeshRenderer>> AllRenderers;
    std::vector<Weak<TrailRenderer>> AllTrails;
    std::vector<Weak<MeshRenderer>> PartRenderers;   // of the body itself, whose look changes with the actor

    void Reset();   // looks for all of them; whoever loads the model does so once
    static DummyType GetDummyType(std::string_view name);
    // A point that the model lacks is its root.
    SceneObject& GetDummyTransform(DummyType type) const;
    bool HasMissingTransform() const {
        return std::ranges::any_of(LstDummy, [](const Dummy& dummy) { return !dummy.object; });
    }
    Vector3 GetDummyPosition(DummyType type) const { return GetDummyTransform(type).WorldPosition(); }

    // Two switches, for the model's owner and for everybody else: it is drawn while both are on.
    void Show(bool show);
    void EnableRenderer(bool enable);

private:
    void InitDummy(SceneObject& object);
    void GetAddRenderer(SceneObject& object);
    void ShowInner();
    bool ObjectActive_ = true, RenderActive_ = true;
};
