#pragma once

// What a sound engine is told at its start on a platform of the game's own. SoundEngine needs none of it.
struct EnginePlatformSettings {
    struct {
        int m_PanningRule = 1;         // headphones
        int m_ChannelConfigType = 1;   // the usual order of channels
        unsigned m_ChannelMask = 3;    // left and right
    } UserSettings;
    struct PlatformAdvancedSettings {
        bool m_RoundFrameSizeToHardwareSize = true;
    } AdvancedSettings;
};
