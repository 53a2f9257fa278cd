#pragma once
#include "platform/sdk/sdk.h"

// Which class serves each feature on a platform. What a builder doesn't name stays as it is in sdk.h.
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
