/*
 * Plays battles through a session or a whole battle server and checks what the clients are told.
 * Test players send requests, which the session answers at once or carries out in its next step;
 * Hear then reads the outgoing bytes, and Take or TakeAll picks messages by type. Tests of the
 * rules run in memory and make time pass by calling Step, so minutes of battle need no waiting.
 * Those of the server use UDP, real time and threads. Heroes are numbered from 1 in the order of
 * the players, and a step is 50 ms of battle.
 */
#include "battleserver/battle_server.h"
#include "battleserver/test_player.h"
#include "native/lossy_line.h"
#include "native/reliable_udp.h"
#include "native/udp_host.h"
#include "protocol/messages/battle_actions.h"
#include "protocol/messages/battle_actors.h"
#include "protocol/messages/battle_attributes.h"
#include "protocol/messages/battle_chat.h"
#include "protocol/messages/battle_commands.h"
#include "protocol/messages/battle_end.h"
#include "protocol/messages/battle_instance.h"
#include "protocol/messages/battle_items.h"
#include "protocol/messages/battle_login.h"
#include "protocol/messages/battle_map.h"
#include "protocol/messages/battle_msg_proto.h"
#include "protocol/messages/battle_results.h"
#include "protocol/messages/battle_skills.h"
#include "protocol/package.h"
#include <enet/enet.h>
#include <gtest/gtest.h>
#include <mutex>

using namespace GameMsg;

namespace {
using namespace Combat;
namespace Fight = ECombatMsgProto;
namespace Game = EGameMsgProto;

// Connected over reliable UDP.
class FarPlayer : public TestPlayer {
public:
    explicit FarPlayer(int port) {
        // The connection may not stand yet when the constructor returns, so callers wait for
        // IsConnected() before they log in.
        udp_.Connect("127.0.0.1", port,
                     {.onConnect = [] {},
                      .onConnectFail = [] {},
                      .onDisconnect = [] {},
                      .onRead =
                          [this](std::string_view bytes) {
                              // Bytes arrive outside of Hear(), so they are appended under the
                              // same lock under which Receive() takes them.
                              const std::lock_guard lock(mutex_);
                              in_ += bytes;
                          }});
    }

    ~FarPlayer() override { udp_.Disconnect(); }
    bool IsConnected() const { return udp_.Status() == RakNetStatus::Connected; }
    // A player who is still connecting hasn't gone. Without this distinction, the loop that
    // replaces dropped clients could throw new ones away before their connection is made.
    bool HasGone() const { return !IsConnected() && udp_.Status() != RakNetStatus::Connecting; }

private:
    void Send(std::string package) override {
        udp_.Send(std::move(package), PacketReliability::RELIABLE_ORDERED);
    }

    std::string Receive() override {
        const std::lock_guard lock(mutex_);
        return std::exchange(in_, {});
    }

    std::mutex mutex_;
    std::string in_;
    // Declared last, so that it is destroyed first: its callback uses the mutex and the buffer
    // above.
    ReliableUdp udp_;
};

// Ann is hero 1 on side 1, and the computer is hero 2 on side 0. Tokens go by the player's index,
// so a further player who is to log in needs a token at the same index.
Session::Setup TwoHeroes() {
    Session::Setup setup;
    setup.players = {{.uid = "7", .name = "Ann", .hero = 1001, .talent = 700500, .camp = 1},
                     {.uid = "computer1", .name = "Box", .hero = 1002, .camp = 0, .isComputer = true}};
    setup.random = 7;
    setup.tokens = {"secret", ""};
    return setup;
}

class Sessions : public testing::Test {
protected:
    // Hears after each frame, so that the client keeps up with the battle. Tests that don't need
    // this call session.Step() themselves and let the bytes collect in client.out.
    void Step(int frames = 1) {
        while (frames--) {
            session.Step();
            ann.Hear();
        }
    }

    // The step after loading starts the battle but leaves it at frame 0, so the next Step()
    // computes frame 1. SurviveNonsenseMessages relies on this when it expects 2000 frames from
    // 2000 steps.
    void Begin() {
        ann.LogIn("7", "secret");
        ann.Load();
        Step();
    }

    // No step is needed, as the session answers on receipt. The result is null if no report came.
    auto AskForDeathReport() {
        MsgKillPlayBack request;
        request.Action = MsgKillPlayBack::ACTION_APPLY;
        ann.Say(request);
        ann.Hear();
        return ann.Take<MsgKillPlayBack>();
    }

    // The order matters: the session is built from the map and the player from the session, and
    // they are destroyed in reverse.
    const WalkMap map{TestBattle::MapText("SingleWay1v1")};
    Session session{TestBattle::Content(), map, TwoHeroes()};
    NearPlayer ann{session};
};

TEST_F(Sessions, RequireAValidToken) {
    NearPlayer thief(session);
    thief.LogIn("7", "guess");
    EXPECT_EQ(thief.Take<MsgUserToken>()->Action, MsgUserToken::ACTION_FAILED);
    EXPECT_TRUE(thief.client.closed);
    // The client has already been closed, and this second try mustn't give it a player either; -1
    // stands for none.
    thief.LogIn("computer1", "");
    EXPECT_LT(thief.client.player, 0);

    ann.LogIn("7", "secret");
    EXPECT_EQ(ann.Take<MsgUserToken>()->Action, MsgUserToken::ACTION_OK);
    EXPECT_EQ(ann.Take<MsgLoginGS>()->Iduser, 1u);
    const auto all = ann.Take<MsgLoginBSRate>();
    ASSERT_TRUE(all);
    EXPECT_EQ(all->Action, MsgLoginBSRate::ACTION_ALL_USER);
    // CampB lists side 1 and CampA side 0, so Ann is in the first and the computer in the second.
    EXPECT_EQ(all->CampB.size(), 1u);
    EXPECT_EQ(all->CampA[0].PsId, "computer1");
    Step(20);
    EXPECT_EQ(session.GetBattle().Frame(), 0) << "the player is still loading";

    ann.Load();
    EXPECT_TRUE(ann.synced);
    const auto hero = ann.Take<MsgHero>();
    ASSERT_TRUE(hero);
    EXPECT_EQ(hero->Heroid, 1001u);
    EXPECT_EQ(hero->RestoreLife, 120);   // 6 per 5 seconds
    EXPECT_EQ(hero->Bat, 18);            // one blow every 1.1 seconds
    // The full state ends with this message, so a client that gets it has heard the rest.
    EXPECT_EQ(ann.heard.back().first, Fight::_MSG_CLIENT_RECONNECT);
    Step();
    EXPECT_EQ(ann.Take<MsgLoginBSRate>()->Action, MsgLoginBSRate::ACTION_INS_START);
}

// The client's map has every unit where the server has it, after each frame and for minutes.
TEST_F(Sessions, ClientsSeeTheSameBattle) {
    Begin();
    MsgPlayerMoveByDirection walk;
    walk.User = 1;
    Step();
    for (int i = 0; i < 3 * minute; ++i) {
        if (i % 70 == 0) {
            // Turns every 70 frames to one of 13 directions from -1.5 to 1.5: i = 70 gives 70 % 13
            // = 5, and 5 / 4 - 1.5 = -0.25.
            walk.Dir = float(i % 13) / 4 - 1.5f;
            ann.Say(walk);
        }
        Step();
        for (const auto& [id, unit] : session.GetBattle().Units()) {
            const MoverPlace* const place = ann.map.Find(id);
            ASSERT_TRUE(place) << id;
            // Compared without tolerance, as even a small difference could grow in the following
            // frames. ASSERT stops at the first frame that differs, which is the one to look at.
            ASSERT_EQ(place->at, unit.mover.at) << "frame " << i << ", unit " << id;
        }
        ASSERT_EQ(ann.map.Frame(), std::uint32_t(session.GetBattle().Frame()));
    }
    EXPECT_GT(ann.Take<MsgDamage>()->FrameNum, 0u);
    // Units hurt within the last 2 seconds are left out, so only lives that have had time to
    // settle are compared.
    for (const auto& [id, unit] : session.GetBattle().Units())
        if (session.GetBattle().Frame() - unit.hurtAt > 2 * second) EXPECT_EQ(ann.life[id], unit.life) << id;

    // Also after a lost connection.
    session.Remove(ann.client);
    // The session holds a pointer to this object. It is therefore taken out first, then reset to a
    // client without player or full state, and added again.
    ann.client = {};
    session.Add(ann.client);
    // With an empty map, the places compared at the end can come only from the full state and the
    // frames after it.
    ann.map.Reset();
    ann.heard.clear();
    session.Step();
    ann.LogIn("7", "secret");
    ann.Load();
    EXPECT_EQ(ann.Take<MsgAction>()->Action, MsgAction::actionReconnectNotifyFrameNum)
        << "only the others are told that the player is back";
    EXPECT_TRUE(ann.Take<MsgUserReconnectBaseInfo>());
    // Battle time is told in milliseconds, 50 for each frame: frame 3600 is 180,000.
    EXPECT_EQ(ann.Take<MsgLoginBSRate>()->BattleTime, std::uint32_t(session.GetBattle().Frame()) * 50);
    Step(100);
    for (const auto& [id, unit] : session.GetBattle().Units()) EXPECT_EQ(ann.map.Find(id)->at, unit.mover.at);
}

// Everybody is told what a player brings, and it has an effect.
TEST(SessionPlayers, BringTheirSkinsPetsAndRunes) {
    Session::Setup setup = TwoHeroes();
    Player& player = setup.players[0];
    player.skin = 1;
    player.lampItem = 170002;
    player.mastery = 700;
    player.pet = 4001;   // not a pet but a soldier
    // In hundredths: 3300 adds 33 life, 1250 adds 12.5, rounded to 13, and 90 adds 0.9, rounded to
    // 1. The second session goes without them and gives the values to compare with.
    player.runes = {.life = 3300, .criticalHits = 1250, .mana = 90};
    const WalkMap map{TestBattle::MapText("SingleWay1v1")};
    Session session{TestBattle::Content(), map, setup}, plain{TestBattle::Content(), map, TwoHeroes()};
    NearPlayer ann{session};
    ann.LogIn("7", "secret");
    const auto user = ann.Take<MsgLoginBSRate>()->CampB[0];
    // The skin is told together with the hero: 1001 * 100 + 1 = 100101.
    EXPECT_EQ(std::tuple(user.Skin, user.HeroMastery, user.EyeSkin, user.PetType),
              std::tuple(100101u, 700u, 170002u, 1u));
    ann.Load();
    session.Step();
    const Attributes &with = session.GetBattle().Find(1)->now, &without = plain.GetBattle().Find(1)->now;
    EXPECT_EQ(with.maxLife, without.maxLife + 33);
    EXPECT_EQ(with.criticalHits, without.criticalHits + 13) << "rounded";
    EXPECT_EQ(with.maxMana, without.maxMana + 1);

    ann.heard.clear();
    MsgSkillActive lamp;
    lamp.IdUser = 1;
    lamp.Idskill = 950320;
    ann.Say(lamp);
    for (int i = 0; i < second; ++i) session.Step();
    ann.Hear();
    const auto monster = ann.Take<MsgMonster>();
    ASSERT_TRUE(monster);
    // The time left equals the whole lifetime of 90 seconds, as the message tells of the monster's
    // arrival.
    EXPECT_EQ(std::tuple(monster->Monstertype, monster->Idparent, monster->Lefttime, monster->Maxlifetime),
              std::tuple(4602u, 1u, 90'000u, 90'000u));
}

// Counts the towers still standing. The difference between two counts is what a side has lost, and
// that must match the other side's score.
std::uint32_t Towers(const Battle& battle, int camp) {
    return std::uint32_t(std::ranges::count_if(battle.Units(), [&](const auto& each) {
        return each.second.Is(Kinds::towers) && each.second.camp == camp;
    }));
}

TEST(SessionPlayers, GetTheFullStateAfterReconnecting) {
    Session::Setup setup = TwoHeroes();
    // With Cid on Ann's side, a surrender vote stays open after one agreement, and there is a
    // second hero whose skills Ann is told.
    setup.players.push_back({.uid = "9", .name = "Cid", .hero = 1003, .camp = 1});
    setup.tokens.push_back("other");
    const WalkMap map{TestBattle::MapText("SingleWay1v1")};
    Session session{TestBattle::Content(), map, setup};
    NearPlayer cid{session};
    cid.LogIn("9", "other");
    cid.Load();
    const auto ann = std::make_unique<NearPlayer>(session);
    ann->LogIn("7", "secret");
    ann->Load();
    // Drops what both clients were sent without reading it, so cid later hears only what was sent
    // after the last of these steps.
    const auto step = [&](int frames) {
        while (frames--) {
            session.Step();
            ann->client.out.clear();
            cid.client.out.clear();
        }
    };
    const std::uint32_t towers = Towers(session.GetBattle(), 0);
    step(minute);
    UnitOf(session.GetBattle(), 2).own->playedByComputer = false;   // or no tower might be left
    // With the minute before, this makes 5 minutes and one step, as the first step only starts the
    // battle. Any earlier, the request to surrender below would be refused.
    step(4 * minute + 1);
    MsgTalkAction mute;
    mute.Actiontype = MsgTalkAction::actionMask;
    mute.Maskuserid = 2;
    ann->Say(mute);
    MsgCapitulateAction request;
    request.ActionType = MsgCapitulateAction::ACTION_APPLY;
    cid.Say(request);
    const Battle& battle = session.GetBattle();
    Unit& box = UnitOf(battle, 2);
    // The burn kills the hero within the 11 steps below. Frame 1 << 30 is far beyond the end of
    // the test, so neither effect runs out by itself.
    box.states = {{.kind = EffectKind::burn, .value = 99'999, .until = 1 << 30, .since = battle.Frame()},
                  {.kind = EffectKind::slow, .value = 30, .until = 1 << 30, .id = 999}};
    Id lastTower[2] = {};   // of each camp
    for (const auto& [id, unit] : battle.Units())
        if (unit.Is(Kinds::towers)) lastTower[unit.camp] = id;
    ASSERT_TRUE(lastTower[0] && lastTower[1]);
    // Destroyed by an effect that no hero caused, this tower must still count for the other side.
    UnitOf(battle, lastTower[0]).states = {
        {.kind = EffectKind::burn, .value = 99'999, .until = 1 << 30, .since = battle.Frame()}};
    step(11);
    ASSERT_FALSE(box.IsAlive());
    UnitOf(battle, lastTower[1]).target = 2;
    // Set by hand after the last step, so no client has been told of it yet. The end of the test
    // depends on that.
    box.level = 17;
    ASSERT_TRUE(box.own->bag[0].item);
    Unit& hero = UnitOf(battle, 1);
    // Began 20 frames ago and ends in 20: at 50 ms each, 1000 ms are left of 2000.
    hero.states = {{.kind = EffectKind::slow,
                    .value = 30,
                    .until = battle.Frame() + 20,
                    .id = 999,
                    .since = battle.Frame() - 20}};

    for (const Id person : {1, 3})
        for (SkillSlot& slot : UnitOf(battle, person).own->skills) slot.level = 1;
    SkillSlot& cooling = hero.own->skills[0];
    // 8 seconds altogether with 3 to go, so that the two numbers can be told apart in the
    // messages.
    cooling.cooldownFrames = 8 * second;
    cooling.readyFrame = battle.Frame() + 3 * second;

    // A second client with Ann's token, while her first one is still there. It has heard nothing
    // so far, so whatever is taken from it below was sent because of its login.
    NearPlayer annAgain{session};
    annAgain.LogIn("7", "secret");
    annAgain.Load();
    const auto standings = annAgain.Take<MsgUserReconnectBaseInfo>();
    ASSERT_TRUE(standings);
    EXPECT_EQ(standings->CampInfo[1].TeamDestroyTower, towers - Towers(battle, 0))
        << "whoever destroyed them";
    // Later messages replace earlier ones, and 0 can also mean that the attribute wasn't told at
    // all.
    const auto lastValue = [](NearPlayer& player, Id unit, auto attribute) {
        std::uint64_t value = 0;
        for (const auto& numbers : player.TakeAll<MsgUserAttrib>())
            for (const auto& number : numbers->AttribInfo)
                if (numbers->IdUser == unit && number.AttributeType == attribute)
                    value = number.AttributeData;
        return value;
    };
    EXPECT_EQ(lastValue(annAgain, lastTower[1], MsgUserAttrib::_USERATTRIB_TARGET), 2u);
    // The unit isn't part of the key, so of several units with the same kind of state the last one
    // heard counts. If the slow of the dead hero 2 showed up here, its Timeleft would be far above
    // 1000.
    std::map<std::uint32_t, MsgState::State> states;   // by kind
    for (const auto& message : annAgain.TakeAll<MsgState>())
        for (const auto& state : message->StateContent) states[state.Idstate] = state;
    EXPECT_EQ(states[1].Id, 2u) << "the hero is dead";
    EXPECT_EQ(states[1].Timeleft, std::uint32_t(box.reviveFrame - battle.Frame()) * 50)
        << "and stays dead for this long";
    const MsgState::State& slow = states[std::uint32_t(EffectKind::slow)];
    EXPECT_EQ(std::tuple(slow.Timeleft, slow.Totaltime, slow.Interval, slow.NParam),
              std::tuple(1000u, 2000u, 0u, 30u));
    std::vector<std::uint32_t> cooldowns;
    for (const auto& cooldown : annAgain.TakeAll<MsgSkillCD>())
        if (cooldown->SkillInfo[0].SkillId == std::uint32_t(cooling.CurrentId()))
            cooldowns.push_back(cooldown->SkillInfo[0].SkillCd);
    EXPECT_EQ(cooldowns, (std::vector{8000u, 3000u})) << "the whole one, then what is left";
    std::set<std::uint32_t> skilled;
    for (const auto& skill : annAgain.TakeAll<MsgUserSkill>()) skilled.insert(skill->IdUser);
    EXPECT_EQ(skilled, (std::set{1u, 3u})) << "only their own side's skills";
    // Unlike skills, bags are told for the enemy too: hero 2 is on the other side.
    std::set<std::uint32_t> bags;
    for (const auto& bag : annAgain.TakeAll<MsgItem>())
        if (bag->Action == MsgItem::ITEMACT_SYNC && !bag->IdItemTypeList.empty()) bags.insert(bag->IdUser);
    EXPECT_TRUE(bags.contains(2));
    const auto muted = annAgain.Take<MsgTalkAction>();
    ASSERT_TRUE(muted);
    EXPECT_EQ(muted->Maskuserlist, std::vector{2u});
    const auto vote = annAgain.Take<MsgCapitulateAction>();
    ASSERT_TRUE(vote);
    // Cid's request counts as an agreement, which makes 1 of 2, and Ann hasn't voted yet.
    EXPECT_EQ(std::tuple(vote->ActionType, vote->IsAlreadyVote, vote->AgreeNum, vote->TotalNum),
              std::tuple(MsgCapitulateAction::ACTION_RECONNECT_VOTE, 0u, 1u, 2u));

    // Sending the full state to annAgain mustn't make the session forget that the others still
    // have to hear of level 17.
    session.Step();
    cid.Hear();
    EXPECT_EQ(lastValue(cid, 2, MsgUserAttrib::_USERATTRIB_USERLEV), 17u)
        << "the others hadn't heard of it yet";
}

// Gives the second hero to a person too, so that either side of the duel can leave.
Session::Setup TwoPeople() {
    Session::Setup setup = TwoHeroes();
    setup.players[1].uid = "8";
    setup.players[1].isComputer = false;
    setup.tokens[1] = "other";
    return setup;
}

TEST(SessionPlayers, LoseADuelAfterLeavingForTooLong) {
    const WalkMap map{TestBattle::MapText("SingleWay1v1")};
    Session session{TestBattle::Content(), map, TwoPeople()};
    NearPlayer ann{session};
    // Held by a pointer, because destroying a NearPlayer is how these tests let a player leave.
    auto bob = std::make_unique<NearPlayer>(session);
    for (NearPlayer* const player : {&ann, bob.get()}) {
        player->LogIn(player == &ann ? "7" : "8", player == &ann ? "secret" : "other");
        player->Load();
    }
    const auto step = [&](int frames) {
        while (frames--) {
            session.Step();
            ann.Hear();
        }
    };
    step(10);
    const auto newsOfBob = [&] {   // the latest news of bob; -1: none
        const auto message = ann.Take<MsgAction>();
        // An action that concerns somebody else gives -1 as well.
        return message && message->IdUser == 2 ? int(message->Action) : -1;
    };
    EXPECT_EQ(newsOfBob(), -1);
    bob = nullptr;
    step(1);
    EXPECT_EQ(newsOfBob(), MsgAction::actionOffline);
    bob = std::make_unique<NearPlayer>(session);
    bob->LogIn("8", "other");
    bob->Load();
    step(1);
    EXPECT_EQ(newsOfBob(), MsgAction::actionOnline);
    bob = nullptr;
    // The absence that loses a duel lies between 119 and 122 seconds. The test keeps some distance
    // from the exact frame.
    step(119 * second);
    EXPECT_EQ(session.GetBattle().Winner(), -1) << "the other player may still return";
    step(3 * second);
    EXPECT_EQ(session.GetBattle().Winner(), 1);
    EXPECT_TRUE(ann.Take<MsgPvpInsEnd>());
}

TEST(SessionPlayers, NobodyWinsADuelWhileBothAreGone) {
    const WalkMap map{TestBattle::MapText("SingleWay1v1")};
    Session session{TestBattle::Content(), map, TwoPeople()};
    const auto come = [&](const char* uid, const char* token) {
        auto player = std::make_unique<NearPlayer>(session);
        player->LogIn(uid, token);
        player->Load();
        return player;
    };
    // Takes seconds, unlike the helpers of the same name in other tests, which take frames.
    const auto step = [&](int seconds) {
        for (int i = 0; i < seconds * second; ++i) session.Step();
    };
    auto ann = come("7", "secret");
    // The returned player isn't kept, so it is destroyed at the end of this statement.
    come("8", "other");   // leaves at once
    step(10);
    ann = nullptr;
    step(60);
    ann = come("7", "secret");
    // Only the time while Ann is there counts against the other player: 10 + 105 = 115 seconds
    // aren't enough, and the last 10 make 125. If the 60 seconds without both counted, it would be
    // 175 by now; if the first 10 were forgotten, the end would come to only 115.
    step(105);
    EXPECT_EQ(session.GetBattle().Winner(), -1);
    step(10);
    EXPECT_EQ(session.GetBattle().Winner(), 1);
}

// As if a connection that all of them share had been lost.
TEST(SessionPlayers, DontHearOfReturnsAfterASharedOutage) {
    const WalkMap map{TestBattle::MapText("SingleWay1v1")};
    Session session{TestBattle::Content(), map, TwoPeople()};
    std::unique_ptr<NearPlayer> ann, bob;
    const auto come = [&](std::unique_ptr<NearPlayer>& player, const char* uid, const char* token) {
        player = std::make_unique<NearPlayer>(session);
        player->LogIn(uid, token);
        player->Load();
    };
    come(ann, "7", "secret");
    come(bob, "8", "other");
    session.Step();
    // No step comes between the departures and the returns. A client remembers in missingPlayers
    // whose departure it was told of, and Ann's new client starts with an empty set, so a return
    // would be news about an absence it never heard of.
    bob = nullptr;
    ann = nullptr;
    come(ann, "7", "secret");
    come(bob, "8", "other");
    ann->Hear();
    for (const auto& message : ann->TakeAll<MsgAction>()) EXPECT_NE(message->Action, MsgAction::actionOnline);
}

TEST(SessionPlayers, CantDecideASurrenderVoteByLeaving) {
    Session::Setup setup = TwoPeople();
    // On the same side, so that the vote needs both of them.
    setup.players[1].camp = setup.players[0].camp;
    const WalkMap map{TestBattle::MapText("SingleWay1v1")};
    Session session{TestBattle::Content(), map, setup};
    NearPlayer ann{session};
    auto bob = std::make_unique<NearPlayer>(session);
    ann.LogIn("7", "secret");
    ann.Load();
    bob->LogIn("8", "other");
    bob->Load();
    const auto step = [&](int frames) {
        while (frames--) {
            session.Step();
            ann.client.out.clear();
            if (bob) bob->client.out.clear();
        }
    };
    step(5 * minute + 1);
    MsgCapitulateAction request;
    request.ActionType = MsgCapitulateAction::ACTION_APPLY;
    // Asking counts as agreeing. If only those still present were counted once he has left, his
    // agreement would be enough and would end the battle without Ann's consent.
    bob->Say(request);
    bob = nullptr;
    step(second);
    EXPECT_EQ(session.GetBattle().Winner(), -1);
    request.ActionType = MsgCapitulateAction::ACTION_VOTE;
    request.Vote = 1;
    ann.Say(request);
    step(1);
    // Ann's agreement completes the vote, and the other side wins: 1 - 1 = 0.
    EXPECT_EQ(session.GetBattle().Winner(), 1 - setup.players[0].camp);
}

TEST(SessionPlayers, DontHearPlayersTheyMuted) {
    Session::Setup setup = TwoPeople();
    setup.players[1].camp = 1;
    const WalkMap map{TestBattle::MapText("SingleWay1v1")};
    Session session{TestBattle::Content(), map, setup};
    NearPlayer ann{session}, bob{session};
    ann.LogIn("7", "secret");
    ann.Load();
    bob.LogIn("8", "other");
    MsgSpeak phrase;
    phrase.SzContent = "3";
    MsgAction signal;
    signal.Action = MsgAction::actionSmallMapWarning;
    // There is no step in between, as phrases and signals are passed on when they are received.
    // The second call relies on Take having removed the messages of the first.
    const auto hears = [&] {
        bob.Say(phrase);
        bob.Say(signal);
        ann.Hear();
        return std::pair(bool(ann.Take<MsgSpeak>()), bool(ann.Take<MsgAction>()));
    };
    EXPECT_EQ(hears(), std::pair(true, true));
    MsgTalkAction mute;
    mute.Actiontype = MsgTalkAction::actionMask;
    mute.Maskuserid = 2;
    ann.Say(mute);
    EXPECT_EQ(hears(), std::pair(false, false));
}

// Reads the files of a chronicle.
class Watcher : public TestPlayer {
public:
    // The packages in a file; none if the file doesn't exist yet.
    static std::vector<std::string> PackagesOf(std::string_view file) {
        // Reads 4 bytes with the lowest first, going from the last to the first: 01 02 00 00
        // becomes 0x0201 = 513.
        const auto number = [&](std::size_t at) {
            std::uint32_t value = 0;
            for (std::size_t i = 4; i--;) value = value << 8 | std::uint8_t(file[at + i]);
            return value;
        };
        std::vector<std::string> packages;
        // Packages begin after 12 bytes, the first 4 of which are 0 if the file has content. A
        // package is preceded by a length that includes its own 4 bytes: a 9 at offset 12 means 5
        // bytes of package, and the next length is at 21.
        for (std::size_t at = 12; number(0) == 0 && at < file.size(); at += number(at))
            packages.emplace_back(file.substr(at + 4, number(at) - 4));
        return packages;
    }

    void Play(const std::string& package) {
        // Hear() gets its input through Receive(), which hands the package out once and leaves
        // nothing behind.
        in_ = package;
        Hear();
    }

private:
    void Send(std::string) override {}
    std::string Receive() override { return std::exchange(in_, {}); }
    std::string in_;
};

TEST(Chronicles, ShowTheSameBattleLater) {
    Session::Setup setup = TwoHeroes();
    // The session copies the setup and with it the shared pointer, so this reference shows what
    // the session writes.
    const Chronicle& chronicle = *(setup.chronicle = std::make_shared<Chronicle>());
    const WalkMap map{TestBattle::MapText("SingleWay1v1")};
    Session session{TestBattle::Content(), map, setup};
    NearPlayer ann{session};
    ann.LogIn("7", "secret");
    EXPECT_EQ(Watcher::PackagesOf(chronicle.LoadingInfo()).size(), 1u);
    EXPECT_TRUE(Watcher::PackagesOf(chronicle.Snapshot(0)).empty()) << "the player is still loading";
    ann.Load();
    session.Step();
    // Frames come in blocks of 100. The viewer later watches blocks 10 and 11, which are frames
    // 1000 to 1199, while places are noted up to frame 1250, in the middle of block 12.
    constexpr int begin = 1000, end = 1250;
    std::map<int, std::map<Id, Point>> places;
    while (session.GetBattle().Frame() < end) {
        session.Step();
        for (const auto& [id, unit] : session.GetBattle().Units())
            places[session.GetBattle().Frame()][id] = unit.mover.at;
    }
    EXPECT_EQ(Watcher::PackagesOf(chronicle.Snapshot(0)).size(), 1u);
    EXPECT_TRUE(Watcher::PackagesOf(chronicle.Frames(0)).empty()) << "it is too new";
    EXPECT_TRUE(Watcher::PackagesOf(chronicle.Snapshot(5)).empty());
    // Now the frames up to 1250 are old enough to be shown. Block 12 goes on to 1299 and is
    // therefore still withheld as a whole.
    for (int i = 0; i < Chronicle::hiddenFrames; ++i) session.Step();
    EXPECT_TRUE(Watcher::PackagesOf(chronicle.Frames(12)).empty()) << "not all of it is old enough";

    Watcher bob;
    // A viewer starts from the snapshot for frame 1000 and continues with the frames from there
    // on.
    bob.Play(Watcher::PackagesOf(chronicle.Snapshot(begin / Chronicle::stateIntervalFrames)).at(0));
    EXPECT_TRUE(bob.synced);
    EXPECT_TRUE(bob.Take<MsgPlayer>());
    EXPECT_FALSE(bob.Take<MsgHero>()) << "watchers have no hero";
    EXPECT_TRUE(bob.Take<MsgItem>());
    int frame = begin;
    for (const int block : {10, 11})
        for (const std::string& package : Watcher::PackagesOf(chronicle.Frames(block))) {
            bob.Play(package);
            // A package holds one frame, and there may be neither gaps nor repetitions, also not
            // between the two blocks.
            ASSERT_EQ(bob.map.Frame(), std::uint32_t(frame));
            for (const auto& [id, place] : places[frame]) ASSERT_EQ(bob.map.Find(id)->at, place) << frame;
            ++frame;
        }
    EXPECT_EQ(frame, 1200);
}

TEST(SessionsOfTeams, AnnounceBossesAndTheirArrival) {
    constexpr std::uint32_t smallBoss = 20001;
    const std::string ground = TestBattle::MapText("BattleScene5V5");
    const WalkMap map{ground};
    Session session{TestBattle::Content(), map, TwoHeroes()};
    NearPlayer ann{session};
    // This battle has another ground than those of the other tests, so the client's map must be
    // set to it before anything arrives.
    ann.map.Init(ground);
    ann.LogIn("7", "secret");
    ann.Load();
    EXPECT_FALSE(ann.Take<MsgMapMark>()->MarkInfoList[0].BMark);
    const auto bornTime = ann.Take<MsgCreatureBornTime>();
    // Either announcement may be the one taken here: the small boss comes after 4 minutes and the
    // other after 8, both in milliseconds.
    EXPECT_EQ(bornTime->BornTime, bornTime->IdGroup == smallBoss ? 240'000u : 480'000u);
    // One of the two extra steps only starts the battle, so this ends one frame after the 4
    // minutes.
    for (int i = 0; i < 4 * minute + 2; ++i) session.Step();
    ann.Hear();
    const auto marks = ann.Take<MsgMapMark>();
    ASSERT_TRUE(marks);
    EXPECT_EQ(marks->MarkInfoList[0].IdGroup, smallBoss);
    EXPECT_TRUE(marks->MarkInfoList[0].BMark);
}

TEST_F(Sessions, StopHeroesOfPlayersWhoSwitchApps) {
    Begin();
    const auto place = [&] { return session.GetBattle().Find(1)->mover.at; };
    const Point first = place();
    MsgPlayerMoveByDirection walk;
    walk.User = 1;
    ann.Say(walk);
    Step();
    Step();
    ASSERT_NE(place(), first);
    ann.Say(MsgClientState());
    Step();
    // Taken after the step that follows the message, so the hero may still move in that step but
    // not in the next.
    const Point last = place();
    Step();
    EXPECT_EQ(place(), last);
}

// Everything arrives in the same step, as if the player had let go just after the blow.
TEST_F(Sessions, LettingGoOfTheStickDoesntEndABlow) {
    Begin();
    // Close together, so that the blow can begin in the same step in which it is ordered.
    UnitOf(session.GetBattle(), 1).mover.at = {60'000, 13'000};
    UnitOf(session.GetBattle(), 2).mover.at = {61'000, 13'000};
    Step();
    for (const bool letsGo : {false, true}) {
        MsgPlayerMoveByDirection steer;
        steer.User = 1;
        ann.Say(steer);
        MsgPlayerAttackTarget attack;
        attack.IdUser = 1;
        attack.IdTarget = 2;
        ann.Say(attack);
        MsgPlayerHoldRequest hold;
        hold.IdUser = 1;
        // MOVE_TO_HOLD, sent on letting go, must leave the blow running, while ATTACK_TO_HOLD ends
        // it. The latter comes first, so that the second round starts without a blow from the
        // first.
        hold.Action =
            letsGo ? MsgPlayerHoldRequest::ACTION_MOVE_TO_HOLD : MsgPlayerHoldRequest::ACTION_ATTACK_TO_HOLD;
        ann.Say(hold);
        Step();
        EXPECT_EQ(session.GetBattle().Find(1)->action.IsRunning(), letsGo);
    }
}

TEST_F(Sessions, PlayersControlOnlyTheirOwnHero) {
    Begin();
    const auto gold = [&](Id id) { return session.GetBattle().Find(id)->own->gold; };
    MsgItem buy;
    buy.Action = MsgItem::ITEMACT_BUY;
    buy.IdItemType = 1101;
    // This is the computer's hero, so nothing about items may come back.
    buy.IdUser = 2;
    ann.Say(buy);
    Step();
    EXPECT_FALSE(ann.Take<MsgItem>());
    buy.IdUser = 1;
    ann.Say(buy);
    Step();
    const auto bought = ann.Take<MsgItem>();
    ASSERT_TRUE(bought);
    EXPECT_EQ(bought->Action, MsgItem::ITEMACT_ADD);
    EXPECT_NEAR(gold(1), 150, 4);
    const auto numbers = ann.Take<MsgUserAttrib>();
    EXPECT_GT(numbers->IdOrder, 0u);

    MsgUserSkill learn;
    learn.Action = MsgUserSkill::Learn_Skill;
    learn.IdUser = 1;
    learn.Skill.emplace_back().IdSkill = 1001011;
    ann.Say(learn);
    Step();
    EXPECT_EQ(ann.Take<MsgUserSkill>()->Action, MsgUserSkill::Add_Skill);

    MsgAction keep;
    keep.Action = MsgAction::actionRecordData;
    keep.DwData = 3;
    keep.DwData2 = 5;
    ann.Say(keep);
    keep.Action = MsgAction::actionGetRecordData;
    // DwData is the key and DwData2 the number. The question carries 0, so the 5 in the answer
    // must come from the session, which keeps such numbers by player and key.
    keep.DwData2 = 0;
    ann.Say(keep);
    ann.Hear();
    EXPECT_EQ(ann.Take<MsgAction>()->DwData2, 5u);

    MsgTalk line;
    line.Channel = MsgTalk::channelBattle;
    line.Words = "hi";
    // The name that a client claims is replaced with the one from the setup.
    line.TalkerFromName = "Somebody else";
    ann.Say(line);
    ann.Hear();
    EXPECT_EQ(ann.Take<MsgTalk>()->TalkerFromName, "Ann");
}

// Only if the server allows them and the player plays alone.
TEST(SessionCheats, NeedPermissionAndNoOtherPlayers) {
    const WalkMap map{TestBattle::MapText("SingleWay1v1")};
    // The last case has permission but a second person, and must turn out like the first.
    for (const auto& [allowed, alone] : {std::pair(false, true), {true, true}, {true, false}}) {
        Session::Setup setup = TwoHeroes();
        setup.cheatsAllowed = allowed;
        if (!alone) setup.players.push_back({.uid = "9", .hero = 1003, .camp = 0});
        const bool cheats = allowed && alone;
        Session session{TestBattle::Content(), map, setup};
        NearPlayer ann{session};
        ann.LogIn("7", "secret");
        ann.Load();
        EXPECT_EQ(ann.Take<MsgNotifyInsBaseInfo>()->GrantsFavours, cheats);
        while (session.GetBattle().Frame() == 0) session.Step();   // starts even if a player doesn't come
        // The last two commands only have to be survived; no effect of theirs is checked. The
        // first three bring level 1 + 4 = 5, at least 5000 gold and less than full life if cheats
        // are allowed.
        for (const char* words : {"/uplevel 4", "/money 5000", "/life 50", "/fly 1", "/"}) ann.Command(words);
        session.Step();
        const Unit& hero = *session.GetBattle().Find(1);
        EXPECT_EQ(hero.level, cheats ? 5 : 1);
        EXPECT_EQ(hero.own->gold >= 5000, cheats);
        EXPECT_EQ(hero.life < hero.now.maxLife, cheats);
        ann.Command("/win");
        session.Step();
        EXPECT_EQ(session.GetBattle().Winner(), cheats ? hero.camp : -1);
        // With cheats the battle has just been won, so what follows is for players without them.
        if (cheats) continue;
        MsgAction pause;
        pause.Action = MsgAction::actionPauseGame;
        ann.Say(pause);
        session.Step();
        EXPECT_GT(session.GetBattle().Frame(), 2);
    }
}

TEST_F(Sessions, ItemsThatArriveAgainKeepTheirCooldowns) {
    Begin();
    // 100 frames of 50 ms are the 5000 below. No step is made before the answer, so none of it has
    // passed.
    UnitOf(session.GetBattle(), 1).own->itemReadyFrames[13070] = session.GetBattle().Frame() + 100;
    MsgAction request;
    request.Action = MsgAction::actionSyncItem;
    ann.Say(request);
    ann.Hear();
    ASSERT_TRUE(ann.Take<MsgItem>());
    const auto cooldown = ann.Take<MsgSkillCD>();
    ASSERT_TRUE(cooldown);
    EXPECT_EQ(cooldown->SkillInfo[0].SkillCd, 5000u);
    // Otherwise the cooldown messages heard before could be taken for new ones.
    ann.heard.clear();
    UnitOf(session.GetBattle(), 1).own->gold = 5000;
    // Goes straight into the session's list of commands, without a message from the client, and
    // takes effect in the next step.
    session.Order({.kind = Command::Buy, .unit = 1, .itemType = 1307});
    session.Step();
    ann.Hear();
    EXPECT_TRUE(ann.Take<MsgSkillCD>()) << "bought once more";
}

TEST_F(Sessions, LimitChatAndDisconnectSpammers) {
    Begin();
    ann.heard.clear();
    MsgTalk line;
    line.Channel = MsgTalk::channelBattle;
    line.Words = "again";
    MsgAction sign;
    sign.Action = MsgAction::actionSmallMapWarning;
    const auto countHeard = [&](int times) {
        while (times--) {
            ann.Say(line);
            ann.Say(sign);
        }
        ann.Hear();
        return std::pair(ann.TakeAll<MsgTalk>().size(), ann.TakeAll<MsgAction>().size());
    };
    // The session measures time in steps, and none is made while these messages arrive, so nothing
    // is given back meanwhile: 8 lines and 3 signals are what a player can send in one go.
    EXPECT_EQ(countHeard(100), std::pair(8ul, 3ul));
    Step(4 * second);
    // 4 seconds give back 4 lines but only 1 signal.
    EXPECT_EQ(countHeard(100), std::pair(4ul, 1ul)) << "as many as the pause allows";
    EXPECT_FALSE(ann.client.closed);
    // The two rounds of 200 messages were merely thinned out, but another 2000 without a pause end
    // the connection.
    countHeard(1000);
    EXPECT_TRUE(ann.client.closed);
}

// In practice battles, players set up what they want to try.
TEST(SessionCheats, SetUpPracticeSituations) {
    const WalkMap map{TestBattle::MapText("SingleWay1v1")};
    Session::Setup setup = TwoHeroes();
    setup.cheatsAllowed = setup.hasPracticeDummy = true;
    Session session{TestBattle::Content(), map, setup};
    NearPlayer ann{session};
    ann.LogIn("7", "secret");
    ann.Load();
    session.Step();
    // Commands take effect in a step, so the result can be checked right after the call.
    const auto cheat = [&](const char* words) {
        ann.Command(words);
        session.Step();
    };
    const Battle& battle = session.GetBattle();
    const Unit& hero = *battle.Find(1);
    const auto soldiers = [&] {
        return std::ranges::count_if(battle.Units(), [](const auto& unit) { return unit.second.Is(2); });
    };
    cheat("/uplevel 5");
    MsgUserSkill learn;
    learn.Action = MsgUserSkill::Learn_Skill;
    learn.IdUser = 1;
    learn.Skill.emplace_back().IdSkill = std::uint32_t(hero.own->skills[1].CurrentId());
    // Gives the reset below something to undo, as it has to take back learned skills and not just
    // the level.
    ann.Say(learn);
    cheat("/resetlevel ");
    EXPECT_EQ(hero.level, 1);
    EXPECT_EQ(hero.own->points, 1);
    // Skills without a slot are left out of the check, as they may keep their level.
    EXPECT_TRUE(std::ranges::all_of(
        hero.own->skills, [](const SkillSlot& slot) { return !slot.skill->slot || slot.level == 0; }));
    cheat("/creaturebuff 2");
    EXPECT_TRUE(hero.Has(EffectKind::barnacle));
    cheat("/clearbuff 2");
    session.Step();
    EXPECT_FALSE(hero.Has(EffectKind::barnacle));
    for (const auto& [words, kind] : {std::pair("/refresh 2", EROLE_MONSTER),
                                      {"/refresh 3", EROLE_SMALL_BOSS},
                                      {"/refresh 4", EROLE_BOSS}}) {
        const auto creatures = [&] {
            return std::ranges::count_if(battle.Units(),
                                         [&](const auto& unit) { return unit.second.kind == kind; });
        };
        // There is none before the command, so the one counted a second later must be its result.
        EXPECT_EQ(creatures(), 0) << words;
        cheat(words);
        for (int i = 0; i < second; ++i) session.Step();
        EXPECT_EQ(creatures(), 1) << words;
        for (const auto& [id, unit] : battle.Units())
            if (unit.kind == kind) EXPECT_FALSE(map.Weed(unit.mover.at)) << words << ": nobody sees it";
    }

    // After 13 seconds the first soldiers have come. Without this check, the 0 below would prove
    // nothing.
    for (int i = 0; i < 260; ++i) session.Step();
    EXPECT_GT(soldiers(), 0);
    cheat("/stopsolider 1");
    cheat("/clearsolider ");
    // 35 seconds, far longer than the first soldiers needed, so new ones would have shown up.
    for (int i = 0; i < 700; ++i) session.Step();
    EXPECT_EQ(soldiers(), 0);

    MsgSkillActive travel;
    travel.IdUser = 1;
    travel.Idskill = SkillDefine::SKILL_Transfer;
    // A distance of 1 in messages is 1000 in the battle, so x = 60 leads to 60'000. The hero may
    // arrive up to 3000 beside it.
    travel.Dx = 60;
    travel.Dy = 13;
    ann.Say(travel);
    session.Step();
    EXPECT_NEAR(hero.mover.at.x, 60'000, 3000);

    MsgAction pause;
    pause.Action = MsgAction::actionPauseGame;
    ann.Say(pause);
    // Read after the request, as the pause holds from the next step on.
    const int frame = battle.Frame();
    session.Step();
    EXPECT_EQ(battle.Frame(), frame);
    pause.Action = MsgAction::actionContinueGame;
    // Answered without a step, so the time told is still that of the frame in which the battle was
    // paused.
    ann.Say(pause);
    ann.Hear();
    const auto time = ann.Take<MsgSyncBattleInfo>();
    ASSERT_TRUE(time) << "the client's clock has gone on";
    EXPECT_EQ(time->Data1, std::uint32_t(frame) * 50);
    session.Step();
    EXPECT_EQ(battle.Frame(), frame + 1);
}

// Every message that a client can send, filled with senseless numbers.
struct Nonsense {
    Random random{5};

    // Goes by the message's own table of fields, so a new field is covered without a change here.
    template <class M> void Fill(M& message) { Fill(message.Fields(), &message); }

    void Fill(const FieldTable& table, void* object) {
        // Hero 1001, item 1101 and skill 1001011 are used by other tests too and let some messages
        // get past the first checks. The last three are the edges of signed and unsigned numbers.
        static constexpr std::uint32_t numbers[] = {0,      1,      2,          3,          20,
                                                    26,     1001,   1101,       1005,       1001011,
                                                    100870, 700500, 0x7FFFFFFF, 0x80000000, 0xFFFFFFFF};
        static constexpr float places[] = {NAN, INFINITY, -INFINITY, 1e30f, -3, 0, 0.7f, 12, 60, 110};
        for (const Field& field : table.fields) {
            void* const value = At(object, field);
            const std::uint32_t number = numbers[random.Below(std::size(numbers))];
            switch (field.shape->kind) {
            case Kind::F32: *static_cast<float*>(value) = places[random.Below(std::size(places))]; break;
            // 1 in at least two of three cases: that is the sender's own hero, and orders for
            // others are turned down early.
            case Kind::U64: *static_cast<std::uint64_t*>(value) = random.Below(3) ? 1 : number; break;
            case Kind::U32:
            // Signed fields are written like unsigned ones of the same size, so 0xFFFFFFFF is read
            // as -1 there.
            case Kind::I32: *static_cast<std::uint32_t*>(value) = random.Below(3) ? number : 1; break;
            // Any number from 0 to 29, whether or not the enumeration has such a value.
            case Kind::Enum: *static_cast<std::uint32_t*>(value) = random.Next() % 30; break;
            case Kind::MaybeText:
                *static_cast<MaybeText*>(value) = std::string(random.Below(200), 'x');
                break;
            case Kind::List:
                // A list of records gets one record, which is filled in the same way, lists within
                // it included. Lists of plain values stay empty.
                if (field.shape->element->record)
                    Fill(*field.shape->element->record, field.shape->list->add(value));
                break;
            default: break;
            }
        }
    }
};

TEST_F(Sessions, SurviveNonsenseMessages) {
    Begin();
    Nonsense nonsense;
    // Takes temporaries, so each message starts from its default values and carries nothing over
    // from the round before.
    const auto say = [&](auto&& message) {
        nonsense.Fill(message);
        ann.Say(message);
    };
    for (int i = 0; i < 2000; ++i) {
        say(MsgLoginGS());
        say(MsgLoginBSRate());
        say(MsgAction());
        say(MsgUserSkill());
        say(MsgItem());
        say(MsgKillPlayBack());
        say(MsgCapitulateAction());
        say(MsgTalk());
        say(MsgSpeak());
        say(MsgTalkAction());
        say(MsgPlayerMoveRequest());
        say(MsgPlayerMoveByDirection());
        say(MsgPlayerAttackTarget());
        say(MsgSkillActive());
        say(MsgPlayerHoldRequest());
        Step();
        const Point at = session.GetBattle().Find(1)->mover.at;
        // Whatever was asked for, the hero must end up where the map lets it stand, which a
        // negative clearance would contradict.
        ASSERT_GE(map.Clearance(at), 0) << at.x << ' ' << at.y;
    }
    // One frame for each step: none of the messages may have paused or ended the battle.
    EXPECT_EQ(session.GetBattle().Frame(), 2000);
}

TEST_F(Sessions, DeathReportsListTheKillerFirst) {
    Begin();
    const Battle& battle = session.GetBattle();
    std::vector<Id> towers;
    for (const auto& [id, unit] : battle.Units())
        if (unit.Is(Kinds::towers)) towers.push_back(id);
    ASSERT_GE(towers.size(), 3u);
    // Falls before the request; its ruin stays known.
    UnitOf(battle, towers[0]).expireFrame = 1;
    Step();
    ASSERT_FALSE(battle.Find(towers[0]));
    const Id gone = 99999;
    // The physical wounds add up to 30 + 900 + 50 + 300 = 1280, including the 900 from a unit that
    // the battle doesn't know.
    battle.Find(1)->own->wounds = {{towers[0], 1, 30, 1, SkillDamageType::Physic},
                                   {gone, 1, 900, 1, SkillDamageType::Physic},
                                   {towers[1], 1, 50, 1, SkillDamageType::Physic},
                                   {towers[2], 1, 300, 1, SkillDamageType::Physic},
                                   {2, 1, 10, 1, SkillDamageType::Magic}};
    const auto report = AskForDeathReport();
    ASSERT_TRUE(report);
    EXPECT_EQ(report->PhyDamage, 1280u);
    std::vector<Id> attackers;
    for (const auto& attacker : report->AttackerList) attackers.push_back(Id(attacker.AttackerId));
    // Hero 2 struck last and so comes first, although its 10 are the smallest damage. The towers
    // follow by damage: 300, 50, 30. The unknown unit isn't listed, but its damage stays in the
    // sum above.
    EXPECT_EQ(attackers, (std::vector<Id>{2, towers[2], towers[1], towers[0]}));
}

TEST_F(Sessions, DeathReportsCountWhatTheEnemysKettleDid) {
    Begin();
    const Battle& battle = session.GetBattle();
    auto& hero = UnitOf(battle, 1);
    for (const auto& [id, unit] : battle.Units())
        if (unit.kind == EROLE_BASE && unit.camp != hero.camp) hero.mover.at = unit.mover.at;
    Step(2 * second);
    const auto report = AskForDeathReport();
    ASSERT_TRUE(report);
    EXPECT_GT(report->RealDamage, 0u);
    // The three kinds must add up to the hero's own count of damage, so nothing may be missing
    // from the report or be in it twice.
    EXPECT_EQ(report->PhyDamage + report->MagicDamage + report->RealDamage,
              std::uint32_t(hero.own->statistics.damageTaken));
}

TEST_F(Sessions, ASideGivesUp) {
    Begin();
    MsgCapitulateAction request;
    request.ActionType = MsgCapitulateAction::ACTION_APPLY;
    ann.Say(request);
    ann.Hear();
    // Refused at the start of a battle; the same request is accepted after 5 minutes. This answer
    // needs no step.
    EXPECT_EQ(ann.Take<MsgCapitulateAction>()->ActionType, MsgCapitulateAction::ACTION_FAILED_COOLDOWN);
    for (int i = 0; i < 5 * minute; ++i) session.Step();
    ann.client.out.clear();
    ann.Say(request);
    Step(2);
    // Ann is the only person on her side, so her request alone passes the vote.
    EXPECT_EQ(ann.Take<MsgCapitulateAction>()->ActionType, MsgCapitulateAction::ACTION_BROADCAST_PASS);
    const auto result = ann.Take<MsgPvpBattleResult>();
    ASSERT_TRUE(result);
    EXPECT_EQ(result->WinCamp, 0u);
    EXPECT_EQ(result->UserData.size(), 2u);
    // The result comes first and the end follows within the next second, after which the session
    // is over.
    EXPECT_FALSE(ann.Take<MsgPvpInsEnd>());
    Step(second);
    EXPECT_EQ(ann.Take<MsgPvpInsEnd>()->InsEndCode, std::uint32_t(MsgPvpInsEnd::CODE_CAPITULATE));
    EXPECT_TRUE(session.IsOver());
}

// What the player was told last about hero 1; -1: nothing new.
int LastNumber(TestPlayer& player, MsgUserAttrib::USERATTR type) {
    int last = -1;
    // TakeAll uses the messages up, so another call sees only what was heard since.
    for (const auto& numbers : player.TakeAll<MsgUserAttrib>())
        for (const auto& number : numbers->AttribInfo)
            if (numbers->IdUser == 1 && number.AttributeType == type) last = int(number.AttributeData);
    return last;
}

TEST_F(Sessions, TellThatTheLastSkillPointIsSpentInTheFirstFrame) {
    Begin();
    MsgUserSkill learn;
    learn.Action = MsgUserSkill::Learn_Skill;
    learn.IdUser = 1;
    learn.Skill.emplace_back().IdSkill = 1001011;
    ann.Say(learn);
    Step();
    // Begin() stops at frame 0, so this is the very first frame that clients hear of. A result of
    // -1 would mean that the change went untold.
    EXPECT_EQ(LastNumber(ann, MsgUserAttrib::_USERATTRIB_SKILL_POINT), 0);
}

TEST_F(Sessions, TellAtOnceThatNothingCanBeUndoneFarFromTheShop) {
    Begin();
    MsgItem buy;
    buy.Action = MsgItem::ITEMACT_BUY;
    buy.IdItemType = 1101;
    buy.IdUser = 1;
    ann.Say(buy);
    Step();
    EXPECT_EQ(LastNumber(ann, MsgUserAttrib::_USERATTRIB_BACKOUT_STATE), 1);
    // Moved by hand, so no purchase or order prompts the news: the session has to notice by itself
    // that the hero is away from the shop.
    UnitOf(session.GetBattle(), 1).mover.at = {60000, 13000};
    Step();
    EXPECT_EQ(LastNumber(ann, MsgUserAttrib::_USERATTRIB_BACKOUT_STATE), 0);
}

// Clients know from a hit how much life is left. If the hero is healed at once, its life is as it was last
// sent.
TEST_F(Sessions, TellLifeThatIsHealedAtOnce) {
    Begin();
    Step(second);
    auto& hero = UnitOf(session.GetBattle(), 1);
    auto& foe = UnitOf(session.GetBattle(), 2);
    hero.mover.at = {60000, 13000};
    foe.mover.at = {61000, 13000};
    const int life = hero.life;
    while (hero.life == life) Step();
    EXPECT_LT(ann.life[1], life);
    // Back to the value before the hit. A comparison with the life last sent would show no change,
    // but the client has already subtracted the hit, so the life must be sent all the same.
    hero.life = life;
    // Sends the opponent away, as further hits would tell the client the life and hide that the
    // message is missing.
    foe.mover.at = foe.home;
    Step(second);
    EXPECT_EQ(ann.life[1], hero.life);
}

// The scoreboard may show the same score for several players, as it only goes from 1 to 16. The second player
// does nothing, and so dies less often than the fourth.
TEST(SessionPlayers, MvpsAreTheBestEvenWithEqualScores) {
    const WalkMap map{TestBattle::MapText("SingleWay1v1")};
    Session::Setup setup = TwoHeroes();
    // These become hero 3 on side 1 and hero 4 on side 0.
    for (const int camp : {1, 0})
        setup.players.push_back({.hero = 1003 + camp, .camp = camp, .isComputer = true});
    setup.tokens.resize(setup.players.size());
    Session session{TestBattle::Content(), map, setup};
    NearPlayer ann{session};
    ann.LogIn("7", "secret");
    ann.Load();
    session.Step();
    // Heroes 1 and 3 get the same score, but 25 kills count for more than 20. Hero 4 died three
    // times as often as hero 2, yet it is the best of the losers, as hero 2 did no damage.
    for (const auto& [id, kills, deaths] : {std::tuple(1, 20, 0), {2, 0, 4}, {3, 25, 0}, {4, 0, 12}}) {
        Combat::HeroStatistics& statistics = UnitOf(session.GetBattle(), Id(id)).own->statistics;
        statistics.kills = kills;
        statistics.deaths = deaths;
        statistics.damage = id != 2;
    }
    session.GiveUp(0);
    session.Step();
    const auto result = session.TakeResult();
    ASSERT_TRUE(result);
    EXPECT_EQ(result->UserData[0].BattleScore, result->UserData[2].BattleScore);
    EXPECT_EQ(result->MvpUser, 3u);
    EXPECT_EQ(result->LoseMvpUser, 4u);
}

// Lets the server and its client work until the condition holds. False if it takes more than 20 seconds.
bool Until(BattleServer& server, FarPlayer& client, const std::function<bool()>& condition) {
    // The server works on this thread, during Update(). A test can therefore make it stand still
    // by not calling this.
    for (int i = 0; i < 20'000 && !condition(); ++i) {
        server.Update();
        client.Hear();
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    return condition();
}

// Lost packages are repeated in order, and after an interruption everything arrives.
TEST(BattleServerThreads, KeepsClientsInSyncOverABadConnection) {
    BattleServer server;
    bool ended = false;
    Session::Setup setup = TwoHeroes();
    setup.id = 77;
    server.Open(TestBattle::ContentText(), TestBattle::MapText("SingleWay1v1"), setup,
                [&](const Session&) { ended = true; });
    // The client connects to the line instead of the server, so packages between the two can get
    // lost.
    LossyLine line(server.Port(), {});
    FarPlayer ann(line.Port());
    ASSERT_TRUE(Until(server, ann, [&] { return ann.IsConnected(); }));
    ann.LogIn("7", "secret");
    ann.Load();
    ASSERT_TRUE(Until(server, ann, [&] { return server.Find(77)->GetBattle().Frame() > 0; }));
    // First with the line's usual losses only, then with a complete interruption while the battle
    // goes on.
    for (const bool cut : {false, true}) {
        line.Cut(cut);
        server.RunFrames(400);
        if (cut) std::this_thread::sleep_for(std::chrono::milliseconds(200));
        line.Cut(false);
        std::map<Id, Point> places;   // at this frame, which the client reaches later
        for (const auto& [id, unit] : server.Find(77)->GetBattle().Units()) places[id] = unit.mover.at;
        // The client is still behind the server, so the places are noted now and compared when it
        // gets to this frame.
        ann.Watch(std::uint32_t(server.Find(77)->GetBattle().Frame()), places);
        EXPECT_TRUE(Until(server, ann, [&] { return ann.hasSeen; }));
    }
    EXPECT_FALSE(ended);
}

// Clients have nothing to acknowledge while the server stands still.
TEST(BattleServerThreads, APauseOfTheServerBreaksNobodysLine) {
    BattleServer server;
    server.Open(TestBattle::ContentText(), TestBattle::MapText("SingleWay1v1"), TwoHeroes());
    FarPlayer ann(server.Port());
    ASSERT_TRUE(Until(server, ann, [&] { return ann.IsConnected(); }));
    ann.LogIn("7", "secret");
    ann.Load();
    const Battle& battle = server.Find(1)->GetBattle();
    ASSERT_TRUE(Until(server, ann, [&] { return battle.Frame() > 20; }));
    // Nothing calls server.Update() meanwhile, so the client gets nothing that it could answer.
    // The server mustn't take this for a broken line afterwards.
    std::this_thread::sleep_for(std::chrono::milliseconds(1200));
    ASSERT_TRUE(Until(server, ann, [&] { return battle.Frame() > 40; }));
    EXPECT_FALSE(battle.Find(1)->own->orders.AreLate(20));
}

// Connections that never identify themselves.
struct Strangers {
    Strangers(int port, std::size_t count) : host(enet_host_create(nullptr, count, 1, 0, 0)) {
        // ENet only prepares the requests to connect here. They go out when the host is served or
        // flushed.
        ENetAddress address{.host = 0, .port = enet_uint16(port)};
        enet_address_set_host_ip(&address, "127.0.0.1");
        while (count--) enet_host_connect(host.get(), &address, 1, 0);
    }

    void Update() {
        // With a timeout of 0 this takes what has arrived and returns at once. ENet leaves
        // received packets to the caller, who has to destroy them.
        for (ENetEvent event; enet_host_service(host.get(), &event, 0) > 0;)
            if (event.type == ENET_EVENT_TYPE_RECEIVE) enet_packet_destroy(event.packet);
    }

    const HostOwner host;
};

TEST(BattleServerThreads, AMatchIsUnaffectedByMisbehavingClients) {
    constexpr int players = 10;
    BattleServer server;
    // Two battles on one server with the same player names. Tokens begin with the number of the
    // match, such as "1secret0", and so tell which battle a client belongs to.
    for (const std::uint64_t match : {1, 2}) {
        Session::Setup setup{.id = match};
        for (int i = 0; i < players; ++i) {
            setup.players.push_back({.uid = std::to_string(i), .hero = 1001 + i, .camp = i % 2});
            setup.tokens.push_back(std::to_string(match) + "secret" + std::to_string(i));
        }
        server.Open(TestBattle::ContentText(), TestBattle::MapText("SingleWay1v1"), setup);
    }
    // From here on the server works by itself, as nothing below calls Update() on it.
    server.Run();
    const auto wait = [](int milliseconds) {
        std::this_thread::sleep_for(std::chrono::milliseconds(milliseconds));
    };
    const Strangers greeting(server.Port(), 300);   // connects but never finishes
    enet_host_flush(greeting.host.get());
    // These are served by Update() and can complete their connection, but they don't log in.
    Strangers silent(server.Port(), 100);
    for (int i = 0; i < 50; ++i) {
        silent.Update();
        wait(1);
    }

    std::vector<std::unique_ptr<FarPlayer>> match;
    for (int i = 0; i < players; ++i) match.push_back(std::make_unique<FarPlayer>(server.Port()));
    for (int i = 0; i < players; ++i) {
        for (int k = 0; k < 3000 && !match[i]->IsConnected(); ++k) {
            // The silent ones must be served during the wait too, or their connections would break
            // instead of staying open.
            silent.Update();
            wait(1);
        }
        match[i]->LogIn(std::to_string(i), "1secret" + std::to_string(i));
        match[i]->Load();
    }
    // A player on a server of their own shows how fast frames can come on this machine, which may be busy.
    BattleServer undisturbedServer;
    undisturbedServer.Open(TestBattle::ContentText(), TestBattle::MapText("SingleWay1v1"), TwoHeroes());
    undisturbedServer.Run();
    FarPlayer undisturbed(undisturbedServer.Port());
    for (int i = 0; i < 3000 && !undisturbed.IsConnected(); ++i) wait(1);
    undisturbed.LogIn("7", "secret");
    undisturbed.Load();
    const auto hear = [&] {
        for (const auto& player : match) player->Hear();
        undisturbed.Hear();
    };
    // Measuring starts once both battles are running, so that connecting and loading don't count.
    for (int i = 0; i < 5000 && std::min(match[9]->map.Frame(), undisturbed.map.Frame()) < 10; ++i) {
        hear();
        wait(1);
    }

    // The others send whatever they can, and reconnect when they are dropped; half of them no longer read
    // anything.
    std::vector<std::unique_ptr<LossyLine>> lines;
    for (int i = 0; i < players / 2; ++i)
        lines.push_back(std::make_unique<LossyLine>(server.Port(), LossyLine::Quality{0, 0, 0}));
    std::vector<std::unique_ptr<FarPlayer>> others(players);
    MsgTalk talk;
    talk.Channel = MsgTalk::channelBattle;
    talk.Words = std::string(400, 'x');
    MsgAction bag;
    bag.Action = MsgAction::actionSyncItem;
    MsgPlayerMoveRequest walk;
    // This is the hero of the second player. Coming from the others, it is an order for a hero who
    // isn't theirs.
    walk.IdUser = 2;
    const std::uint32_t from = match[0]->map.Frame(), undisturbedFrom = undisturbed.map.Frame();
    const auto begin = std::chrono::steady_clock::now();
    while (std::chrono::steady_clock::now() - begin < std::chrono::seconds(3)) {
        for (int i = 0; i < players; ++i) {
            std::unique_ptr<FarPlayer>& other = others[i];
            LossyLine* const line = i < players / 2 ? lines[i].get() : nullptr;
            if (!other || other->HasGone())
                other = std::make_unique<FarPlayer>(line ? line->Port() : server.Port());
            if (!other->IsConnected()) continue;
            // After the first second, half of them fall silent without disconnecting, so what the
            // server sends them is no longer acknowledged.
            if (line && std::chrono::steady_clock::now() - begin > std::chrono::seconds(1)) line->Cut(true);
            // These tokens belong to the second match, so the first can be disturbed only through
            // the server that they share.
            other->LogIn(std::to_string(i), "2secret" + std::to_string(i));
            other->Load();
            for (int k = 0; k < 100; ++k) {
                walk.Dx = float(k);
                other->Say(talk);
                other->Say(bag);
                other->Say(walk);
            }
        }
        silent.Update();
        hear();
        wait(5);
    }
    const std::uint32_t possibleFrames = undisturbed.map.Frame() - undisturbedFrom;   // 60 on a quiet machine
    // Without this, two servers that made no progress would pass the comparison below with 0 >= 0.
    EXPECT_GT(possibleFrames, 0u);
    // With 60 possible frames, 45 are enough. As the number comes from the undisturbed server, a
    // slow machine alone doesn't make the test fail.
    for (const auto& player : match) EXPECT_GE(player->map.Frame() - from, possibleFrames * 3 / 4);
}
}   // namespace
