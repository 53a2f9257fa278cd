#pragma once
#include "base/fields.h"
#include "battle/records/record_kinds.h"
#include "core/app/scene_type.h"
#include "net/recorded.h"
#include "net/remote_type.h"

// The recorded inputs of a session, one struct for each kind. They are transferred as FrameData, which
// contains the fields as bytes: numbers in fixed width, little-endian; texts with a flag byte (0: empty) and
// their length.

// One recorded input.
struct FrameData {
    RecordDataType DataType = RecordDataType::NONE;
    int Frame = 0;   // the frame of the client's clock in which it arrived
    int Num = 0;     // counts from 1 since the client's start
    std::string Content;
};

struct RunSceneData {
    static constexpr auto type = RecordDataType::RunScene;
    SceneType sceneType{};
    std::int64_t filePosition = 0;   // in the part fileIndex: where replay continues from here
    int fileIndex = 0;
    int bjTime = 0;   // seconds since 1970
    std::string content;
    HAS_FIELDS;
};

struct UDPData {
    static constexpr auto type = RecordDataType::UDPEvent;
    int RakNetStatus = 0;
    SocketEventType socketEventType{};
    RemoteType remoteType{};
    int eSocketError = 0;
    int Length = 0, Offset = 0;   // length and position of the message in the package
    int IMsgID = 0;
    std::string content;   // the package
    HAS_FIELDS;
};

struct CombatHeartData {
    static constexpr auto type = RecordDataType::CombatHeart;
    HeartBeatType heartBeatType{};
    int index = 0, deltaTime = 0;
    std::int64_t recvTime = 0, sendTime = 0;   // milliseconds
    HAS_FIELDS;
};

struct LobbyMsgData {
    static constexpr auto type = RecordDataType::LobbyMsg;
    RemoteType remoteType{};
    int IMsgID = 0;
    int sendDatatype = 0;   // a PackageType
    MsgType msgType{};
    std::string content;   // JSON
    HAS_FIELDS;
};

struct CombatMsgData {
    static constexpr auto type = RecordDataType::CombatMsg;
    RemoteType remoteType{};
    int IMsgID = 0;
    int packetReliability = 3;   // reliable and ordered
    MsgType msgType{};
    std::string content;   // the package
    HAS_FIELDS;
};

struct SettingConfigRecord {
    static constexpr auto type = RecordDataType::SettingConfig;
    std::string content;   // see record_helper.cpp
    HAS_FIELDS;
};

struct FingerData {
    // Added to `index` if the position is relative to the screen size.
    static constexpr int RelativeIndexOffset = 100;
    int index = 0;
    bool down = false;
    float x = 0, y = 0;
    HAS_FIELDS;
};

struct FingerDataList {
    static constexpr auto type = RecordDataType::Finger;
    std::vector<FingerData> list;
    HAS_FIELDS;
};

struct FPSData {
    static constexpr auto type = RecordDataType::FPS;
    std::int64_t FPS = 0;
    std::string content;   // always empty
    HAS_FIELDS;
};

std::string EncodeFields(const FieldTable& table, const void* fields);
AnyInputError DecodeFields(const FieldTable& table, void* fields, std::string_view bytes);

template <class Input> FrameData EncodeData(const Input& input) {
    return {.DataType = Input::type, .Content = EncodeFields(Input::fields, &input)};
}

template <class Input> AnyInputError DecodeData(Input& input, const FrameData& data) {
    if (data.DataType != Input::type) return AnyInputError::ArgsNull;
    return DecodeFields(Input::fields, &input, data.Content);
}
