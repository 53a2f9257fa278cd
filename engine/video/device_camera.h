#pragma once
#include "engine/render/texture.h"
#include <functional>
#include <memory>

// The camera of a phone or desktop. Ask the player for permission before using it.
class DeviceCamera {
public:
    static inline std::function<void(const std::function<void(bool allowed)>& answer)> AskPermission =
        [](const auto& answer) { answer(true); };   // desktops ask by themselves, if at all
    // Opens the first camera, at about the requested size. Null if there is none, or it can't be used. Tests
    // replace this function.
    static std::function<std::unique_ptr<DeviceCamera>(int width, int height, int rate)> Open;

    virtual ~DeviceCamera() = default;
    virtual const Ref<Texture>& Picture() const = 0;
    virtual void Update() = 0;                            // called once a frame: gets the latest picture
    virtual bool IsUpsideDown() const { return false; }   // the device is held upside down
};
