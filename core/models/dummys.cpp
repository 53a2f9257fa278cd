/*
 * Walks the tree of a model and lists its attachment points, mesh renderers and trails, so that a
 * point can be found by type and the whole model shown or hidden. Reset builds the lists anew;
 * showing and hiding use only these lists, so parts that are added later aren't affected until the
 * next Reset. Parts destroyed since then are skipped.
 */
#include "core/models/dummys.h"
#include "engine/render/shape.h"

DummyType Dummys::GetDummyType(std::string_view name) {
    if (name == "Bone_x_rotate") return Dummy_body;
    // Of the four types left out here, the body is found only by the bone name above; the names of
    // the others count as no attachment point.
    for (const EnumText& text : EnumTexts(DummyType()))
        if (name == text.name && text.value != Dummy_none && text.value != Dummy_collider &&
            text.value != Dummy_body && text.value != Dummy_self)
            return DummyType(text.value);
    return Dummy_none;
}

void Dummys::Reset() {
    for (SolidShape* const shape : Owner().GetAllBelow<SolidShape>()) shape->Make();   // creates their meshes
    LstDummy.clear();
    AllRenderers.clear();
    PartRenderers.clear();
    AllTrails.clear();
    InitDummy(Owner());
}

void Dummys::InitDummy(SceneObject& object) {
    for (std::size_t i = 0; i < object.ChildCount(); ++i) {
        SceneObject& child = object.Child(i);
        if (const DummyType type = GetDummyType(child.Name()); type != Dummy_none)
            LstDummy.push_back({type, &child});
        // Going down first puts the renderers of deeper objects ahead of their parent's in the
        // lists. Attachment points are in the opposite order, parent first.
        InitDummy(child);
        AddRenderers(child);
    }
}

// Objects with "Part_" in their names are for when the actor changes its shape, and are hidden until then.
void Dummys::AddRenderers(SceneObject& object) {
    const bool hasBody = object.Get<SolidShape>(),
               isHiddenAtFirst = object.Name().find("Part_") != std::string::npos;
    for (MeshRenderer* const renderer : object.GetAll<MeshRenderer>()) {
        AllRenderers.push_back(renderer);
        // Happens only for an object with a mesh renderer; a mere group with such a name stays
        // active.
        if (isHiddenAtFirst) object.SetActive(false);
        if (hasBody || isHiddenAtFirst) PartRenderers.push_back(renderer);
    }
    for (TrailRenderer* const trail : object.GetAll<TrailRenderer>()) AllTrails.push_back(trail);
}

SceneObject& Dummys::GetDummyTransform(DummyType type) const {
    // If several points have the same type, the first one that still exists is taken. Without any,
    // callers get the owner, so they need no check for null.
    for (const Dummy& dummy : LstDummy)
        if (dummy.type == type && dummy.object) return *dummy.object;
    return Owner();
}

void Dummys::Show(bool show) {
    objectActive_ = show;
    ShowInner();
}

void Dummys::EnableRenderer(bool enable) {
    renderActive_ = enable;
    ShowInner();
}

void Dummys::ShowInner() {
    // Both switches have to be on: after Show(false), EnableRenderer(true) is remembered but shows
    // nothing until Show(true).
    for (const Weak<MeshRenderer>& renderer : AllRenderers)
        if (renderer) renderer->SetEnabled(objectActive_ && renderActive_);
    for (const Weak<TrailRenderer>& trail : AllTrails)
        if (trail) trail->SetEnabled(objectActive_ && renderActive_);
}
