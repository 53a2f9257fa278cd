#pragma once
#include "battle/actors/charactor.h"
#include "battle/actors/models/actor_model.h"
#include "core/models/dummys.h"

// The body of an actor.
class RoleModelBase : public ActorModel<CharactorModelData> {
public:
    bool Enable = false;          // it follows what the actor does
    Ref<RoleModelBase> Driver;    // of a mount: who sits on it

    DynamicCharactor* Context() const { return context_.get(); }
    void SetContext(DynamicCharactor* actor) { context_ = actor; }

    void Show(bool show) override;
    ::Dummys* Dummys() const { return dummys_.get(); }   // null: it has no object
    // From the model's place to that point of its body, as if it looked north.
    Vector3 GetObjSpaceDummyPosition(DummyType dummy) const;
    void SetScale(float scale);
    void Dispose() override;

protected:
    void _InitEngineObject(SceneObject& object) override;

private:
    Weak<DynamicCharactor> context_;
    Weak<::Dummys> dummys_;
};

class DynamicCharactorDirector;
struct RoleModelHelper {
    // Where an actor with this model is born.
    static Vector3 GetBirthPostion(const RoleModelBase* model, int parentActorId, const Vector3& position,
                                   const DynamicCharactorDirector& director);
    // The layer of the actor, or the one that no camera sees.
    static void ChangeDummyRenderLayer(const RoleModelBase& model, bool visible);
};
