/*
 * Checks how message classes turn bodies into fields and back in three formats: JSON objects,
 * tagged wire fields and records with fixed offsets. Outcome() and Read() turn the expected
 * exceptions into text, so that a table row can hold a body next to the exact error it must give.
 * Writing is compared byte by byte, because the other end depends on the exact layout. At the end,
 * Damage() feeds altered bodies to the same Deserialize() methods, where the only demand is that
 * they return or throw one of the two known exceptions.
 */
#include "base/format.h"
#include "base/log.h"
#include "protocol/json.h"
#include "protocol/messages.h"
#include "protocol/messages/activities.h"
#include "protocol/messages/battle_actors.h"
#include "protocol/messages/battle_attributes.h"
#include "protocol/messages/battle_login.h"
#include "protocol/messages/battle_teams.h"
#include "protocol/messages/connection.h"
#include "protocol/messages/local_battle_server.h"
#include "protocol/messages/login.h"
#include "protocol/messages/room_requests.h"
#include "protocol/messages/rooms.h"
#include "protocol/test_bytes.h"
#include <gmock/gmock.h>
#include <gtest/gtest.h>

namespace {
using namespace GameMsg;

// The outcome of reading or writing: empty, "missing NAME", or the error's text.
template <class Act> std::string Outcome(const Act& act) {
    // Only these two exception types become text. Any other one leaves the helper and fails the
    // test that called it.
    try {
        act();
        return "";
    } catch (const MissingField& error) {
        return std::string("missing ") + error.name;
    } catch (const MalformedMessage& error) {
        return error.what();
    }
}

template <class M> std::string Read(std::string_view body) {
    return Outcome([&] {
        // The message is dropped after reading, so a table of such calls can mix message classes:
        // each instance has the same plain function type.
        M message;
        message.Clear();
        message.Deserialize(body);
    });
}

// A key such as ticketId is needed only if the code of the object it belongs to is 0, and null
// counts as 0. Nested objects go by their own code: the outer 5 doesn't excuse an empty
// battleInfo, while the inner "1" does excuse one, even as a text. An empty object passes for a
// list, but an empty list doesn't pass for an object. The last body is cut off after five
// characters, hence the position in its error.
TEST(JsonMessage, RequiredKeysDependOnTheirObjectsCode) {
    const struct {
        std::string (*read)(std::string_view);
        const char *json, *outcome;
    } rows[] = {
        {Read<EnQueueResponse>, R"({"code":5})", ""},
        {Read<EnQueueResponse>, R"({"code":0})", "missing ticketId"},
        {Read<EnQueueResponse>, R"({"code":null,"order":1})", "missing ticketId"},
        {Read<EnQueueResponse>, R"({})", "missing code"},
        {Read<EnterRoomResponse>, R"({"code":5})", ""},
        {Read<EnterRoomResponse>, R"({"code":5,"battleInfo":{}})", "missing hadNotifiedEnter"},
        {Read<EnterRoomResponse>, R"({"battleInfo":{"code":"1"}})", ""},
        {Read<EnterRoomResponse>, R"({"battleInfo":null})", "battleInfo must be an object, not null"},
        {Read<QueryAllActivityResponse>, R"({"code":0,"fund":[]})", "fund must be an object, not []"},
        {Read<QueryAllActivityResponse>, R"({"code":0,"lanternExchange":[null]})",
         "lanternExchange must be an object, not null"},
        {Read<QueryAllActivityResponse>, R"({"code":0,"lanternExchange":{}})", ""},
        {Read<QueuePositionResponse>, R"({"code":0,"order":1,"rate":"inf"})",
         "rate must be a number in range, not \"inf\""},
        {Read<QueuePositionResponse>, R"({"code":0,"order":1,"rate":1e39})",
         "rate must be a number in range, not 1e39"},
        {Read<QueuePositionRequest>, R"({"code":0})", ""},
        {Read<QueuePositionRequest>, R"([])", "not an object"},
        {Read<QueuePositionRequest>, R"({"a":)", "Invalid value. (at 5)"},
    };
    for (const auto& row : rows) EXPECT_EQ(row.read(row.json), row.outcome) << row.json;
}

// Numbers may arrive as texts, booleans or fractions, which are cut to whole numbers. Each field
// has its own range: 2147483648 is one more than heroId can hold, while roomId takes 3000000000
// and refuses only 1e19. A null stores 0 and doesn't keep the default.
TEST(JsonMessage, ValuesAreConvertedToTheFieldsType) {
    const struct {
        const char *json, *outcome;
        double value;   // sum of HeroId, RoomId and Type
    } rows[] = {
        {R"({"heroId":7})", "", 7},
        {R"({"heroId":"-7"})", "", -7},
        {R"({"heroId":true})", "", 1},
        {R"({"heroId":null})", "", 0},
        {R"({"heroId":2.5})", "", 2},
        {R"({"heroId":[7]})", "heroId must be a number, not [7]", 0},
        {R"({"heroId":"x"})", "heroId must be a number in range, not \"x\"", 0},
        {R"({"heroId":2147483648})", "heroId must be a number in range, not 2147483648", 0},
        {R"({"heroId":0,"roomId":3000000000})", "", 3e9},
        {R"({"heroId":0,"roomId":1e19})", "roomId must be a number in range, not 10000000000000000000.0", 0},
        {R"({"heroId":0,"type":9})", "", 9},
        {R"({"heroId":0,"type":-1})", "type must be a number in range, not -1", 0},
    };
    for (const auto& row : rows) {
        SelectAIRequset message;
        // A new message has type 1 and hero 1003, which would both be added to the sum below. So
        // the type is set to 0 here, and the rows about other fields contain "heroId":0.
        message.Type = GameType(0);
        JsonBody body(row.json);
        body.AddMember("code", 1, body.GetAllocator());   // so that no other field is required
        EXPECT_EQ(Outcome([&] { message.Deserialize(body); }), row.outcome);
        // After an error the fields may be half filled, so the sum counts only for rows that can
        // be read.
        if (!*row.outcome) {
            EXPECT_EQ(double(message.HeroId + message.RoomId + int(message.Type)), row.value);
        }
    }

    EnterRoomResponse::MsgRoomInfo::MsgRoomersInfo::MsgRoomerInfo roomer;
    EnterRoomResponse room;
    // The numbers stand where other types are expected: isAi 1 becomes true, and uid 12 becomes
    // the text "12".
    room.Deserialize(
        R"({"roomInfo":{"code":1,"roomersInfo":[{"isAi":1,"roomerInfo":{"uid":12,"heroId":0}}]}})");
    ASSERT_EQ(room.RoomInfo.RoomersInfo.size(), 1u);
    EXPECT_TRUE(room.RoomInfo.RoomersInfo[0].IsAi);
    roomer = room.RoomInfo.RoomersInfo[0].RoomerInfo;
    EXPECT_EQ(roomer.Uid, "12");
    EXPECT_EQ(roomer.Name, MaybeText());   // a new element's texts are missing, not empty

    QueryBatchLoadInfoResponse batch;
    batch.Deserialize(R"({"code":0,"packages":[{"route":506,"data":{"code":0}}]})");
    // An object that arrives for a text field is kept as its JSON text, for a later reader to
    // parse.
    EXPECT_EQ(batch.Packages[0].Data, R"({"code":0})");
}

TEST(JsonMessage, SomeFieldsHaveSpecialRules) {
    // Host and port may be a single value or a list. Without Clear() in between, a second read
    // appends: "a" is followed by "b" and "c". A null port adds nothing, so 80 stays alone.
    GateQueryEnterResponse gate;
    gate.Deserialize(R"({"code":0,"host":"a","port":80})");
    gate.Deserialize(R"({"code":0,"host":["b","c"],"port":null})");
    EXPECT_EQ(gate.Host, (std::vector<MaybeText>{"a", "b", "c"}));
    EXPECT_EQ(gate.Port, std::vector{80});

    QueryAllActivityResponse activities;
    activities.Clear();
    activities.Deserialize(R"({"code":0,"wxActivity":null})");
    // A null still counts as present here, but it isn't written back.
    EXPECT_TRUE(activities.HasWxActivity);
    EXPECT_EQ(activities.SerializeToBytes().find("wxActivity"), std::string::npos);

    HandShakeSynAck answer;
    answer.Deserialize(R"({"heartbeat":10,"user":{"lv":1015}})");
    // The key lv fills the field version. It is only read: the user object is written empty even
    // though the field is set.
    EXPECT_EQ(answer.User.version, 1015);
    EXPECT_EQ(answer.SerializeToBytes(), R"({"heartbeat":10,"user":{}})");
}

TEST(JsonMessage, ClearKeepsTheHasFlags) {
    QueryAllActivityResponse activities;
    activities.Deserialize(R"({"code":0,"lastLogin":{"lastTimes":3}})");
    activities.Clear();
    activities.Deserialize(R"({"code":0})");
    // The second body has no lastLogin, so the outer flag is off. The nested object wasn't read
    // again, and its own flag is still on although its number is back at 0. Code must therefore
    // ask the outer flag before it looks at a nested one.
    EXPECT_FALSE(activities.HasLastLogin);
    EXPECT_TRUE(activities.LastLogin.HasLastTimes);
    EXPECT_EQ(activities.LastLogin.LastTimes, 0);

    SelectAIRequset request;
    request.HeroId = 1;
    request.Type = GameType::Teaching_5V5;
    request.Clear();
    // Clear() restores the defaults of the class, which needn't be zero.
    EXPECT_EQ(request.HeroId, 1003);
    EXPECT_EQ(request.Type, GameType::Custom_5V5);
}

TEST(JsonMessage, WritesEveryField) {
    HandShakeSyn hello;
    // A text that was never set stops the writing here, while the msg of a load route further down
    // is written as null. Which of the two happens depends on the field.
    EXPECT_EQ(Outcome([&] { hello.SerializeToBytes(); }), "missing Version");
    hello.Sys.Version = "0.3.0";
    hello.Sys.Type = "engine-socket";
    EXPECT_EQ(hello.SerializeToBytes(), R"({"sys":{"version":"0.3.0","type":"engine-socket"},"user":{}})");

    EXPECT_EQ(SelectAIRequset().SerializeToBytes(),
              R"({"roomId":0,"type":1,"section":0,"pos":0,"heroId":1003})");

    QueuePositionResponse position;
    position.Rate = 0.1f;
    // The float is written with as few digits as it needs. Widened to a double first, it would
    // appear as 0.10000000149011612.
    EXPECT_EQ(position.SerializeToBytes(), R"({"code":0,"order":0,"rate":0.1})");
    position.Rate = std::numeric_limits<float>::quiet_NaN();
    EXPECT_EQ(Outcome([&] { position.SerializeToBytes(); }), "JSON can't represent infinite numbers");

    QueryBatchLoadInfoRequest batch;
    EXPECT_EQ(batch.SerializeToBytes(), R"({"loadRoutes":[]})");
    batch.LoadRoutes.resize(2);
    batch.LoadRoutes[0].Msg = "{\"a\\b\n\":\"\xE4\xBD\xA0\"}";
    EXPECT_EQ(batch.SerializeToBytes(),
              "{\"loadRoutes\":[{\"route\":0,\"msg\":\"{\\\"a\\\\b\\u000a\\\":\\\"\xE4\xBD\xA0\\\"}\"},"
              "{\"route\":0,\"msg\":null}]}");
}

TEST(JsonMessage, LimitsNestingAndListLength) {
    // A parser that recursed once per bracket without a limit could exhaust the stack on this
    // body. The limit has to turn it into an ordinary error.
    const std::string deep = "{\"a\":" + std::string(100'000, '[');
    EXPECT_EQ(Read<QueuePositionRequest>(deep), "nested too deeply");
    std::string longList = R"({"code":0,"packages":[{"route":1})";
    for (int i = 0; i < 100'000; ++i) longList += R"(,{"code":1})";
    // The list has 100,001 small elements. Their number alone is the reason for the refusal.
    EXPECT_EQ(Read<QueryBatchLoadInfoResponse>(longList + "]}"), "too many list elements");
}

TEST(WireMessage, WritesAllNumbersButOnlyTextsThatAreSet) {
    MsgClientNetReport report;
    report.Num = 1;
    report.UdpTime = 45;
    report.Fps = 30;
    report.Model = "abc";
    // Each field starts with its number times 8 plus its wire type. 08 01 is field 1 with the
    // value 1, 10 00 is field 2, written although it was never set, and 2A 03 is field 5 with
    // three bytes of text. The two texts that weren't set are left out. Once they are set to "",
    // they appear with length 0, as 32 00 and 3A 00.
    EXPECT_EQ(Hex(report.SerializeToBytes()), "08 01 10 00 18 2D 20 1E 2A 03 61 62 63");
    report.Version = report.Ip = "";
    EXPECT_EQ(Hex(report.SerializeToBytes()), "08 01 10 00 18 2D 20 1E 2A 03 61 62 63 32 00 3A 00");

    MsgLoginGS login;
    login.Iduser = 300;
    login.Action = MsgLoginGS::ACTION_STEP_1;
    // 300 doesn't fit into seven bits: the low seven, 2C, get the continuation bit and become AC,
    // and the remaining 2 follows.
    EXPECT_EQ(Hex(login.SerializeToBytes()), "08 AC 02 10 02");

    MsgHero hero;
    EXPECT_EQ(Outcome([&] { hero.SerializeToBytes(); }), "missing Name");
    // Clear() gives the required texts a value, without which the message can't be written.
    hero.Clear();
    hero.LookFace = -1;
    hero.Dir = 1.5f;
    hero.Isdead = true;
    const std::string body = Hex(hero.SerializeToBytes());
    // A negative number is extended to 64 bits before it is written, so -1 takes ten bytes: nine
    // times FF, then 01. The 18 already starts field 3.
    EXPECT_NE(body.find("10 FF FF FF FF FF FF FF FF FF 01 18"), std::string::npos) << body;
    // 85 01 is 133, which is 16 * 8 + 5: field 16 with four raw bytes. 1.5 is 3FC00000, lowest
    // byte first.
    EXPECT_NE(body.find("85 01 00 00 C0 3F"), std::string::npos) << body;
    EXPECT_TRUE(body.ends_with("D8 02 01")) << body;

    MsgSkillCD cooldowns;
    cooldowns.SkillInfo.resize(2);
    cooldowns.SkillInfo[1].SkillCd = 300;
    cooldowns.Framenum = 5;
    // Each element has its own length in front: 4 for the first, and 5 for the second, as its 300
    // takes two bytes. Zeros inside elements are written, too.
    EXPECT_EQ(Hex(cooldowns.SerializeToBytes()), "08 00 12 04 08 00 10 00 12 05 08 00 10 AC 02 18 05");
}

TEST(WireMessage, SkipsUnknownFields) {
    MsgHero hero, back;
    hero.Clear();
    hero.Bat = -2;
    hero.Name = "x";
    hero.UsCamp = 7;
    // One unknown field of each kind, one of them in two bytes; the camp as a float.
    hero.Deserialize(Bytes("E8 07 01 F1 07 01 02 03 04 05 06 07 08 FA 07 02 01 02 FD 07 01 02 03 04 "
                           "A5 01 01 02 03 04 08 09 08 0A"));
    // Fields that the body doesn't mention keep what was set before. A5 01 is field 20, the camp,
    // but with the wire type of a float, so it is skipped like an unknown field and 7 remains.
    // Field 1 comes twice, as 9 and as 10, and the last one counts.
    back.Deserialize(hero.SerializeToBytes());
    EXPECT_EQ(back.Iduser, 10u);
    EXPECT_EQ(back.Bat, -2);
    EXPECT_EQ(back.Name, "x");
    EXPECT_EQ(back.UsCamp, 7u);

    MsgUserAttrib attributes;
    // Each 1A starts one more element, and the first has length 0. The user's id, 08 07, stands
    // between two elements, which must not end the list. The last number has nine bytes with seven
    // bits each, so 63 bits are set.
    attributes.Deserialize(Bytes("1A 00 1A 02 08 02 08 07 1A 0A 10 FF FF FF FF FF FF FF FF 7F"));
    ASSERT_EQ(attributes.AttribInfo.size(), 3u);
    EXPECT_EQ(attributes.IdUser, 7u);
    EXPECT_EQ(attributes.AttribInfo[0].AttributeType, 0);   // new elements differ from cleared ones
    EXPECT_EQ(attributes.AttribInfo[1].AttributeType, MsgUserAttrib::_USERATTRIB_USEREXP);
    EXPECT_EQ(attributes.AttribInfo[2].AttributeData, 0x7FFFFFFFFFFFFFFFu);

    MsgMoneyEvent money;
    money.Clear();
    EXPECT_EQ(money.Action, MsgMoneyEvent::ACTION_AWARDMONEY);
}

// The overlong numbers fail at their last possible bit: in five bytes, a final 10 stands for 2^32,
// and in ten bytes, a final 02 stands for 2^64. A field id of 0 is refused in its two-byte form as
// well. In "Expected 6 got 4", the text claims ten bytes and four are there, so 6 is the number
// still missing.
TEST(WireMessage, BrokenBodiesAreReported) {
    const struct {
        std::string (*read)(std::string_view);
        const char *hex, *outcome;
    } rows[] = {
        {Read<MsgHero>, "00", "Invalid field id: 0, something went wrong in the stream"},
        {Read<MsgHero>, "80 00", "Invalid field id: 0, something went wrong in the stream"},
        {Read<MsgHero>, "0B", "Unknown wire type: 3"},
        {Read<MsgHero>, "08 80", "Stream ended too early"},
        {Read<MsgHero>, "08 80 80 80 80 80 01", "Got larger VarInt than 32bit unsigned"},
        {Read<MsgHero>, "08 80 80 80 80 10", "Got larger VarInt than 32bit unsigned"},
        {Read<MsgHero>, "10 FF FF FF FF FF FF FF FF FF 02", "Got larger VarInt than 64 bit unsigned"},
        {Read<MsgHero>, "D8 02 02", "Invalid boolean value"},
        {Read<MsgHero>, "85 01 00 00 C0", "Stream ended too early"},
        {Read<MsgHero>, "C2 01 0A 61 62 63 64", "Expected 6 got 4"},
        {Read<MsgHero>, "E8 07 80", "Stream ended too early"},   // unknown fields that are cut off
        {Read<MsgHero>, "F1 07 01 02 03 04 05 06 07", "Read past max limit"},
        {Read<MsgHero>, "FA 07 02 01", "Read past max limit"},
        {Read<MsgHero>, "FD 07 01 02 03", "Read past max limit"},
        {Read<MsgUserAttrib>, "1A 01 08 02", "Read past max limit"},   // an element that ends too late,
        {Read<MsgUserAttrib>, "1A 05 08 02", "End of stream"},         // or never
        {Read<MsgUserAttrib>, "1A 03 FA 07 7F", "Read past max limit"},
        {Read<MsgUserAttrib>, "1A 05 FA 07 02 01",
         "Read past max limit"},   // an element whose field is cut off
    };
    for (const auto& row : rows) EXPECT_EQ(row.read(Bytes(row.hex)), row.outcome) << row.hex;
}

TEST(FixedMessage, EveryFieldHasItsPlace) {
    MsgPSApplyIns apply;
    apply.Clear();
    apply.UnInsType = 1;
    apply.UsPSFlag = 4;
    apply.SzSession = "0123456789abcdefghi";
    apply.UsAmount = 3;   // written as it is, whatever the list's size
    apply.AUserInfo.resize(2);
    apply.AUserInfo[0].SzUserId = apply.AUserInfo[0].SzName = "";
    apply.AUserInfo[1].SzUserId = "me";
    apply.AUserInfo[1].SzName = std::string(31, 'n') + "\xE4\xBD\xA0";   // cut before the character too many
    const std::string body = apply.SerializeToBytes();
    // 56 bytes come before the list, and each of the two entries takes 90.
    ASSERT_EQ(body.size(), 236u);
    EXPECT_EQ(Hex(body.substr(8, 7)), "01 00 00 00 04 00 30");
    // The session has 40 bytes, from 14 to 53. Its 19th character, i, is at 32, and zeros fill the
    // rest. The amount follows at 54.
    EXPECT_EQ(Hex(body.substr(32, 2) + body.substr(53, 3)), "69 00 00 03 00");
    // The second entry starts at 146, with the user's id 18 bytes into it and the name 58 bytes
    // into it, at 204.
    EXPECT_EQ(body.substr(164, 3), std::string("me\0", 3));
    // The name has 32 bytes, the last of which stays zero. The character after the 31 letters
    // needs three bytes, so it is dropped whole and not split.
    EXPECT_EQ(body.substr(204), std::string(31, 'n') + '\0');

    MsgPSUserAttrib attributes;
    attributes.AUserAttrib.resize(1);
    auto& player = attributes.AUserAttrib[0];
    EXPECT_EQ(Outcome([&] { attributes.SerializeToBytes(); }), "missing SzUserId");
    player.SzUserId = "me";
    player.StPetInfo.resize(1);
    player.UsPassiveSkillTypeCount = 3;
    player.UnPassiveSkillTypes = {1, 2, 3};
    const std::string attributesBody = attributes.SerializeToBytes();
    ASSERT_EQ(attributesBody.size(), 134u);
    // The count comes first, then the numbers with four bytes each. Places in the array that the
    // list doesn't fill are zeros, so what follows keeps its position.
    EXPECT_EQ(Hex(attributesBody.substr(92, 18)), "03 00 01 00 00 00 02 00 00 00 03 00 00 00 00 00 00 00");
}

TEST(FixedMessage, MissingTextsOfMsgPSApplyInsAreSentEmpty) {
    MsgPSApplyIns apply;
    LogCapture log;
    EXPECT_EQ(apply.SerializeToBytes(), std::string(56, '\0'));
    EXPECT_THAT(log.Lines(), testing::ElementsAre("3004:->A message's text is missing; sending it empty"));
}

TEST(FixedMessage, ReadsEntriesByTheirCount) {
    MsgPSApplyInsRet answer;
    // The result is in the first two bytes and the battle's id starts at the third. The surplus FF
    // at the end is ignored.
    answer.Deserialize(Bytes("0A 00 07 00 00 00 00 00 00 00 FF"));
    EXPECT_EQ(answer.UsResult, MsgPSApplyInsRet::PS_APPLY_INS_RET_LOAD_FULL);
    EXPECT_EQ(answer.IdPSBattle, 7u);
    answer.Deserialize(Bytes("FF FF 07 00 00 00 00 00 00 00"));
    EXPECT_EQ(int(answer.UsResult), -1);

    MsgReportGSLoad report;
    // The session fills 40 bytes after the first two, so the count of 2 is at 42 and the entries
    // start at 44. Each takes 22 bytes: three short numbers and an address of 16.
    std::string body = Bytes("00 00") + std::string("key") + std::string(37, '\0') + Bytes("02 00");
    body += Bytes("50 00 01 00 02 00") + std::string("127.0.0.1") + std::string(7, '\0');
    EXPECT_EQ(Outcome([&] { report.Deserialize(body + "\1"); }), "End of stream");
    EXPECT_EQ(report.StLoadInfo.size(), 1u);   // the incomplete one is left out
    report.Clear();
    report.Deserialize(body + Bytes("51 00 01 00 02 00 31 00 32"));   // a text may end early
    ASSERT_EQ(report.StLoadInfo.size(), 2u);
    EXPECT_EQ(report.SzSession, "key");
    EXPECT_EQ(report.StLoadInfo[0].SzGateIP, "127.0.0.1");
    // Zeros at the end of a text are removed, but one in the middle stays, so the text has three
    // characters.
    EXPECT_EQ(report.StLoadInfo[1].SzGateIP, std::string_view("1\0002", 3));

    MsgPSPvpBattleResult result;
    result.Deserialize(std::string(8, '\0') + Bytes("FF FF"));
    // The count is signed. A negative one means no entries, not 65535 of them.
    EXPECT_EQ(result.UsAmount, -1);
    EXPECT_TRUE(result.StInfo.empty());
    // An entry has 145 bytes. Its first is an unsigned number, so 200 must not turn negative, and
    // the six item types take the last 24, from 121 on.
    std::string entry(145, '\0');
    entry[0] = char(200);
    entry[121] = 9;
    result.Deserialize(std::string(8, '\0') + Bytes("01 00") + entry);
    EXPECT_EQ(result.StInfo[0].UcBattleLevel, 200);
    EXPECT_EQ(result.StInfo[0].AItemType, (std::vector<std::uint32_t>{9, 0, 0, 0, 0, 0}));
}

// Bodies from outside may contain anything: whatever it is, they are either read or refused.
template <class M> void Damage(std::string body) {
    // The fixed start value gives the same sequence in each run, so a failure can be repeated. The
    // body must not be empty, as next() divides by its size.
    std::uint32_t random = 1;
    const auto next = [&](std::size_t below) {
        random = random * 1664525 + 1013904223;
        // The lowest bits of such a generator repeat after a few steps, so they are dropped.
        return (random >> 8) % below;
    };
    M message;
    for (int i = 0; i < 3000; ++i) {
        // The first factor leaves the body whole, cuts up to half of it, or cuts up to all but one
        // byte. Of 88 bytes, that removes none, at most 43, or at most 87.
        std::string damaged = body.substr(0, body.size() - next(3) * next(body.size()) / 2);
        for (std::size_t n = next(4); n > 0 && !damaged.empty(); --n)
            damaged[next(damaged.size())] = char(next(256));
        // The one message is used for all rounds, and a refused body can leave it partly filled.
        message.Clear();
        Outcome([&] { message.Deserialize(damaged); });
    }
}

TEST(Messages, SurviveArbitraryBytes) {
    EnterRoomResponse room;
    room.Clear();
    room.RoomInfo.RoomersInfo.resize(2);
    // The texts of elements added by resize() are missing, even if the message was cleared before,
    // so this one is set by hand.
    for (auto& seat : room.RoomInfo.RoomersInfo) seat.RoomerInfo.Uid = "1";
    Damage<EnterRoomResponse>(room.SerializeToBytes());
    Damage<MsgUserAttrib>(Bytes("08 01 10 02 1A 04 08 01 10 02 1A 07 08 03 1D 00 00 C0 3F"));
    // 2 at offset 42 is the count, and 44 + 2 * 22 makes 88 bytes, so the undamaged report is
    // complete.
    Damage<MsgReportGSLoad>(std::string(42, '\0') + '\2' + std::string(45, '\0'));
}

TEST(ELobbyMsgProto, NamesItsIds) {
    EXPECT_EQ(ELobbyMsgProto::GetIdString(506), "HeroQueryHeroes->id:506");
    // An unknown id gives an empty text and no error.
    EXPECT_EQ(ELobbyMsgProto::GetIdString(9999), "");
    EXPECT_EQ(ELobbyMsgProto::PushTeamLeaveSomeMember, 13007);
}
}   // namespace
