/*
 * Compares the bytes that the encoders produce with expected ones in hex, and feeds such bytes,
 * also truncated and oversized ones, to the decoders. Packages and messages are tested from the
 * client's side and the server's, battle packages by taking several from one buffer. The schema
 * codec is tested by a round trip: each row is encoded, then its bytes are decoded and printed by
 * Text for comparison with the original JSON.
 */
#include "protocol/json.h"
#include "protocol/message.h"
#include "protocol/package.h"
#include "protocol/test_bytes.h"
#include <gtest/gtest.h>
#include <rapidjson/stringbuffer.h>
#include <rapidjson/writer.h>

namespace {
using GameMsg::JsonBody;
using GameMsg::MalformedMessage;

std::string Text(const rapidjson::Value& json) {
    rapidjson::StringBuffer out;
    rapidjson::Writer writer(out);
    json.Accept(writer);
    return out.GetString();
}

TEST(PackageProtocol, FramesRequests) {
    MessageProtocol protocol;
    // The body has 6 bytes: flags 01, request id 01, message id 506 as 01 FA, and two of JSON.
    EXPECT_EQ(Hex(PackageProtocol::encode(PackageType::PKG_DATA, protocol.encode(506, "{}"))),
              "04 00 00 06 01 01 01 FA 7B 7D");
    EXPECT_EQ(protocol.ReqID(), 1u);
    // These 298 requests bring the last id to 299. The next one, 300 = 2 * 128 + 44, needs two
    // groups of 7 bits, the low one first: AC 02.
    for (int i = 2; i < 300; ++i) protocol.encode(506, "{}");
    EXPECT_EQ(Hex(protocol.encode(506, "{}")), "01 AC 02 01 FA 7B 7D");
    EXPECT_EQ(Hex(PackageProtocol::encode(PackageType::PKG_HANDSHAKE_ACK, "")), "02 00 00 00");
    EXPECT_EQ(PackageProtocol::BodyLength(Bytes("04 00 01 00")), 256u);
    // One byte more than 3 bytes of length can express.
    EXPECT_THROW(PackageProtocol::encode(PackageType::PKG_DATA, std::string(1 << 24, ' ')), MalformedMessage);
}

TEST(PackageProtocol, AnswersHaveTheIdOfTheirRequest) {
    MessageProtocol protocol;
    protocol.encode(506, "{}");
    const std::string answer = Bytes("04 01 7B 22 63 6F 64 65 22 3A 30 7D");
    const auto message = protocol.decode(answer);
    ASSERT_TRUE(message);
    EXPECT_EQ(message->routeId, 506);
    EXPECT_EQ(message->id, 1u);
    EXPECT_EQ(message->body, R"({"code":0})");
    EXPECT_FALSE(protocol.decode(answer)) << "answered twice";

    EXPECT_EQ(protocol.decode(Bytes("07 27 32 7B 7D"))->routeId, 10034);
    LogCapture log;
    // With flags 06 the message is named by a text, here of length 3. An unknown name still yields
    // a message, but with id 0 and a line in the log.
    EXPECT_EQ(protocol.decode(Bytes("06 03 61 2E 62 7B 7D"))->routeId, 0);
    EXPECT_EQ(log.Lines().at(0), "The server pushed the unknown message a.b");
    // The first is a request, which only a server receives; the last two answer the ids 0 and 127,
    // which aren't open. None of these counts as malformed.
    for (const char* ignored : {"01 01 01 FA", "03 01 FA", "08", "04 00", "04 7F"})
        EXPECT_FALSE(protocol.decode(Bytes(ignored))) << ignored;
    // All of these end too early, except the id in five groups, which doesn't fit in 32 bits.
    for (const char* broken : {"", "04", "04 80", "04 FF FF FF FF 7F", "07 01", "06", "06 03 61"})
        EXPECT_THROW(protocol.decode(Bytes(broken)), MalformedMessage) << broken;
}

TEST(ServerProtocol, IsTheOtherSide) {
    EXPECT_EQ(Hex(ServerProtocol::PackAnswer(300, "{}")), "04 00 00 05 04 AC 02 7B 7D");
    EXPECT_EQ(Hex(ServerProtocol::PackPush(10034, "{}")), "04 00 00 05 07 27 32 7B 7D");
    // A request with a body of 7 bytes, a heartbeat without a body, and a header announcing 1 byte
    // that isn't there.
    const std::string bytes = Bytes("04 00 00 07 01 AC 02 01 FA 7B 7D 03 00 00 00 04 00 00 01");
    std::string_view rest = bytes;
    const auto request = ServerProtocol::ReadRequest(PackageProtocol::Take(rest)->body);
    EXPECT_EQ(request.id, 300u);
    EXPECT_EQ(request.route, 506);
    EXPECT_EQ(request.body, "{}");
    EXPECT_EQ(PackageProtocol::Take(rest)->type, PackageType::PKG_HEARTBEAT);
    EXPECT_FALSE(PackageProtocol::Take(rest)) << "incomplete";
    // The second has the flags of an answer and the last an id beyond 32 bits; the others are cut
    // off.
    for (const char* broken : {"", "04 01 01 FA", "01", "01 01 01", "01 FF FF FF FF 7F 01 FA"})
        EXPECT_THROW(ServerProtocol::ReadRequest(Bytes(broken)), MalformedMessage) << broken;
}

TEST(CombatPackage, HasLengthAndIdInFront) {
    EXPECT_EQ(Hex(CombatPackage::encode(1010, "")), "04 00 F2 03");
    EXPECT_EQ(Hex(CombatPackage::encode(10028, "123456")), "0A 00 2C 27 31 32 33 34 35 36");
    EXPECT_THROW(CombatPackage::encode(1, std::string(1025, ' ')), MalformedMessage);

    // The second package gives its length as 1, which counts as 4, so it has no body. The third
    // announces 5 bytes but has 4.
    const std::string bytes = Bytes("06 00 F2 03 31 32 01 00 2C 27 05 00 01 00");
    std::string_view rest = bytes;
    // Declarators are initialized from left to right, so the two calls take the packages in their
    // order.
    const auto first = CombatPackage::Take(rest), second = CombatPackage::Take(rest);
    ASSERT_TRUE(first && second);
    EXPECT_EQ(first->id, 1010);
    EXPECT_EQ(first->Body(), "12");
    EXPECT_EQ(second->id, 10028);
    EXPECT_EQ(second->Body(), "") << "its length is wrong";
    EXPECT_FALSE(CombatPackage::Take(rest)) << "incomplete";
    // An incomplete package stays where it is, so a caller can try again with more bytes.
    EXPECT_EQ(rest.size(), 4u);
}

TEST(Protobuf, FollowsTheServersSchema) {
    const auto rule = [](std::string_view option, std::string_view type, int tag) {
        return Format(R"({{"option":"{0}","type":"{1}","tag":{2}}})", option, type, tag);
    };
    const struct {
        std::string fields, json, hex;
    } rows[] = {
        {R"("id":)" + rule("required", "uInt32", 1), R"({"id":300})", "08 AC 02"},
        {R"("id":)" + rule("required", "int32", 1), R"({"id":-1})", "08 01"},
        {R"("id":)" + rule("repeated", "uInt32", 2), R"({"id":[1,2]})", "10 02 01 02"},
        {R"("id":)" + rule("repeated", "string", 3), R"({"id":["a","b"]})", "1A 01 61 1A 01 62"},
        {R"("id":)" + rule("repeated", "double", 1), R"({"id":[1.0]})", "09 01 00 00 00 00 00 00 F0 3F"},
        {R"("id":)" + rule("optional", "float", 1), R"({"id":1.5})", "0D 00 00 C0 3F"},
        {R"("id":)" + rule("optional", "Inner", 1), R"({"id":{"n":-2}})", "0A 02 08 03"},
        {R"("id":)" + rule("repeated", "Shared", 1), R"({"id":[{"n":1},{}]})", "0A 02 08 02 0A 00"},
    };
    const std::string inner =
        R"({"n":)" + rule("optional", "int32", 1) + R"(,"__messages":{},"__tags":{"1":"n"}})";
    for (const auto& row : rows) {
        // All three tags lead to the same name, so a row may use any of them.
        const std::string tags = R"("__tags":{"1":"id","2":"id","3":"id"})";
        const JsonBody schemas(R"({"message Shared":)" + inner + R"(,"506":{)" + row.fields +
                               R"(,"__messages":{"Inner":)" + inner + "}," + tags + "}}");
        const Protobuf codec(schemas, schemas);
        ASSERT_TRUE(codec.CanEncode(506) && codec.CanDecode(506) && !codec.CanDecode(5));
        EXPECT_EQ(Hex(codec.encode(506, JsonBody(row.json))), row.hex);
        EXPECT_EQ(Text(codec.decode(506, Bytes(row.hex))), row.json);
        // Hex 50 is the key of tag 10, which the table of tags lacks.
        EXPECT_THROW(codec.decode(506, Bytes(row.hex + " 50")), MalformedMessage);
    }
    const JsonBody schemas(R"({"1":{"id":)" + rule("required", "uInt32", 1) + R"(,"x":)" +
                           rule("optional", "uInt64", 2) + R"(,"__messages":{}}})");
    const Protobuf codec(schemas, schemas);
    EXPECT_THROW(codec.encode(1, JsonBody("{}")), MalformedMessage);
    // The codec has no uInt64, so it takes the name for a message type and finds no schema for it.
    EXPECT_THROW(codec.encode(1, JsonBody(R"({"id":1,"x":1})")), MalformedMessage);
}
}   // namespace
