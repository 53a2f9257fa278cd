#include "battle/actors/models/role_model.h"
#include "base/global_define.h"
#include "battle/actors/charactor_director.h"
#include "battle/actors/charactor_helper.h"
#include "battle/ports.h"
#include "battle/world/terrain.h"
#include "engine/layers.h"

void RoleModelBase::_InitEngineObject(SceneObject& object) {
    ::Dummys* const held = object.Get<::Dummys>();
    ::Dummys& dummys = held ? *held : object.Add<::Dummys>();
    dummys.Reset();
    dummys_ = &dummys;
    ActorModel::_InitEngineObject(object);
    if (DynamicCharactor* const actor = Context()) actor->OnEngineObjectChange(&object);
}
void RoleModelBase::Show(bool show) {
    if (SceneObject* const object = engineObject()) object->SetActive(show);
    if (dummys_) dummys_.get()->Show(show);
    if (Driver) Driver->Show(show);
}
void RoleModelBase::SetScale(float scale) {
    if (SceneObject* const object = engineObject()) object->SetScale({scale, scale, scale});
}
Vector3 RoleModelBase::GetObjSpaceDummyPosition(DummyType dummy) const {
    if (!dummys_) return {};
    return Rotation().Inverse() * (dummys_.get()->GetDummyPosition(dummy) - Position());
}
void RoleModelBase::Dispose() {
    ActorModel::Dispose();
    Driver = nullptr;
    context_ = {};
}

Vector3 RoleModelHelper::GetBirthPostion(const RoleModelBase* model, int parentActorId,
                                         const Vector3& position, const DynamicCharactorDirector& director) {
    const EACTORBIRTHTYPE type = model ? model->staticData().BirthType : EACTORBIRTHTYPE::Ground;
    if (type == EACTORBIRTHTYPE::Target) {
        if (const DynamicCharactor* const parent = director.GetDynamicCharactor(parentActorId))
            return GetDummyPosition(*parent, model->staticData().BirthDummy);
        GameLogging::Error("Create {0} error, parent not found", parentActorId);
    }
    if (const TerrainDataMgr& ground = TerrainDataMgr::Instance();
        type == EACTORBIRTHTYPE::Ground && ground.HasMap())
        return {position.x, ground.GetHeight(position.x, position.z), position.z};
    return position;
}
void RoleModelHelper::ChangeDummyRenderLayer(const RoleModelBase& model, bool visible) {
    const DynamicCharactor* const actor = model.Context();
    if (!actor) return;
    const int layer = visible ? actor->DefaultLayer : LayerByName(GlobalDefine::layerHide);
    for (const RoleModelBase* one : {&model, static_cast<const RoleModelBase*>(model.Driver.get())})
        if (one && one->Dummys())
            for (const Weak<MeshRenderer>& renderer : one->Dummys()->AllRenderers)
                if (renderer) renderer.get()->Owner().SetLayer(layer);
}
