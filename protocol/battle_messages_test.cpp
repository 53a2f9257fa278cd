/*
 * Fixes the exact bytes of the battle messages, which are in the Protocol Buffers wire format. The
 * first test runs a table of messages through Travels, which fills each from JSON, compares its
 * bytes and reads them back. The second feeds hand-made bytes to a battle result, to check how
 * repeated pieces and unexpected fields are merged or skipped. Bodies are written as hex, so a
 * changed field number, type or order shows up as a different text.
 */
#include "base/fields_json.h"
#include "protocol/messages/battle_actions.h"
#include "protocol/messages/battle_chat.h"
#include "protocol/messages/battle_commands.h"
#include "protocol/messages/battle_damage.h"
#include "protocol/messages/battle_instance.h"
#include "protocol/messages/battle_items.h"
#include "protocol/messages/battle_map.h"
#include "protocol/messages/battle_results.h"
#include "protocol/messages/battle_skills.h"
#include "protocol/server_style.h"
#include "protocol/test_bytes.h"
#include <gtest/gtest.h>

namespace {
using namespace GameMsg;

// Checks that a message with these values is written as this body and read back from it; also if a server
// leaves out the values that a cleared message has anyway.
template <class M> void Travels(const char* values, const char* body) {
    M sent, received;
    ReadJson(sent, values, sent.Fields().name);
    EXPECT_EQ(Hex(sent.SerializeToBytes()), body) << sent.Fields().name;
    received.Deserialize(Bytes(body));
    EXPECT_EQ(WriteJson(received), WriteJson(sent));

    M cleared, fromServer;
    // Both messages start from the cleared state, since the brief form lacks the values that Clear
    // sets. They end up equal only if reading the brief form leaves those values as they were.
    cleared.Clear();
    fromServer.Clear();
    cleared.Deserialize(Bytes(body));
    // Holds until the end of the function, so SerializeAsServer below writes in the brief style.
    const ScopedServerStyle brief(ServerStyle::Brief);
    fromServer.Deserialize(SerializeAsServer(sent));
    EXPECT_EQ(WriteJson(fromServer), WriteJson(cleared));
}

TEST(BattleMessages, BodiesAreWhatTheServerExpects) {
    const struct {
        // A pointer to the instance of Travels for the row's message, so that one table can hold
        // different message types.
        void (*travels)(const char* values, const char* body);
        // Each field starts with a tag, its number times 8 plus its wire type. In the first row
        // "08 05" is field 1 with the number 5, and "15 00 00 80 3F" is field 2 with the float
        // 1.0, lowest byte first. Numbers that aren't set are written as zeros, like the last
        // field there, but a text that isn't set is left out. Larger numbers take 7 bits per byte,
        // the lowest first: 300 is "AC 02", or 44 + 2 * 128. A negative one, like -50 in
        // MsgDamage, takes ten bytes.
        const char *values, *body;
    } rows[] = {
        {Travels<MsgPlayerMoveRequest>, R"({"IdUser": 5, "Dx": 1, "Dy": 2})",
         "08 05 15 00 00 80 3F 1D 00 00 00 40 25 00 00 00 00"},
        {Travels<MsgPlayerMoveByDirection>, R"({"User": 5, "Dir": 1.5707964})", "08 05 15 DB 0F C9 3F"},
        {Travels<MsgPlayerHoldRequest>, R"({"IdUser": 18446744073709551615})",
         "08 FF FF FF FF FF FF FF FF FF 01 10 00"},
        {Travels<MsgPlayerAttackTarget>, R"({"IdUser": 5, "IdTarget": 300, "Idskill": 7})",
         "08 05 10 AC 02 18 07"},
        {Travels<MsgSkillActive>, R"({"IdUser": 5, "Idskill": 7, "Dx": 0.6, "Dy": 0.8})",
         "08 05 10 00 18 07 25 9A 99 19 3F 2D CD CC 4C 3F 35 00 00 00 00"},
        {Travels<MsgUserSkill>, R"({"Action": 4, "IdUser": 7, "Skill": [{"IdSkill": 300, "Skilllev": 2}]})",
         "08 04 10 07 1A 07 08 AC 02 10 02 18 00"},
        {Travels<MsgItem>,
         R"({"Action": 1, "IdItemType": 1001, "IdUser": 5, "IdNpc": 9,
             "IdItemTypeList": [{"IdItemType": 1001, "BuyCD": 15000}]})",
         "08 01 10 00 18 E9 07 20 00 28 05 30 00 38 09 40 00 48 00 50 00 5D 00 00 00 00 65 00 00 00 00 "
         "6D 00 00 00 00 72 0A 08 00 10 E9 07 18 00 20 98 75"},
        {Travels<MsgAction>, R"({"IdUser": 5, "PosX": 1, "PosZ": 2, "DwData": 3, "Action": 12})",
         "08 05 10 00 1D 00 00 80 3F 25 00 00 00 00 2D 00 00 00 40 30 00 38 03 40 0C 48 00"},
        {Travels<MsgInsUserAction>, R"({"Action": 2})", "08 02"},
        {Travels<MsgDamage>,
         R"({"FrameNum": 120, "PlayerID": 5, "Skill": 1001,
             "TargetInfo": [{"Idtarget": 7, "Power": -50, "Curlife": 1200, "Type": 1, "Effect": 1}]})",
         "08 78 10 05 18 E9 07 22 14 08 07 10 CE FF FF FF FF FF FF FF FF 01 18 B0 09 20 01 28 01 28 00"},
        {Travels<MsgSpecialEvent>, R"({"EventInfo": [{"IdUser": 5, "EventType": 1, "AttackerId": 7}]})",
         "0A 06 08 05 10 01 18 07"},
        {Travels<MsgKillPlayBack>, R"({"Action": 1})", "08 01 10 00 18 00 20 00 30 00"},
        {Travels<MsgTalk>,
         R"({"TalkerFromName": "Ann", "Channel": 5, "Words": "hi", "TalkerFromUserid": 77,
             "Paramlist": [{}, {"SzParam": "x"}]})",
         "0A 03 41 6E 6E 10 05 18 00 20 00 28 00 30 00 3A 02 68 69 48 00 50 00 58 00 60 4D 68 00 "
         "72 00 72 03 0A 01 78"},
        {Travels<MsgSpeak>, R"({"IdSpeaker": 12, "SzContent": "3", "DwTime": 600})",
         "08 0C 12 01 33 18 D8 04"},
        {Travels<MsgTalkAction>, R"({"Maskuserid": 1234})", "08 00 10 D2 09"},
        {Travels<MsgMapMark>,
         R"({"MarkInfoList": [{"IdGroup": 3, "BMark": true, "FPosX": 12.25, "FPosY": -30.5}]})",
         "0A 13 08 03 10 01 1D 00 00 44 41 25 00 00 F4 C1 2D 00 00 00 00"},
        {Travels<MsgCreatureBornTime>, R"({"IdGroup": 101, "BornTime": 1000})", "08 65 10 E8 07"},
        {Travels<MsgNotifyInsBaseInfo>, R"({"AllowCapitulateTime": 300000, "GrantsFavours": true})",
         "08 E0 A7 12 10 01"},
        {Travels<MsgInsInfo>, R"({"IdIns": 4294967295, "IdPSBattle": 1099511627781})",
         "08 FF FF FF FF 0F 10 00 18 85 80 80 80 80 20"},
        {Travels<MsgSyncBattleInfo>, R"({"Action": 1, "Data1": 60000})", "08 01 10 E0 D4 03"},
        {Travels<MsgUserReconnectBaseInfo>, R"({"CampInfo": [{"Camp": 1, "CapitulateRemainCd": 30000}]})",
         "08 00 10 00 18 00 22 0E 08 01 10 B0 EA 01 18 00 20 00 28 00 30 00"},
        {Travels<MsgCapitulateAction>, R"({"ActionType": 3, "Vote": 1})",
         "08 03 10 00 18 01 20 00 28 00 30 00 38 00 40 00 48 00 50 00 58 00 60 00 68 00"},
        {Travels<MsgPvpBattleData>, R"({"UserData": [{"UserId": 42, "DataType": 1, "Data": 15}]})",
         "0A 06 08 2A 10 01 18 0F"},
    };
    // Travels uses EXPECT, so a wrong row doesn't keep the later ones from being checked.
    for (const auto& row : rows) row.travels(row.values, row.body);
}

TEST(BattleMessages, ResultsMayComeInPieces) {
    // "6A" is field 13 and comes twice: the second part replaces the kills, 5 by 9, and leaves the
    // other totals alone. "7A 16" is one player in 22 bytes. In it "80 01 03" sets field 16 to 3,
    // and "A8 02" adds an item to field 37, first 10 and later 11. "82 01" and "AA 02" have the
    // same field numbers but the wire type for a block of bytes, so their content is skipped.
    MsgPvpBattleResult result;
    // The winners' totals in two parts; a player with two items, and unknown fields between them.
    result.Deserialize(Bytes("6A 06 08 05 10 02 18 07 6A 02 08 09 "
                             "7A 16 80 01 03 82 01 02 05 06 B0 01 07 A8 02 0A AA 02 02 0C 0D A8 02 0B"));
    EXPECT_EQ(result.WinTotalBattleInfo.TotalKill, 9u);
    EXPECT_EQ(result.WinTotalBattleInfo.TotalBekill, 2u);
    EXPECT_EQ(result.WinTotalBattleInfo.TotalAssist, 7u);
    ASSERT_EQ(result.UserData.size(), 1u);
    EXPECT_EQ(result.UserData[0].LittleDragon, 3u);
    EXPECT_EQ(result.UserData[0].Itemtype, (std::vector<std::uint32_t>{10, 11}));

    result.Clear();
    // Even a cleared result has a size, as its numbers are written too.
    const std::size_t empty = result.SerializeToBytes().size();
    result.UserData.resize(1);   // 33 numbers, and no texts
    // Zeros take one byte each. Fields 1 to 15 have tags of one byte and higher ones of two, so 33
    // numbers give 15 * 2 + 18 * 3 = 84. The 2 are the player's own tag and length.
    EXPECT_EQ(result.SerializeToBytes().size(), empty + 2 + 84);
}
}   // namespace
