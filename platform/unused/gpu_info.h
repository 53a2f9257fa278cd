#pragma once

// The abilities of a device's graphics processor.
struct GpuInfo {
    int version = 0, fillRate = 0, triangleRate = 0;
};
