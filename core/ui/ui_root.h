#pragma once
#include "core/mono_singleton.h"
#include "engine/render/canvas.h"

// The one root of all screens: its canvas covers the screen, and they stand on its object.
class UIRoot : public MonoSingleton<UIRoot> {
public:
    HAS_FIELDS;
    static UIRoot& Instance();   // with its canvas and camera, where no scene brought them

    ::Canvas& GetCanvas() const { return *canvas_; }
    RectObject& Mount() const { return OwnerRect(); }
    const ::Camera* Camera() const { return canvas_->RootCamera(); }
    float Scale() const { return canvas_->ScaleFactor(); }
    const Vector2& ReferenceResolution() const { return canvas_->referenceResolution; }

    void Init() override;
    void EveryFrameLate() override;

private:
    Ref<::Canvas> canvas_;
    float scale_ = 0;   // at which the texts on the screen were made
};
