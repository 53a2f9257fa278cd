#pragma once
#include "base/files.h"
#include "engine/render/gl_device.h"
#include "engine/render/renderer.h"
#include <filesystem>

// A screen in memory, for machines without a display: the engine draws into a picture.
class PictureScreen {
public:
    explicit PictureScreen(Vector2 size) : device_(size, GlDevice::Screen::Memory) {}

    Image Read() { return device_.Read(nullptr); }

    bool Save(const std::string& path) {   // as PNG; creates the folder
        std::error_code ignored;
        std::filesystem::create_directories(std::filesystem::path(path).parent_path(), ignored);
        const std::vector<std::uint8_t> png = EncodePng(Read());
        return WriteFile(path, {reinterpret_cast<const char*>(png.data()), png.size()});
    }

private:
    OffscreenContext context_;
    GlDevice device_;
    Ref<Renderer> renderer_ = make<Renderer>(device_);
};
