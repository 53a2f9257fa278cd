#pragma once
#include "base/actor_controller_manager.h"
#include "base/vector.h"
#include "core/app/core_util.h"
#include "core/events/event_source.h"

// Base of everything that the client updates in a battle: an id, a table row, a position, and controllers
// that do the rest. Controllers communicate by the actor's own events, which are delivered only while it is
// enabled.
//
// Removing an actor disposes it: from then on it tests false, holds no references, and is never reused.
template <class T, class TData> class ActorBase : public Object, public EventSource<T> {
public:
    CoreUtil* Core = nullptr;   // from the universe that contains the actor

    virtual bool Init(const TData& data) {
        staticData_ = &data;
        controllers_.Init(static_cast<T*>(this));
        return true;
    }

    const TData& StaticData() const { return *staticData_; }
    int InstanceID() const { return instanceID_; }   // usually assigned by the server
    int ParentID = 0, TargetID = 0;                  // ids of other actors; 0: none

    Vector3 Position() const { return position_; }
    virtual void SetPosition(const Vector3& position) { position_ = position; }
    Quaternion Rotation() const { return rotation_; }
    void SetRotation(const Quaternion& rotation) { rotation_ = rotation; }

    const std::vector<int>& Children() const { return children_; }

    bool HasChild(int id) const {
        return std::find(children_.begin(), children_.end(), id) != children_.end();
    }

    bool AddChild(int id) {
        if (HasChild(id)) return false;
        children_.push_back(id);
        return true;
    }

    bool RemoveChild(int id) { return std::erase(children_, id) != 0; }

    bool AddController(const Ref<ActorController<T>>& controller) {
        return controllers_.AddController(controller);
    }

    template <class C> C* FindController() const { return controllers_.template Find<C>(); }

    using EventSource<T>::RaiseEvent;

    void RaiseEvent(int eventId, const EventArg& args = {}) {
        if (enable_) EventSource<T>::RaiseEvent(eventId, args);
    }

    virtual void OnEnter() {
        controllers_.OnEnter();
        SetEnable(true);
    }

    virtual void OnExit() {
        SetEnable(false);
        controllers_.OnExit();
    }

    bool Enable() const { return enable_; }

    void SetEnable(bool enable) {
        if (enable_ == enable) return;
        enable_ = enable;
        if (enable)
            OnEnable();
        else
            OnDisable();
    }

    virtual void OnEnable() { controllers_.SetEnable(true); }
    virtual void OnDisable() { controllers_.SetEnable(false); }

    virtual void OnUpdate(float elapse) {
        if (enable_) controllers_.Update(elapse);
    }

    virtual void Dispose() {
        enable_ = false;
        controllers_.Dispose();
        this->events_.Dispose();
        children_.clear();
        MarkDestroyed();
    }

protected:
    TActorControllerManager<T> controllers_;
    bool enable_ = false;
    int instanceID_ = -1;

private:
    const TData* staticData_ = nullptr;
    Vector3 position_;
    Quaternion rotation_;
    std::vector<int> children_;
};
