#pragma once
#include "platform/sdk/sdk.h"

// Which class provides each feature on a platform. Features that a builder doesn't name keep their class from
// sdk.h.
struct StandaloneSDKBuilder {
    static SDK GetSDK();
};

struct AndroidReleaseSDKBuilder {
    static SDK GetSDK();
};
#ifdef __ANDROID__
using PlatformSDKBuilder = AndroidReleaseSDKBuilder;
#else
using PlatformSDKBuilder = StandaloneSDKBuilder;
#endif
