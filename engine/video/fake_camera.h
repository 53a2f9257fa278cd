#pragma once
#include "engine/video/device_camera.h"

// A camera for tests, which always sees the same picture.
struct FakeCamera : DeviceCamera {
    explicit FakeCamera(Ref<Texture> picture) : picture(std::move(picture)) {}
    const Ref<Texture>& Picture() const override { return picture; }
    void Update() override {}
    const Ref<Texture> picture;
};
