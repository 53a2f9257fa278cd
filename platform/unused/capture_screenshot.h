#pragma once
#include "core/app/universe_parts.h"
#include "engine/render/texture.h"
#include "engine/routine.h"

// Takes screenshots.
class CaptureScreenshot final : public BaseSceneBusiness {
public:
    using Captured = Callback<void(const Ref<Texture>& picture)>;
    void CaptureScreen(const Captured& callback);      // at the end of this frame
    void CaptureScreen(const std::string& fileName);   // saves it as a PNG file
    void DestroyCaptureScreen() { screenShot_ = nullptr; }
    const Ref<Texture>& screenShot() const { return screenShot_; }   // the latest one

private:
    void OnDispose() override { DestroyCaptureScreen(); }
    Routine Capture(Captured callback, std::string fileName);
    Ref<Texture> screenShot_;
};
