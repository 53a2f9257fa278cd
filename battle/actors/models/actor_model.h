/*
 * Ties an actor's position and rotation to a scene object that is loaded from a table row. Init
 * must succeed before staticData() and ModelID() are used, since both read the stored row. Derived
 * classes decide how the object is shown and can change how it is loaded; disposal gives it back
 * to ResourcesMgr. A skin groups such models and announces the current one through its notifier.
 */
#pragma once
#include "base/class_name.h"
#include "base/game_logging.h"
#include "base/notifier.h"
#include "core/assets/resources_mgr.h"
#include "core/engine_object.h"
#include "core/models/logic_transform.h"
#include "core/sound/wwise_controller.h"

// A scene object that represents an actor, as described by a table row. If its template is missing there is
// no object, but the model still has a position.
template <class Data> class ActorModel : public EngineBase {
public:
    ~ActorModel() override { ReleaseObject(); }

    virtual bool Init(const Data* data) {
        if (!data) {
            GameLogging::Error("Can't create a model without {0}", ClassName(typeid(Data)));
            return false;
        }
        // LoadEngine reads the row, so it must be stored first. The model keeps just a pointer:
        // the row must outlive it.
        staticData_ = data;
        return LoadEngine();
    }

    const Data& staticData() const { return *staticData_; }
    int ModelID() const { return staticData_->ModelID; }

    SceneObject* engineObject() const override { return object_ ? object_.get() : nullptr; }
    virtual void Show(bool show) = 0;
    void Dispose() override { ReleaseObject(); }

    ILogicTransform& LogicTransform() { return transform_; }
    // With an object, its transform decides; the stored copy answers while there is none.
    // SetPosition therefore writes both.
    virtual Vector3 Position() const { return object_ ? transform_.Position() : position_; }

    virtual void SetPosition(const Vector3& position) {
        position_ = position;
        transform_.SetPosition(position);
    }

    virtual Quaternion Rotation() const { return object_ ? transform_.Rotation() : rotation_; }

    virtual void SetRotation(const Quaternion& rotation) {
        rotation_ = rotation;
        transform_.SetRotation(rotation);
    }

    virtual void LookAtPos(const Vector3& position) {
        // A direction of almost zero length gives no usable rotation. The limit applies to the
        // square, so it is about 0.003 units.
        if (const Vector3 way = position - Position(); way.LengthSquared() > 1e-5f)
            SetRotation(Quaternion::LookRotation(way));
    }

    Vector3 Forward() const { return Rotation() * Vector3{0, 0, 1}; }

    void Post3DSoundEvent(const std::string& event) const {
        if (object_) WwiseController::Instance().Post3DEvent(event, object_.get());
    }

protected:
    virtual bool LoadEngine() { return Load(LoadType::Normal); }

    // Returns true even if nothing was loaded, as the model can do without an object.
    bool Load(LoadType type) {
        if (!staticData_->QualityPath.empty())
            if (const auto loaded =
                    ResourcesMgr::Instance().GetRes<SceneObject>(staticData_->QualityPath, type)) {
                // Bind comes first, because InitEngineObject calls Show, whose implementations may
                // need the bound object.
                Bind(loaded);
                InitEngineObject(*loaded);
            }
        return true;
    }

    virtual void InitEngineObject(SceneObject& object) {
        // A scale of 0 or less keeps the template's own scale.
        if (const float scale = staticData_->Scale; scale > 0) object.SetScale({scale, scale, scale});
        Show(false);
    }

    void Bind(const Ref<SceneObject>& object) {   // uses this object from now on
        object_ = object;
        transform_.SetTransform(object.get());
    }

    Vector3 position_;
    Quaternion rotation_;

private:
    // May run twice, in Dispose and again in the destructor; the second time there is no object
    // left to recycle. The transform lets go of the object before it is recycled, and recycling
    // needs just a reference that isn't empty.
    void ReleaseObject() {
        transform_.Dispose();
        if (object_) object_->SetActive(false);
        if (!object_.Empty()) ResourcesMgr::Instance().RecycleRes(object_);
        object_ = nullptr;
    }

    const Data* staticData_ = nullptr;
    Ref<SceneObject> object_;
    ILogicTransform transform_;
};

// A skin: several models, one of which is shown.
template <class Model, class Data> class ActorSkin : public EngineBase {
public:
    virtual void Init(const Data& skinData) { staticData_ = &skinData; }
    const Data& staticData() const { return *staticData_; }
    int SkinID() const { return skinID_; }
    int RelativeSkinID() const { return relativeSkinID_; }   // the server's number, which children inherit
    const std::string& IconPath() const { return iconPath_; }
    const std::string& SquareIconPath() const { return squareIconPath_; }

    TSimpleNotifier<Ref<Model>> NotifierModel;
    const Ref<Model>& curModel() const { return NotifierModel.Value(); }
    void SetcurModel(const Ref<Model>& model) { NotifierModel.SetValue(model); }
    const std::vector<Ref<Model>>& ModelList() const { return modelList_; }
    virtual Ref<Model> GetModel(int modelID) = 0;

    SceneObject* engineObject() const override { return curModel() ? curModel()->engineObject() : nullptr; }

    void Dispose() override {
        // The list is emptied before the models are disposed of, so a second call finds nothing to
        // do.
        for (const Ref<Model>& model : std::exchange(modelList_, {})) model->Dispose();
    }

protected:
    int skinID_ = 0, relativeSkinID_ = 0;
    std::string iconPath_, squareIconPath_;
    std::vector<Ref<Model>> modelList_;

private:
    const Data* staticData_ = nullptr;
};
