#pragma once
#include "core/mono_singleton.h"
#include "engine/render/canvas.h"

// The root of all screens: its canvas covers the display, and the screens are below its object.
class UIRoot : public MonoSingleton<UIRoot> {
public:
    HAS_FIELDS;
    static UIRoot& Instance();   // creates its canvas and camera if no scene contains them

    ::Canvas& GetCanvas() const { return *canvas_; }
    RectObject& Mount() const { return OwnerRect(); }
    const ::Camera* Camera() const { return canvas_->RootCamera(); }
    float Scale() const { return canvas_->ScaleFactor(); }
    const Vector2& ReferenceResolution() const { return canvas_->referenceResolution; }

    void Init() override;
    void EveryFrameLate() override;

private:
    Ref<::Canvas> canvas_;
    float scale_ = 0;   // the scale for which the texts on the screen were made
};
