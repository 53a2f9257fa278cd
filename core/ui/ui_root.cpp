/*
 * Supplies the one canvas that holds the screens. If no root exists yet, Instance builds a scene
 * with the canvas, its camera and the control object; after that, a change of the canvas scale
 * makes the texts anew.
 */
#include "core/ui/ui_root.h"
#include "core/ui/text/ui_text.h"
#include "core/ui/ui_camera.h"
#include "core/ui/ui_control.h"

FIELDS(UIRoot, FIELD_AS("canvas", canvas_))

UIRoot& UIRoot::Instance() {
    if (UIRoot* root = Reference()) return *root;
    SceneObject& scene = SceneObject::Create("UI");
    RectObject& object = RectObject::Create("UIRoot", &scene);
    Canvas& canvas = object.Add<Canvas>();
    canvas.pixelPerfect = true;
    SceneObject& eye = SceneObject::Create("UICamera", &scene);
    ::Camera& camera = eye.Add<::Camera>();
    camera.orthographic = true;
    // One world unit is one canvas unit, if the proportions match.
    camera.orthographicSize = canvas.referenceResolution.y / 2;
    camera.farPlane = 4000;
    camera.cullingMask = 0;      // meshes are drawn by other cameras
    camera.clearColor = false;   // keeps what they have drawn
    camera.depth = 100;
    canvas.camera = &camera;
    // Halfway to the far plane, which leaves equal depth in front of the canvas and behind it.
    canvas.planeDistance = 2000;
    eye.Add<GameLogic::UICamera>();
    object.Add<UIControl>();
    object.Add<UIRoot>();
    canvas.Fit();
    return MonoSingleton::Instance();
}

// The canvas must already be on this object, which is why Instance adds it before the root.
void UIRoot::Init() { canvas_ = Owner().Get<::Canvas>(); }

void UIRoot::EveryFrameLate() {
    // The new scale is stored while comparing, so a change rebuilds the texts once.
    if (const float scale = Scale(); std::exchange(scale_, scale) != scale)
        GameUI::UIFontUpdateTracker::RebuildAll();
}
