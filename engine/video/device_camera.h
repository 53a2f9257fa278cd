#pragma once
#include "engine/render/texture.h"
#include <functional>
#include <memory>

// The camera of a phone or desktop. Who wants pictures asks the player first.
class DeviceCamera {
public:
    static inline std::function<void(const std::function<void(bool allowed)>& answer)> AskPermission =
        [](const auto& answer) { answer(true); };   // desktops ask by themselves, where they do
    // The first one there is, about as large as asked; none: there is none, or it can't be had. Tests have
    // their own.
    static std::function<std::unique_ptr<DeviceCamera>(int width, int height, int rate)> Open;

    virtual ~DeviceCamera() = default;
    virtual const Ref<Texture>& Picture() const = 0;
    virtual void Update() = 0;                          // once a frame: has the latest picture from then on
    virtual bool UpsideDown() const { return false; }   // the device is held the other way round
};
