#pragma once
#include "core/app/port.h"
#include "core/ui/graphics/ui_maskable_graphic.h"
#include "core/ui/ui_events.h"

class CoreUtil;

namespace GameUI {
// Places a hero in a small set, and films it into a texture. Implemented by the heroes' module.
class IExhibitionDirector : public Object {
public:
    virtual void Show(int actorId, int initYaw, int sceneId, const Vector3& cameraOffset) = 0;
    virtual void Hide() = 0;
    virtual void Update(float elapse) = 0;
    virtual void Dispose() = 0;
    virtual Ref<::Texture> Texture() const = 0;   // null while nothing is shown
    virtual bool OnUITouchDown(const Gesture& gesture) = 0;
    virtual bool OnUITouchUp(const Gesture& gesture) = 0;
    virtual bool OnUIDrag(const Gesture& gesture) = 0;
    virtual bool OnUIClick(const Gesture& gesture) = 0;
};
}   // namespace GameUI
namespace Ports {
PORT(ExhibitionDirector, Create, Ref<GameUI::IExhibitionDirector>(CoreUtil*));
}   // namespace Ports

namespace GameUI {
// The angle from which each actor is first seen on a screen.
struct UIExhibitionShowOverrideElement {
    int ID = 0, Yaw = 0;   // the actor's id; degrees
    HAS_FIELDS;
};

// A file that a UIExhibitionImage can name. None does so yet.
struct UIExhibitionShowOverride {
    std::string Description;
    UIExhibitionShowOverrideElement Default;
    std::vector<UIExhibitionShowOverrideElement> ActorDatas;
    HAS_FIELDS;
};

// Shows a hero on a screen. Players can rotate it by dragging.
class UIExhibitionImage : public UIMaskableGraphic,
                          public IUITouchDownEvent,
                          public IUITouchUpEvent,
                          public IUIDragEvent,
                          public IUIClickEvent {
public:
    HAS_FIELDS;
    int SceneId() const { return sceneId_; }
    int ActorId() const { return actorId_; }
    void SetActorId(int id) { Switch(actorId_, id); }
    // An additional offset of the camera. Takes effect the next time that a hero is shown.
    const Vector3& CameraOffset() const { return cameraOffset_; }
    void SetCameraOffset(const Vector3& offset) { cameraOffset_ = offset; }
    int InitYaw() const { return initYaw_; }
    void SetInitYaw(int degrees) { initYaw_ = degrees; }
    int GetActorInitYaw(int actorId) const;
    bool preserveAspect() const { return preserveAspect_; }
    void SetPreserveAspect(bool preserve);

    Ref<Texture> texture() const { return director_ ? director_->Texture() : nullptr; }
    Ref<Texture> mainTexture() const override;
    void OnUpdate(float elapse) override;

    bool OnUITouchDown(const Gesture& g) override {
        return director_ && director_->OnUITouchDown(ToFilmGesture(g));
    }

    bool OnUITouchUp(const Gesture& g) override {
        return director_ && director_->OnUITouchUp(ToFilmGesture(g));
    }

    bool OnUIDrag(const Gesture& g) override { return director_ && director_->OnUIDrag(g); }
    bool OnUIClick(const Gesture& g) override { return director_ && director_->OnUIClick(ToFilmGesture(g)); }

protected:
    void OnInit() override;
    void OnStart() override;
    void OnEnd() override;
    void OnShow() override;
    void OnHide() override;
    void OnPopulateMesh(VertexBuilder& toFill) override;

private:
    void Switch(int& id, int to);
    void ShowActor();
    Rect VisibleArea() const;                       // the area of the control that shows the film
    Gesture ToFilmGesture(Gesture gesture) const;   // converts a gesture as if the film filled the screen

    int sceneId_ = 0, actorId_ = 0;   // below 1: none
    Vector3 cameraOffset_;
    int initYaw_ = 0;
    std::string yawOverride_;   // the path of a UIExhibitionShowOverride
    bool playOnShow_ = true, preserveAspect_ = false;
    std::map<int, int> yaws_;   // by actor
    Ref<IExhibitionDirector> director_;
};
}   // namespace GameUI
