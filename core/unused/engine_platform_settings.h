#pragma once

// Platform-specific startup settings of a sound engine. SoundEngine doesn't need them.
struct EnginePlatformSettings {
    struct {
        int m_PanningRule = 1;         // headphones
        int m_ChannelConfigType = 1;   // standard order of channels
        unsigned m_ChannelMask = 3;    // left and right
    } UserSettings;
    struct PlatformAdvancedSettings {
        bool m_RoundFrameSizeToHardwareSize = true;
    } AdvancedSettings;
};
