/*
 * Speaks the client's side of the protocol, so that tests can check what a player would get from
 * the server. Say encodes messages and passes them to Send; Hear takes the bytes from Receive,
 * gives movement packages to a BattleMap and keeps the others in `heard` until a test takes them.
 * Subclasses supply the connection: NearPlayer calls a Session directly. A test logs in, loads,
 * and then calls Hear whenever it wants to catch up.
 */
#pragma once
#include "battleserver/session.h"
#include "battleserver/test_battle.h"
#include "native/battle/battle_map.h"
#include "protocol/messages/battle_actors.h"
#include "protocol/messages/battle_attributes.h"
#include "protocol/messages/battle_chat.h"
#include "protocol/messages/battle_damage.h"
#include "protocol/messages/battle_login.h"
#include "protocol/messages/battle_msg_proto.h"
#include "protocol/package.h"
#include <gtest/gtest.h>

// The part of a player's client that talks to the server.
class TestPlayer : private BattleMap::Events {
public:
    explicit TestPlayer(const std::string& mapName = "SingleWay1v1") {
        map.Init(TestBattle::MapText(mapName));
    }

    virtual ~TestPlayer() = default;

    template <class M> static Ref<M> Read(std::string_view body) {
        const Ref<M> message = make<M>();
        message->Clear();
        message->Deserialize(body);
        return message;
    }

    // The message's type decides the id that is sent. Reading uses receivedId instead, so the two
    // directions may have different ids for a type.
    template <class M> void Say(const M& message) {
        Send(CombatPackage::encode(GameMsg::sentId<M>, message.SerializeToBytes()));
    }

    // Sends a command as the console does.
    void Command(const std::string& words) {
        GameMsg::MsgTalk line;
        line.Channel = GameMsg::MsgTalk::channelNone;
        line.Words = words;
        Say(line);
    }

    // Handles what has arrived.
    void Hear() {
        // Needs a name of its own, because `left` is only a view into it. Receive has to return
        // whole packages: whatever remains after the loop is dropped.
        const std::string bytes = Receive();
        std::string_view left = bytes;
        while (const auto package = CombatPackage::Take(left)) {
            const int id = package->id;
            // The map gets the whole package, the list just the body.
            if (id >= GameMsg::ECombatMsgProto::_MSG_RTS_BEGIN && id < GameMsg::ECombatMsgProto::_MSG_RTS_END)
                map.OnSync(std::string(package->bytes));
            else
                heard.emplace_back(id, package->Body());
            // Done on arrival, so `life` is up to date even if the test doesn't take the message.
            TakeLife(id, package->Body());
        }
        // Runs once per Hear, even if nothing has arrived, so repeated calls keep the map moving.
        map.Update(50);
    }

    // Take returns the last message with this id, TakeAll all that haven't been taken yet.
    template <class M> std::vector<Ref<M>> TakeAll() {
        std::vector<Ref<M>> found;
        // The condition also collects: what it reads into `found` is removed from `heard`, and
        // messages of other types stay for later calls.
        std::erase_if(heard, [&](const auto& message) {
            if (message.first != GameMsg::receivedId<M>) return false;
            found.push_back(Read<M>(message.second));
            return true;
        });
        return found;
    }

    // Older messages of this type are dropped along with the last one. Returns null if there is
    // none.
    template <class M> Ref<M> Take() {
        const auto all = TakeAll<M>();
        return all.empty() ? nullptr : all.back();
    }

    // Sends the token and both login steps without waiting for answers, which Hear then collects
    // together. A test finds out from `heard` whether the login worked.
    void LogIn(const std::string& uid, const std::string& token) {
        GameMsg::MsgUserToken request;
        request.Action = GameMsg::MsgUserToken::ACTION_REQUEST;
        request.PsUser = uid;
        request.Token = token;
        Say(request);
        GameMsg::MsgLoginGS login;
        for (const auto step : {GameMsg::MsgLoginGS::ACTION_STEP_1, GameMsg::MsgLoginGS::ACTION_DONE}) {
            login.Action = step;
            Say(login);
        }
        Hear();
    }

    // Reports the loading as complete in three steps, the way LogIn does: everything is sent
    // first, then the answers are read.
    void Load() {
        GameMsg::MsgLoginBSRate rate;
        for (const auto step :
             {GameMsg::MsgLoginBSRate::ACTION_RATE, GameMsg::MsgLoginBSRate::ACTION_RATE_MAP_OK,
              GameMsg::MsgLoginBSRate::ACTION_RATE_DONE}) {
            rate.Action = step;
            rate.Rate = 100;
            Say(rate);
        }
        Hear();
    }

    BattleMap map{*this};
    // Id and body of each message that hasn't been taken yet, in the order of arrival. Movement
    // packages aren't among them.
    std::vector<std::pair<int, std::string>> heard;
    std::map<std::uint32_t, int> life;   // of all units, as last reported
    // Set when the map reports that it is synchronised; nothing here sets it back.
    bool synced = false;

    // Checks that everybody is at these places in that frame.
    void Watch(std::uint32_t frame, std::map<Combat::Id, Point> places) {
        // The comparison happens later, in OnFrame, when the map reaches this frame during a Hear.
        watched_ = frame;
        places_ = std::move(places);
        hasSeen = false;
    }

    // Tests should check this too: if the watched frame doesn't come, no place is compared and
    // nothing fails.
    bool hasSeen = false;

private:
    std::uint32_t watched_ = 0;
    std::map<Combat::Id, Point> places_;
    virtual void Send(std::string package) = 0;
    // Has to return just what is new since the last call, or Hear would handle packages twice.
    virtual std::string Receive() = 0;

    // Life comes from three kinds of messages: when a creature is shown, when units are hit, and
    // when attributes change. Units that are removed keep their last value.
    void TakeLife(int id, std::string_view body) {
        if (id == GameMsg::ECombatMsgProto::_MSG_MONSTER) {
            const auto monster = Read<GameMsg::MsgMonster>(body);
            life[monster->Idmonster] = int(monster->Health);
        } else if (id == GameMsg::ECombatMsgProto::_MSG_DAMAGE) {
            const auto damage = Read<GameMsg::MsgDamage>(body);
            for (const auto& target : damage->TargetInfo) life[target.Idtarget] = int(target.Curlife);
        } else if (id == GameMsg::EGameMsgProto::_MSG_USERATTRIB) {
            const auto numbers = Read<GameMsg::MsgUserAttrib>(body);
            for (const auto& number : numbers->AttribInfo)
                if (number.AttributeType == GameMsg::MsgUserAttrib::_USERATTRIB_LIFE)
                    life[numbers->IdUser] = int(number.AttributeData);
        }
    }

    void OnFrame(std::uint32_t frame) override {
        // Places are compared at exactly this frame, since moving units are elsewhere a frame
        // later.
        if (frame != watched_) return;
        hasSeen = true;
        for (const auto& [id, place] : places_) EXPECT_EQ(map.Find(id)->at, place) << id;
    }

    void OnRelation(const BattleMap::Position&) override {}
    void OnGoal(const BattleMap::Position&) override {}
    void OnPause(std::uint32_t, MoveKind) override {}
    void OnFace(std::uint32_t, float) override {}
    void OnPath(const BattleMap::Position&, PathStep) override {}
    void OnRemove(std::uint32_t) override {}
    void OnGoForward(std::uint32_t, float, bool) override {}
    void OnSyncDone() override { synced = true; }
};

// Connected directly, without a network.
class NearPlayer : public TestPlayer {
public:
    explicit NearPlayer(Combat::Session& session, const std::string& mapName = "SingleWay1v1")
        : TestPlayer(mapName), session_(session) {
        // The base class has loaded its map by now, so the player is ready before the session
        // knows it.
        session.Add(client);
    }

    // The session has to outlive the player, which signs off here while `client` still exists.
    ~NearPlayer() override { session_.Remove(client); }
    Combat::Session::Client client;

private:
    void Send(std::string package) override { session_.Receive(client, package); }
    // Empties the client's buffer while reading it, so the same bytes aren't heard again.
    std::string Receive() override { return std::exchange(client.out, {}); }
    Combat::Session& session_;
};
