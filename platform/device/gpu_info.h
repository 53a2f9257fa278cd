#pragma once

// How much a device's graphics can do.
struct GpuInfo {
    int version = 0, fillRate = 0, triangleRate = 0;
};
