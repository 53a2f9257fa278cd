#pragma once
#include "platform/device/java_side.h"

// The objects of the Java side, and requests to Android itself.
struct AndroidHelper {
    static constexpr JavaObject Plugin{"me.velmar.moba.EnginePlugin"};      // the device
    static constexpr JavaObject SDKPlugin{"me.velmar.sdktool.SDKPlugin"};   // the SDKs
    static constexpr JavaObject Activity{"android.app.Activity"};           // the one that shows the game
    static constexpr JavaObject TelephonyManager{"android.telephony.TelephonyManager"};
    static constexpr JavaObject Version{"android.os.Build$VERSION"};
    static constexpr JavaObject System{"java.lang.System"};
    static constexpr JavaObject Crashlytics{"com/crashlytics/android/Crashlytics"};

    static std::string GetSODir() { return Activity.Ask("getDir", std::string(), "libs", 0); }
    // Loads a native library. Libraries from updates must be signed.
    static void LoadSo(const std::string& path);

    // Reports an error to the platform's crash reporter. Each line of the stack trace is one frame:
    // "Game.Room.Enter (System.Int32 id) [0x00012] in /client/room.cs:42"
    static void RecordException(const std::string& name, const std::string& reason,
                                const std::string& stackTraceString);
    // Frames with "class", "method", "file" and "line". Empty if the first line isn't a frame.
    static std::vector<TextMap> ParseStackTraceString(const std::string& stackTraceString);
};
