#include "platform/unused/capture_screenshot.h"
#include "core/app/core_util.h"
#include "engine/render/renderer.h"
#include "native/packages/file_manager.h"

void CaptureScreenshot::CaptureScreen(const Captured& callback) {
    Core().Coroutine().Start(Capture(callback, ""));
}

void CaptureScreenshot::CaptureScreen(const std::string& fileName) {
    Core().Coroutine().Start(Capture({}, fileName));
}

Routine CaptureScreenshot::Capture(Captured callback, std::string fileName) {
    co_await EndOfFrame{};
    Image picture = Renderer::Get().Device().Read(nullptr);
    for (std::size_t i = 3; i < picture.rgba.size(); i += 4) picture.rgba[i] = 255;
    if (!fileName.empty()) {
        const std::vector<std::uint8_t> png = EncodePng(picture);
        FileManager::Instance().WriteFile(fileName, {reinterpret_cast<const char*>(png.data()), png.size()});
        co_return;
    }
    screenShot_ = make<Texture>(picture);
    if (callback) callback(screenShot_);
}
