#pragma once
#include "engine/render/renderer.h"

// Draws lines on top of all screens.
class IAnalyticalLine {
public:
    virtual void OnRenderLine() = 0;

protected:
    ~IAnalyticalLine() = default;
};

namespace GameLogic {
// Sits on the camera of the screens, and creates the blurred, darkened backdrops of full-screen dialogs.
class UICamera : public Component {
public:
    static UICamera* Instance();   // the latest one

    // Returns a darkened copy of the picture, which is then blurred a little more every `timeStep` seconds.
    // `iteration` is the total number of passes, including the first one, which only darkens. The copy is
    // valid until ReleaseTexture(). If pictures can't be blurred, returns the original.
    Ref<Texture> GetBlurredTexture(const Ref<Texture>& RawTexture, float timeStep, int iteration,
                                   float blurAmount, float darken);
    void ReleaseTexture();

    void SetSituationAnalyticalLine(const ListenerRef<IAnalyticalLine>& drawLine) { line_ = drawLine; }

    void WhenCreated() override;
    void EveryFrame() override;

private:
    static constexpr int size = 512;   // width and height of the blurred picture
    void Pass(const Ref<Texture>& from);
    void OnDrawn();

    ListenerRef<IAnalyticalLine> line_;
    Ref<Material> material_;
    Ref<RenderTarget> blur_, between_;   // between_: the result of the vertical half of a pass
    int passes_ = 0, maxPasses_ = 0;
    float spread_ = 0, passed_ = 0, timeStep_ = 0;
};
}   // namespace GameLogic
