/*
 * Gathers the plain types with which callers name an app, a permission or a place to the device
 * layer and read its answers; there is no logic here.
 */
#pragma once
#include <cstdint>

// Types shared by the device layer and its users.
struct DeviceDefine {
    enum class DeviceType { UnKnow, Android, IOS, Windows };

    struct DeviceLocation {
        double Latitude = 0, Longitude = 0;   // in degrees
    };

    enum class DeviceRunAppName { VX, QQ, AppleStoreComment };   // other apps that the client can start
    enum class DeviceRunAppResult { Success, Fail, FailBecauseNoApp, FailBecausePermissionDenied };

    // Each permission is one bit, so that a request can join several with |. The numbers are
    // passed on to the Java side as they are, so a bit must keep its meaning.
    enum class DevicePermissionType : std::int32_t {
        None = 0,
        ReadCalendar = 1 << 0,
        WriteCalendar = 1 << 1,
        Camera = 1 << 2,
        ReadContacts = 1 << 3,
        WriteContacts = 1 << 4,
        GetAccounts = 1 << 5,
        FineLocation = 1 << 6,
        CoarseLocation = 1 << 7,
        RecordAudio = 1 << 8,
        ReadPhoneState = 1 << 9,
        CallPhone = 1 << 10,
        ReadCallLog = 1 << 11,
        WriteCallLog = 1 << 12,
        AddVoiceMail = 1 << 13,
        UseSip = 1 << 14,
        ProcessOutgoingCalls = 1 << 15,
        BodySensors = 1 << 16,
        SendSMS = 1 << 17,
        ReceiveSMS = 1 << 18,
        ReadSMS = 1 << 19,
        ReceiveWapPush = 1 << 20,
        ReceiveMMS = 1 << 21,
        // Bit 22 is unassigned.
        ReadExternalStorage = 1 << 23,
        WriteExternalStorage = 1 << 24,
        // Combinations that features request.
        Storage = ReadExternalStorage | WriteExternalStorage,
        Nearby = FineLocation | CoarseLocation,
        ScanQrCode = Camera,
        // Bits 23, 24 and 8: 8388608 + 16777216 + 256 = 25166080.
        Voip = Storage | RecordAudio,
    };

    // Returned with the response to a request.
    enum class DevicePermissionCode { Storage, Nearby, ScanQrCode, Voip = 100 };
};
