/*
 * Converts the input structs to bytes and back by walking their field tables, so that a new kind
 * needs a table but no code of its own. Write and Read recurse through the same shapes, and each
 * case of one must mirror the other, because the bytes carry no field names or types.
 */
#include "battle/records/input_record.h"
#include "battle/records/bytes.h"

// Fields are stored in the order of these tables, not of the structs. Bytes written with a
// different order or type would be read into the wrong fields.
FIELDS(RunSceneData, FIELD(sceneType), FIELD(filePosition), FIELD(fileIndex), FIELD(bjTime), FIELD(content))
FIELDS(UDPData, FIELD(RakNetStatus), FIELD(socketEventType), FIELD(remoteType), FIELD(eSocketError),
       FIELD(Length), FIELD(Offset), FIELD(IMsgID), FIELD(content))
FIELDS(CombatHeartData, FIELD(heartBeatType), FIELD(index), FIELD(deltaTime), FIELD(recvTime),
       FIELD(sendTime))
FIELDS(LobbyMsgData, FIELD(remoteType), FIELD(IMsgID), FIELD(sendDatatype), FIELD(msgType), FIELD(content))
FIELDS(CombatMsgData, FIELD(remoteType), FIELD(IMsgID), FIELD(packetReliability), FIELD(msgType),
       FIELD(content))
FIELDS(SettingConfigRecord, FIELD(content))
FIELDS(FingerData, FIELD(index), FIELD(down), FIELD(x), FIELD(y))
FIELDS(FingerDataList, FIELD(list))
FIELDS(FPSData, FIELD(FPS), FIELD(content))

namespace {
void Write(const Shape& shape, const void* value, std::string& out) {
    switch (shape.kind) {
    case Kind::Record:
        for (const Field& field : shape.record->fields) Write(*field.shape, At(value, field), out);
        return;
    case Kind::List: {
        const std::size_t count = shape.list->size(value);
        Put(out, std::int32_t(count));
        for (std::size_t i = 0; i < count; ++i) Write(*shape.element, shape.list->at(value, i), out);
        return;
    }
    case Kind::String: {
        const auto& text = *static_cast<const std::string*>(value);
        // The text "ab" takes 7 bytes: flag 1, length 2 in four bytes, and the two characters. An
        // empty one takes just the flag.
        Put(out, !text.empty());
        if (!text.empty()) {
            Put(out, std::int32_t(text.size()));
            out += text;
        }
        return;
    }
    default:
        WithType(shape.kind, [&]<class T>(Type<T>) {
            if constexpr (std::is_arithmetic_v<T>) Put(out, *static_cast<const T*>(value));
        });
    }
}

// Expects a newly made value: list elements are added to those present, and a text with flag 0 is
// left as it is.
void Read(const Shape& shape, void* value, std::string_view& bytes) {
    switch (shape.kind) {
    case Kind::Record:
        for (const Field& field : shape.record->fields) Read(*field.shape, At(value, field), bytes);
        return;
    case Kind::List:
        // A count of zero or less reads no elements.
        for (auto left = Take<std::int32_t>(bytes); left > 0; --left)
            Read(*shape.element, shape.list->add(value), bytes);
        return;
    case Kind::String:
        if (Take<bool>(bytes)) *static_cast<std::string*>(value) = TakeText(bytes);
        return;
    default:
        WithType(shape.kind, [&]<class T>(Type<T>) {
            if constexpr (std::is_arithmetic_v<T>) *static_cast<T*>(value) = Take<T>(bytes);
        });
    }
}
}   // namespace

std::string EncodeFields(const FieldTable& table, const void* fields) {
    std::string bytes;
    Write({.kind = Kind::Record, .record = &table}, fields, bytes);
    return bytes;
}

// Fields read before the data ran out keep their new values, so callers must check the result
// before they use the struct. Bytes left over at the end are not an error.
AnyInputError DecodeFields(const FieldTable& table, void* fields, std::string_view bytes) try {
    Read({.kind = Kind::Record, .record = &table}, fields, bytes);
    return AnyInputError::Success;
} catch (const EndOfBytes&) {
    return AnyInputError::LengthError;
}
