#include "battleserver/battle_server.h"
#include "battleserver/test_battle.h"
#include "native/battle/battle_map.h"
#include "net/messages/battle_actions.h"
#include "net/messages/battle_actors.h"
#include "net/messages/battle_attributes.h"
#include "net/messages/battle_chat.h"
#include "net/messages/battle_commands.h"
#include "net/messages/battle_end.h"
#include "net/messages/battle_instance.h"
#include "net/messages/battle_items.h"
#include "net/messages/battle_login.h"
#include "net/messages/battle_msg_proto.h"
#include "net/messages/battle_results.h"
#include "net/messages/battle_skills.h"
#include "net/transport/package.h"
#include <gtest/gtest.h>

using namespace GameMsg;

namespace {
using namespace Combat;
using General = EPublicMsgProto;
using Fight = ECombatMsgProto;
using Game = EGameMsgProto;

// A player's client, as little of it as speaks.
class Player1 : private BattleMap::Events {
public:
    explicit Player1(Session& session) : session_(session) {
        session.Add(client);
        map.Init(TestBattle::MapText("SingleWay1v1"));
    }
    ~Player1() { session_.Remove(client); }

    void Say(int id, const WireMessage& message) {
        session_.Receive(client, CombatPackage::encode(id, message.SerializeToBytes()));
    }
    // Takes what has come.
    void Hear() {
        const std::string bytes = std::exchange(client.out, {});
        for (std::string_view left = bytes; !left.empty();) {
            const auto half = [&](std::size_t at) {
                return std::uint8_t(left[at]) | std::uint8_t(left[at + 1]) << 8;
            };
            const std::string_view package = left.substr(0, std::size_t(half(0)));
            const int id = half(2);
            left.remove_prefix(package.size());
            if (id >= Fight::_MSG_RTS_BEGIN && id < Fight::_MSG_RTS_END)
                map.OnSync(std::string(package));
            else
                heard.emplace_back(id, package.substr(4));
            TakeLife(id, package.substr(4));
        }
        map.Update(50);
    }
    // The last message of that id; all before it are forgotten.
    template <class M> Ref<M> Take(int id) {
        Ref<M> found;
        std::erase_if(heard, [&](const auto& message) {
            if (message.first != id) return false;
            found = make<M>();
            found->Clear();
            found->Deserialize(message.second);
            return true;
        });
        return found;
    }
    void LogIn(const std::string& uid, const std::string& token) {
        MsgUserToken word;
        word.Action = MsgUserToken::ACTION_REQUEST;
        word.PsUser = uid;
        word.Token = token;
        Say(Game::_MSG_USERTOKEN, word);
        MsgLoginGS login;
        for (const auto step : {MsgLoginGS::ACTION_STEP_1, MsgLoginGS::ACTION_DONE}) {
            login.Action = step;
            Say(Game::_MSG_LOGIN_GS, login);
        }
        Hear();
    }
    void Load() {
        MsgLoginBSRate rate;
        for (const auto step : {MsgLoginBSRate::ACTION_RATE, MsgLoginBSRate::ACTION_RATE_MAP_OK,
                                MsgLoginBSRate::ACTION_RATE_DONE}) {
            rate.Action = step;
            rate.Rate = 100;
            Say(Game::_MSG_LOGIN_BS, rate);
        }
        Hear();
    }

    Session::Client client;
    BattleMap map{*this};
    std::vector<std::pair<int, std::string>> heard;
    std::map<std::uint32_t, int> life;   // of everybody, as it was told
    bool synced = false;

private:
    template <class M> static Ref<M> Read(std::string_view body) {
        const Ref<M> message = make<M>();
        message->Clear();
        message->Deserialize(body);
        return message;
    }
    void TakeLife(int id, std::string_view body) {
        if (id == Fight::_MSG_MONSTER) {
            const auto monster = Read<MsgMonster>(body);
            life[monster->Idmonster] = int(monster->Health);
        } else if (id == Fight::_MSG_DAMAGE) {
            for (const auto& target : Read<MsgDamage>(body)->TargetInfo)
                life[target.Idtarget] = int(target.Curlife);
        } else if (id == Game::_MSG_USERATTRIB) {
            const auto numbers = Read<MsgUserAttrib>(body);
            for (const auto& number : numbers->AttribInfo)
                if (number.AttributeType == MsgUserAttrib::_USERATTRIB_LIFE)
                    life[numbers->IdUser] = int(number.AttributeData);
        }
    }
    void OnFrame(std::uint32_t) override {}
    void OnRelation(const BattleMap::Where&) override {}
    void OnGoal(const BattleMap::Where&) override {}
    void OnPause(std::uint32_t, Going) override {}
    void OnFace(std::uint32_t, float) override {}
    void OnPath(const BattleMap::Where&, PathStep) override {}
    void OnRemove(std::uint32_t) override {}
    void OnGoForward(std::uint32_t, float, bool) override {}
    void OnSyncDone() override { synced = true; }
    Session& session_;
};

class Sessions : public testing::Test {
protected:
    static Session::Setup TwoHeroes() {
        Session::Setup setup;
        setup.players = {{.uid = "7", .name = "Ann", .hero = 1001, .talent = 700500, .camp = 1},
                         {.uid = "computer1", .name = "Box", .hero = 1002, .camp = 0, .computer = true}};
        setup.random = 7;
        setup.tokens = {"secret", ""};
        return setup;
    }
    void Step(int frames = 1) {
        while (frames--) {
            session.Step();
            ann.Hear();
        }
    }
    void Begin() {
        ann.LogIn("7", "secret");
        ann.Load();
        Step();
    }
    const WalkMap map{TestBattle::MapText("SingleWay1v1")};
    Session session{TestBattle::World(), map, TwoHeroes()};
    Player1 ann{session};
};

TEST_F(Sessions, LetInWhoHasTheToken) {
    Player1 thief(session);
    thief.LogIn("7", "guess");
    EXPECT_EQ(thief.Take<MsgUserToken>(Game::_MSG_USERTOKEN)->Action, MsgUserToken::ACTION_FAILED);
    EXPECT_TRUE(thief.client.closed);
    thief.LogIn("computer1", "");
    EXPECT_LT(thief.client.player, 0);

    ann.LogIn("7", "secret");
    EXPECT_EQ(ann.Take<MsgUserToken>(Game::_MSG_USERTOKEN)->Action, MsgUserToken::ACTION_OK);
    EXPECT_EQ(ann.Take<MsgLoginGS>(Game::_MSG_LOGIN_GS)->Iduser, 1u);
    const auto all = ann.Take<MsgLoginBSRate>(Game::_MSG_LOGIN_BS);
    ASSERT_TRUE(all);
    EXPECT_EQ(all->Action, MsgLoginBSRate::ACTION_ALL_USER);
    EXPECT_EQ(all->CampB.size(), 1u);
    EXPECT_EQ(all->CampA[0].PsId, "computer1");
    Step(20);
    EXPECT_EQ(session.TheBattle().Frame(), 0) << "she loads";

    ann.Load();
    EXPECT_TRUE(ann.synced);
    const auto hero = ann.Take<MsgHero>(Fight::_MSG_HERO);
    ASSERT_TRUE(hero);
    EXPECT_EQ(hero->Heroid, 1001u);
    EXPECT_EQ(ann.heard.back().first, Fight::_MSG_CLIENT_RECONNECT);
    Step();
    EXPECT_EQ(ann.Take<MsgLoginBSRate>(Game::_MSG_LOGIN_BS)->Action, MsgLoginBSRate::ACTION_INS_START);
}

// The client's map has everybody where the server has him, after each frame and for minutes.
TEST_F(Sessions, ClientsSeeTheSameBattle) {
    Begin();
    MsgPlayerMoveByDirection go;
    go.User = 1;
    Step();
    for (int i = 0; i < 3 * minute; ++i) {
        if (i % 70 == 0) {
            go.Dir = float(i % 13) / 4 - 1.5f;
            ann.Say(Fight::_MSG_PLAYERMOVE_BY_DIRECTION, go);
        }
        Step();
        for (const auto& [id, unit] : session.TheBattle().Units()) {
            const MoverPlace* const place = ann.map.Find(id);
            ASSERT_TRUE(place) << id;
            ASSERT_EQ(place->at, unit.mover.at) << "frame " << i << ", unit " << id;
        }
        ASSERT_EQ(ann.map.Frame(), std::uint32_t(session.TheBattle().Frame()));
    }
    EXPECT_GT(ann.Take<MsgDamage>(Fight::_MSG_DAMAGE)->FrameNum, 0u);
    for (const auto& [id, unit] : session.TheBattle().Units())
        if (session.TheBattle().Frame() - unit.hurtAt > 2 * second) EXPECT_EQ(ann.life[id], unit.life) << id;

    // After a lost connection, too.
    session.Remove(ann.client);
    ann.client = {};
    session.Add(ann.client);
    ann.map.Reset();
    ann.heard.clear();
    session.Step();
    ann.LogIn("7", "secret");
    ann.Load();
    EXPECT_EQ(ann.Take<MsgAction>(General::_MSG_ACTION)->Action, MsgAction::actionOnline);
    EXPECT_TRUE(ann.Take<MsgUserReconnectBaseInfo>(Game::_MSG_USER_RECONNECT_BASE_INFO));
    EXPECT_EQ(ann.Take<MsgLoginBSRate>(Game::_MSG_LOGIN_BS)->BattleTime,
              std::uint32_t(session.TheBattle().Frame()) * 50);
    Step(100);
    for (const auto& [id, unit] : session.TheBattle().Units()) EXPECT_EQ(ann.map.Find(id)->at, unit.mover.at);
}

TEST_F(Sessions, PlayersSteerOnlyTheirOwn) {
    Begin();
    const auto gold = [&](Id id) { return session.TheBattle().Find(id)->own->gold; };
    MsgItem buy;
    buy.Action = MsgItem::ITEMACT_BUY;
    buy.IdItemType = 1101;
    buy.IdUser = 2;
    ann.Say(Game::_MSG_ITEM, buy);
    Step();
    EXPECT_FALSE(ann.Take<MsgItem>(Game::_MSG_ITEM));
    buy.IdUser = 1;
    ann.Say(Game::_MSG_ITEM, buy);
    Step();
    const auto bought = ann.Take<MsgItem>(Game::_MSG_ITEM);
    ASSERT_TRUE(bought);
    EXPECT_EQ(bought->Action, MsgItem::ITEMACT_ADD);
    EXPECT_NEAR(gold(1), 150, 3);
    const auto numbers = ann.Take<MsgUserAttrib>(Game::_MSG_USERATTRIB);
    EXPECT_GT(numbers->IdOrder, 0u);

    MsgUserSkill learn;
    learn.Action = MsgUserSkill::Learn_Skill;
    learn.IdUser = 1;
    learn.Skill.emplace_back().IdSkill = 1001011;
    ann.Say(Game::_MSG_USER_SKILL, learn);
    Step();
    EXPECT_EQ(ann.Take<MsgUserSkill>(Game::_MSG_USER_SKILL)->Action, MsgUserSkill::Add_Skill);

    MsgAction keep;
    keep.Action = MsgAction::actionRecordData;
    keep.DwData = 3;
    keep.DwData2 = 5;
    ann.Say(General::_MSG_ACTION, keep);
    keep.Action = MsgAction::actionGetRecordData;
    keep.DwData2 = 0;
    ann.Say(General::_MSG_ACTION, keep);
    ann.Hear();
    EXPECT_EQ(ann.Take<MsgAction>(General::_MSG_ACTION)->DwData2, 5u);

    MsgTalk line;
    line.Channel = MsgTalk::channelBattle;
    line.Words = "hi";
    line.TalkerFromName = "Somebody else";
    ann.Say(Game::_MSG_TALK, line);
    ann.Hear();
    EXPECT_EQ(ann.Take<MsgTalk>(Game::_MSG_TALK)->TalkerFromName, "Ann");
}

TEST_F(Sessions, ASideGivesUp) {
    Begin();
    MsgCapitulateAction ask;
    ask.ActionType = MsgCapitulateAction::ACTION_APPLY;
    ann.Say(Game::_MSG_CAPITULATE, ask);
    ann.Hear();
    EXPECT_EQ(ann.Take<MsgCapitulateAction>(Game::_MSG_CAPITULATE)->ActionType,
              MsgCapitulateAction::ACTION_FAILED_COOLDOWN);
    for (int i = 0; i < 5 * minute; ++i) session.Step();
    ann.client.out.clear();
    ann.Say(Game::_MSG_CAPITULATE, ask);
    Step(2);
    EXPECT_EQ(ann.Take<MsgCapitulateAction>(Game::_MSG_CAPITULATE)->ActionType,
              MsgCapitulateAction::ACTION_BROADCAST_PASS);
    const auto result = ann.Take<MsgPvpBattleResult>(Game::_MSG_PVP_BATTLE_RESULT);
    ASSERT_TRUE(result);
    EXPECT_EQ(result->WinCamp, 0u);
    EXPECT_EQ(result->UserData.size(), 2u);
    EXPECT_FALSE(ann.Take<MsgPvpInsEnd>(Game::_MSG_PVP_INS_END));
    Step(second);
    EXPECT_EQ(ann.Take<MsgPvpInsEnd>(Game::_MSG_PVP_INS_END)->InsEndCode,
              std::uint32_t(MsgPvpInsEnd::CODE_CAPITULATE));
    EXPECT_TRUE(session.IsOver());
}
}   // namespace
