#pragma once
#include "core/ui/graphics/ui_graphic.h"
#include "engine/video/device_camera.h"
#include "lobby/profile/photos/ui_photo_tailor.h"

namespace GameUI {
// Shows the camera's picture, and looks for a QR code in its frame while it is visible. It reports the result
// once, and hides.
class UIQRCameraScanner : public UIGraphic {
public:
    HAS_FIELDS;
    enum Result : int { Found, NotAllowed, NoCamera, TimeOut };
    Multicast<int, const std::string&> Event;   // a Result, and the code's text

    const Ref<Texture>& texture() const { return texture_; }
    void SetTexture(const Ref<Texture>& texture);

    Ref<Texture> mainTexture() const override { return texture_ ? texture_ : materialTexture(); }
    void OnUpdate(float elapse) override;
    void WhenResized() override;

protected:
    void OnShow() override;
    void OnHide() override;
    void OnPopulateMesh(VertexBuilder& toFill) override;

private:
    struct Reader;
    void OnAllowed(bool allowed);
    Rect VisibleArea() const;
    void Capture();
    void Finish(Result result, const std::string& text = {});

    Rect uvRect_{0, 0, 1, 1};
    ClipWindow window_;
    float timeout_ = 5, scanDelay_ = 0.4f;   // seconds until it gives up, and between two pictures
    float passed_ = 0, secondsSinceCapture_ = 0;
    Ref<Texture> texture_;
    std::unique_ptr<DeviceCamera> camera_;
    std::shared_ptr<Reader> reader_;   // for the current scan
    bool upsideDown_ = false;
};
}   // namespace GameUI
