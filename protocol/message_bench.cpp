#include "protocol/json.h"
#include "protocol/messages/room_requests.h"
#include "protocol/messages/rooms.h"
#include <benchmark/benchmark.h>
#include <chrono>
#include <rapidjson/writer.h>

namespace {
using namespace GameMsg;
using Json = rapidjson::Value;
using Writer = rapidjson::Writer<rapidjson::StringBuffer>;
using Roomer = EnterRoomResponse::MsgRoomInfo::MsgRoomersInfo::MsgRoomerInfo;

template <class T> void Get(const Json& json, T& value) {
    if constexpr (std::is_same_v<T, MaybeText>)
        value = std::string(json.GetString(), json.GetStringLength());
    else if constexpr (std::is_same_v<T, bool>)
        value = json.IsBool() ? json.GetBool() : json.GetInt() != 0;
    else if constexpr (std::is_same_v<T, std::vector<std::int32_t>>)
        for (const Json& element : json.GetArray()) value.push_back(element.GetInt());
    else if constexpr (std::is_enum_v<T>)
        value = T(json.GetInt());
    else
        value = json.Get<T>();
}

template <class T> void Put(Writer& out, const T& value) {
    if constexpr (std::is_same_v<T, MaybeText>) {
        if (value)
            out.String(value->data(), unsigned(value->size()));
        else
            out.Null();
    } else if constexpr (std::is_same_v<T, bool>) {
        out.Bool(value);
    } else if constexpr (std::is_same_v<T, std::vector<std::int32_t>>) {
        out.StartArray();
        for (const auto element : value) out.Int(element);
        out.EndArray();
    } else {
        out.Int64(std::int64_t(value));
    }
}

// clang-format off
#define EACH_ROOMER_FIELD(F)                                                                                 \
    F("name", Name)                                                                                          \
    F("uid", Uid)                                                                                            \
    F("level", Level)                                                                                        \
    F("lookFace", LookFace)                                                                                  \
    F("jewelry", Jewelry)                                                                                    \
    F("isMaster", IsMaster) F("vipLev", VipLev) F("heroId", HeroId) F("confirmed", Confirmed) F(             \
        "confirmEnter", ConfirmEnter) F("skinId", SkinId) F("runePageId", RunePageId)                        \
        F("runePageName", RunePageName) F("geniusSkillId", GeniusSkillId) F("petId", PetId) F(               \
            "invitePermission", InvitePermission) F("rolledHeroes", RolledHeroes) F("rollTimes", RollTimes)  \
            F("ladderLevel", LadderLevel) F("swapPosState", SwapPosState) F("spRoomerId", SpRoomerId)        \
                F("spCountDownTime", SpCountDownTime) F("headFrame", HeadFrame) F("score", Score)            \
                    F("reputation", Reputation) F("ladderStatusFlag", LadderStatusFlag)                      \
                        F("catchUid", CatchUid) F("sex", Sex) F("customLookFace", CustomLookFace)            \
                            F("signCustomLookFace", SignCustomLookFace) F("readystate", Readystate)          \
                                F("auth", Auth) F("npId", NpId) F("oftenUseHero", OftenUseHero)              \
                                    F("spHeroState", SpHeroState) F("spHeroRoomerId", SpHeroRoomerId)        \
                                        F("spHeroPosList", SpHeroPosList)                                    \
                                            F("spHeroCountDownTime", SpHeroCountDownTime)                    \
                                                F("mandateAI", MandateAI) F("roomerType", RoomerType)        \
                                                    F("headgear", Headgear) F("praise", Praise)              \
                                                        F("eyeSkinId", EyeSkinId) F("way", Way)              \
                                                            F("advanceHeroId", AdvanceHeroId)                \
                                                                F("cpTitle", CpTitle)
#define EACH_REQUEST_FIELD(F)                                                                                \
    F("roomId", RoomId) F("type", Type) F("section", Section) F("pos", Pos) F("heroId", HeroId)
// clang-format on

#define READ_FIELD(key, Property)                                                                            \
    if (const auto found = json.FindMember(key); (message.Has##Property = found != json.MemberEnd()))        \
        Get(found->value, message.Property);
#define WRITE_FIELD(key, Property)                                                                           \
    out.Key(key, sizeof key - 1);                                                                            \
    Put(out, message.Property);

struct Request {
    using Message = SelectAIRequset;
    static void Fill(Message& message) { message.RoomId = 3'000'000'000; }
    static void ReadByHand(Message& message, const Json& json) { EACH_REQUEST_FIELD(READ_FIELD) }

    static void WriteByHand(const Message& message, Writer& out) {
        out.StartObject();
        EACH_REQUEST_FIELD(WRITE_FIELD)
        out.EndObject();
    }
};

// A whole room with ten players; only these fields are compared.
struct Room {
    using Message = EnterRoomResponse;

    static void Fill(Message& message) {
        message.Clear();
        message.RoomInfo.RoomersInfo.resize(10);
        for (auto& seat : message.RoomInfo.RoomersInfo) {
            ClearFields(Roomer::fields, &seat.RoomerInfo);
            seat.RoomerInfo.Name = "Summoner of ten";
            seat.RoomerInfo.Uid = "1000000000000000001";
            seat.RoomerInfo.OftenUseHero = {1001, 1002, 1003};
        }
    }

    static void ReadByHand(Message& room, const Json& json) {
        for (const Json& seat : json["roomInfo"]["roomersInfo"].GetArray()) {
            Roomer& message = room.RoomInfo.RoomersInfo.emplace_back().RoomerInfo;
            const Json& json = seat["roomerInfo"];
            EACH_ROOMER_FIELD(READ_FIELD)
        }
    }

    static void WriteByHand(const Message& room, Writer& out) {
        out.StartObject();
        out.Key("roomInfo");
        out.StartObject();
        out.Key("roomersInfo");
        out.StartArray();
        for (const auto& seat : room.RoomInfo.RoomersInfo) {
            const Roomer& message = seat.RoomerInfo;
            out.StartObject();
            out.Key("roomerInfo");
            out.StartObject();
            EACH_ROOMER_FIELD(WRITE_FIELD)
            out.EndObject();
            out.EndObject();
        }
        out.EndArray();
        out.EndObject();
        out.EndObject();
    }
};

template <class Step> double nanoseconds(int times, Step step) {
    const auto start = std::chrono::steady_clock::now();
    for (int i = 0; i < times; ++i) step();
    return std::chrono::duration<double, std::nano>(std::chrono::steady_clock::now() - start).count() / times;
}

void Report(benchmark::State& state, double hand, double table) {
    using benchmark::Counter;
    state.counters["hand_ns"] = Counter(hand, Counter::kAvgIterations);
    state.counters["table_ns"] = Counter(table, Counter::kAvgIterations);
    state.counters["ratio"] = table / hand;
}

// Each is compared with code written by hand for every field. The ratio should stay below 1.
template <class Case> void ReadThroughTable(benchmark::State& state) {
    typename Case::Message message;
    Case::Fill(message);
    const std::string body = message.SerializeToBytes();
    double hand = 0, table = 0;
    for (auto _ : state) {
        hand += nanoseconds(100, [&] {
            message.Clear();
            rapidjson::Document json;
            json.Parse(body.data(), body.size());
            Case::ReadByHand(message, json);
        });
        table += nanoseconds(100, [&] {
            message.Clear();
            message.Deserialize(body);
        });
    }
    Report(state, hand, table);
}

template <class Case> void WriteThroughTable(benchmark::State& state) {
    typename Case::Message message;
    Case::Fill(message);
    double hand = 0, table = 0;
    for (auto _ : state) {
        hand += nanoseconds(100, [&] {
            rapidjson::StringBuffer buffer;
            Writer out(buffer);
            Case::WriteByHand(message, out);
            benchmark::DoNotOptimize(std::string(buffer.GetString(), buffer.GetSize()));
        });
        table += nanoseconds(100, [&] { benchmark::DoNotOptimize(message.SerializeToBytes()); });
    }
    Report(state, hand, table);
}

BENCHMARK(ReadThroughTable<Request>);
BENCHMARK(WriteThroughTable<Request>);
BENCHMARK(ReadThroughTable<Room>);
BENCHMARK(WriteThroughTable<Room>);
}   // namespace
