#pragma once
#include "base/vector.h"
#include "engine/component.h"

// A named object in the tree of a scene: it has a position relative to its parent, an active flag, a layer
// and components. The tree owns its objects. Destroy() ends an object and everything below it at once, but
// the memory is freed at the end of the frame, so that an object may be destroyed from within its own calls.
class SceneObject : public Object {
public:
    // Without a parent, it is at the top of the engine's tree.
    static SceneObject& Create(std::string name, SceneObject* parent = nullptr);
    SceneObject();   // for Create

    const std::string& Name() const { return name_; }
    void SetName(std::string name) { name_ = std::move(name); }
    int Id() const { return id_; }         // unique, never reused
    int Layer() const { return layer_; }   // below 0: no camera sees it
    void SetLayer(int layer) { layer_ = layer; }

    bool Active() const { return active_; }   // its own flag
    bool ActiveInHierarchy() const;
    void SetActive(bool active);

    SceneObject* Parent() const { return parent_; }
    void SetParent(SceneObject* parent, bool keepPlace = true);   // keepPlace: keeps its world position
    std::size_t ChildCount() const { return children_.size(); }
    SceneObject& Child(std::size_t index) const { return *children_.at(index); }
    std::size_t SiblingIndex() const;
    void SetSiblingIndex(std::size_t index);   // beyond the end: last
    bool IsBelow(const SceneObject& other) const;
    // The first object of that name here or below, depth first.
    SceneObject* Find(std::string_view name);

    template <class T> T& Add() {
        auto component = make<T>();
        Attach(component, Component::StepsOf<T>());
        return *component;
    }

    template <class T> T* Get() const {   // the first component that is a T
        for (const Ref<Component>& c : components_)
            if (auto* found = dynamic_cast<T*>(c.get()); found && !c->Destroyed()) return found;
        return nullptr;
    }

    template <class T> std::vector<T*> GetAll() const {
        std::vector<T*> all;
        for (const Ref<Component>& c : components_)
            if (auto* found = dynamic_cast<T*>(c.get()); found && !c->Destroyed()) all.push_back(found);
        return all;
    }

    // The nearest T here or above.
    template <class T> T* GetAbove() const {
        for (const SceneObject* o = this; o; o = o->parent_)
            if (T* found = o->Get<T>()) return found;
        return nullptr;
    }

    // The first T here or below, depth first.
    template <class T> T* GetBelow() const {
        if (T* found = Get<T>()) return found;
        for (const Ref<SceneObject>& child : children_)
            if (T* found = child->GetBelow<T>()) return found;
        return nullptr;
    }

    template <class T> std::vector<T*> GetAllBelow() const {   // including this object
        std::vector<T*> all = GetAll<T>();
        for (const Ref<SceneObject>& child : children_)
            for (T* found : child->GetAllBelow<T>()) all.push_back(found);
        return all;
    }

    std::span<const Ref<Component>> Components() const { return components_; }
    // Adds a component that was created by its class's name: see template.h.
    void Attach(const Ref<Component>& component, std::uint8_t steps);

    void Destroy();
    void DestroyComponent(Component& component);

    virtual Vector3 Position() const { return position_; }   // relative to the parent, like the next two
    virtual void SetPosition(const Vector3& position);
    const Quaternion& Rotation() const { return rotation_; }
    void SetRotation(const Quaternion& rotation);
    const Vector3& Scale() const { return scale_; }
    void SetScale(const Vector3& scale);

    const Matrix4& ToWorld() const;
    Vector3 WorldPosition() const;
    void SetWorldPosition(const Vector3& position);
    // Increases if its position in the world may have changed since the last ToWorld().
    std::uint32_t MoveCount() const { return moveCount_; }
    virtual void OnParentRectChanged() {}   // the rectangle around it has changed

protected:
    friend class Engine;
    friend class Component;
    ~SceneObject() override;

    void MarkMoved();
    void Tell(void (Component::*hook)());   // calls its own components, in order
    void TellBelow(void (Component::*hook)());

private:
    void CheckActive();
    void DestroyTree();

    std::string name_;
    int id_;
    int layer_ = 0;
    bool active_ = true;
    SceneObject* parent_ = nullptr;
    std::vector<Ref<SceneObject>> children_;
    std::vector<Ref<Component>> components_;
    Vector3 position_;
    Quaternion rotation_;
    Vector3 scale_{1, 1, 1};
    mutable Matrix4 toWorld_;
    mutable bool toWorldValid_ = false;
    std::uint32_t moveCount_ = 0;
};
