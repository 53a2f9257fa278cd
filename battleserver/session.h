#pragma once
#include "battleserver/battle.h"
#include "battleserver/chronicle.h"
#include "native/battle/frames.h"
#include "native/guests.h"
#include "net/messages/battle_damage.h"
#include "net/messages/battle_results.h"
#include <set>

namespace GameMsg {
struct WireMessage;
struct MsgAction;
struct MsgCapitulateAction;
struct MsgClientState;
struct MsgItem;
struct MsgKillPlayBack;
struct MsgLoginBSRate;
struct MsgLoginGS;
struct MsgPing;
struct MsgSpeak;
struct MsgTalk;
struct MsgTalkAction;
struct MsgUserSkill;
struct MsgUserToken;
}   // namespace GameMsg

namespace Combat {

// What the players' clients and one battle say to each other. It knows no sockets, and no time but its steps.
class Session : private Audience {
public:
    struct Setup : Combat::Setup {
        std::uint64_t id = 1;
        std::vector<std::string> tokens;                  // of the players, with which they log in
        std::shared_ptr<Chronicle> chronicle = nullptr;   // kept for those who watch; none: nobody will
    };
    // Who has connected. His bytes come by Receive, and what he is told gathers in `out`.
    struct Client {
        std::string out;
        bool closed = false;   // once `out` is sent
        int player = -1;       // that he has shown the token of
        bool knows = false;    // all that is there: now he is told what changes

        std::set<int> misses;   // players of whom he has heard that they have gone
    };

    Session(const World& world, const WalkMap& map, const Setup& setup);
    ~Session() override;

    void Add(Client& client) { clients_.push_back(&client); }
    void Remove(Client& client);   // his connection has gone
    void Receive(Client& client, std::string_view packages);
    static void Refuse(Client& client);   // there is no battle for him
    void ChangeToken(const std::string& old, const std::string& now) {
        std::ranges::replace(setup_.tokens, old, now);
    }

    void Step();   // 20 times a second
    void GiveUp(int camp) { battle_.GiveUp(camp); }
    bool IsOver() const { return endsIn_ == 0; }   // everybody has been told
    const Battle& TheBattle() const { return battle_; }
    void TellTime();   // after a break: the players' clocks have gone on
    void PlayItself() { battle_.PlayItself(); }
    void Order(const Command& command) { commands_.push_back(command); }   // as if a player had said it
    const Setup& TheSetup() const { return setup_; }
    // How everybody did; none before the end. Only once: it is for another thread.
    Ref<GameMsg::MsgPvpBattleResult> TakeResult() { return std::exchange(result_, {}); }

private:
    // ---- From the clients
    void OnToken(Client& client, const GameMsg::MsgUserToken& message);
    void OnLogin(Client& client, const GameMsg::MsgLoginGS& message);
    void OnRate(Client& client, const GameMsg::MsgLoginBSRate& message);
    void OnPing(Client& client, const GameMsg::MsgPing& message);
    void OnPause(Client& client, const GameMsg::MsgClientState& message);
    void OnAction(Client& client, const GameMsg::MsgAction& message);
    void OnSkills(Client& client, const GameMsg::MsgUserSkill& message);
    void OnItem(Client& client, const GameMsg::MsgItem& message);
    void OnDeathDetails(Client& client, const GameMsg::MsgKillPlayBack& message);
    void OnVote(Client& client, const GameMsg::MsgCapitulateAction& message);
    bool MayTalk(const Client& client);   // unless he has said too much just now
    bool Hears(const Client& who, const Client& whom) const {
        return who.player >= 0 && !muted_.contains({who.player, whom.player});
    }
    void OnTalk(Client& client, const GameMsg::MsgTalk& message);
    void OnCommand(Client& client, std::string_view words, Id target);
    void OnSpeak(Client& client, const GameMsg::MsgSpeak& message);
    void OnMute(Client& client, const GameMsg::MsgTalkAction& message);
    void Order(Client& client, std::uint64_t unit, Command command);
    struct Row;
    static const Row rows_[];

    // ---- From the battle
    void OnAppear(const Unit& unit) override;
    void OnGone(const Unit& unit) override;
    void OnLooks(const Unit& unit) override;
    void OnStage(const Unit& unit, const Action& action, Stage stage) override;
    void OnHarm(Id by, int skill, const Unit& target, int amount, int type, int effect) override;
    void OnState(const Unit& unit, const State& state, Change change) override;
    void OnDeath(const Unit& unit, int frames) override;
    void OnReturn(const Unit& unit) override;
    void OnSkill(const Unit& unit, const SkillSlot& slot, int before) override;
    void OnForgotten(const Unit& unit, const SkillSlot& slot) override;
    void OnEnhanced(const Unit& unit, const SkillSlot& slot, const SkillSlot& before) override;
    void OnCooldown(const Unit& unit, int skill, int frames) override;
    void OnCharges(const Unit& unit, const SkillSlot& slot) override;
    void OnWithstood(const Unit& unit, Id by) override;
    void OnGold(const Unit& unit, int amount, const Unit& from) override;
    void OnKill(Killed how, int count, Id killer, Id victim, const std::vector<Id>& helpers) override;
    void OnItem(const Unit& unit, const BagItem& item, int before) override;
    void OnUsed(const Unit& unit, const BagItem& item) override;
    void OnPath(const Unit& unit) override;
    void OnDen(const Den& den) override { TellDen(den); }

    // ---- To the clients
    void Tell(int id, const GameMsg::WireMessage& message, int camp = -1);   // all, or one side
    static void TellOne(Client& client, int id, const GameMsg::WireMessage& message);
    void TellMap(int id, const std::vector<std::string>& bodies, Client* only = nullptr);
    void TellHarm();                                              // what has gathered
    void TellNumbers(const Unit& unit, Client* only = nullptr);   // that have changed, or all
    void TellState(const Unit& unit, const State& state, Change change, Client* only = nullptr);
    State DeathOf(const Unit& unit, int frames) const;      // clients have it as a state
    void TellDen(const Den& den, Client* only = nullptr);   // for the minimap
    void TellBag(Client& client, const Unit& hero);
    void TellPlayers(Client& client);
    void TellEverything(Client& client);   // also one who only watches
    void StepBattle();
    void KeepState();   // both for the chronicle
    void KeepFrame();
    void TellHowItStands(Client& client);
    void TellResult();
    void TellVotes(int camp, int action, Client* only = nullptr);
    void TellMutes(Client& client);
    void CountVotes(int camp);
    void CountAway();
    int Voters(int camp) const;
    bool IsHere(int player) const { return std::ranges::count(clients_, player, &Client::player) > 0; }
    void TakeVote(int camp, int player, bool agrees);
    void LetComputerVote(int camp);
    Frames::MapObject ObjectOf(const Unit& unit) const;
    Client* ClientOf(Id hero) const;
    Id HeroIdOf(const Client& client) const { return client.player < 0 ? 0 : battle_.HeroOf(client.player); }
    const Unit& HeroOf(const Client& client) const { return *battle_.Find(battle_.HeroOf(client.player)); }
    std::uint32_t Frame() const { return std::uint32_t(battle_.Frame()); }

    Setup setup_;
    Battle battle_;
    std::vector<Client*> clients_;
    Client* only_ = nullptr;   // while one is told what the others know
    Client watcher_;           // hears for the chronicle
    std::vector<Command> commands_;
    const bool favours_;         // only who plays alone has them
    std::vector<bool> loaded_;   // of the players
    std::vector<int> rates_;
    bool runs_ = false;
    int waits_ = 0;     // steps since the first player has come
    int endsIn_ = -1;   // steps
    bool gaveUp_ = false;
    std::array<int, 2> away_{};   // in duels: steps since a player has gone
    Ref<GameMsg::MsgPvpBattleResult> result_;

    std::vector<Frames::MapObject> objects_;   // of this step
    Ref<GameMsg::MsgDamage> harm_;
    std::map<Id, std::vector<int>> numbers_;                        // as they were told
    std::uint32_t order_ = 0;                                       // of the numbers
    std::map<Id, int> diedAt_, withstoodAt_;                        // frames
    std::set<Id> ruins_;                                            // buildings that have fallen
    std::map<std::pair<int, std::uint32_t>, std::uint32_t> kept_;   // small numbers for players, by key
    std::map<int, std::uint32_t> guideSteps_;                       // how far each player's lesson is
    bool paused_ = false;
    struct Vote {
        int ends = 0, next = 5 * minute;   // frames
        std::map<int, bool> said;          // by player
        int starter = 0;
    };
    std::array<Vote, 2> votes_;
    std::array<std::uint32_t, 2> towers_{};   // that have fallen, by the side that brought them down
    struct Paces {
        Pace messages, lines, signals;
    };
    std::vector<Paces> paces_;              // of the players
    std::int64_t time_ = 0;                 // of all steps, also before the battle and while it rests
    std::set<std::pair<int, int>> muted_;   // who doesn't hear whom
};
}   // namespace Combat
