#pragma once
#include "engine/render/renderer.h"

// Draws lines over all screens.
class IAnalyticalLine {
public:
    virtual void OnRenderLine() = 0;

protected:
    ~IAnalyticalLine() = default;
};

namespace GameLogic {
// Sits on the camera of the screens, and makes the blurred, darkened backdrops of full-screen dialogs.
class UICamera : public Component {
public:
    static UICamera* Instance();   // the latest

    // Returns the picture that is darkened now and then blurred a little more every `timeStep` seconds, until
    // that was done `iteration` times, the darkening included. It is good until ReleaseTexture(). Where
    // nothing can be blurred it is the picture itself.
    Ref<Texture> GetBlurredTexture(const Ref<Texture>& RawTexture, float timeStep, int iteration,
                                   float blurAmount, float darken);
    void ReleaseTexture();

    void SetSituationAnalyticalLine(const ListenerRef<IAnalyticalLine>& drawLine) { line_ = drawLine; }

    void WhenCreated() override;
    void EveryFrame() override;

private:
    static constexpr int size = 512;   // of the blurred picture
    void Pass(const Ref<Texture>& from);
    void OnDrawn();

    ListenerRef<IAnalyticalLine> line_;
    Ref<Material> material_;
    Ref<RenderTarget> blur_, between_;   // between the vertical and the horizontal half of a pass
    int passes_ = 0, mostPasses_ = 0;
    float spread_ = 0, passed_ = 0, timeStep_ = 0;
};
}   // namespace GameLogic
