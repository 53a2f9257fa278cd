#pragma once
#include "core/mono_singleton.h"
#include "engine/render/canvas.h"

// The dimensions of the screen, by which layouts and effects are scaled.
class UIControl : public MonoSingleton<UIControl> {
public:
    HAS_FIELDS;
    enum UIEventActiveOption { MSG = 1, PANEL = 2, ACTION = 4 };   // bits
    static UIControl& Instance();

    Canvas* UIcanvas() const { return canvas_.get(); }
    const Camera* UIRenderCamera() const { return canvas_->RootCamera(); }
    float DefaultScale() const;   // world units per unit of the reference resolution
    float EffectScale() const { return 1 / DefaultScale(); }
    float ScreenRatio() const;   // width divided by height
    void SetScreenRatio(float ratio) { screenRatio_ = ratio; }
    float ResolutionRate() const;   // the screen's ratio divided by the reference's

    // The part of the screen that isn't hidden by notches or rounded corners, in units of the reference
    // resolution. All zeros unless set; x is how far bars on the left side are moved in.
    Rect SafeArea;
    Rect GetSafeArea() const;   // the whole screen, in pixels
    void ApplySafeArea(const Rect& area);

    void Init() override;

private:
    Ref<Canvas> canvas_;
    float screenRatio_ = 0;   // 0: the screen's own
};
