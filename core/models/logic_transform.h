#pragma once
#include "engine/engine.h"

// The position, rotation and scale of a model. It can be used before the model's object is loaded: it then
// returns default values, and remembers the local position for the object.
class LogicTransformForEngine {
public:
    void SetTransform(SceneObject* object) {
        object_ = object;
        if (object && localPosition_ != Vector3()) object->SetPosition(localPosition_);
    }

    SceneObject* Transform() const { return object_ ? object_.get() : nullptr; }

    // World position.
    Vector3 Position() const { return object_ ? object_->WorldPosition() : Vector3(); }

    void SetPosition(const Vector3& position) {
        if (object_) object_->SetWorldPosition(position);
    }

    Vector3 LocalPosition() const { return object_ ? object_->Position() : localPosition_; }

    void SetLocalPosition(const Vector3& position) {
        localPosition_ = position;
        if (object_) object_->SetPosition(position);
    }

    Vector3 Forward() const { return object_ ? Rotation() * Vector3{0, 0, 1} : Vector3(); }
    Quaternion Rotation() const { return object_ ? object_->ToWorld().Rotation() : Quaternion(); }

    void SetRotation(const Quaternion& rotation) {
        if (object_) object_->SetRotation(Above().Inverse() * rotation);
    }

    Quaternion LocalRotation() const { return object_ ? object_->Rotation() : Quaternion(); }

    void SetLocalRotation(const Quaternion& rotation) {
        if (object_) object_->SetRotation(rotation);
    }

    // Returns the world scale, but sets the local one.
    Vector3 Scale() const { return object_ ? object_->ToWorld().Scale() : Vector3(); }

    void SetScale(const Vector3& scale) {
        if (object_) object_->SetScale(scale);
    }

    void SetParent(SceneObject* parent, bool reset = false) {   // null: the top of the scene
        if (!object_) return;
        SceneObject& object = *object_;
        object.SetParent(parent ? parent : &Engine::Get().Root());
        if (!reset) return;
        object.SetPosition(localPosition_);
        object.SetRotation({});
        object.SetScale({1, 1, 1});
    }

    void Dispose() {
        object_ = {};
        localPosition_ = {};
    }

private:
    Quaternion Above() const {
        const SceneObject* const parent = object_->Parent();
        return parent ? parent->ToWorld().Rotation() : Quaternion();
    }

    Weak<SceneObject> object_;
    Vector3 localPosition_;
};

using ILogicTransform = LogicTransformForEngine;
