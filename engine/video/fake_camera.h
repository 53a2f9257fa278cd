#pragma once
#include "engine/video/device_camera.h"

// For tests. Sees one picture, whatever the device is.
struct FakeCamera : DeviceCamera {
    explicit FakeCamera(Ref<Texture> picture) : picture(std::move(picture)) {}
    const Ref<Texture>& Picture() const override { return picture; }
    void Update() override {}
    const Ref<Texture> picture;
};
